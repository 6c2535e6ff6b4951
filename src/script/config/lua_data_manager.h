#pragma once

#include <deque>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>

#include "common/log/singleton.h"
#include "script/config/lua_row.h"

namespace script {

/// Reads the configuration, which scripts hold as data modules: whole modules as handles, rows of sheets as objects
/// that are made once. A missing module or row gives null. Main thread only.
class LuaDataManager : public Game::Common::Singleton<LuaDataManager>, public Game::Common::ITickFrame {
 public:
  LuaDataManager();
  ~LuaDataManager() override;

  void UpdateFrame(float deltaTime) override;

  /// The table that the module sets as the global of its file name; loads the module when there is none. With
  /// `isAutoRelease` the handle expires some ten seconds after its last load. Throws ScriptError when the module cannot
  /// be loaded.
  DataHandle LoadLuaData(const std::string& requireLuaPath, bool isAutoRelease = true);
  /// Lets its next `require` run the module again; the global stays until then.
  void UnloadLuaData(const std::string& requireLuaPath);

  /// A row of the sheet T by its int or text id.
  template <class T, class Id>
  Row<T> GetEntitySheetById(const Id& id, bool showErrorIfNotExist = true) {
    using Key = std::conditional_t<std::is_convertible_v<Id, std::string_view>, std::string, int>;
    return std::static_pointer_cast<const T>(
        GetEntitySheetById(static_cast<Key>(id), RowType::Of<T>(), showErrorIfNotExist));
  }
  std::shared_ptr<LuaRow> GetEntitySheetById(int id, const RowType& type, bool showErrorIfNotExist);
  std::shared_ptr<LuaRow> GetEntitySheetById(const std::string& id, const RowType& type, bool showErrorIfNotExist);
  /// The record that the module of T is. The name only tells records in the cache apart.
  template <class T>
  Row<T> GetEntityXmlByName(const std::string& xmlName) {
    return std::static_pointer_cast<const T>(GetEntityXmlByName(xmlName, RowType::Of<T>()));
  }
  std::shared_ptr<LuaRow> GetEntityXmlByName(const std::string& xmlName, const RowType& type);

  /// Drops a sheet, or one row of it; the next request reads anew. Rows that somebody holds keep what was read.
  void DisposeEntitySheet(const RowType& type);
  template <class T>
  void DisposeEntitySheet() {
    DisposeEntitySheet(RowType::Of<T>());
  }
  template <class T>
  void Dispose(const Row<T>& sheet) {
    DisposeRow(RowType::Of<T>(), sheet->id());
  }
  /// Drops everything.
  void Dispose();

 protected:
  void UnInit() override { Dispose(); }

 private:
  template <class Id>
  struct Sheet {
    DataHandle module;
    std::unordered_map<Id, std::shared_ptr<LuaRow>, std::hash<Id>, std::equal_to<>,
                       core::SlabAllocator<std::pair<const Id, std::shared_ptr<LuaRow>>>>
        rows;
  };
  template <class Id>
  using Sheets = std::unordered_map<const RowType*, Sheet<Id>>;
  struct Expiry {
    std::string key;
    float loadTime;
  };

  static constexpr float kClearInterval = 2, kLifetime = 10;  // seconds
  static constexpr int kMaxDisposedAtOnce = 20;

  DataHandle Load(const std::string& path, const std::string& key);
  void ClearCacheData(float curTime);
  template <class Id>
  std::shared_ptr<LuaRow> GetRow(Sheets<Id>& sheets, const Id& id, const RowType& type, bool showErrorIfNotExist);
  template <class Id>
  bool DisposeSheet(Sheets<Id>& sheets, const RowType& type);
  template <class Id>
  static void DropRow(Sheets<Id>& sheets, const RowType& type, const Id& id);
  void DisposeRow(const RowType& type, int id);
  void DisposeRow(const RowType& type, const std::string& id);

  std::unordered_map<std::string, DataHandle> dataInfoDic_;
  std::deque<Expiry> autoRelease_;  // newest first
  float lastClearTime_ = 0;

  Sheets<int> cachedISheetDic_;
  Sheets<std::string> cachedSSheetDic_;
  std::unordered_map<std::string, std::shared_ptr<LuaRow>> cachedXMLDic_;
};

/// The row of the sheet T, or null: FindRow<ConfHero>(1001)
template <class T, class Id>
Row<T> FindRow(const Id& id, bool showErrorIfNotExist = true) {
  return LuaDataManager::GetInstance().GetEntitySheetById<T>(id, showErrorIfNotExist);
}

}  // namespace script
