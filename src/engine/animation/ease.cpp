/*
 * Turns a share of time into a share of change by an ease number. One table holds the "in" form of
 * each kind; "out" is that form turned round, and "both" joins two halves of it. The flashes ease
 * the time first and then send it there, back and there again.
 */
#include "engine/animation/ease.h"

#include <cmath>

namespace engine {
namespace {

float Landed(float t) {  // how high a bouncing ball is: 1 at the beginning, then three smaller arcs
  // At t = 1 the last arc gives 0.015625 - 0.125 * 0.125 = 0.
  constexpr float kArcs[][2] = {{0, 1}, {1.5f, 0.25f}, {2.25f, 0.0625f}, {2.625f, 0.015625f}};  // middle, height
  for (const auto& [middle, height] : kArcs) {
    if (const float off = t * 2.75f - middle; off * off <= height) return height - off * off;
  }
  return 0;
}

constexpr float (*kIn[])(float) = {
    [](float t) { return 1 - std::cos(t * 1.5707964f); },
    [](float t) { return t * t; },
    [](float t) { return t * t * t; },
    [](float t) { return t * t * t * t; },
    [](float t) { return t * t * t * t * t; },
    [](float t) { return t <= 0 ? 0 : std::exp2(10 * (t - 1)); },
    [](float t) { return 1 - std::sqrt(1 - t * t); },
    [](float t) { return t <= 0 ? 0 : -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 20.943951f); },
    [](float t) { return t * t * (2.70158f * t - 1.70158f); },
    [](float t) { return Landed(1 - t); },
};

/// Goes there, back and there again.
float Flash(float t) {
  // A t of 0.5 gives a way of 1.5, so it is half way back.
  const float way = 3 * t;
  return way <= 1 ? way : std::abs(way - 2);
}

}  // namespace

float Ease::Apply(int ease, float t) {
  if (ease == kUsual) ease = Out(Quad);
  if (ease >= 32 && ease <= 35) return Flash(ease == 32 ? t : Apply(In(Quad) + ease - 33, t));
  if (t == 1 || ease < In(Sine) || ease > InOut(Bounce)) return t;
  // Out(Quad) is 6, so number is 4: 4 / 3 picks the second entry, and the rest of 1 means "out".
  const int number = ease - In(Sine);
  const auto in = kIn[number / 3];
  if (number % 3 == 0) return in(t);
  if (number % 3 == 1) return 1 - in(1 - t);
  return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

}  // namespace engine
