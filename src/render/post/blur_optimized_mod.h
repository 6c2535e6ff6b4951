#pragma once

#include "render/post/image_effect.h"

/// Blurs what the camera beside it draws. The last result stays in a texture that all of them share: the interface
/// shows it behind panels.
class BlurOptimizedMod : public ImageEffect {
 public:
  enum class BlurType { StandardGauss, SgxGauss };

  int downsample = 1;      // 0 to 2: how often the picture is halved
  float blurSize = 3;      // 0 to 10
  int blurIterations = 2;  // 1 to 4
  BlurType blurType = BlurType::StandardGauss;
  engine::Ptr<engine::Shader> blurShader;

  /// Null until something was blurred.
  static engine::Texture* rtCache() { return rtCache_.get(); }
  /// Returns the shared texture in that size and the picture's format, with anything in it.
  static engine::Texture& EnsureRTCache(const engine::Texture& source, int width, int height);
  /// Forgets the shared texture, such as at the end of a test.
  static void Clear() { rtCache_ = nullptr; }

  bool CheckResources() override;

  static void Fields(auto& self, auto&& field) {
    field("downsample", self.downsample);
    field("blurSize", self.blurSize);
    field("blurIterations", self.blurIterations);
    field("blurType", self.blurType);
    field("blurShader", self.blurShader);
  }

 protected:
  void OnRenderImage(Picture& picture) override;
  /// Returns how often the picture is halved before it is blurred.
  int halvings() const;

  std::unique_ptr<engine::Material> blurMaterial_;

 private:
  static inline std::unique_ptr<engine::Texture> rtCache_;
};
