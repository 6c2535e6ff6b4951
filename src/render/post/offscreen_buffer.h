#pragma once

#include <memory>

#include "engine/graphics/camera.h"
#include "engine/scene/scene_object.h"

/// The camera beside it draws into a texture of its own: in every frame, or whenever somebody asks. There is a texture
/// while it is enabled.
class OffscreenBuffer final : public engine::Component {
 public:
  enum class DepthMode { None, Depth };
  static constexpr int DEPTH_ZERO = 0, DEPTH_SIXTEEN = 16, DEPTH_TWENTY_FOUR = 24;

  int width = 32, height = 32;
  int depth = DEPTH_ZERO;  // bits of the texture's depth buffer
  engine::Texture::Format format = engine::Texture::Format::Rgba;
  std::uint32_t cullingMask = 0;
  DepthMode depthMode = DepthMode::None;
  engine::Camera::Clear clearFlags = engine::Camera::Clear::Color;
  engine::Color clearColor;
  engine::Ptr<engine::Shader> replacementShader;
  std::string replacementTag = "RenderType";
  bool autoUpdate = false;         // in every frame
  bool useCameraPixelRect = true;  // else it fills the texture
  bool hdr = false;
  bool useOcclusionCulling = false;  // kept for who asks: what others hide is drawn, and not seen

  /// Makes one on an object of its own, which lives until somebody destroys it.
  static OffscreenBuffer& Create(int width, int height, int depth, engine::Texture::Format format, DepthMode depthMode,
                                 std::uint32_t layerMask, engine::Camera::Clear clearFlags,
                                 engine::Shader* replacementShader, engine::Color clearColor,
                                 const std::string& replacementTag);

  engine::Camera* Camera() const { return cam_.get(); }
  engine::Texture* Buffer() const { return buffer_.get(); }
  void ApplyCameraProperties();
  /// Draws once, as `source` sees it.
  void Render(const engine::Camera& source);

  void OnCreate() override { cam_ = object().Get<engine::Camera>(); }
  void OnEnable() override;
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) {
    field("width", self.width);
    field("height", self.height);
    field("depth", self.depth);
    field("format", self.format);
    field("cullingMask", self.cullingMask);
    field("depthMode", self.depthMode);
    field("clearFlags", self.clearFlags);
    field("clearColor", self.clearColor);
    field("replacementShader", self.replacementShader);
    field("replacementTag", self.replacementTag);
    field("autoUpdate", self.autoUpdate);
    field("useCameraPixelRect", self.useCameraPixelRect);
    field("hdr", self.hdr);
    field("useOcclusionCulling", self.useOcclusionCulling);
  }

 private:
  engine::Ptr<engine::Camera> cam_;
  std::unique_ptr<engine::Texture> buffer_;
};
