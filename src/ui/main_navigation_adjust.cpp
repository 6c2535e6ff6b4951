/*
 * Lays out the bar's buttons side by side over the width of a reference widget, at the start and
 * again after the game view changes. The change only sets a flag; OnUpdate does the work some
 * updates later.
 */
#include "ui/main_navigation_adjust.h"

#include <cmath>

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "engine/ui/widget.h"

using namespace Game::Common;

void MainNavigationAdjust::OnCreate() {
  GameViewChanged.Hear<&MainNavigationAdjust::OnGameViewChanged>(this);
}

void MainNavigationAdjust::OnUpdate() {
  if (!updateLayout_) return;
  // The counter starts at 0, so the first change waits two updates; later ones start from 1 and
  // wait one.
  if (updateFrame_ <= 1) {
    ++updateFrame_;
    return;
  }
  ResetLayout();
  updateLayout_ = false;
  updateFrame_ = 1;
}

void MainNavigationAdjust::ResetLayout() {
  if (!m_Ref || m_DesignWidth <= 0) return;
  const auto realWidth = static_cast<float>(m_Ref->width());
  GameDebugLog::Log("[MainNavigationAdjust][ResetLayout]realWidth = " + std::to_string(m_Ref->width()));
  float x = -realWidth * 0.5f;
  for (const MainNavigationAdjustItem& item : m_Items) {
    const float width = item.designWidth / m_DesignWidth * realWidth;
    // 256 of 1280 on a real width of 1366 is 273.2, set as 274 pixels. Since x moves on by the
    // unrounded 273.2, neighbours overlap by less than a pixel instead of leaving gaps, and
    // rounding does not add up.
    const int pixels = static_cast<int>(std::ceil(width));
    for (const auto& widget : item.subWidgets) {
      if (widget) widget->SetWidth(pixels);
    }
    if (item.widget) {
      item.widget->SetWidth(pixels);
      item.widget->transform().localPosition.x = x + width * 0.5f;
    }
    x += width;
  }
}
