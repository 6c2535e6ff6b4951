/*
 * Makes curves, clips, animators, directors, tweens, splines and audio known to Lua under
 * "Engine." names. ExposeAnimation runs one function for each group, and these register classes,
 * enumerations and constants with the binding templates. Small lambdas stand between where a
 * script's call has another shape than the C++ one, such as fewer arguments or another type of
 * number. Tweens get their settings through How, which packs a call's loose arguments into a
 * Tween.
 */
#include "core/enum_names.h"
#include "engine/animation/animator.h"
#include "engine/animation/director.h"
#include "engine/animation/spline.h"
#include "engine/animation/tween.h"
#include "engine/audio/audio.h"
#include "script/host/binding.h"

namespace script {
namespace {

using namespace engine;

void ExposeCurves(lua_State* lua) {
  Class<Key>(lua, "Engine.Key").Fields().Method<&Evaluate>("Evaluate");
  AddConstant(lua, "Engine.Ease", "Unset", Ease::kUsual);
  // Linear has only its InOut number, 1. Its Out would be 0, which is already Unset, and its In
  // would be -1, so the loop below leaves this kind out.
  AddConstant(lua, "Engine.Ease", "Linear", Ease::InOut(Ease::Linear));
  // The names come from the enumeration, so a new kind gets its three constants here by itself.
  // Quad, for example, gives InQuad = 5, OutQuad = 6 and InOutQuad = 7. Ease::Apply needs an entry
  // in its table at the same place.
  for (const auto& [name, number] : core::EnumNames<Ease::Kind>()) {
    const auto kind = static_cast<Ease::Kind>(number);
    if (kind == Ease::Linear) continue;
    AddConstant(lua, "Engine.Ease", ("In" + std::string(name)).c_str(), Ease::In(kind));
    AddConstant(lua, "Engine.Ease", ("Out" + std::string(name)).c_str(), Ease::Out(kind));
    AddConstant(lua, "Engine.Ease", ("InOut" + std::string(name)).c_str(), Ease::InOut(kind));
  }
  // The order matters: Ease::Apply takes 32 as the plain flash and 33 to 35 as the one eased by
  // Quad in, out and both.
  for (int number = 32; const char* name : {"Flash", "InFlash", "OutFlash", "InOutFlash"}) {
    AddConstant(lua, "Engine.Ease", name, number++);
  }
}

void ExposeClips(lua_State* lua) {
  Enumeration<PlayMode>(lua, "Engine.PlayMode");
  Enumeration<Wrap>(lua, "Engine.Wrap");
  Class<Key>(lua, "Engine.Key").Fields();
  Class<AnimationClip>(lua, "Engine.AnimationClip")
      .Fields<&AnimationClip::name, &AnimationClip::length, &AnimationClip::wrap>();
  // Scripts can set any layer number, so the setter below brings it into 0 to 999: -5 becomes 0
  // and 5000 becomes 999.
  constexpr int kMostLayers = 1000;  // each frame walks through them
  Class<AnimationState>(lua, "Engine.AnimationState")
      .Fields<&AnimationState::name, &AnimationState::clip, &AnimationState::wrap, &AnimationState::time,
              &AnimationState::speed>()
      .Property<[](AnimationState& state) { return state.layer; },
                [](AnimationState& state, int layer) { state.layer = std::clamp(layer, 0, kMostLayers - 1); }>("layer")
      .Properties<&AnimationState::length>()
      .Property<&AnimationState::normalizedTime, &AnimationState::SetNormalizedTime>("normalizedTime");
  Class<ClipPlayer, Component>(lua, "Engine.ClipPlayer")
      .Fields<&ClipPlayer::playAutomatically, &ClipPlayer::speed, &ClipPlayer::unscaled>()
      .Method<[](ClipPlayer& player, AnimationClip& clip, std::string name) { return player.Add(clip, name); },
              [](ClipPlayer& player, AnimationClip& clip) { return player.Add(clip); }>("AddClip")
      .Method<[](ClipPlayer& player, std::string_view name) { return player.Remove(name); }>("RemoveClip")
      .Method<&ClipPlayer::Find>("GetState")
      .Method<[](ClipPlayer& player) {
        // The script gets a new list of plain pointers, so changing the list does not change the
        // player's own states.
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
      .Methods<&ClipPlayer::Evaluate, &ClipPlayer::IsPlaying>()
      .Properties<&ClipPlayer::isPlaying>();
  Class<Animation, ClipPlayer>(lua, "Engine.Animation");
  // Has ClipPlayer as its base but registers a Play of its own, whose arguments are a state, a
  // layer and a time instead of a name and a mode. Without a layer, -1 is passed on.
  Class<Animator, ClipPlayer>(lua, "Engine.Animator")
      .Method<[](Animator& animator, std::string_view state) { animator.Play(state, -1); },
              [](Animator& animator, std::string_view state, int layer) { animator.Play(state, layer); },
              [](Animator& animator, std::string_view state, int layer, float time) {
                animator.Play(state, layer, time);
              }>("Play")
      .Method<&Animator::HashOf>("StringToHash")
      .Methods<&Animator::IsCurrent>()
      .Method<&Animator::currentHash>("GetCurrentHash")
      .Properties<&Animator::layerCount>()
      .Method<&Animator::Get>("GetFloat")
      .Method<&Animator::Set>("SetFloat")
      .Method<[](Animator& animator, const std::string& name, int value) {
        // Parameters hold a float whatever their kind, so whole numbers are exact only up to
        // 16777216. SetBool ends in the same Set, with 1 for true and 0 for false.
        animator.Set(name, static_cast<float>(value));
      }>("SetInteger")
      .Method<[](Animator& animator, const std::string& name, bool value) { animator.Set(name, value); }>("SetBool")
      .Methods<&Animator::SetTrigger, &Animator::ResetTrigger>();
  // Time can be written as well, so a script can jump within a timeline: the next step works out
  // from the new time which tracks are on. Of the three events, scripts get only stopped, which
  // also comes at the end.
  Class<Director, Component>(lua, "Engine.Director")
      .Fields<&Director::playAutomatically, &Director::unscaled, &Director::time>()
      .Properties<&Director::isPlaying>()
      .Event<&Director::stopped>("stopped")
      .Methods<&Director::Play, &Director::Pause, &Director::Stop>();
}

// Fields of the Tween that are not named here keep their defaults.
Tween How(float seconds, int ease, std::function<void()> whenDone) {
  return {.seconds = seconds, .ease = ease, .whenDone = std::move(whenDone)};
}

/// Scripts hold tweens by their numbers.
void ExposeTweens(lua_State* lua) {
  using Done = std::function<void()>;
  // Move, LocalMove and Scale may be called without the last two arguments: the ease is then the
  // usual one, which Ease::Apply treats as Quad out, and there is nothing to call at the end. Move
  // goes through MoveTo, while LocalMove and Scale name the local field that changes, so their end
  // is meant relative to the parent.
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
      .Method<[](SceneObject& owner, float seconds, Done call) {
        return Tweens::After(owner, seconds, std::move(call));
      }>("After")
      .Method<WithDefaults<&Tweens::Kill, false>{}>("Kill")
      .Method<[](Transform& at) { Tweens::KillAll(at); }>("KillAll")
      .Methods<&Tweens::SetEase, &Tweens::IsRunning>();
  Class<Spline, Component>(lua, "Engine.Spline")
      .Properties<&Spline::length, &Spline::count>()
      .Methods<&Spline::PointAt, &Spline::TangentAt>();
}

// A source's time is read directly but written through SetTime, and isPlaying can only be read:
// scripts change it with Play, Stop, Pause and Resume.
void ExposeAudio(lua_State* lua) {
  Class<AudioClip>(lua, "Engine.AudioClip").Fields<&AudioClip::name>().Properties<&AudioClip::length>();
  Class<AudioGroup>(lua, "Engine.AudioGroup").Fields<&AudioGroup::name>().Fields<&AudioGroup::decibels>();
  Class<AudioSource, Component>(lua, "Engine.AudioSource")
      .Fields<&AudioSource::clip, &AudioSource::group, &AudioSource::volume, &AudioSource::pitch, &AudioSource::loop,
              &AudioSource::mute>()
      .Property<&AudioSource::time, &AudioSource::SetTime>("time")
      .Properties<&AudioSource::isPlaying>()
      .Methods<&AudioSource::Play, &AudioSource::Stop, &AudioSource::Pause, &AudioSource::Resume>();
}

}  // namespace

// Stands outside the unnamed namespace because the module's table refers to it by name.
void ExposeAnimation(lua_State* lua) {
  ExposeCurves(lua);
  ExposeClips(lua);
  ExposeTweens(lua);
  ExposeAudio(lua);
}

}  // namespace script
