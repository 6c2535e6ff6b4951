#pragma once

#include <string>
#include <string_view>

/// Tells how strong the device is.
class HuxQuality {
 public:
  enum class QualityLevel { Low, Medium, High };

  struct Device {
    std::string operatingSystem;
    bool openGlEs2 = false;                    // knows nothing newer
    int systemMemory = 0, graphicsMemory = 0;  // MB
  };

  static QualityLevel GetHardwareQuality();
  static QualityLevel Grade(const Device& device);
  /// Reads "Android OS 8.1.0 / ...". False unless there are exactly three numbers.
  static bool GetAndroidVersion(std::string_view operatingSystem, int& major, int& middle, int& minor);
  /// Whether the device draws with the shader of the figures. It does so into two by two pixels; only a failure is
  /// remembered.
  static bool CheckCartoonShader();
};
