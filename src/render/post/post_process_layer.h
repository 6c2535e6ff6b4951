#pragma once

#include "render/post/image_effect.h"
#include "render/post/post_process_profile.h"

/// Finishes what its camera draws, as the volumes say in which the camera is.
class PostProcessLayer final : public ImageEffect {
 public:
  std::uint32_t volumeLayer = 0;   // a bit for each layer whose volumes count
  bool stopNaNPropagation = true;  // kept for who asks: channels of 8 bits hold no such number
  engine::Ptr<PostProcessResources> resources;

  void Init(PostProcessResources* given) { resources = given; }

  bool CheckResources() override { return CheckSupport(); }
  bool needsDepth() const override { return depthOfField_.enabled; }
  bool idle() const override { return !bloom_.enabled && !depthOfField_.enabled; }
  void OnLateUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("volumeLayer", self.volumeLayer);
    field("stopNaNPropagation", self.stopNaNPropagation);
    field("resources", self.resources);
  }

 private:
  void OnRenderImage(Picture& picture) override;
  /// Reads what the volumes say together.
  void Gather();
  void Blur(Picture& picture);
  void Shine(Picture& picture);

  PostProcessProfile::Bloom bloom_;
  PostProcessProfile::DepthOfField depthOfField_;
  std::unique_ptr<engine::Material> bloomMaterial_, focusMaterial_;
};
