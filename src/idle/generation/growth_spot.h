#pragma once

#include "idle/generation/scene_gen_root.h"

namespace Game::Logic::OfflineBattle {

/// Where the land goes on: at an open point, or at a start point that lacks its first piece. All land grows towards +x.
struct GrowthSpot {
  engine::Ptr<StartPoint> start;
  engine::Ptr<ConnectPoint> connect;

  /// The nearest one of the root's first start points; the first of several.
  static GrowthSpot Nearest(const SceneGenRoot& root, engine::Vector3 position);
  static GrowthSpot First(const SceneGenRoot& root);

  /// The place of the spot, or null.
  engine::Transform* place() const;
  /// Whether a piece that grew here would lead back.
  bool FacesBack(float tolerance) const;
  /// Whether the piece that has grown here does. It then is in the pool.
  bool TakeBackIfItTurns() const;
  /// Completes what the pieces since then have brought with them, and drops the oldest pieces beyond `most`.
  void Complete(SceneGenRoot& root, std::size_t formerStartPoints, std::size_t most) const;

  friend bool operator==(const GrowthSpot&, const GrowthSpot&) = default;
};

}  // namespace Game::Logic::OfflineBattle
