#pragma once

#include <memory>

#include "engine/graphics/camera.h"

/// Blurs what the camera beside it draws. The last result stays in a texture that all of them share: the interface
/// shows it behind panels.
class BlurOptimizedMod : public engine::Component {
 public:
  enum class BlurType { StandardGauss, SgxGauss };

  int downsample = 1;      // 0 to 2: how often the picture is halved
  float blurSize = 3;      // 0 to 10
  int blurIterations = 2;  // 1 to 4
  BlurType blurType = BlurType::StandardGauss;
  engine::Ptr<engine::Shader> blurShader;

  /// Null until something was blurred.
  static engine::Texture* rtCache() { return rtCache_.get(); }

  /// Whether it can blur; asked before each picture.
  virtual bool CheckResources();

  void OnEnable() override;
  void OnDisable() override;
  /// Forgets the shared texture, such as at the end of a test.
  static void Clear() { rtCache_ = nullptr; }

  static void Fields(auto& self, auto&& field) {
    field("downsample", self.downsample);
    field("blurSize", self.blurSize);
    field("blurIterations", self.blurIterations);
    field("blurType", self.blurType);
    field("blurShader", self.blurShader);
  }

 private:
  void OnRenderImage(std::shared_ptr<engine::Texture>& picture);

  static inline std::unique_ptr<engine::Texture> rtCache_;

  std::unique_ptr<engine::Material> blurMaterial_;
};
