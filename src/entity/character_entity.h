#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "common/pools/pooled.h"
#include "common/time/i_freeze_frame_behaviour.h"
#include "engine/delegate.h"
#include "entity/entity_base.h"
#include "entity/fsm/character_state_id.h"
#include "entity/move_reports.h"

class HeroBubbleLoading;
class MaterialFadeData;
class ProjectorShadow;
namespace engine {
class Material;
class SceneObject;
}  // namespace engine
namespace Game::Common {
class ParticleInstance;
enum class EPriorityLevel : std::uint8_t;
}  // namespace Game::Common
namespace Game::Config {
class ConfEffect;
}
namespace PBProto {
struct FightAction;
struct SkillInfoList_S2C;
enum class EBuffEffect : std::int32_t;
enum class ESkillSlot : std::int32_t;
}  // namespace PBProto

namespace Game::Logic::Skill {
class SkillBase;
class SkillManager;
}  // namespace Game::Logic::Skill

namespace Game::Logic::Buff {
class BuffManager;
}

namespace Game::Logic::Entity {

class CharacterSheepState;
class IBattleAgent;
class CharacterMaterials;
enum class EAttachMode : int;
enum class EBindNode : int;
struct AnimationParameter;
struct QueueAnimationParameter;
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
  /// Its way ends there, too.
  void WarpToPosition(Vector3 pos);
  /// Around obstacles. False when it does not start.
  bool RunTo(Vector3 place);
  using EntityBase::SetDirection;
  /// Without `force` only when its state lets it turn.
  bool SetDirection(Vector3 direction, float turnSeconds, bool force) override;
  void LookAtPoint(Vector3 targetPos, float turnSeconds);
  void LookAtTarget(int entityId, float turnSeconds);
  void SynModelDirection();
  bool IsChangingDirection() const { return changeDirectionLeftSeconds_ > 0; }
  float ComputePosHeight(Vector3 pos) override;
  /// Runs to some free place at most so far away. False when there is none.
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

  // Where it is, to the server. Nothing is sent while a map loads.
  void SendRunProtocolToServer();
  void SendMoveProtocolToServer();
  void SendStandProtocolToServer();
  void SendStopProtocolToServer();

  // State and modes.
  FSM::CharacterStateManager& characterStateManager() const { return *stateManager_; }
  ID currentStateId() const;
  void SetCurrentStateId(ID id);
  void SetServerState(int state) override;
  bool IsDead() const override;
  bool IsPrepared() const override;
  int modes() const { return modes_; }
  /// Entering and leaving the fight mode has consequences.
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

  // Hit points and rage. Fight actions carry 64-bit values as two halves.
  std::int64_t hp = 0, maxHp = 0;  // written directly, nobody hears of it
  int shieldValue = 0;
  void UpdateHp(int low, int high);
  void UpdateMaxHp(int low, int high);
  void UpdateShield(int shield);
  static std::int64_t ChangeHp(int low, int high);
  float hpPercent() const { return Share(hp); }
  float shieldPrecent() const { return Share(shieldValue); }
  int rage() const { return rage_; }
  void SetRage(int rage);
  int maxRage() const { return maxRage_; }
  void SetMaxRage(int maxRage);
  /// Where stacks of a buff stand in for the rage: how many there are, ...
  int buffRage() const { return buffRage_; }
  void SetBuffRage(int buffRage);
  /// ... and how many of another, which must not be too many.
  int buffRageLimit() const { return buffRageLimit_; }
  void SetBuffRageLimit(int buffRageLimit);
  int rageBuffId() const { return rageBuffId_; }  // 0: rage is rage
  int maxBuffRage() const { return maxBuffRage_; }
  int rageLimitBuffId() const { return rageLimitBuffId_; }
  int maxBuffRageLimit() const { return maxBuffRageLimit_; }
  bool IsRageFull() const;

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

  // Skills. Without a skill manager the answers are no and none.
  void InitSkillManager();
  void InitSkill(const PBProto::SkillInfoList_S2C& skillData);
  void InitSkill(const std::vector<int>& skillList);
  Skill::SkillBase* AddSkill(int skillId) { return AddSkill(skillId, GetSkillSlotFromConf(skillId)); }
  Skill::SkillBase* AddSkill(int skillId, ESkillSlot slot);
  /// Adds one that is asked for the first time.
  Skill::SkillBase* GetSkill(int skillId);
  virtual ESkillSlot GetSkillSlotFromConf(int skillId) const;
  bool IsCanUseSkill(int skillId);
  /// The same, whether or not it has cooled down.
  bool IsSkillAllowed(int skillId) const;
  bool IsCanUseSkill(ESkillSlot slot);
  bool CastSkill(int skillId, int targetId);
  bool CastSkill(ESkillSlot slot, int targetId);
  bool OnCastSkillSuccess(int skillId);
  void OnCastActiveSkill(int skillId) { OnCastSkillEvent(skillId); }
  bool IsInCommonCD() const;
  /// Ends the skill that it casts at present.
  void InterruptSkill();
  float GetSkillMaxRange(ESkillSlot, int /*targetId*/) const { return 0; }
  Skill::SkillManager* skillMgr() const { return skillManager_.get(); }
  /// Takes one when it holds none.
  Buff::BuffManager* buffMgr();
  bool IsInBuffState(PBProto::EBuffEffect effect) const;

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
  IBattleAgent* battleAgent() const { return battleAgent_.get(); }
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
  /// Takes the outfit's model, or its own when the outfit has none; 0 is no outfit. An unknown one changes nothing.
  void ResetCharacterOutfit(int heroOutfitId);
  void ResetChangeModel(int changeId);
  /// A bubble over it while its model is downloaded.
  void ShowModelLoading(int templateId);
  /// The effect of its signature weapon, by its level.
  void SetSignature();

  // The round shadow under it. Only some kinds have one, as the quality level says.
  virtual void OnBlackShadow(const std::string& /*fxName*/) {}
  void OnBlackShadowInner(const std::string& fxName, bool showCircularShadow);
  /// Adds one of that name below something that has none. Null when there is no such shadow.
  static ProjectorShadow* CreateBlackShadowInner(engine::Transform& tranInstance, const std::string& fxName, int layer);

  // Effects on it, by the rows of ConfEffect. Null for a name without a row.
  using ParticleInstance = Common::ParticleInstance;
  ParticleInstance* AttachFx(const std::string& effectName);
  ParticleInstance* AttachFx(const std::string& effectName, EAttachMode attachMode, float scale);
  /// At its feet; needs no row.
  ParticleInstance* AttachFx(const std::string& effectName, float removeTime, EAttachMode attachMode, float scale);
  void AttachFxAfterModelLoaded(const std::string& effectName, float removeTime, EAttachMode attachMode, float scale);
  /// Places one that plays already, on this character, on its target, or between them, as the row says.
  void AttachFx(const std::string& effectName, ParticleInstance* particle, int targetId);
  /// The same for that of an attack, which replaces its last one.
  void AttachAttackParticle(const std::string& effectName, ParticleInstance* particle, int targetId);
  engine::Ptr<ParticleInstance> changeAttackParticle;
  void AttachChild(engine::SceneObject* child, EAttachMode attachMode, const std::string& bindName, Vector3 offset,
                   ActorInstance* followTarget, bool isPet, const Config::ConfEffect* effectConf);
  void AttachChild(engine::SceneObject* child, EAttachMode attachMode, EBindNode bindNode, Vector3 offset,
                   ActorInstance* followTarget, bool isPet, const Config::ConfEffect* effectConf);
  void AttachChild(engine::SceneObject* child, EAttachMode attachMode, int boneHash, Vector3 offset,
                   ActorInstance* followTarget, bool isPet, const Config::ConfEffect* effectConf);

  // What its model is drawn with.
  /// Once the model is there. The last request counts; `alpha` is 0 to 255.
  void SwitchShader(const std::string& shaderPath, int alpha);
  void RestoreMaterial();
  /// For the render node of that name.
  void ChangeMaterial(const std::string& name, engine::Material* material);
  void RevertMaterial();
  /// On all of it. With `restore`, what fades already begins anew.
  void EnterMaterialFade(MaterialFadeData* data, bool restore);
  void ExitMaterialFade();

  // Its animations, by state or by name. Without a view nothing happens.
  static ID GetUseStateID(ID id) { return id == ID::STAND ? ID::STAND_BATTLE : id; }
  std::string GetAnimationName(ID state) const;  // empty when there is none
  void PlayAnimation();
  void PlayAnimation(ID id, bool restart, float transSeconds);
  void PlayAnimation(const std::string& name);
  void PlayAnimation(const AnimationParameter& param, const AnimationParameter& petParam);
  void QueueAnimation();
  void QueueAnimation(ID id);
  void QueueAnimation(const std::string& name);
  void QueueAnimation(const QueueAnimationParameter& param);
  void PauseAnimation(bool pause);
  void PlayAnimationWhenShow();
  bool IsAnimationPlaying(const std::string& name) const;
  /// Other animations for some states, while `isBuffAni`.
  void SwitchBuffAniState(bool isBuffAni, std::map<ID, std::string> buffAniDic);
  void AddPreloadAnimation(const std::string& name);

 protected:
  /// Where the record puts it.
  static Vector3 PlaceOf(const PBProto::PBEntity& pbEntity);
  /// From the sheets, by the template.
  virtual void InitSheetData(int customModelId);
  void BuildFsm(int fsmId, bool preloadAnimation);
  void SetDeleteTime(float seconds) { deleteTime_ = seconds; }
  virtual void CreateActorInstance();
  /// Takes a view from whoever makes them, and tells it whose it is. False when there is one, or can be none.
  bool TakeActorInstance(const std::vector<std::string>& animations, Common::EPriorityLevel level);
  virtual void OnModelLoaded(ActorInstance& actorInstance);
  /// As the quality level says for the player's own.
  void ShowBlackShadow();
  virtual void OnDeath();

  std::unique_ptr<FSM::CharacterStateManager> stateManager_;
  int rage_ = 0, maxRage_ = 0;

 private:
  void TakeValues(const PBProto::PBEntity& pbEntity);
  void PrepareToWalk(bool enableAI);
  void UpdateTurn(float deltaTime);
  void UpdateActionQueue(float deltaTime);
  void ClearActorInstance();
  void ClearEffects();
  void AimAtTarget(ParticleInstance& particle, const Config::ConfEffect& row, int targetId);
  void TakeModel(int modelId, int fsmId);
  void CreateLoading();
  void DestroyLoading();
  /// Of its present model; null while there is none.
  CharacterMaterials* materials();
  void SwitchShaderInternal(ActorInstance& actor);
  void SetBuffRageInfo(int skillId);
  void TellBuffRage();
  float Share(std::int64_t value) const;

  std::map<ID, std::string> stateAnimations_, buffAniDic_;
  bool isInBuffAni_ = false;
  std::vector<std::string> preloadAnimations_;
  bool actorInstanceSys_ = true;
  float simulateTimeScale_ = 0;  // above 0 in a freeze frame
  engine::Ptr<engine::Transform> pivot_;
  engine::Ptr<engine::SceneObject> blackShadow_;
  engine::Ptr<HeroBubbleLoading> heroLoading_;
  std::unique_ptr<CharacterMaterials> materials_;
  std::string switchedShader_;  // while a switch waits for the model
  int switchedAlpha_ = 0;

  float runSpeed_ = 4;
  float deleteTime_ = 3;
  Common::EOccupationType occupation_ = Common::EOccupationType::INVALID;
  Common::ERaceType raceType_{};
  int signatureLevel_ = 0, heroOutfitId_ = 0;
  int heroId_ = 0, assistId_ = 0, slotId_ = 0, stage_ = 0;
  int modes_ = 0;
  int buffRage_ = 0, buffRageLimit_ = 0;
  int rageBuffId_ = 0, maxBuffRage_ = 0, rageLimitBuffId_ = 0, maxBuffRageLimit_ = 0;

  std::vector<int> enemyList_;
  Common::Pooled<Buff::BuffManager> buffMgr_;
  std::unique_ptr<Skill::SkillManager> skillManager_;
  engine::Ptr<IBattleAgent> battleAgent_;
  std::vector<PBProto::FightAction> actionQueue_;
  int lastActionFrame_ = 0;
  MoveReports reports_;
};

}  // namespace Game::Logic::Entity
