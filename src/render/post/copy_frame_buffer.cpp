/*
 * Copies the camera's picture once per request: play() sets a flag, and the next picture takes it
 * back.
 */
#include "render/post/copy_frame_buffer.h"

#include "engine/graphics/gpu.h"

void CopyFrameBuffer::play() {
  pending_ = true;
  SetEnabled(true);
}
void CopyFrameBuffer::stop() {
  beforeRT_ = nullptr;
  SetEnabled(false);
}

void CopyFrameBuffer::OnRenderImage(Picture& picture) {
  if (!std::exchange(pending_, false)) return;
  beforeRT_ = Borrow(picture);
  engine::Gpu::Copy(picture.get(), *beforeRT_);
}
