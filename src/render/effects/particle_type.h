#pragma once

namespace Game::Common {

/// What an effect belongs to; live effects are counted and cleared by it.
enum class EParticleType : int {
  Unknown = 0,
  User = 1,
  Player = 2,
  Animation = 3,
  UI = 4,
  Static = 5,
  FullScreen = 6,
  Bullet = 7,
  FreezeFrameAnimation = 8,  // goes on while a blow is stressed
  FreezeFrameSkill = 9,
  Other = 10,
  UIFullScreen = 11,  // stands below the root of the interface
};

}  // namespace Game::Common
