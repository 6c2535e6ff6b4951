/*
 * Fits part data onto renderers and bind nodes that the model already has. AssembleAvatarPart
 * looks up a renderer by name for each mesh, gives it materials, bones and mesh, and hangs effects
 * on bind nodes; the returned instance records what was used. DisassembleAvatarPart takes that
 * record to empty the renderers and destroy the attached objects. Common templates are separate:
 * they are cloned and bound one at a time.
 */
#include "entity/view/skinned_model_generator.h"

#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "common/settings/layer_define.h"
#include "engine/scene/scene.h"
#include "entity/fight_object_behaviour.h"
#include "render/effects/particle_manager.h"
#include "resources/assets/asset_manager.h"

namespace {

using namespace Game::Common;
using engine::SkinnedRenderer;
using engine::Transform;

/// Where the part's effect belongs; null when it cannot be had or the model has no place for it.
ParticleInstance* AttachEffect(const AvatarPartCommonTemplateData& data, FightObjectBehaviour& model) {
  // An empty path means that the part has no effect, so nothing is requested.
  if (data.templatePath.empty()) return nullptr;
  auto& particles = ParticleManager::GetInstance();
  ParticleInstance* const effect =
      particles.GetParticleInstance(data.templatePath, EParticleType::Player, LayerDefine::FightEffect);
  if (!effect) return nullptr;
  effect->SetDuration(GlobalDefine::MAX_TIME);
  const BindNode* const node = model.GetBindNodeByName(data.bindNodeName);
  if (!node || !node->transform) {
    // The effect was already taken from the manager, so it goes back to the cache when there is
    // nowhere to hang it.
    particles.AddToCache(effect);
    return nullptr;
  }
  effect->object().layer = LayerDefine::EffectLayer;
  // Kept inactive while it is moved, so it starts at the node and not where it was before.
  // Position, rotation and scale are reset after parenting because they are relative to the node.
  effect->object().SetActive(false);
  effect->transform().SetParent(node->transform.get(), false);
  effect->transform().localPosition = {};
  effect->transform().localRotation = {};
  effect->transform().localScale = engine::kOne;
  effect->object().SetActive(true);
  return effect;
}

}  // namespace

std::unique_ptr<AvatarPartInstance> SkinnedModelGenerator::AssembleAvatarPart(const AvatarPartData* avatarPartData,
                                                                              FightObjectBehaviour& foBehaviour,
                                                                              int layer, bool isAvatar) {
  if (!avatarPartData) return nullptr;
  auto instance = std::make_unique<AvatarPartInstance>();
  for (const auto& mesh : avatarPartData->skinnedMeshList) {
    SkinnedRenderer* const renderer = AssembleSkinnedMesh(mesh.get(), foBehaviour);
    if (renderer) renderer->object().layer = layer;
    // A mesh without a matching renderer leaves an empty entry, so this list keeps the order and
    // length of skinnedMeshList.
    instance->skinnedMeshRenderList.emplace_back(renderer);
  }
  // Sized even for avatars, whose entries all stay null. Each index matches the one in effectList.
  instance->effectTemplateObjList.resize(avatarPartData->effectList.size());
  for (std::size_t i = 0; !isAvatar && i < avatarPartData->effectList.size(); ++i) {
    instance->effectTemplateObjList[i] = AttachEffect(avatarPartData->effectList[i], foBehaviour);
  }
  return instance;
}
void SkinnedModelGenerator::DisassembleAvatarPart(const AvatarPartInstance& instance) {
  // Empty entries are normal here, as assembly keeps a place for whatever the model lacked.
  for (const auto& renderer : instance.skinnedMeshRenderList) {
    if (renderer) DisassembleSkinnedMesh(*renderer);
  }
  for (const auto& object : instance.commonTemplateObjList) {
    if (object) DisassembleCommonTemplate(*object);
  }
  for (const auto& effect : instance.effectTemplateObjList) {
    if (effect) effect->Destroy();
  }
}

SkinnedRenderer* SkinnedModelGenerator::AssembleSkinnedMesh(const AvatarPartSkinnedMeshData* skData,
                                                            FightObjectBehaviour& foBehaviour) {
  // No renderer is created: the part borrows the one on the named render node. Missing data, an
  // unknown node or a renderer that is not skinned all end in null, before anything is changed.
  const RenderNode* const node = skData ? foBehaviour.GetRenderNodeByName(skData->bindNodeName) : nullptr;
  auto* const renderer = node ? dynamic_cast<SkinnedRenderer*>(node->nodeRenderer.get()) : nullptr;
  if (!renderer) return nullptr;
  renderer->SetSharedMaterials(skData->materials);
  renderer->SetBones(FilterBonesForSkinnedMeshData(foBehaviour, skData->boneNames));
  renderer->rootBone = foBehaviour.GetBoneTransformByName(skData->rootBoneName);
  renderer->SetSharedMesh(skData->mesh.get());
  renderer->SetEnabled(true);
  return renderer;
}
// The renderer belongs to the model and outlives the part, so it is emptied and disabled but not
// destroyed.
void SkinnedModelGenerator::DisassembleSkinnedMesh(SkinnedRenderer& render) {
  render.SetSharedMaterials({});
  render.SetSharedMesh(nullptr);
  render.bones.clear();
  render.rootBone = nullptr;
  render.SetEnabled(false);
}

std::vector<engine::Ptr<Transform>> SkinnedModelGenerator::FilterBonesForSkinnedMeshData(
    const FightObjectBehaviour& foBehaviour, const std::vector<std::string>& boneNames) {
  std::vector<engine::Ptr<Transform>> bones;
  for (const std::string& name : boneNames) {
    // The empty entry is needed: a skinned mesh refers to bones by index, and leaving one out
    // would shift all that follow. If the second of three is lacking, the third must still be at
    // index 2.
    bones.emplace_back(foBehaviour.GetBoneTransformByName(name));
    if (bones.back()) continue;
    GameDebugLog::LogWarning(
        foBehaviour.object().name +
        " SkinnedModelGenerator::FilterBonesForSkinnedMeshData->bone can't found.boneName = " + name);
  }
  return bones;
}

engine::SceneObject* SkinnedModelGenerator::AssembleCommonTemplate(const std::string& filePath,
                                                                   const std::string& bindNodeName,
                                                                   FightObjectBehaviour& foBehaviour) {
  // The node is looked up first, so that no asset is loaded for a model that has no place for it.
  const auto* const asset = foBehaviour.GetBindNodeByName(bindNodeName)
                                ? AssetManager::GetInstance().Load<engine::SceneObject>(filePath)
                                : nullptr;
  if (!asset) return nullptr;
  engine::SceneObject& made = engine::Scene::Clone(*asset);
  BindCommonTemplate(made.transform(), bindNodeName, foBehaviour);
  return &made;
}
BindNode* SkinnedModelGenerator::BindCommonTemplate(Transform& objTrans, const std::string& bindNodeName,
                                                    FightObjectBehaviour& foBehaviour) {
  BindNode* const node = foBehaviour.GetBindNodeByName(bindNodeName);
  if (!node || !node->transform) return nullptr;
  // Parented first, since the node's offsets are local to it. The object's scale is left alone.
  objTrans.SetParent(node->transform.get(), false);
  objTrans.localPosition = node->localPositionOffset;
  objTrans.SetLocalEulerAngles(node->localRotationOffset);
  return node;
}
