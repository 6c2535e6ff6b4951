/*
 * Links pieces of land to the points on which they hang, and answers where they lie. The parent
 * piece is found by way of parentCP, so the link to a point is enough to climb from one piece to
 * the next. The box in the world is worked out on demand and kept until the piece moves, turns or
 * changes its scale. CheckCPCanGrow reads activeBaseCP and the parent, so SetParentCP has to come
 * before it.
 */
#include "idle/generation/scene_node.h"

#include <ranges>

#include "engine/random.h"
#include "engine/scene/scene_object.h"
#include "idle/generation/collision_util.h"
#include "idle/generation/connect_point.h"
#include "idle/generation/scene_node_pool.h"

namespace Game::Logic::OfflineBattle {

SceneNodePool& SceneNode::nodePool() {
  static SceneNodePool pool;
  return pool;
}

ConnectPoint* SceneNode::RandBasePoint() const {
  if (basePoints.empty()) return nullptr;
  const int index = engine::Random::Range(0, static_cast<int>(basePoints.size()));
  return basePoints[static_cast<std::size_t>(index)].get();
}
void SceneNode::SetParentCP(ConnectPoint* parent, ConnectPoint* base) {
  parentCP = parent;
  activeBaseCP = base;
}
SceneNode* SceneNode::GetParentSceneNode() const {
  return parentCP ? parentCP->GetSceneNode() : nullptr;
}

const engine::Bounds& SceneNode::TransformedLimitBounds() const {
  const Placement now{transform().position(), transform().scale(), transform().rotation()};
  // An empty optional differs from a filled one, so the first call computes the box. A change of
  // limitBounds alone does not renew it.
  if (placement_ != now) {
    transformedLimitBounds_ = CollisionUtil::TransformBounds(limitBounds, transform());
    placement_ = now;
  }
  return transformedLimitBounds_;
}

void SceneNode::CheckCPCanGrow() {
  if (!activeBaseCP || connectPoints.size() <= 1) return;
  const engine::Vector3 base = activeBaseCP->transform().localPosition;
  const SceneNode* const parent = GetParentSceneNode();
  for (const auto& point : connectPoints) {
    if (!point) continue;
    const engine::Transform& place = point->transform();
    const bool isBase = CollisionUtil::IsV3Same_Weak(place.localPosition, base);
    // The base is compared in local space. For the parent the world position is taken into the
    // parent's own space, because its limitBounds are local.
    if (isBase ||
        (parent && CollisionUtil::WeakContains(parent->limitBounds, parent->transform().ToLocal(place.position())))) {
      point->canGrow = false;
    }
  }
}

void SceneNode::PushInPool(const NodeList& list) {
  // Of two copies A, B of one template B goes in first and A ends up on top, so the next Pop
  // returns A.
  for (const auto& node : list | std::views::reverse) {
    if (node) nodePool().Push(*node);
  }
}

ConnectPoint* SceneNode::FindFarestConnectPoint(engine::Vector3 src) const {
  ConnectPoint* farthest = nullptr;
  float best = -1;
  for (const auto& point : connectPoints) {
    const float distance = point ? engine::Distance(point->transform().position(), src) : -1;
    // A null point gets -1, which is also the starting value, so it is not chosen. At equal
    // distances the earlier point stays.
    if (distance <= best) continue;
    best = distance;
    farthest = point.get();
  }
  return farthest;
}

}  // namespace Game::Logic::OfflineBattle
