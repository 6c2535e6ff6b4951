/*
 * Plays what happens to a fighter's life: damage, healing, shields, death and revival. Most
 * handlers let the base show what appears over the head, write the hit points from the report into
 * the character and then start the trigger action. The report's values are taken as they are; no
 * damage is worked out here. Death goes through Die for real and staged deaths alike, and a boss
 * may first get a scene of its own, after which the fighters are looked up again by id.
 */
#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "entity/character_entity.h"
#include "entity/fsm/character_state_cast_skill.h"
#include "entity/fsm/character_state_hit.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/fsm/character_state_skill_animation.h"
#include "entity/skill/skill_base.h"
#include "fight/boss_death.h"
#include "fight/skill_action_handler_factory.h"
#include "net/proto/enumerations.h"
#include "net/proto/fight_report_messages.h"

// Hit points, shields, death and what comes after it. Hit points are 64 bits wide and travel as two halves.
namespace Game::Logic::Skill {
namespace {

using Common::ClientEventManager;
using Common::GameDebugLog;
using Entity::EDeathReason;
using Entity::FSM::CharacterStateID;
using enum PBProto::EFightActionType;

// Does nothing and never counts as played.
class HitActionHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override { return false; }
};

/// What appears over the target's head is all.
class DodgeActionHandler final : public BaseSkillActionHandler {};
class PodunActionHandler final : public BaseSkillActionHandler {};

/// damage, hit points (low), trigger action, hit result, holy attack, kind of attack, shared damage, hit points (high)
class HurtActionHandler final : public BaseSkillActionHandler {
 public:
  // Writes the hit points first, then lets the attacker's skill strike, runs the trigger action
  // and finally makes the target react. A missing target or fewer than five numbers is logged as
  // an error and not played.
  bool Handle() override {
    if (paramCount() < 5) {
      GameDebugLog::LogError("attackerId:" + std::to_string(attackerId()) + ", targetId:" + std::to_string(targetId()) +
                             ", param count:" + std::to_string(paramCount()));
      return false;
    }
    BaseSkillActionHandler::Handle();
    // Held as a Ptr and tested again before React, because the skill and the trigger action run in
    // between.
    const engine::Ptr<CharacterEntity> hurt = target();
    if (!hurt) {
      GameDebugLog::LogError("target is not exist." + std::to_string(targetId()));
      return false;
    }
    // Comes before the test for an action, so damage without one still changes the hit points.
    hurt->UpdateHp(GetIntParam(1), GetIntParam(7));
    const int actionId = GetIntParam(2);
    if (actionId == 0) return true;
    const bool isShared = GetIntParam(6) != 0;
    // Shared damage starts no blow and no trigger action of its own, but whoever takes the share
    // still reacts.
    if (!isShared) {
      Strike(actionId);
      HandleAction(actionId);
      DrawAction(actionId);
    }
    if (hurt) React(*hurt);
    return true;
  }

 private:
  /// The skill that hits shows that it does.
  void Strike(int actionId) const {
    CharacterEntity* const striking = attacker();
    if (!striking) return;
    // A cast of a null state gives null as well, so an attacker without a state, or in a state
    // other than casting, simply strikes nothing.
    auto* const casting =
        dynamic_cast<Entity::FSM::CharacterStateCastSkill*>(striking->characterStateManager().GetCurrentState());
    if (casting && casting->skill()) casting->skill()->StartAction(actionId, targetId());
  }
  static void React(CharacterEntity& hurt) {
    auto& states = hurt.characterStateManager();
    const auto* const state = states.GetCurrentState();
    // Only a fighter that stands is put into the hit state, so a blow does not break off a walk or
    // a cast. The rim light below shows in every state.
    if (state && state->id() == CharacterStateID::STAND) states.SetCurrentID(CharacterStateID::HIT, false);
    Entity::FSM::CharacterStateHit::RimHightLight(hurt);
  }
};

/// amount, hit points (low), trigger action, hit points (high)
class CureActionHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    BaseSkillActionHandler::Handle();
    CharacterEntity* const cured = target();
    if (!cured) return true;
    // The two checks are separate, so a short entry can set the hit points without any action. The
    // amount at index 0 is not used here.
    if (paramCount() > 1) cured->UpdateHp(GetIntParam(1), GetIntParam(3));
    if (paramCount() > 2) {
      HandleAction(GetIntParam(2));
      DrawAction(GetIntParam(2));
    }
    return true;
  }
};

/// amount, hit points
class HpOnlyActionHandler : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    BaseSkillActionHandler::Handle();
    CharacterEntity* const character = target();
    // These entries carry only the low half, so the high half is given as 0.
    if (character && paramCount() > 1) character->UpdateHp(GetIntParam(1), 0);
    return true;
  }
};
// Has the same effect as the handler below; the separate types only keep the two action types
// apart.
class SuckHpActionHandler final : public HpOnlyActionHandler {};
class BackDamageActionHandler final : public HpOnlyActionHandler {};

// The reason is set before the state changes, so it is already in place when DEATH is entered. The
// hit points go to 0 last.
void Die(Entity::CharacterEntity& character, EDeathReason reason) {
  character.deathReason = reason;
  character.characterStateManager().SetCurrentID(CharacterStateID::DEATH, false);
  character.UpdateHp(0, 0);
}

/// why
class DeadActionHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    CharacterEntity* const dead = target();
    if (!dead) return true;
    // Copied, because the callback may run after this call has returned and must not lean on the
    // handler.
    const PBProto::FightAction action = fightAction();
    // On true the death is left to the callback; otherwise the target is killed at once.
    if (Fight::PlayBossDeath(*dead, [action] { Kill(action); })) return true;
    Kill(action);
    return true;
  }

 private:
  static void Kill(const PBProto::FightAction& action) {
    // Looks the fighter up again by id, since time may have passed since Handle. If it is gone,
    // neither event goes out.
    CharacterEntity* const dead = FindCharacter(action.target_id);
    if (!dead) return;
    const int reason = GetIntParam(action, 0);
    Die(*dead, static_cast<EDeathReason>(reason));
    auto& events = ClientEventManager::GetInstance();
    CharacterEntity* const killer = action.attacker_id > 0 ? FindCharacter(action.attacker_id) : nullptr;
    // The prompt needs a killer that shows in the scene and is not the victim. With attacker 7 and
    // target 7 there is no prompt, but the kill notice below still goes out with both ids.
    if (killer && killer->IsShowInScene() && action.attacker_id != action.target_id) {
      events.PushEvent(Common::GEShowBattlePrompt, false, 0,
                       {engine::Ptr<engine::Object>(killer), engine::Ptr<engine::Object>(dead), 1});
    }
    events.PushEvent(Common::GENoticeFightKill, {action.attacker_id, action.target_id, reason});
  }
};

/// nothing, animation
class FakeDeathActionHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    CharacterEntity* const character = target();
    if (!character) return false;
    const int animationId = GetIntParam(1);
    // Without an animation to play, the fighter dies for real, with the reason Manual.
    if (animationId < 1) {
      Die(*character, EDeathReason::Manual);
      return true;
    }
    auto& states = character->characterStateManager();
    states.SetCurrentID(CharacterStateID::SKILL_ANIMATION, true);
    // The state is read back and checked, so nothing plays if the fighter did not end up in the
    // animation state.
    auto* const state = dynamic_cast<Entity::FSM::CharacterStateSkillAnimation*>(states.GetCurrentState());
    if (state) state->Play(animationId);
    return true;
  }
};

/// hit points (low), trigger action, amount, hit points (high)
class ReliveActionHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    CharacterEntity* const character = target();
    if (!character) return true;
    // Clearing comes before the base call, so that what the base shows for the revival is not
    // cleared along with the old blows.
    if (character->IsDead()) character->ClearAction();  // the blows that it fell under are no news
    BaseSkillActionHandler::Handle();
    character->Relive();
    // Set after Relive, so the report's hit points have the last word.
    character->UpdateHp(GetIntParam(0), GetIntParam(3));
    if (GetIntParam(1) > 0) HandleAction(GetIntParam(1));
    return true;
  }
};

// Takes the shield's new value from index 0. A missing target counts as played.
class ShieldActionHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    if (CharacterEntity* const character = target()) character->UpdateShield(GetIntParam(0));
    return true;
  }
};

/// maximum (low, high), hit points (low, high)
class ChangeMaxHpActionHandler final : public BaseSkillActionHandler {
 public:
  // Each half pair is judged by itself, so an entry may change the maximum, the hit points or
  // both. The maximum goes first, so the new hit points meet the new limit.
  bool Handle() override {
    CharacterEntity* const character = target();
    if (!character) return false;
    if (IsGiven(0)) character->UpdateMaxHp(GetIntParam(0), GetIntParam(1));
    if (IsGiven(2)) character->UpdateHp(GetIntParam(2), GetIntParam(3));
    return true;
  }

 private:
  // The low half is compared with 0 and not tested for being positive, because it may use its top
  // bit: 3000000000 arrives as -1294967296 with a high half of 0 and counts as given. A high half
  // below 0 marks the pair as not given.
  bool IsGiven(int index) const { return GetIntParam(index) != 0 && GetIntParam(index + 1) >= 0; }
};

/// trigger action
class ImmuneHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    BaseSkillActionHandler::Handle();
    // An action of 0 or less is skipped and the entry still counts as played.
    if (target() && GetIntParam(0) > 0) HandleAction(GetIntParam(0));
    return true;
  }
};

}  // namespace

// The table is static, so the span outlives the call. Handlers that add nothing to the base need
// their entries too.
std::span<const HandlerEntry> LifeHandlers() {
  static constexpr HandlerEntry kHandlers[] = {
      Plays<HitActionHandler>(FIGHT_ACTION_HIT),
      Plays<HurtActionHandler>(FIGHT_ACTION_HURT),
      Plays<DeadActionHandler>(FIGHT_ACTION_DEAD),
      Plays<CureActionHandler>(FIGHT_ACTION_CURE),
      Plays<DodgeActionHandler>(FIGHT_ACTION_DODGE),
      Plays<ReliveActionHandler>(FIGHT_ACTION_RELIVE),
      Plays<PodunActionHandler>(FIGHT_ACTION_PODUN),
      Plays<SuckHpActionHandler>(FIGHT_ACTION_SUCK_HP),
      Plays<BackDamageActionHandler>(FIGHT_ACTION_BACK_DAMAGE),
      Plays<ShieldActionHandler>(FIGHT_SHIELD),
      Plays<FakeDeathActionHandler>(FIGHT_ENTER_RESURGENCE),
      Plays<ChangeMaxHpActionHandler>(FIGHT_MAX_HP),
      Plays<ImmuneHandler>(FIGHT_IMMUNE),
  };
  return kHandlers;
}

}  // namespace Game::Logic::Skill
