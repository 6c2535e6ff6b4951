/*
 * Turns contacts into effects and sound. OnContact lets through only the beginning of a touch and
 * sends it to the trigger or the collision handler; by default both end in React, which picks what
 * plays by trigger type and by how often it may. Subclasses change the reaction by overriding
 * those handlers, as OnContact is final.
 */
#include "minigames/flight/draw_fly_trap_object.h"

#include "minigames/flight/draw_fly_controller.h"
#include "render/effects/effect_controller.h"
#include "render/sound/sound_manager.h"

namespace Game::Logic::DrawFly {
namespace {

// Null while there is no controller, and Play is then called without a root.
engine::SceneObject* EffectRoot() {
  return DrawFlyController::instance ? &DrawFlyController::instance->object() : nullptr;
}

}  // namespace

void DrawFlyTrapObject::OnContact(const engine::Contact& contact) {
  if (contact.phase != engine::Contact::Phase::Enter || !contact.other) return;
  contact.trigger ? OnTriggerEnter(contact.other->object()) : OnCollisionEnter(contact.other->object());
}

void DrawFlyTrapObject::React(const engine::SceneObject& other, bool isTrigger) {
  constexpr int kContact = static_cast<int>(Trigger::Contact);
  // Unset lets effects play on trigger contacts but not on collisions. Once goes by the name of
  // the control's object, so two effects of the same name share one turn.
  const auto often = static_cast<TriggerTime>(triggerTimeType);
  ForEachEffect(selfEffectControl, [&](DrawFlyEffect& effect) {
    if (effect.triggerType != kContact || !effect.control) return;
    const bool plays = often == TriggerTime::Once     ? IsFirst(effect.control->object().name, effectList)
                       : often == TriggerTime::Always ? true
                                                      : isTrigger;
    if (!plays) return;
    effect.isInCollsionPoint ? PlayEffectAt(effect, other.transform().position()) : PlayEffect(effect);
  });
  if (sound.triggerType != kContact || sound.soundName.empty()) return;
  // The sound has its own setting, apart from that of the effects, and here Unset means silence.
  const auto soundOften = static_cast<TriggerTime>(sound.triggerTimeType);
  const bool sounds =
      soundOften == TriggerTime::Always || (soundOften == TriggerTime::Once && IsFirst(sound.soundName, soundList));
  if (sounds) PlaySound();
}

void DrawFlyTrapObject::PlaySound() const {
  Common::Sound::SoundManager::GetInstance().PlaySound(sound.soundName);
}

void DrawFlyTrapObject::PlayEffect(DrawFlyEffect& effect) {
  // The effect takes over this object's layer, so that cameras treat both alike.
  if (auto* const playing = Play(effect, object(), EffectRoot())) playing->object().layer = object().layer;
}
void DrawFlyTrapObject::PlayEffectAt(DrawFlyEffect& effect, engine::Vector3 pos) {
  if (auto* const playing = Play(effect, object(), EffectRoot(), pos)) playing->object().layer = object().layer;
}

}  // namespace Game::Logic::DrawFly
