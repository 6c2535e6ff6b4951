/*
 * Reads the update sheet into two maps, one for panels by name and one for buttons by id, and
 * answers version lookups from them.
 */
#include "resources/updates/update_conf_data_manager.h"

#include "script/config/lua_data_info.h"
#include "script/config/lua_data_manager.h"

namespace Game::Common {
namespace {

template <class Key>
int VersionOf(const std::unordered_map<Key, int>& versions, const Key& key) {
  // Using find keeps the lookup const: asking for an unknown key adds no entry.
  const auto found = versions.find(key);
  return found == versions.end() ? 0 : found->second;
}

}  // namespace

int UpdateConfDataManager::GetVersionByPanelName(const std::string& name) const {
  return VersionOf(openPanelDic, name);
}
int UpdateConfDataManager::GetVersionById(int id) const {
  return VersionOf(buttonDic, id);
}

void UpdateConfDataManager::InitConfig() {
  const script::DataHandle sheet = script::LuaDataManager::GetInstance().LoadLuaData("GameConfig/Data/ConfUpdatePanel");
  // Without the sheet both maps stay empty, and lookups give 0.
  if (!sheet) return;
  for (const int key : sheet->GetIntKeys()) {  // the first row for a panel counts
    const script::DataHandle row = sheet->GetValue<script::LuaDataInfo>(key);
    if (!row) continue;
    const int version = row->GetValue<int>("version");
    const int type = row->GetValue<int>("type");
    // Rows of type 1 are keyed by their param, those of type 2 by the row's own key; other types
    // are passed over.
    if (type == 1) openPanelDic.emplace(row->GetValue<std::string>("param"), version);
    if (type == 2) buttonDic.emplace(key, version);
  }
}

}  // namespace Game::Common
