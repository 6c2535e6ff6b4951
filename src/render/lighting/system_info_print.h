#pragma once

/// Writes what the device can do into the log.
class SystemInfoPrint {
 public:
  /// Prints in debug builds only: the device's name is the player's business.
  static void Print();
};
