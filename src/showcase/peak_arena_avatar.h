#pragma once

#include "showcase/scene_avatar.h"

namespace script {
class LuaBehaviour;
}

namespace Game::Common {

/// A row of heroes on the places of a stage.
class PeakArenaAvatar final : public SceneAvatar {
 public:
  /// Shows models in place of the last row: ids of ConfModel, by place.
  void ShowAvatars(const std::vector<int>& avatars, bool isHighQuality = true);

  void OnDisable() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) { SceneAvatar::Fields(self, field); }

 private:
  std::vector<Ptr<ActorInstance>> actors_;
};

/// The peak: each place has a button for adding somebody. Its script hears of taps.
class RenderTextureAvatarSceneForPeakArena final : public AvatarScene {
 public:
  Ptr<script::LuaBehaviour> _LuaBehaviour;
  std::vector<Ptr<SceneObject>> btnAddList;

  /// Shows or hides the buttons by place; further values are ignored.
  void ShowAddBtnActive(const std::vector<bool>& addBtnVisibleList);
  void OnCreate() override;

  static void Fields(auto& self, auto&& field) {
    AvatarScene::Fields(self, field);
    field("_LuaBehaviour", self._LuaBehaviour);
    field("btnAddList", self.btnAddList);
  }
};

}  // namespace Game::Common
