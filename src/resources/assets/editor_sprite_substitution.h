#pragma once

#include <string>

#include "engine/scene/component.h"
#include "engine/ui/sprite.h"

namespace Game::Common {

/// Notes for the editor which picture a sprite stands for. Does nothing in the game.
class EditorSpriteSubstitution : public engine::Component {
 public:
  engine::Ptr<engine::UI::Sprite> spriteRenderer;
  std::string spritePath;

  static void Fields(auto& self, auto&& field) {
    field("spriteRenderer", self.spriteRenderer);
    field("spritePath", self.spritePath);
  }
};

}  // namespace Game::Common
