/*
 * Collects the materials of the renderers below a target object and gives them the render queue of
 * this widget's draw call. OnStart registers with the panel's customDepth and takes over the
 * target; later updates register again, and UpdataRenderQueue passes the current queue on to the
 * materials.
 */
#include "ui/widgets/ui_custom_material.h"

#include "engine/graphics/renderer.h"
#include "engine/scene/layer.h"
#include "engine/scene/named_layer.h"
#include "engine/ui/draw_call.h"
#include "engine/ui/panel.h"

int UICustomMaterial::layerNumber() const {
  return engine::NamedLayer(layer_, static_cast<int>(engine::Layer::UI));
}

void UICustomMaterial::SetCustomObject(engine::SceneObject* obj) {
  if (!obj) return;
  target_ = obj;
  SetLayer(obj->transform(), layerNumber());
  materials_.clear();
  for (engine::Renderer* renderer : obj->GetAllBelow<engine::Renderer>(true)) {
    // Draw calls belong to the UI itself, and their queues must not be overwritten here.
    if (dynamic_cast<engine::UI::DrawCall*>(renderer)) continue;
    for (std::size_t i = 0; i < renderer->sharedMaterials().size(); ++i) {
      engine::Material* const own = renderer->material(i);
      if (!own) continue;
      // The number runs on across all renderers: two with two materials each give endings 0 to 3.
      own->name = obj->name + std::to_string(materials_.size());
      materials_.emplace_back(own);
    }
  }
  MarkAsChanged();
}
void UICustomMaterial::SetLayer(const std::string& name) {
  if (name.empty() || name == layer_ || !target_) return;
  layer_ = name;
  SetLayer(target_->transform(), layerNumber());
}

void UICustomMaterial::UpdataMaterial() {
  if (!drawCall()) return;
  for (const engine::Ptr<engine::Material>& material : materials_) {
    if (material) material->queue = drawCall()->renderQueue();
  }
}

void UICustomMaterial::OnStart() {
  started_ = true;
  Register();
  SetCustomObject(target_ ? target_.get() : &object());
}
void UICustomMaterial::OnEnable() {
  Widget::OnEnable();
  // Before OnStart this is skipped, as OnStart registers by itself.
  if (started_) Register();
}
void UICustomMaterial::OnDisable() {
  if (panel()) panel()->customDepth.RemoveDepth(*this);
  Widget::OnDisable();
}
void UICustomMaterial::Register() {
  if (panel()) panel()->customDepth.RegisterDepth(*this, *this);
}
