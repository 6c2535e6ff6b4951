/*
 * Shows one hero on an AvatarHeroSummonScene, plays one of his lines at random, and passes calls
 * for background, camera and effect on to that scene. If the scene does not exist yet, the base
 * class keeps the request, and its OnCreateAvatarScene calls the override here again, so camera
 * and voice follow then.
 */
#include "showcase/hero/hero_summon_avatar.h"

#include "engine/random.h"
#include "render/quality/game_quality_base.h"
#include "render/sound/sound_manager.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"
#include "showcase/hero/hero_summon_scene.h"

using Game::Common::Sound::SoundManager;

// Without the scene nothing happens, and callBack is not called.
void HeroSummonAvatar::SetHeroRace(int race, int star, Action callBack, bool isHeroOutFit) {
  if (auto* const scene = avatarScene<AvatarHeroSummonScene>()) {
    scene->SetSceneBgByRace(race, star, std::move(callBack), isHeroOutFit);
  }
}
void HeroSummonAvatar::PlayCameraAnimation(const std::string& name) {
  if (auto* const scene = avatarScene<AvatarHeroSummonScene>()) scene->PlayCameraAnimation(name);
}
void HeroSummonAvatar::SetInEffectActive(bool bActive) {
  if (auto* const scene = avatarScene<AvatarHeroSummonScene>()) scene->SetInEffectActive(bActive);
}

void HeroSummonAvatar::ShowAvatarByTemplateId(int templateId, const std::string& animation, Action showEndAction,
                                              int /*layer*/, int /*pos*/, bool playAudio) {
  // The base is not asked for a voice, so the line chosen below is the only one started here.
  ShowAvatarByTemplateIdThenStand(templateId, animation, std::move(showEndAction));
  auto* const scene = avatarScene<AvatarHeroSummonScene>();
  if (!scene) return;
  // Must be set before Voices(), which finds the lines by it.
  templateId_ = templateId;
  scene->ResetCamera();
  const Names voices = playAudio ? Voices() : Names();
  if (voices.empty()) return;
  // Relies on Range leaving out its upper end: three lines give 0 to 2.
  const std::string& voice =
      voices[static_cast<std::size_t>(engine::Random::Range(0, static_cast<int>(voices.size())))];
  if (!voice.empty()) SoundManager::GetInstance().PlaySound(voice);
}

HeroSummonAvatar::ActorInstance* HeroSummonAvatar::GetActorInstance(int templateId, const Names& preloadAnimation,
                                                                    int avatarLayer, bool /*highQuality*/,
                                                                    bool /*useHDModel*/) {
  // One flag decides both the quality and the HD model, and any level other than High turns both
  // off.
  const bool isHigh = GameQualityBase::mQualityLevel == QualityLevelType::High;
  return CreateActor(templateId, preloadAnimation, avatarLayer, isHigh, isHigh);
}

HeroCommonAvatar::Names HeroSummonAvatar::Voices() const {
  const auto model = templateId_ > 0 ? script::FindRow<Game::Config::ConfModel>(templateId_) : nullptr;
  return model ? SoundManager::GetInstance().GetHeroVoices(model).value_or(Names()) : Names();
}
void HeroSummonAvatar::StopAudio() {
  // The line drawn at random is not remembered, so all of the hero's lines are stopped. Before the
  // first hero the list is empty.
  for (const std::string& voice : Voices()) SoundManager::GetInstance().StopSound(voice);
}
