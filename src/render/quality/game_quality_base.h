/*
 * Holds one shared set of quality settings beside the inherited level; storing new settings leaves
 * the level as it was.
 */
#pragma once

#include "render/quality/game_quality_info.h"

/// The quality in force. Main thread only.
class GameQualityBase : public QualityLevels {
 public:
  static inline GameQualityInfo mCurrentQualityInfo;

  static QualityLevelType GetGameQualityLevel() { return mQualityLevel; }
  static bool CanEnablePP() { return mQualityLevel == QualityLevelType::High; }
  static const GameQualityInfo& GetGameQualityConfig() { return mCurrentQualityInfo; }
  // Null keeps the settings in force.
  static void SetGameQualityConfig(const GameQualityInfo* info) {
    if (info) mCurrentQualityInfo = *info;
  }
};
