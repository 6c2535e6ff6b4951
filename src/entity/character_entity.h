#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "common/pools/pooled.h"
#include "common/time/i_freeze_frame_behaviour.h"
#include "engine/delegate.h"
#include "entity/entity_base.h"
#include "entity/fsm/character_state_id.h"
#include "entity/move_reports.h"

namespace Game::Common {
enum class EPriorityLevel : std::uint8_t;
}
namespace PBProto {
struct FightAction;
enum class EBuffEffect : std::int32_t;
enum class ESkillSlot : std::int32_t;
}  // namespace PBProto

namespace Game::Logic::Buff {
class BuffManager;
}

namespace Game::Logic::TreeAI {
class BattleAgent;
}

namespace Game::Logic::Entity {

class CharacterAnimations;
class CharacterEffects;
class CharacterMaterials;
class CharacterRage;
class CharacterSheepState;
class CharacterSkills;
class LoadingBubble;
class RoundShadow;
namespace FSM {
class CharacterStateManager;
}

/// A unit that fights or walks: what it is, what it does (its state), and how much it can still take.
class CharacterEntity : public EntityBase, public Fight::IFreezeFrameBehaviour {
 public:
  using ID = FSM::CharacterStateID;
  using ESkillSlot = PBProto::ESkillSlot;

  CharacterEntity();
  ~CharacterEntity() override;

  // Its parts, each with a header of its own.
  CharacterAnimations& animations() const { return *animations_; }
  CharacterEffects& effects() const { return *effects_; }
  CharacterMaterials& materials() const { return *materials_; }
  CharacterRage& rage() const { return *rage_; }
  CharacterSkills& skills() const { return *skills_; }
  LoadingBubble& loadingBubble() const { return *loadingBubble_; }
  RoundShadow& roundShadow() const { return *roundShadow_; }
  FSM::CharacterStateManager& characterStateManager() const { return *stateManager_; }
  /// Returns its buffs, taken from a pool when it has none yet.
  Buff::BuffManager* buffMgr();
  bool IsInBuffState(PBProto::EBuffEffect effect) const;

  // Its life.
  bool BuildEntity(const PBProto::PBEntity& pbEntity, bool enableAI, bool actorInstanceSys) override;
  /// Takes over values without telling anybody.
  void ChangeEntity(const PBProto::PBEntity& pbEntity);
  void OnUpdate(float deltaTime) override;
  void Clear() override;
  engine::Delegate<CharacterEntity*> RemoveShow;  // called once, when it goes

  // Place and facing.
  void SetPosition(Vector3 pos) override;
  void SetPositionForce(Vector3 pos) override { SetPosition(pos); }
  void SetPositionRaw(Vector3 pos) { SetPosition(pos); }
  /// Puts it there, and ends its way.
  void WarpToPosition(Vector3 pos);
  /// Runs there around obstacles. Returns false when it does not start.
  bool RunTo(Vector3 place);
  using EntityBase::SetDirection;
  /// Turns it; without `force` only when its state allows that.
  bool SetDirection(Vector3 direction, float turnSeconds, bool force) override;
  void LookAtPoint(Vector3 targetPos, float turnSeconds);
  void LookAtTarget(int entityId, float turnSeconds);
  void SynModelDirection();
  bool IsChangingDirection() const { return changeDirectionLeftSeconds_ > 0; }
  float ComputePosHeight(Vector3 pos) override;
  /// Runs to some free place at most so far away. Returns false when it finds none, or may not walk.
  bool RandomMove(float randomRadius);
  bool CanMove() const;
  bool CanRotation() const;
  float runSpeed() const { return runSpeed_ * speedModifer; }
  void SetRunSpeed(float speed) { runSpeed_ = speed; }
  void SetSpeed(int speed) { runSpeed_ = static_cast<float>(speed); }
  virtual float GetCurrentSpeed() const { return runSpeed(); }
  float speedModifer = 1;
  float stoppingDistance() const { return 0.1f; }
  Vector3 attackPos;  // chosen by the battle AI

  /// Tells the server where it is. Nothing is sent while a map loads.
  void Report(MoveReports::Kind kind) { reports_.Send(kind, entityId_, {position, direction_}); }

  // State and modes.
  ID currentStateId() const;
  void SetCurrentStateId(ID id);
  void SetServerState(int state) override;
  bool IsDead() const override;
  bool IsPrepared() const override;
  int modes() const { return modes_; }
  /// Sets all modes. Who leaves the fight mode also loses its buffs.
  void SetModes(int modes);
  void SetMode(int modeType);
  bool IsInFightMode() const { return CheackIsBattleState(modes_); }
  static bool CheackIsBattleState(int modes) { return modes & ENTITY_MODE_FIGHT; }

  // Sides.
  EFightGroup fightGroup = EFightGroup::NONE;
  bool IsEnemy(const CharacterEntity* target) const;
  bool IsTeammate(const CharacterEntity* target) const;
  bool IsSelf(const CharacterEntity* target) const { return target && target->entityId_ == entityId_; }
  void AddEnmey(int entityId);
  void RemoveEnemy(int entityId) { std::erase(enemyList_, entityId); }
  const std::vector<int>& enemyList() const { return enemyList_; }  // the nearest first

  // Hit points. Fight actions carry 64-bit values as two halves.
  std::int64_t hp = 0, maxHp = 0;  // written directly, nobody hears of it
  int shieldValue = 0;
  void UpdateHp(int low, int high);
  void UpdateMaxHp(int low, int high);
  void UpdateShield(int shield);
  static std::int64_t ChangeHp(int low, int high);
  float hpPercent() const { return Share(hp); }
  float shieldPrecent() const { return Share(shieldValue); }

  engine::Event<int, float, float> OnHPChangeEvent;  // entity id, hit points, maximum
  engine::Event<float, float> OnExpChangeEvent;      // for scripts
  engine::Event<int, int> OnRageChangeEvent;         // rage, maximum
  engine::Event<int, int, bool> OnBuffRageChangeEvent;
  engine::Event<> OnEnterFightStateEvent, OnOutFightStateEvent;
  engine::Event<int> OnDeathEvent, OnReliveEvent;  // entity id
  engine::Event<int> OnCastSkillEvent;             // skill id

  int level = 0;
  float attack = 0;
  int heroId() const { return heroId_; }  // the player's
  int assistId() const { return assistId_; }
  int slotId() const { return slotId_; }  // in the formation
  int stage() const { return stage_; }
  Common::EOccupationType occupation() const { return occupation_; }
  int signatureLevel() const { return signatureLevel_; }
  int heroOutfitId() const { return heroOutfitId_; }
  bool isLeader = false, isClone = false, isOutfitClone = false;
  bool isShowDebugPosition = false, isShowActionNum = true;  // for scripts

  /// Returns where a skill belongs, as its sheets say.
  virtual ESkillSlot GetSkillSlotFromConf(int skillId) const;

  // Death.
  EDeathReason deathReason = EDeathReason::Fight;
  float deleteTime() const { return deleteTime_; }  // seconds that it lies there
  virtual void SetDeath();
  virtual void Relive();

  // What appears over its head: one action a frame, in order. Those that show nothing take no time.
  void PushAction(const PBProto::FightAction& action);
  void ClearAction();
  Vector3 headInfoPos() const override;
  Vector3 GetHeadInfoViewPortPos() const;

  // Battle AI, and the sheep.
  void InitAIBehavior() override;
  TreeAI::BattleAgent* battleAgent() const { return battleAgent_.get(); }
  bool IsHaveBattleAgent() const { return battleAgent() != nullptr; }
  std::unique_ptr<CharacterSheepState> sheepState;

  // Its view.
  engine::Transform* tran() const;  // null while there is none
  engine::Transform* pivotTran();   // at the height of its belt
  bool IsModelReady() const { return actorInstance() != nullptr; }
  bool IsModelShow() const;
  void Show(EntityShowState state, bool hideHeadInfo) override;
  virtual void ShowActor();
  virtual void HideActor();
  engine::Transform* GetBoneByIndex(int index) override;
  engine::Transform* GetBoneByHashName(int hash) override;
  void OnFreezeFrame(float simulateTimeScale) override;
  void OnUnfreezeFrame() override;
  float simulateTimeScale() const { return simulateTimeScale_; }
  void InitNavMeshAgent();
  /// Puts on an outfit: its model, or the character's own when it has none. 0 is no outfit; an unknown one changes
  /// nothing.
  void ResetCharacterOutfit(int heroOutfitId);
  void ResetChangeModel(int changeId);
  /// Shows the effect of its signature weapon, by its level.
  void SetSignature();
  /// Shows a round shadow. Only some kinds have one, as the quality level says.
  virtual void OnBlackShadow(const std::string& /*fxName*/) {}

 protected:
  /// Reads the place from the record.
  static Vector3 PlaceOf(const PBProto::PBEntity& pbEntity);
  /// Reads what the sheets say of its template.
  virtual void InitSheetData(int customModelId);
  void SetDeleteTime(float seconds) { deleteTime_ = seconds; }
  virtual void CreateActorInstance();
  /// Takes a view from whoever makes them, and tells it whose it is. Returns false when it has one, or can have none.
  bool TakeActorInstance(const std::vector<std::string>& animations, Common::EPriorityLevel level);
  virtual void OnModelLoaded(ActorInstance& actorInstance);
  virtual void OnDeath();

 private:
  void TakeValues(const PBProto::PBEntity& pbEntity);
  void PrepareToWalk(bool enableAI);
  void UpdateTurn(float deltaTime);
  void UpdateActionQueue(float deltaTime);
  void ClearActorInstance();
  void TakeModel(int modelId, int fsmId);
  float Share(std::int64_t value) const;

  const std::unique_ptr<FSM::CharacterStateManager> stateManager_;
  const std::unique_ptr<CharacterAnimations> animations_;
  const std::unique_ptr<CharacterEffects> effects_;
  const std::unique_ptr<CharacterMaterials> materials_;
  const std::unique_ptr<CharacterRage> rage_;
  const std::unique_ptr<LoadingBubble> loadingBubble_;
  const std::unique_ptr<RoundShadow> roundShadow_;
  const std::unique_ptr<CharacterSkills> skills_;

  bool actorInstanceSys_ = true;
  float simulateTimeScale_ = 0;  // above 0 in a freeze frame
  engine::Ptr<engine::Transform> pivot_;

  float runSpeed_ = 4;
  float deleteTime_ = 3;
  Common::EOccupationType occupation_ = Common::EOccupationType::INVALID;
  Common::ERaceType raceType_{};
  int signatureLevel_ = 0, heroOutfitId_ = 0;
  int heroId_ = 0, assistId_ = 0, slotId_ = 0, stage_ = 0;
  int modes_ = 0;

  std::vector<int> enemyList_;
  Common::Pooled<Buff::BuffManager> buffMgr_;
  engine::Ptr<TreeAI::BattleAgent> battleAgent_;
  std::vector<PBProto::FightAction> actionQueue_;
  int lastActionFrame_ = 0;
  MoveReports reports_;
};

}  // namespace Game::Logic::Entity
