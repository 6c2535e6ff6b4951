#pragma once

#include <memory>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "script/host/table.h"

namespace script {

class LuaDataInfo;
using DataHandle = std::shared_ptr<LuaDataInfo>;

/// A view of one script table, by key or by index from 1. Values that are missing read as 0, false, an empty text or
/// null, and so does everything once the view is disposed of or its interpreter closed. A value of another type than
/// the one asked for throws core::BadValue. Main thread only.
class LuaDataInfo {
 public:
  /// Takes the value on top of the stack. Logs an error, and is invalid, when that is no table.
  explicit LuaDataInfo(LuaState& state);
  explicit LuaDataInfo(Reference table) : table_(std::move(table)) {}
  LuaDataInfo(const LuaDataInfo&) = delete;
  LuaDataInfo& operator=(const LuaDataInfo&) = delete;

  bool IsValid() const { return table_.state() != nullptr; }
  int GetCount() const { return TableLength(table_); }
  /// Returns what the table's field "keys" lists, in its order, without values of the other kind.
  std::vector<int> GetIntKeys() const;
  std::vector<std::string> GetStringKeys() const;

  /// T is bool, int, float or std::string; or LuaDataInfo for a nested table, which gives the same handle each time
  /// until this one is disposed of, and null, with the value logged, for what is no table.
  template <class T>
  auto GetValue(const char* key) {
    if constexpr (std::is_same_v<T, LuaDataInfo>) {
      return Child(childInfoStrDic_, key);
    } else {
      return Read<T>(key);
    }
  }
  template <class T>
  auto GetValue(int index) {
    if constexpr (std::is_same_v<T, LuaDataInfo>) {
      return Child(childInfoIntDic_, index);
    } else {
      return Read<T>(index);
    }
  }

  /// Releases the table, and the handles of nested tables that it gave out.
  void Dispose();
  const Reference& table() const { return table_; }

 private:
  template <class T, class Key>
  T Read(Key key) const {
    T value{};
    ReadValue(table_, key, value);
    return value;
  }
  template <class Known, class Key>
  DataHandle Child(Known& known, Key key) {
    const auto found = known.find(key);
    if (found != known.end() && found->second->IsValid()) return found->second;
    Reference child = ReadTable(table_, key);
    return child.state() ? known[key] = std::make_shared<LuaDataInfo>(std::move(child)) : nullptr;
  }

  Reference table_;
  std::unordered_map<int, DataHandle> childInfoIntDic_;
  std::unordered_map<std::string, DataHandle> childInfoStrDic_;
};

}  // namespace script
