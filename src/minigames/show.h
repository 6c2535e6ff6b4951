#pragma once

#include "engine/scene/scene_object.h"

namespace Game::Logic {

// A level may lack the part; then nothing happens.
inline void Show(const engine::Ptr<engine::SceneObject>& part, bool shown) {
  if (part) part->SetActive(shown);
}
inline void Show(const engine::Ptr<engine::Transform>& part, bool shown) {
  if (part) part->object().SetActive(shown);
}

}  // namespace Game::Logic
