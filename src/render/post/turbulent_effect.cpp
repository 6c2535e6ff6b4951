/*
 * Learns from the renderer's draw event which cameras see it and hooks one Copier into each, to
 * run after the opaque objects. The copy is handed over as a global shader texture, so it is the
 * one of the camera that copied last.
 */
#include "render/post/turbulent_effect.h"

#include "engine/graphics/gpu.h"

using engine::Camera;

void TurbulentEffect::OnEnable() {
  if (auto* const renderer = object().Get<engine::Renderer>()) {
    renderer->willDraw.Add(engine::Bind<&TurbulentEffect::OnWillRenderObject>(this));
  }
}
void TurbulentEffect::OnDisable() {
  if (auto* const renderer = object().Get<engine::Renderer>()) {
    renderer->willDraw.Remove(engine::Bind<&TurbulentEffect::OnWillRenderObject>(this));
  }
  cameras_.clear();  // their cameras forget them
}

void TurbulentEffect::OnWillRenderObject(Camera& camera) {
  // A new camera could get the address of a destroyed one and would then pass for hooked already.
  std::erase_if(cameras_, [](const auto& each) { return !each.second.camera; });
  const auto [place, added] = cameras_.try_emplace(&camera);
  if (!added) return;
  place->second.camera = &camera;
  // The binding keeps the address of the entry, which a std::map leaves in place while others come
  // and go.
  camera.afterOpaque.Add(engine::Bind<&Copier::Copy>(&place->second));
}

void TurbulentEffect::Copier::Copy(Camera& drawing) {
  const engine::Texture& drawn = drawing.picture();
  picture = nullptr;  // back to the pool, or there would be two
  picture = engine::Texture::Borrow(drawn.width(), drawn.height(), drawn.format());
  engine::Gpu::Copy(&drawn, *picture);
  engine::Shader::globals.Set("_BeforeFrameRT", picture.get());
}
