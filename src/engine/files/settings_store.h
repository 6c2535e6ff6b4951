#pragma once

#include <string>
#include <string_view>

namespace engine {

/// The player's settings and possessions: whole numbers, floats and texts by name, kept across runs. A key holds one
/// kind. The frame of a change begins to save it, at most twice a second. Whatever ends the program or damages the
/// file, the next start finds everything as the last save or the one before left it. Main thread only.
class SettingsStore {
 public:
  /// Reads the file when there is one; when that is damaged or lost, what an unfinished save or the one before has left
  /// beside it. Where nothing is whole it takes the lines of the file that can be read. Throws when the file is there
  /// and cannot be opened, as when another user keeps it to themselves: the next save would replace it.
  static void Open(const std::string& path);
  /// Blocks until all changes are on the disk. When they cannot be written, Update tries again later.
  static void Save();
  /// Begins to save what has changed, in the background. The loop calls it once a frame.
  static void Update();
  /// False after a save that has failed, until another one succeeds: what has changed since would be lost.
  static bool canSave();

  static bool Has(std::string_view key);
  static void Delete(std::string_view key);
  static void DeleteAll();

  /// The default when the key is missing or holds another kind.
  static int GetInt(std::string_view key, int fallback = 0);
  static float GetFloat(std::string_view key, float fallback = 0);
  static std::string GetText(std::string_view key, std::string_view fallback = "");
  static void SetInt(std::string_view key, int value);
  static void SetFloat(std::string_view key, float value);
  static void SetText(std::string_view key, std::string_view value);
};

}  // namespace engine
