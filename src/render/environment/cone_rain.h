#pragma once

#include "engine/graphics/renderer.h"

/// Remembers the material of the curtains of rain beside it.
class ConeRain final : public engine::Component {
 public:
  engine::Material* material() const { return material_.get(); }

  void OnStart() override {
    const auto* const renderer = object().Get<engine::Renderer>();
    material_ = renderer ? renderer->sharedMaterial() : nullptr;
  }

 private:
  engine::Ptr<engine::Material> material_;
};
