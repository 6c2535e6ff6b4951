#include "world/camera/main_scene_camera_move_offset.h"

#include "engine/ui/widget.h"
#include "ui/safe_area_adapter_config.h"

namespace Game::Common {

void MainSceneCameraMoveOffset::OnCreate() {
  auto* const widget = object().Get<engine::UI::Widget>();
  const int inset = Adapt::SafeAreaAdapterConfig::SafeAreaX();
  if (!widget || inset < 1) return;
  const auto has = [this](Adapt::SafeAreaAdapterType side) { return (adapterType & static_cast<int>(side)) != 0; };
  if (has(Adapt::SafeAreaAdapterType::Left)) widget->anchors.left.absolute += static_cast<float>(inset);
  if (has(Adapt::SafeAreaAdapterType::Right)) widget->anchors.right.absolute -= static_cast<float>(inset);
  widget->UpdateAnchors();
}

}  // namespace Game::Common
