#pragma once

#include <optional>
#include <vector>

#include "idle/generation/connect_point.h"

namespace Game::Logic::OfflineBattle {

class ConditionTreeNode;

/// Where land begins to grow, and the owner of all that has grown from there.
class StartPoint final : public engine::Component {
 public:
  using Bounds = engine::Bounds;
  using GenResult = ConnectPoint::GenResult;
  using Ends = std::vector<ConnectEndPoint>;

  engine::Ptr<SceneNodeSet> initSet;             // of which the first pieces are
  int initCount = 1;                             // of them
  Bounds initBounds;                             // where they stand; local, as is the next
  bool initBoundsContainBounds = false;          // with all that they claim
  int minNode = 1, maxNode = 100;                // how many pieces must come, and may
  int layer = 0;                                 // those of a higher one grow later
  Bounds growBounds{{}, engine::kOne * 0.5f};    // beyond which nothing grows
  engine::Ptr<ConditionTreeNode> stopCondition;  // what the land must have
  int failMax = 5;                               // attempts

  NodeList nodeList;  // the oldest first
  std::vector<engine::Ptr<ConnectPoint>> unconnectedPointList;

  /// Adds up to `growNum` pieces, at the given ends or at all that are open. Returns `poolLayer` with them; nothing
  /// when growth could not begin. An attempt that brings too little is taken back and made again; the last one stays.
  std::optional<NodeList> GenToStop(const Bounds& bRoot, NodeList& poolLayer, std::optional<Ends> endListStart,
                                    bool ensureEnd, bool checkStop, int growNum, int& extraTry,
                                    GenResult& genResultLast);
  /// Places the first pieces that are missing. False when there is none in the end.
  bool EnsureInitNode(const Bounds& parentBounds, NodeList& pool, const SceneNode* exceptionInPool, bool bAddToPool,
                      int growNum, GenResult& genRetLast);
  bool CheckInitSceneNode();
  bool TestStopCondition(const NodeList& list) const;

  void RecordSceneNode(SceneNode& snNew);
  void RecordSceneNode(const NodeList& snNewList, std::size_t idxBegin);
  void CollectUnconnectedPoints();
  /// Forgets a piece; what has grown on it stays.
  void RemoveSceneNode(SceneNode& sn);
  /// Destroys all that has grown.
  void Clear();
  static void DestroyAllChild(engine::Transform& t) { t.DestroyChildren(); }

  Bounds TransformedInitBounds() const;
  Bounds TransformedGrowBounds() const;

  static void Fields(auto& self, auto&& field) {
    field("initSet", self.initSet);
    field("initCount", self.initCount);
    field("initBounds", self.initBounds);
    field("initBoundsContainBounds", self.initBoundsContainBounds);
    field("minNode", self.minNode);
    field("maxNode", self.maxNode);
    field("layer", self.layer);
    field("growBounds", self.growBounds);
    field("stopCondition", self.stopCondition);
    field("failMax", self.failMax);
  }

 private:
  Ends OpenEnds() const;
  bool PlaceInitNode(const Bounds& parentBounds, NodeList& pool, const SceneNode* exceptionInPool, bool bAddToPool,
                     GenResult& genRetLast);
};

}  // namespace Game::Logic::OfflineBattle
