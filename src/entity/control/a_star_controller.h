#pragma once

#include "common/log/singleton.h"
#include "engine/delegate.h"
#include "engine/math.h"

namespace Game::Logic::Entity {

class CharacterEntity;

/// What a character goes somewhere for.
enum class EMoveToWorkType {
  EMTWT_None,
  EMTWT_Attack,
  EMTWT_PickItem,
  EMTWT_Talk,
  EMTWT_Teleport,
  EMTWT_AutoAttack,
  EMTWT_AutoPickItem,
  EMTWT_UseItem,
  Undefine
};

/// Makes one character walk to a place, and says when it is near enough for its work.
class AStarController final : public Common::Singleton<AStarController> {
 public:
  using MoveArrived = engine::Delegate<>;
  using Vector3 = engine::Vector3;

  float mAttackRange = 2;  // units from the target

  void SetCharacter(CharacterEntity* character);
  /// Sets out. Returns false when the character cannot go there. Without a delegate the last one stays.
  bool MoveToPosByAI(Vector3 pos, MoveArrived moveDelegate, EMoveToWorkType moveType);
  /// Notices the arrival. Call it once a frame during a walk.
  void UpdateAI();
  /// Returns whether it is near enough, as seen from above.
  bool IsArrivedTargetRange(Vector3 targetPos, EMoveToWorkType moveType) const;
  void SetArrived(bool arrived);
  /// Ends the walk without calling anybody.
  void StopPath();
  bool IsRunning() const { return !arrived_; }

 private:
  void ForgetTarget();

  engine::Ptr<CharacterEntity> character_;
  bool arrived_ = false;
  Vector3 targetPosition_;
  EMoveToWorkType moveType_ = EMoveToWorkType::Undefine;
  MoveArrived onMoveArrived_;
};

}  // namespace Game::Logic::Entity
