/*
 * Shakes an object by moving it through a list of offsets that starts and ends at rest.
 * ShakePosition draws the list once and hands it to a tween; each step stores the shake's present
 * offset under its own number, and Place sums the offsets of those that run. Both PlayShake forms
 * end up in ShakePosition, which decides by priority.
 */
#include "world/camera/camera_shake.h"

#include <cmath>

#include "engine/animation/tween.h"
#include "engine/random.h"
#include "script/config/effect_sheets.h"

namespace Game::Common {
namespace {

using engine::Vector3;

constexpr int kMostVibrations = 1000;  // rows come from outside

/// Returns the offsets from rest to rest, each time to the other side.
std::vector<Vector3> Vibrations(Vector3 strength, int count, float randomness) {
  std::vector<Vector3> places{{}};
  // Each axis draws its own angle: a randomness of 0 gives the full strength, one of 60 anything
  // from half to all of it.
  const auto share = [&](float side) {
    return side * std::cos(engine::Random::Range(-randomness, randomness) * engine::kDegreesToRadians);
  };
  // A count of 4 gives rest, plus, minus, plus, rest: four moves between five places. A count of 1
  // or less leaves two rests, so nothing moves.
  for (int i = 1; i < std::min(count, kMostVibrations); ++i) {
    const float side = i % 2 ? 1.0f : -1.0f;
    places.push_back(Scale(strength, {share(side), share(side), share(side)}));
  }
  places.push_back({});
  return places;
}

Vector3 Along(const std::vector<Vector3>& places, float t) {
  const float at = t * static_cast<float>(places.size() - 1);
  // The cap keeps i + 1 inside the list when t is 1. With five places, a t of 0.625 lies at 2.5,
  // halfway between the third and fourth. The list needs at least two places.
  const std::size_t i = std::min(static_cast<std::size_t>(at), places.size() - 2);
  return engine::Lerp(places[i], places[i + 1], at - static_cast<float>(i));
}

}  // namespace

void CameraShake::PlayShake() {
  ShakePosition(m_Duration, m_Strength, m_Count, m_Randomness, m_Snapping, m_Fadeout, 0, m_IndependentUpdate);
}

void CameraShake::PlayShake(const Config::ConfShock& param, bool independentUpdate, float cutTime) {
  if (cutTime >= param.duration()) return;
  // All vibrations are spread over what is left: a duration of 1 cut by 0.4 fits them into 0.6
  // seconds.
  ShakePosition(param.duration() - cutTime, {param.strength_x(), param.strength_y(), param.strength_z()}, param.count(),
                m_Randomness, m_Snapping, m_Fadeout, param.shake_priority(), independentUpdate);
}

void CameraShake::ShakePosition(float duration, Vector3 strength, int count, float randomness, bool snapping,
                                bool fadeout, int priority, bool independentUpdate) {
  // An equal priority passes, and its offsets then add to those of the running shake.
  if (isShaking_ && priority < priority_) return;
  isShaking_ = true;
  priority_ = priority;
  const int shake = ++last_;
  engine::Tweens::Run(*this,
                      {.seconds = duration,
                       .unscaled = independentUpdate,
                       .whenDone =
                           [this, shake] {
                             // Erased before Place, so that the finished shake no longer counts in
                             // the sum.
                             offsets_.erase(shake);
                             isShaking_ = false;
                             priority_ = 0;
                             Place();
                           }},
                      [this, shake, snapping, fadeout, places = Vibrations(strength, count, randomness)](float t) {
                        Vector3 offset = Along(places, t) * (fadeout ? 1 - t : 1);
                        // Rounding follows the fading, so an axis drops to 0 once its offset is
                        // below half a unit.
                        if (snapping) offset = {std::round(offset.x), std::round(offset.y), std::round(offset.z)};
                        offsets_[shake] = offset;
                        Place();
                      });
}

void CameraShake::Place() {
  Vector3 place;
  for (const auto& [shake, offset] : offsets_) place += offset;
  // The position is set, not added to, so it returns to the origin once no offsets are left.
  transform().localPosition = place;
}

}  // namespace Game::Common
