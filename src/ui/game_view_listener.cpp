/*
 * Compares the screen's size with the remembered one on each update. A change rescales the
 * interface root, runs the adaptation and only then pushes the notice, so its receivers come after
 * both.
 */
#include "ui/game_view_listener.h"

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "engine/device/screen.h"
#include "engine/ui/root.h"
#include "ui/adapt_controller.h"

using namespace Game::Common;

void GameViewListener::OnCreate() {
  // The size at creation is the baseline: the first update does nothing unless the size has
  // changed since.
  lastwidth = static_cast<float>(engine::Screen::width);
  lastheight = static_cast<float>(engine::Screen::height);
}

void GameViewListener::OnUpdate() {
  const auto width = static_cast<float>(engine::Screen::width), height = static_cast<float>(engine::Screen::height);
  if (MathUtils::IsEquals(width, lastwidth) && MathUtils::IsEquals(height, lastheight)) return;
  const auto text = [](float pixels) { return std::to_string(static_cast<int>(pixels)); };
  GameDebugLog::Log("[GameViewListener]lastwidth = " + text(lastwidth) + ", lastheight = " + text(lastheight) +
                    ", width = " + text(width) + ", height = " + text(height));
  // Stored before the work below, so one change is handled once.
  lastwidth = width;
  lastheight = height;
  if (auto* const root = engine::UI::Root::current()) root->UpdateScale();
  Adapt::AdaptController::GetInstance().InitAdapt();
  GameViewChanged.Push();
}
