/*
 * Decides whether the back key may press the button on the same object, and presses it. While
 * enabled, a button is registered with EscapeManager, which orders its buttons with Compare and
 * offers them the key through Escape. Escape finds the owning panel, asks GameUIManager whether
 * that panel counts as open, and then tests five points of the collider against the widgets found
 * under them. The panel and widget are looked up on first use and kept for later calls.
 */
#include "ui/escape_button.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "common/settings/layer_define.h"
#include "engine/clock.h"
#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/ui/button.h"
#include "engine/ui/collider.h"
#include "engine/ui/panel.h"
#include "engine/ui/touch_camera.h"
#include "engine/ui/widget.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"

namespace Game::Common::Escape {

using engine::SceneObject;
using engine::Vector3;
namespace UI = engine::UI;

void EscapeButton::OnEnable() {
  EscapeManager::GetInstance().Add(this);
  enabledAt_ = engine::Clock::frame();
}
void EscapeButton::OnDisable() {
  if (auto* const escapes = EscapeManager::Find()) escapes->Remove(this);
}

// Walks from this object up through its parents and takes the first enabled panel that has a name,
// passing over unnamed ones. A failed search is not remembered, so the next call tries again.
UIPanelBase* EscapeButton::GetPanel() {
  if (panel_) return panel_.get();
  for (const engine::Transform* at = &transform(); at; at = at->parent()) {
    auto* const panel = at->object().Get<UIPanelBase>();
    if (panel && panel->enabled() && !panel->panelName.empty()) {
      panel_ = panel;
      break;
    }
  }
  return panel_.get();
}
UI::Widget* EscapeButton::GetWidget() {
  if (!widget_) widget_ = object().Get<UI::Widget>();
  return widget_.get();
}

// Greater depth comes first: in one panel, depths 9 and 5 give 5 - 9 = -4, so `l` leads. A button
// without a panel goes last, and two such buttons tie.
int EscapeButton::Compare(EscapeButton& l, EscapeButton& r) {
  const UI::Widget* const left = l.GetWidget();
  const UI::Widget* const right = r.GetWidget();
  const UI::Panel* const leftPanel = left ? left->panel() : nullptr;
  const UI::Panel* const rightPanel = right ? right->panel() : nullptr;
  if (!leftPanel || !rightPanel) return (leftPanel == nullptr) - (rightPanel == nullptr);
  if (leftPanel == rightPanel) return right->depth() - left->depth();
  return rightPanel->depth - leftPanel->depth;
}

EscapeResult EscapeButton::Escape() {
  auto* const button = object().Get<UI::Button>();
  // A missing or disabled button leaves the panel null, so past the next check `button` can be
  // used without another test.
  const UIPanelBase* const panel = button && button->isEnabled() ? GetPanel() : nullptr;
  if (!panel) return EscapeResult::Disabled;
  if (!GameUIManager::GetInstance().IsPanelVisible(panel->panelName)) return EscapeResult::Closed;
  constexpr int kOpening = 3;  // frames, after which a panel has heard what it is to show
  // The key is used up without a click here: enabled at frame 10, a panel not yet shown swallows
  // it up to frame 12, and from frame 13 the normal checks apply.
  if (!panel->isShown() && engine::Clock::frame() - enabledAt_ < kOpening) return EscapeResult::Escaped;
  if (!Raycast()) return EscapeResult::Disabled;
  GameDebugLog::Log("[Escape] Panel: " + panel->panelName + ", Button: " + object().name);
  button->OnClick();
  return EscapeResult::Escaped;
}

bool EscapeButton::Raycast() {
  const auto* const collider = object().Get<engine::BoxCollider>();
  if (!collider || !UI::TouchCamera::ForLayer(LayerDefine::UILayer)) return false;
  engine::Bounds bounds = UI::ColliderBounds(*collider);
  bounds.extents = bounds.extents * 0.999f;  // what is just as large covers the corners too
  const Vector3 min = bounds.min(), max = bounds.max();
  const Vector3 points[] = {bounds.center, min, {min.x, max.y, min.z}, {max.x, min.y, min.z}, max};
  return std::ranges::any_of(points, [this](Vector3 point) { return IsUncovered(point); });
}

bool EscapeButton::IsUncovered(Vector3 point) {
  // Relies on Raycast having checked that this layer has a touch camera.
  const auto* const camera = UI::TouchCamera::ForLayer(LayerDefine::UILayer)->object().Get<engine::Camera>();
  Vector3 screen = camera->WorldToScreen(point);
  // A point off the screen is tested at the nearest edge, so x = -20 becomes 0.
  screen.x = std::clamp(screen.x, 0.0f, static_cast<float>(engine::Screen::width));
  screen.y = std::clamp(screen.y, 0.0f, static_cast<float>(engine::Screen::height));
  const Vector3 world = camera->ScreenToWorld(screen);
  for (SceneObject* const hit : UI::Panel::FindAll(world, 1u << LayerDefine::UILayer | 1u << LayerDefine::TopUILayer)) {
    if (!IsCoveredBy(*hit, world)) continue;
    GameDebugLog::Log("[Escape] Masked By: " + hit->name);
    return false;
  }
  return true;
}

bool EscapeButton::IsCoveredBy(SceneObject& hit, Vector3 point) {
  if (&hit == &object()) return false;
  // The search takes in two layers, so for a button on UILayer a hit on another layer is on
  // TopUILayer and covers it whatever the depths.
  if (hit.layer != object().layer) return object().layer != LayerDefine::TopUILayer;
  const auto* const widget = hit.Get<UI::Widget>();
  const UI::Panel* const panel = widget ? widget->panel() : nullptr;
  const UI::Widget* const own = GetWidget();
  const UI::Panel* const ownPanel = own ? own->panel() : nullptr;
  if (!panel) return false;
  // Equal depth counts as covered. `own` cannot be null here, because its panel equals one that is
  // not null.
  if (panel == ownPanel) return widget->depth() >= own->depth();
  return IsVisible(panel, point) && (!ownPanel || panel->depth >= ownPanel->depth);
}

bool EscapeButton::IsVisible(const UI::Panel* panel, Vector3 worldPosition) {
  for (; panel; panel = panel->parentPanel()) {
    if (!panel->IsVisible(worldPosition)) return false;
  }
  return true;
}

}  // namespace Game::Common::Escape
