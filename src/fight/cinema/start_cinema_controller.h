#pragma once

#include "engine/scene/scene_object.h"

namespace Game::Common {
class ClientEvent;
}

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
  using ClientEvent = Common::ClientEvent;

  void OnStopped(CinemaData& cinemaData);
  void OnSkipCinema(const ClientEvent& event);

  // The way into the idle battle goes on when this scene has gone.
  static void OnSceneLoaded(const ClientEvent& event);
  static void OnPanelShowEvent(const ClientEvent& event);
  static void OnHideCinemaPanel(const ClientEvent& event);
  static void EntoGuaJi();

  engine::Ptr<engine::SceneObject> resources_;  // the cut-scene
  engine::Ptr<CinemaData> cinemaData_;
  bool isStopped_ = false;
};

}  // namespace Game::Logic::Cinema
