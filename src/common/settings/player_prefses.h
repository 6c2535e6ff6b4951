#pragma once

#include <string>

#include "engine/object.h"

namespace Game::Playerprefes {

/// The settings store as scripts use it, and the account's keys. The password lies in protected storage, by whichever
/// operation it comes. Main thread only.
class PlayerPrefses : public engine::Object {
 public:
  static constexpr char USER_NAME[] = "USER_NAME";
  static constexpr char USER_PASS[] = "USER_PASS";
  static constexpr char VIDEO_RECORD[] = "VIDEO_RECORD";
  static constexpr char SERVER_ID[] = "SERVER_ID";
  static constexpr char USER_CHAT_RECORD[] = "USER_CHAT_RECORD";
  static constexpr char MUSIC_ON[] = "MUSIC_ON";
  static constexpr char SOUND_ON[] = "SOUND_ON";
  static constexpr char CURRENT_LANGUAGE[] = "LANGUAGE";
  static constexpr char GRAPHIC_LEVEL[] = "GRAPHIC_LEVEL";

  static PlayerPrefses& Instance();

  static int GetIntValue(const std::string& key, int defaultValue);
  static std::string GetStringValue(const std::string& key, const std::string& defaultValue);
  /// Reads every number but 0 as true.
  static bool GetBoolValue(const std::string& key, bool defaultValue);
  // A key may change its kind.
  static void SetIntValue(const std::string& key, int val);
  static void SetStringValue(const std::string& key, const std::string& val);
  static void SetBoolValue(const std::string& key, bool val);

  std::string UserName() const;
  /// Says who plays. Another player's name forgets the account before.
  void SetUserName(const std::string& name);
  std::string UserPass() const;
  void SetUserPass(const std::string& password);
  /// Forgets name, password, server and video record.
  void Clear();

  void SetValue(const std::string& key, const std::string& v);
  std::string GetValue(const std::string& key) const;
};

}  // namespace Game::Playerprefes
