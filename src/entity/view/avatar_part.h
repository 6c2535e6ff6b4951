#pragma once

#include <string>
#include <vector>

#include "engine/graphics/skinned_renderer.h"

namespace Game::Common {
class ParticleInstance;
}

/// An object or an effect that belongs to a part, and the bind node that it hangs on.
struct AvatarPartCommonTemplateData {
  std::string templatePath, bindNodeName;

  static void Fields(auto& self, auto&& field) {
    field("templatePath", self.templatePath);
    field("bindNodeName", self.bindNodeName);
  }
};

/// A mesh for a renderer that the model has.
class AvatarPartSkinnedMeshData final : public engine::Object {
 public:
  std::vector<engine::Ptr<engine::Material>> materials;
  engine::Ptr<engine::Mesh> mesh;
  std::vector<std::string> boneNames;  // as the mesh's weights number them
  std::string rootBoneName;
  std::string bindNodeName;  // the renderer's render node

  static void Fields(auto& self, auto&& field) {
    field("materials", self.materials);
    field("mesh", self.mesh);
    field("boneNames", self.boneNames);
    field("rootBoneName", self.rootBoneName);
    field("bindNodeName", self.bindNodeName);
  }
};

/// Something to wear.
class AvatarPartData final : public engine::Object {
 public:
  std::vector<engine::Ptr<AvatarPartSkinnedMeshData>> skinnedMeshList;
  std::vector<AvatarPartCommonTemplateData> commonTemplateList, effectList;

  static void Fields(auto& self, auto&& field) {
    field("skinnedMeshList", self.skinnedMeshList);
    field("commonTemplateList", self.commonTemplateList);
    field("effectList", self.effectList);
  }
};

/// What of a part was put on. Places of what was not stay empty.
struct AvatarPartInstance {
  std::vector<engine::Ptr<engine::SkinnedRenderer>> skinnedMeshRenderList;
  std::vector<engine::Ptr<engine::SceneObject>> commonTemplateObjList;
  std::vector<engine::Ptr<Game::Common::ParticleInstance>> effectTemplateObjList;
};
