#pragma once

#include <optional>
#include <vector>

#include "engine/bounds.h"
#include "engine/scene/component.h"

namespace Game::Logic::OfflineBattle {

class ConnectPoint;
class SceneNode;
class SceneNodePool;
class StartPoint;

using NodeList = std::vector<engine::Ptr<SceneNode>>;

/// A piece of land: what stands on its object and below, the box that it claims, and the points where others join.
/// Templates wait, switched off; growth places copies of them and takes these back into a pool.
class SceneNode final : public engine::Component {
 public:
  static SceneNodePool& nodePool();

  engine::Bounds limitBounds;                            // local
  std::vector<engine::Ptr<ConnectPoint>> basePoints;     // by which it can hang on another one
  std::vector<engine::Ptr<ConnectPoint>> connectPoints;  // where others can grow

  // Of a copy.
  engine::Ptr<SceneNode> tmpl;
  engine::Ptr<StartPoint> startPoint;
  engine::Ptr<ConnectPoint> parentCP;      // on which it hangs
  engine::Ptr<ConnectPoint> activeBaseCP;  // by which it does

  /// Any of them; null when there is none.
  ConnectPoint* RandBasePoint() const;
  void SetParentCP(ConnectPoint* parent, ConnectPoint* base);
  SceneNode* GetParentSceneNode() const;
  /// Returns the limits in the world.
  const engine::Bounds& TransformedLimitBounds() const;
  /// Closes the points that lie where it hangs, or inside the piece on which it hangs.
  void CheckCPCanGrow();
  /// The last one first.
  static void PushInPool(const NodeList& list);
  ConnectPoint* FindFarestConnectPoint(engine::Vector3 src) const;

  static void Fields(auto& self, auto&& field) {
    field("limitBounds", self.limitBounds);
    field("basePoints", self.basePoints);
    field("connectPoints", self.connectPoints);
  }

 private:
  struct Placement {
    engine::Vector3 position, scale;
    engine::Quaternion rotation;
    friend bool operator==(const Placement&, const Placement&) = default;
  };

  mutable engine::Bounds transformedLimitBounds_;
  mutable std::optional<Placement> placement_;  // for which that holds
};

}  // namespace Game::Logic::OfflineBattle
