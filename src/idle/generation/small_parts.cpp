/*
 * Components that decorate pieces of land or time their effects. AreaFill and RandomYRotateScale
 * do their work once at the start, while DelayHide compares the clock in its updates. Selector
 * builds on DelayHide: it switches an effect on and restarts its time, and the effect then hides
 * itself.
 */
#include "idle/generation/small_parts.h"

#include "engine/clock.h"
#include "engine/random.h"
#include "engine/scene/scene.h"
#include "idle/generation/scene_node_set.h"

namespace Game::Logic::OfflineBattle {

using engine::Random;

void AreaFill::Spawn() {
  if (!initSet) return;
  // A fraction rounds up: with num.x at 2.5 a runs through 0, 1 and 2. A zero on one axis leaves
  // the whole grid empty.
  for (int a = 0; static_cast<float>(a) < num.x; ++a) {
    for (int b = 0; static_cast<float>(b) < num.y; ++b) {
      for (int c = 0; static_cast<float>(c) < num.z; ++c) {
        const engine::SceneObject* const drawn = initSet->RandGO();
        // An empty draw ends the whole fill, not just this cell.
        if (!drawn) return;
        engine::Transform& place = engine::Scene::Clone(*drawn, &object()).transform();
        const engine::Vector3 step{static_cast<float>(a), static_cast<float>(b), static_cast<float>(c)};
        const engine::Vector3 position = origin + Scale(step, gap);
        if (worldSpace) {
          place.SetPosition(position);
        } else {
          place.localPosition = position;
        }
      }
    }
  }
}

void RandomYRotateScale::OnStart() {
  engine::Vector3 angles = transform().localEulerAngles();
  angles.y = Random::Range(angleYMin, angleYMax);
  transform().SetLocalEulerAngles(angles);
  // One throw serves all three axes, and it replaces the former scale instead of multiplying it.
  transform().localScale = engine::kOne * Random::Range(scaleMin, scaleMax);
}

void DelayHide::FromNow() {
  startTime_ = engine::Clock::preciseTime();
}
engine::SceneObject* DelayHide::GetControlTarget() const {
  return goToControl ? goToControl.get() : &object();
}
void DelayHide::OnUpdate() {
  // Another object as target is switched off again in each update until FromNow restarts the time.
  if (engine::Clock::preciseTime() - startTime_ >= delayTime) GetControlTarget()->SetActive(false);
}
void DelayHide::OnDisable() {
  // The own object is left out, since waking it here would undo the hiding.
  if (showOnDisable && goToControl && goToControl.get() != &object()) goToControl->SetActive(true);
}

void Selector::SetActive(bool bActive, const engine::Transform* tAttach) {
  object().SetActive(bActive);
  if (!bActive || !tAttach) return;
  transform().SetPosition(tAttach->position());
  transform().SetRotation(tAttach->rotation());
}
void Selector::Activate(const engine::Ptr<DelayHide>& effect, bool active) {
  if (!effect) return;
  effect->object().SetActive(active);
  // The time restarts here too, so an effect that is still showing gets its full delay again.
  if (active) effect->FromNow();
}
void Selector::HideAllEffect() {
  for (const auto& effect : {PS_Collid, PS_CollidBound, PS_NoCandidate}) Activate(effect, false);
}

}  // namespace Game::Logic::OfflineBattle
