/*
 * Binds the stored player settings to Lua as two classes. The small templates turn a key constant
 * into a getter or setter, so that a fixed key can be offered as a property; such a property reads
 * and writes through PlayerPrefses under that key. The fallback belongs to the getter: depending
 * on the template, a missing setting reads as 0, 1 or an empty text. ExposeSettings has to run on
 * a Lua state before its scripts use these classes.
 */
#include "common/settings/player_prefs_ex.h"
#include "common/settings/player_prefses.h"
#include "engine/files/settings_store.h"
#include "script/host/binding.h"

namespace script {
namespace {

using Game::Playerprefes::PlayerPrefses;

// Takes no instance, unlike the getters below, since the result is the key itself and not what is
// stored under it.
template <auto key>
constexpr auto kName = [] { return key; };
template <auto key>
constexpr auto kInt = [](PlayerPrefses&) { return PlayerPrefses::GetIntValue(key, 0); };
// Falls back to 1 where kInt falls back to 0, so music and sound count as on until a value is
// stored.
template <auto key>
constexpr auto kSwitch = [](PlayerPrefses&) { return PlayerPrefses::GetIntValue(key, 1); };
template <auto key>
constexpr auto kSetInt = [](PlayerPrefses&, int value) { PlayerPrefses::SetIntValue(key, value); };
template <auto key>
constexpr auto kText = [](PlayerPrefses&) { return PlayerPrefses::GetStringValue(key, ""); };
template <auto key>
constexpr auto kSetText = [](PlayerPrefses&, const std::string& value) { PlayerPrefses::SetStringValue(key, value); };

/// Nil is a default as well.
constexpr auto kGetString = [](const std::string& key, std::optional<std::string> defaultValue) {
  const std::string text = PlayerPrefses::GetStringValue(key, defaultValue.value_or(""));
  // An empty text alone does not show whether the key exists, so the store is asked too. With a
  // nil default, a missing key gives nil and a key stored as "" gives "".
  const bool isNil = !defaultValue && text.empty() && !engine::SettingsStore::Has(key);
  return isNil ? std::nullopt : std::optional(text);
};

}  // namespace

// GetStringValue is bound through kGetString instead of the Methods list, so that scripts can pass
// nil and get nil back.
void ExposeSettings(lua_State* lua) {
  using P = PlayerPrefses;
  Class<P>(lua, "Game.Playerprefes.PlayerPrefses")
      .Properties<&P::Instance, &engine::SettingsStore::canSave>()
      .Property<kName<P::USER_NAME>>("USER_NAME")
      .Property<kName<P::USER_PASS>>("USER_PASS")
      .Property<kName<P::VIDEO_RECORD>>("VIDEO_RECORD")
      .Property<kName<P::SERVER_ID>>("SERVER_ID")
      .Property<kName<P::USER_CHAT_RECORD>>("USER_CHAT_RECORD")
      .Property<kName<P::MUSIC_ON>>("MUSIC_ON")
      .Property<kName<P::SOUND_ON>>("SOUND_ON")
      .Property<kName<P::CURRENT_LANGUAGE>>("CURRENT_LANGUAGE")
      .Property<kName<P::GRAPHIC_LEVEL>>("GRAPHIC_LEVEL")
      .Methods<&P::GetIntValue, &P::GetBoolValue, &P::SetIntValue, &P::SetStringValue, &P::SetBoolValue, &P::Clear,
               &P::SetValue, &P::GetValue>()
      .Method<kGetString>("GetStringValue")
      .Property<kSwitch<P::MUSIC_ON>, kSetInt<P::MUSIC_ON>>("MusicOn")
      .Property<kSwitch<P::SOUND_ON>, kSetInt<P::SOUND_ON>>("SoundOn")
      .Property<kText<P::CURRENT_LANGUAGE>, kSetText<P::CURRENT_LANGUAGE>>("CurrentLanguage")
      .Property<kInt<P::GRAPHIC_LEVEL>, kSetInt<P::GRAPHIC_LEVEL>>("GraphicLevel")
      .Property<kText<P::USER_CHAT_RECORD>, kSetText<P::USER_CHAT_RECORD>>("UserChatRecord")
      .Property<kText<P::VIDEO_RECORD>, kSetText<P::VIDEO_RECORD>>("VideoRecord")
      .Property<&P::UserName, &P::SetUserName>("UserName")
      .Property<&P::UserPass, &P::SetUserPass>("UserPass")
      .Property<kInt<P::SERVER_ID>, kSetInt<P::SERVER_ID>>("ServerId");
  Class<PlayerPrefsEx>(lua, "PlayerPrefsEx")
      .Methods<&PlayerPrefsEx::GetDeviceLanguage>()
      .Property<&PlayerPrefsEx::language, &PlayerPrefsEx::SetLanguage>("language")
      .Property<&PlayerPrefsEx::musicVolume, &PlayerPrefsEx::SetMusicVolume>("musicVolume")
      .Property<&PlayerPrefsEx::soundVolume, &PlayerPrefsEx::SetSoundVolume>("soundVolume")
      .Property<&PlayerPrefsEx::qualityLevel, &PlayerPrefsEx::SetQualityLevel>("qualityLevel")
      .Property<&PlayerPrefsEx::resLevel, &PlayerPrefsEx::SetResLevel>("resLevel")
      .Property<&PlayerPrefsEx::battleSpeed, &PlayerPrefsEx::SetBattleSpeed>("battleSpeed");
}

}  // namespace script
