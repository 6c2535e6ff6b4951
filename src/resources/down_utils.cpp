/*
 * Turns an asset path into an archive name and asks AutoLoadManager whether that archive and the
 * ones it needs are present, and how many bytes still have to come. The two hooks of DownUtils
 * supply the names and the dependencies; an entry that is absent or done counts as present.
 */
#include "resources/down_utils.h"

#include "common/game_debug_log.h"
#include "resources/auto_load_manager.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"

namespace Game::Common {
namespace {

/// Null when it is on the device.
std::shared_ptr<FileItem> FindMissing(const std::string& bundle) {
  const auto item = AutoLoadManager::GetInstance().GetFileItem(bundle);
  return item && !item->IsDone() ? item : nullptr;
}

std::vector<std::string> DependenciesOf(const std::string& bundle) {
  return DownUtils::allDependencies ? DownUtils::allDependencies(bundle) : std::vector<std::string>();
}

}  // namespace

// Without the hook, the ending from the last dot on is cut and A to Z are lowered:
// "UI/Main.prefab" becomes "ui/main".
std::string DownUtils::GetBundleName(const std::string& path) {
  if (bundleName) return bundleName(path);
  std::string name = path.substr(0, path.rfind('.'));
  for (char& c : name) c = static_cast<char>(c >= 'A' && c <= 'Z' ? c + 32 : c);
  return name;
}

bool DownUtils::CheckIsAllDownloadComplete(const std::string& path) {
  GameDebugLog::Log("CheckIsAllDownloadComplete  path : " + path);
  const std::string bundle = GetBundleName(path);
  if (FindMissing(bundle)) {
    GameDebugLog::Log("CheckIsAllDownloadComplete not downloadComplete 1111  not done ");
    return false;
  }
  // Dependencies of dependencies are not followed, so the hook has to list them itself.
  return std::ranges::none_of(DependenciesOf(bundle),
                              [](const std::string& each) { return FindMissing(each) != nullptr; });
}

bool DownUtils::IsPreLoaded(const std::string& path) {
  return AutoLoadManager::GetInstance().IsPreLoad(GetBundleName(path));
}

float DownUtils::CacelNeedLoadSize(const std::string& path) {
  const std::string bundle = GetBundleName(path);
  std::vector<std::string> bundles = DependenciesOf(bundle);
  // The archive itself counts too; those that are present add nothing.
  bundles.push_back(bundle);
  float size = 0;
  for (const std::string& each : bundles) {
    if (const auto item = FindMissing(each)) size += static_cast<float>(item->size);
  }
  return size;
}

std::string DownUtils::GetAvatarModelPath(int templateId) {
  const auto row = script::LuaDataManager::GetInstance().GetEntitySheetById<Config::ConfModel>(templateId);
  return row ? row->model_path() + "/Prefab/" + row->model_name() : "";
}

}  // namespace Game::Common
