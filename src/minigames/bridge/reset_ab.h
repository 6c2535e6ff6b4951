#pragma once

#include "minigames/two_looks.h"

namespace Game::Logic::BuildBridge {

/// Shows something in look A or B: by two children, or by a copy of one of two templates.
class ResetAB final : public TwoLooks {
 public:
  /// Shows the first child for 0, the second for 1.
  void ResetABSyte(int type);

  /// Shows a copy where bridges are built, in the look that counts there.
  void OnCreate() override;
};

}  // namespace Game::Logic::BuildBridge
