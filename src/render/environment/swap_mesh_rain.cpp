/*
 * Clones a rain mesh at the start, then moves one of the pair at a time to a random place and
 * angle near the target. OnUpdate waits for the interval and steps an index that picks the mesh.
 * The clone belongs to this component, which destroys it.
 */
#include "render/environment/swap_mesh_rain.h"

#include "engine/random.h"
#include "engine/scene/scene.h"

using engine::Vector3;

namespace {

Vector3 Anywhere(Vector3 most) {
  const auto draw = [](float reach) { return engine::Random::Range(-reach, reach); };
  const float x = draw(most.x), y = draw(most.y), z = draw(most.z);
  return {x, y, z};
}

}  // namespace

void SwapMeshRain::OnStart() {
  if (!_target) _target = &transform();
  if (!_rainObj) return;
  engine::Transform* const parent = _rainObj->transform().parent();
  swapRain_ = &engine::Scene::Clone(*_rainObj, parent ? &parent->object() : nullptr);
  // Random turns are added to this fixed angle, so they do not pile up.
  cacheAngle_ = _rainObj->transform().eulerAngles();
}

void SwapMeshRain::OnUpdate() {
  passTime_ += engine::Clock::delta();
  if (passTime_ <= _updateTime || !swapRain_ || !_rainObj || !_target) return;
  // With a count of 2 the index goes 1, 0, 1, so the clone moves first. With 3 the original moves
  // twice for each move of the clone.
  currentIndex_ = currentIndex_ + 1 < _swapRainCount ? currentIndex_ + 1 : 0;
  passTime_ = 0;
  engine::Transform& moved = (currentIndex_ == 1 ? *swapRain_ : *_rainObj).transform();
  moved.SetPosition(_target->position() + Anywhere(engine::kOne * _swapDistance));
  moved.SetEulerAngles(cacheAngle_ + Anywhere(_randAngle));
}

void SwapMeshRain::showRain(bool show) {
  for (const auto& each : {_rainObj, swapRain_}) {
    if (each) each->SetActive(show);
  }
}
void SwapMeshRain::OnDestroy() {
  if (swapRain_) swapRain_->DestroyNow();
}
