#pragma once

#include <string_view>
#include <vector>

#include "engine/math.h"

namespace Game::Common::Navigation {

/// Says where entities can stand and walk, whatever it knows that from. What counts is the ground as seen from above.
class INavigator {
 public:
  using Vector3 = engine::Vector3;

  virtual ~INavigator() = default;
  /// Whether the entity was sent there.
  virtual bool Navigator(int entityId, Vector3 targetPosition) = 0;
  virtual bool IsWalkable(int entityId, Vector3 position) = 0;
  /// Whether the position itself is on the ground. `hit` gets x, y and z of the nearest place that is, or zeros.
  virtual bool SamplePosition(Vector3 sourcePosition, std::vector<float>& hit, float maxDistance, int areaMask) = 0;
};

/// Asks the engine's navigation mesh.
class KilnNavMesh final : public INavigator {
 public:
  bool Navigator(int entityId, Vector3 targetPosition) override;  // sends nobody
  bool IsWalkable(int entityId, Vector3 position) override;
  bool SamplePosition(Vector3 sourcePosition, std::vector<float>& hit, float maxDistance, int areaMask) override;
};

/// For map data of a kind that does not exist yet: there is no ground.
class IdleNavMesh final : public INavigator {
 public:
  void Init(std::string_view /*mapData*/) {}
  bool Navigator(int, Vector3) override { return false; }
  bool IsWalkable(int, Vector3) override { return false; }
  bool SamplePosition(Vector3, std::vector<float>& hit, float, int) override {
    hit.assign(3, 0);
    return false;
  }
};

class IdleNavMeshNative {};

}  // namespace Game::Common::Navigation
