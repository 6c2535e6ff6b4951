#include "engine/animation/animator.h"
#include "engine/animation/spline.h"
#include "engine/animation/tween.h"
#include "engine/audio/audio.h"
#include "script/host/binding.h"
#include "script/host/exposures.h"

namespace script {
namespace {

using namespace engine;

void ExposeClips(lua_State* lua) {
  Enumeration<PlayMode>(lua, "Engine.PlayMode",
                        {{"StopSameLayer", PlayMode::StopSameLayer}, {"StopAll", PlayMode::StopAll}});
  Enumeration<Wrap>(
      lua, "Engine.Wrap",
      {{"Once", Wrap::Once}, {"Loop", Wrap::Loop}, {"PingPong", Wrap::PingPong}, {"ClampForever", Wrap::ClampForever}});
  Class<AnimationClip>(lua, "Engine.AnimationClip")
      .Field<&AnimationClip::name>("name")
      .Field<&AnimationClip::length>("length")
      .Field<&AnimationClip::wrap>("wrap");
  Class<AnimationState>(lua, "Engine.AnimationState")
      .Field<&AnimationState::name>("name")
      .Field<&AnimationState::clip>("clip")
      .Field<&AnimationState::wrap>("wrap")
      .Field<&AnimationState::time>("time")
      .Field<&AnimationState::speed>("speed")
      .Field<&AnimationState::layer>("layer")
      .Property<&AnimationState::length>("length")
      .Property<&AnimationState::normalizedTime, &AnimationState::SetNormalizedTime>("normalizedTime");
  Class<ClipPlayer, Component>(lua, "Engine.ClipPlayer")
      .Field<&ClipPlayer::playAutomatically>("playAutomatically")
      .Field<&ClipPlayer::speed>("speed")
      .Field<&ClipPlayer::unscaled>("unscaled")
      .Method<[](ClipPlayer& player, AnimationClip& clip, std::string name) { return player.Add(clip, name); },
              [](ClipPlayer& player, AnimationClip& clip) { return player.Add(clip); }>("AddClip")
      .Method<[](ClipPlayer& player, std::string_view name) { return player.Remove(name); }>("RemoveClip")
      .Method<&ClipPlayer::Find>("GetState")
      .Method<[](ClipPlayer& player) {
        std::vector<AnimationState*> states;
        for (const auto& state : player.states()) states.push_back(state.get());
        return states;
      }>("GetStates")
      .Method<[](ClipPlayer& player) { player.Play(); },
              [](ClipPlayer& player, std::string_view name) { player.Play(name); },
              [](ClipPlayer& player, std::string_view name, PlayMode mode) { player.Play(name, mode); }>("Play")
      .Method<[](ClipPlayer& player, std::string_view name, float seconds) { player.CrossFade(name, seconds); },
              [](ClipPlayer& player, std::string_view name) { player.CrossFade(name); }>("CrossFade")
      .Method<&ClipPlayer::Queue>("PlayQueued")
      .Method<Overload<void()>(&ClipPlayer::Stop), Overload<void(std::string_view)>(&ClipPlayer::Stop)>("Stop")
      .Method<[](ClipPlayer& player) { player.Rewind(); },
              [](ClipPlayer& player, std::string_view name) { player.Rewind(name); }>("Rewind")
      .Method<&ClipPlayer::Evaluate>("Evaluate")
      .Method<&ClipPlayer::IsPlaying>("IsPlaying")
      .Property<&ClipPlayer::isPlaying>("isPlaying");
  Class<Animation, ClipPlayer>(lua, "Engine.Animation");
  Class<Animator, ClipPlayer>(lua, "Engine.Animator")
      .Method<[](Animator& animator, std::string_view state) { animator.Play(state, -1); },
              [](Animator& animator, std::string_view state, int layer) { animator.Play(state, layer); },
              [](Animator& animator, std::string_view state, int layer, float time) {
                animator.Play(state, layer, time);
              }>("Play")
      .Method<&Animator::HashOf>("StringToHash")
      .Method<&Animator::IsCurrent>("IsCurrent")
      .Method<&Animator::currentHash>("GetCurrentHash")
      .Property<&Animator::layerCount>("layerCount")
      .Method<&Animator::Get>("GetFloat")
      .Method<&Animator::Set>("SetFloat")
      .Method<[](Animator& animator, const std::string& name, int value) {
        animator.Set(name, static_cast<float>(value));
      }>("SetInteger")
      .Method<[](Animator& animator, const std::string& name, bool value) { animator.Set(name, value); }>("SetBool")
      .Method<&Animator::SetTrigger>("SetTrigger")
      .Method<&Animator::ResetTrigger>("ResetTrigger");
}

Tween How(float seconds, int ease, std::function<void()> whenDone) {
  return {.seconds = seconds, .ease = ease, .whenDone = std::move(whenDone)};
}

/// Scripts hold tweens by their numbers.
void ExposeTweens(lua_State* lua) {
  using Done = std::function<void()>;
  Class<Tweens>(lua, "Engine.Tweens")
      .Method<WithDefaults<[](Transform& at, Vector3 end, float seconds, int ease, Done done) {
        return Tweens::MoveTo(at, end, How(seconds, ease, std::move(done)));
      },
                           Ease::kUsual, Empty{}>{}>("Move")
      .Method<WithDefaults<[](Transform& at, Vector3 end, float seconds, int ease, Done done) {
        return Tweens::To(at, at.localPosition, end, How(seconds, ease, std::move(done)));
      },
                           Ease::kUsual, Empty{}>{}>("LocalMove")
      .Method<WithDefaults<[](Transform& at, Vector3 end, float seconds, int ease, Done done) {
        return Tweens::To(at, at.localScale, end, How(seconds, ease, std::move(done)));
      },
                           Ease::kUsual, Empty{}>{}>("Scale")
      .Method<[](Object& owner, float seconds, Done call) { return Tweens::After(owner, seconds, std::move(call)); }>(
          "After")
      .Method<WithDefaults<&Tweens::Kill, false>{}>("Kill")
      .Method<&Tweens::SetEase>("SetEase")
      .Method<&Tweens::IsRunning>("IsRunning");
  Class<Spline, Component>(lua, "Engine.Spline")
      .Property<&Spline::length>("length")
      .Property<&Spline::count>("count")
      .Method<&Spline::PointAt>("PointAt")
      .Method<&Spline::TangentAt>("TangentAt");
}

void ExposeAudio(lua_State* lua) {
  Class<AudioClip>(lua, "Engine.AudioClip").Field<&AudioClip::name>("name").Property<&AudioClip::length>("length");
  Class<AudioGroup>(lua, "Engine.AudioGroup").Field<&AudioGroup::name>("name").Field<&AudioGroup::decibels>("decibels");
  Class<AudioSource, Component>(lua, "Engine.AudioSource")
      .Field<&AudioSource::clip>("clip")
      .Field<&AudioSource::group>("group")
      .Field<&AudioSource::volume>("volume")
      .Field<&AudioSource::pitch>("pitch")
      .Field<&AudioSource::loop>("loop")
      .Field<&AudioSource::mute>("mute")
      .Property<&AudioSource::time, &AudioSource::SetTime>("time")
      .Property<&AudioSource::isPlaying>("isPlaying")
      .Method<&AudioSource::Play>("Play")
      .Method<&AudioSource::Stop>("Stop")
      .Method<&AudioSource::Pause>("Pause")
      .Method<&AudioSource::Resume>("Resume");
}

}  // namespace

void ExposeMotion(lua_State* lua) {
  ExposeClips(lua);
  ExposeTweens(lua);
  ExposeAudio(lua);
}

}  // namespace script
