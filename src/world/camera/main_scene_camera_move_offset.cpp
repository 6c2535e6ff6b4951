#include "world/camera/main_scene_camera_move_offset.h"

#include <cmath>

#include "engine/ui/widget.h"
#include "ui/safe_area_adapter_config.h"

namespace Game::Common {
namespace {

/// Moves a side away from the edge of its area that it is tied to; one that is tied to the middle stays.
void SetSafeArea(engine::UI::SideAnchor& side, int inset) {
  side.absolute = std::trunc(side.absolute - (side.relative * 2 - 1) * static_cast<float>(inset));
}

}  // namespace

void MainSceneCameraMoveOffset::OnCreate() {
  auto* const widget = object().Get<engine::UI::Widget>();
  const int inset = Adapt::SafeAreaAdapterConfig::SafeAreaX();
  if (!widget || inset < 1) return;
  const auto has = [this](Adapt::SafeAreaAdapterType side) { return (adapterType & static_cast<int>(side)) != 0; };
  if (has(Adapt::SafeAreaAdapterType::Left)) SetSafeArea(widget->anchors.left, inset);
  if (has(Adapt::SafeAreaAdapterType::Right)) SetSafeArea(widget->anchors.right, inset);
  widget->UpdateAnchors();
}

}  // namespace Game::Common
