/*
 * Runs the cycle of a dry time and a shower, and leaves the look to the virtual Switch, Enter and
 * Fade. Place, Begin and Reset set the point in the cycle; Advance moves it on, derives the phase
 * and ratio, and passes them through EnterUpTo and Show. Play turns curtain, map and kind on or
 * off together.
 */
#include "render/environment/shower.h"

#include "common/settings/player_prefs_ex.h"
#include "engine/audio/audio.h"

using engine::Shader;

namespace {

/// The first below the curtain that draws drops or flakes; its own copy.
engine::Material* FindMaterial(const engine::SceneObject& curtain) {
  // Shared materials are compared first, so that a copy is made for the matching renderer alone.
  for (engine::Renderer* const renderer : curtain.GetAllBelow<engine::Renderer>(true)) {
    const engine::Material* const shared = renderer->sharedMaterial();
    const bool falls =
        shared && shared->shader && shared->shader->name.find("Kestrim/Weather/HeavyRain") != std::string::npos;
    if (falls) return renderer->material();
  }
  return nullptr;
}

}  // namespace

// --- The cycle ----------------------------------------------------------------------------------------------------

void Shower::FitTimes() {
  // Advance divides by both transitions, so they must be above 0. A time of 20 with transitions of
  // 8 and 20 becomes 29, which leaves a second of full strength.
  if (transitBeginTime <= 0) transitBeginTime = 1;
  if (transitEndTime <= 0) transitEndTime = 1;
  if (time < transitBeginTime + transitEndTime) time = transitBeginTime + transitEndTime + 1;
}

void Shower::Place() {
  const float end = spaceTime + time;
  // With 150 dry seconds and 60 of rain the cycle lasts 210: at 600 seconds this gives 180, which
  // is 30 into the shower and in full strength.
  passTime_ = std::fmod(engine::Clock::realTime(), end);
  isFalling_ = passTime_ > spaceTime && passTime_ < end - 2;  // not for the last moment
  status_ = Status::None;
  Play(isFalling_);
  if (!isFalling_) return;
  const bool isFull = passTime_ > spaceTime + transitBeginTime, fades = secondsLeft() <= transitEndTime;
  EnterUpTo(fades ? Status::End : isFull ? Status::Doing : Status::Begin);
}

/// Enters a state with all that lies between: whoever comes in the middle of a shower finds puddles.
void Shower::EnterUpTo(Status status) {
  // Relies on the order of the enum. A status already reached enters nothing again until Reset
  // returns to None.
  while (status_ < status) {
    status_ = static_cast<Status>(static_cast<int>(status_) + 1);
    Enter(status_);
    if (status_ < status) Show(status_, 1);
  }
}

void Shower::Advance() {
  passTime_ += engine::Clock::delta();
  FitLoudness();
  const float left = secondsLeft(), fallen = passTime_ - spaceTime;
  if (fallen > 0 && left > 0) {
    // Switches on just once, at the first step inside the shower.
    if (!std::exchange(isFalling_, true)) Play(true);
    const bool begins = fallen <= transitBeginTime, ends = !begins && left <= transitEndTime;
    const Status status = begins ? Status::Begin : ends ? Status::End : Status::Doing;
    EnterUpTo(status);
    // With transitions of 8 and 20, 2 seconds fallen give 0.25, and so do 5 seconds left.
    Show(status, engine::Clamp01(begins ? fallen / transitBeginTime : ends ? left / transitEndTime : 1));
  } else if (left < 0) {
    // Starts the next dry time; Play then disables a shower that is not automatic.
    Reset(0);
    Play(false);
  }
}

void Shower::Begin(float weatherTime, float drySeconds, float passTime) {
  spaceTime = drySeconds;
  time = weatherTime;
  // A shower of 20 seconds gets two transitions of 10, with no full phase between.
  if (time < transitBeginTime + transitEndTime) transitBeginTime = transitEndTime = time / 2;
  Reset(spaceTime + passTime);
  Play(true);
  enabled = true;
}
void Shower::Stop() {
  Play(false);
  Reset(0);
  enabled = false;
}
void Shower::Pause() {
  // Play disables a shower that does not repeat, so the flag is kept and put back. Reset keeps the
  // time but forgets the phase, so the next Advance inside the shower switches on and enters its
  // phases anew.
  const bool wasEnabled = enabled;
  Play(false);
  enabled = wasEnabled;
  Reset(passTime_);
}
void Shower::Reset(float passTime) {
  passTime_ = passTime;
  isFalling_ = false;
  status_ = Status::None;
}

// --- What one sees ------------------------------------------------------------------------------------------------

void Shower::Hang(engine::SceneObject& curtain) {
  cone = &curtain;
  material = FindMaterial(curtain);
  // A curtain that arrives late must match a shower already under way.
  curtain.SetActive(isFalling_);
  SetDrops(strengthData_.y);
}
void Shower::SetDrops(float intensity) {
  if (material) material->Set("_RainIntensity", intensity);
}

void Shower::Play(bool on) {
  if (cone) cone->SetActive(on);
  if (on) {
    Shader::globals.Set("_mapWightTex", wightMapTex.get());
    Shader::globals.Enable("USE_WEATHER_MAP", wightMapTex.get());
    Shader::globals.Set("_WightSize", engine::Vector4{1 / map_.width, 1 / map_.height, map_.offsetX, map_.offsetZ});
  } else {
    if (!isAuto) enabled = false;
    // Must come before Switch, since Rain reads the strength there.
    strengthData_ = {};
  }
  Switch(on);
}

void Shower::Show(Status status, float ratio) {
  // The full phase keeps what Enter has set.
  if (status == Status::Doing) return;
  strengthData_ = {baseStrength * ratio, strength * ratio};
  Fade(status, ratio);
}

void Shower::PlayParticles(bool on) const {
  if (!particles) return;
  if (on) particles->object().SetActive(true);
  on ? particles->Play() : particles->Stop();
}
void Shower::FitLoudness() const {
  auto* const sound = cone ? cone->Get<engine::AudioSource>() : nullptr;
  // The full phase counts as 1, since Show leaves strengthData_ alone then; a strength of 0 would
  // divide by zero.
  const float share = status_ == Status::Doing || strength <= 0 ? 1 : strengthData_.y / strength;
  if (sound) sound->volume = PlayerPrefsEx::soundVolume() * 0.4f * share;  // one still hears the fight
}

void Shower::Destroy() const {
  if (cone) cone->DestroyNow();
  if (particles) particles->object().DestroyNow();
}
