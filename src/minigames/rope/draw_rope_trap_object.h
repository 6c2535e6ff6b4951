#pragma once

#include <string>
#include <vector>

#include "engine/physics/physics.h"
#include "engine/scene/component.h"
#include "minigames/placed_effect.h"

namespace Game::Logic::DrawRope {

/// When effects and sounds play.
enum class Trigger : int { Contact = 0, Explosion = 1 };
enum class TriggerTime : int { Once = 0, Always = 1 };

struct DrawRopeEffect : PlacedEffect {
  int triggerType = 0;         // a Trigger
  float disableDuration = 1;   // seconds until the thing hides, ...
  bool isNeedDisable = false;  // ... if it does

  static void Fields(auto& self, auto&& field) {
    PlacedEffect::Fields(self, field);
    field("triggerType", self.triggerType);
    field("disableDuration", self.disableDuration);
    field("isNeedDisable", self.isNeedDisable);
  }
};
struct DrawRopeSound : PlacedSound {};

/// Something in the way of the rope. Plays its own effects and sound when it is touched or explodes, and tells scripts.
class DrawRopeTrapObject final : public engine::Component, public engine::ContactListener {
 public:
  enum Type { Obstacle, Police, Fugitive, Cuttable, Bomb, Dangerous, DangerousFugitive };

  int type = Obstacle;
  int triggerTimeType = 0;  // a TriggerTime, for its effects
  std::vector<DrawRopeEffect> selfEffectControl;
  DrawRopeEffect hurtEffectControl;  // for scripts
  DrawRopeSound sound;
  // For scripts alone.
  float scope = 1;  // of an explosion
  std::vector<std::string> parameters;
  bool isInRope = false;
  engine::Vector3 oriPos{1000, 1000, 1000};

  std::vector<std::string> effectList, soundList;  // what has played and is to play only once; scripts may clear them

  engine::Delegate<engine::Collider*> _OnCollider;  // something has entered it
  engine::Delegate<engine::Contact> _OnCollision;   // something has bumped into it

  bool cutsRope() const { return type == Cuttable || type == Bomb; }
  void TriggerEffect(engine::SceneObject* other) { React(Trigger::Explosion, other); }
  void PlayEffect(DrawRopeEffect& effect) { PlayAndHide(effect, {}); }
  void PlayEffectAt(DrawRopeEffect& effect, engine::Vector3 pos) { PlayAndHide(effect, pos); }
  void SetInRope(bool isIn) { isInRope = isIn; }
  engine::Routine DisableObject(float time);

  void OnContact(const engine::Contact& contact) override;

  static void Fields(auto& self, auto&& field) {
    field("type", self.type);
    field("triggerTimeType", self.triggerTimeType);
    field("selfEffectControl", self.selfEffectControl);
    field("hurtEffectControl", self.hurtEffectControl);
    field("sound", self.sound);
    field("scope", self.scope);
    field("parameters", self.parameters);
    field("oriPos", self.oriPos);
  }

 private:
  void React(Trigger trigger, const engine::SceneObject* other);
  void PlayAndHide(DrawRopeEffect& effect, std::optional<engine::Vector3> place);
};

}  // namespace Game::Logic::DrawRope
