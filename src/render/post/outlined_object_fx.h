#pragma once

#include "engine/graphics/renderer.h"
#include "render/post/offscreen_buffer.h"
#include "render/post/screen_space_quad.h"

/// Draws a line around one mesh: its shape goes into a texture, and the quads of the cameras draw that one's edge.
class OutlinedObjectFX final : public engine::Component {
 public:
  int width = 512, height = 512, depth = OffscreenBuffer::DEPTH_TWENTY_FOUR;  // of the texture
  std::uint32_t cullingMask = 0;
  OffscreenBuffer::DepthMode depthMode = OffscreenBuffer::DepthMode::None;
  engine::Camera::Clear clearFlags = engine::Camera::Clear::Color;
  engine::Color clearColor;
  engine::Ptr<engine::Shader> replacementShader;  // draws the shape
  std::string replacementTag = "RenderType";
  engine::Texture::Format rtFormat = engine::Texture::Format::Rgba;
  engine::Ptr<engine::Material> outputMaterial;  // draws the line, in the quads
  float outlineThickness = 0.0035f;              // shares of the view
  engine::Color outlineColor{1, 1, 1, 1};
  std::vector<engine::Ptr<ScreenSpaceQuad>> quads;
  engine::Ptr<engine::Renderer> meshFilter;  // what is outlined

  engine::Mesh* Mesh() const { return meshFilter ? meshFilter->mesh.get() : nullptr; }
  engine::Bounds Bounds() const { return meshFilter ? meshFilter->bounds() : engine::Bounds(); }
  engine::Matrix TRS() const { return meshFilter ? meshFilter->place() : engine::Matrix(); }
  void SetActiveObject(engine::Renderer* mf);
  /// Draws the outlines before a quad's camera draws.
  void Render(engine::Camera& cam);

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLateUpdate() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("width", self.width);
    field("height", self.height);
    field("depth", self.depth);
    field("cullingMask", self.cullingMask);
    field("depthMode", self.depthMode);
    field("clearFlags", self.clearFlags);
    field("clearColor", self.clearColor);
    field("replacementShader", self.replacementShader);
    field("replacementTag", self.replacementTag);
    field("rtFormat", self.rtFormat);
    field("outputMaterial", self.outputMaterial);
    field("outlineThickness", self.outlineThickness);
    field("outlineColor", self.outlineColor);
    field("quads", self.quads);
    field("meshFilter", self.meshFilter);
  }

 private:
  engine::Ptr<OffscreenBuffer> bufferObj_;
  std::unique_ptr<engine::Material> meshMaterial_;
};
