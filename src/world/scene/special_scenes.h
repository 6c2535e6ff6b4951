#pragma once

#include "engine/animation/director.h"

namespace Game::Common {

/// Lies in the scene of the opening film, and leads from there to the start of the game.
class MediaPlayManager final : public engine::Component {
 public:
  void OnStart() override;
  /// Goes on when the film is over.
  void PlayerEnd();
};

/// Lies in the scene in which heroes are summoned, and survives it.
class HeroSummonScene final : public engine::Component {
 public:
  void OnCreate() override;
  /// Calls `stopped` whenever what plays there has come to its end.
  void OnStopped(engine::Director* pd, engine::Delegate<engine::Director&> stopped);
};

}  // namespace Game::Common
