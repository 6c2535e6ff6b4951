#pragma once

#include <string>

#include "showcase/avatar_scene.h"

namespace script {
class LuaBehaviour;
}

/// The town, and the wild outside its fence, whose buildings are a menu: each has a name, which its script hears.
class MainInterface final : public AvatarScene {
 public:
  static inline std::string avatarSceneId;  // the path of the last one

  /// `subSceneType` is 0 for the town, 1 for the wild.
  static void StaticShow(const std::string& sceneAvatarPath, int subSceneType);
  static void StaticHide();
  static void StaticDestroy();

  Ptr<SceneObject> m_MainScene, m_WildScene;
  Ptr<engine::Camera> m_MainCamera, m_WildCamera;

  void OnCreate() override;

  static void Fields(auto& self, auto&& field) {
    AvatarScene::Fields(self, field);
    field("m_MainScene", self.m_MainScene);
    field("m_WildScene", self.m_WildScene);
    field("m_MainCamera", self.m_MainCamera);
    field("m_WildCamera", self.m_WildCamera);
  }

 private:
  static void OnShown(int subSceneType);
  void SetSubScene(int subSceneType);
  void ProcessClick(SceneObject& clicked);

  static constexpr float kSweepInterval = 60;  // seconds of real time
  static inline float lastSweep_ = -1;         // of unused assets

  Ptr<script::LuaBehaviour> luaBehaviour_;
};
