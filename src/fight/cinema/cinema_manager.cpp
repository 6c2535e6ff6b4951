/*
 * Plays one cut-scene at a time, from loading its asset to calling onFinish_. PlayCinema starts a
 * load and a time limit, OnLoaded builds the scene and listens for its end, and a stop, a skip, a
 * failure or the limit leads to End. Callbacks may skip the cut-scene or start the next one, so
 * number_ tells the runs apart and is compared again after each call that may do so.
 */
#include "fight/cinema/cinema_manager.h"

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/objects/game_object_ex.h"
#include "common/state/present_map.h"
#include "common/time/timer_manager.h"
#include "core/parse.h"
#include "engine/clock.h"
#include "engine/scene/scene.h"
#include "fight/battle_speed.h"
#include "fight/cinema/cinema_actions.h"
#include "fight/cinema/cinema_data.h"
#include "render/sound/sound_manager.h"
#include "resources/assets/asset_manager.h"
#include "script/host/call.h"
#include "ui/game_ui_manager.h"
#include "world/camera/tp_camera.h"

namespace Game::Logic::Cinema {

using namespace Common;

namespace {

constexpr const char* kPanel = "cinema_panel";
constexpr float kPatience = 10;  // seconds that a cut-scene may take to arrive

}  // namespace

// Drops the cut-scene without calling onFinish_.
void CinemaManager::UnInit() {
  LetGo();
}

void CinemaManager::PlayCinema(const std::string& cinemaPath, VoidDelegate onFinish, VoidDelegate onLoad) {
  // The refused request gets neither of its callbacks, and the running cut-scene keeps its own.
  if (isPlaying_) return GameDebugLog::LogError("Cinema is playing.");
  isPlaying_ = true;
  GameUIManager::GetInstance().ShowPanel(kPanel, true);
  onFinish_ = std::move(onFinish);
  SkipCinema.Hear<&CinemaManager::OnSkipCinema>(this);
  // Tells whether this very run still waits for its asset. If run 4 is skipped and run 5 begins,
  // the late asset or timer of run 4 compares 4 with 5 and does nothing; once the object exists,
  // the timer has no effect either.
  const auto isAwaited = [this, number = ++number_] { return isPlaying_ && number == number_ && !cinemaObject_; };
  const auto show = [=, this](const std::string& path, engine::Object* asset) {
    if (isAwaited()) OnLoaded(path, asset, onLoad);
  };
  const auto giveUp = [=, this](const core::Value&) {
    if (isAwaited()) End();
  };
  AssetManager::GetInstance().LoadAsync(cinemaPath, LoadComplete::While(this, show));
  TimerManager::GetInstance().AddTimerTask(kPatience, kPatience, {}, {}, VoidDelegateWithObj::While(this, giveUp));
}

void CinemaManager::OnLoaded(const std::string& path, engine::Object* asset, const VoidDelegate& onLoad) {
  auto* const scene = dynamic_cast<engine::SceneObject*>(asset);
  if (!scene) {
    GameDebugLog::LogError("There is no cut-scene " + path);
    return End();
  }
  const int number = number_;
  onLoad();
  if (!isPlaying_ || number != number_) return;  // it was skipped there
  Sound::SoundManager::GetInstance().StopAllSounds();
  cinemaObject_ = GameObjectEx::CreateInstance(scene, path);
  cinemaObject_->SetActive(true);
  TPCamera::GetInstance().SetActive(false);
  // A battle speed of 2 makes the cut-scene run at 2 in a fight, but at 1 elsewhere.
  engine::Clock::timeScale = Common::presentMap.isFight ? Fight::BattleSpeed() : 1;
  if (auto* const action = cinemaObject_->Get<BaseAction>()) action->PlayAction();
  GameDebugLog::Log("PlayCinema path:" + path + " frameCount:" + std::to_string(engine::Clock::frame()) +
                    " battleSpeed" + core::NumberText(engine::Clock::timeScale));

  currentCinema_ = cinemaObject_->GetBelow<CinemaData>(true);
  if (!currentCinema_) {
    GameDebugLog::LogError("CinemaData is null. " + path);
    return End();  // nothing else would ever end it
  }
  // The first timeline to stop ends the whole cut-scene, as End unbinds this handler.
  currentCinema_->stopped.Add(engine::Bind<&CinemaManager::OnStopped>(this));
}

void CinemaManager::OnSkipCinema() {
  const int number = number_;
  if (currentCinema_) currentCinema_->Stop();
  // Stop usually ends the run through OnStopped, and onFinish_ may have begun another by then. If
  // run 7 has become run 8, the numbers differ and the new one is left alone.
  if (isPlaying_ && number == number_) End();  // nothing of it was under way
}

void CinemaManager::OnStopped(CinemaData&) {
  GameDebugLog::Log("PlayerPrefsEx.battleSpeed end");
  End();
}

void CinemaManager::LetGo() {
  // Must come before Destroy: CinemaData raises stopped when it is destroyed, which would lead
  // back into End.
  if (currentCinema_) currentCinema_->stopped.Remove(engine::Bind<&CinemaManager::OnStopped>(this));
  currentCinema_ = nullptr;
  if (cinemaObject_) cinemaObject_->Destroy();
  cinemaObject_ = nullptr;
  isPlaying_ = false;
  SkipCinema.Forget<&CinemaManager::OnSkipCinema>(this);
}

void CinemaManager::End() {
  if (auto* const camera = TPCamera::Find()) camera->SetActive(true);
  LetGo();
  if (script::RunningState()) GameUIManager::GetInstance().ShowPanel(kPanel, false);  // not when the game ends
  // Comes last, with the state cleared and the panel closed, so the callback can call PlayCinema
  // at once. Emptying the member first keeps the delegate which that call stores.
  std::exchange(onFinish_, {})();
}

}  // namespace Game::Logic::Cinema
