#include "engine/scene/operations.h"
#include "messaging/chat/voice_manager.h"

namespace assets {

/// The voice plug-in names the manager's object and one of these.
void DescribeChat() {
  using V = Game::Logic::Chat::VoiceManager;
  engine::Operations::Add<&V::onRecordFinish, &V::onUploadFinish, &V::onPlayerStart, &V::onPlayerFinish,
                          &V::onPlayError, &V::onRecordError, &V::OnError>();
}

}  // namespace assets
