#pragma once

#include <vector>

#include "engine/delegate.h"
#include "engine/scene/scene_object.h"

namespace engine {

/// The kinds of things that move by themselves, each stepped as a whole at its place in the frame. What a step has to
/// tell is told right after it, when handlers may change and destroy whatever they like.
class Systems {
 public:
  /// Physics and ropes follow each fixed update, and panels the late updates. The others come between the updates and
  /// the late updates.
  enum Place { kPhysics, kPhysics2D, kRopes, kTweens, kAnimation, kAudio, kPanels, kPlaces };

  /// A system joins when it is first used; a program that uses none carries none.
  static void Join(Place place, void (*step)()) { steps_[place] = step; }

  /// Tells each running component of the object that is a Listener, after the step.
  template <class Listener, class Call>
  static void Tell(SceneObject& object, Call call) {
    for (const auto& component : object.components()) {
      Listener* const listener = component->activeAndEnabled() ? As<Listener>(component.get()) : nullptr;
      if (listener) notices_.push_back(Delegate<>::While(component.get(), [=] { call(*listener); }));
    }
  }

  /// The same for a single call, which ends with its owner.
  template <class Call>
  static void Later(Object& owner, Call call) {
    notices_.push_back(Delegate<>::While(&owner, std::move(call)));
  }

  /// Called by the frame loop.
  static void Run(Place first, Place last);

 private:
  static inline void (*steps_[kPlaces])() = {};
  static inline std::vector<Delegate<>> notices_;
};

/// A component whose class knows all that are enabled.
template <class T>
class Listed : public Component {
 public:
  void OnEnable() override { all_.push_back(static_cast<T*>(this)); }
  void OnDisable() override { std::erase(all_, this); }
  static const std::vector<T*>& all() { return all_; }

 private:
  static inline std::vector<T*> all_;
};

/// One that a system moves: class Rope : public Moved<Rope>, with its kPlace and StepAll().
template <class T>
class Moved : public Listed<T> {
 public:
  void OnEnable() override {
    Systems::Join(T::kPlace, &T::StepAll);
    Listed<T>::OnEnable();
  }
};

}  // namespace engine
