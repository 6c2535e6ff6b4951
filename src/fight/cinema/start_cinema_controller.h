#pragma once

#include <string>

#include "engine/scene/scene_object.h"

namespace Game::Logic::Cinema {

class CinemaData;

/// Plays the game's opening cut-scene, and leads from there into the idle battle.
class StartCinemaController final : public engine::Component {
 public:
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) { field("CinamaResources", self.resources_); }

 private:
  void OnStopped(CinemaData& cinemaData);
  void OnSkipCinema(float time);

  // The way into the idle battle goes on when this scene has gone.
  static void OnSceneLoaded();
  static void OnPanelShowEvent(const std::string& name);
  static void OnHideCinemaPanel();
  static void EntoGuaJi();

  engine::Ptr<engine::SceneObject> resources_;  // the cut-scene
  engine::Ptr<CinemaData> cinemaData_;
  bool isStopped_ = false;
};

}  // namespace Game::Logic::Cinema
