#pragma once

#include <string>

#include "engine/delegate.h"
#include "engine/graphics/shader.h"
#include "engine/scene/component.h"

namespace engine::UI {
class TextureWidget;
}

namespace Game::Common {

enum class EResourceType : int;

/// Shows what it loads by name and kind of resource in the texture widget beside it: a texture or a material.
template <class Asset>
class UISpecify : public engine::Component {
 public:
  engine::Ptr<engine::UI::TextureWidget> m_Texture;
  bool ShouldMakePixelPerfect = false;
  engine::Delegate<Asset*> OnLoaded;

  void Load(const std::string& path, EResourceType type);
  /// Gives up what it loads.
  void Destory();

  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("m_Texture", self.m_Texture);
    field("m_shouldMakePixelPerfect", self.ShouldMakePixelPerfect);
  }

 private:
  void OnComplete(Asset* asset);

  std::string path_;
  int type_ = -1;
};

class UITextureSpecify final : public UISpecify<engine::Texture> {
 public:
  void LoadImage(const std::string& path, EResourceType type) { Load(path, type); }
};
class UITextureMaterialSpecify final : public UISpecify<engine::Material> {
 public:
  void LoadMaterial(const std::string& path, EResourceType type) { Load(path, type); }
};

}  // namespace Game::Common
