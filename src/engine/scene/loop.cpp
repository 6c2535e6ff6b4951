/*
 * Runs the game's frames. Frame advances the clock, works off posted actions, cuts the scaled time
 * into fixed steps for the scene, and then saves settings and shows the picture. Play calls it at
 * an even pace and lets the clock follow real time meanwhile.
 */
#include "engine/scene/loop.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include "engine/clock.h"
#include "engine/device/application.h"
#include "engine/device/event_queue.h"
#include "engine/files/settings_store.h"
#include "engine/graphics/window.h"
#include "engine/log.h"
#include "engine/main_queue.h"
#include "engine/scene/scene.h"

namespace engine {
namespace {

using SteadyClock = std::chrono::steady_clock;
using Seconds64 = std::chrono::duration<double>;

constexpr float kLongestFrame = 1.0f / 3;  // a stall counts as this much at most
constexpr int kMostFixedSteps = 17;        // what the longest frame holds
constexpr int kDisplayRate = 120;          // of the fastest displays that a phone has

float fixedRest = 0;  // scaled time not yet covered by fixed steps
SteadyClock::time_point started;

double SinceStart() {
  return Seconds64(SteadyClock::now() - started).count();
}

}  // namespace

void Loop::Frame(float seconds) {
  if (HasWindow()) EventQueue::Read();
  Clock::Advance(seconds);
  MainQueue::Run();
  fixedRest += Clock::delta();
  const int steps = std::min(static_cast<int>(fixedRest / Clock::kFixedStep), kMostFixedSteps);
  // The remainder waits for the next frame. At the limit it is dropped, or a slow game would owe
  // ever more steps.
  fixedRest = steps == kMostFixedSteps ? 0 : fixedRest - static_cast<float>(steps) * Clock::kFixedStep;
  Scene::Run(steps);
  Guard("beginning to save the settings", SettingsStore::Update);
  if (HasWindow()) Guard("showing a frame", ShowInWindow);
}

void Loop::Play(int frames) {
  // Set back by the real time already counted, so that the clock goes on without a jump.
  started = SteadyClock::now() - std::chrono::duration_cast<SteadyClock::duration>(Seconds64(Clock::preciseRealTime()));
  Clock::Follow(SinceStart);
  double last = SinceStart(), next = last;
  for (int played = 0; (frames <= 0 || played < frames) && !Application::quitRequested(); ++played) {
    const int rate = Clock::targetFrameRate > 0 ? Clock::targetFrameRate : kDisplayRate;
    // Counts from the last due time, not from now, so small delays even out. After a long stall at
    // most a third of a second is caught up: due at 10 but now at 12, it goes on from 11.67.
    next = std::max(next + 1.0 / rate, SinceStart() - kLongestFrame);
    std::this_thread::sleep_until(started + std::chrono::duration_cast<SteadyClock::duration>(Seconds64(next)));
    const double now = SinceStart();
    Frame(std::min(static_cast<float>(now - last), kLongestFrame));
    last = now;
  }
  Clock::Follow(nullptr);
}

}  // namespace engine
