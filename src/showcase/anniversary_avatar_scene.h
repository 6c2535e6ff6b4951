#pragma once

#include <vector>

#include "engine/graphics/camera.h"
#include "engine/scene/scene_object.h"

namespace script {
class LuaBehaviour;
}

namespace Game::Logic::Anniversary {

/// The square in front of the inn on its birthday. It looks after its own touches: what is tapped on the layer
/// Anniversary, while the birthday's panel is shown, its script hears of.
class AnniversaryAvatarScene final : public engine::Component {
 public:
  static constexpr float dragThreshold = 0.16f;  // how far squared a thing may move between press and release

  engine::Ptr<engine::Camera> _camera;

  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) { field("_camera", self._camera); }

 private:
  struct ClickInfo {
    engine::Ptr<engine::SceneObject> object;
    engine::Vector3 position;  // its own
  };

  void ProcessPress(bool isPress);
  /// Returns what the pointer is over; null when the interface is in front.
  engine::SceneObject* Find() const;

  engine::Ptr<script::LuaBehaviour> luaBehaviour_;
  std::vector<ClickInfo> presses_;
};

}  // namespace Game::Logic::Anniversary
