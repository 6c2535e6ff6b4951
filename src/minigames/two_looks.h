#pragma once

#include "engine/scene/component.h"

namespace Game::Logic {

/// Shows a copy of one of two templates, look A or B, below its object.
class TwoLooks : public engine::Component {
 public:
  using Look = engine::Ptr<engine::SceneObject>;

  Look style, style_b;                 // look A and look B
  engine::Vector3 position, rotation;  // of the copy, in degrees
  engine::Vector3 scale{1, 1, 1};

  /// Shows the chosen look. A copy that is there already stays, and is put in its place.
  virtual void Load();
  void Show() { ShowLook(style); }
  void ShowB() { ShowLook(style_b); }
  /// Removes the copy at the end of the frame.
  void Destroy();
  /// Removes it at once.
  void Hide();

  static void Fields(auto& self, auto&& field) {
    field("style", self.style);
    field("style_b", self.style_b);
    field("position", self.position);
    field("rotation", self.rotation);
    field("scale", self.scale);
  }

 protected:
  void Choose(bool isB) { chosen_ = isB ? style_b : style; }
  bool isChosen() const { return static_cast<bool>(chosen_); }

 private:
  void ShowLook(const Look& look);

  Look chosen_, copy_;
};

}  // namespace Game::Logic
