/*
 * Clears a texture by letting a hidden camera render into it. The camera is made on first use and
 * then serves each call, which sets what to clear, the colour and the target anew.
 */
#include "render/post/clear_background.h"

#include "engine/scene/scene.h"

using engine::Camera;

void ClearBackground::createBackClearCamera() {
  if (cameraBackClear_) return;
  engine::SceneObject& object = engine::Scene::Create("Background Clear Camera");
  cameraBackClear_ = &object.Add<Camera>();
  // Disabled, it draws only when clear() calls Render, and with an empty mask it draws no objects.
  cameraBackClear_->SetEnabled(false);
  cameraBackClear_->cullingMask = 0;
}
void ClearBackground::destroy() {
  if (cameraBackClear_) cameraBackClear_->object().DestroyNow();
}

void ClearBackground::clear(engine::Texture& rt, bool depth, bool color, engine::Color backColor) {
  createBackClearCamera();
  cameraBackClear_->clear = color ? Camera::Clear::Color : depth ? Camera::Clear::Depth : Camera::Clear::Nothing;
  cameraBackClear_->background = backColor;
  cameraBackClear_->target = &rt;
  cameraBackClear_->Render();
}
