#pragma once

/// Writes what the device can do into the log.
class SystemInfoPrint {
 public:
  /// Only in debug builds: the device's name is the player's business.
  static void Print();
};
