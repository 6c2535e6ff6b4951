/*
 * Moves and turns fighters as the report says. A typical walk finds its mover, turns the numbers
 * into a place at the mover's own height, switches the state machine and then asks the state it
 * finds there to move. Since the state decides how a move looks, the switch has to come before
 * AutoMove. The handlers differ in how they treat the dead, those already there and those held by
 * another state, and in whether such entries count as played.
 */
#include <cmath>

#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "entity/character_entity.h"
#include "entity/fsm/character_state_cast_skill.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/fsm/character_state_skill_animation.h"
#include "entity/fsm/character_state_winker_move.h"
#include "entity/fsm/cs_move_manager.h"
#include "fight/skill_action_handler_factory.h"
#include "net/proto/enumerations.h"

// Where fighters go and look. Places travel in millimetres on the ground, speeds in thousandths.
namespace Game::Logic::Skill {
namespace {

using Common::ECreatureType;
using Common::GameDebugLog;
using engine::Vector3;
using Entity::FSM::CharacterState;
using Entity::FSM::CharacterStateID;
using enum PBProto::EFightActionType;

// Shared tools for handlers that move someone: reading places, testing for arrival and reaching
// the current state.
class MovementHandler : public BaseSkillActionHandler {
 protected:
  // Serves lengths, speeds and times alike: 1500 becomes 1.5.
  float Thousandth(int index) const { return static_cast<float>(GetIntParam(index)) * Common::GlobalDefine::INT2FLOAT; }
  /// Returns the place at the height of who goes there.
  Vector3 Place(int x, int z, const CharacterEntity& character) const {
    // The report knows only the ground, so the height stays that of the character.
    return {Thousandth(x), character.position.y, Thousandth(z)};
  }
  // Tests each axis by itself, so the area is a square: with a stopping distance of 0.5, an offset
  // of 0.4 on both axes counts as there, although it is about 0.57 away. The height plays no part.
  static bool IsThere(const CharacterEntity& character, Vector3 place) {
    return std::abs(place.x - character.position.x) <= character.stoppingDistance() &&
           std::abs(place.z - character.position.z) <= character.stoppingDistance();
  }
  // Stops the move only if it belongs to the given state, so an arrival does not cut short a
  // movement of another kind.
  static void StopIn(CharacterStateID id, CharacterEntity& character) {
    auto& states = character.characterStateManager();
    if (states.GetCurrentID() == id) states.GetMoveManager().Stop();
  }
  template <class State>
  static State* Current(CharacterEntity& character) {
    // Null when there is no state or it is of another type. Callers check this even right after
    // SetCurrentID instead of relying on the switch.
    return dynamic_cast<State*>(character.characterStateManager().GetCurrentState());
  }
  // The warning names the target's id, so pass only the target here.
  bool IsDead(const CharacterEntity& character) const {
    if (character.IsDead()) GameDebugLog::LogWarning(std::to_string(targetId()) + " character is death.");
    return character.IsDead();
  }
  /// Logs who is missing.
  CharacterEntity* Mover(const char* complaint) const {
    CharacterEntity* const character = target();
    if (!character) GameDebugLog::LogWarning(complaint + std::to_string(targetId()));
    return character;
  }
};

/// [which chain of walks,] x, z
class WalkActionHandler final : public MovementHandler {
 public:
  bool Handle() override {
    CharacterEntity* const walker = Mover("WalkActionHandler-> CharacterEntity not exist.");
    if (!walker || paramCount() < 2) return false;
    // The dead and the GiantSnake do not walk, but the entry counts as played.
    if (IsDead(*walker) || walker->creatureType() == ECreatureType::GiantSnake) return true;
    // With two numbers the place starts at index 0, with more at index 1: 4, 1200, 3400 leads to x
    // 1.2 and z 3.4.
    const int x = paramCount() > 2 ? 1 : 0;
    const Vector3 place = Place(x, x + 1, *walker);
    if (IsThere(*walker, place)) {
      // Whoever is already there must not start to run; a run still going on is stopped.
      StopIn(CharacterStateID::RUN, *walker);
      return true;
    }
    walker->LookAtPoint(place, 0);
    walker->characterStateManager().SetCurrentID(CharacterStateID::RUN, false);
    // Asks for the common base type, so the move goes to whatever state is current, even if it is
    // not RUN.
    if (auto* const state = Current<CharacterState>(*walker)) {
      state->AutoMove(place, false, false, walker->runSpeed(), true);
    }
    return true;
  }
};

/// nothing, speed, x, z, whether it keeps its facing
class PassiveWalkActionHandler final : public MovementHandler {
 public:
  bool Handle() override {
    CharacterEntity* const moved = Mover("WalkActionHandler-> CharacterEntity not exist.");
    // Unlike in a walk of its own will, a dead fighter makes the entry count as not played.
    if (!moved || IsDead(*moved) || paramCount() < 4) return false;
    const Vector3 place = Place(2, 3, *moved);
    if (IsThere(*moved, place)) {
      StopIn(CharacterStateID::PASSIVE_MOVE, *moved);
      return true;
    }
    auto& states = moved->characterStateManager();
    // A held fighter keeps its state, and AutoMove below then runs on that state; others are
    // switched to PASSIVE_MOVE.
    if (!IsHeld(states.GetCurrentID())) states.SetCurrentID(CharacterStateID::PASSIVE_MOVE, true);
    if (auto* const state = Current<CharacterState>(*moved)) {
      // The last argument is true when index 4 holds 0, and false when the fighter is to keep its
      // facing.
      state->AutoMove(place, false, true, Thousandth(1), GetIntParam(4) == 0);
    }
    return true;
  }

 private:
  /// What holds it goes on while it is moved.
  static bool IsHeld(CharacterStateID id) {
    using enum CharacterStateID;
    // A new state that should outlast being pushed around has to be added here, or the push would
    // replace it.
    return id == GIDDY || id == PETRIFY || id == FROZEN || id == AIR_FLOATING || id == BUBBLE_FLOATING;
  }
};

/// skill, speed, x, z, how it faces, whom it faces
class SkillWalkActionHandler final : public MovementHandler {
 public:
  // Moves a caster within a skill that it is already casting; it never starts the cast. The state
  // is not switched, since that would end the skill.
  bool Handle() override {
    CharacterEntity* const caster = Mover("SkillWalkActionHandler -> CharacterEntity not exist ");
    if (!caster || IsDead(*caster)) return false;
    const int skillId = GetIntParam(0);
    if (skillId <= 0) {
      GameDebugLog::LogWarning("SkillWalkActionHandler Invalid Skill Id " + std::to_string(skillId));
      return false;
    }
    auto* const casting = Current<Entity::FSM::CharacterStateCastSkill>(*caster);
    // If the caster is no longer casting or has gone on to another skill, the walk is dropped and
    // counts as played.
    if (!casting || casting->GetSkillID() != skillId) return true;
    const Vector3 place = Place(2, 3, *caster);
    const int facing = GetIntParam(4);
    // Index 5 is read only for this kind of facing. Values other than the two named ones leave the
    // facing alone.
    if (facing == kEntity) caster->LookAtTarget(GetIntParam(5), 0);
    if (facing == kPlace) caster->LookAtPoint(place, 0);
    casting->AutoMove(place, false, true, Thousandth(1), facing == kPlace);
    return true;
  }

 private:
  // The values come from the report, so they must not be renumbered.
  enum Facing { kPlace = 0, kEntity = 2 };
};

/// animation, speed, x, z
class WalkWithAnimationActionHandler final : public MovementHandler {
 public:
  // Does not ask whether the walker is already there, so the animation plays in that case too.
  bool Handle() override {
    CharacterEntity* const walker = Mover("character not exist. id:");
    if (!walker || paramCount() < 4) return false;
    if (IsDead(*walker) || walker->creatureType() == ECreatureType::GiantSnake) return true;
    const Vector3 place = Place(2, 3, *walker);
    walker->LookAtPoint(place, 0);
    walker->characterStateManager().SetCurrentID(CharacterStateID::SKILL_ANIMATION, false);
    if (auto* const state = Current<Entity::FSM::CharacterStateSkillAnimation>(*walker)) {
      // Both calls need the animation state, so neither happens if the switch did not lead there.
      state->AutoMove(place, false, true, Thousandth(1), true);
      state->Play(GetIntParam(0));
    }
    return true;
  }
};

/// x, z, milliseconds
class WinkerMoveActionHandler final : public MovementHandler {
 public:
  bool Handle() override {
    CharacterEntity* const character = Mover("character not exist. id:");
    if (!character) return false;
    character->characterStateManager().SetCurrentID(CharacterStateID::WINKER_MOVE, false);
    if (auto* const state = Current<Entity::FSM::CharacterStateWinkerMove>(*character)) {
      // The third number is a time, and the thousandths turn it into seconds: 350 becomes 0.35.
      // The place comes from the first two.
      state->Start(Thousandth(2), Place(0, 1, *character));
    }
    return true;
  }
};

/// x, z[, milliseconds]
class RotateActionHandler final : public MovementHandler {
 public:
  // Turns the attacker, not the target. The turn takes the time from the third number, in seconds
  // after scaling, or 0.3 if the entry ends before it.
  bool Handle() override {
    constexpr float kUsualSeconds = 0.3f;
    CharacterEntity* const character = attacker();
    if (!character) return false;
    character->LookAtPoint({Thousandth(0), 0, Thousandth(1)}, paramCount() > 2 ? Thousandth(2) : kUsualSeconds);
    return true;
  }
};

/// x, z
class ChangePositionActionHandler final : public MovementHandler {
 public:
  bool Handle() override {
    CharacterEntity* const character = target();
    if (!character) return true;
    character->characterStateManager().GetMoveManager().Stop();  // or it would walk on from there
    // Sets the place at once, without a walk, and keeps the present height.
    character->SetPosition(Place(0, 1, *character));
    return true;
  }
};

/// Those who are thrown back look at who did it; they are moved by other actions. Never counts as played.
class BeatBackActionHandler : public BaseSkillActionHandler {
 public:
  // Needs six numbers although it reads none of them; the two fighters are enough. If either is
  // missing, nobody turns.
  bool Handle() override {
    if (paramCount() < 6) return false;
    const CharacterEntity* const source = attacker();
    CharacterEntity* const beaten = target();
    // With the source at x 5 and the beaten at x 2 the way is 3, towards the source; a pull turns
    // it into -3, away from it.
    if (source && beaten) beaten->SetDirection(Facing(source->position - beaten->position), 0, false);
    return false;
  }

 private:
  // The one point in which the derived handler differs.
  virtual Vector3 Facing(Vector3 toSource) const { return toSource; }
};
// Whoever is pulled looks away from the one who pulls.
class BeatPullActionHandler final : public BeatBackActionHandler {
  Vector3 Facing(Vector3 toSource) const override { return toSource * -1; }
};

// Adds no movement to what the base shows. It counts as played only with an attacker and at least
// three numbers.
class AssaultActionHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    BaseSkillActionHandler::Handle();
    return attacker() && paramCount() > 2;
  }
};

// Accepts the entry and leaves the movement as it is.
class StopWalkActionHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override { return true; }
};

}  // namespace

// The table is static, so the span stays valid for the caller. The push and the pull have separate
// entries, as their types differ in the facing.
std::span<const HandlerEntry> MovementHandlers() {
  static constexpr HandlerEntry kHandlers[] = {
      Plays<BeatBackActionHandler>(FIGHT_ACTION_BEAT_BACK),
      Plays<BeatPullActionHandler>(FIGHT_ACTION_BEAT_PULL),
      Plays<AssaultActionHandler>(FIGHT_ACTION_ASSAULT),
      Plays<WinkerMoveActionHandler>(FIGHT_ACTION_WINKMOVE),
      Plays<StopWalkActionHandler>(FIGHT_STOP_MOVE),
      Plays<WalkActionHandler>(FIGHT_ACTION_WALK),
      Plays<PassiveWalkActionHandler>(FIGHT_ACTION_PASSIVE_WALK),
      Plays<SkillWalkActionHandler>(FIGHT_ACTION_SKILL_WALK),
      Plays<RotateActionHandler>(FIGHT_ACTION_ROTATE),
      Plays<ChangePositionActionHandler>(FIGHT_ACTION_CHANGE_POSITION),
      Plays<WalkWithAnimationActionHandler>(FIGHT_ACTION_WALK_WITH_ANIMATION),
  };
  return kHandlers;
}

}  // namespace Game::Logic::Skill
