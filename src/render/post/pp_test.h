#pragma once

#include "engine/graphics/camera.h"

/// Logs when the camera beside it draws.
class PPTest final : public engine::Component {
 public:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnPreRender(engine::Camera&);
  void OnPostRender(std::shared_ptr<engine::Texture>&);
};
