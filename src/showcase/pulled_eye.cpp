/*
 * Turns a finger's way over the screen into a camera's way along x. Follow measures from the point
 * seen last, and Drag scales the result and keeps it within the limits.
 */
#include "showcase/pulled_eye.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/root.h"
#include "showcase/avatar_scene.h"
#include "showcase/avatar_scene_manager.h"

void PulledEye::Begin() {
  last_ = AvatarScene::GetCurrentScreenPoint();
  changes_ = AvatarSceneManager::GetInstance().fingerChanges();
}

engine::Vector2 PulledEye::Follow() {
  // Starting over when the fingers change keeps the eye from jumping between two of them.
  if (changes_ != AvatarSceneManager::GetInstance().fingerChanges()) Begin();
  const engine::Vector2 point = AvatarScene::GetCurrentScreenPoint();
  return (point - std::exchange(last_, point)) * engine::UI::Root::pixelScale();
}

void PulledEye::Drag(engine::Camera& eye, float way, float least, float most) {
  const float change = -way * Follow().x;
  engine::Vector3 position = eye.transform().position();
  // With a way of 0.025, 40 pixels to the left give a change of +1; from 116.5, with a limit of
  // 117, the eye stops at 117.
  position.x = change > 0 ? std::min(position.x + change, most) : std::max(position.x + change, least);
  eye.transform().SetPosition(position);
}
