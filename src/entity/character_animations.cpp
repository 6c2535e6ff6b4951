/*
 * Turns states and names into animation requests to the character's view. TakeStates fills a map
 * from state to name, Replace can put another map in its place, and NameOf reads whichever is in
 * force. The Play overloads end in the one that takes two parameters, the Queue overloads in the
 * one that takes a QueueAnimationParameter; both ask for the view at that moment and do nothing
 * without it. Preload gathers names until LoadNoted has the view load them.
 */
#include "entity/character_animations.h"

#include "common/log/game_debug_log.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Logic::Entity {
namespace {

/// A hit shows at once; other animations fade into each other.
float Transition(FSM::CharacterStateID id, float seconds = 0.15f) {
  return id == FSM::CharacterStateID::HIT ? 0 : seconds;
}

bool IsPreloadedAnyway(const std::string& name) {
  return name.empty() || name == "stand" || name == "run";
}

}  // namespace

void CharacterAnimations::TakeStates(int fsmId, bool preload) {
  // An id of 0 passes without the warning that a missing row gets; in both cases byState_ keeps
  // what it had.
  if (fsmId == 0) return;
  const auto row = script::FindRow<Config::ConfFSMInfo>(fsmId, false);
  if (!row) {
    Common::GameDebugLog::LogWarning("创建状态机失败. templateId ID:" + std::to_string(character_.templateId()) +
                                     " ConfFSMInfo ID: " + std::to_string(fsmId));
    return;
  }
  byState_ = Read(*row);
  for (const auto& [state, name] : byState_) {
    if (preload) Preload(name);
  }
}
std::map<FSM::CharacterStateID, std::string> CharacterAnimations::Read(const Config::ConfFSMInfo& row) {
  std::map<ID, std::string> byState;
  for (const auto& state : row.state_list()) {
    if (!state || state->state_type() <= 0 || state->animation().empty()) continue;
    // If two entries of the row name the same state, the later one wins.
    byState[static_cast<ID>(state->state_type())] = state->animation();
  }
  return byState;
}

void CharacterAnimations::Replace(bool replace, std::map<ID, std::string> byState) {
  isReplaced_ = replace;
  replaced_ = std::move(byState);
  const ActorInstance* const actor = character_.actorInstance();
  const std::string name = actor ? NameOf(InBattle(character_.currentStateId())) : "";
  // Without a view the name is empty as well, so this return also keeps a null actor from the line
  // below.
  if (name.empty()) return;
  AnimationParameter present = actor->lastRequest(false);  // goes on as it was asked for, under the other name
  present.name = name;
  Play(present, {});
}

std::string CharacterAnimations::NameOf(ID state) const {
  const auto& names = isReplaced_ ? replaced_ : byState_;
  const auto found = names.find(state);
  return found == names.end() ? "" : found->second;
}

void CharacterAnimations::Play() {
  Play(InBattle(character_.currentStateId()), false, 0.15f);
}
void CharacterAnimations::Play(ID state, bool restart, float transitionSeconds) {
  const std::string name = state == ID::NONE ? "" : NameOf(state);
  if (name.empty()) return;
  // A hit starts without a fade even if the caller asks for 0.3 seconds.
  Play({.name = name, .transitionSeconds = Transition(state, transitionSeconds), .restart = restart}, {});
}
void CharacterAnimations::Play(const std::string& name) {
  // By name, a hidden character plays nothing; by state, the request goes to the view whether it
  // is visible or not.
  if (character_.isVisible()) Play({.name = name}, {});
}
void CharacterAnimations::Play(const AnimationParameter& param, const AnimationParameter& petParam) {
  if (ActorInstance* const actor = character_.actorInstance()) actor->PlayAnimation(param, petParam);
}
void CharacterAnimations::PlayWhenShown() {
  if (ActorInstance* const actor = character_.actorInstance()) actor->PlayAnimationWhenShow();
}

void CharacterAnimations::Queue() {
  Queue(character_.currentStateId());
}
void CharacterAnimations::Queue(ID state) {
  const std::string name = state == ID::NONE ? "" : NameOf(state);
  if (!name.empty()) Queue(QueueAnimationParameter{.name = name, .transitionSeconds = Transition(state)});
}
void CharacterAnimations::Queue(const std::string& name) {
  if (!name.empty()) Queue(QueueAnimationParameter{.name = name});
}
void CharacterAnimations::Queue(const QueueAnimationParameter& param) {
  ActorInstance* const actor = character_.actorInstance();
  if (actor && character_.isVisible()) actor->QueueAnimation(param);
}

void CharacterAnimations::Pause(bool pause) {
  if (ActorInstance* const actor = character_.actorInstance()) actor->Pause(pause);
}
bool CharacterAnimations::IsPlaying(const std::string& name) const {
  const ActorInstance* const actor = character_.actorInstance();
  return actor && actor->IsPlaying(name);
}

void CharacterAnimations::Preload(const std::string& name) {
  // Empty names, stand, run and names noted before are passed over, so one LoadNoted asks for a
  // name once.
  if (IsPreloadedAnyway(name) || std::ranges::find(noted_, name) != noted_.end()) return;
  noted_.push_back(name);
}
void CharacterAnimations::LoadNoted() {
  ActorInstance* const actor = character_.actorInstance();
  // The notes stay after this, so that a later view can load them again; ForgetNoted empties them.
  for (const std::string& name : noted_) {
    if (actor) actor->AsyncLoadAnimation(name);
  }
}

}  // namespace Game::Logic::Entity
