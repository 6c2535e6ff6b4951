#pragma once

#include <cmath>

#include "engine/delegate.h"
#include "engine/scene/scene_object.h"

namespace engine::UI {

/// Moves, millisecond by millisecond, a share of what is left: strength 10 a hundredth of it. A frame longer than a
/// second counts as one.
template <class T>
T SpringLerp(T from, T to, float strength, float seconds) {
  const int steps = static_cast<int>(std::lround(std::min(seconds, 1.0f) * 1000));
  const float left = std::pow(1 - Clamp01(strength * 0.001f), static_cast<float>(steps));
  return to + (from - to) * left;
}

/// How far something with that speed moves while it is slowed down.
Vector3 SpringDampen(Vector3& velocity, float strength, float seconds);

/// Moves an object to a place, fast at first.
class SpringPosition : public Component {
 public:
  Vector3 target;
  float strength = 10;
  bool worldSpace = false;
  bool ignoreTimeScale = true;
  Event<> onFinished;

  static SpringPosition& Begin(SceneObject& object, Vector3 target, float strength);
  void OnEnable() override { threshold_ = 0; }
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("target", self.target);
    field("strength", self.strength);
    field("worldSpace", self.worldSpace);
    field("ignoreTimeScale", self.ignoreTimeScale);
  }

 private:
  float threshold_ = 0;  // how near counts as there; 0: not known yet
};

/// Moves a scrolling panel to a place; what can be seen of it stays where it is on the screen.
class SpringPanel final : public Component {
 public:
  Vector3 target;
  float strength = 10;
  Event<> onFinished;

  /// Replaces a running one. Strength 0 ends it where it is.
  static SpringPanel& Begin(SceneObject& panel, Vector3 target, float strength);
  static void Stop(SceneObject& panel);
  void OnEnable() override { threshold_ = 0; }
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("target", self.target);
    field("strength", self.strength);
  }

 private:
  float threshold_ = 0;
};

}  // namespace engine::UI
