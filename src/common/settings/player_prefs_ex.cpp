/*
 * Reads and writes the player's options in the settings store and passes changes on to the running
 * game. The language is worked out at the first request and then kept in `settled`, which later
 * requests return without looking at the store. The setters save their value and also inform the
 * part concerned, be it the scripts, the sound manager, the quality settings or the engine's
 * clock, where that part is ready for it.
 */
#include "common/settings/player_prefs_ex.h"

#include <map>

#include "common/events/client_event_manager.h"
#include "common/state/quality_levels.h"
#include "common/utils.h"
#include "core/utf8.h"
#include "engine/clock.h"
#include "engine/device/application.h"
#include "engine/files/settings_store.h"
#include "engine/log.h"
#include "platform/sdk.h"
#include "render/quality/game_quality.h"
#include "render/sound/sound_manager.h"
#include "resources/assets/res_loader.h"
#include "script/host/game_control.h"

using engine::SettingsStore;

namespace {

std::string settled;  // the language in force, once it is known

/// The game's code for the device's; empty when the game has none.
std::string GameCode(const std::string& device) {
  // The keys are in lower case, so the caller has to lower the device's code first. Several
  // spellings can lead to one code: "in" and "id" both give "id".
  static const std::map<std::string, std::string> kCodes{
      {"ar", "ar"}, {"en", "en"}, {"fr", "fr"},      {"de", "de"},      {"id", "id"}, {"in", "id"},
      {"it", "it"}, {"jp", "jp"}, {"ja", "jp"},      {"ko", "ko"},      {"pl", "pl"}, {"pt", "pt"},
      {"ru", "ru"}, {"zh", "cn"}, {"zh-cn", "cn"},   {"zh-tw", "tw"},   {"es", "es"}, {"th", "th"},
      {"tr", "tr"}, {"vi", "vn"}, {"zh-hans", "cn"}, {"zh-hant", "tw"},
  };
  const auto found = kCodes.find(device);
  return found == kCodes.end() ? "" : found->second;
}

/// The language in force when the game has no name for the device's.
std::string FromDevice() {
  const std::string device = larkspire::LkSdkUtils::GetLanguage();
  engine::Log::Info("deviceLanguage:" + device);
  const std::string lower = core::LowerCase(device);
  if (const std::string code = GameCode(lower); !code.empty()) return code;
  // Without a match for the whole code, the part after the last underscore is dropped: "pt_BR" is
  // lowered to "pt_br", which is not in the table, and then "pt" is.
  const std::size_t country = lower.rfind('_');
  const std::string code = country == lower.npos ? "" : GameCode(lower.substr(0, country));
  // When language() asks, `settled` is still empty, so an unknown device language comes back as
  // empty; GetDeviceLanguage may get the language settled earlier.
  return code.empty() ? settled : code;
}

// The manager is handed no value, so the setters store theirs before they call this. Without a
// manager nothing is done and the stored volume remains.
void UpdateVolumes() {
  if (auto* const sounds = Game::Common::Sound::SoundManager::Find()) sounds->UpdateMusicVolume();
}

}  // namespace

std::string PlayerPrefsEx::GetDeviceLanguage() {
  if (!SettingsStore::Has(QSLanguage)) return FromDevice();
  const std::string code = SettingsStore::GetText(QSLanguage);
  engine::Log::Info("GetDeviceLanguage PlayerPrefs language:" + code);
  return code;
}

std::string PlayerPrefsEx::language() {
  if (!settled.empty()) return settled;
  using Game::Common::Utils::Utils;
  const std::string stored = SettingsStore::GetText(QSLanguage);
  if (Utils::IsHaveLanuage(stored)) return settled = stored;
  const std::string device = FromDevice();
  if (!device.empty() && Utils::IsHaveLanuage(device)) return settled = device;
  engine::Log::Warning(device + " Lang is't opened.");
  const auto packaged =
      Game::Common::ResLoader::SyncReadBytesByPath(engine::Application::packagePath + "/Config/lang.txt");
  // The file's content is taken whole, without trimming or a check against the game's languages,
  // so it must be the bare code. If it cannot be read, the stored text is used; should that be
  // empty, the next call searches again. Nothing found here is saved.
  return settled = packaged.value_or(stored);
}

void PlayerPrefsEx::SetLanguage(const std::string& code) {
  // Set before the scripts are told, so that a call of language() from there already returns the
  // new code.
  settled = code;
  SettingsStore::SetText(QSLanguage, code);
  script::GameControl::GetInstance().SetLanguage(code);
}

float PlayerPrefsEx::musicVolume() {
  return SettingsStore::GetFloat(QSMusicKey, 1);
}
void PlayerPrefsEx::SetMusicVolume(float volume) {
  SettingsStore::SetFloat(QSMusicKey, volume);
  UpdateVolumes();
}
float PlayerPrefsEx::soundVolume() {
  return SettingsStore::GetFloat(QSSoundKey, 1);
}
void PlayerPrefsEx::SetSoundVolume(float volume) {
  SettingsStore::SetFloat(QSSoundKey, volume);
  UpdateVolumes();
}

int PlayerPrefsEx::qualityLevel() {
  return SettingsStore::GetInt(QSQualityLevelKey, static_cast<int>(QualityLevels::mQualityLevel));
}
void PlayerPrefsEx::SetQualityLevel(int level) {
  SettingsStore::SetInt(QSQualityLevelKey, level);
  // The level is saved in any case, but applied and announced only once GameQuality has begun and
  // only if it differs from the level in force.
  if (!GameQuality::hasBegun() || level == static_cast<int>(QualityLevels::mQualityLevel)) return;
  GameQuality::SaveQualitySetting(static_cast<QualityLevelType>(level), false);
  Game::Common::ClientEventManager::GetInstance().PushEvent(Game::Common::GEUpdateQualityLevel);
}

float PlayerPrefsEx::resLevel() {
  return QualityLevels::mResolutionLevel;
}
void PlayerPrefsEx::SetResLevel(float level) {
  SettingsStore::SetFloat(QSResolutionLevelKey, level);
}

float PlayerPrefsEx::battleSpeed() {
  return SettingsStore::GetFloat(QSBattleSpeed, 1);
}
void PlayerPrefsEx::SetBattleSpeed(float speed) {
  // Must be worked out before the store is written, since battleSpeed() reads the old speed from
  // it. With the clock at 0 and a saved speed of 1, setting 2 saves 2 but leaves the clock
  // stopped; if the saved speed was 0 itself, the clock starts at once.
  const bool isHeld = engine::Clock::timeScale == 0 && battleSpeed() != 0;  // a fight that goes on with it later
  if (!isHeld) engine::Clock::timeScale = speed;
  SettingsStore::SetFloat(QSBattleSpeed, speed);
}

void PlayerPrefsEx::Reset() {
  settled.clear();
}
