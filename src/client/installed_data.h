#pragma once

namespace Game::Common {

/// The package's stores in the player's data folder, where scripts are read from and updates are written to.
class InstalledData {
 public:
  /// Opens the stores. On the first run, and when the package carries other data than the installed one came from,
  /// copies them first. Throws std::system_error when that fails; the next call begins anew.
  static void Open();
  static void Close();
};

}  // namespace Game::Common
