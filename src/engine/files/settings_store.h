#pragma once

#include <string>
#include <string_view>

namespace engine {

/// The player's settings: whole numbers, floats and texts by name, kept across runs. A key holds one kind. Changes
/// reach the disk with Save, when the program goes to the background and when it quits; a reader never finds half a
/// file. Main thread only.
class SettingsStore {
 public:
  /// Reads the file when there is one; lines that cannot be read are left out.
  static void Open(const std::string& path);
  static void Save();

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
