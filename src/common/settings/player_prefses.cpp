/*
 * Gives scripts typed access to the settings store and looks after the account's name and
 * password. Requests for the password's key are diverted to protected storage, whichever text
 * method they come through. A password still found in the plain store is moved over when it is
 * first read. Changing the name clears the previous account's data before the new name is written.
 */
#include "common/settings/player_prefses.h"

#include "engine/files/protected_storage.h"
#include "engine/files/settings_store.h"
#include "engine/log.h"

namespace Game::Playerprefes {

using engine::ProtectedStorage;
using engine::SettingsStore;

namespace {

std::string Password() {
  if (std::optional<std::string> password = ProtectedStorage::Get(PlayerPrefses::USER_PASS)) return *password;
  if (!SettingsStore::Has(PlayerPrefses::USER_PASS)) return "";
  const std::string password = SettingsStore::GetText(PlayerPrefses::USER_PASS);  // an older client's, in the open
  // SetUserPass deletes the plain copy only after the protected one is written, so if that write
  // throws, the password can still be read next time.
  engine::Guard("protecting the password", [&] { PlayerPrefses::Instance().SetUserPass(password); });
  return password;
}

}  // namespace

PlayerPrefses& PlayerPrefses::Instance() {
  // Never deleted, so code that runs while the program shuts down can still use it.
  static PlayerPrefses* const instance = new PlayerPrefses;
  return *instance;
}

int PlayerPrefses::GetIntValue(const std::string& key, int defaultValue) {
  return SettingsStore::GetInt(key, defaultValue);
}
std::string PlayerPrefses::GetStringValue(const std::string& key, const std::string& defaultValue) {
  if (key != USER_PASS) return SettingsStore::GetText(key, defaultValue);
  const std::string password = Password();
  // An empty password counts as none and gives the default.
  return password.empty() ? defaultValue : password;
}
bool PlayerPrefses::GetBoolValue(const std::string& key, bool defaultValue) {
  return SettingsStore::GetInt(key, defaultValue) != 0;
}
void PlayerPrefses::SetIntValue(const std::string& key, int val) {
  SettingsStore::SetInt(key, val);
}
void PlayerPrefses::SetStringValue(const std::string& key, const std::string& val) {
  key == USER_PASS ? Instance().SetUserPass(val) : SettingsStore::SetText(key, val);
}
void PlayerPrefses::SetBoolValue(const std::string& key, bool val) {
  SetIntValue(key, val);
}

std::string PlayerPrefses::UserName() const {
  return GetStringValue(USER_NAME, "");
}
void PlayerPrefses::SetUserName(const std::string& name) {
  if (SettingsStore::Has(USER_NAME)) {
    if (UserName() == name) return;
    // Has to come before the new name is written, because it deletes the name's key as well. The
    // same name again returns above and keeps the password.
    Clear();
  }
  SetStringValue(USER_NAME, name);
}

std::string PlayerPrefses::UserPass() const {
  return Password();
}
void PlayerPrefses::SetUserPass(const std::string& password) {
  SettingsStore::Save();  // the name first: whoever is killed here would leave this password to the account before
  ProtectedStorage::Set(USER_PASS, password);
  // Last, so that a stop in between leaves two copies rather than none; Password() then prefers
  // the protected one.
  SettingsStore::Delete(USER_PASS);
}

void PlayerPrefses::Clear() {
  for (const char* key : {USER_NAME, VIDEO_RECORD, USER_PASS, SERVER_ID}) SettingsStore::Delete(key);
  // Both stores are cleared of the password; a plain copy left behind would be picked up again by
  // Password().
  ProtectedStorage::Delete(USER_PASS);
}

void PlayerPrefses::SetValue(const std::string& key, const std::string& v) {
  SetStringValue(key, v);
}
std::string PlayerPrefses::GetValue(const std::string& key) const {
  return GetStringValue(key, "");
}

}  // namespace Game::Playerprefes
