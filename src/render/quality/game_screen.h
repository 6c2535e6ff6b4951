#pragma once

#include <functional>
#include <utility>

/// Chooses how many pixels the game draws.
class GameScreen {
 public:
  /// Notes the size of the whole display, once.
  static void Init();
  /// Limits the picture to that many pixels in height; 0 or less: as usual on this kind of machine, which on a desktop
  /// is a window. A desktop has no limits, and `onComplete` is not called for one.
  static void ChangeScreenSize(int limitHeight, std::function<void()> onComplete);
  /// No limit.
  static std::pair<int, int> LoadMicroClientShellResolutionSetting() { return {-1, -1}; }
};
