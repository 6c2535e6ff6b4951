/*
 * Carries one sound from request to end, as a state machine that OnUpdate drives. Play copies the
 * request and loads the clip; when it arrives, the delay runs, the source starts, and passes
 * repeat until their count is used up. Stop may fade first, but each ending goes through
 * StopSound, which takes the sound off the manager's list, releases it and tells the listener.
 * Prepare must run before Play, since a clip that arrives without a source ends the sound.
 */
#include "render/sound/sound_instance.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "core/parse.h"
#include "engine/scene/scene.h"
#include "render/sound/audio_mix.h"
#include "render/sound/sound_manager.h"
#include "resources/assets/asset_manager.h"
#include "resources/assets/loader_path_manager.h"
#include "script/config/lua_data_manager.h"
#include "script/config/sound_sheets.h"

namespace Game::Common::Sound {

void SoundInstance::Prepare(engine::SceneObject& root) {
  // The source outlives the single sound: OnRelease switches its object off, and the next use
  // finds it here.
  if (!source_) source_ = &engine::Scene::Create("SoundInstance").Add<engine::AudioSource>();
  source_->transform().SetParent(&root.transform(), false);
  source_->object().SetActive(true);
}

void SoundInstance::Play(const SoundInfoData& record) {
  name_ = record.soundName;
  type_ = record.customSoundType;
  audioType_ = record.audioType;
  playCount_ = record.audioPlayTimes;
  delay_ = record.audioDelay;
  cut_ = record.cutTime;
  fadeIn_ = std::max(record.fadein, 0.0f);
  fadeOut_ = std::max(record.fadeout, 0.0f);
  breakFadeOut_ = record.breakFadeoutTime;
  volume_ = record.volume;
  const auto row = script::LuaDataManager::GetInstance().GetEntitySheetById<Config::ConfSoundInfo>(name_, false);
  // A row with path "bgm" and the name "town" gives "bgm/town"; without a row or path the name
  // stands alone.
  const std::string asset = row && !row->path().empty() ? row->path() + "/" + name_ : name_;
  assetPath_ = LoaderPathManager::GetAssetPath(asset, EResourceType::Audio);
  // The state stays None until the clip arrives, so OnUpdate does nothing and the delay has not
  // begun. A path that is not empty marks the load as pending, which is why it is set first.
  AssetManager::GetInstance().LoadAsync(assetPath_, engine::Bind<&SoundInstance::OnLoadAssetComplete>(this), nullptr,
                                        EPriorityLevel::Medium, false);
}

void SoundInstance::OnLoadAssetComplete(const std::string&, engine::Object* asset) {
  assetPath_.clear();
  auto* const clip = dynamic_cast<engine::AudioClip*>(asset);
  if (!clip || !source_) return StopSound();
  if (clip->name != name_) {
    return GameDebugLog::LogError("[Error] clipName:" + clip->name + " soundName:" + name_);
  }
  source_->clip = clip;
  length_ = clip->length();
  if (manager_) manager_->KeepAtHand(*clip);
  state_ = EState::WillPlay;
}

// Without this, a clip that arrives late could reach an instance that already serves another
// sound.
void SoundInstance::ForgetLoading() {
  if (assetPath_.empty() || !AssetManager::HasInstance()) return;
  AssetManager::GetInstance().RemoveCallback(assetPath_, engine::Bind<&SoundInstance::OnLoadAssetComplete>(this));
  assetPath_.clear();
}

// --- Every frame ----------------------------------------------------------------------------------------------

void SoundInstance::OnUpdate(float seconds) {
  switch (state_) {
    case EState::WillPlay:
      waited_ += seconds;
      // A cut first shortens the wait: delay 1 and cut 0.4 begin after 0.6 seconds. What exceeds
      // the delay is skipped in the clip by StartPlayback.
      if (waited_ >= delay_ - cut_) Begin();
      break;
    case EState::PlayFadein:
      passed_ += seconds;
      fading_ += seconds;
      if (fading_ >= fadeIn_) state_ = EState::Playing;
      // Begin enters this state for a positive fade-in only, so the division holds.
      SetVolume(std::min(fading_ / fadeIn_, 1.0f) * volume_);
      break;
    case EState::Playing:
      passed_ += seconds;
      OnPassing();
      break;
    case EState::PlayFadeout:
      FadeOut(seconds, fadeOut_, volume_);
      break;
    case EState::BreakFadeout:
      FadeOut(seconds, breakFadeOut_, breakVolume_);
      break;
    case EState::None:
    case EState::End:
      break;
  }
}

void SoundInstance::Begin() {
  state_ = fadeIn_ > 0 ? EState::PlayFadein : EState::Playing;
  // Set before the source starts, or the first moment would be heard at the old volume.
  SetVolume(fadeIn_ > 0 ? 0 : volume_);
  StartPlayback();
}

void SoundInstance::OnPassing() {
  // The last pass fades out before its end.
  if (fadeOut_ > 0 && playCount_ != -1 && played_ + 1 >= playCount_ && passed_ >= length_ - fadeOut_ - fadeIn_) {
    GameDebugLog::Log("PlayFadeout===============>" + std::to_string(playCount_));
    // Counted here, because this pass ends in FadeOut and does not reach OnPassEnded.
    ++played_;
    fading_ = 0;
    state_ = EState::PlayFadeout;
  } else if (passed_ >= length_) {
    OnPassEnded();
  }
}

void SoundInstance::OnPassEnded() {
  ++played_;
  // With a count of 3 the first and second pass repeat and the third ends the sound; -1 repeats
  // without end. A count of 0 still gives one pass.
  if (playCount_ == -1 || played_ < playCount_) return Repeat();
  state_ = EState::End;
  StopSound();
}

// If some delay is left after the cut, it is waited again and Begin fades in again. Otherwise the
// next pass starts at full volume.
void SoundInstance::Repeat() {
  passed_ = waited_ = fading_ = 0;
  SetVolume(volume_);
  if (delay_ > cut_) {
    state_ = EState::WillPlay;
  } else {
    state_ = EState::Playing;
    // A source that loops by itself is left alone, since starting it again would interrupt it.
    if (!source_ || !source_->loop || !source_->isPlaying()) StartPlayback();
  }
}

void SoundInstance::StartPlayback() {
  if (!source_ || !source_->clip) return;
  const std::string& clip = source_->clip->name;
  // Cut 1.5 and delay 0.5 start 1 second into the clip. A negative value means the delay took up
  // the whole cut, and the clip starts at 0.
  const float offset = cut_ - delay_;
  if (offset > length_) {
    return GameDebugLog::LogWarning("裁剪过多不能播放 " + clip + " - " + core::NumberText(offset));
  }
  if (audioType_ == -1) {
    GameDebugLog::LogError("soundinfodata is null" + clip);
  } else {
    source_->group = AudioMix::GetInstance().GetAudioMixGroupType(static_cast<AudioMixGroupType>(audioType_));
  }
  source_->Stop();
  source_->loop = playCount_ == -1 && offset == 0;  // without a gap between two passes
  source_->SetTime(std::max(offset, 0.0f));
  source_->Play();
}

void SoundInstance::FadeOut(float seconds, float whole, float from) {
  fading_ += seconds;
  // At its own end a sound is silent for a frame; one that somebody stops is not.
  if (fading_ > whole || (fading_ == whole && state_ == EState::BreakFadeout)) return StopSound();
  // Falls in a straight line: from 0.8 over 2 seconds, the volume after 0.5 seconds is 0.6.
  SetVolume(from * (whole - fading_) / whole);
}

// --- The end --------------------------------------------------------------------------------------------------

void SoundInstance::Stop() {
  // A sound that is still loading ends here too, because its length and its passed time are both
  // 0.
  if (breakFadeOut_ <= 0 || state_ == EState::WillPlay || !source_ || length_ <= passed_) return StopSound();
  // A second stop must not start the fade anew.
  if (state_ == EState::PlayFadeout || state_ == EState::BreakFadeout) return;
  // The fade cannot outlast the pass: with 9 of 10 seconds gone, a fade of 3 becomes 1.
  breakFadeOut_ = std::min(breakFadeOut_, length_ - passed_);
  // Taken from the source, so a stop during the fade-in starts at the volume heard then and does
  // not jump up.
  breakVolume_ = source_->volume;
  fading_ = 0;
  state_ = EState::BreakFadeout;
}

void SoundInstance::StopSound() {
  // Taken out first, because OnRelease clears it. It is called last, when the sound has already
  // left the manager's list, so the listener may start another one.
  const auto stopped = std::exchange(OnSoundStop, nullptr);
  if (manager_) manager_->RemoveSoundInstance(this);
  Release();
  if (stopped) engine::Guard("telling the end of a sound", stopped);
}

void SoundInstance::OnRelease() {
  ForgetLoading();
  OnSoundStop = nullptr;
  name_.clear();
  type_ = ECustomSoundType::None;
  audioType_ = -1;
  playCount_ = 1;
  played_ = 0;
  delay_ = cut_ = fadeIn_ = fadeOut_ = breakFadeOut_ = length_ = waited_ = passed_ = fading_ = breakVolume_ = 0;
  volume_ = 1;
  SetVolumeLimit(0, 1);
  state_ = EState::None;
  if (!source_) return;
  source_->Stop();
  source_->clip = nullptr;
  source_->group = nullptr;
  source_->mute = source_->loop = false;
  source_->object().SetActive(false);
}

void SoundInstance::Destroy() {
  ForgetLoading();
  if (source_) source_->object().Destroy();
}

void SoundInstance::Pause() {
  if (source_) source_->Pause();
}
void SoundInstance::UnPause() {
  if (source_) source_->Resume();
}
void SoundInstance::SetMute(bool mute) {
  if (source_) source_->mute = mute;
}
void SoundInstance::SetVolume(float volume) {
  // The upper bound is raised to the lower one where needed, as std::clamp requires; with limits
  // 0.5 and 0.2 the result is 0.5.
  if (source_) source_->volume = std::clamp(volume, minVolume_, std::max(minVolume_, maxVolume_));
}
void SoundInstance::SetVolumeLimit(float min, float max) {
  minVolume_ = engine::Clamp01(min);
  maxVolume_ = engine::Clamp01(max);
  // Brings the present volume within the new limits, but a wider limit does not raise it again:
  // 0.8 under a limit of 0.3 becomes 0.3 and stays there when the limit returns to 1.
  if (source_) SetVolume(source_->volume);
}

}  // namespace Game::Common::Sound
