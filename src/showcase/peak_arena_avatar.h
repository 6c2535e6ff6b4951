#pragma once

#include "showcase/scene_avatar.h"

namespace script {
class LuaBehaviour;
}

namespace Game::Common {

/// A row of heroes on the places of a stage.
class PeakArenaAvatar final : public SceneAvatar {
 public:
  /// ConfModel ids, by place. Takes the place of the last row.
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

  /// By place; further ones are ignored.
  void ShowAddBtnActive(const std::vector<bool>& addBtnVisibleList);
  void OnCreate() override;

  static void Fields(auto& self, auto&& field) {
    AvatarScene::Fields(self, field);
    field("_LuaBehaviour", self._LuaBehaviour);
    field("btnAddList", self.btnAddList);
  }
};

}  // namespace Game::Common
