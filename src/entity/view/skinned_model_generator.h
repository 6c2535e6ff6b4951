#pragma once

#include <memory>

#include "entity/view/avatar_part.h"

class FightObjectBehaviour;
struct BindNode;

/// Dresses models from interchangeable parts, and undresses them. What a model lacks is left out.
class SkinnedModelGenerator {
 public:
  using Transform = engine::Transform;

  /// Null without a part. Avatars in the interface carry no effects.
  static std::unique_ptr<AvatarPartInstance> AssembleAvatarPart(const AvatarPartData* avatarPartData,
                                                                FightObjectBehaviour& foBehaviour, int layer,
                                                                bool isAvatar);
  static void DisassembleAvatarPart(const AvatarPartInstance& instance);

  /// The renderer that shows the mesh now, or null.
  static engine::SkinnedRenderer* AssembleSkinnedMesh(const AvatarPartSkinnedMeshData* skData,
                                                      FightObjectBehaviour& foBehaviour);
  /// Leaves it ready for another part.
  static void DisassembleSkinnedMesh(engine::SkinnedRenderer& render);
  /// Returns the bones in the order of the names; one that the model lacks is logged and stays empty.
  static std::vector<engine::Ptr<Transform>> FilterBonesForSkinnedMeshData(const FightObjectBehaviour& foBehaviour,
                                                                           const std::vector<std::string>& boneNames);

  /// Hangs a new object of that asset on a bind node. Null when there is no such asset or node.
  static engine::SceneObject* AssembleCommonTemplate(const std::string& filePath, const std::string& bindNodeName,
                                                     FightObjectBehaviour& foBehaviour);
  static void DisassembleCommonTemplate(engine::SceneObject& obj) { obj.Destroy(); }
  /// The node, or null when the model has none of that name; nothing moves then.
  static BindNode* BindCommonTemplate(Transform& objTrans, const std::string& bindNodeName,
                                      FightObjectBehaviour& foBehaviour);
};
