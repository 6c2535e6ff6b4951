#pragma once

#include "minigames/two_looks.h"

namespace Game::Logic::Screwdriver {

/// Shows a copy of one of two looks, as the workbench has chosen when this starts.
class RepairResetAB final : public TwoLooks {
 public:
  bool isAutoLoad = true;

  /// Chooses a look unless one is chosen.
  void Init();
  void Load() override;

  void OnStart() override;

  static void Fields(auto& self, auto&& field) {
    TwoLooks::Fields(self, field);
    field("isAutoLoad", self.isAutoLoad);
  }
};

}  // namespace Game::Logic::Screwdriver
