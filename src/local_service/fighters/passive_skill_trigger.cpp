/*
 * Watches fight events for passive skills and fires the skill when one fits. Each derived Init
 * calls the base Init, then subscribes; an event arrives in OnTriggerEvent, which asks the virtual
 * OnTrigger, rolls the chance and calls OnTriggerSuccess. A derived OnTrigger starts with the base
 * check, which clears isComplete_, and ends with Complete, which alone sets it and stores the two
 * parties.
 */
#include "local_service/fighters/passive_skill_trigger.h"

#include "engine/random.h"
#include "local_service/fight_time.h"
#include "local_service/fighters/character.h"
#include "local_service/fighters/passive_skill_info.h"
#include "local_service/game_event_sys.h"
#include "local_service/scene_instance.h"
#include "net/proto/enumerations.h"

namespace Game::LocalService {

using enum PBProto::ESkillSlot;

// --- All triggers -----------------------------------------------------------------------------------------------

void CPassiveSkillTriggerBase::Init(CCharacter& owner, CPassiveSkillInfo& skill) {
  character_ = &owner;
  skillInfo_ = &skill;
}

void CPassiveSkillTriggerBase::Listen(int gameEvent) {
  CGameEventSys::GetInstance().AddEventHandler<CTriggerEvent>(
      gameEvent, engine::Bind<&CPassiveSkillTriggerBase::OnTriggerEvent>(this));
}

void CPassiveSkillTriggerBase::OnRelease() {
  if (CGameEventSys::HasInstance()) {
    const CEventDelegate<CTriggerEvent> handler = engine::Bind<&CPassiveSkillTriggerBase::OnTriggerEvent>(this);
    // The list covers the events that the derived Init methods subscribe to, whichever kind this
    // is. A trigger for a new event must add it here, or the system keeps a handler bound to a
    // released object.
    for (const int event :
         {CGameEventDef::Event_ActorHurt, CGameEventDef::Event_ActorDodge, CGameEventDef::Event_ActorDead}) {
      CGameEventSys::GetInstance().RemoveEventHandler<CTriggerEvent>(event, handler);
    }
  }
  reactTargetType = {};
  eventType = {};
  damageType = {};
  reactDirection = {};
  contentParam = 0;
  character_ = nullptr;
  skillInfo_ = nullptr;
  reactTarget_ = teactTarget_ = nullptr;
  isComplete_ = false;
}

void CPassiveSkillTriggerBase::OnTriggerEvent(CTriggerEvent& event) {
  if (!skillInfo_ || !OnTrigger(event) || !isComplete_) return;
  // With a reactRate of 0.5, a roll of 30 gives 0.3 and fires, while 70 gives 0.7 and does not.
  if (skillInfo_->reactRate >= static_cast<float>(engine::Random::Range(0, 100)) * 0.01f) OnTriggerSuccess();
}

bool CPassiveSkillTriggerBase::OnTrigger(const CTriggerEvent&) {
  // Cleared first, so that an event turned down here cannot pass on the completion of an earlier
  // one.
  isComplete_ = false;
  return !character_->IsDeath() && character_->skillMgr.GetSkillCDEndTime(skillInfo_->id) <= Now();
}

bool CPassiveSkillTriggerBase::Complete(CCharacter* react, CCharacter* teact) {
  // A refused event leaves the parties of the last accepted one in place; teact is not checked and
  // may be null.
  if (!IsReactTarget(react)) return false;
  reactTarget_ = react;
  teactTarget_ = teact;
  return isComplete_ = true;
}

void CPassiveSkillTriggerBase::OnTriggerSuccess() {
  skillInfo_->OnTriggerSuccess(reactTarget());
}

bool CPassiveSkillTriggerBase::IsReactTarget(const CCharacter* target) const {
  if (!target) return false;
  const CCharacter* const assisted = character_->fight->entities.GetEntity(skillInfo_->assistTargetId);
  const bool assists = assisted && !assisted->IsDeath();
  // An assist skill reacts only to the fighter it assists while that one lives: with
  // assistTargetId 7, an event about fighter 9 fails. Once 7 is dead or not found, this limit
  // falls away.
  if (skillInfo_->slot == SKILLSLOT_ASSIST && assists && assisted != target) return false;
  using enum EPassiveSkillListenTargetType;
  switch (reactTargetType) {
    case SELF:
      return character_->IsSelf(*target);
    case TEAMMATE:
      return character_->IsTeammate(*target);
    case SELF_TEAMMATE:
      return character_->IsSelf(*target) || character_->IsTeammate(*target);
    case ENEMY:
      return character_->IsEnemy(*target);
    case ASSIST_TARGET:
      return assists && assisted == target;
    default:
      return false;
  }
}

// --- Somebody was hit, resisted or dodged -----------------------------------------------------------------------

void CPassiveSkillTriggerAttack::Init(CCharacter& owner, CPassiveSkillInfo& skill) {
  CPassiveSkillTriggerBase::Init(owner, skill);
  Listen(CGameEventDef::Event_ActorHurt);
  Listen(CGameEventDef::Event_ActorDodge);
}

bool CPassiveSkillTriggerAttack::OnTrigger(const CTriggerEvent& event) {
  if (!CPassiveSkillTriggerBase::OnTrigger(event)) return false;
  CCharacter* const react = GetReactTarget(event.attacker, event.target);
  if (!IsReactSkillEvent(event.slot) || !IsReactAction(event.damageType)) return false;
  return Complete(react, react == event.attacker ? event.target : event.attacker);
}

CCharacter* CPassiveSkillTriggerAttack::GetReactTarget(CCharacter* attacker, CCharacter* target) const {
  // FORWARD means whoever brought the outcome about: the attacker for a hit, but the target for a
  // block, resist or dodge. REVERSE gives the other one.
  const bool forward = reactDirection == EReactDirection::FORWARD;
  using enum EDamageType;
  switch (damageType) {
    case NORMAL_HIT:
    case DOT:
    case CONTROLL:
    case CRITI_HIT:
    case CURE:
      return forward ? attacker : target;
    case BLOCK:
    case RESIST:
    case DODGE:
      return forward ? target : attacker;
    default:
      return nullptr;
  }
}

bool CPassiveSkillTriggerAttack::IsReactSkillEvent(ESkillSlot slot) const {
  using enum EPassiveSkillListenType;
  // ATTACK takes both slots, the other two attack types one each; an event from another slot, such
  // as an assist skill, does not fit.
  return (slot == SKILLSLOT_NORMAL && (eventType == NOARMAL_ATTACK || eventType == ATTACK)) ||
         (slot == SKILLSLOT_ACTIVE && (eventType == SKILL_ATTACK || eventType == ATTACK));
}

void CPassiveSkillTriggerAttack::OnTriggerSuccess() {
  if (skillInfo_->denyNum > 0) {
    if (damageType == EDamageType::CRITI_HIT && reactTarget()) {
      reactTarget()->formulaState.SetDenyDamageState(EDenyDamageType::CRITI, true);
    }
    --skillInfo_->denyNum;
  }
  CPassiveSkillTriggerBase::OnTriggerSuccess();
}

// --- Few hit points are left ------------------------------------------------------------------------------------

void CPassiveSkillTriggerHp::Init(CCharacter& owner, CPassiveSkillInfo& skill) {
  CPassiveSkillTriggerBase::Init(owner, skill);
  Listen(CGameEventDef::Event_ActorHurt);
}

bool CPassiveSkillTriggerHp::OnTrigger(const CTriggerEvent& event) {
  // event.target is tested before it is read, and Complete comes last, so the parties are stored
  // only when the hit points are low enough.
  return CPassiveSkillTriggerBase::OnTrigger(event) && event.target &&
         CheckHpLessOrEqualPrecent(*event.target, contentParam) && Complete(event.target, event.attacker);
}

bool CPassiveSkillTriggerHp::CheckHpLessOrEqualPrecent(const CCharacter& target, float precent) {
  // precent is a fraction: with 0.3, 250 of 1000 hit points give 0.25 and fit, while 400 give 0.4
  // and do not.
  return precent >= target.formulaAttr.hp / target.formulaAttr.All(PBProto::EPropertyType::PROPERTY_HP_FIXED);
}

// --- Somebody is about to die -----------------------------------------------------------------------------------

void CPassiveSkillTriggerDeath::Init(CCharacter& owner, CPassiveSkillInfo& skill) {
  CPassiveSkillTriggerBase::Init(owner, skill);
  Listen(CGameEventDef::Event_ActorDead);
}

bool CPassiveSkillTriggerDeath::OnTrigger(const CTriggerEvent& event) {
  return CPassiveSkillTriggerBase::OnTrigger(event) && Complete(event.target, event.attacker);
}

void CPassiveSkillTriggerDeath::OnTriggerSuccess() {
  // A charge is spent only when there is somebody to protect. With denyNum 1 the first success
  // sets the protection and leaves 0; later ones just go on to the skill.
  if (skillInfo_->denyNum > 0 && reactTarget()) {
    reactTarget()->formulaState.SetDenyDamageState(EDenyDamageType::DEATH, true);
    --skillInfo_->denyNum;
  }
  CPassiveSkillTriggerBase::OnTriggerSuccess();
}

}  // namespace Game::LocalService
