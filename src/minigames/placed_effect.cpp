/*
 * Plays a copy of an effect either as a child of the thing, moving with it, or under the root at a
 * fixed place in the world.
 */
#include "minigames/placed_effect.h"

#include "engine/scene/scene.h"
#include "render/effects/effect_controller.h"

namespace Game::Logic {

EffectController* Play(PlacedEffect& placed, const engine::SceneObject& thing, engine::SceneObject* root,
                       std::optional<engine::Vector3> place) {
  if (!placed.control) return nullptr;
  // Written as a negation so that NaN is caught too; the 1 is stored in the caller's entry.
  if (!(placed.scale > 0)) placed.scale = 1;
  const PlacedEffect effect = placed;  // what plays may run scripts, which change the list that it lies in
  const engine::Transform& at = thing.transform();
  // A given place wins over isfollow.
  const bool follows = effect.isfollow && !place;
  engine::SceneObject* const parent = follows ? const_cast<engine::SceneObject*>(&thing) : root;
  engine::SceneObject& copy = engine::Scene::Clone(effect.control->object(), parent);
  engine::Transform& own = copy.transform();
  if (follows) {
    own.localPosition = effect.offset;
    own.localRotation = {};
    own.localScale = engine::kOne * effect.scale;
  } else {
    own.SetPosition(place.value_or(at.position()) + effect.offset);
    own.SetRotation(at.rotation());
    // Outside the thing its scale is not inherited, so it is multiplied in: 2 with an effect scale
    // of 0.5 gives 1.
    own.localScale = at.localScale * effect.scale;
  }
  copy.SetActive(true);
  auto* const controller = copy.Get<EffectController>();
  if (!controller) return nullptr;  // the original is being destroyed
  controller->endurence = effect.duration;
  controller->Play();
  return controller;
}

}  // namespace Game::Logic
