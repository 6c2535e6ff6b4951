#pragma once

#include <algorithm>
#include <map>
#include <vector>

#include "engine/scene/scene_object.h"

namespace Game::Common {

/// Files values under a key, one list for each. Values that name objects or components of the scene can be destroyed
/// with it.
template <class Key, class Value>
class CommonCounter {
 public:
  /// Says how many of a key AddValue keeps when it may destroy the rest.
  void SetMaxCount(int count) { maxCount_ = count; }

  /// Returns how many the key has afterwards. With `autoDestory` an object beyond the limit is destroyed instead of
  /// added; with `autoDelRepeat` one that is there already is not added again.
  int AddValue(const Key& key, const Value& value, bool autoDestory, bool autoDelRepeat) {
    if constexpr (kIsReference) {
      if (!value) return 0;
    }
    std::vector<Value>& list = pool_[key];
    const int count = static_cast<int>(list.size());
    if (autoDelRepeat && std::find(list.begin(), list.end(), value) != list.end()) return count;
    if (autoDestory && count >= maxCount_ && Destroy(value)) return count;
    list.push_back(value);
    return count + 1;
  }
  std::vector<Key> GetAllTypes() const {
    std::vector<Key> keys;
    for (const auto& [key, list] : pool_) keys.push_back(key);
    return keys;
  }
  /// Returns the list itself; null when there is none and `autoAdd` does not ask for one.
  std::vector<Value>* GetList(const Key& key, bool autoAdd) {
    if (autoAdd) return &pool_[key];
    const auto found = pool_.find(key);
    return found == pool_.end() ? nullptr : &found->second;
  }
  int GetTotalCount() const {
    std::size_t count = 0;
    for (const auto& [key, list] : pool_) count += list.size();
    return static_cast<int>(count);
  }
  int GetTypeCount(const Key& key) const {
    const auto found = pool_.find(key);
    return found == pool_.end() ? 0 : static_cast<int>(found->second.size());
  }
  /// Removes the key's last value; a default one when there is none.
  Value PopupValue(const Key& key) {
    const auto found = pool_.find(key);
    if (found == pool_.end() || found->second.empty()) return Value();
    Value last = std::move(found->second.back());
    found->second.pop_back();
    if (found->second.empty()) pool_.erase(found);
    return last;
  }
  void RemoveType(const Key& key) { pool_.erase(key); }
  /// Returns how many are left; 0 when the value was not there.
  int RemoveValue(const Key& key, const Value& value) {
    const auto found = pool_.find(key);
    if (found == pool_.end()) return 0;
    std::vector<Value>& list = found->second;
    const auto at = std::find(list.begin(), list.end(), value);
    if (at == list.end()) return 0;
    list.erase(at);
    const int left = static_cast<int>(list.size());
    if (left == 0) pool_.erase(found);
    return left;
  }
  /// Destroys every value that is an object or a component.
  void Clear() {
    for (const auto& [key, list] : std::exchange(pool_, {})) {
      for (const Value& value : list) Destroy(value);
    }
  }

 private:
  static constexpr bool kIsReference = requires(const Value& value) { value.get(); };

  static bool Destroy(const Value& value) {
    if constexpr (requires { value->Destroy(); }) {
      if (value) value->Destroy();
      return true;
    } else if constexpr (requires { value->object().Destroy(*value); }) {
      if (value) value->object().Destroy(*value);
      return true;
    } else {
      return false;
    }
  }

  std::map<Key, std::vector<Value>> pool_;
  int maxCount_ = 10;
};

}  // namespace Game::Common
