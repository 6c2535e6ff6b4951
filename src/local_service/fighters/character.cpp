/*
 * Runs a fighter from its entry into the scene to its removal. Init copies the client's entity,
 * then builds attributes, sheet data and skills before it fills up life and rage. OnUpdate drives
 * skills, buffs, rage and rebirth. Damage that uses up the life leads through ReduceHp to OnDie,
 * which ends buffs, skills and fight mode and tells the scene and the listeners. The counter
 * entry_ changes whenever fight mode is entered or cancelled or the object is released, which
 * stops an entry spread over several frames.
 */
#include "local_service/fighters/character.h"

#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "common/state/quality_levels.h"
#include "common/time/game_coroutine.h"
#include "local_service/entity_msg_handler.h"
#include "local_service/fight_const_param.h"
#include "local_service/fight_time.h"
#include "local_service/scene_instance.h"
#include "local_service/truncate.h"
#include "net/proto/scene_messages.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/monster_sheets.h"

namespace Game::LocalService {

using Common::ECreatureType;
using Common::EFightGroup;
using enum PBProto::EBuffEffect;
using enum PBProto::EEntityModeType;
using enum PBProto::EFightActionType;
using enum PBProto::EPropertyType;
using enum PBProto::ESkillSlot;
using PBProto::EntityState;

namespace {

constexpr double kRebirthTime = 3;  // seconds
constexpr int kFightMode = static_cast<int>(ENTITY_MODE_FIGHT);

}  // namespace

// --- Beginning and end ------------------------------------------------------------------------------------------

void CCharacter::Init(const PBProto::PBEntity& entity, bool isAutoReborn) {
  id = entity.entity_id;
  const PBProto::PBPosition place = entity.position.value_or(PBProto::PBPosition());
  position = {place.x, place.y, place.z};
  angle = entity.angle;
  forward = Common::MathUtils::AngleToVector3(angle);
  autoReborn = isAutoReborn;
  removeTime = 0;
  fightGroup = static_cast<EFightGroup>(entity.fight_group);
  templateId = entity.template_id;
  stage = entity.stage;
  level = entity.level;
  isLoader = entity.is_leader;
  slotId = entity.slot_id;
  assistId = entity.assist_id;
  heroId = entity.hero_id;
  creatureType = static_cast<ECreatureType>(entity.entity_type);
  characterState = EntityState::CHARACTER_STAND;
  signatureLevel = entity.signature_level;
  outfitId = entity.outfit_id;

  // The attributes are built from templateId, level and stage, so those have to be set by now.
  InitFormulaAttr(entity.capability);
  InitCharacterSheet();  // sets the scale, which skills need
  if (templateId > 0) skillMgr.InitSkill(templateId, stage);
  // This comes last because a monster's sheet may still have changed the attributes from which
  // life and rage are filled.
  FillUp();
}

void CCharacter::InitFormulaAttr(const std::vector<PBProto::Capability>& capability) {
  formulaAttr.Init(templateId, level, stage, 0, false);
  formulaAttr.InitAttr(capability, ATTR_TYPE_BASE);
}

void CCharacter::FillUp() {
  formulaAttr.hp = formulaAttr.All(PROPERTY_HP_FIXED);
  formulaAttr.SetRage(Truncate(formulaAttr.All(PROPERTY_RAGE)));
}

void CCharacter::InitCharacterSheet() {
  if (templateId == 0) {
    // Only a point may lack a template without an error; either way the sheet's values stay as
    // they were.
    if (creatureType != ECreatureType::Point) Common::GameDebugLog::LogError("templateId is zero.");
    return;
  }
  const auto row = script::FindRow<Config::ConfHero>(templateId);
  if (!row) return;
  name = row->name();
  radius = row->radius();
  delayRemoveTime_ = row->delete_time();
  raceType = static_cast<Common::ERaceType>(row->race());
  occupation = static_cast<Common::EOccupationType>(row->job());
}

void CCharacter::ResetDataByLevel(int newLevel) {
  level = newLevel;
  // The level comes without capabilities, so the attributes are built anew from an empty list.
  // FillUp then restores full life, whatever was lost before.
  InitFormulaAttr({});
  FillUp();
}
void CCharacter::ResetFormulaAttr(int attributeId, float value) {
  formulaAttr.SetAttr(attributeId, value, ATTR_TYPE_BASE);
}

void CCharacter::FillPBEntity(PBProto::PBEntity& entity) const {
  entity.template_id = templateId;
  entity.stage = stage;
  entity.entity_type = static_cast<int>(creatureType);
  entity.entity_id = id;
  entity.scale = scale;
  entity.angle = angle;
  entity.position = PBProto::PBPosition{{}, position.x, position.y, position.z};
  entity.fight_group = static_cast<int>(fightGroup);
  entity.is_leader = isLoader;
  entity.hero_id = heroId;
  entity.signature_level = signatureLevel;
  entity.outfit_id = outfitId;
  entity.hp = Truncate(formulaAttr.hp);
  entity.max_hp = Truncate(formulaAttr.All(PROPERTY_HP_FIXED));
  entity.rage = formulaAttr.rage();
  entity.max_rage = formulaAttr.maxRage;
  entity.level = formulaAttr.level;
  entity.attack = formulaAttr.All(PROPERTY_ATTACK_FIXED);
  entity.run_speed = formulaAttr.All(PROPERTY_SPEED);
  entity.state = static_cast<int>(characterState);
  entity.modes = modes;
  entity.slot_id = slotId;
  entity.assist_id = assistId;
}

void CCharacter::OnRelease() {
  skillMgr.Clear();
  buffMgr.Clear();
  formulaAttr.Clear();
  formulaState.Clear();
  OnDieEvent.Clear();
  EnterFightStateEvent.Clear();
  OutFightStateEvent.Clear();
  CEntity::OnRelease();
  halos.clear();
  // The next fighter's configuration may lack some of these.
  name.clear();
  radius = 0;
  raceType = {};
  occupation = {};
  modes = assistTargetId = 0;
  // CCharacter::Init does not set the scale, and a monster does so only if it has a row of
  // enhancement. Without this the next fighter would inherit it.
  scale = 1;
  delayRemoveTime_ = 3;
  // A routine still waiting for the former fighter sees another number and ends, even if the
  // object is in use again.
  ++entry_;
}

// --- Sides and modes --------------------------------------------------------------------------------------------

bool CCharacter::IsTeammate(const CCharacter& target) const {
  // Fighters without a group have neither teammates nor enemies, and nobody is a teammate of
  // itself.
  return fightGroup != EFightGroup::NONE && fightGroup == target.fightGroup && id != target.id;
}
bool CCharacter::IsEnemy(const CCharacter& target) const {
  return fightGroup != EFightGroup::NONE && target.fightGroup != EFightGroup::NONE && fightGroup != target.fightGroup;
}
bool CCharacter::IsDeath() const {
  return characterState == EntityState::CHARACTER_DEATH;
}
bool CCharacter::IsInFightMode() const {
  return modes & kFightMode;
}

void CCharacter::SetMode(int modeType) {
  if (modeType < 0 || modeType >= static_cast<int>(ENTITY_MODE_COUNT)) return;
  modes |= modeType;
  CEntityMsgHandler::EntityModeChangeNotify(*this);
}
void CCharacter::CancelMode(int modeType) {
  if (modeType < 0 || modeType >= static_cast<int>(ENTITY_MODE_COUNT)) return;
  modes &= ~modeType;
  CEntityMsgHandler::EntityModeChangeNotify(*this);
}

void CCharacter::EnterFightMode() {
  if (IsInFightMode()) return;
  ++entry_;
  if (QualityLevels::IsHardWareLowQuality()) {
    // The routine gets the number just drawn. The mode itself is set only in its second step; if
    // EnterFightMode is called again before that, a new routine starts and the older one ends.
    Common::GameCoroutine::GetInstance().StartRoutine(EnterFightModeSlowly(entry_));
    return;
  }
  // The first regeneration of rage thus comes a full interval after the entry.
  lastAddRageTime_ = Now();
  skillMgr.OnEnterFightStateEvent();
  EnterFightStateEvent();
  SetMode(kFightMode);
  GiveHalos();
  skillMgr.TriggerForeverPassiveSkill();
}

/// A weak device takes a frame for each step. It ends when the fighter has died, left or been paused meanwhile.
engine::Routine CCharacter::EnterFightModeSlowly(int entry) {
  // The routine can outlive the fighter, so goesOn asks this pointer before it reads anything from
  // the object.
  const engine::Ptr self(this);
  const auto goesOn = [&] { return self && self->entry_ == entry && !self->IsDeath(); };
  {
    // The block ends this object before the wait, so that it does not last into the next frame.
    const FightWork work;
    skillMgr.OnEnterFightStateEvent();
    EnterFightStateEvent();
  }
  co_await engine::NextFrame();
  if (!goesOn()) co_return;
  {
    const FightWork work;
    SetMode(kFightMode);
    GiveHalos();
  }
  co_await engine::NextFrame();
  if (!goesOn()) co_return;
  const FightWork work;
  skillMgr.TriggerForeverPassiveSkill();
  lastAddRageTime_ = Now();
}

void CCharacter::GiveHalos() {
  std::vector<int> missing;
  std::ranges::copy_if(halos, std::back_inserter(missing), [this](int halo) {
    // A halo whose buff has finished counts as missing. That is how a reborn fighter gets its
    // halos back after OnDie has finished its buffs.
    return std::ranges::none_of(buffMgr.buffs(),
                                [=](const auto& buff) { return buff->templateId == halo && !buff->isFinished; });
  });
  // All missing halos are found before the first is added, so an id listed twice is given twice.
  for (const int halo : missing) buffMgr.AddBuff(*this, halo, true);
}

void CCharacter::CancelFightMode() {
  // This happens outside fight mode as well, because a slow entry may still be waiting to set the
  // mode.
  ++entry_;
  if (IsInFightMode()) {
    // Listeners are called before the mode is cancelled and still find the fighter in it.
    OutFightStateEvent();
    CancelMode(kFightMode);
  }
  buffMgr.FinishAllBuffs();
  skillMgr.FinishAllSkills();
}

// --- Life and rage ----------------------------------------------------------------------------------------------

float CCharacter::ReduceHp(float value) {
  // OnDie marks the fighter dead first, so further damage during or after its death ends here and
  // cannot kill it twice.
  if (IsDeath()) return 0;
  const float before = formulaAttr.hp;
  // Returns the life really taken. At 30 life, a hit of 50 returns 30 and kills; a hit of 0 or
  // less takes nothing.
  float remaining = value > 0 ? before - value : before;
  if (remaining <= 0) {
    if (formulaState.GetDenyDamageState(EDenyDamageType::DEATH)) {
      // This protection is used up by one deadly hit: 30 life become 1, and 29 is returned. The
      // buff below gives the same result but is not used up here, and it is asked only if this
      // protection is absent.
      formulaState.SetDenyDamageState(EDenyDamageType::DEATH, false);
      formulaAttr.hp = 1;
      return before - 1;
    }
    if (IsInBuffState(BUFF_EFFECT_AVOID_DEATH)) remaining = 1;
  }
  formulaAttr.hp = std::max(remaining, 0.0f);
  // Reckoned before OnDie, whose listeners might change the life again.
  const float taken = before - formulaAttr.hp;
  if (remaining <= 0) OnDie(false);
  return taken;
}

float CCharacter::ResumeHp(float value) {
  const float before = formulaAttr.hp, most = formulaAttr.All(PROPERTY_HP_FIXED);
  // Returns only what fits: at 90 of 100 life, a cure of 30 returns 10.
  if (before + value > most) {
    formulaAttr.hp = most;
    return most - before;
  }
  formulaAttr.hp = before + value;
  return value;
}

void CCharacter::AddRage(std::int64_t value) {
  formulaAttr.SetRage(formulaAttr.rage() + value);
  // The notice depends on the value asked for, so it goes out even if the rage ends up the same.
  if (value != 0) CEntityMsgHandler::EntityRageChangeNotify(*this);
}

void CCharacter::Kill() {
  // Cleared before OnDie, so that no rebirth is scheduled and IsCanRemoved does not wait for one.
  autoReborn = false;
  formulaAttr.hp = 0;
  if (!IsDeath()) OnDie(true);
  // This replaces the delay that OnDie has just set, so the fighter may go as soon as the clock
  // moves on, unless its buffs still run.
  removeTime = Now();
}

void CCharacter::OnDie(bool isKilled) {
  // The state comes first: whatever is called below already sees a dead fighter.
  characterState = EntityState::CHARACTER_DEATH;
  UpdateRemoveTime(true);
  buffMgr.FinishAllBuffs();
  skillMgr.FinishAllSkills();
  CancelFightMode();
  fight->entities.OnCharacterDieEvent(*this, isKilled);
  OnDieEvent(*this, isKilled);
  buffMgr.OnAttackerDeath();
  if (autoReborn) deadTime_ = Now();
}

void CCharacter::Revive() {
  // The buffs are told only of a real rebirth, since RecoveryHealth also comes here with living
  // fighters. The state must be asked before the next line changes it.
  if (IsDeath()) buffMgr.OnReborn();
  characterState = EntityState::CHARACTER_STAND;
  formulaAttr.hp = formulaAttr.All(PROPERTY_HP_FIXED);
}

void CCharacter::OnReborn() {
  Revive();
  fight->actions.AddAction(0, id, FIGHT_ACTION_RELIVE, formulaAttr.hp);
  // Death has cancelled the fight mode, so this enters it anew. It follows Revive because a slow
  // entry ends when it finds the fighter dead.
  EnterFightMode();
}

void CCharacter::RecoveryHealth() {
  const float before = formulaAttr.hp;
  Revive();
  // Sends the gain and the new life: from 40 of 100 it reports 60 and 100.
  fight->actions.AddAction(id, id, FIGHT_ACTION_CURE, formulaAttr.hp - before, formulaAttr.hp);
}

void CCharacter::UpdateRemoveTime(bool isFirst) {
  const float left = buffMgr.GetCastBuffMaxLeftTime();
  // At death the longer wait wins: with a delay of 3 seconds, buffs with 2 seconds left give 3,
  // and buffs with 5 left give 5.1. Later calls only put the moment off while buffs have time
  // left; otherwise it stays and the fighter can go.
  if (isFirst && left < delayRemoveTime_) {
    removeTime = Now() + delayRemoveTime_;
  } else if (isFirst || left > 0) {
    removeTime = Now() + left + 0.1;
  }
}

bool CCharacter::IsCanRemoved() {
  if (!IsDeath() || autoReborn) return false;
  if (Now() >= removeTime) UpdateRemoveTime(false);  // its buffs may still run
  return Now() > removeTime;  // not before the client has heard what was done to it in this frame
}

void CCharacter::OnUpdate(float deltaTime) {
  if (!IsDeath()) {
    skillMgr.OnUpdate(deltaTime);
  } else if (autoReborn && Now() - deadTime_ > kRebirthTime) {
    OnReborn();
  }
  // Buffs are updated for the dead, too.
  buffMgr.OnUpdate(deltaTime);
  if (IsInFightMode()) RegenerateRage();
}

void CCharacter::RegenerateRage() {
  const float rage = formulaAttr.All(PROPERTY_RAGE_ADD_PER_INTERVAL);
  // Without regeneration the moment moves along with every update. If the rate turns from 0 to 5,
  // the first 5 therefore come a full interval later, not at once.
  if (rage != 0 && Now() - lastAddRageTime_ < FightConstParam::addRageInterval) return;
  lastAddRageTime_ = Now();
  if (rage != 0) AddRage(Truncate(rage));
}

// --- Skills -----------------------------------------------------------------------------------------------------

bool CCharacter::IsCanUseSkill(int skillId) const {
  const CSkillBase* const skill = skillMgr.GetSkill(skillId);
  if (!skill) {
    Common::GameDebugLog::Log(std::to_string(skillId) + " not exist. name:" + name +
                              ", templateId:" + std::to_string(templateId) + ".");
    return false;
  }
  // The skill is ready at the very moment at which its cooldown ends.
  if (skillMgr.GetSkillCDEndTime(skillId) > Now()) return false;
  // Skills that cost rage need a full bar, not merely some rage.
  if (skill->isCostRage && !IsRageFull()) return false;
  switch (skill->slot) {
    case SKILLSLOT_NORMAL:
      return !IsInBuffState(BUFF_EFFECT_AVOID_NORMAL_SKILL);
    case SKILLSLOT_ACTIVE:
    case SKILLSLOT_ASSIST:
      return !IsInBuffState(BUFF_EFFECT_AVOID_ACTIVE_ASSIST_SKILL);
    case SKILLSLOT_PASSIVE:
      return !IsInBuffState(BUFF_EFFECT_AVOID_PASSIVE_SKILL);
    default:
      // No buff asked here bars skills of other slots.
      return true;
  }
}

bool CCharacter::CastSkill(int skillId, CCharacter* target) {
  if (!IsCanUseSkill(skillId)) return false;
  // The skill exists, since IsCanUseSkill has found it. Both values are read before the cast, so
  // the report does not depend on what the cast does to skill or target.
  const int animation = skillMgr.GetSkill(skillId)->animationId, targetId = target ? target->id : 0;
  skillMgr.CastSkill(target, skillId);
  // Actions that the cast itself adds stand before this one in the frame.
  fight->actions.AddAction(id, targetId, FIGHT_ACTION_USE_SKILL, skillId, 0, animation);
  return true;
}

void CCharacter::SetAssistTarget(int entityId) {
  assistTargetId = entityId;
  skillMgr.SetAssistTarget(entityId);
}

// --- Monsters ---------------------------------------------------------------------------------------------------

void CMonster::Init(const PBProto::PBEntity& entity, bool isAutoReborn) {
  // Set before the base's Init, which calls InitCharacterSheet and so needs the id already.
  enhanceId = entity.enhance_id;
  CCharacter::Init(entity, isAutoReborn);
}

void CMonster::InitCharacterSheet() {
  CCharacter::InitCharacterSheet();
  const auto row = script::FindRow<Config::ConfMonsterEnhance>(enhanceId, false);
  if (!row) return;
  scale = row->model_scale();
  // The base's Init fills up life only after this, so the monster starts with its enhanced
  // maximum.
  formulaAttr.EnhanceAttr(row->att_list());
}

void CMonster::FillPBEntity(PBProto::PBEntity& entity) const {
  CCharacter::FillPBEntity(entity);
  entity.enhance_id = enhanceId;
}

}  // namespace Game::LocalService
