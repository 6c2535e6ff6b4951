/*
 * Chooses the place where the land continues and tidies up once a piece has grown there. A caller
 * takes a spot from Nearest or First, lets the root grow a piece on it, and may hand that piece
 * back through TakeBackIfItTurns. Complete comes last and needs the length of actualStartPoints
 * from before the growth, because it tells new start points from old ones by their index alone.
 */
#include "idle/generation/growth_spot.h"

#include <limits>

#include "idle/generation/scene_node_pool.h"

namespace Game::Logic::OfflineBattle {

GrowthSpot GrowthSpot::Nearest(const SceneGenRoot& root, engine::Vector3 position) {
  GrowthSpot spot;
  float best = std::numeric_limits<float>::max();
  const auto consider = [&](const engine::Transform& place, StartPoint* start, ConnectPoint* connect) {
    // Only the order of the distances matters, so the squared length does without a root.
    const float distance = (place.position() - position).SquaredLength();
    if (distance >= best) return;
    best = distance;
    spot = {start, connect};
  };
  for (const auto& start : root.initStartPoints) {
    if (!start) continue;
    if (!start->CheckInitSceneNode()) consider(start->transform(), start.get(), nullptr);
    for (const auto& point : start->unconnectedPointList) {
      if (point) consider(point->transform(), start.get(), point.get());
    }
  }
  return spot;
}
GrowthSpot GrowthSpot::First(const SceneGenRoot& root) {
  return {root.initStartPoints.empty() ? nullptr : root.initStartPoints.front(), nullptr};
}

engine::Transform* GrowthSpot::place() const {
  return connect ? &connect->transform() : start ? &start->transform() : nullptr;
}
bool GrowthSpot::FacesBack(float tolerance) const {
  // The right axis is the direction of growth: right.x = -0.5 gives 0.5 and faces back, while a
  // sideways point with 0 does not.
  return connect && -connect->transform().right().x > tolerance;
}

bool GrowthSpot::TakeBackIfItTurns() const {
  const engine::Ptr<SceneNode> piece = connect ? connect->childNode : nullptr;
  if (!piece) return false;
  const engine::Vector3 from = connect->transform().position();
  for (const auto& point : piece->connectPoints) {
    if (!point || !point->canGrow) continue;
    // A point behind the joint condemns the whole piece: from x = 10 to a point straight behind at
    // x = 8, the negated direction is 1, above 0.0001.
    if (-(point->transform().position() - from).Normalized().x <= 0.0001f) continue;
    SceneNode::nodePool().Push(*piece);
    return true;
  }
  return false;
}

void GrowthSpot::Complete(SceneGenRoot& root, std::size_t formerStartPoints, std::size_t most) const {
  // Growing may append to actualStartPoints and move its storage, hence the index and the end
  // fixed beforehand.
  const std::size_t end = root.actualStartPoints.size();
  for (std::size_t i = formerStartPoints; i < end; ++i) {
    if (StartPoint* const brought = root.actualStartPoints[i].get()) root.GenToBounds_EndFirst(brought);
  }
  if (!start || start->layer != 0) return;
  // Empty handles go first, so that they do not count as pieces and front() can be dereferenced.
  // The loop relies on Push taking the piece out of nodeList.
  std::erase_if(start->nodeList, [](const auto& piece) { return !piece; });
  while (start->nodeList.size() > most) SceneNode::nodePool().Push(*start->nodeList.front());
}

}  // namespace Game::Logic::OfflineBattle
