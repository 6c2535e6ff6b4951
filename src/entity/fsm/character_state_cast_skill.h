#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "entity/fsm/character_state.h"

namespace Game::Config {
class ConfSkill;
}
namespace Game::Logic::Entity {
class EntityBase;
}
namespace Game::Logic::Skill {
class SkillBase;
enum class EFreezeFrameType : int;
}  // namespace Game::Logic::Skill

namespace Game::Logic::Entity::FSM {

/// Runs one skill from its cast to its end. Who leads a character here says at once which one.
class CharacterStateCastSkill final : public CharacterState {
 public:
  explicit CharacterStateCastSkill(CharacterStateManager& manager) : CharacterState(manager, ID::CAST_SKILL) {}

  /// Artifacts first show what they are, and then hit all of `actionTargetIds`.
  void CastSkill(int skillId, int targetId, int skillAnimationId, const std::vector<int>& actionTargetIds,
                 Skill::EFreezeFrameType freezeFrameType);
  void CastArtifactSkill(int skillId, int targetId, const std::vector<int>& actionTargetIds, float timeScale);
  void InterruptSkill();
  Skill::SkillBase* skill() const { return skill_.get(); }  // null when none is cast
  int GetSkillID() const;
  bool IsInCommonCD() const;
  /// Whether the fight stands still while an artifact acts.
  static bool GetArtifactStopTickTypeIsOpen();

  void Clear() override;
  void OnExit(ID nextState, bool force) override;
  Next Update(float deltaTime) override;
  bool CanChangeTo(ID id) const override { return id != ID::HIT_BACK; }
  bool CanMove() const override;
  void OnFreezeFrame() override;
  void OnUnfreezeFrame() override;

 private:
  void Aim(int skillId, int targetId);
  void PresentArtifact(int skillId, int targetId, const std::vector<int>& actionTargetIds);
  /// Lets the fight go on, which stood still for an artifact.
  void GoOn(float timeScale);
  void StartSkill(int targetId, int skillAnimationId, Skill::EFreezeFrameType freezeFrameType);

  engine::Ptr<Skill::SkillBase> skill_;
  engine::Ptr<EntityBase> target_;
  std::shared_ptr<const Config::ConfSkill> conf_;
  std::optional<float> stopped_;  // the time scale before an artifact is shown, while it is
};

}  // namespace Game::Logic::Entity::FSM
