#pragma once

#include "engine/scene/component.h"

namespace Game::Logic::Screwdriver {

/// Shows a copy of one of two looks, as the workbench has chosen when this starts.
class RepairResetAB final : public engine::Component {
 public:
  using Look = engine::Ptr<engine::SceneObject>;

  Look style, style_b;                 // for look A and B
  engine::Vector3 position, rotation;  // of the copy, in degrees
  engine::Vector3 scale{1, 1, 1};
  bool isAutoLoad = true;

  /// Chooses a look unless one is chosen.
  void Init();
  /// A copy that is there already stays, and is put in its place.
  void Load();
  void Show();
  void ShowB();
  /// At the end of the frame.
  void Destroy();
  /// At once.
  void Hide();

  void OnStart() override;

  static void Fields(auto& self, auto&& field) {
    field("style", self.style);
    field("style_b", self.style_b);
    field("position", self.position);
    field("rotation", self.rotation);
    field("scale", self.scale);
    field("isAutoLoad", self.isAutoLoad);
  }

 private:
  Look chosen_, copy_;
};

}  // namespace Game::Logic::Screwdriver
