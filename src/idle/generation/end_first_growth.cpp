/*
 * Grows land from a list of open ends. Each round draws an end at random and tries a single piece
 * there, or a chain if the point has a section; the result is gathered in a separate group and
 * joins the pool only when accepted as a whole. Caps take part in this: an end's old cap is
 * ignored while its replacement is tested, and leaves the pool once that is accepted. Rejected
 * groups go back to the node pool, and the point gets its former child again.
 */
#include <algorithm>

#include "engine/random.h"
#include "idle/generation/collision_util.h"
#include "idle/generation/connect_point.h"
#include "idle/generation/scene_node_pool.h"
#include "idle/generation/section_def.h"

// Grows land so that it can stop after any piece: what may become an end is closed at once.
namespace Game::Logic::OfflineBattle {
namespace {

using engine::Bounds;
using engine::Ptr;
using GenResult = ConnectPoint::GenResult;
using Ends = std::vector<ConnectEndPoint>;

/// How often an end is asked when only the land before the last piece was in the way, or its chain had no pieces.
constexpr int kMaxDraws = 10;

/// One call's work on a list of ends.
struct Growth {
  const Bounds& bounds;
  NodeList& pool;
  Ends& ends;
  const bool ensureEnd;
  GenResult& last;

  // Grown and Failed both take the end off the list. Again keeps it for another draw, until
  // kMaxDraws is reached.
  enum class Outcome { Grown, Failed, Again };

  /// False when no cap fits.
  bool CapAll();
  Outcome GrowAt(const ConnectEndPoint& end);
  Outcome GrowPiece(const ConnectEndPoint& end);
  Outcome GrowSection(const ConnectEndPoint& end);
  /// Adds a cap for each open point of the piece to the group.
  Outcome CapPiece(const SceneNode& piece, const SceneNode* replaced, NodeList& group, Ends& newEnds);
  void Accept(const ConnectEndPoint& end, const NodeList& group, const Ends& newEnds);
};

bool Growth::CapAll() {
  const std::size_t before = pool.size();
  bool failed = false;
  for (ConnectEndPoint& end : ends) {
    if (end.node || !end.connect) continue;
    last = end.connect->GenOneSceneNodeAndCheckColid(end.node, bounds, pool, nullptr, true, true);
    // Having nothing to draw is no failure, as such an end may stay open. The result is false only
    // if some cap did not fit and not one was added.
    failed = failed || (last != GenResult::OK && last != GenResult::NoCandidate);
  }
  return !failed || pool.size() != before;
}

Growth::Outcome Growth::GrowAt(const ConnectEndPoint& end) {
  if (!end.connect) return Outcome::Failed;
  const Ptr<SceneNode> former = end.connect->childNode;
  const Outcome outcome = end.connect->section ? GrowSection(end) : GrowPiece(end);
  // The rejected piece is already back in the node pool, but the point still refers to it.
  // Restoring the former child, often the old cap, keeps the point in step with the pool.
  if (outcome != Outcome::Grown) end.connect->childNode = former;
  return outcome;
}

Growth::Outcome Growth::GrowPiece(const ConnectEndPoint& end) {
  Ptr<SceneNode> piece;
  // The old cap stands where the piece will go, so it is left out of the test. The piece is not
  // added to the pool yet, since its caps may still fail.
  last = end.connect->GenOneSceneNodeAndCheckColid(piece, bounds, pool, end.node.get(), false, false);
  if (!piece) return Outcome::Failed;
  NodeList group{piece};
  Ends newEnds;
  if (ensureEnd) {
    const Outcome outcome = CapPiece(*piece, end.node.get(), group, newEnds);
    if (outcome != Outcome::Grown) {
      SceneNode::PushInPool(group);
      return outcome;
    }
  }
  Accept(end, group, newEnds);
  return Outcome::Grown;
}

Growth::Outcome Growth::CapPiece(const SceneNode& piece, const SceneNode* replaced, NodeList& group, Ends& newEnds) {
  bool abort = false, onlyNoCandidate = true;
  for (const Ptr<ConnectPoint>& point : piece.connectPoints) {
    if (!point) continue;
    Ptr<SceneNode> cap;
    // A point outside the area fails without a draw. The others are tested against the pool, which
    // does not hold the new piece, so a cap cannot collide with the piece it sits on.
    last = CollisionUtil::Contains(bounds, point->transform().position())
               ? point->GenOneSceneNodeAndCheckColid(cap, bounds, pool, replaced, false, true)
               : GenResult::CollideBound;
    abort = abort || last == GenResult::Collide || last == GenResult::CollideBound;
    onlyNoCandidate = onlyNoCandidate && last == GenResult::NoCandidate;
    if (cap) group.push_back(cap);
    // A point with nothing to draw becomes an end without a cap. One whose cap hit the parent
    // piece is left out of the new ends, but does not reject the piece.
    if (last == GenResult::OK || last == GenResult::NoCandidate) newEnds.push_back({point, cap});
  }
  if (abort) return Outcome::Failed;
  // A group of one is the piece without caps. That is accepted if it has no points or none had a
  // candidate; if a cap hit the parent piece instead, another draw may turn out better.
  return group.size() == 1 && !onlyNoCandidate ? Outcome::Again : Outcome::Grown;
}

Growth::Outcome Growth::GrowSection(const ConnectEndPoint& end) {
  NodeList chain;
  ConnectEndPoint open;
  last = end.connect->GenSectionAndCheckColid(chain, open, bounds, pool, end.node.get(), ensureEnd);
  if (last != GenResult::OK) return Outcome::Failed;
  if (open.connect == end.connect) {  // the chain was to have no pieces
    SceneNode::PushInPool(chain);
    return Outcome::Again;
  }
  Accept(end, chain, open.connect ? Ends{open} : Ends());
  return Outcome::Grown;
}

void Growth::Accept(const ConnectEndPoint& end, const NodeList& group, const Ends& newEnds) {
  // The old cap leaves the list before it is handed back, so that the pool of placed land never
  // refers to a piece free for reuse.
  if (end.node) {
    std::erase(pool, end.node);
    SceneNode::nodePool().Push(*end.node);
  }
  pool.insert(pool.end(), group.begin(), group.end());
  ends.insert(ends.end(), newEnds.begin(), newEnds.end());
}

}  // namespace

void ConnectPoint::GenToBounds_EndFirst(const Bounds& parentBounds, NodeList& pool, Ends& endList, int maxNode,
                                        bool ensureEnd, GenResult& genResultLast) {
  genResultLast = GenResult::NoCandidate;
  Growth growth{parentBounds, pool, endList, ensureEnd, genResultLast};
  if (ensureEnd && !growth.CapAll()) return;

  std::vector<int> draws(endList.size());  // of each end
  // Caps count as pieces, and a group is added whole, so the limit can be passed: with 9 of 10, a
  // piece with two caps that replaces one cap makes 9 - 1 + 3 = 11.
  while (static_cast<int>(pool.size()) < maxNode && !endList.empty()) {
    const auto index = engine::Random::Range(0, static_cast<int>(endList.size()));
    const auto at = static_cast<std::size_t>(index);
    // A copy, because Accept appends to endList and may move its elements.
    const ConnectEndPoint end = endList[at];
    if (growth.GrowAt(end) == Growth::Outcome::Again && ++draws[at] < kMaxDraws) continue;
    // New ends were appended at the back, so the index still names this one. Removing the same
    // index from draws and then resizing keeps both lists aligned and starts the new ends at 0.
    endList.erase(endList.begin() + index);
    draws.erase(draws.begin() + index);
    draws.resize(endList.size());
  }
}

ConnectPoint::GenResult ConnectPoint::GenSectionAndCheckColid(NodeList& poolNew, ConnectEndPoint& endPoint,
                                                              const Bounds& parentBounds, const NodeList& pool,
                                                              const SceneNode* exceptionInPool, bool bAddEnd) {
  poolNew.clear();
  endPoint = {};
  section->Reset();
  const int length = section->RandLen();
  const SceneNode* const grandparent = GetParentSceneNode();
  ConnectPoint* current = this;
  // The extra last round is for the cap: with length 3, rounds 0 to 2 add pieces and round 3
  // closes the chain. Without bAddEnd it returns there and endPoint stays empty.
  for (int i = 0; i <= length; ++i) {
    const bool isCap = i == length;
    if (isCap && !bAddEnd) return GenResult::OK;
    const SceneNodeSet* const set = section->NextSet();
    // A chain of pieces without points of their own ends early, like one for which nothing was drawn.
    SceneNode* const piece = !current ? nullptr
                             : isCap  ? current->GenOneSceneNode(true)
                                      : current->GenOneSectionSceneNode(set);
    if (piece) poolNew.emplace_back(piece);
    const GenResult result =
        piece ? CheckColidWithPool(*piece, parentBounds, pool, exceptionInPool, grandparent) : GenResult::NoCandidate;
    if (result != GenResult::OK) {
      SceneNode::PushInPool(poolNew);
      poolNew.clear();
      return result;
    }
    if (isCap) {
      // With length 0 this is still the point the chain started from, by which GrowSection
      // recognises a chain without pieces.
      endPoint = {current, piece};
    } else {
      // May become null. The next round then finds no candidate and the whole chain is taken back,
      // unless that round is the last and no cap is wanted.
      current = piece->FindFarestConnectPoint(current->transform().position());
    }
  }
  return GenResult::OK;
}

}  // namespace Game::Logic::OfflineBattle
