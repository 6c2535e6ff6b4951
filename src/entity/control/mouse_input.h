#pragma once

#include "engine/delegate.h"
#include "engine/scene/scene_object.h"

namespace engine {
class Camera;
}

namespace Game::Common {

/// Reports the point of the ground under a finger that moves, and marks it.
class MouseInput final : public engine::Object {
 public:
  engine::Delegate<> OnMouseButtonUp;             // in each frame off the interface
  engine::Event<engine::Vector3> MoveToPosEvent;  // the point
  bool active = true;
  engine::Ptr<engine::SceneObject> obj;  // the marker, if there shall be one

  ~MouseInput() override { ClearMarker(); }
  void OnUpdate();

 private:
  void ShowMarker(engine::Vector3 point, engine::Vector3 normal);
  void ClearMarker();

  engine::Ptr<engine::SceneObject> plan_;  // the copy that is shown
  engine::Ptr<engine::Camera> mainCamera_;
};

}  // namespace Game::Common
