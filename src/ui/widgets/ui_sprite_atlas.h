#pragma once

#include <map>
#include <string>

#include "engine/scene/component.h"
#include "engine/ui/atlas.h"

/// Knows all pictures of an archive by their names.
class UISpriteAtlas final : public engine::Component {
 public:
  struct Picture {
    engine::Ptr<engine::UI::Atlas> atlas;  // none: there is no such picture
    std::string name;
  };

  std::string atlasPath;  // the archive
  engine::Ptr<engine::Texture> texture;

  /// Lists the pictures by their names. Of equal names the first one counts.
  void InitSprites();
  Picture GetSprite(const std::string& name) const;

  void OnCreate() override { InitSprites(); }

  static void Fields(auto& self, auto&& field) {
    field("texture", self.texture);
    field("atlasPath", self.atlasPath);
  }

 private:
  std::map<std::string, Picture> sprites_;
};

/// Shows that a template has a tip; scripts do the rest.
class UITooltip final : public engine::Component {};
