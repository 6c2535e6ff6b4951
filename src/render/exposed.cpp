/*
 * Makes effects, sounds and quality settings known to Lua. ExposeRendering is the one entry from
 * outside and passes the same Lua state to the three functions above it, one per subject. Each of
 * them registers classes and enumerations by template, with member pointers as arguments, so a
 * member renamed in C++ fails to compile here. The quoted names are what scripts see, and the
 * compiler does not check them against the scripts.
 */
#include "render/effects/particle_instance.h"
#include "render/effects/particle_res_mgr.h"
#include "render/quality/application_graphic.h"
#include "render/quality/game_quality.h"
#include "render/sound/sound_manager.h"
#include "render/sound/ui_play_sound.h"
#include "script/config/model_sheets.h"
#include "script/config/row_argument.h"
#include "script/host/binding.h"

namespace script {
namespace {

using namespace Game::Common;
using namespace Game::Common::Sound;

void ExposeEffects(lua_State* lua) {
  Class<EffectBase, engine::Component>(lua, "EffectBase").Fields<&EffectBase::simulateTimeScale>();
  // Overload names the signature that is meant, since the bare address of an overloaded method
  // would be ambiguous.
  Class<UIPlaySound, engine::Component>(lua, "UIPlaySound")
      .Methods<Overload<void(const std::string&, bool)>(&UIPlaySound::Play), &UIPlaySound::Stop>()
      .Fields<&UIPlaySound::soundName, &UIPlaySound::audioClip, &UIPlaySound::delay>();
  // A pointer to a method carries no default arguments, so they are listed with the binding:
  // false, true, 0 and 0, in the order of the four parameters. Whoever changes the signature must
  // change both lines.
  constexpr auto play = Overload<void(bool, bool, float, float)>(&EffectController::Play);
  Class<EffectController, engine::Component>(lua, "EffectController")
      .Method<WithDefaults<play, false, true, 0.0f, 0.0f>{}>("Play")
      .Methods<&EffectController::Stop, &EffectController::SimulateTimeScale, &EffectController::Pause,
               &EffectController::Resume, &EffectController::SetScale, &EffectController::Clear>()
      .Property<&EffectController::particleType, &EffectController::SetParticleType>("particleType")
      .Fields<&EffectController::particleSystemArray, &EffectController::animationArray,
              &EffectController::animatorArray, &EffectController::customEffectArray, &EffectController::trailArray,
              &EffectController::playSound, &EffectController::preHideObjects, &EffectController::endurence>();
  using P = ParticleInstance;
  // Duration and simulateTimeScale come with a getter and a setter. The members under Properties
  // have a getter alone, so there is nothing here through which a script could assign them.
  Class<P, engine::Component>(lua, "Game.Common.ParticleInstance")
      .Event<&P::OnParticleEnd>("OnParticleEnd")
      .Methods<&P::Play, &P::Stop, &P::Pause, &P::Resume, &P::RePlay, &P::Reset, &P::AddLoadedCallBack, &P::SetLayer,
               &P::SetScale>()
      .Property<&P::duration, &P::SetDuration>("duration")
      .Property<&P::simulateTimeScale, &P::SetSimulateTimeScale>("simulateTimeScale")
      .Properties<&P::particleObj, &P::effectController, &P::effectName, &P::IsPlaying, &P::particleType>();
  // Enumerations are registered by type alone, so their values need no list here that would have
  // to follow each change.
  Enumeration<EParticleType>(lua, "Game.Common.EParticleType");
  Enumeration<Game::Pool::EPoolType>(lua, "Game.Pool.EPoolType");
  using Names = ParticleResMgr;
  // The four forms of GetEffectLodName share one script name. One argument or three settle the
  // choice by number; with two, the type of the second decides between a QualityLevelType and a
  // string.
  Class<ParticleResMgr, engine::Component>(lua, "Game.Common.ParticleResMgr")
      .Singleton()
      .Methods<&Names::LoadRes, &Names::LoadResAsync, &Names::AddCache, &Names::PreloadParticleRes,
               &Names::GetArtEffectLodPath, &Names::GetEffectLodPath>()
      .Method<Overload<std::string(const std::string&)>(&Names::GetEffectLodName),
              Overload<std::string(const std::string&, QualityLevelType)>(&Names::GetEffectLodName),
              Overload<std::string(const std::string&, const std::string&)>(&Names::GetEffectLodName),
              Overload<std::string(const std::string&, QualityLevelType, const std::string&)>(
                  &Names::GetEffectLodName)>("GetEffectLodName");
}

void ExposeSounds(lua_State* lua) {
  // Stop is not bound to a method of the instance: the lambda hands the sound to the manager's
  // Recycle, which scripts can also call on the manager itself. Ending a sound therefore takes the
  // same way from either side.
  Class<SoundInstance>(lua, "Game.Common.Sound.SoundInstance")
      .Method<[](SoundInstance* sound) { SoundManager::GetInstance().Recycle(sound); }>("Stop")  // it may have ended
      .Methods<&SoundInstance::Pause, &SoundInstance::UnPause, &SoundInstance::SetVolume, &SoundInstance::GetLength>()
      .Properties<&SoundInstance::soundName>();
  Enumeration<ECustomSoundType>(lua, "Game.Common.Sound.ECustomSoundType");
  using S = SoundManager;
  // Only the form of PlaySound with a name and a number is exposed. The number may be left out and
  // is then 0; the name has no default.
  Class<S, engine::Component>(lua, "Game.Common.Sound.SoundManager")
      .Singleton()
      .Method<WithDefaults<Overload<SoundInstance*(const std::string&, float)>(&S::PlaySound), 0.0f>{}>("PlaySound")
      .Methods<&S::Update, &S::StopSound, &S::StopAllSounds, &S::StopAllSoundByType, &S::RemoveSoundInstance,
               &S::Recycle, &S::PauseAllSound, &S::GetSoundLength, &S::OpenSoundType, &S::CloseSoundType,
               &S::IsSoundTypeOpen, &S::UpdateMusicVolume, &S::SetAllSoundVolumeByType, &S::GetBackgroundMusicName,
               &S::RestoreAllSoundVolumeByType, &S::SoundIsExitsByType, &S::ALLSoundMute, &S::ALLSoundUnMute,
               &S::GetHeroVoices>()
      .Fields<&S::isVnReview>();
}

void ExposeQuality(lua_State* lua) {
  Enumeration<QualityLevelType>(lua, "QualityLevelType");
  using Q = GameQuality;
  // Registered without a base class and without Singleton, unlike the managers above. The
  // resolution level is a static variable read through a lambda, so scripts get its present value
  // under a name without the prefix, and no setter is bound for it. The screen sizes below it are
  // bound as plain fields.
  Class<Q>(lua, "GameQuality")
      .Methods<&Q::Init, &Q::Clear, &Q::SetQuality, &Q::SaveQualitySetting, &Q::SetEnableHiFPS, &Q::GetEnableHiFPS,
               &Q::GetHardWareLevel, &Q::IsLowQuality, &Q::IsHardWareLowQuality, &Q::GetCpuQuality, &Q::GetGpuQuality,
               &Q::IsNeedChangeResolution, &Q::GetMemoryQuality, &Q::SetHarewareQuality, &Q::SetScreenInfo,
               &Q::setResolution, &Q::setHuxLightQuality, &Q::OnEnterScene, &Q::CanEnablePP, &Q::CanEnableFXAA>()
      .Property<[] { return Q::mResolutionLevel; }>("ResolutionLevel")
      .Fields<&Q::OriginScreenWidth, &Q::OriginScreenHeight, &Q::PPI, &Q::ScreenScale, &Q::ScreenInches>();
  using A = ApplicationGraphic;
  // Instance is offered as a property here, where the managers above use Singleton. Like
  // mainUserTrans it is bound without a setter, while colorCurve is a field.
  Class<A, engine::Component>(lua, "ApplicationGraphic")
      .Methods<&A::EnterScene, &A::LeaveScene, &A::ApplicationInit, &A::ApplicationExit, &A::RideHorse, &A::DownHorse,
               &A::CheckRes>()
      .Properties<&A::Instance, &A::mainUserTrans>()
      .Fields<&A::colorCurve>();
}

}  // namespace

// Stands outside the unnamed namespace so that other sources can link to it. A new group of
// bindings takes effect only once it is called from here.
void ExposeRendering(lua_State* lua) {
  ExposeEffects(lua);
  ExposeSounds(lua);
  ExposeQuality(lua);
}

}  // namespace script
