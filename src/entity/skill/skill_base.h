#pragma once

#include <cstdint>
#include <map>

#include "common/pools/pooled.h"
#include "entity/skill/skill_action.h"

namespace PBProto {
enum class ESkillRuleType : std::int32_t;
enum class ESkillSlot : std::int32_t;
enum class ESkillTargetType : std::int32_t;
enum class ESkillType : std::int32_t;
}  // namespace PBProto

namespace Game::Logic::Skill {

/// A skill that a character knows, as players see it. The server, or the local service, decides what it does; the fight
/// report says when it is cast and when it strikes. Times are in seconds.
class SkillBase : public Common::PooledClassObject {
 public:
  using CharacterEntity = Entity::CharacterEntity;
  using ESkillSlot = PBProto::ESkillSlot;
  using ESkillType = PBProto::ESkillType;
  using ESkillTargetType = PBProto::ESkillTargetType;
  using ESkillRuleType = PBProto::ESkillRuleType;

  virtual void Init(int skillId, ESkillSlot slot, CharacterEntity& entity);
  /// Casts it. Below 1 the animation is that of the last cast.
  virtual void CastSkill(int targetId, int animationId);
  /// Lets one of its actions strike. Throws for a kind that has none.
  virtual void StartAction(int trrigerId, int targetId);
  virtual void Update(float deltaTime) { passTime_ += deltaTime; }
  virtual void Finish(StopActionParams param = {});
  virtual bool IsFinished() const = 0;
  bool CanMove() const { return true; }
  /// Keeps its effects and sounds from playing on when it ends.
  void Interrupt() { isInterrupted_ = true; }
  void Pause();
  void Resume();
  virtual void OnFreezeFrame() {}
  virtual void OnUnfreezeFrame() {}
  void OnRelease() override;

  int id() const { return id_; }  // of the ConfSkill or ConfPassive
  ESkillSlot slot() const { return slot_; }
  int order() const { return 0; }
  bool isCasting() const { return false; }
  float distance() const { return distance_; }
  bool isCostRage() const { return isCostRage_; }
  int costRage() const { return costRage_; }
  CharacterEntity* character() const { return character_.get(); }
  int targetId() const { return targetId_; }  // 0 when it is not cast
  bool IsInterrupted() const { return isInterrupted_; }
  ESkillType skillType() const { return type_; }
  ESkillTargetType skillTargetType() const { return targetType_; }
  ESkillRuleType attackRuleType() const { return rule_; }
  ESkillRuleType firstAttackRuleType() const { return {}; }
  virtual bool canFreezeFrame() const { return false; }

 protected:
  engine::Ptr<CharacterEntity> character_;
  int id_ = 0;
  ESkillSlot slot_{};
  ESkillType type_{};
  ESkillTargetType targetType_{};
  ESkillRuleType rule_{};
  float distance_ = 0;
  bool isCostRage_ = false;
  int costRage_ = 0;
  int targetId_ = 0;
  float passTime_ = 0;                                  // since the cast
  std::map<int, Common::Pooled<SkillAction>> actions_;  // by the id of their animation
  SkillAction* action_ = nullptr;                       // of the present cast

 private:
  bool isInterrupted_ = false;
};

using ISkillInfo = SkillBase;  // its name among those who only use it

}  // namespace Game::Logic::Skill
