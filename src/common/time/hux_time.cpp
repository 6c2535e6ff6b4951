/*
 * Keeps named timers in one static map and fires those that are due from the OnUpdate of a
 * component created by the first registration. Each update collects the due timers first, then
 * calls them in the order of their names, and last reschedules or erases them. Timers whose object
 * is gone are erased without a call.
 */
#include "common/time/hux_time.h"

#include "common/time/time_util.h"
#include "engine/scene/scene.h"

namespace Game::Common {
namespace {

constexpr std::int64_t kPeriod = 10'000;

}  // namespace

bool TimeMeter::CheckTime(std::int64_t now) {
  if (targetTime - now > 0) return false;
  engine::Guard("calling a named timer", [&] { callfunc(); });
  return true;
}

void HuxTime::Register(const std::string& clockName, std::int64_t delta, CallFunc func,
                       engine::Ptr<engine::SceneObject> go, bool aways) {
  RegisterEndTime(clockName, TimeUtil::getUTCTimeNow() + delta, std::move(func), std::move(go), aways);
}

void HuxTime::RegisterEndTime(const std::string& clockName, std::int64_t endtime, CallFunc func,
                              engine::Ptr<engine::SceneObject> go, bool always) {
  if (!gtime) {
    gtime = &engine::Scene::Create("HuxTime");
    gtime->KeepAcrossLoads();
    gtime->Add<HuxTime>();
  }
  // A new meter is made even for a known name, which lets OnUpdate notice the replacement by
  // comparing pointers.
  timeMeters[clockName] = std::make_shared<TimeMeter>(TimeMeter{endtime, std::move(func), go ? go : gtime, always});
}

void HuxTime::Clear() {
  timeMeters.clear();
  run = true;
}

std::shared_ptr<TimeMeter> HuxTime::GetTimeMeter(const std::string& key) {
  const auto found = timeMeters.find(key);
  return found == timeMeters.end() ? nullptr : found->second;
}

void HuxTime::OnUpdate() {
  if (!run || timeMeters.empty()) return;
  const std::int64_t now = TimeUtil::getUTCTimeNow();
  std::vector<std::pair<std::string, std::shared_ptr<TimeMeter>>> due;  // callbacks may add and remove
  for (const auto& [name, meter] : timeMeters) {
    if (!meter->checkAlive() || meter->targetTime <= now) due.emplace_back(name, meter);
  }
  for (const auto& [name, meter] : due) {
    // Read before the callback: if that destroys the object of a repeating timer, the next update
    // removes the timer.
    const bool alive = meter->checkAlive();
    if (alive) meter->CheckTime(now);
    const auto present = timeMeters.find(name);
    if (present == timeMeters.end() || present->second != meter) continue;  // removed or replaced meanwhile
    if (alive && meter->aways) {
      // Steps to the first multiple of the period after now: with a target of 1000 and now at
      // 24500 it adds 3 periods and gives 31000.
      meter->targetTime += kPeriod * ((now - meter->targetTime) / kPeriod + 1);  // without those that were missed
    } else {
      timeMeters.erase(present);
    }
  }
}

}  // namespace Game::Common
