/*
 * Turns a limit on height into a resolution with the display's proportions and sets it, as full
 * screen or, on a desktop, as a window. The display's size is noted once in variables of this
 * file, and later calls compute from it rather than from the current resolution, which they change
 * themselves. The completion callback runs from a short timer, and a new request replaces the
 * timer of the one before.
 */
#include "render/quality/game_screen.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "common/log/game_debug_log.h"
#include "common/time/timer_manager.h"
#include "engine/device/platform.h"
#include "engine/device/screen.h"
#include "platform/channel.h"

using engine::Platform;
using engine::Screen;
using Game::Common::GameDebugLog;
using Game::Common::TimerManager;

namespace {

constexpr int kTaskBar = 50;  // pixels of a desktop that a window leaves free

int originalWidth = 0, originalHeight = 0;
TimerManager::Info timer;

void Log(const std::string& text) {
  GameDebugLog::Log("GameScreen " + text);
}

/// What no limit means here.
int UsualHeight() {
  if (engine::platform == Platform::Android) {
    return Game::Common::Channel::IsGooglePC() ? 1080 : 720;
  }
  // With 0 a desktop window still gets its height from the display; elsewhere the height stays 0
  // and the resolution is left alone.
  return engine::platform == Platform::IPhone ? 1080 : 0;
}

}  // namespace

void GameScreen::Init() {
  // A width above 0 marks the size as noted. Without this test a later call could take a reduced
  // resolution for the full one.
  if (originalWidth > 0) return;
  originalWidth = Screen::width;
  originalHeight = Screen::height;
  if (!Screen::resolutions.empty() && engine::platform != Platform::Editor) {
    const auto& all = Screen::resolutions;
    // The mode with the most pixels wins: 1920 x 1080 (2073600) beats 1280 x 720 (921600).
    const auto largest =
        std::ranges::max_element(all, {}, [](const Screen::Resolution& each) { return each.width * each.height; });
    originalWidth = largest->width;
    originalHeight = largest->height;
  }
  GameDebugLog::Log(" Initialized _originalWidth:" + std::to_string(originalWidth) +
                    " _originalHeight:" + std::to_string(originalHeight));
}

void GameScreen::ChangeScreenSize(int limitHeight, std::function<void()> onComplete) {
  Init();
  const bool window = IsDesktop(engine::platform);
  // Leaves before the timer is touched, so a completion still waiting from an earlier call stays.
  if (window && limitHeight > 0) return;
  if (engine::platform == Platform::Editor) limitHeight = originalHeight;
  if (limitHeight <= 0) limitHeight = UsualHeight();
  if (window) {
    Log("ChangeScreenSize displayWorkAreaHeight:" + std::to_string(originalHeight));
    limitHeight = originalHeight - kTaskBar;
    Log("ChangeScreenSize windowsMaxHeight:" + std::to_string(limitHeight));
  }
  // The picture never gets higher than the display. With a display of 1366 x 768 and a limit of
  // 720, the aspect of about 1.7786 gives 1280.6, rounded up to 1281 x 720.
  const int height = std::min(limitHeight, originalHeight);
  const double aspect = static_cast<double>(originalWidth) / std::max(originalHeight, 1);
  const int width = static_cast<int>(std::ceil(aspect * height));
  Log("ChangeScreenSize limitHeight:" + std::to_string(limitHeight));
  Log("ChangeScreenSize fullWidth:" + std::to_string(width) + " fullHeight:" + std::to_string(height));
  if (width > 0 && height > 0) Screen::SetResolution(width, height, !window);

  TimerManager::GetInstance().RemoveTimerTask(timer);
  const auto complete = [onComplete = std::move(onComplete)](const core::Value&) {
    Log("CurrentResolution " + std::to_string(Screen::width) + " " + std::to_string(Screen::height) +
        " | RecordedOriginalFullsize " + std::to_string(originalWidth) + " " + std::to_string(originalHeight));
    if (onComplete) onComplete();
  };
  timer = TimerManager::GetInstance().AddTimerTask(0.01f, 0.01, nullptr, nullptr, complete);
}
