/*
 * Carries out the skill entries of a fight report on the characters in the scene. Each handler
 * reads its input by position from the report's int parameters, works on the attacker or the
 * target, and gives notice through events. To start a skill or an animation, the state machine is
 * switched first and the parameters then go to the state that is current. SkillHandlers ties each
 * class to its action type; the newer cast entry shares Handle with the older one.
 */
#include "common/events/client_event_manager.h"
#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "entity/character_entity.h"
#include "entity/character_skills.h"
#include "entity/fsm/character_state_cast_skill.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/fsm/character_state_run.h"
#include "entity/fsm/character_state_skill_animation.h"
#include "entity/skill/freeze_frame_type.h"
#include "entity/skill/skill_base.h"
#include "fight/action_report_manager.h"
#include "fight/skill_action_handler_factory.h"
#include "net/proto/enumerations.h"
#include "net/proto/fight_report_messages.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_sheets.h"

// Skills begin, are broken off, and are announced. Above each handler stands what the report's numbers mean.
namespace Game::Logic::Skill {
namespace {

using Common::ClientEventManager;
using Common::GameDebugLog;
using Entity::CharacterEntity;
using Entity::FSM::CharacterStateID;
using enum PBProto::EFightActionType;

/// skill, EFreezeFrameType, animation; then whom it hits
class ObsoleteUseSkillActionHandler : public BaseSkillActionHandler {
 public:
  // Three ways lead on from here: a passive skill is cast at once without a change of state, a
  // caster that must end its run keeps the action for later, and the others enter the cast state.
  // The notice goes out after all three, thus also when the cast is only held.
  bool Handle() override {
    if (paramCount() == 0) {
      GameDebugLog::LogError("UseSkillActionHandler int_param:0");
      return false;
    }
    CharacterEntity* const caster = attacker();
    // A caster that is gone or dead is no error: the entry counts as done and nothing is sent.
    if (!caster || caster->IsDead()) return true;
    const int skillId = GetIntParam(0);
    SkillBase* const skill = caster->skills().FindOrAdd(skillId);
    if (!skill) {
      GameDebugLog::LogError("skill is null. " + std::to_string(skillId) + " " + std::to_string(caster->templateId()));
      return false;
    }
    if (skill->skillType() == PBProto::ESkillType::SKILL_TYPE_PASSIVE) {
      skill->CastSkill(targetId(), GetIntParam(2));
    } else if (WaitsForItsRun(*caster)) {
      Hold(*caster, *skill);
    } else {
      Cast(*caster);
    }
    ClientEventManager::GetInstance().PushEvent(Common::GENoticeUseSkill, {attackerId(), skillId});
    return true;
  }

 protected:
  virtual std::vector<int> ActionTargets() const { return GetIntParams(3); }
  virtual int MainTarget() const { return targetId(); }

 private:
  EFreezeFrameType freezeFrameType() const { return static_cast<EFreezeFrameType>(GetIntParam(1)); }

  // A fighter with a battle agent, or one of type TowerDefense, does not wait: it goes from the
  // run straight into the cast state.
  static bool WaitsForItsRun(const CharacterEntity& caster) {
    return caster.currentStateId() == CharacterStateID::RUN && !caster.IsHaveBattleAgent() &&
           caster.creatureType() != Common::ECreatureType::TowerDefense;
  }
  /// The action comes back when the run ends.
  void Hold(CharacterEntity& caster, const SkillBase& skill) const {
    auto* const run = dynamic_cast<Entity::FSM::CharacterStateRun*>(caster.characterStateManager().GetCurrentState());
    if (!run) return;
    run->SetNextFightAction(fightAction());
    if (freezeFrameType() == EFreezeFrameType::NORMAL && skill.canFreezeFrame()) {
      Fight::ActionReportManager::GetInstance().PauseForCastOf(attackerId());
    }
  }
  void Cast(CharacterEntity& caster) const {
    auto& states = caster.characterStateManager();
    states.SetCurrentID(CharacterStateID::CAST_SKILL, false);
    // The cast looks at the state that is really current after the switch; if it is another one,
    // the parameters are dropped.
    if (auto* const state = dynamic_cast<Entity::FSM::CharacterStateCastSkill*>(states.GetCurrentState())) {
      state->CastSkill(GetIntParam(0), MainTarget(), GetIntParam(2), ActionTargets(), freezeFrameType());
    }
  }
};

/// The same, but with a count before those whom it hits. Behind them follow a number that nobody needs and, if above 0,
/// the real target.
class UseSkillActionHandler final : public ObsoleteUseSkillActionHandler {
  std::vector<int> ActionTargets() const override { return GetIntParams(4, GetIntParam(3)); }
  int MainTarget() const override {
    // With two targets the count at index 3 is 2, the targets are at 4 and 5, the unused number is
    // at 6 and the real target at 5 + 2 = 7. A value of 0 or less there leaves the target of the
    // action itself.
    const int locked = GetIntParam(5 + static_cast<int>(ActionTargets().size()));
    return locked >= 1 ? locked : targetId();
  }
};

void TellOfInterrupt(int id, int targetId) {
  ClientEventManager::GetInstance().PushEvent(Common::GENoticeFightInterrupSkill, {id, targetId});
}

/// what is broken off
class InterrupSkillHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    const engine::Ptr<CharacterEntity> caster = target();
    if (!caster) {
      GameDebugLog::LogWarning("InterrupSkillHander target not exist." + std::to_string(targetId()));
      return false;
    }
    TellOfInterrupt(GetIntParam(0), targetId());
    // Tested again because the notice went out in between, and what it sets off may remove the
    // character.
    if (caster) caster->skills().Interrupt();
    return true;
  }
};

/// everything that will not happen
class CancleDelayActionHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    // An empty list sends nothing and still counts as handled.
    for (const int id : GetIntParams(0)) TellOfInterrupt(id, targetId());
    return true;
  }
};

/// passive skill
class SkillAssistActionHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    if (paramCount() == 0) {
      GameDebugLog::LogError("SkillAssitActionHandler int_param:0");
      return false;
    }
    CharacterEntity* const helper = attacker();
    CharacterEntity* const helped = target();
    if (!helper || !helped) return false;
    // For a helper that is not shown the sheet is not searched and no prompt appears; a row
    // without prompt text stays silent too. Neither makes the entry fail.
    const auto row = helper->IsShowInScene() ? script::FindRow<Config::ConfPassive>(GetIntParam(0)) : nullptr;
    if (row && !row->skill_prompt().empty()) {
      ClientEventManager::GetInstance().PushEvent(Common::GEShowBattlePrompt, false, 0, {helper, helped, 0});
    }
    return true;
  }
};

/// animation
class AnimationActionHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    const int animationId = GetIntParam(0);
    if (animationId <= 0) return false;
    if (CharacterEntity* const character = attacker()) {
      auto& states = character->characterStateManager();
      states.SetCurrentID(CharacterStateID::SKILL_ANIMATION, false);
      auto* const state = dynamic_cast<Entity::FSM::CharacterStateSkillAnimation*>(states.GetCurrentState());
      if (state) state->Play(animationId);
    }
    // Sent even without an attacker, so listeners also learn of animations that no character
    // plays.
    Common::SkillAnimationPlayed.Push(animationId);
    return true;
  }
};

}  // namespace

std::span<const HandlerEntry> SkillHandlers() {
  // Static, so that the span handed out stays valid after the return.
  static constexpr HandlerEntry kHandlers[] = {
      Plays<ObsoleteUseSkillActionHandler>(FIGHT_ACTION_USE_SKILL),
      Plays<UseSkillActionHandler>(FIGHT_ACTION_USE_SKILL_NEW),
      Plays<InterrupSkillHandler>(FIGHT_ACTION_INTERRUPT),
      Plays<CancleDelayActionHandler>(FIGHT_ACTION_CANCEL_DELAY_ACTION),
      Plays<SkillAssistActionHandler>(FIGHT_ACTION_HELP),
      Plays<AnimationActionHandler>(FIGHT_ACTION_ANIMATION),
  };
  return kHandlers;
}

}  // namespace Game::Logic::Skill
