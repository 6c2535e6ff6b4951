#pragma once

#include <functional>
#include <string>

namespace engine {

/// The running program as the operating system sees it.
class Application {
 public:
  /// Where the program may write, without a trailing slash; made when missing.
  static const std::string& dataPath() { return dataPath_; }
  static void SetDataPath(const std::string& path);
  /// The package's built-in data, read only, without a trailing slash.
  static inline std::string packagePath = PACKAGE_FOLDER;

  static inline std::string version = "1.0.0";
  static inline std::string identifier = "game.heroes.client";
  static inline std::string company = "Heroes";
  static inline bool runInBackground = false;

  /// Whether it begins as http or https addresses do.
  static bool IsWebAddress(std::string_view address) {
    return address.starts_with("https://") || address.starts_with("http://");
  }
  /// Shows a web page in the system's browser. False for any other address, and where there is no browser.
  static bool OpenUrl(const std::string& address);
  /// Takes the place of the system's browser. A hook for machines that must not open one, such as those of tests.
  static inline std::function<bool(const std::string& address)> browser;

  /// Leaves or returns to the foreground: components hear OnApplicationPause.
  static void Pause(bool paused);
  static bool paused() { return paused_; }
  /// Gains or loses the player's input: components hear OnApplicationFocus.
  static void Focus(bool focused);
  static bool focused() { return focused_; }

  /// The loop ends after the present frame, and the program with this status unless an earlier request gave another
  /// than 0. Any thread, and signal handlers, may ask.
  static void RequestQuit(int status = 0) noexcept;
  /// The program is to end with this status, whenever that is. The first one other than 0 counts.
  static void SetExitStatus(int status) noexcept;
  static int exitStatus() noexcept;
  static bool quitRequested() noexcept;
  /// Components hear OnApplicationQuit, then everything is destroyed and settings are saved. When they cannot be, the
  /// program ends with 1.
  static void Quit();

 private:
  static inline std::string dataPath_;
  static inline bool paused_ = false;
  static inline bool focused_ = true;
};

}  // namespace engine
