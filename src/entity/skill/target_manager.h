#pragma once

#include "common/log/singleton.h"

namespace Game::Common {
class ParticleInstance;
}

namespace Game::Logic::Skill {

/// Whom the player has selected, and the ring below them.
class TargetManager final : public Common::Singleton<TargetManager>, public Common::ITickFrame {
 public:
  static constexpr int INVALID_TARGET = -1;
  static constexpr int CHECK_BLOCK_COUNT = 10;
  static constexpr const char* TARGET_SELECT_EFFECT_KEY = "Effect/Prefab/UI/mubiaoguangquan";

  int mainTargetEntityID = INVALID_TARGET;

  /// Forgets a target that is dead or gone.
  void UpdateFrame(float deltaTime) override;
  void Clear() {}
  /// Forgets one that has left the map.
  void Forget(int entityID) {
    if (mainTargetEntityID == entityID) mainTargetEntityID = INVALID_TARGET;
  }

  /// Shows the ring below a character.
  void AddEffect(int entityID);
  /// Keeps it out of sight.
  void RemoveEffect();
  /// Returns the ring around a target; made on first use.
  Common::ParticleInstance* targetSelectEffect();

  bool isCanPickTarget() const { return isCanPickTarget_; }
  void TurnCanPickTargetOn() { isCanPickTarget_ = true; }
  void TurnCanPickTargetOff() { isCanPickTarget_ = false; }

 private:
  bool isCanPickTarget_ = true;
  engine::Ptr<Common::ParticleInstance> ring_;
};

}  // namespace Game::Logic::Skill
