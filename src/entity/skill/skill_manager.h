#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "common/pools/pooled.h"
#include "engine/math.h"
#include "engine/object.h"

namespace PBProto {
enum class ESkillRuleType : std::int32_t;
enum class ESkillSlot : std::int32_t;
}  // namespace PBProto
namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::Skill {

class SkillBase;

/// The skills of one character, when they are ready, and whom they may hit. Times are in seconds of game time.
class SkillManager final : public engine::Object {
 public:
  using CharacterEntity = Entity::CharacterEntity;
  using ESkillSlot = PBProto::ESkillSlot;
  using ESkillRuleType = PBProto::ESkillRuleType;

  explicit SkillManager(CharacterEntity& entity);
  ~SkillManager() override;

  /// Takes the place of one with the same id, and in its slot.
  SkillBase* AddSkill(int skillId, ESkillSlot slot);
  SkillBase* GetSkill(int skillId) const;  // null when there is none
  SkillBase* GetSkill(ESkillSlot slot) const;
  const std::map<int, Common::Pooled<SkillBase>>& GetSkillDict() const { return skills_; }
  /// Every frame: casts a passive skill that waits for its moment.
  void Update();
  /// Stops all that its skills show.
  void Clear();

  /// Asks the server. What comes of it is seen when the fight report says so. False when it cannot be cast now.
  bool CastSkill(int skillId, int targetId);
  bool CastSkill(ESkillSlot slot, int targetId);
  /// Whether it is one of its skills.
  bool OnCastSkillSuccess(int skillId) const { return GetSkill(skillId) != nullptr; }
  /// Casts a passive skill as soon as that is possible, instead of one that waits already.
  void SetWaitCastPassiveSkill(int skillId, int targetId) { waiting_ = {skillId, targetId}; }

  /// Sets both times, which count from now; the one that all skills share adds to what is left of it.
  void ChangeSkillCDTime(int skillId, float cdTime, float commonCdTime);
  double GetSkillCDEndTime(int skillId) const;  // 0 when it has never been announced
  double commonCDEndTime() const { return commonCDEndTime_; }
  float GetSkillCommonCDLeftSeconds() const;
  /// Lets the ground show where the skill strikes.
  void SetWarningSkill(int skillId);

  /// Builds the active skills anew: another model may have other animations.
  void OnEntityModelChanged();

  // Whom a skill may hit. `blackList` has ids that do not count; the first attack reaches any distance.
  CharacterEntity* SelectAttackTarget(engine::Vector3 attackPos, const SkillBase& skillInfo, bool isFirstAttack,
                                      const std::vector<int>& blackList = {}) const;
  /// Returns those in range, or else the nearest one.
  static std::vector<CharacterEntity*> SearchTargetsInSkillAttackRange(const CharacterEntity& attacker,
                                                                       const SkillBase& skillInfo, bool isFirstAttack,
                                                                       const std::vector<int>& blackList = {});
  static void SortBySkillRule(engine::Vector3 attackPos, std::vector<CharacterEntity*>& characterList,
                              ESkillRuleType skillRuleType);

 private:
  struct WaitCastPassiveInfo {
    int skillId = 0;  // 0: none waits
    int targetId = 0;
  };

  Common::Pooled<SkillBase> CreateSkill(ESkillSlot slot, int skillId) const;
  void Remove(int skillId);

  CharacterEntity& entity_;
  std::map<int, Common::Pooled<SkillBase>> skills_;
  std::map<ESkillSlot, engine::Ptr<SkillBase>> slots_;  // without passive ones, of which there may be several
  std::map<int, double> cdEndTimes_;
  double commonCDEndTime_ = 0;
  WaitCastPassiveInfo waiting_;
};

}  // namespace Game::Logic::Skill
