#include "showcase/pulled_eye.h"

#include "engine/scene/scene_object.h"
#include "showcase/avatar_scene.h"

void PulledEye::Begin() {
  last_ = AvatarScene::GetCurrentScreenPoint();
}

void PulledEye::Drag(engine::Camera& eye, float way, float least, float most) {
  const engine::Vector2 point = AvatarScene::GetCurrentScreenPoint();
  const float change = way * (last_.value_or(point).x - point.x);
  engine::Vector3 position = eye.transform().position();
  position.x = change > 0 ? std::min(position.x + change, most) : std::max(position.x + change, least);
  eye.transform().SetPosition(position);
  last_ = point;
}
