#pragma once

#include "common/settings/global_define.h"
#include "entity/actor_kinds.h"

namespace Game::Config {
class ConfEffect;
}

namespace Game::Logic::Entity {

class ActorInstance;

/// How something, mostly an effect, is attached to a figure.
struct Attachment {
  EAttachMode mode = EAttachMode::Follow;
  int bone = Common::GlobalDefine::Base_Root;  // the hash of its name
  engine::Vector3 offset{};
  ActorInstance* followed = nullptr;        // only for EAttachMode::FollowTarget
  bool isOnPet = false;                     // the bone is the pet's
  const Config::ConfEffect* row = nullptr;  // named when the bone is missing

  /// Reads it from the row, which must stay as long as this.
  static Attachment Of(const Config::ConfEffect& row);
};

}  // namespace Game::Logic::Entity
