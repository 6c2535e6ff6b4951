#pragma once

#include "render/post/post_process_volume.h"

/// Lets a clip move the lens of the volume beside it.
class DOFController final : public engine::Component {
 public:
  float focalLength = 1;  // millimetres

  void OnStart() override {
    const auto* const volume = object().Get<PostProcessVolume>();
    dof_ = volume ? volume->inForce() : nullptr;
    if (dof_) focalLength = dof_->depthOfField.focalLength;
  }
  void OnUpdate() override {
    if (dof_) dof_->depthOfField.focalLength = focalLength;
  }

  static void Fields(auto& self, auto&& field) { field("focalLength", self.focalLength); }

 private:
  engine::Ptr<PostProcessProfile> dof_;
};
