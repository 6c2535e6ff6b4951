#pragma once

#include <string>

#include "common/log/singleton.h"

namespace Game::Common {

/// Whether the client runs on the resources of an older client, and which features the scripts have switched on.
class VersionManager : public Singleton<VersionManager> {
 public:
  static inline std::string OLDVERSION_RESOURCE_PREFIX = "_v1_old";

  /// Whether the server list allows it and the scripts have chosen it.
  bool isCompatible() const { return resCompatibleOn > 0 && clientVersion == 1; }
  /// The number in the package's "Config/compatibleversion.txt", 0 without the file. Throws std::invalid_argument when
  /// it is none.
  int GetCurrentPackageVersion() const;
  /// Starts the scripts again, on the resources that count now.
  void ReLoad();

  void SetSwitchVersion(int value) { switchVersion = value; }
  int GetSwitchVersion() const { return switchVersion; }
  void SetClientVersion(int value) { clientVersion = value; }
  int GetClientVersion() const { return clientVersion; }
  void SetSwitchState(int value) { switchState = value; }
  int GetSwitchState() const { return switchState; }
  void SetState(int value) { state = value; }
  int GetState() const { return state; }

  int clientVersion = -1;  // 1: on the resources of an older client
  int switchVersion = -1;  // feature level
  std::string loginmsg;
  int state = 0, switchState = 0;
  int resCompatibleOn = 0;  // what the loaded server list says; 0 without one
};

}  // namespace Game::Common
