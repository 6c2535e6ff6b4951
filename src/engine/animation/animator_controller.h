#pragma once

#include <string>
#include <vector>

#include "engine/animation/clip.h"
#include "engine/math.h"

namespace engine {

/// Says which clips an Animator plays when:
///
///   AnimatorController {
///     parameters = { { "speed" }, { "jump", "Trigger" } },
///     layers = { { name = "Base", states = {
///       { name = "idle", clip = "hero/idle", transitions = { { to = "run", conditions = { { "speed", "Greater", 0.1 }
///       } } } }, { name = "run", clip = "hero/run" } } } } }
class AnimatorController final : public Object {
 public:
  enum class Kind { Float, Int, Bool, Trigger };  // a trigger is off again once a transition has used it
  struct Parameter {
    std::string name;
    Kind kind = Kind::Float;
    float value = 0;  // at the beginning

    static void Fields(auto& self, auto&& field) {
      field("name", self.name);
      field("kind", self.kind);
      field("value", self.value);
    }
  };

  enum class Test { On, Off, Greater, Less, Equal, Different };
  struct Condition {
    std::string parameter;
    Test test = Test::On;
    float value = 0;

    static void Fields(auto& self, auto&& field) {
      field("parameter", self.parameter);
      field("test", self.test);
      field("value", self.value);
    }
  };
  struct Transition {
    std::string to;
    std::vector<Condition> conditions = {};  // all must hold
    float seconds = 0.25f;                   // for which the two are mixed
    float exitTime = -1;                     // not before this share of the state's clip; below 0: at any time

    static void Fields(auto& self, auto&& field) {
      field("to", self.to);
      field("conditions", self.conditions);
      field("seconds", self.seconds);
      field("exitTime", self.exitTime);
    }
  };

  /// A clip that shows the more, the nearer the parameters "x" and "y" are to its place.
  struct Blend {
    Ptr<AnimationClip> clip;
    Vector2 place;

    static void Fields(auto& self, auto&& field) {
      field("clip", self.clip);
      field("place", self.place);
    }
  };
  struct State {
    std::string name;
    Ptr<AnimationClip> clip = nullptr;
    std::vector<Blend> blends = {};  // instead of the clip
    float speed = 1;
    std::vector<Transition> transitions = {};

    static void Fields(auto& self, auto&& field) {
      field("name", self.name);
      field("clip", self.clip);
      field("blends", self.blends);
      field("speed", self.speed);
      field("transitions", self.transitions);
    }
  };
  struct Layer {
    std::string name;
    std::vector<State> states = {};            // begins with the first
    std::vector<Transition> transitions = {};  // from any state
    float weight = 1;                          // how much it covers the layers before

    static void Fields(auto& self, auto&& field) {
      field("name", self.name);
      field("states", self.states);
      field("transitions", self.transitions);
      field("weight", self.weight);
    }
  };

  std::vector<Parameter> parameters;
  std::vector<Layer> layers;

  static void Fields(auto& self, auto&& field) {
    field("parameters", self.parameters);
    field("layers", self.layers);
  }
};

}  // namespace engine
