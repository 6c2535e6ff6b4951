#pragma once

#include "engine/scene/component.h"

namespace engine::UI {
class Sprite;
}

namespace Game::Common {

/// Shows testers whether pictures come out of the atlas beside it.
class TestSpriteAtlas : public engine::Component {
 public:
  engine::Ptr<engine::UI::Sprite> image, img2;  // the second one is not used

  void OnCreate() override;
  void OnEnable() override;

  static void Fields(auto& self, auto&& field) {
    field("image", self.image);
    field("img2", self.img2);
  }
};

}  // namespace Game::Common
