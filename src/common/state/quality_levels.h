#pragma once

/// How much work the picture may be; also how strong a device or a part of it is.
enum class QualityLevelType : int { Low = 1, Medium = 2, High = 3 };

/// GameQuality writes these; anybody reads them, at any time.
struct QualityLevels {
  static inline QualityLevelType mQualityLevel = QualityLevelType::High;   // in force
  static inline QualityLevelType mHardWareLevel = QualityLevelType::High;  // the device's
  static inline float mResolutionLevel = 0.75f;                            // shares of the screen's

  /// Whether the device is so weak that work is spread over frames.
  static bool IsHardWareLowQuality() { return mHardWareLevel == QualityLevelType::Low; }
};
