/*
 * Starts sounds by name or from a ready request, keeps the running ones in a list from oldest to
 * newest, and applies stops, pauses and volumes to those that match a name or type. A name leads
 * to its row, the row fills a pooled request, and the request starts a pooled SoundInstance.
 * Update then drives each listed sound with real time until it ends and takes itself off the list.
 * Because such calls can change the list, loops that act on sounds run over a copy.
 */
#include "render/sound/sound_manager.h"

#include "common/common_utils.h"
#include "common/settings/player_prefs_ex.h"
#include "engine/clock.h"
#include "engine/ui/button_handler.h"
#include "platform/channel.h"
#include "resources/updates/version_manager.h"
#include "script/config/hero_outfit_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"
#include "script/config/sound_sheets.h"

namespace Game::Common::Sound {

using Config::ConfModel;
using engine::Ptr;
using script::LuaDataManager;

namespace {

bool VoicesAreOff() {
  return SoundManager::isVnReview && Channel::Is("vn");
}
constexpr auto kAll = [](const SoundInstance&) { return true; };
auto OfType(ECustomSoundType type) {
  return [type](const SoundInstance& sound) { return sound.customSoundType() == type; };
}
// Holds a reference to the name, so the result must not outlive the string it was made from.
auto Named(const std::string& name) {
  return [&name](const SoundInstance& sound) { return sound.soundName() == name; };
}

}  // namespace

void SoundManager::Init() {
  root_ = &engine::Scene::Create("Sound_Root");
  root_->KeepAcrossLoads();
  // Looks the manager up at each call instead of holding `this`, so the handler does not depend on
  // one instance staying alive.
  engine::UI::ButtonHandler::OnUISoundPlay = [](int audioType) {
    if (auto* const instance = Find()) instance->OnUISoundPlay(audioType);
  };
}

void SoundManager::OnDestroy() {
  MonoSingleton::OnDestroy();
  if (HasInstance()) return;  // another one goes on
  engine::UI::ButtonHandler::OnUISoundPlay = nullptr;
  // Ends them at once, because a fade would need further updates from this manager.
  ForEach(kAll, [](SoundInstance& sound) { sound.StopSound(); });
  if (root_) root_->Destroy();
}

// Goes from newest to oldest over a copy, since `call` may take sounds off the list. A sound that
// an earlier call has ended reads as missing and is passed over.
template <class Fits, class Call>
void SoundManager::ForEach(Fits&& fits, Call&& call) const {
  const Sounds copy = sounds_;
  for (std::size_t i = copy.size(); i-- > 0;) {
    if (copy[i] && fits(*copy[i])) call(*copy[i]);
  }
}

void SoundManager::Update() {
  std::erase_if(sounds_, [](const Ptr<SoundInstance>& sound) { return !sound; });
  const float seconds = engine::Clock::unscaledDelta();
  // Sounds that end during the loop change the list itself, not this copy. One that starts
  // meanwhile gets its first update in the next frame.
  const Sounds copy = sounds_;
  for (const Ptr<SoundInstance>& sound : copy) {
    if (sound) sound->OnUpdate(seconds);
  }
  // The list is emptied before the loop, so a sound refused by a listener called here waits for
  // the next update.
  for (const Ptr<SoundInstance>& sound : std::exchange(refused_, {})) {
    if (sound) sound->StopSound();
  }
}

// --- Playing --------------------------------------------------------------------------------------------------

SoundInstance* SoundManager::PlaySound(const std::string& soundName, float cutTime) {
  const auto row = LuaDataManager::GetInstance().GetEntitySheetById<Config::ConfSoundInfo>(soundName);
  if (!row) return nullptr;
  const ECustomSoundType type = SoundTypeOf(row->audio_type());
  // A type that is switched off ends here, before anything is taken from the pool or any rival is
  // stopped.
  if (!IsSoundTypeOpen(type)) return nullptr;
  SoundInfoData& wish = *ClassObjPool<SoundInfoData>::Get();
  wish.customSoundType = type;
  wish.soundName = soundName;
  wish.audioType = row->audio_type();
  wish.audioPlayTimes = row->audio_play_times();
  wish.interval = row->interval();
  wish.audioDelay = row->audio_delay();
  wish.cutTime = cutTime;
  wish.fadein = row->fadein();
  wish.fadeout = row->fadeout();
  wish.pauseFadein = row->pause_fadein();
  wish.pauseFadeout = row->pause_fadeout();
  wish.volume = row->volume();
  wish.endVolumePercent = row->end_volume_percent();
  wish.breakFadeoutTime = row->breakfadeout();
  // Must come before the new sound is listed, or music and voices would stop themselves.
  StopRivals(type);
  SoundInstance* const sound = PlaySound(wish);
  // SoundInstance copies what it needs in Play, so the request can go back to its pool already.
  wish.Release();
  return sound;
}

// Music and voices replace their own kind, and either kind of environment replaces both. Rivals
// with a break fade go on while they fade, so old and new can overlap for a moment.
void SoundManager::StopRivals(ECustomSoundType type) {
  using enum ECustomSoundType;
  if (type == BackgroundMusic || type == ManVoice) StopAllSoundByType(type);
  if (type != EnvironmentalIn && type != EnvironmentalOut) return;
  StopAllSoundByType(EnvironmentalIn);
  StopAllSoundByType(EnvironmentalOut);
}

SoundInstance* SoundManager::PlaySound(const SoundInfoData& soundInfoData) {
  const ECustomSoundType type = soundInfoData.customSoundType;
  SoundInstance* const sound = ClassObjPool<SoundInstance>::Get();
  sound->manager_ = this;
  sound->Prepare(*root_);
  const bool isMusic = type == ECustomSoundType::BackgroundMusic;
  // The player's setting is a ceiling, not a factor: at 0.4 a row volume of 1 is heard at 0.4,
  // while 0.3 stays 0.3. It is set before Play, so it holds from the first moment.
  sound->SetVolumeLimit(0, isMusic ? PlayerPrefsEx::musicVolume() : PlayerPrefsEx::soundVolume());
  if ((type == ECustomSoundType::ManVoice || type == ECustomSoundType::Dialog) && VoicesAreOff()) {
    // The caller still gets an instance and can set OnSoundStop; the next Update ends it and so
    // tells the listener. It is not listed, so searches by name or type do not find it.
    refused_.emplace_back(sound);
  } else {
    sounds_.emplace_back(sound);
    sound->Play(soundInfoData);
  }
  return sound;
}

void SoundManager::StopSound(const std::string& soundName) {
  ForEach(Named(soundName), [](SoundInstance& sound) { sound.Stop(); });
}
void SoundManager::StopAllSoundByType(ECustomSoundType type) {
  ForEach(OfType(type), [](SoundInstance& sound) { sound.Stop(); });
}
void SoundManager::StopAllSounds() {
  ForEach(kAll, [](SoundInstance& sound) { sound.Stop(); });
}
void SoundManager::Recycle(SoundInstance* soundInstance) {
  if (soundInstance) soundInstance->Stop();
}
void SoundManager::RemoveSoundInstance(SoundInstance* soundInstance) {
  // Whoever stops them all begins with the newest.
  const auto at =
      std::find_if(sounds_.rbegin(), sounds_.rend(), [&](const auto& each) { return each == soundInstance; });
  // A reverse iterator's base points one element further on, so the next one's base is the element
  // that was found. A refused sound is not in the list, and then nothing is erased.
  if (at != sounds_.rend()) sounds_.erase(std::next(at).base());
}
void SoundManager::KeepAtHand(engine::AudioClip& clip) {
  constexpr float kLongest = 2;  // seconds
  constexpr std::size_t kMost = 64;
  // Holds up to 64 different clips of at most 2 seconds. A clip that is already held keeps its
  // place, so the one added first leaves first, even if it was played just now.
  if (clip.length() > kLongest || std::find(atHand_.begin(), atHand_.end(), &clip) != atHand_.end()) return;
  atHand_.emplace_back(&clip);
  if (atHand_.size() > kMost) atHand_.pop_front();
}

void SoundManager::PauseAllSound(const std::vector<ECustomSoundType>& ignoreSoundType) {
  const auto heard = [&](const SoundInstance& sound) {
    return std::ranges::find(ignoreSoundType, sound.customSoundType()) == ignoreSoundType.end();
  };
  ForEach(heard, [](SoundInstance& sound) { sound.Pause(); });
}
void SoundManager::ALLSoundMute() {
  ForEach(kAll, [](SoundInstance& sound) { sound.SetMute(true); });
}
void SoundManager::ALLSoundUnMute() {
  ForEach(kAll, [](SoundInstance& sound) { sound.SetMute(false); });
}
void SoundManager::SetAllSoundVolumeByType(ECustomSoundType type, float volume) {
  ForEach(OfType(type), [&](SoundInstance& sound) { sound.SetVolume(volume); });
}
void SoundManager::RestoreAllSoundVolumeByType(ECustomSoundType type) {
  // Goes back to the volume of the row, still within the limits of each sound.
  ForEach(OfType(type), [](SoundInstance& sound) { sound.SetVolume(sound.volume()); });
}
void SoundManager::UpdateMusicVolume() {
  const float volume = PlayerPrefsEx::musicVolume();
  ForEach(OfType(ECustomSoundType::BackgroundMusic), [&](SoundInstance& sound) {
    sound.SetVolumeLimit(0, volume);
    // The new limit alone can only lower the music; this also lets it rise, for example from 0.2
    // to 0.7.
    sound.SetVolume(volume);
  });
}

// --- Questions ------------------------------------------------------------------------------------------------

bool SoundManager::SoundIsExitsByType(ECustomSoundType type) const {
  return std::ranges::any_of(sounds_, [&](const auto& sound) { return sound && OfType(type)(*sound); });
}
std::string SoundManager::GetBackgroundMusicName() const {
  // Searched from the newest, because older music may still be in the list while it fades out.
  for (std::size_t i = sounds_.size(); i-- > 0;) {
    if (sounds_[i] && OfType(ECustomSoundType::BackgroundMusic)(*sounds_[i])) return sounds_[i]->soundName();
  }
  return {};
}
float SoundManager::GetSoundLength(const std::string& soundName) const {
  const auto found =
      std::ranges::find_if(sounds_, [&](const auto& sound) { return sound && Named(soundName)(*sound); });
  // Gives 0 both for a sound that is not listed and for one whose clip is still loading. Among
  // several of the same name the oldest counts.
  return found == sounds_.end() ? 0 : (*found)->GetLength();
}

std::optional<std::vector<std::string>> SoundManager::GetHeroVoices(const script::Row<ConfModel>& hero) const {
  if (!hero || VoicesAreOff()) return std::nullopt;
  const VersionManager& version = VersionManager::GetInstance();
  // Compatible versions up to 6 take the list from the model's own row; the others go on to the
  // table with one list for each language.
  if (version.isCompatible() && version.switchVersion <= 6) return hero->audio();
  if (hero->new_audio() == 0) return std::nullopt;
  const auto row = LuaDataManager::GetInstance().GetEntitySheetById<Config::ConfHeroAudio>(hero->new_audio());
  if (!row) return std::nullopt;
  // Language ids count from 1 and the list from 0. An id of 0 wraps to a huge index, which the
  // range check below turns away.
  const auto index = static_cast<std::size_t>(CommonUtils::GetLanguageId(PlayerPrefsEx::language()) - 1);
  const auto& languages = row->audio_list();
  if (index >= languages.size() || !languages[index]) return std::nullopt;
  return languages[index]->audio();
}

// --- The interface --------------------------------------------------------------------------------------------

void SoundManager::OnUISoundPlay(int audioType, const std::string& audioName, float cutTime) {
  // A positive number wins over the name, even when its row turns out to be missing.
  if (audioType > 0) return OnUISoundPlay(audioType, cutTime);
  if (!audioName.empty()) PlaySound(audioName, cutTime);
}
void SoundManager::OnUISoundPlay(int audioType, float cutTime) {
  // Ids of this table start at 1, so 0 and negative numbers mean no sound.
  if (audioType < 1) return;
  const auto row = LuaDataManager::GetInstance().GetEntitySheetById<Config::ConfAudio>(audioType);
  if (row && !row->audio_name().empty()) PlaySound(row->audio_name(), cutTime);
}

}  // namespace Game::Common::Sound
