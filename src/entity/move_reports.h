#pragma once

#include <array>

#include "engine/math.h"

namespace Game::Logic::Entity {

/// What the server heard last of a character's place and facing, for each kind of report.
class MoveReports {
 public:
  enum Kind { Run, Move, Stand, Stop, kKinds };

  struct Report {
    engine::Vector3 position, direction = engine::kForward;
  };

  /// Sends one unless it would tell nothing new. A run counts from half a unit of way on, seen from above.
  void Send(Kind kind, int entityId, Report now);

 private:
  std::array<Report, kKinds> last_;
};

}  // namespace Game::Logic::Entity
