#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/object.h"

namespace engine {

/// What happens at the end of a clip: it stops, begins again, goes back and forth, or holds its last values.
enum class Wrap { Once, Loop, PingPong, ClampForever };

/// Moves values of an object and of what lies below it. Not changed once it was played.
class AnimationClip final : public Object {
 public:
  struct Track {
    std::string object;  // the path below the playing object, such as "hips/chest"; none for that object itself
    /// "position.y", "rotation.x" (degrees), "scale.z", or a listed field of a component: "FloatText.m_fAlpha"
    std::string value;
    Curve keys;

    static void Fields(auto& self, auto&& field) {
      field("object", self.object);
      field("value", self.value);
      field("keys", self.keys);
    }
  };
  struct Event {
    float time = 0;
    std::string operation;          // of a component on the playing object
    std::optional<float> number{};  // for an operation that takes one

    static void Fields(auto& self, auto&& field) {
      field("time", self.time);
      field("operation", self.operation);
      field("number", self.number);
    }
  };

  std::string name;
  float length = 1;  // seconds
  Wrap wrap = Wrap::Once;
  std::vector<Track> curves;
  std::vector<Event> events;  // may be added at any time

  static void Fields(auto& self, auto&& field) {
    field("name", self.name);
    field("length", self.length);
    field("wrap", self.wrap);
    field("curves", self.curves);
    field("events", self.events);
  }
};

/// Hears the events of the clips that play on its object.
class ClipListener {
 public:
  virtual ~ClipListener() = default;
  virtual void OnClipEvent(const std::string& operation) = 0;
};

/// A component that must know when clips have changed its listed numbers, such as a widget that redraws itself.
class Animated {
 public:
  virtual ~Animated() = default;
  virtual void OnAnimated() = 0;
};

}  // namespace engine
