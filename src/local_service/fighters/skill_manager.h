#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "local_service/fighters/skill_base.h"
#include "local_service/pooled.h"

namespace PBProto {
struct SkillInfoList_S2C;
}
namespace Game::Config {
class ConfHero;
}

namespace Game::LocalService {

class CCharacter;

/// The skills of one fighter, in the order in which it got them, and their cool-downs.
class CSkillManager {
 public:
  explicit CSkillManager(CCharacter& character) : character_(character) {}

  void InitSkill(int templateId, int stage);
  void InitNormalSkill(int templateId, int stage, const Config::ConfHero& hero);
  void InitCountMasterSkill(int templateId);
  /// The skill that is there, when it is known already.
  CSkillBase& AddSkill(int skillId, ESkillSlot slot);
  static Pooled<CSkillBase> CreateSkill(ESkillSlot slot);
  bool IsUnLock(int skillId, ESkillSlot slot) const;
  void RemoveSkill(int skillId);

  /// False for an unknown skill.
  bool CastSkill(CCharacter* target, int skillId);
  CSkillBase* GetSkill(int skillId) const;
  CSkillBase* GetSkillInfo(int skillId) const { return GetSkill(skillId); }
  CSkillBase* GetSkill(ESkillSlot slot) const;  // the first there

  double GetSkillCDEndTime(int skillId) const;  // 0 for one that never ran
  double GetCommonCdEndTime() const { return commonCdEndTime_; }
  double GetSkillCDLeftTime(int skillId) const;
  double GetSkillCDLeftTime(ESkillSlot slot) const;
  /// Starts both cool-downs; common ones queue up.
  void ChangeSkillCDTime(int skillId, float cdTime, float commonCdTime);
  void SubSkillCdTime(ESkillSlot slot, float seconds);

  /// The wind-up is over: the skill costs its rage and cools down.
  void OnSkillAttackRollFinished(int skillId);
  void OnEnterFightStateEvent();
  void OnUpdate(float deltaTime);
  void FinishAllSkills();
  void Clear();
  void SetAssistTarget(int entityId);

  void TriggerForeverPassiveSkill();
  bool IsWaitingCastPassiveSkill() const { return waiting_ != nullptr; }
  /// Chooses who waits for the common cool-down, one passive skill at most: the one with the greater order. Null: none.
  void UpdateWaitingCastPassiveSkill(CPassiveSkillInfo* passiveSkill);

  PBProto::SkillInfoList_S2C DataToPB(int entityId) const;

 private:
  CCharacter& character_;
  std::vector<Pooled<CSkillBase>> skills_;
  CSkillBase* waiting_ = nullptr;
  std::unordered_map<int, double> cdEndTimes_;
  double commonCdEndTime_ = 0;
};

}  // namespace Game::LocalService
