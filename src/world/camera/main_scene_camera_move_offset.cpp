#include "world/camera/main_scene_camera_move_offset.h"

#include <cmath>

#include "common/events/notices.h"
#include "engine/ui/widget.h"
#include "ui/safe_area_adapter_config.h"

namespace Game::Common {
namespace {

/// Moves a side away from the edge of its area that it is tied to; one that is tied to the middle stays.
void SetSafeArea(engine::UI::SideAnchor& side, int way) {
  side.absolute = std::trunc(side.absolute - (side.relative * 2 - 1) * static_cast<float>(way));
}

}  // namespace

void MainSceneCameraMoveOffset::OnCreate() {
  GameViewChanged.Hear<&MainSceneCameraMoveOffset::KeepAway>(this);
  KeepAway();
}

void MainSceneCameraMoveOffset::KeepAway() {
  auto* const widget = object().Get<engine::UI::Widget>();
  const int inset = std::max(Adapt::SafeAreaAdapterConfig::SafeAreaX(), 0);
  if (!widget || inset == inset_) return;
  const int way = inset - std::exchange(inset_, inset);
  const auto has = [this](Adapt::SafeAreaAdapterType side) { return (adapterType & static_cast<int>(side)) != 0; };
  if (has(Adapt::SafeAreaAdapterType::Left)) SetSafeArea(widget->anchors.left, way);
  if (has(Adapt::SafeAreaAdapterType::Right)) SetSafeArea(widget->anchors.right, way);
  widget->UpdateAnchors();
}

}  // namespace Game::Common
