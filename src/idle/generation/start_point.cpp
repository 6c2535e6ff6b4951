/*
 * Grows land from one place and keeps the record of it: nodeList holds the pieces,
 * unconnectedPointList the points where more can join. GenToStop makes sure that the first pieces
 * stand, gathers the open ends, lets ConnectPoint grow from them in up to failMax attempts and
 * records the outcome. The first pieces enter nodeList as soon as they are placed, the grown ones
 * after the last attempt. Both lists have to agree with the links between points, which is why
 * RemoveSceneNode mends all of them together.
 */
#include "idle/generation/start_point.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "engine/scene/scene_object.h"
#include "idle/generation/collision_util.h"
#include "idle/generation/condition_tree_node.h"
#include "idle/generation/scene_node_pool.h"
#include "idle/generation/scene_node_set.h"

namespace Game::Logic::OfflineBattle {

using Common::GameDebugLog;

std::optional<NodeList> StartPoint::GenToStop(const Bounds& bRoot, NodeList& poolLayer,
                                              std::optional<Ends> endListStart, bool ensureEnd, bool checkStop,
                                              int growNum, int& extraTry, GenResult& genResultLast) {
  Bounds box = TransformedGrowBounds();
  // A root box that is not positive on all axes sets no limit; the own growth bounds then hold
  // alone.
  if (CollisionUtil::AllPositive(bRoot.extents)) box = CollisionUtil::IntersectBounds(box, bRoot);
  if (!CollisionUtil::AllPositive(box.extents)) {
    genResultLast = GenResult::CollideBound;
    return std::nullopt;
  }
  // Taken before the first pieces are placed, so that these count towards minNode and growNum.
  // With 10 pieces in the list, growNum 5 and one first piece, growth gets 15 as its total and has
  // room for 4 more.
  const std::size_t before = poolLayer.size();
  if (!EnsureInitNode(box, poolLayer, nullptr, true, growNum, genResultLast)) return std::nullopt;
  if (!endListStart) {
    CollectUnconnectedPoints();
    if (unconnectedPointList.empty()) {
      genResultLast = GenResult::NoCandidate;
      return std::nullopt;
    }
    endListStart = OpenEnds();
  }

  // Attempts append to this copy. What lies behind poolLayer.size() belongs to the attempt and may
  // be taken back; the first pieces lie before it and stay.
  NodeList pool = poolLayer;
  const auto first = static_cast<std::ptrdiff_t>(poolLayer.size());
  for (int i = 0; i < failMax; ++i) {
    // The take-back waits for the next round instead of following the failure, which is how the
    // last attempt survives even when it fell short.
    if (pool.size() > poolLayer.size()) {
      SceneNode::PushInPool({pool.begin() + first, pool.end()});
      pool.resize(poolLayer.size());
      ++extraTry;
    }
    // A fresh copy for each round, so that nothing done to the ends in one attempt reaches the
    // next.
    Ends ends = *endListStart;
    ConnectPoint::GenToBounds_EndFirst(box, pool, ends, static_cast<int>(before) + growNum, ensureEnd, genResultLast);
    // minNode counts what has come since this call began, while the stop condition is shown the
    // whole list.
    if (static_cast<int>(pool.size() - before) < minNode || (checkStop && !TestStopCondition(pool))) continue;
    genResultLast = GenResult::OK;
    break;
  }
  RecordSceneNode(pool, poolLayer.size());
  return pool;
}

StartPoint::Ends StartPoint::OpenEnds() const {
  Ends ends;
  for (const auto& point : unconnectedPointList) ends.push_back({point, nullptr});
  return ends;
}

bool StartPoint::EnsureInitNode(const Bounds& parentBounds, NodeList& pool, const SceneNode* exceptionInPool,
                                bool bAddToPool, int growNum, GenResult& genRetLast) {
  genRetLast = GenResult::NoCandidate;
  if (CheckInitSceneNode()) return true;
  if (!initSet) return false;
  // Destroyed pieces must go first, or they would count as standing and not be replaced.
  std::erase_if(nodeList, [](const auto& node) { return !node; });
  // With initCount 3, one piece standing and growNum 5 there are two rounds; with growNum 1 there
  // is one.
  for (int i = std::min(initCount - static_cast<int>(nodeList.size()), growNum); i > 0; --i) {
    if (!PlaceInitNode(parentBounds, pool, exceptionInPool, bAddToPool, genRetLast)) return !nodeList.empty();
  }
  return !nodeList.empty();
}

/// False when nothing can be drawn.
bool StartPoint::PlaceInitNode(const Bounds& parentBounds, NodeList& pool, const SceneNode* exceptionInPool,
                               bool bAddToPool, GenResult& genRetLast) {
  SceneNode* const tmpl = initSet->RandSceneNode();
  if (!tmpl) return false;
  SceneNode& node = *ConnectPoint::CopySceneNodeGO(*tmpl, this, transform(), nullptr);
  Bounds area = initBounds;
  // The extents shrink by those of the piece: 10 less 3 leaves 7, so a piece whose limits are
  // centred on it stays inside initBounds.
  if (initBoundsContainBounds) area.extents -= node.limitBounds.extents;
  for (int i = 0; i < failMax; ++i) {
    node.transform().localPosition = CollisionUtil::RandomPointInBounds(area);
    genRetLast = ConnectPoint::CheckColidWithPool(node, parentBounds, pool, exceptionInPool, nullptr);
    if (genRetLast != GenResult::OK) continue;
    if (bAddToPool) pool.emplace_back(&node);
    nodeList.emplace_back(&node);
    return true;
  }
  SceneNode::nodePool().Push(node);
  // A piece that found no room is no reason to stop: the next draw may bring one that fits.
  return true;
}

bool StartPoint::CheckInitSceneNode() {
  // The cut to maxNode is written back and so outlasts this check. Otherwise a larger initCount
  // would ask for more first pieces than the land may have.
  initCount = std::min(initCount, maxNode);
  return static_cast<int>(nodeList.size()) >= initCount &&
         std::ranges::all_of(nodeList, [](const auto& node) { return static_cast<bool>(node); });
}

bool StartPoint::TestStopCondition(const NodeList& list) const {
  if (!stopCondition) return true;
  std::string fault;
  const bool isTrue = stopCondition->IsTrue(list, fault);
  isTrue ? GameDebugLog::Log("Stop Condition OK.") : GameDebugLog::LogError("Stop Condition FAIL : " + fault);
  return isTrue;
}

void StartPoint::RecordSceneNode(SceneNode& snNew) {
  // A piece entered twice would have its open points collected twice.
  if (std::ranges::find(nodeList, engine::Ptr(&snNew)) != nodeList.end()) return;
  nodeList.emplace_back(&snNew);
  snNew.CheckCPCanGrow();
}
void StartPoint::RecordSceneNode(const NodeList& snNewList, std::size_t idxBegin) {
  for (std::size_t i = idxBegin; i < snNewList.size(); ++i) {
    if (snNewList[i]) RecordSceneNode(*snNewList[i]);
  }
  // Built anew once all pieces are in, because CheckCPCanGrow may have closed points and new links
  // have used up others.
  CollectUnconnectedPoints();
}

void StartPoint::CollectUnconnectedPoints() {
  unconnectedPointList.clear();
  for (const auto& node : nodeList) {
    if (!node) continue;
    for (std::size_t i = 0; i < node->connectPoints.size(); ++i) {
      const auto& point = node->connectPoints[i];
      if (!point) {
        GameDebugLog::LogError("null ConnectPoint : " + node->object().name + " " + std::to_string(i));
      } else if (!point->IsConnected() && point->canGrow) {
        unconnectedPointList.push_back(point);
      }
    }
  }
}

void StartPoint::RemoveSceneNode(SceneNode& sn) {
  // The parent point opens again just when it still leads to this piece; otherwise another one may
  // hang there by now.
  if (sn.parentCP && sn.parentCP->childNode.get() == &sn) {
    sn.parentCP->childNode = nullptr;
    sn.parentCP->canGrow = true;
    unconnectedPointList.push_back(sn.parentCP);
  }
  sn.SetParentCP(nullptr, nullptr);
  for (const auto& point : sn.connectPoints) {
    if (!point) continue;
    // The link is cut from both sides. The child stays in nodeList as a piece without a parent.
    if (point->childNode) point->childNode->SetParentCP(nullptr, nullptr);
    point->childNode = nullptr;
    point->canGrow = true;
    // These points leave with the piece and must not be offered as open ends any longer.
    std::erase(unconnectedPointList, point);
  }
  std::erase(nodeList, engine::Ptr(&sn));
  sn.startPoint = nullptr;
}

void StartPoint::Clear() {
  nodeList.clear();
  unconnectedPointList.clear();
  DestroyAllChild(transform());
}

engine::Bounds StartPoint::TransformedInitBounds() const {
  return CollisionUtil::TransformBounds(initBounds, transform());
}
engine::Bounds StartPoint::TransformedGrowBounds() const {
  return CollisionUtil::TransformBounds(growBounds, transform());
}

}  // namespace Game::Logic::OfflineBattle
