#pragma once

namespace Game::Logic {

class PinballManager;

class PinballTableLoader {
 public:
  /// Hands over what the sheets ConfPinballTableBullet and ConfPinballTableObject say of balls and things. A sheet that
  /// is missing changes nothing.
  static void Load(PinballManager& manager);
};

}  // namespace Game::Logic
