#pragma once

#include <string>
#include <vector>

namespace Game::Common {

/// The package's two stores, "script" and "assetbundle", in the player's data folder, where scripts are read from and
/// updates are written to. Each is copied from the package when it is missing, comes from other data than the package
/// carries now, or proved damaged; the scripts also when an update has failed. The other one stays as it is.
class InstalledData {
 public:
  /// Opens the stores, and copies first what is to be copied. An archive that proves damaged later makes the next start
  /// do so. Throws std::system_error when copying fails; the next call begins anew.
  static void Open();
  static void Close();

  /// Whether nothing is to be copied.
  static bool IsCurrent() { return Outdated().empty(); }
  /// Both stores are to be copied.
  static void Forget();
  // Around a copy that somebody else makes: one that is cut off in between is made anew by the next start.
  /// Makes room for the stores that are to be copied and returns their names.
  static std::vector<std::string> BeginCopy();
  static void EndCopy(const std::vector<std::string>& stores);

  /// Called when the scripts of an update that is on trial have failed: with the next Open the package's come back.
  /// Returns false, and nothing changes, without such an update.
  static bool DropUpdate();

 private:
  static std::vector<std::string> Outdated();
};

}  // namespace Game::Common
