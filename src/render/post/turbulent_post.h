#pragma once

#include "engine/graphics/particle_system.h"
#include "render/post/image_effect.h"

/// Meshes and particles that are not seen themselves push aside what is behind them. It is enabled while there are
/// some.
class TurbulentPost final : public ImageEffect {
 public:
  engine::Ptr<engine::Texture> _bumpMap;  // red to the right, green upwards, as much as its alpha says
  float _bumpAmt = 0;                     // pixels, 0 to 512

  void play(engine::Renderer* meshFilter);
  void stop(const engine::Renderer* meshFilter);
  void play(engine::ParticleSystem* particleSystem);
  void stop(const engine::ParticleSystem* particleSystem);

  bool CheckResources() override;

  static void Fields(auto& self, auto&& field) {
    field("_bumpMap", self._bumpMap);
    field("_bumpAmt", self._bumpAmt);
  }

 private:
  void OnRenderImage(Picture& picture) override;
  void Begin();
  void Collect(engine::Drawing& drawing) const;

  std::vector<engine::Ptr<engine::Renderer>> meshTargets_;
  std::vector<engine::Ptr<engine::ParticleSystem>> particleSys_;
  std::unique_ptr<engine::Material> material_;
  bool firstFrame_ = false;  // the picture stays as it is in it
};
