/*
 * Answers contacts and explosions with the trap's own effects and sound, and hands contacts on to
 * scripts. Both triggers meet in React, which picks what fits the trigger and has not been used up
 * by its once-only rule. Effects then pass through PlayAndHide, which may start the routine that
 * deactivates the whole trap later.
 */
#include "minigames/rope/draw_rope_trap_object.h"

#include "minigames/rope/draw_rope_control.h"
#include "render/effects/effect_controller.h"
#include "render/sound/sound_manager.h"

namespace Game::Logic::DrawRope {
namespace {

// Null while no rope game exists, so Play must cope without a root.
engine::SceneObject* EffectRoot() {
  return DrawRopeControl::instance ? &DrawRopeControl::instance->object() : nullptr;
}

}  // namespace

void DrawRopeTrapObject::OnContact(const engine::Contact& contact) {
  if (contact.phase != engine::Contact::Phase::Enter || !contact.other) return;
  const engine::SceneObject& other = contact.other->object();
  // Such objects cause neither effects nor a call to scripts.
  if (other.tag == "Boy") return;
  React(Trigger::Contact, &other);
  // Scripts hear of it after React, so the trap's effects have already been started. A trigger
  // passes just the collider, a collision the whole contact.
  contact.trigger ? _OnCollider(contact.other.get()) : _OnCollision(contact);
}

void DrawRopeTrapObject::React(Trigger trigger, const engine::SceneObject* other) {
  const int type = static_cast<int>(trigger);
  ForEachEffect(selfEffectControl, [&](DrawRopeEffect& effect) {
    if (effect.triggerType != type || !effect.control) return;
    const bool isOnce = triggerTimeType == static_cast<int>(TriggerTime::Once);
    // Goes by the name of the effect's object: two entries whose controls share a name count as
    // one.
    if (isOnce && !IsFirst(effect.control->object().name, effectList)) return;
    // An explosion may come without an object; the effect then plays at its usual place.
    const bool isThere = other && effect.isInCollsionPoint;
    isThere ? PlayEffectAt(effect, other->transform().position()) : PlayEffect(effect);
  });
  // The sound has a time type of its own, apart from the one that governs the effects.
  if (sound.triggerType != type || sound.soundName.empty()) return;
  const bool isOnce = sound.triggerTimeType == static_cast<int>(TriggerTime::Once);
  if (!isOnce || IsFirst(sound.soundName, soundList))
    Common::Sound::SoundManager::GetInstance().PlaySound(sound.soundName);
}

void DrawRopeTrapObject::PlayAndHide(DrawRopeEffect& effect, std::optional<engine::Vector3> place) {
  const bool hides = effect.isNeedDisable;  // scripts may change the effect when it plays
  const float duration = effect.disableDuration;
  EffectController* const playing = Play(effect, object(), EffectRoot(), place);
  if (!playing) return;
  playing->object().layer = object().layer;
  // Nothing is hidden if no effect was played. Activity is checked after Play, as scripts may have
  // switched the trap off meanwhile.
  if (hides && object().active()) StartRoutine(DisableObject(duration));
}
engine::Routine DrawRopeTrapObject::DisableObject(float time) {
  co_await engine::Seconds(time);
  object().SetActive(false);
}

}  // namespace Game::Logic::DrawRope
