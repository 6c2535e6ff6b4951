#pragma once

#include <string>
#include <vector>

#include "engine/graphics/shader.h"
#include "engine/scene/scene_object.h"

/// Brings the fine relief of a scene's surfaces once the device is to show it.
class TextureLoader final : public engine::Component {
 public:
  /// The pictures that a material lacks, and under which names it wants them.
  struct TextureNormalInfo {
    engine::Ptr<engine::Material> mat;
    std::vector<std::string> normalPathList, nameInShaderList;

    static void Fields(auto& self, auto&& field) {
      field("mat", self.mat);
      field("normalPathList", self.normalPathList);
      field("nameInShaderList", self.nameInShaderList);
    }
  };
  static constexpr const char* NORMAL_MAP_TOGGLE_KEY = "_EnableNormalMap";

  std::vector<TextureNormalInfo> normalInfoList;

  /// Returns false when it is there already.
  static bool AddLoader(TextureLoader& loader);
  static void RemoveLoader(TextureLoader& loader);
  static void RestoreTextureNormal();
  void RestoreNormal();

  void OnStart() override;
  void OnDestroy() override { RemoveLoader(*this); }

  static void Fields(auto& self, auto&& field) { field("normalInfoList", self.normalInfoList); }

 private:
  static inline std::vector<engine::Ptr<TextureLoader>> all_;
};
