/*
 * Steps the running tweens and builds the steps they call. Run appends a tween to a list that the
 * calls by handle search; StepAll takes it through its delay and rounds, hands the eased fraction
 * to its step and at the end calls whenDone. An entry without an owner is over: completing,
 * killing and throwing only clear the owner, and StepAll erases such entries after its loop, so
 * references hold while callbacks start or end tweens. A sequence runs as one step that drives its
 * parts.
 */
#include "engine/animation/tween.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <limits>

#include "engine/animation/systems.h"
#include "engine/clock.h"
#include "engine/random.h"

namespace engine {
namespace {

struct Running {
  TweenHandle handle;
  Ptr<Object> owner;  // none: over
  Tween how;
  TweenStep step;
  double time;  // some go on for days
  int begun;    // the frame
  bool paused = false;
};

// A deque keeps references to its elements valid when one is added at the end; Step holds such a
// reference while callbacks run.
std::deque<Running> running;  // in order of their handles; callbacks may add at the end

Running* Find(TweenHandle handle) {
  // Handles only grow and new tweens go to the end, so the list is sorted. An entry that is over
  // may still be in it, hence the look at the owner.
  const auto found = std::ranges::lower_bound(running, handle, {}, &Running::handle);
  return found != running.end() && found->handle == handle && found->owner ? &*found : nullptr;
}

/// Shows the tween as it is so many rounds after its beginning.
void Show(const Running& tween, double rounds) {
  if (!tween.step) return;
  const double last = tween.how.rounds - 1.0;
  // Holding back the last round makes the end its full 1, not the 0 of a further one: 3 of 3
  // rounds gives whole 2 and t 1. With Yoyo, 2 of 2 gives whole 1 and t 1, which is turned to 0.
  const double whole = tween.how.rounds > 0 ? std::min(std::floor(rounds), last) : std::floor(rounds);
  float t = static_cast<float>(std::min(rounds - whole, 1.0));
  if (tween.how.repeat == Repeat::Yoyo && std::fmod(whole, 2.0) != 0) t = 1 - t;
  t = Ease::Apply(tween.how.ease, t);
  tween.step(tween.how.repeat == Repeat::Incremental ? static_cast<float>(whole) + t : t);
}

void Complete(Running& tween) {
  // An endless tween has no end to go to, so it is completed as a single round.
  tween.how.rounds = std::max(tween.how.rounds, 1);
  Show(tween, tween.how.rounds);
  if (!tween.owner) return;
  // Cleared before the callback, so that a Kill of the same handle from within finds nothing and
  // whenDone can't come twice.
  tween.owner = nullptr;
  if (const auto done = std::move(tween.how.whenDone)) done();
}

void Step(Running& tween) {
  const double seconds = tween.how.seconds, before = seconds > 0 ? std::max(tween.time, 0.0) / seconds : 0;
  // Time does not count in the frame that began the tween, so its first step shows the very
  // beginning.
  if (tween.begun != Clock::frame()) tween.time += tween.how.unscaled ? Clock::unscaledDelta() : Clock::delta();
  if (tween.time < 0) return;
  if (tween.how.rounds > 0 && tween.time >= seconds * tween.how.rounds) return Complete(tween);
  // Only an endless tween without length gets here with 0 seconds; it counts as one round a frame.
  const double rounds = seconds > 0 ? tween.time / seconds : 1;
  // From 0.9 to 1.1 rounds a border is passed: the end is shown first, then with Restart the
  // beginning, and Show goes on at 0.1. With Yoyo the even borders lie at 0.
  if (const double turn = std::floor(rounds); turn > std::floor(before) && tween.how.repeat != Repeat::Incremental) {
    const bool back = tween.how.repeat == Repeat::Yoyo && std::fmod(turn, 2.0) == 0;
    if (tween.step) tween.step(back ? 0 : 1);  // every round reaches its end
    if (tween.step && tween.owner && tween.how.repeat == Repeat::Restart) tween.step(0);
    // The steps above may have killed the tween.
    if (!tween.owner) return;
  }
  Show(tween, rounds);
}

template <class Work>
void Try(Running& tween, Work&& work) {
  try {
    work();
  } catch (...) {
    tween.owner = nullptr;
    Log::Failure("a tween");
  }
}

void StepAll() {
  const std::size_t known = running.size();
  // The size is read anew, as callbacks may add tweens, which then take their first step in this
  // same loop. An index outlasts such an addition; an iterator would not.
  for (std::size_t i = 0; i < running.size(); ++i) {
    // One that takes no time waits for the next frame when another has begun it: a chain of them may be endless.
    if (i >= known && running[i].time >= running[i].how.seconds) continue;
    if (running[i].owner && !running[i].paused) Try(running[i], [&] { Step(running[i]); });
  }
  std::erase_if(running, [](const Running& tween) { return !tween.owner; });
}

/// A smooth curve through the points, as straight pieces.
std::vector<Vector3> Smooth(const std::vector<Vector3>& points, int pieces) {
  std::vector<Vector3> smooth;
  const auto at = [&](std::size_t i) { return points[std::min(i, points.size() - 1)]; };
  for (std::size_t i = 0; i + 1 < points.size(); ++i) {
    // A Catmull-Rom curve needs a neighbour on both sides; at the ends it is mirrored. Two points
    // 0 and 10 get -10 and 20, which makes the way between them straight.
    const Vector3 a = i > 0 ? at(i - 1) : at(0) * 2 - at(1), b = at(i), c = at(i + 1);
    const Vector3 d = i + 2 < points.size() ? at(i + 2) : c * 2 - b;
    for (int k = 0; k < pieces; ++k) {
      const float t = static_cast<float>(k) / static_cast<float>(pieces);
      smooth.push_back(
          (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) / 2);
    }
  }
  // The pieces stop short of their end point, so the last one is added here; there has to be at
  // least one point.
  smooth.push_back(points.back());
  return smooth;
}

/// Adds to the value what the offset has changed by, so that several can work on it.
TweenStep Offset(Tweened<Vector3> value, std::function<Vector3(float)> offset) {
  return [value = std::move(value), offset = std::move(offset), last = Vector3()](float t) mutable {
    // Offsets of 3, then 5, add 3, then 2; the end takes the 5 away again, leaving what others
    // have done to the value.
    const Vector3 now = t >= 1 ? Vector3() : offset(t);
    value.set(value.get() + now - std::exchange(last, now));
  };
}

}  // namespace

Sequence& Sequence::Add(float seconds, int ease, TweenStep step) {
  // The new part begins where all before it have ended, not just the last: Add 2, Join 3, Add 1
  // begin at 0, 0 and 3, and the whole takes 4.
  last_ = seconds_;
  return Join(seconds, ease, std::move(step));
}
Sequence& Sequence::Join(float seconds, int ease, TweenStep step) {
  parts_.push_back({last_, seconds, ease, std::move(step), nullptr});
  seconds_ = std::max(seconds_, last_ + seconds);
  return *this;
}
Sequence& Sequence::Wait(float seconds) {
  // Moves last_ as well, so a Join after it begins when the wait is over.
  last_ = seconds_ += seconds;
  return *this;
}
Sequence& Sequence::Call(std::function<void()> call) {
  parts_.push_back({last_ = seconds_, 0, 1, nullptr, std::move(call)});
  return *this;
}

/// Shows a sequence: 0 is its beginning, 1 its end. Beyond that an incremental one has further rounds of more of the
/// same; others wait at their end for an ease that overshoots.
struct Sequence::Player {
  std::vector<Part> parts;
  float seconds;
  bool isIncremental;
  // What lies before the beginning, so that a call at 0 still counts as not yet passed.
  float shown = -1, round = 0;

  void operator()(float t) {
    // A whole t belongs to the round it ends: 2 gives whole 1 at its full time, 2.25 gives whole 2
    // at a quarter.
    const float whole = isIncremental ? std::max(std::ceil(t) - 1, 0.0f) : 0;
    if (whole > round) {
      // Finishes the old round with its own number before the next begins, or parts near its end
      // would be left halfway.
      Forward(seconds);
      shown = -1;
      round = whole;
    }
    const float time = (t - whole) * seconds;
    time < shown ? Back(time) : Forward(time);
  }
  void Forward(float time) {
    for (const Part& part : parts) {
      const float end = part.begin + part.seconds;
      // A part that ended just at the shown time is stepped again, which repeats its end, but its
      // call needs a later end and is not repeated.
      if (part.begin > time || end < shown) continue;
      if (part.call && end > shown) part.call();
      // A part without length has ended once it has begun, so the division never meets a 0.
      if (part.step) part.step(round + (end <= time ? 1 : Ease::Apply(part.ease, (time - part.begin) / part.seconds)));
    }
    shown = time;
  }
  void Back(float time) {
    // Backwards, so that where parts change the same value, the earliest has the last word. Calls
    // are left out on the way back.
    for (auto part = parts.rbegin(); part != parts.rend(); ++part) {
      if (!part->step || part->begin > shown || part->begin + part->seconds < time) continue;
      const float at = part->seconds > 0 ? std::clamp((time - part->begin) / part->seconds, 0.0f, 1.0f) : 0;
      part->step(round + Ease::Apply(part->ease, at));
    }
    shown = time > 0 ? time : -1;  // whoever begins again calls again
  }
};

TweenHandle Tweens::Run(Object& owner, Tween how, TweenStep step) {
  static TweenHandle last = 0;
  Systems::Join(Systems::kTweens, StepAll);
  how.seconds = Within(how.seconds, 0, std::numeric_limits<float>::max());
  const float delay = how.delay;
  // Time starts below 0 by the delay and the tween shows nothing until it reaches 0.
  running.push_back({++last, &owner, std::move(how), std::move(step), -delay, Clock::frame()});
  return last;
}

TweenHandle Tweens::Play(Object& owner, Sequence sequence, Tween how) {
  how.seconds = sequence.seconds();
  // Read beforehand, since the call below moves from how and its arguments have no fixed order.
  const bool isIncremental = how.repeat == Repeat::Incremental;
  return Run(owner, std::move(how), Sequence::Player{std::move(sequence.parts_), sequence.seconds(), isIncremental});
}

float Tweens::Length(const std::vector<Vector3>& points) {
  float length = 0;
  for (std::size_t i = 1; i < points.size(); ++i) length += Distance(points[i - 1], points[i]);
  return length;
}

TweenStep Tweens::Along(Tweened<Vector3> position, std::vector<Vector3> points) {
  return [position = std::move(position), points = std::move(points), begun = false](float t) mutable {
    // The start is taken at the first call, not when the step is made, as earlier parts of a
    // sequence may still move it.
    if (!std::exchange(begun, true)) points.insert(points.begin(), position.get());
    if (t >= 1) return position.set(points.back());
    float left = Length(points) * t;
    // Uses up the way piece by piece: through 0, 3 and 4 at t 0.875, 3.5 is left, the first piece
    // takes 3, and the rest lies halfway along the second.
    for (std::size_t i = 1; i < points.size(); ++i) {
      const float length = Distance(points[i - 1], points[i]);
      if (left <= length) return position.set(length > 0 ? Lerp(points[i - 1], points[i], left / length) : points[i]);
      left -= length;
    }
  };
}
TweenStep Tweens::AlongCurve(Tweened<Vector3> position, std::vector<Vector3> points, int pieces) {
  return [=, along = TweenStep()](float t) mutable {
    if (!along) {
      // A first point that is already the present place is not doubled, which would bend the
      // curve.
      if (points.empty() || points.front() != position.get()) points.insert(points.begin(), position.get());
      along = Along(position, Smooth(points, std::max(pieces, 1)));
    }
    along(t);
  };
}

TweenStep Tweens::Jump(Tweened<Vector3> position, Vector3 end, float height, int count) {
  return [=, start = Vector3(), begun = false](float t) mutable {
    if (!std::exchange(begun, true)) start = position.get();
    const float leaps = t * static_cast<float>(std::max(count, 1)), in = leaps - std::floor(leaps);
    // A parabola, 0 at both ends of a leap and at full height in its middle: with 2 leaps, t 0.25
    // is the top of the first.
    position.set(t == 1 ? end : start + (end - start) * t + kUp * (4 * height * in * (1 - in)));
  };
}

TweenStep Tweens::Shake(Tweened<Vector3> value, Vector3 strength, int vibrations, bool fadeOut) {
  std::vector<Vector3> places{{}};
  // The places are drawn once, when the step is made, so further rounds repeat them. 10 vibrations
  // give 9 random places between two zeros; 1 gives none and moves nothing.
  for (int i = 1; i < vibrations; ++i) {
    const auto side = [] { return Random::Range(-1.0f, 1.0f); };
    places.push_back(Scale(strength, Vector3{side(), side(), side()}));
  }
  places.push_back({});
  return Offset(std::move(value), [=](float t) {
    const float at = t * static_cast<float>(places.size() - 1);
    const std::size_t i = std::min(static_cast<std::size_t>(at), places.size() - 2);
    return Lerp(places[i], places[i + 1], at - static_cast<float>(i)) * (fadeOut ? 1 - t : 1);
  });
}

TweenStep Tweens::Punch(Tweened<Vector3> value, Vector3 push, int vibrations, float elasticity) {
  return Offset(std::move(value), [=](float t) {
    const float swing = std::sin(t * 3.1415927f * static_cast<float>(std::max(vibrations, 1)));
    // The half swings against the push are scaled by the elasticity; at 0 it never goes past its
    // place.
    return push * ((swing < 0 ? swing * elasticity : swing) * (1 - t));
  });
}

void Tweens::Kill(TweenHandle handle, bool complete) {
  Running* const tween = Find(handle);
  if (!tween) return;
  if (complete) {
    Try(*tween, [&] { Complete(*tween); });
  } else {
    tween->owner = nullptr;
  }
}
void Tweens::KillAll(const Object& owner, bool complete) {
  // Gathered first, as completing runs callbacks that may add to the list while it is walked. Kill
  // then looks up each handle anew, as one may have ended meanwhile.
  std::vector<TweenHandle> handles;
  for (const Running& tween : running) {
    if (tween.owner.get() == &owner) handles.push_back(tween.handle);
  }
  for (const TweenHandle handle : handles) Kill(handle, complete);
}
void Tweens::SetEase(TweenHandle handle, int ease) {
  if (Running* const tween = Find(handle)) tween->how.ease = ease;
}
void Tweens::SetWhenDone(TweenHandle handle, std::function<void()> call) {
  if (Running* const tween = Find(handle)) tween->how.whenDone = std::move(call);
}
void Tweens::SetPaused(TweenHandle handle, bool paused) {
  if (Running* const tween = Find(handle)) tween->paused = paused;
}
void Tweens::Rewind(TweenHandle handle) {
  Running* const tween = Find(handle);
  if (!tween) return;
  tween->paused = true;
  // One still in its delay is not shown, or its step would take its start value too early. The
  // delay runs again afterwards.
  if (std::exchange(tween->time, -tween->how.delay) >= 0) Try(*tween, [&] { Show(*tween, 0); });
}
bool Tweens::IsRunning(TweenHandle handle) {
  return Find(handle) != nullptr;
}

}  // namespace engine
