/*
 * Hands an asset over within the call if the pack check passes, and otherwise leaves the callback
 * to the asynchronous load.
 */
#include "resources/assets/load_promptly.h"

#include "core/utf8.h"
#include "resources/assets/asset_manager.h"
#include "resources/downloads/down_utils.h"

namespace Game::Common {

void LoadPromptly(const std::string& path, LoadComplete onComplete) {
  // Only the check gets the lower-case path; the callback sees the caller's spelling.
  if (DownUtils::CheckIsInPack(core::LowerCase(path))) {
    onComplete(path, AssetManager::GetInstance().Load(path));
  } else {
    AssetManager::GetInstance().LoadAsync(path, std::move(onComplete));
  }
}

}  // namespace Game::Common
