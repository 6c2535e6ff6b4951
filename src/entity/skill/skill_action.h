#pragma once

#include <vector>

#include "entity/skill/skill_trigger.h"

namespace Game::Config {
class ConfSkillActionGroup;
class ConfSkillAnimation;
class ConfSkillAnimationSeq;
}  // namespace Game::Config

namespace Game::Logic::Skill {

/// All that one ConfSkillAnimation shows: actions that always run, one of several alternatives, and the triggers of the
/// skill that strike later.
class SkillAction final : public Common::PooledClassObject {
 public:
  using CharacterEntity = Entity::CharacterEntity;

  /// Reads what to show. An animation without a row shows nothing.
  bool Init(int animationId, CharacterEntity& character);
  bool Init(const Config::ConfSkillActionGroup& actionGroup, int animationId, CharacterEntity& character);
  /// Ends what still runs of an earlier start. Triggers wait for StartAction.
  void Start(int targetId, float cutTime);
  /// Starts an action of the skill, if it lists that id.
  void StartAction(int trrigerId, int targetId, const SkillBase& skill);
  void Update(float deltaTime);
  void Finish(StopActionParams param = {});
  void Pause();
  void Resume();
  void OnFreezeFrame();
  void OnUnfreezeFrame();
  void OnRelease() override;

  int id() const { return id_; }
  SkillTrigger* GetSkillTrigger(int id) const;  // the first; null when there is none

 private:
  void AddFixed(const Config::ConfSkillAnimation& row, CharacterEntity& character);
  void AddSequences(const Config::ConfSkillAnimation& row, CharacterEntity& character);
  /// Calls all but the triggers.
  template <class Call>
  void ForEach(Call&& call);

  int id_ = 0;
  Actions actions_;
  std::vector<Common::Pooled<SkillTrigger>> triggers_;
  std::vector<Actions> alternatives_;
  Actions* chosen_ = nullptr;  // of the alternatives
};

}  // namespace Game::Logic::Skill
