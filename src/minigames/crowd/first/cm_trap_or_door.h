#pragma once

#include <vector>

#include "minigames/crowd/organ.h"

namespace Game::Logic::CountMaster {

/// A door or a trap for scripts that run the game themselves: only its looks.
class CMTrapOrDoor : public Organ {
 public:
  void SimulationTriggerEnter() { ShowUsed(); }
  /// Returns its place in the world: here always in the same list, for scripts in a new table.
  const std::vector<float>& GetPositionList();
  void HindenItemEff() { Open(); }

 private:
  std::vector<float> place_ = std::vector<float>(3);
};

}  // namespace Game::Logic::CountMaster
