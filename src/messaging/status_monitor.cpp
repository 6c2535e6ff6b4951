/*
 * Passes changes of the engine's network on to the control center.
 */
#include "messaging/status_monitor.h"

#include "engine/device/network.h"
#include "messaging/mirl_control_center.h"
#include "rpc/connection_monitor.h"

namespace com::zemo::mirl {

void StatusMonitor::Report() {
  const int network = static_cast<int>(engine::Network::reachability);  // in the order of NetworkType, from 0
  // reported_ starts at -2 and networks count from 0, so the first call reports too.
  if (std::exchange(reported_, network) != network) MirlControlCenter::NetworkChanged(network);
}

bool StatusMonitor::IsBackground() {
  return ConnectionMonitor::Instance().isBackground();
}

}  // namespace com::zemo::mirl
