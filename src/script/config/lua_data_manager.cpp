/*
 * Caches script modules by global name, sheet rows by type and id, and records by name. A row
 * request tries the row cache, then the sheet's module, which it loads without expiry, and wraps
 * the table found there in a new row. Loading can run scripts that call back into this class, so
 * sheets are looked up again after such steps. Modules loaded with expiry are swept from
 * UpdateFrame, oldest first.
 */
#include "script/config/lua_data_manager.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "engine/clock.h"
#include "script/host/call.h"

namespace script {
namespace {

using Game::Common::GameDebugLog;

/// The file name without its extension, which is also the name of the module's global.
std::string KeyOf(const std::string& path) {
  // "GameConfig/Data/ConfHero" gives "ConfHero". Without a separator, npos + 1 wraps to 0 and the
  // whole name is kept. Paths that end in the same file name share one cache entry.
  const std::string name = path.substr(path.find_last_of("/\\") + 1);
  return name.substr(0, name.rfind('.'));
}

std::string ScriptName(const RowType& type) {
  std::string name(type.fullName);
  // "Game::Config::ConfHero" becomes "Game.Config.ConfHero".
  for (std::size_t at; (at = name.find("::")) != name.npos;) name.replace(at, 2, ".");
  return name;
}

// A missing number id is a warning, sent to one of two logs depending on whether the module was
// loaded. A missing text id is an error either way.
void LogMissingRow(int id, const RowType& type, bool hasModule) {
  const std::string text = "GameConfigManager_PB::GetEntitySheetById->Data not found.id = " + std::to_string(id) +
                           ",type = " + ScriptName(type);
  if (hasModule) {
    engine::Log::Warning(text);
  } else {
    GameDebugLog::LogWarning(text);
  }
}
void LogMissingRow(const std::string& id, const RowType& type, bool) {
  GameDebugLog::LogError("GameConfigManager_PB::GetEntitySheetById->Data not found.id = " + id +
                         ", type = " + ScriptName(type) + " ");
}

/// The cached row, if it is not of an earlier interpreter.
template <class Rows, class Id>
std::shared_ptr<LuaRow> FindRow(Rows& rows, const Id& id) {
  const auto known = rows.find(id);
  if (known == rows.end()) return nullptr;
  // Without a running interpreter nothing could replace the row, so it is still served for the
  // columns already read. Once one runs, a row without a live table is dropped and the caller
  // makes it anew.
  if (known->second->table().state() || !RunningState()) return known->second;
  rows.erase(known);
  return nullptr;
}

Reference OpenRow(const LuaDataInfo& module, int id) {
  return ReadTable(module.table(), id);
}
Reference OpenRow(const LuaDataInfo& module, const std::string& id) {
  const char* key = id.c_str();
  return ReadTable(module.table(), key);
}

}  // namespace

LuaDataManager::LuaDataManager() = default;
LuaDataManager::~LuaDataManager() = default;

void LuaDataManager::UpdateFrame(float) {
  const float now = engine::Clock::realTime();
  // Sweeps are more than 2 seconds apart, so a handle can outlive its 10 seconds by the wait for
  // the next sweep.
  if (now - lastClearTime_ <= kClearInterval) return;
  ClearCacheData(now);
  lastClearTime_ = now;
}

DataHandle LuaDataManager::LoadLuaData(const std::string& requireLuaPath, bool isAutoRelease) {
  if (requireLuaPath.empty()) return nullptr;
  const std::string key = KeyOf(requireLuaPath);
  const auto known = dataInfoDic_.find(key);
  DataHandle info = known != dataInfoDic_.end() ? known->second : nullptr;
  // A cached handle turns invalid when it is disposed of or its interpreter closes; it is then
  // replaced under the same key.
  if (!info || !info->IsValid()) {
    info = Load(requireLuaPath, key);
    if (!info) return nullptr;
    dataInfoDic_[key] = info;
  }
  // Removing the old entry first keeps one expiry per key, and adding at the front keeps the queue
  // sorted by time. A cache hit therefore renews the lifetime, and a load without auto release
  // cancels a pending expiry.
  std::erase_if(autoRelease_, [&](const Expiry& expiry) { return expiry.key == key; });
  if (isAutoRelease) autoRelease_.push_front({key, engine::Clock::realTime()});
  return info;
}

DataHandle LuaDataManager::Load(const std::string& path, const std::string& key) {
  LuaState* state = RunningState();
  if (!state) {
    GameDebugLog::LogError("luaState is null.");
    return nullptr;
  }
  StackGuard guard(*state);
  state->GetGlobal(key.c_str());
  // A global that is already set is used as it is; the module runs only when there is none.
  if (state->IsNil(-1)) {
    state->Require(path);
    state->GetGlobal(key.c_str());
  }
  // The handle takes the value on top of the stack. A global that is no table gives an invalid
  // handle rather than null, and the next load tries again.
  if (!state->IsNil(-1)) return std::make_shared<LuaDataInfo>(*state);
  GameDebugLog::LogError("GameConfigManager_Lua::LoadLuaData->" + key + "  not found in lua");
  return nullptr;
}

void LuaDataManager::UnloadLuaData(const std::string& requireLuaPath) {
  const auto found = dataInfoDic_.find(KeyOf(requireLuaPath));
  if (found == dataInfoDic_.end()) return;
  found->second->Dispose();
  dataInfoDic_.erase(found);
  LuaState* state = RunningState();
  if (!state) return;
  StackGuard guard(*state);
  PushPath(state->L(), "package.loaded");
  if (!state->IsTable(-1)) return;
  // Setting the entry to nil makes `require` forget the module. The key is the full path, so it
  // must be the same text that the module was required with.
  state->PushNil();
  state->SetField(-2, requireLuaPath.c_str());
}

void LuaDataManager::ClearCacheData(float curTime) {
  int disposed = 0;
  // The oldest entry is at the back, so the loop can stop at the first one that is too young. At
  // time 20, loads from 3 and 9 expire and one from 14 stays.
  while (!autoRelease_.empty() && curTime - autoRelease_.back().loadTime >= kLifetime) {
    const auto found = dataInfoDic_.find(autoRelease_.back().key);
    autoRelease_.pop_back();
    // UnloadLuaData leaves the expiry behind, so the module may be gone already.
    if (found != dataInfoDic_.end()) {
      found->second->Dispose();
      dataInfoDic_.erase(found);
    }
    // Limits the work of one sweep: of 25 expired entries 20 go now, and 5 wait for the next
    // sweep.
    if (++disposed == kMaxDisposedAtOnce) {
      GameDebugLog::LogError("disposeNum:" + std::to_string(disposed));
      return;
    }
  }
}

// Returns the cached row, or makes one from the sheet's module, loading that first when it is
// absent or invalid. A missing row is not cached, so asking again searches the module again.
template <class Id>
std::shared_ptr<LuaRow> LuaDataManager::GetRow(Sheets<Id>& sheets, const Id& id, const RowType& type,
                                               bool showErrorIfNotExist) {
  Sheet<Id>* sheet = &sheets[&type];
  if (std::shared_ptr<LuaRow> known = FindRow(sheet->rows, id)) return known;
  if (!sheet->module || !sheet->module->IsValid()) {
    DataHandle module = LoadLuaData("GameConfig/Data/" + std::string(type.name), false);
    sheet = &sheets[&type];  // the module is a script, which may have dropped the sheet
    sheet->module = std::move(module);
  }
  // This copy keeps the handle object alive even if a script drops the sheet while the row is
  // made.
  const DataHandle module = sheet->module;
  if (Reference table = module ? OpenRow(*module, id) : Reference(); table.state()) {
    std::shared_ptr<LuaRow> row = type.make();
    row->InitData(std::move(table));
    sheet = &sheets[&type];  // a script may make the rows, too
    // If the sheet was dropped or reloaded meanwhile, the row belongs to the earlier module: the
    // caller still gets it, but it stays out of the new cache.
    if (sheet->module == module) sheet->rows.emplace(id, row);
    return row;
  }
  if (showErrorIfNotExist) LogMissingRow(id, type, module != nullptr);
  return nullptr;
}

std::shared_ptr<LuaRow> LuaDataManager::GetEntitySheetById(int id, const RowType& type, bool showErrorIfNotExist) {
  return GetRow(cachedISheetDic_, id, type, showErrorIfNotExist);
}
std::shared_ptr<LuaRow> LuaDataManager::GetEntitySheetById(const std::string& id, const RowType& type,
                                                           bool showErrorIfNotExist) {
  return GetRow(cachedSSheetDic_, id, type, showErrorIfNotExist);
}

std::shared_ptr<LuaRow> LuaDataManager::GetEntityXmlByName(const std::string& xmlName, const RowType& type) {
  if (std::shared_ptr<LuaRow> known = FindRow(cachedXMLDic_, xmlName)) return known;
  const DataHandle data = LoadLuaData("GameConfig/XMLData/DB" + std::string(type.name), false);
  if (!data) {
    GameDebugLog::LogError("GameConfigManager_PB::GetEntityXmlByName->data not found.name = " + xmlName +
                           " , type = " + ScriptName(type));
    return nullptr;
  }
  std::shared_ptr<LuaRow> record = type.make();
  // The record copies the reference, so disposing of the module's handle does not take its table
  // away.
  record->InitData(*data);
  cachedXMLDic_.emplace(xmlName, record);
  return record;
}

// Returns false when the type has no sheet in this cache, which lets DisposeEntitySheet go on to
// the sheets with text ids.
template <class Id>
bool LuaDataManager::DisposeSheet(Sheets<Id>& sheets, const RowType& type) {
  const auto found = sheets.find(&type);
  if (found == sheets.end()) return false;
  // Readers may still hold these rows, so their tables are released here; columns already read
  // keep their values.
  for (auto& [id, row] : found->second.rows) row->Dispose();
  UnloadLuaData("GameConfig/Data/" + std::string(type.name));
  sheets.erase(found);
  return true;
}

void LuaDataManager::DisposeEntitySheet(const RowType& type) {
  if (!DisposeSheet(cachedISheetDic_, type)) DisposeSheet(cachedSSheetDic_, type);
}

// The module stays loaded, so the next request builds the row again from the same module table.
template <class Id>
void LuaDataManager::DropRow(Sheets<Id>& sheets, const RowType& type, const Id& id) {
  const auto sheet = sheets.find(&type);
  if (sheet == sheets.end()) return;
  const auto row = sheet->second.rows.find(id);
  if (row == sheet->second.rows.end()) return;
  row->second->Dispose();
  sheet->second.rows.erase(row);
}
void LuaDataManager::DisposeRow(const RowType& type, int id) {
  DropRow(cachedISheetDic_, type, id);
}
void LuaDataManager::DisposeRow(const RowType& type, const std::string& id) {
  DropRow(cachedSSheetDic_, type, id);
}

void LuaDataManager::Dispose() {
  autoRelease_.clear();
  for (auto& [key, info] : dataInfoDic_) info->Dispose();
  dataInfoDic_.clear();
  while (!cachedISheetDic_.empty()) DisposeSheet(cachedISheetDic_, *cachedISheetDic_.begin()->first);
  while (!cachedSSheetDic_.empty()) DisposeSheet(cachedSSheetDic_, *cachedSSheetDic_.begin()->first);
  // Unlike sheet rows, records are let go without being disposed of, so a holder can still read
  // further columns.
  cachedXMLDic_.clear();
}

}  // namespace script
