#include "engine/animation/tween.h"

#include <cmath>
#include <deque>

#include "engine/animation/systems.h"
#include "engine/clock.h"

namespace engine {
namespace {

float Landed(float t) {  // how high a bouncing ball is: 1 at the beginning, then three smaller arcs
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

struct Running {
  TweenHandle handle;
  Ptr<Object> owner;  // none: over
  Tween how;
  std::function<void(float)> set;
  float time;
  int begun;  // the frame
};

std::deque<Running> running;  // in order of their handles; callbacks may add at the end

void Step(Running& tween) {
  if (tween.begun != Clock::frame()) tween.time += tween.how.unscaled ? Clock::unscaledDelta() : Clock::delta();
  if (tween.time < 0) return;
  const float most = static_cast<float>(tween.how.rounds);
  const float rounds = tween.how.seconds > 0 ? tween.time / tween.how.seconds : most;
  const bool over = most > 0 && rounds >= most;
  if (tween.set) tween.set(Ease::Apply(tween.how.ease, over ? 1 : rounds - std::floor(rounds)));
  if (!over || !tween.owner) return;
  tween.owner = nullptr;
  if (tween.how.whenDone) tween.how.whenDone();
}

void StepAll() {
  for (std::size_t i = 0; i < running.size(); ++i) {
    try {
      if (running[i].owner) Step(running[i]);
    } catch (...) {
      running[i].owner = nullptr;
      Log::Failure("a tween");
    }
  }
  std::erase_if(running, [](const Running& tween) { return !tween.owner; });
}

}  // namespace

float Ease::Apply(int ease, float t) {
  const int number = ease - In(Sine);
  if (t == 1 || number < 0 || number > InOut(Bounce) - In(Sine)) return t;
  const auto in = kIn[number / 3];
  if (number % 3 == 0) return in(t);
  if (number % 3 == 1) return 1 - in(1 - t);
  return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

TweenHandle Tweens::Run(Object& owner, Tween how, std::function<void(float)> set) {
  static TweenHandle last = 0;
  Systems::Join(Systems::kTweens, StepAll);
  const float delay = how.delay;
  running.push_back({++last, &owner, std::move(how), std::move(set), -delay, Clock::frame()});
  return last;
}

TweenHandle Tweens::Along(Object& owner, Vector3& position, std::vector<Vector3> points, Tween how) {
  return Run(owner, std::move(how), [&position, points = std::move(points)](float t) {
    float left = 0;
    for (std::size_t i = 1; i < points.size(); ++i) left += Distance(points[i - 1], points[i]) * t;
    for (std::size_t i = 1; i < points.size() && left >= 0; ++i) {
      const float length = Distance(points[i - 1], points[i]);
      position = Lerp(points[i - 1], points[i], length > 0 ? left / length : 1);
      left -= length;
    }
  });
}

void Tweens::Kill(TweenHandle handle) {
  for (Running& tween : running) {
    if (tween.handle == handle) tween.owner = nullptr;
  }
}

}  // namespace engine
