#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/scene_object.h"

class EffectController;

namespace Game::Logic {

/// An effect that a text names. Tables of scripts cannot.
struct EffectTemplate : engine::Ptr<EffectController> {
  using Ptr::Ptr;
  EffectTemplate(Ptr effect) : Ptr(std::move(effect)) {}

  static void Fields(auto& /*self*/, auto&& /*field*/) {}
};

/// An effect that belongs to something in a level, as its text says.
struct PlacedEffect {
  engine::Vector3 offset;
  float scale = 1;  // what is not above 0 becomes 1 when it plays
  EffectTemplate control;
  bool isfollow = false;                // goes with the thing
  float duration = 1;                   // seconds
  bool isInCollsionPoint = false;       // where the other thing is
  std::vector<std::string> parameters;  // for scripts

  static void Fields(auto& self, auto&& field) {
    field("offset", self.offset);
    field("scale", self.scale);
    field("control", self.control);
    field("isfollow", self.isfollow);
    field("duration", self.duration);
    field("isInCollsionPoint", self.isInCollsionPoint);
    field("parameters", self.parameters);
  }
};

/// A sound that belongs to something in a level, as its text says.
struct PlacedSound {
  int triggerType = 0;      // a Trigger of its game
  std::string soundName;    // a ConfSoundInfo id; empty for none
  int triggerTimeType = 0;  // a TriggerTime of its game
  std::vector<std::string> parameters;

  static void Fields(auto& self, auto&& field) {
    field("triggerType", self.triggerType);
    field("soundName", self.soundName);
    field("triggerTimeType", self.triggerTimeType);
    field("parameters", self.parameters);
  }
};

/// Plays it at the thing, or at a place in the world; `root` holds what does not follow. Null without an effect.
EffectController* Play(PlacedEffect& placed, const engine::SceneObject& thing, engine::SceneObject* root,
                       std::optional<engine::Vector3> place = {});

/// Calls it for each effect that is in the list now. Scripts on what plays may change the list meanwhile.
template <class Effect, class Call>
void ForEachEffect(std::vector<Effect>& effects, Call call) {
  const std::size_t count = effects.size();
  for (std::size_t i = 0; i < std::min(count, effects.size()); ++i) call(effects[i]);
}

/// Adds what is to play only once to the names of what has played. False from the second time on.
inline bool IsFirst(const std::string& name, std::vector<std::string>& played) {
  if (std::ranges::find(played, name) != played.end()) return false;
  played.push_back(name);
  return true;
}

}  // namespace Game::Logic
