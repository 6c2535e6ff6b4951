#pragma once

#include <functional>
#include <optional>

#include "engine/device/screen.h"
#include "render/quality/game_quality_base.h"

/// Grades the device once, and switches everything that costs time to the quality level. Main thread only.
class GameQuality : public GameQualityBase {
 public:
  // As they were at the start; scripts tell the rest.
  static inline int OriginScreenWidth = 0, OriginScreenHeight = 0;
  static inline int PPI = 0;
  static inline float ScreenInches = 1, ScreenScale = 1;

  static inline QualityLevelType mCpuQuality = QualityLevelType::Medium, mGpuQuality = QualityLevelType::Medium,
                                 mMemoryQuality = QualityLevelType::Medium;
  static inline bool mEnableHiFPS = false;

  /// Chooses a level for the device. Call it once a run.
  static void Init();
  static bool hasBegun() { return inited_; }
  static void Clear() {}
  /// Makes the level the one in force; the player's setting stays. Others than 1 to 3 are logged and ignored.
  static void SetQuality(QualityLevelType level);
  /// Does the same and saves it; nothing for the level in force, unless `force` is set.
  static void SaveQualitySetting(QualityLevelType level, bool force);
  static void SetEnableHiFPS(bool on);
  static bool GetEnableHiFPS() { return mEnableHiFPS; }

  static QualityLevelType GetHardWareLevel() { return mHardWareLevel; }
  static QualityLevelType GetCpuQuality() { return mCpuQuality; }
  static QualityLevelType GetGpuQuality() { return mGpuQuality; }
  static QualityLevelType GetMemoryQuality() { return mMemoryQuality; }
  static bool IsLowQuality() { return IsHardWareLowQuality() || mQualityLevel == QualityLevelType::Low; }
  static bool CanEnableFXAA() { return false; }
  /// Takes what a script knows better than the device's own grade. A hardware level outside 1 to 3 is logged and
  /// ignored.
  static void SetHarewareQuality(QualityLevelType cpu, QualityLevelType gpu, QualityLevelType memory,
                                 QualityLevelType hardware);
  static void SetScreenInfo(float screenInches, int ppi);

  /// Computes how many pixels the level allows; setResolution applies it.
  static void changeResolutionLevel();
  static void setResolution();
  static bool IsNeedChangeResolution();
  /// Puts larger ones first.
  static int CompareRes(const engine::Screen::Resolution& a, const engine::Screen::Resolution& b);

  /// Chooses how shaders compute light at this level.
  static void setHuxLightQuality();
  static void OnEnterScene();
  static void setRealShadow();

  /// Makes all as before the first start, for tests.
  static void Reset();

 private:
  static GameQualityInfo& InfoOf(QualityLevelType level);
  static bool IsLevel(QualityLevelType level, const char* user);
  static void PaceLoading();

  static inline std::optional<GameQualityInfo> infos_[3];
  static inline bool inited_ = false, switched_ = false;
  static inline bool changeResolution_ = false;
  static inline int targetWidth_ = 0, targetHeight_ = 0;
};
