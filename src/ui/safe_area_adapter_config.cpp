#include "ui/safe_area_adapter_config.h"

#include "common/log/game_debug_log.h"
#include "engine/device/screen.h"

namespace Adapt {

void SafeAreaAdapterConfig::Init(float screen2lumo, float offsetX) {
  const engine::Rect safe = engine::Screen::safeArea();
  const float left = safe.x, right = static_cast<float>(engine::Screen::width) - (safe.x + safe.width);
  const float inset = std::max(std::max(left, right) - offsetX, 0.0f) * screen2lumo;
  SetSafeAreaX(static_cast<int>(std::min(inset, 1e6f)));
  Game::Common::GameDebugLog::Log("[SafeAreaAdapterConfig] SafeAreaX = " + std::to_string(safeAreaX_));
}

}  // namespace Adapt
