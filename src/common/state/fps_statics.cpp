/*
 * Counts frames against real time and sends the average to analytics after a full period, or
 * earlier when a scene load or pause interrupts it. Each report starts a new period, and so does
 * the end of a load, which keeps loading frames out of the next scene's rate.
 */
#include "common/state/fps_statics.h"

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/state/present_map.h"
#include "core/parse.h"
#include "engine/clock.h"
#include "platform/sdk_manager.h"

namespace Game::Common {
namespace {

constexpr float s_InternalTime = 60;    // seconds of a whole period
constexpr float s_MinInternalTime = 5;  // the shortest that is reported when it is cut short

}  // namespace

void FPSStatics::Init() {
  SceneLoadStarted.Hear<&FPSStatics::OnLoadSceneStart>(this);
  SceneLoadEnded.Hear<&FPSStatics::Restart>(this);
  Restart();
}

void FPSStatics::Restart() {
  frameNumber_ = 0;
  lastShowFPSTime_ = engine::Clock::realTime();
}

void FPSStatics::UpdateFrame(float) {
  // Moves the start along while paused, so the pause never counts as measured time.
  if (isPaused_) return Restart();
  ++frameNumber_;
  const float passTime = engine::Clock::realTime() - lastShowFPSTime_;
  if (passTime >= s_InternalTime) StatisFPS(passTime);
}

void FPSStatics::StatisFPS(float passTime) {
  // The fraction is cut off: 3590 frames in 60 seconds give 59.
  fps_ = passTime > 0 ? static_cast<int>(static_cast<float>(frameNumber_) / passTime) : 0;
  SendToServer();
  Restart();
}

void FPSStatics::ReportCutShort() {
  const float passTime = engine::Clock::realTime() - lastShowFPSTime_;
  if (passTime >= s_MinInternalTime) StatisFPS(passTime);
  // Also drops a period too short to report.
  Restart();
}

void FPSStatics::OnLoadSceneStart() {
  ReportCutShort();  // still as the scene that was measured
  isInBattleScene_ = presentMap.isFight;
}

void FPSStatics::OnApplicationPause(bool paused) {
  GameDebugLog::Log("FPSStatics OnApplicationPause " + core::BoolText(paused));
  isPaused_ = paused;
  // Set before the report below, so the period that a pause cuts short is sent with
  // fps_is_background 1.
  isInBackground_ = paused;
  if (paused) {
    ReportCutShort();
  } else {
    Restart();
  }
}

void FPSStatics::SendToServer() {
  const std::string name = isInBattleScene_ ? "fps_battle" : "fps_normal";
  // Gives, for example, {"fps_battle":58,"fps_is_background":0}.
  SDKManager::Trace(name, "{\"" + name + "\":" + std::to_string(fps_) +
                              ",\"fps_is_background\":" + std::to_string(isInBackground_) + "}");
}

}  // namespace Game::Common
