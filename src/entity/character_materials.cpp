/*
 * Layers temporary materials over those of a character's model and can take each layer off again.
 * FindModel records the model's own materials in nodes_ before the first change; Switch and Change
 * then only alter what is noted there, and Show builds the result anew and hands it to the
 * renderers. Because nothing is undone step by step, Restore and Revert may come in either order.
 * Fades run beside this, through a component on each renderer's object.
 */
#include "entity/character_materials.h"

#include "common/settings/global_define.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/fight_object_behaviour.h"
#include "render/effects/material_fade.h"
#include "resources/assets/asset_manager.h"

namespace Game::Logic::Entity {

using engine::Material;
using engine::Renderer;

CharacterMaterials::CharacterMaterials(CharacterEntity& character) : character_(character) {}
CharacterMaterials::~CharacterMaterials() = default;

bool CharacterMaterials::FindModel() {
  const ActorInstance* const actor = character_.actorInstance();
  FightObjectBehaviour* const model = actor ? actor->fightObjectBehaviour() : nullptr;
  // The same model keeps its nodes. Reading them again would take materials put on by Show for the
  // model's own.
  if (!model || model == model_.get()) return model != nullptr;
  model_ = model;
  isSwitched_ = false;
  nodes_.clear();
  for (const RenderNode& node : model->renderNodeArray) {
    // Nodes without a renderer are left out, so positions in nodes_ may differ from those in
    // renderNodeArray.
    if (!node.nodeRenderer) continue;
    Node& own = nodes_.emplace_back();
    own.renderer = node.nodeRenderer;
    own.own = node.nodeRenderer->sharedMaterials();
  }
  return true;
}

void CharacterMaterials::Show() const {
  for (const Node& node : nodes_) {
    if (!node.renderer) continue;
    Materials shown = node.own;
    // SwitchNow fills copies up to the size of own before it sets isSwitched_, so the index is
    // valid here.
    for (std::size_t i = 0; isSwitched_ && i < shown.size(); ++i) shown[i] = node.copies[i].get();
    // The changed material wins over a switched one in the first slot. With own {A, B}, copies
    // {A2, B2} and changed M, this shows {M, B2}; after Revert {A2, B2}, after Restore instead {M,
    // B}.
    if (node.changed) {
      shown.resize(std::max<std::size_t>(shown.size(), 1));
      shown.front() = *node.changed;
    }
    node.renderer->SetSharedMaterials(std::move(shown));
  }
}

void CharacterMaterials::Clear() {
  // These three work on nodes_, so they come before it is emptied. Emptying it also destroys the
  // copies, which the renderers must no longer use by then.
  EndFade();
  Restore();
  Revert();
  model_ = nullptr;
  nodes_.clear();
}

// --- Another shader -------------------------------------------------------------------------------------------

void CharacterMaterials::Switch(const std::string& shaderPath, int alpha) {
  ActorInstance* const actor = character_.actorInstance();
  if (!actor) return;
  // A path that was already waiting means a callback is registered. Calls with "a" and then "b"
  // before the model loads leave one callback, which finds "b".
  const bool isWaiting = !std::exchange(waitingShader_, shaderPath).empty();
  alpha_ = alpha;
  if (FindModel()) return SwitchNow();
  if (isWaiting) return;
  actor->AddLoadedCallBack(ActorInstance::LoadedCallBack::While(&character_, [this](ActorInstance&) { SwitchNow(); }));
}

void CharacterMaterials::SwitchNow() {
  // Taking the path out ends the wait. If Restore has cleared it meanwhile, the callback finds it
  // empty and does nothing.
  const std::string path = std::exchange(waitingShader_, {});
  engine::Shader* const shader =
      path.empty() || !FindModel() ? nullptr : Common::AssetManager::GetInstance().LoadShader(path);
  if (!shader) return;
  const engine::ShaderName color(Common::GlobalDefine::COLOR_SHADER);
  for (Node& node : nodes_) {
    // Starts at the number of copies present, so a second switch reuses them. An empty slot gets a
    // blank material to keep the indices aligned with own.
    for (std::size_t i = node.copies.size(); i < node.own.size(); ++i) {
      node.copies.push_back(node.own[i] ? std::make_unique<Material>(*node.own[i]) : std::make_unique<Material>());
    }
    for (const auto& copy : node.copies) {
      copy->shader = shader;
      engine::Vector4 tint = copy->Find(color) ? copy->Get<engine::Vector4>(color) : engine::Vector4{1, 1, 1, 1};
      // Only the alpha is replaced: 51 becomes 0.2, and the colour keeps its other three parts.
      tint.w = static_cast<float>(alpha_) / 255;
      copy->Set(color, tint);
    }
  }
  isSwitched_ = true;
  Show();
}
void CharacterMaterials::Restore() {
  waitingShader_.clear();
  if (std::exchange(isSwitched_, false)) Show();
}

// --- Another material -----------------------------------------------------------------------------------------

void CharacterMaterials::Change(const std::string& name, Material* material) {
  const RenderNode* const changed = FindModel() ? model_->GetRenderNodeByName(name) : nullptr;
  if (!changed) return;
  // Matched by renderer, as the two lists need not line up.
  const auto node = std::ranges::find(nodes_, changed->nodeRenderer, &Node::renderer);
  if (node == nodes_.end()) return;
  node->changed = material;
  Show();
}
void CharacterMaterials::Revert() {
  bool wasChanged = false;
  // The |= does not short-circuit, so each node is reset even after the first hit.
  for (Node& node : nodes_) wasChanged |= std::exchange(node.changed, std::nullopt).has_value();
  if (wasChanged) Show();
}

// --- Something over all of it ---------------------------------------------------------------------------------

void CharacterMaterials::Fade(MaterialFadeData* data, bool restore) {
  if (!data || !FindModel()) return;
  for (Node& node : nodes_) {
    if (!node.renderer) continue;
    if (!node.fade) node.fade = &node.renderer->object().GetOrAdd<AddMaterialFade>();
    if (restore) node.fade->Restore();
    node.fade->StartFade(node.renderer.get(), data);
  }
}
void CharacterMaterials::EndFade() {
  for (const Node& node : nodes_) {
    if (node.fade) node.fade->Restore();
  }
}

}  // namespace Game::Logic::Entity
