#pragma once

#include "common/log/mono_singleton.h"
#include "common/log/singleton.h"
#include "exploration/map_config.h"
#include "exploration/map_logic.h"
#include "exploration/map_touch.h"
#include "exploration/node_maps.h"
#include "exploration/node_objects.h"
#include "exploration/progress.h"

namespace engine::UI {
class Sprite;
}

/// The collecting game: on the same kind of map as a journey there are buildings that make things. Its maps have a
/// sheet and a row of their own each.
namespace Game::Logic::CollectingGame {

/// Their numbers in the sheets of maps, which are not those of journeys.
enum class LkMapNodeEnum {
  Empty,
  TreasureBox,
  Monster,
  BarrierGate,
  BarrierGateControlAuthority,
  Forest,
  Mountain,
  Npc,
  TechBuild,
  ResBuild
};

extern const Exploration::MapGame kCollectingGame;

class CollectingGameConfDataManager final : public Common::Singleton<CollectingGameConfDataManager>,
                                            public Exploration::NodeMaps {
 public:
  CollectingGameConfDataManager() : NodeMaps(kCollectingGame) {}

 protected:
  void UnInit() override { NodeMaps::Clear(); }
};

class CollectingGameDataManager final : public Common::Singleton<CollectingGameDataManager>,
                                        public Exploration::Progress {
 public:
  CollectingGameDataManager() : Progress(kCollectingGame) {}

  void InitData(int mapId, int nodemapId, const Ids& unLockNodeIdList, const Ids& finishedNodeIdList) {
    nodeMapId_ = nodemapId;
    Begin(mapId, unLockNodeIdList, finishedNodeIdList, {});
  }

 private:
  int nodeMapId() const override { return nodeMapId_; }

  int nodeMapId_ = 0;
};

class CollectingGameEntityManager final : public Common::Singleton<CollectingGameEntityManager>,
                                          public Exploration::NodeObjects {
 public:
  CollectingGameEntityManager() : NodeObjects(kCollectingGame) {}

 protected:
  void Init() override { Begin(*this); }
  void UnInit() override { NodeObjects::Clear(); }
};

class CollectingGameManager final : public Common::MonoSingleton<CollectingGameManager>, public Exploration::MapLogic {
 public:
  CollectingGameManager() : MapLogic(kCollectingGame) {}

  /// What the present scene says, for clients on the resources of an older one.
  Exploration::MapConfigData MapConfigData;

  void OnUpdate() override;

 protected:
  void Init() override { Begin(); }

 private:
  engine::Component& self() override { return *this; }
  const Exploration::MapConfigData* mapConfig(const engine::SceneObject& drawer) const override;
  int FogSide(const engine::SceneObject& drawer) const override;
};

class CollectingGameEventHandle final : public Exploration::MapTouch {
 public:
  CollectingGameEventHandle() : MapTouch(kCollectingGame) {}

  void OnCreate() override { CollectingGameManager::GetInstance().Coordinate = coordinate; }

  static void Fields(auto& self, auto&& field) { MapTouch::Fields(self, field); }
};

/// Tells the manager how far the camera may go on the map of its scene.
class CollectingGameMapConfig final : public engine::Component, public Exploration::MapConfigData {
 public:
  void OnCreate() override { CollectingGameManager::GetInstance().MapConfigData = *this; }

  static void Fields(auto& self, auto&& field) { MapConfigData::Fields(self, field); }
};

/// See Exploration::MapTools; and sprites that fill while something is made.
class CollectingGameTools {
 public:
  /// Plays again and again, in so many seconds, until the sprite is gone.
  static void PlayLoopAni(engine::UI::Sprite* sprite, float speed);
  /// Plays once, from that share on.
  static void PlayAni(engine::UI::Sprite* sprite, float speed, float defaultvalue);
};

}  // namespace Game::Logic::CollectingGame
