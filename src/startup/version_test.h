#pragma once

#include "common/log/game_debug_log.h"
#include "common/log/singleton.h"

namespace Game::Common {

/// Logs a line each, to see that an update has brought new host code.
class VersionTest : public Singleton<VersionTest> {
 public:
  static void Test() { GameDebugLog::Log("=========VersionTest  Test============"); }
  static void Test1() { GameDebugLog::Log("=========VersionTest  Test1============"); }
};

}  // namespace Game::Common
