#pragma once

#include "engine/math.h"
#include "engine/scene/component.h"

namespace engine {
class Camera;
}

namespace Game::Common {

/// Keeps its object over something in the scene.
class UIFollowTarget : public engine::Component {
 public:
  void SetFollowTarget(engine::Transform* target, engine::Camera* camera);
  void OnLateUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("m_UpdatePreFrames", self.updatePreFrames_);
    field("m_Offset", self.offset_);
    field("m_Target", self.target_);
    field("m_Camera", self.camera_);
  }

 private:
  void Follow();

  int updatePreFrames_ = 1;  // it moves every so many frames; 0: never
  engine::Vector3 offset_;   // from the target, in the world
  engine::Ptr<engine::Transform> target_;
  engine::Ptr<engine::Camera> camera_;  // that sees the target
};

}  // namespace Game::Common
