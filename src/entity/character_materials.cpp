#include "entity/character_materials.h"

#include "common/global_define.h"
#include "entity/fight_object_behaviour.h"
#include "render/effects/material_fade.h"

namespace Game::Logic::Entity {

using engine::Material;
using engine::Renderer;

CharacterMaterials::CharacterMaterials(FightObjectBehaviour& model) : model_(&model) {}
CharacterMaterials::~CharacterMaterials() = default;

std::vector<Renderer*> CharacterMaterials::Renderers() const {
  std::vector<Renderer*> renderers;
  for (int i = 0; model_ && i < model_->GetRenderNodeCount(); ++i) {
    if (Renderer* const renderer = model_->GetRenderNodeByIndex(i)->nodeRenderer.get()) renderers.push_back(renderer);
  }
  return renderers;
}

void CharacterMaterials::Switch(engine::Shader& shader, float alpha) {
  if (switched_.empty()) {
    for (Renderer* const renderer : Renderers()) {
      Switched& node = switched_.emplace_back(Switched{renderer, renderer->sharedMaterials(), {}});
      for (const auto& each : node.saved) {
        node.copies.push_back(each ? std::make_unique<Material>(*each) : std::make_unique<Material>());
      }
    }
  }
  isSwitched_ = true;
  const engine::ShaderName color(Common::GlobalDefine::COLOR_SHADER);
  for (const Switched& node : switched_) {
    Materials shown;
    for (const auto& copy : node.copies) {
      copy->shader = &shader;
      engine::Vector4 tint = copy->Find(color) ? copy->Get<engine::Vector4>(color) : engine::Vector4{1, 1, 1, 1};
      tint.w = alpha;
      copy->Set(color, tint);
      shown.emplace_back(copy.get());
    }
    if (node.renderer) node.renderer->SetSharedMaterials(std::move(shown));
  }
}
void CharacterMaterials::Restore() {
  if (!std::exchange(isSwitched_, false)) return;
  for (const Switched& node : switched_) {
    if (node.renderer) node.renderer->SetSharedMaterials(node.saved);
  }
}

void CharacterMaterials::Change(const std::string& name, Material* material) {
  if (changed_.empty()) {
    for (Renderer* const renderer : Renderers()) changed_.push_back({renderer, renderer->sharedMaterial()});
  }
  const RenderNode* const node = model_ ? model_->GetRenderNodeByName(name) : nullptr;
  if (node && node->nodeRenderer) node->nodeRenderer->SetSharedMaterial(material);
}
void CharacterMaterials::Revert() {
  for (const Changed& node : changed_) {
    if (node.renderer) node.renderer->SetSharedMaterial(node.original.get());
  }
}

void CharacterMaterials::Fade(MaterialFadeData& data, bool restore) {
  const std::vector<Renderer*> renderers = Renderers();
  if (fades_.empty()) {
    for (Renderer* const renderer : renderers) fades_.emplace_back(&renderer->object().GetOrAdd<AddMaterialFade>());
  }
  for (std::size_t i = 0; i < renderers.size() && i < fades_.size(); ++i) {
    if (!fades_[i]) continue;
    if (restore) fades_[i]->Restore();
    fades_[i]->StartFade(renderers[i], &data);
  }
}
void CharacterMaterials::EndFade() {
  for (const auto& fade : fades_) {
    if (fade) fade->Restore();
  }
}

}  // namespace Game::Logic::Entity
