/*
 * Alternates between a pause and a run in which _FlowDistance rises from 0 towards 1; passTime_
 * counts both and starts again at each change. The value goes to the listed materials, or to the
 * global properties if none are listed.
 */
#include "render/lighting/flow_timer.h"

#include "engine/clock.h"

void FlowTimer::AddFlowGameObject(const engine::SceneObject& object) {
  for (const auto& component : object.components()) {
    const auto* const renderer = dynamic_cast<const engine::Renderer*>(component.get());
    const engine::Ptr<engine::Material> material = renderer ? renderer->sharedMaterial() : nullptr;
    if (material && std::ranges::find(materials_, material) == materials_.end()) materials_.push_back(material);
  }
}

void FlowTimer::OnUpdate() {
  passTime_ += engine::Clock::delta();
  if (flowing_) {
    // With the defaults, 0 and 0.2, the run ends after about 2.24 seconds, since 0.2 * 2.24² is
    // about 1.
    float distance = passTime_ * Speed + passTime_ * passTime_ * AccSpeed;
    if (distance >= 1) {
      flowing_ = false;
      passTime_ = distance = 0;
    }
    Show(distance);
  } else if (passTime_ > StopTime) {
    passTime_ = 0;
    flowing_ = true;
  }
}

void FlowTimer::Show(float distance) {
  if (materials_.empty()) engine::Shader::globals.Set("_FlowDistance", distance);
  for (const auto& material : materials_) {
    if (material) material->Set("_FlowDistance", distance);
  }
}
