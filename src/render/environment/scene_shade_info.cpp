/*
 * While enabled, listens to its renderer's draw event and puts the day and night lightmaps of that
 * renderer's index into the shared material. Renderers with other indices may share the material,
 * so this is repeated at the event.
 */
#include "render/environment/scene_shade_info.h"

void SceneShadeInfo::OnEnable() {
  render_ = object().Get<engine::Renderer>();
  if (!render_) return;
  lightMapIndex = render_->lightmapIndex;
  render_->willDraw.Add(engine::Bind<&SceneShadeInfo::OnWillRenderObject>(this));
}
void SceneShadeInfo::OnDisable() {
  if (render_) render_->willDraw.Remove(engine::Bind<&SceneShadeInfo::OnWillRenderObject>(this));
}

void SceneShadeInfo::OnWillRenderObject(engine::Camera&) {
  // An index of -1 becomes a huge unsigned number, which the size checks below reject.
  const auto index = static_cast<std::size_t>(render_->lightmapIndex);
  engine::Material* const material = render_->sharedMaterial();
  if (!system_ || !material || index >= system_->_dayLightmapTex.size() || index >= system_->_nightLightmapTex.size()) {
    return;
  }
  material->Set("_LightMapTexDay", system_->_dayLightmapTex[index].get());
  material->Set("_LightMapTexNight", system_->_nightLightmapTex[index].get());
}
