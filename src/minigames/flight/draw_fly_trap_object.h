#pragma once

#include <string>
#include <vector>

#include "engine/physics/physics.h"
#include "engine/scene/component.h"
#include "minigames/placed_effect.h"

namespace Game::Logic::DrawFly {

/// When effects and sounds play, and how often.
enum class Trigger : int { Fire = 1, Contact = 2 };
enum class TriggerTime : int { Unset = 0, Always = 1, Once = 2 };

struct DrawFlyEffect : PlacedEffect {
  int triggerType = 0;  // a Trigger

  static void Fields(auto& self, auto&& field) {
    PlacedEffect::Fields(self, field);
    field("triggerType", self.triggerType);
  }
};
struct DrawFlySound : PlacedSound {};

/// Something in the sky. Plays its own effects and sound when it is touched; what that means, scripts read here.
class DrawFlyTrapObject : public engine::Component, public engine::ContactListener {
 public:
  /// What touching it means.
  enum Meaning { Win = 1, Loss, ChangeMaterial, FallOff, PickUp, GainPower };

  std::vector<DrawFlyEffect> selfEffectControl;
  DrawFlySound sound;
  int triggerTimeType = 0;  // a TriggerTime, for its effects
  // For scripts alone.
  bool isTriggerCollider = true;
  std::vector<int> triggerEffect;  // Meanings
  bool isBlockDrawLine = false;
  std::string tagName;
  DrawFlyEffect heroEffectControl;
  std::vector<std::string> parameters;

  std::vector<std::string> effectList, soundList;  // what has played and is to play only once; scripts may clear them

  /// Called when the flight begins.
  virtual void SetTrigger() {}
  void PlayEffect(DrawFlyEffect& effect);
  void PlayEffectAt(DrawFlyEffect& effect, engine::Vector3 pos);

  void OnContact(const engine::Contact& contact) final;

  static void Fields(auto& self, auto&& field) {
    field("selfEffectControl", self.selfEffectControl);
    field("sound", self.sound);
    field("triggerTimeType", self.triggerTimeType);
    field("isTriggerCollider", self.isTriggerCollider);
    field("triggerEffect", self.triggerEffect);
    field("isBlockDrawLine", self.isBlockDrawLine);
    field("tagName", self.tagName);
    field("heroEffectControl", self.heroEffectControl);
    field("parameters", self.parameters);
  }

 protected:
  virtual void OnTriggerEnter(const engine::SceneObject& other) { React(other, true); }
  virtual void OnCollisionEnter(const engine::SceneObject& other) { React(other, false); }
  void React(const engine::SceneObject& other, bool isTrigger);
  void PlaySound() const;
};

}  // namespace Game::Logic::DrawFly
