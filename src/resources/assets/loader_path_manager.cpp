/*
 * Turns an asset name and its kind into a path by putting the kind's registered folder in front.
 * Init fills the table, and until it has run names come back unchanged.
 */
#include "resources/assets/loader_path_manager.h"

#include <map>

#include "common/log/game_debug_log.h"
#include "core/enum_names.h"

namespace Game::Common {
namespace {

using enum EResourceType;

// The table is built on first use, so registering doesn't depend on the order in which static
// objects start.
std::map<EResourceType, std::string>& Folders() {
  static std::map<EResourceType, std::string> folders;
  return folders;
}

}  // namespace

void LoaderPathManager::Init() {
  static const std::pair<EResourceType, const char*> kFolders[] = {
      {Default, ""},
      {UIPanel, "UI/Panel/"},
      {UITexture, "UI/Texture/"},
      {UITextureIcon, "UI/Texture/Icon/"},
      {UITextureIconChildDir, "UI/Texture/Icon/UnPackaged/"},
      {Cinema, "Cinema/"},
      {Animation, "Animation/"},
      {Audio, "Audio/"},
      {MapData, "Scenes/Data/"},
      {Scene, "Scenes/LevelExport/"},
      {Effect, "Effect/"},
      {SkeletalAnim, "UI/SkeletalAnim/"},
  };
  for (const auto& [type, folder] : kFolders) Register(type, folder);
}

void LoaderPathManager::Register(EResourceType resType, const std::string& resourceDir) {
  // emplace leaves an existing entry untouched, so running Init twice only logs each kind again.
  if (!Folders().emplace(resType, resourceDir).second) {
    GameDebugLog::LogWarning("重复注册无效：" + core::EnumName(resType));
  }
}

std::string LoaderPathManager::GetAssetPath(const std::string& assetName, EResourceType resType) {
  const auto folder = Folders().find(resType);
  // UITextureIcon with "coin" gives "UI/Texture/Icon/coin"; Material isn't in the list above, so
  // unless registered separately it gives "coin".
  return folder == Folders().end() ? assetName : folder->second + assetName;
}

}  // namespace Game::Common
