#pragma once

namespace Game::Common {

/// The package's stores in the player's data folder, where scripts are read from and updates are written to.
class InstalledData {
 public:
  /// Opens the stores. Copies them from the package first when they are missing, come from other data than the package
  /// carries now, or are damaged: then all updates are to be fetched again. An archive that proves damaged later makes
  /// the next start do so. Throws std::system_error when copying fails; the next call begins anew.
  static void Open();
  static void Close();

  /// Whether the data folder holds the data of this very package, and none of it was found damaged.
  static bool IsCurrent();
  // Around a copy that somebody else makes: one that is cut off in between is made anew by the next start.
  static void BeginCopy();
  static void EndCopy();
};

}  // namespace Game::Common
