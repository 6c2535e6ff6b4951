/*
 * Events of the object and calls to Play lead to PlayNow, which hands the audio type and the
 * clip's name to the sound manager. On the way PlayDelayed may leave a countdown in waits_, which
 * OnUpdate runs down. A clip asked for by name is loaded first and then plays without that
 * countdown. Stop clears the countdown and isPlaying_, so a load that ends later stays silent
 * unless Play was called again.
 */
#include "render/sound/ui_play_sound.h"

#include "engine/audio/audio_clip.h"
#include "engine/clock.h"
#include "engine/ui/button.h"
#include "render/sound/sound_manager.h"
#include "resources/assets/asset_manager.h"
#include "resources/assets/loader_path_manager.h"
#include "script/config/lua_data_manager.h"
#include "script/config/sound_sheets.h"

using namespace Game::Common;

void UIPlaySound::PlayDelayed() {
  // With a delay of 2 and a cutTime of 0.5 it waits 1.5 seconds; the other way round it plays at
  // once, without the first 1.5 seconds.
  if (delay > cutTime) {
    waits_ = delay - cutTime;
  } else {
    PlayNow();
  }
}
void UIPlaySound::PlayNow() {
  waits_ = 0;
  auto* const sounds = Sound::SoundManager::Find();
  if (sounds) sounds->OnUISoundPlay(m_AudioType, audioClip ? audioClip->name : "", std::max(cutTime - delay, 0.0f));
}
void UIPlaySound::StopClip() {
  auto* const sounds = Sound::SoundManager::Find();
  if (sounds && audioClip) sounds->StopSound(audioClip->name);
}

void UIPlaySound::OnUpdate() {
  if (waits_ <= 0) return;
  const float real = engine::Clock::unscaledDelta();
  // A simulateTimeScale above 0 overrides ignoreTimeScale: at 0.5, a wait of 1 second takes 2.
  waits_ -= simulateTimeScale > 0 ? real * simulateTimeScale : ignoreTimeScale ? real : engine::Clock::delta();
  if (waits_ <= 0) PlayNow();
}

void UIPlaySound::Play(const std::string& name, bool OnDisableStop) {
  stopsWhenDisabled_ = OnDisableStop;
  isPlaying_ = true;
  if (name.empty()) return PlayDelayed();
  const auto row = script::LuaDataManager::GetInstance().GetEntitySheetById<Game::Config::ConfSoundInfo>(name);
  const std::string asset = row && !row->path().empty() ? row->path() + "/" + name : name;
  const auto onLoaded = [self = engine::Ptr(this)](const std::string&, engine::Object* loaded) {
    if (!self || !self->isPlaying_) return;
    // Goes by the name of the present clip, so it must come before audioClip is replaced.
    self->StopClip();
    self->audioClip = dynamic_cast<engine::AudioClip*>(loaded);
    self->PlayNow();
  };
  AssetManager::GetInstance().LoadAsync(LoaderPathManager::GetAssetPath(asset, EResourceType::Audio), onLoaded);
}

void UIPlaySound::Stop() {
  isPlaying_ = false;
  waits_ = 0;
  StopClip();
}

// --- Triggers -------------------------------------------------------------------------------------------------

bool UIPlaySound::canPlay() const {
  const auto* const button = enabled() ? object().Get<engine::UI::Button>() : nullptr;
  return enabled() && (!button || button->isEnabled());
}

void UIPlaySound::OnClick() {
  if (canPlay() && trigger == Trigger::OnClick) PlayDelayed();
}
void UIPlaySound::OnHover(bool isOver) {
  Change(isOver, Trigger::OnMouseOver, Trigger::OnMouseOut);
}
void UIPlaySound::OnPress(bool isPressed) {
  Change(isPressed, Trigger::OnPress, Trigger::OnRelease);
}
void UIPlaySound::OnSelect(bool isSelected) {
  if (canPlay() && !isSelected) OnHover(false);
}
void UIPlaySound::Change(bool state, Trigger begins, Trigger ends) {
  // For OnPress, true plays, a second true returns here, and false is merely recorded, so that the
  // next true plays again.
  if (trigger == begins && std::exchange(isOver_, state) == state) return;
  if (canPlay() && trigger == (state ? begins : ends)) PlayDelayed();
}

void UIPlaySound::OnEnable() {
  if (trigger == Trigger::OnEnable) PlayDelayed();
}
void UIPlaySound::OnDisable() {
  if (trigger == Trigger::OnClick) return;
  if (trigger == Trigger::OnDisable) return PlayDelayed();
  // What Play was told about disabling counts for Custom alone.
  if (trigger != Trigger::Custom || stopsWhenDisabled_) Stop();
}
