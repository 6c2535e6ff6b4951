/*
 * Reads and writes the player's local settings. Plain values go straight to the settings store,
 * while the password belongs in protected storage and is moved there when it is still found among
 * the plain ones. The user name ties the data together: storing a different one clears the saved
 * values of the previous user first.
 */
#include "common/player_prefses.h"

#include "engine/files/protected_storage.h"
#include "engine/files/settings_store.h"

namespace Game::Playerprefes {

using engine::ProtectedStorage;
using engine::SettingsStore;

// Never deleted, so it can still be used while other static objects are being destroyed.
PlayerPrefses& PlayerPrefses::Instance() {
  static PlayerPrefses* const instance = new PlayerPrefses;
  return *instance;
}

int PlayerPrefses::GetIntValue(const std::string& key, int defaultValue) {
  return SettingsStore::GetInt(key, defaultValue);
}
std::string PlayerPrefses::GetStringValue(const std::string& key, const std::string& defaultValue) {
  return SettingsStore::GetText(key, defaultValue);
}
bool PlayerPrefses::GetBoolValue(const std::string& key, bool defaultValue) {
  // Flags are stored as the integers 0 and 1; any other number reads as true.
  return SettingsStore::GetInt(key, defaultValue) != 0;
}
void PlayerPrefses::SetIntValue(const std::string& key, int val) {
  SettingsStore::SetInt(key, val);
}
void PlayerPrefses::SetStringValue(const std::string& key, const std::string& val) {
  SettingsStore::SetText(key, val);
}
void PlayerPrefses::SetBoolValue(const std::string& key, bool val) {
  SetIntValue(key, val);
}

std::string PlayerPrefses::UserName() const {
  return GetStringValue(USER_NAME, "");
}
// Set the name before the password: a changed name calls Clear, which deletes the password too.
// The same name again changes nothing, and without a stored name nothing is cleared.
void PlayerPrefses::SetUserName(const std::string& name) {
  if (SettingsStore::Has(USER_NAME)) {
    if (UserName() == name) return;
    Clear();
  }
  SetStringValue(USER_NAME, name);
}

std::string PlayerPrefses::UserPass() const {
  if (std::optional<std::string> password = ProtectedStorage::Get(USER_PASS)) return *password;
  if (!SettingsStore::Has(USER_PASS)) return "";
  const std::string password = SettingsStore::GetText(USER_PASS);  // an older client kept it in the open
  // Stored in the new place before the old entry goes, so that a failure in between does not lose
  // it.
  ProtectedStorage::Set(USER_PASS, password);
  SettingsStore::Delete(USER_PASS);
  return password;
}
void PlayerPrefses::SetUserPass(const std::string& password) {
  ProtectedStorage::Set(USER_PASS, password);
  // Removes a plain copy that UserPass has not moved yet.
  SettingsStore::Delete(USER_PASS);
}

void PlayerPrefses::Clear() {
  // The password is deleted from both stores, or UserPass would find the plain copy and bring it
  // back.
  for (const char* key : {USER_NAME, VIDEO_RECORD, USER_PASS, SERVER_ID}) SettingsStore::Delete(key);
  ProtectedStorage::Delete(USER_PASS);
}

void PlayerPrefses::SetValue(const std::string& key, const std::string& v) {
  SettingsStore::SetText(key, v);
}
std::string PlayerPrefses::GetValue(const std::string& key) const {
  return SettingsStore::GetText(key);
}

}  // namespace Game::Playerprefes
