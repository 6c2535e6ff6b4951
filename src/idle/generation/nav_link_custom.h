#pragma once

#include <vector>

#include "engine/animation/systems.h"
#include "engine/math.h"

namespace engine {
class Body;
class Collider;
}  // namespace engine

namespace Game::Logic::OfflineBattle {

/// A box across a gap, a step or a bridge that the navigation mesh does not cross. Its object carries the box and a
/// body.
class NavLinkCustom final : public engine::Listed<NavLinkCustom> {
 public:
  /// Every enabled link, the first one first.
  static const std::vector<NavLinkCustom*>& navLinkCustoms() { return all(); }

  void OnStart() override;

  /// Whether a point of its own space is in it.
  bool IsIn(engine::Vector3 p) const;
  /// Finds where somebody who stands and looks like that comes out. False when there is no such place.
  bool CalcExitPoint(const engine::Transform& tEnter, engine::Vector3& vExit) const;

 private:
  engine::Ptr<engine::Collider> box_;
  engine::Ptr<engine::Body> rb_;
};

/// Notices when its figure enters a link, and says where it will come out. Whoever moves the figure carries it across.
class NavAgentCustom final : public engine::Component {
 public:
  int detectLinkLayer = 0;
  bool bEnterLink = false;  // until the one who moves it clears it
  bool bExitLink = false;
  engine::Vector3 vEnter, vExit;  // in the world
  engine::Ptr<NavLinkCustom> linkIn;

  void OnEnter(NavLinkCustom& link);
  void OnExit();
  void OnUpdate() override;
};

}  // namespace Game::Logic::OfflineBattle
