/*
 * Switches a light between rest and flashes at random times. OnUpdate toggles the state when its
 * time is up and flickers the light in between; Rest stores the colour and intensity to return to,
 * and leaves a running flash alone. The shader keyword follows the flashing state.
 */
#include "render/environment/thunder.h"

#include <numbers>

#include "common/settings/player_prefs_ex.h"
#include "engine/graphics/shader.h"
#include "engine/random.h"

using engine::Clock;
using engine::Random;

void Thunder::OnCreate() {
  if (!lit) lit = object().Get<engine::Light>();
}
void Thunder::OnStart() {
  instance = this;
  nextStateTime_ = Clock::time() + Random::Range(gapMin, gapMax);
}
void Thunder::OnEnable() {
  // Takes the light as it is now for its rest state.
  if (lit) Rest(lit->color, lit->intensity);
}
void Thunder::OnDisable() {
  // A flash cut short must give the light back, or the next OnEnable would take the flash for
  // rest.
  if (!flashing_) return;
  SetFlashing(false);
  Show(originalColor_, originalIntensity_);
}

void Thunder::SetFlashing(bool on) {
  flashing_ = on;
  engine::Shader::globals.Enable("USE_LIGHTNING", on);
}

void Thunder::Rest(engine::Color color, float intensity) {
  originalColor_ = color;
  originalIntensity_ = intensity;
  if (!flashing_) Show(color, intensity);
}
void Thunder::Show(engine::Color color, float intensity) const {
  if (!lit) return;
  lit->color = color;
  lit->intensity = intensity;
}

void Thunder::OnUpdate() {
  const float now = Clock::time();
  if (now > nextStateTime_) {
    enterStateTime_ = now;
    SetFlashing(!flashing_);
    nextStateTime_ =
        now + (flashing_ ? Random::Range(lightDurationMin, lightDurationMax) : Random::Range(gapMin, gapMax));
    if (!flashing_) return Show(originalColor_, originalIntensity_);
    // It is a divisor below, so it must stay above 0.
    lightFreq_ = std::max(Random::Range(lightFreqMin, lightFreqMax), 0.01f);
    if (thunderSource) {
      thunderSource->volume = PlayerPrefsEx::soundVolume();
      thunderSource->Play();
    }
  } else if (flashing_) {
    // One full turn takes lightFreq_ seconds: at 0.2, half a turn is done after 0.1.
    const float turn = 2 * std::numbers::pi_v<float> * (now - enterStateTime_) / lightFreq_;
    // The random shift makes the flicker uneven. A sine of -1 gives the first colour, 1 the
    // second.
    const float share = engine::Clamp01(0.5f * std::sin(Random::Range(0.0f, lightFreq_ / 3) + turn) + 0.5f);
    Show(Lerp(lightColor1, lightColor2, share), engine::Lerp(lightIntensity1, lightIntensity2, share));
  }
}
