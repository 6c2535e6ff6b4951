#pragma once

#include <string>

#include "engine/scene/component.h"

namespace engine::UI {
class TextureWidget;
}

namespace Game::Common {

/// Shows a picture from the web.
class LoadImageHelper : public engine::Component {
 public:
  engine::Ptr<engine::UI::TextureWidget> rawImage;

  /// Loads a picture; nothing happens for an empty address. What is shown changes when the picture is there, unless
  /// another one was asked for meanwhile.
  void LoadImage(const std::string& url);

  static void Fields(auto& self, auto&& field) { field("rawImage", self.rawImage); }

 private:
  std::string url_;  // that was asked for last
};

}  // namespace Game::Common
