/*
 * Keeps at most one current copy of the chosen template and places it below the object.
 */
#include "minigames/two_looks.h"

#include "engine/scene/scene.h"

namespace Game::Logic {

void TwoLooks::ShowLook(const Look& look) {
  chosen_ = look;
  Load();
}
void TwoLooks::Load() {
  // An existing copy is just placed again; changes to position, rotation or scale take effect this
  // way.
  if (!copy_) {
    if (!chosen_) return;
    copy_ = &engine::Scene::Clone(*chosen_, &object());
  }
  engine::Transform& place = copy_->transform();
  place.localPosition = position;
  place.SetLocalEulerAngles(rotation);
  place.localScale = scale;
}

void TwoLooks::Destroy() {
  // Cleared at once, so a Load in the same frame makes a new copy.
  if (copy_) std::exchange(copy_, nullptr)->Destroy();
}
void TwoLooks::Hide() {
  if (copy_) std::exchange(copy_, nullptr)->DestroyNow();
}

}  // namespace Game::Logic
