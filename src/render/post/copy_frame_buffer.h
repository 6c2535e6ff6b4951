#pragma once

#include "render/post/image_effect.h"

/// Keeps one picture of its camera: the first, and after each play() the next.
class CopyFrameBuffer final : public ImageEffect {
 public:
  void play();
  /// Gives the picture back.
  void stop();
  /// Null while there is none.
  const engine::Texture* GetFrameBuffer() const { return beforeRT_.get(); }

  bool CheckResources() override { return CheckSupport(); }

 private:
  void OnRenderImage(Picture& picture) override;

  Picture beforeRT_;
  bool pending_ = true;
};
