/*
 * Runs one timed or lasting effect on the first materials of an actor's renderers.
 * ExecuteMaterialByOpt admits an operation by rank, records the renderers' state in originals_
 * before the first effect and starts the change; OnUpdate then counts down and ExecuteDissolve
 * turns the time left into shader values or an end. Effects work on private copies, so ending one
 * puts the copy or its shader back, while Clear returns the recorded lists. Clear has to run
 * before the recorded renderers are given up, as nothing else empties originals_.
 */
#include "entity/view/material_control.h"

#include "common/settings/global_define.h"
#include "core/utf8.h"
#include "engine/clock.h"
#include "entity/fight_object_behaviour.h"
#include "resources/assets/asset_manager.h"
#include "resources/assets/loader_path_manager.h"
#include "resources/assets/material_load_manager.h"
#include "resources/downloads/down_utils.h"

namespace Game::Logic::Entity {
namespace {

using Common::AssetManager;
using engine::Material;
using engine::Renderer;
using engine::Shader;
using Loader::MaterialLoadManager;

const engine::ShaderName kAmount("_Amount"), kDissolveColor("_DissolveColor"), kHighlight("_RIM_HIGHLIGHT"),
    kPicture("_MainTex");

// Looked up once and kept for all models; while the search finds nothing, the next call tries
// again.
Shader* GetDissolveShader() {
  static engine::Ptr<Shader> shader;
  if (!shader) shader = Shader::Find("Kestrim/Effect/Character/Dissolve");
  return shader.get();
}

bool IsDissolve(EMaterialOperationType opt) {
  return opt == EMaterialOperationType::DISSOLVE_BIRTH || opt == EMaterialOperationType::DISSOLVE_DEAD;
}

}  // namespace

bool MaterialControl::IsValid() const {
  const FightObjectBehaviour* const model = m_ActorInstance ? m_ActorInstance->fightObjectBehaviour() : nullptr;
  return model && m_ActorInstance->isVisible() && model->GetRenderNodeCount() > 0;
}

template <class Call>
void MaterialControl::ForEachMaterial(Call&& call) const {
  // A renderer that still shows our copy is changed through that copy. One that shows something
  // else, such as a replacement, is asked for its own material(). Renderers that are gone are
  // skipped.
  for (const Original& node : originals_) {
    if (!node.renderer) continue;
    const bool isOwn = node.renderer->sharedMaterial() == node.own.get();
    if (Material* const material = isOwn ? node.own.get() : node.renderer->material()) call(*material, node);
  }
}

// Needs a valid actor, which the caller has checked with IsValid. Renderers without a first
// material are not recorded, so no effect reaches them.
void MaterialControl::ChangeOriginalData() {
  FightObjectBehaviour& model = *m_ActorInstance->fightObjectBehaviour();
  for (const RenderNode& node : model.renderNodeArray) {
    Renderer* const renderer = node.nodeRenderer.get();
    const Material* const material = renderer ? renderer->drawnMaterial(0) : nullptr;
    if (!material) continue;
    originals_.push_back(
        {renderer, renderer->sharedMaterials(), std::make_unique<Material>(*material), material->shader});
    // The shared list was stored above, before this line overwrites it. The copy sits behind a
    // unique_ptr, so its address holds when originals_ grows.
    renderer->SetSharedMaterial(originals_.back().own.get());
  }
}

bool MaterialControl::ExecuteMaterialByOpt(Operation opt, float time, const std::string& matName, float delay,
                                           bool isForce) {
  // The enum's numbers are the ranks: while DISSOLVE_BIRTH (4) runs, REPLACE (2) is refused and
  // DISSOLVE_DEAD (5) goes ahead.
  const bool isRefused = operation_ == opt ? !isForce : operation_ > opt;
  if (isRefused || !IsValid()) return false;
  if (originals_.empty()) ChangeOriginalData();
  // Stays above zero, because OnUpdate divides by duration_.
  left_ = duration_ = time > 0 ? time : 1;
  delay_ = delay;
  // Switched off before the next operation can put other materials on the renderers, where the
  // keyword would no longer be reached.
  if (operation_ == Operation::HIGHLIGHT) EnableHighlight(false);
  SetMaterialOpt(opt);
  switch (opt) {
    case Operation::HIGHLIGHT:
      EnableHighlight(true);
      break;
    case Operation::REPLACE:
      Replace(matName);
      break;
    // operation_ is already RECOVERY here, so setting NONE makes SetMaterialOpt see it as the
    // ended one and put the copies back. The load goes first, lest a late material cover them
    // again.
    case Operation::RECOVERY:
      RemoveMaterialLoad();
      SetMaterialOpt(Operation::NONE);
      break;
    case Operation::DISSOLVE_BIRTH:
      StartDissolve(1);
      break;
    case Operation::DISSOLVE_DEAD:
      StartDissolve(0);
      break;
    case Operation::REPLACE_TEX:
      ReplaceTexture(matName);
      break;
    default:
      break;
  }
  return true;
}

void MaterialControl::SetMaterialOpt(Operation opt) {
  // Only a change to NONE undoes anything. When one effect takes over from another, the new one
  // sets what it needs itself.
  const Operation ended = std::exchange(operation_, opt);
  if (opt != Operation::NONE || !IsValid()) return;
  if (IsDissolve(ended)) RecoveryShader();
  if (ended == Operation::RECOVERY) RecoveryMaterial();
}

// --- Over time ------------------------------------------------------------------------------------------------

void MaterialControl::OnUpdate() {
  const float seconds = engine::Clock::delta();
  if (operation_ == Operation::NONE || seconds <= 0) return;  // nothing dissolves while the fight stands still
  // The delay holds back the countdown alone; the first look was set when the operation began.
  // With a delay of 0.1 and frames of 0.04 seconds, the third frame is the first to count.
  delay_ -= seconds;
  if (delay_ > 0) return;
  left_ -= seconds;
  ExecuteDissolve(left_ / duration_);
}

void MaterialControl::ExecuteDissolve(float left) {
  const bool isDeath = operation_ == Operation::DISSOLVE_DEAD;
  // Birth runs from 1 down to 0, death from 0 up to 1. Half a second into a fade of 2 seconds,
  // left is 0.75: birth sets 0.75, death 0.25.
  const float amount = isDeath ? 1 - left : left;
  if (IsDissolve(operation_)) {
    ForEachMaterial([&](Material& material, const Original&) { material.Set(kAmount, amount); });
    if (amount < 0) RecoveryMaterial();
  } else if (operation_ == Operation::HIGHLIGHT && amount <= 0) {
    EnableHighlight(false);
  }
  // Death has a growing amount and so does not end here: the body stays dissolved. REPLACE has no
  // time limit either and lasts until another operation or Clear.
  if (amount <= 0 && operation_ != Operation::REPLACE) ClearData();
}

void MaterialControl::StartDissolve(float amount) const {
  ForEachMaterial([&](Material& material, const Original&) {
    material.shader = GetDissolveShader();
    material.Set(kDissolveColor, Common::GlobalDefine::DissolveColor);
    material.Set(kAmount, amount);
  });
}
void MaterialControl::EnableHighlight(bool on) const {
  if (!IsValid()) return;
  ForEachMaterial([&](Material& material, const Original&) { material.Enable(kHighlight, on); });
}

// --- Other materials and textures -----------------------------------------------------------------------------

void MaterialControl::Replace(const std::string& matName) {
  if (matName.empty()) return;
  materialName_ = matName;
  replacement_ = MaterialLoadManager::GetInstance().GetMaterial(matName);
  if (replacement_) return ShowReplacement();
  materialPath_ = Common::LoaderPathManager::GetAssetPath(matName, Common::EResourceType::Material);
  AssetManager::GetInstance().LoadAsync(materialPath_, engine::Bind<&MaterialControl::LoadComplete>(this));
}
void MaterialControl::LoadComplete(const std::string& assetName, engine::Object* asset) {
  auto* const material = dynamic_cast<Material*>(asset);
  // A later Replace may have changed the path meanwhile. A material that is no longer wanted, or
  // finds no visible model, goes back to the manager instead of onto the renderers.
  const bool isWanted = assetName == materialPath_;
  if (isWanted) materialPath_.clear();
  if (isWanted && IsValid()) {
    replacement_ = material;
    ShowReplacement();
  } else if (material) {
    MaterialLoadManager::GetInstance().Recycle(assetName, material);  // materials are named by their paths
  }
}
void MaterialControl::ShowReplacement() const {
  if (!replacement_) return;
  for (const Original& node : originals_) {
    if (node.renderer) node.renderer->SetSharedMaterial(replacement_.get());
  }
}
void MaterialControl::RemoveMaterialLoad() {
  // A path is set only while a load is awaited, so this withdraws just that callback. The name
  // must still be there for Recycle, hence the clearing comes last.
  if (!materialPath_.empty()) {
    AssetManager::GetInstance().RemoveCallback(materialPath_, engine::Bind<&MaterialControl::LoadComplete>(this));
  }
  if (replacement_) MaterialLoadManager::GetInstance().Recycle(materialName_, replacement_.get());
  materialPath_.clear();
  materialName_.clear();
  replacement_ = nullptr;
}

void MaterialControl::ReplaceTexture(const std::string& path) {
  // The lower-case name serves the check only; loading uses the path as given. A packed texture is
  // applied within this call, and if that load yields nothing the asynchronous one is tried.
  if (Common::DownUtils::CheckIsInPack(core::LowerCase(path))) {
    if (engine::Object* const texture = AssetManager::GetInstance().Load(path)) {
      return LoadTextureComplete(path, texture);
    }
  }
  AssetManager::GetInstance().LoadAsync(path, engine::Bind<&MaterialControl::LoadTextureComplete>(this));
}
void MaterialControl::LoadTextureComplete(const std::string&, engine::Object* asset) {
  const auto* const texture = dynamic_cast<const engine::Texture*>(asset);
  ForEachMaterial([&](Material& material, const Original&) { material.Set(kPicture, texture); });
}

// --- As it was ------------------------------------------------------------------------------------------------

void MaterialControl::RecoveryMaterial() const {
  // Puts back the private copies, not the shared originals, so that later effects still have
  // something of their own to change.
  for (const Original& node : originals_) {
    if (node.renderer) node.renderer->SetSharedMaterial(node.own.get());
  }
}
void MaterialControl::RecoveryShader() const {
  ForEachMaterial([](Material& material, const Original& node) { material.shader = node.shader; });
}

void MaterialControl::ClearData() {
  SetMaterialOpt(Operation::NONE);
  left_ = duration_ = delay_ = 0;
  materialPath_.clear();
  materialName_.clear();
  replacement_ = nullptr;
}

void MaterialControl::Clear() {
  RemoveMaterialLoad();
  // Set directly so that ClearData finds nothing to undo; the recorded lists below replace
  // whatever is shown. The copies are destroyed only after the renderers have let go of them.
  operation_ = Operation::NONE;
  ClearData();
  for (const Original& node : originals_) {
    if (node.renderer) node.renderer->SetSharedMaterials(node.materials);
  }
  originals_.clear();
}
void MaterialControl::OnRelease() {
  Clear();
  m_ActorInstance = nullptr;
}

}  // namespace Game::Logic::Entity
