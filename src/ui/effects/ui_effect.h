#pragma once

#include "engine/ui/ui_particle_widget.h"
#include "render/effects/particle_instance.h"

/// How effects come into panels.
namespace Game::UI {

/// Puts the effect there in its own size, turned as the parent is.
inline void HangBelow(Common::ParticleInstance& effect, engine::Transform& parent, engine::Vector3 place, int layer) {
  engine::Transform& transform = effect.cacheTransform();
  transform.SetParent(&parent, false);
  transform.localPosition = place;
  transform.localRotation = {};
  transform.localScale = engine::kOne;
  transform.object().layer = layer;
}

/// Lets the renderers below an object follow the order of its panel.
inline engine::UI::UIParticleWidget& ShowBetweenWidgets(engine::SceneObject& object) {
  auto& widget = object.GetOrAdd<engine::UI::UIParticleWidget>();
  widget.InitParticleSystem();
  return widget;
}

}  // namespace Game::UI
