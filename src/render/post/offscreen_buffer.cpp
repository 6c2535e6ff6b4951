/*
 * Lets a camera draw into a texture that exists while the component is enabled. Create builds the
 * object, OnEnable makes the texture and points the camera to it, and OnDisable drops it. With
 * autoUpdate the camera stays enabled and draws by itself; otherwise Render draws once from the
 * view of another camera.
 */
#include "render/post/offscreen_buffer.h"

#include "engine/scene/scene.h"

OffscreenBuffer& OffscreenBuffer::Create(int width, int height, int depth, engine::Texture::Format format,
                                         DepthMode depthMode, std::uint32_t layerMask, engine::Camera::Clear clearFlags,
                                         engine::Shader* replacementShader, engine::Color clearColor,
                                         const std::string& replacementTag) {
  engine::SceneObject& object = engine::Scene::Create("Offscreen Buffer Camera");
  object.SetActive(false);  // until all is set
  // The camera is added first, so that OnCreate of the buffer finds it.
  object.Add<engine::Camera>();
  OffscreenBuffer& buffer = object.Add<OffscreenBuffer>();
  buffer.width = width;
  buffer.height = height;
  buffer.depth = depth;
  buffer.format = format;
  buffer.depthMode = depthMode;
  buffer.cullingMask = layerMask;
  buffer.clearFlags = clearFlags;
  buffer.clearColor = clearColor;
  if (replacementShader) {
    buffer.replacementShader = replacementShader;
    buffer.replacementTag = replacementTag;
  }
  // OnEnable makes the texture from the size and format, so they have to be set by now.
  object.SetActive(true);
  return buffer;
}

void OffscreenBuffer::OnEnable() {
  // A new width, height or format takes effect at the next enabling, as an existing texture is
  // kept.
  if (!buffer_) buffer_ = std::make_unique<engine::Texture>(width, height, format, depth > 0);
  if (!cam_) return;
  cam_->SetEnabled(autoUpdate);
  ApplyCameraProperties();
}
void OffscreenBuffer::OnDisable() {
  buffer_ = nullptr;
  if (cam_) cam_->SetEnabled(false);  // or it would draw on the screen
}

void OffscreenBuffer::ApplyCameraProperties() {
  if (!cam_) return;
  cam_->clear = clearFlags;
  cam_->background = clearColor;
  cam_->cullingMask = cullingMask;
  cam_->drawsDepth = depthMode == DepthMode::Depth;
  cam_->replacement = replacementShader;
  cam_->target = buffer_.get();
  cam_->highDynamicRange = hdr;
  if (!useCameraPixelRect) cam_->viewport = {0, 0, 1, 1};
}

void OffscreenBuffer::Render(const engine::Camera& source) {
  if (!cam_ || !buffer_) return;
  cam_->CopyLens(source);
  cam_->viewport = source.viewport;
  cam_->transform().SetPosition(source.transform().position());
  cam_->transform().SetRotation(source.transform().rotation());
  // Comes after the copying, so that this buffer's own settings win and changed fields count at
  // once. Without useCameraPixelRect it also replaces the viewport taken from the source by the
  // full one.
  ApplyCameraProperties();
  cam_->Render();
}
