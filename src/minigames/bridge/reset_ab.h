#pragma once

#include "engine/scene/component.h"

namespace Game::Logic::BuildBridge {

/// Shows something in look A or B: by two children, or by a copy of one of two templates.
class ResetAB final : public engine::Component {
 public:
  using Look = engine::Ptr<engine::SceneObject>;

  Look style, style_b;
  engine::Vector3 position, rotation;  // of the copy, in degrees
  engine::Vector3 scale{1, 1, 1};

  /// Of the two children: the first for 0, the second for 1.
  void ResetABSyte(int type);
  /// A copy that is there already stays, and is put in its place.
  void Load();
  void Show();
  void ShowB();
  /// At the end of the frame.
  void Destroy();
  /// At once.
  void Hide();

  /// Shows a copy where bridges are built, in the look that counts there.
  void OnCreate() override;

  static void Fields(auto& self, auto&& field) {
    field("style", self.style);
    field("style_b", self.style_b);
    field("position", self.position);
    field("rotation", self.rotation);
    field("scale", self.scale);
  }

 private:
  Look chosen_, copy_;
};

}  // namespace Game::Logic::BuildBridge
