#pragma once

#include "showcase/avatar_scene.h"
#include "showcase/pulled_eye.h"

class AvatarSceneClickCheck;
namespace script {
class LuaBehaviour;
}

/// The guild's hall: a finger pulls it past, and a tap on a thing tells its script.
class GuildScene final : public AvatarScene {
 public:
  Ptr<SceneObject> dragObj;  // what a finger pulls
  Ptr<script::LuaBehaviour> luaBehaviour;
  float moveDelta = 0.025f;         // how far the eye goes for a pixel
  float moveMin = -5, moveMax = 0;  // its way along x, in the world

  void OnCreate() override;

  static void Fields(auto& self, auto&& field) {
    AvatarScene::Fields(self, field);
    field("dragObj", self.dragObj);
    field("luaBehaviour", self.luaBehaviour);
    field("moveDelta", self.moveDelta);
    field("moveMin", self.moveMin);
    field("moveMax", self.moveMax);
  }

 private:
  void ProcessPressDown(SceneObject& pressed, Vector3 point);
  void ProcessMove(SceneObject& under, Vector3 point);
  void ProcessClick(SceneObject& clicked);

  Ptr<AvatarSceneClickCheck> clickCheck_;
  PulledEye eye_;
};
