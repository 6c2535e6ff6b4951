/*
 * Hooks into the camera on the same object: a render call may run before the camera draws, and a
 * rectangle is drawn onto its picture afterwards. The hooks are added on enable and removed on
 * disable. The four sides are kept in shares of the view and, with sizeToBounds, computed anew
 * from the box in the world before each drawing.
 */
#include "render/post/screen_space_quad.h"

#include <algorithm>
#include <limits>

#include "common/log/game_debug_log.h"
#include "engine/graphics/gpu.h"
#include "engine/scene/scene_object.h"

void ScreenSpaceQuad::OnCreate() {
  cam_ = object().Get<engine::Camera>();
  if (cam_) return;
  SetEnabled(false);
  Game::Common::GameDebugLog::LogError("Component '" + object().name + "' requires a Camera Component to be attached.");
}
void ScreenSpaceQuad::OnEnable() {
  // Without a camera enabling is taken back at once, so no hook is added and OnDisable has none to
  // remove.
  if (!cam_) return SetEnabled(false);
  cam_->beforeRender.Add(engine::Bind<&ScreenSpaceQuad::BeforeRender>(this));
  cam_->afterRender.Add(engine::Bind<&ScreenSpaceQuad::AfterRender>(this));
}
void ScreenSpaceQuad::OnDisable() {
  if (!cam_) return;
  cam_->beforeRender.Remove(engine::Bind<&ScreenSpaceQuad::BeforeRender>(this));
  cam_->afterRender.Remove(engine::Bind<&ScreenSpaceQuad::AfterRender>(this));
}

/// Each side reaches as far as those corners of the box that lie on it.
void ScreenSpaceQuad::UpdateBoundsVertices() {
  constexpr float kFar = std::numeric_limits<float>::infinity();
  left_ = bottom_ = kFar;
  right_ = top_ = -kFar;
  for (int corner = 0; corner < 8; ++corner) {
    // The bits choose the side on x, y and z: corner 5 is right, bottom and back.
    const bool right = corner & 1, top = corner & 2, back = corner & 4;
    const engine::Vector3 min = targetBounds.min(), max = targetBounds.max();
    const engine::Vector3 seen =
        cam_->WorldToViewport({right ? max.x : min.x, top ? max.y : min.y, back ? max.z : min.z});
    right ? right_ = std::max(right_, seen.x) : left_ = std::min(left_, seen.x);
    top ? top_ = std::max(top_, seen.y) : bottom_ = std::min(bottom_, seen.y);
  }
}

void ScreenSpaceQuad::RenderQuad(engine::Texture& target) {
  if (!material || !material->shader) return;
  if (sizeToBounds) UpdateBoundsVertices();
  engine::Mesh quad;
  // Shares from 0 to 1 become clip coordinates from -1 to 1: left 0.25 and right 0.75 give a start
  // of -0.5 and a width of 1.
  quad.Change().AddQuad({2 * left_ - 1, 2 * bottom_ - 1, 2 * (right_ - left_), 2 * (top_ - bottom_)});
  for (engine::Vertex& corner : quad.Change().vertices) corner.point.z = depth;
  engine::Drawing drawing(target);
  drawing.Add({&quad, material.get(), material->shader.get()});
  engine::Gpu::Play(drawing);
}
