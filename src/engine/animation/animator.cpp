/*
 * Drives a ClipPlayer as a state machine with layers. Before each step Decide takes over a new
 * controller through Adopt, starts layers that have no state, follows at most one transition per
 * layer and weighs the clips of blended states; ClipPlayer then advances and mixes them.
 * Conditions read the same parameters_ that Set writes, so a value set between two steps counts in
 * the next one.
 */
#include "engine/animation/animator.h"

#include <algorithm>

namespace engine {

void Animator::Adopt() {
  if (!controller || controller == adopted_) return;
  adopted_ = controller;
  RemoveAll();
  for (const AnimatorController::Parameter& parameter : controller->parameters) {
    // Values set before the controller came are kept; its own defaults fill only the gaps.
    parameters_.try_emplace(parameter.name, parameter.value);
  }
  for (std::size_t layer = 0; layer < controller->layers.size(); ++layer) {
    for (const AnimatorController::State& from : controller->layers[layer].states) {
      AnimationClip* const clip = from.blends.empty() ? from.clip.get() : from.blends.front().clip.get();
      AnimationState& state = AddState(from.name, clip, static_cast<int>(layer));
      state.speed = from.speed;
      for (const auto& blend : from.blends) state.parts_.push_back({blend.clip, blend.place, 0, {}});
    }
  }
}

std::int32_t Animator::HashOf(std::string_view name) {
  std::uint32_t hash = 2166136261u;
  // This is FNV-1a in 32 bits: the unsigned product may wrap, and the cast keeps bytes above 127
  // from becoming negative. The result is returned as signed, so it may be below 0.
  for (const char byte : name) hash = (hash ^ static_cast<unsigned char>(byte)) * 16777619u;
  return static_cast<std::int32_t>(hash);
}

int Animator::layerCount() const {
  return controller ? static_cast<int>(controller->layers.size()) : 1;
}
float Animator::WeightOf(int layer) const {
  const auto at = static_cast<std::size_t>(layer);
  return layer > 0 && controller && at < controller->layers.size() ? controller->layers[at].weight : 1;
}

std::string Animator::FullName(const AnimationState& state) const {
  const auto at = static_cast<std::size_t>(state.layer);
  return (controller && at < controller->layers.size() ? controller->layers[at].name : "Base") + "." + state.name;
}

void Animator::Play(std::string_view state, int layer, float normalizedTime) {
  Play(HashOf(state), layer, normalizedTime);
}
void Animator::Play(std::int32_t hash, int layer, float normalizedTime) {
  Adopt();
  for (const auto& state : states()) {
    if (layer >= 0 && state->layer != layer) continue;
    if (HashOf(state->name) != hash && HashOf(FullName(*state)) != hash) continue;
    CrossFade(*state, 0);
    // CrossFade leaves the time as it is, so with kGoOn a state that is on continues, while one
    // that Stop has set back begins at 0.
    if (normalizedTime != kGoOn) state->SetNormalizedTime(normalizedTime);
    return;
  }
}

std::int32_t Animator::currentHash(int layer) const {
  const AnimationState* const state = current(layer);
  return state ? HashOf(FullName(*state)) : 0;
}
bool Animator::IsCurrent(std::string_view name, int layer) const {
  const AnimationState* const state = current(layer);
  return state && (state->name == name || FullName(*state) == name);
}

float Animator::Get(const std::string& parameter) const {
  const auto found = parameters_.find(parameter);
  return found == parameters_.end() ? 0 : found->second;
}

AnimationState* Animator::FindIn(int layer, std::string_view name) const {
  const auto found = std::ranges::find_if(
      states(), [&](const auto& state) { return state->layer == layer && (name.empty() || state->name == name); });
  return found == states().end() ? nullptr : found->get();
}

bool Animator::Holds(const AnimatorController::Transition& transition, const AnimationState& from) const {
  using Test = AnimatorController::Test;
  // The share isn't folded, so a looping state goes beyond 1: an exit time of 2.5 waits for two
  // and a half rounds. A negative one asks for nothing.
  if (transition.exitTime >= 0 && from.normalizedTime() < transition.exitTime) return false;
  return std::ranges::all_of(transition.conditions, [&](const AnimatorController::Condition& condition) {
    const float value = Get(condition.parameter);
    switch (condition.test) {
      case Test::On:
        return value != 0;
      case Test::Off:
        return value == 0;
      case Test::Greater:
        return value > condition.value;
      case Test::Less:
        return value < condition.value;
      case Test::Equal:
        return value == condition.value;
      case Test::Different:
        return value != condition.value;
    }
    return false;
  });
}

bool Animator::Follow(const std::vector<AnimatorController::Transition>& transitions, AnimationState& from) {
  for (const AnimatorController::Transition& transition : transitions) {
    AnimationState* const next = FindIn(from.layer, transition.to);
    // Without any condition it waits for the end.
    const bool atEnd = transition.conditions.empty() && transition.exitTime < 0 && from.normalizedTime() < 1;
    // atEnd is true while the end is still to come: at a share of 0.8 a transition without
    // conditions or exit time is passed over, and from 1 on it can be taken.
    if (!next || next == &from || atEnd || !Holds(transition, from)) continue;
    for (const AnimatorController::Condition& condition : transition.conditions) {
      const auto used =
          std::ranges::find(controller->parameters, condition.parameter, &AnimatorController::Parameter::name);
      // A trigger is used up by the transition that is taken; parameters of other kinds keep their
      // values.
      if (used != controller->parameters.end() && used->kind == AnimatorController::Kind::Trigger) {
        Set(condition.parameter, 0);
      }
    }
    CrossFade(*next, transition.seconds);
    // CrossFade doesn't touch the time; without this a state still fading out from before would go
    // on from its middle.
    next->time = 0;
    return true;
  }
  return false;
}

/// The nearer a clip's place, the more of it shows.
void Animator::Weigh(AnimationState& state) const {
  const Vector2 at{Get("x"), Get("y")};
  float sum = 0;
  for (AnimationState::Part& part : state.parts_) {
    const float distance = (part.place - at).Length();
    // Distances of 1 and 2 give 1 and 0.25, which the last loop turns into 0.8 and 0.2. The lower
    // bound avoids a division by zero when the point lies exactly on a clip's place.
    sum += part.weight = 1 / std::max(distance * distance, 1e-6f);
  }
  for (AnimationState::Part& part : state.parts_) part.weight /= sum;
}

void Animator::Decide() {
  Adopt();
  if (!controller) return;
  for (std::size_t i = 0; i < controller->layers.size(); ++i) {
    const int layer = static_cast<int>(i);
    AnimationState* state = current(layer);
    if (!state) {
      state = FindIn(layer, {});
      if (state && (playAutomatically || layer > 0)) CrossFade(*state, 0);
    } else if (!inTransition(layer) && !Follow(controller->layers[i].transitions, *state)) {
      // Transitions of the layer come before those of the state, and neither are looked at while
      // the current state fades in.
      const auto& known = controller->layers[i].states;
      const auto found = std::ranges::find(known, state->name, &AnimatorController::State::name);
      if (found != known.end()) Follow(found->transitions, *state);
    }
  }
  // This comes last so that a blended state chosen just now has its weights before it is shown;
  // Adopt gives its parts 0.
  for (const auto& state : states()) {
    if (!state->parts_.empty()) Weigh(*state);
  }
}

}  // namespace engine
