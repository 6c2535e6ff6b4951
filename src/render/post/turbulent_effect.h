#pragma once

#include <map>
#include <memory>

#include "engine/graphics/camera.h"
#include "engine/graphics/renderer.h"

/// Hands its renderer the picture that is behind it, "_BeforeFrameRT", such as for glass that bends it. Each camera
/// that sees it copies what it has drawn so far.
class TurbulentEffect final : public engine::Component {
 public:
  void OnEnable() override;
  void OnDisable() override;

 private:
  /// The picture of one camera.
  struct Copier : engine::Object {
    void Copy(engine::Camera& camera);

    engine::Ptr<engine::Camera> camera;
    std::shared_ptr<engine::Texture> picture;
  };

  void OnWillRenderObject(engine::Camera& camera);

  std::map<const engine::Camera*, Copier> cameras_;
};
