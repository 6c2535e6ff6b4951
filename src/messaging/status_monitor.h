#pragma once

#include "rpc/singleton.h"

namespace com::zemo::mirl {

/// Tells the control center when the device gets another network, or loses it.
class StatusMonitor : public Singleton<StatusMonitor> {
 public:
  void Report();
  void OnUpdate() override { Report(); }

  /// Whether the player has left the application.
  static bool IsBackground();

 private:
  int reported_ = -2;
};

}  // namespace com::zemo::mirl
