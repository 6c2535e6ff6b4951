#pragma once

namespace Game::Common {

/// What the player is asked when downloads fail, and what the answers do.
class DownloadDialogs {
 public:
  /// A list of files did not come.
  static void AskAboutList();
  /// Files cannot be written. Does nothing while a question is on the screen.
  static void TellWriteFailure();

  static void TryAgain();
  static void Quit();
};

}  // namespace Game::Common
