#pragma once

#include <memory>
#include <string>

#include "engine/graphics/texture.h"
#include "engine/scene/component.h"

namespace engine::UI {
class TextureWidget;
}

namespace Game::Common {

class RenderTextureAtlas;

/// Shows an icon by its name in the texture widget beside it, from an atlas that many icons share. One that is still
/// being downloaded appears when it is there.
class UIRenderTextureAtlasIcon : public engine::Component {
 public:
  engine::Ptr<engine::Texture> mask;
  bool isInIconChildDir = false;  // the package may lack it

  /// Shows the icon of that name; none for an empty one.
  void SetIcon(const std::string& name);
  void SetDepth(int depth);
  void SetGrayColor(bool isGray);
  /// Takes a cell of the atlas and shows it.
  void SetRealIcon();
  void ReleaseIcon();
  const std::string& Group() const { return group_; }
  /// Moves the icon to an atlas of that group.
  void SetGroup(const std::string& group);
  engine::UI::TextureWidget* texture() const { return texture_.get(); }

  void OnCreate() override;
  void OnEnable() override { Request(); }
  void OnUpdate() override;
  void OnDisable() override { ReleaseIcon(); }
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("mGroup", self.group_);
    field("mIconName", self.iconName_);
    field("mask", self.mask);
    field("isInIconChildDir", self.isInIconChildDir);
    field("mUITexture", self.texture_);
  }

 private:
  void Request();
  bool IsAvailable() const;

  std::string group_ = "item_small_icon", iconName_;
  engine::Ptr<engine::UI::TextureWidget> texture_;
  std::shared_ptr<RenderTextureAtlas> atlas_;
  bool hasCell_ = false;    // of the atlas
  bool isLoading_ = false;  // until the icon has been downloaded
};

}  // namespace Game::Common
