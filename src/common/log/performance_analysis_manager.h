#pragma once

#include "common/log/mono_singleton.h"

namespace Game::Common {

/// What testers switch in the debug window to find out what effects cost.
class PerformanceAnalysisManager : public MonoSingleton<PerformanceAnalysisManager> {
 public:
  bool StatisticsEffect = false;  // effects are counted
  bool ShowBattleEffect = true;   // effects of fights are shown

  /// Forgets what was counted.
  void Clear();
  /// Writes it to "FrameData.txt" in the data folder. Throws std::system_error.
  void Save();
};

}  // namespace Game::Common
