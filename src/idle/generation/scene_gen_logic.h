#pragma once

#include "idle/generation/growth_spot.h"

namespace engine {
class NavSurface;
}

namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::OfflineBattle {

class Selector;

/// Lets land grow before a player who walks, without any game around it.
class SceneGenLogic final : public engine::Component {
 public:
  engine::Ptr<SceneGenRoot> sceneGenRoot;
  engine::Ptr<Selector> selector;  // stands where the land goes on
  engine::Ptr<engine::NavSurface> navMeshSurface;
  int MaxSceneNodeCount = 6;  // pieces that are kept

  void InitScene();
  void FindPlayer();
  void ShowConn();
  void AutoGen();
  void GenNext();
  void GenOne_NoXMinus();
  void GenOne();
  void NavTo();
  /// Ends the land here.
  void NoGrow();

  void OnStart() override { InitScene(); }
  void OnUpdate() override;

  const GrowthSpot& nearest() const { return nearest_; }

  static void Fields(auto& self, auto&& field) {
    field("sceneGenRoot", self.sceneGenRoot);
    field("selector", self.selector);
    field("navMeshSurface", self.navMeshSurface);
    field("MaxSceneNodeCount", self.MaxSceneNodeCount);
  }

 private:
  ConnectPoint::GenResult Step();
  void Show();

  engine::Ptr<Entity::CharacterEntity> player_;
  GrowthSpot nearest_;
};

}  // namespace Game::Logic::OfflineBattle
