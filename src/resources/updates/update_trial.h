#pragma once

#include <string>

namespace Game::Common {

/// An update takes the place of scripts that worked. Its own are on trial until a start has led from their first line
/// to the login screen: when they fail on this way, or the program ends before for the second time, the package's
/// scripts come back, and for an hour the same update is not installed again.
class UpdateTrial {
 public:
  // Any thread.
  /// Whether the archive with that MD5 is not to be installed for the time being.
  static bool HasFailed(const std::string& md5);
  /// Called when an archive's scripts are about to take their place. Throws std::runtime_error when they have failed.
  static void Begin(const std::string& archivePath);

  // Main thread only.
  /// Called when the scripts are about to start. Returns false when the update's earlier starts came to nothing.
  static bool Enter();
  /// Ends the trial: the update counts as failed. Returns false when there is none.
  static bool Fail();
  /// Called when the login screen is there.
  static void Succeed();
  /// Called when the program ends.
  static void Leave();
};

}  // namespace Game::Common
