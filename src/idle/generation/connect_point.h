#pragma once

#include <vector>

#include "engine/bounds.h"
#include "engine/scene/transform.h"
#include "idle/generation/scene_node.h"

namespace Game::Logic::OfflineBattle {

class SceneNodeSet;
class SectionDef;
struct ConnectEndPoint;

/// Where a piece of land goes on: one grown here stands on this point with one of its base points, turned the same
/// way. Its object lies directly below that of its piece.
class ConnectPoint final : public engine::Component {
 public:
  using Bounds = engine::Bounds;
  enum class GenResult { OK, NoCandidate, Collide, CollideBound, CollideParent };

  std::vector<engine::Ptr<SceneNodeSet>> optionalSets;  // one of which is drawn
  engine::Ptr<SceneNodeSet> endSet;                     // what closes the land here
  engine::Ptr<SectionDef> section;                      // here grows a chain of pieces
  bool canGrow = true;
  engine::Ptr<SceneNode> childNode;  // that has grown here

  bool IsConnected() const { return static_cast<bool>(childNode); }
  /// Null when it belongs to none, as below.
  SceneNode* GetSceneNode() const;
  SceneNode* GetParentSceneNode() const;
  SceneNodeSet* RandOptionSet() const;
  SceneNode* RandSceneNode(bool bEnd) const;

  // --- One piece -----------------------------------------------------------------------------------------------------

  /// A template that is drawn, as a copy that hangs here; null when there is none.
  SceneNode* GenOneSceneNode(bool bEnd);
  SceneNode* GenOneSectionSceneNode(const SceneNodeSet* sns);
  /// The same when it fits between `pool` (except `exceptionInPool`) and the bounds. Else this point keeps what it had.
  GenResult GenOneSceneNodeAndCheckColid(engine::Ptr<SceneNode>& snNew, const Bounds& parentBounds, NodeList& pool,
                                         const SceneNode* exceptionInPool, bool bAddToPool, bool bEnd);
  static GenResult CheckColidWithPool(const SceneNode& snNew, const Bounds& parentBounds, const NodeList& pool,
                                      const SceneNode* exceptionInPool, const SceneNode* snParentParent);
  /// The newest of the pool that overlaps it, or null.
  static SceneNode* CheckBoundsCollid(const SceneNode& snTarget, const NodeList& pool,
                                      const SceneNode* exceptionInPool);

  /// A copy, from the pool if there is one, whose base point stands on `parent`. It belongs to the start point.
  static SceneNode* CopySceneNodeGO(SceneNode& sn, StartPoint* sp, engine::Transform& parent, ConnectPoint* parentCP);
  /// Moves the whole so that its part stands where `tParent` does. It then lies below the start point, ...
  static void AttachTransformFlat(engine::Transform& tParent, engine::Transform& tTargetRoot,
                                  const engine::Transform& tTargetChild, engine::Transform* sp);
  /// ... or below `tParent`.
  static void AttachTransform(engine::Transform& tParent, engine::Transform& tTargetRoot,
                              const engine::Transform& tTargetChild) {
    AttachTransformFlat(tParent, tTargetRoot, tTargetChild, &tParent);
  }

  // --- Whole stretches (end_first_growth.cpp) ------------------------------------------------------------------------

  /// Grows at the open ends until `pool` has `maxNode` pieces or nothing fits any more. With `ensureEnd` each end is
  /// closed by a cap, which gives way when the land goes on there.
  static void GenToBounds_EndFirst(const Bounds& parentBounds, NodeList& pool, std::vector<ConnectEndPoint>& endList,
                                   int maxNode, bool ensureEnd, GenResult& genResultLast);
  /// A chain of pieces, whole or not at all. With `bAddEnd` it is closed, and `endPoint` is its open end.
  GenResult GenSectionAndCheckColid(NodeList& poolNew, ConnectEndPoint& endPoint, const Bounds& parentBounds,
                                    const NodeList& pool, const SceneNode* exceptionInPool, bool bAddEnd);

  static void Fields(auto& self, auto&& field) {
    field("optionalSets", self.optionalSets);
    field("endSet", self.endSet);
    field("section", self.section);
    field("canGrow", self.canGrow);
  }

 private:
  SceneNode* Grow(SceneNode* tmpl);
};

/// An open end of land that grows, and the cap that closes it meanwhile.
struct ConnectEndPoint {
  engine::Ptr<ConnectPoint> connect;
  engine::Ptr<SceneNode> node;
};

}  // namespace Game::Logic::OfflineBattle
