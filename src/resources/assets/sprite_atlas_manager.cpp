/*
 * Listens to the archives' shared request event from Init to UnInit, logging each request as an
 * error and replying null at once.
 */
#include "resources/assets/sprite_atlas_manager.h"

#include "common/log/game_debug_log.h"

namespace Game::Common {

void SpriteAtlasManager::Init() {
  assets::Archive::atlasRequested.Add(engine::Bind<&SpriteAtlasManager::OnAtlasRequested>(this));
}
void SpriteAtlasManager::UnInit() {
  // An equal binding of method and object identifies the handler that Init added.
  assets::Archive::atlasRequested.Remove(engine::Bind<&SpriteAtlasManager::OnAtlasRequested>(this));
}

void SpriteAtlasManager::OnAtlasRequested(const std::string& atlasName, const assets::Archive::AtlasReply& reply) {
  GameDebugLog::LogError("atlasName:" + atlasName);
  reply(nullptr);
}

}  // namespace Game::Common
