/*
 * Grows one piece of land at a connect point. A template is drawn from a set, copied or taken back
 * out of the node pool, and placed so that its base point coincides with the connect point; only
 * then are its world bounds compared with the permitted area and the pieces already there. A piece
 * that does not fit returns to the node pool. Growing overwrites childNode, so a caller that
 * rejects the piece has to restore it.
 */
#include "idle/generation/connect_point.h"

#include <ranges>

#include "engine/random.h"
#include "engine/scene/scene.h"
#include "idle/generation/collision_util.h"
#include "idle/generation/scene_node_pool.h"
#include "idle/generation/scene_node_set.h"
#include "idle/generation/start_point.h"

namespace Game::Logic::OfflineBattle {

using engine::Transform;

SceneNode* ConnectPoint::GetSceneNode() const {
  const Transform* const parent = transform().parent();
  return parent ? parent->object().Get<SceneNode>() : nullptr;
}
SceneNode* ConnectPoint::GetParentSceneNode() const {
  const SceneNode* const node = GetSceneNode();
  return node ? node->GetParentSceneNode() : nullptr;
}

SceneNodeSet* ConnectPoint::RandOptionSet() const {
  if (optionalSets.empty()) return nullptr;
  const int index = engine::Random::Range(0, static_cast<int>(optionalSets.size()));
  return optionalSets[static_cast<std::size_t>(index)].get();
}
SceneNode* ConnectPoint::RandSceneNode(bool bEnd) const {
  // For an end, the point's own endSet comes first. Without one, an optional set is drawn and its
  // endSet is used, which may be null and then yields no piece.
  const SceneNodeSet* set = bEnd && endSet ? endSet.get() : RandOptionSet();
  if (bEnd && !endSet && set) set = set->endSet.get();
  return set ? set->RandSceneNode() : nullptr;
}

SceneNode* ConnectPoint::GenOneSceneNode(bool bEnd) {
  return Grow(RandSceneNode(bEnd));
}
SceneNode* ConnectPoint::GenOneSectionSceneNode(const SceneNodeSet* sns) {
  return Grow(sns ? sns->RandSceneNode() : nullptr);
}
SceneNode* ConnectPoint::Grow(SceneNode* tmpl) {
  const SceneNode* const node = GetSceneNode();
  return tmpl && node ? CopySceneNodeGO(*tmpl, node->startPoint.get(), transform(), this) : nullptr;
}

ConnectPoint::GenResult ConnectPoint::GenOneSceneNodeAndCheckColid(engine::Ptr<SceneNode>& snNew,
                                                                   const Bounds& parentBounds, NodeList& pool,
                                                                   const SceneNode* exceptionInPool, bool bAddToPool,
                                                                   bool bEnd) {
  // Must be read before growing, because CopySceneNodeGO already points childNode at the new
  // piece.
  const engine::Ptr<SceneNode> former = childNode;
  snNew = GenOneSceneNode(bEnd);
  if (!snNew) return GenResult::NoCandidate;
  const GenResult result = CheckColidWithPool(*snNew, parentBounds, pool, exceptionInPool, GetParentSceneNode());
  if (result != GenResult::OK) {
    SceneNode::nodePool().Push(*snNew);
    snNew = nullptr;
    childNode = former;
  } else if (bAddToPool) {
    pool.push_back(snNew);
  }
  return result;
}

ConnectPoint::GenResult ConnectPoint::CheckColidWithPool(const SceneNode& snNew, const Bounds& parentBounds,
                                                         const NodeList& pool, const SceneNode* exceptionInPool,
                                                         const SceneNode* snParentParent) {
  // The area is tested first, so a piece that both leaves it and overlaps another reports
  // CollideBound.
  if (!CollisionUtil::BoundsContain(parentBounds, snNew.TransformedLimitBounds())) return GenResult::CollideBound;
  const SceneNode* const hit = CheckBoundsCollid(snNew, pool, exceptionInPool);
  if (!hit) return GenResult::OK;
  // Only the newest overlapping piece is looked at. If it is the parent the answer is
  // CollideParent; if a newer one overlaps as well, it is Collide.
  return hit == snParentParent ? GenResult::CollideParent : GenResult::Collide;
}
SceneNode* ConnectPoint::CheckBoundsCollid(const SceneNode& snTarget, const NodeList& pool,
                                           const SceneNode* exceptionInPool) {
  const Bounds& box = snTarget.TransformedLimitBounds();
  for (const auto& node : pool | std::views::reverse) {
    if (!node || node.get() == exceptionInPool) continue;
    if (CollisionUtil::StrongIntersect_TryOptimize(node->TransformedLimitBounds(), box)) return node.get();
  }
  return nullptr;
}

SceneNode* ConnectPoint::CopySceneNodeGO(SceneNode& sn, StartPoint* sp, Transform& parent, ConnectPoint* parentCP) {
  SceneNode* copy = SceneNode::nodePool().Pop(sn);
  if (!copy) {
    engine::SceneObject& object = engine::Scene::Clone(sn.object());
    object.name = sn.object().name;  // by which pieces are counted
    copy = object.Get<SceneNode>();
    copy->tmpl = &sn;
  }
  // Without a base point the copy's own transform stands in for it, which AttachTransformFlat
  // recognises by its address.
  ConnectPoint* const base = copy->RandBasePoint();
  AttachTransformFlat(parent, copy->transform(), base ? base->transform() : copy->transform(),
                      sp ? &sp->transform() : nullptr);
  copy->startPoint = sp;
  copy->SetParentCP(parentCP, base);
  if (parentCP) parentCP->childNode = copy;
  return copy;
}

void ConnectPoint::AttachTransformFlat(Transform& tParent, Transform& tTargetRoot, const Transform& tTargetChild,
                                       Transform* sp) {
  // The root is its own anchor here, so it simply goes below tParent with its local values kept;
  // sp is not used.
  if (&tTargetRoot == &tTargetChild) return tTargetRoot.SetParent(&tParent, false);
  // Freed from its parent and reset, the root no longer affects the child's world values, which
  // now give the child's offset within the piece.
  tTargetRoot.SetParent(nullptr, false);
  tTargetRoot.localPosition = {};
  tTargetRoot.localRotation = {};
  tTargetRoot.localScale = engine::kOne;
  const engine::Vector3 place = tTargetChild.position(), size = tTargetChild.scale(), wanted = tParent.scale();
  tTargetRoot.localScale = {wanted.x / size.x, wanted.y / size.y, wanted.z / size.z};
  tTargetRoot.localRotation = (tParent.rotation() * tTargetChild.rotation().Inverse()).Normalized();
  // The offset is scaled and turned like the piece, then subtracted. With tParent at x = 10 and
  // scale 2, and the child at x = 2 with scale 1, the root gets scale 2 and x = 10 - 2 * 2 = 6,
  // which puts the child at 6 + 4 = 10.
  tTargetRoot.localPosition = tParent.position() - tTargetRoot.localRotation * Scale(tTargetRoot.localScale, place);
  tTargetRoot.SetParent(sp, true);
  // Rounds the values relative to sp, so it has to follow SetParent, which recomputes them.
  // Rounding each piece keeps small errors from adding up along a row of them.
  CollisionUtil::TruncateTransformDigit(tTargetRoot);
}

}  // namespace Game::Logic::OfflineBattle
