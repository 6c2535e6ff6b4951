#pragma once

#include "common/entity_kinds.h"
#include "engine/scene/routine.h"
#include "local_service/fighters/entity.h"
#include "local_service/fighters/skill_manager.h"
#include "local_service/rules/buff_manager.h"
#include "local_service/rules/formula_attr.h"
#include "local_service/rules/formula_state.h"

namespace PBProto {
struct PBEntity;
enum class EntityState : std::int32_t;
}  // namespace PBProto

namespace Game::LocalService {

class CSceneInstance;

/// A fighter: its side, its life and rage, and what it is capable of. The client learns what happens to it through
/// fight actions and notices.
class CCharacter : public CEntity {
 public:
  CSceneInstance* fight = nullptr;  // where it takes part; known before Init

  CFormulaAttr formulaAttr{this};
  CFormulaState formulaState;
  CSkillManager skillMgr{*this};
  CBuffManager buffMgr{*this};

  Common::ERaceType raceType{};
  Common::EOccupationType occupation{};
  PBProto::EntityState characterState{};
  Common::ECreatureType creatureType{};
  Common::EFightGroup fightGroup{};
  int modes = 0;  // bits of PBProto::EEntityModeType
  bool autoReborn = false;
  int stage = 0;
  int level = 1;
  float scale = 1;
  int assistTargetId = 0;
  bool isLoader = false;  // leads its formation
  int heroId = 0, assistId = 0, slotId = 0, signatureLevel = 0, outfitId = 0;
  std::vector<int> halos;  // buffs that its formation gives it, for every fight

  /// (fighter, whether it was removed rather than beaten)
  engine::Event<CCharacter&, bool> OnDieEvent;
  engine::Event<> EnterFightStateEvent, OutFightStateEvent;

  virtual void Init(const PBProto::PBEntity& entity, bool isAutoReborn);
  /// Takes what the configuration says of its template.
  virtual void InitCharacterSheet();
  virtual void FillPBEntity(PBProto::PBEntity& entity) const;
  void ResetDataByLevel(int newLevel);
  void ResetFormulaAttr(int attributeId, float value);

  bool IsSelf(const CCharacter& target) const { return id == target.id; }
  /// Whether it is another one of the same side.
  bool IsTeammate(const CCharacter& target) const;
  bool IsEnemy(const CCharacter& target) const;
  bool IsDeath() const;
  bool IsInFightMode() const;
  bool IsRageFull() const { return formulaAttr.rage() >= formulaAttr.maxRage; }
  bool IsInBuffState(PBProto::EBuffEffect effect) const { return formulaState.IsInBuffState(effect); }

  /// Both return the hit points really taken or restored. The dead lose nothing.
  float ReduceHp(float value);
  float ResumeHp(float value);
  void AddRage(std::int64_t value);

  void Kill();  // for good: it is not reborn and may go at once
  void OnDie(bool isKilled);
  void OnReborn();
  void RecoveryHealth();

  void EnterFightMode();
  void CancelFightMode();
  void SetMode(int modeType);
  void CancelMode(int modeType);

  /// False, and nothing happens, when the skill cannot be used now.
  bool CastSkill(int skillId, CCharacter* target);
  bool IsCanUseSkill(int skillId) const;

  void SetAssistTarget(int entityId);
  void SetSignatureLevel(int newLevel) { signatureLevel = newLevel; }
  void SetOutfitId(int newOutfitId) { outfitId = newOutfitId; }

  void OnUpdate(float deltaTime) override;
  /// Whether it is dead for good and what it left behind has ended.
  bool IsCanRemoved() override;
  void OnRelease() override;

 private:
  void InitFormulaAttr(const std::vector<PBProto::Capability>& capability);
  void FillUp();
  void Revive();
  void UpdateRemoveTime(bool isFirst);
  void RegenerateRage();
  /// Gives it back the halos that have ended with the last fight or with its death.
  void GiveHalos();
  engine::Routine EnterFightModeSlowly(int entry);

  double deadTime_ = 0;
  double lastAddRageTime_ = 0;
  float delayRemoveTime_ = 3;  // seconds that it lies dead
  int entry_ = 0;              // rises whenever it enters or leaves fight mode
};

/// A fighter that may be stronger than its template.
class CMonster final : public CCharacter {
 public:
  int enhanceId = 0;  // a ConfMonsterEnhance id

  void Init(const PBProto::PBEntity& entity, bool isAutoReborn) override;
  void InitCharacterSheet() override;
  void FillPBEntity(PBProto::PBEntity& entity) const override;
};

}  // namespace Game::LocalService
