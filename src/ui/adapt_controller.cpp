#include "ui/adapt_controller.h"

#include "engine/device/screen.h"
#include "engine/ui/root.h"
#include "ui/adapt_ui_manager.h"
#include "ui/safe_area_adapter_config.h"

namespace Adapt {

void AdaptController::InitAdapt() {
  const auto* const root = engine::UI::Root::current();
  const float designWidth = root ? static_cast<float>(root->manualWidth) : DESIGN_WIDTH;
  const float designHeight = root ? static_cast<float>(root->manualHeight) : DESIGN_HEIGHT;
  const auto width = static_cast<float>(engine::Screen::width), height = static_cast<float>(engine::Screen::height);
  if (width <= 0 || height <= 0 || designWidth <= 0 || designHeight <= 0) return;

  const float aspect = width / height;
  engine::Vector2 bars;
  if (aspect > MAX_WIDTH / designHeight) {
    bars.x = width - height / designHeight * MAX_WIDTH;
  } else if (aspect < designWidth / MAX_HEIGHT) {
    bars.y = height - width / designWidth * MAX_HEIGHT;
  }
  if (!(bars == engine::UI::Root::letterbox)) {
    engine::UI::Root::letterbox = bars;
    Game::Common::AdaptUIManager::GetInstance().Show(Game::Common::AdaptUIManager::kDepth);
  }
  const float unitsPerPixel = aspect >= designWidth / designHeight ? designHeight / height : designWidth / width;
  SafeAreaAdapterConfig::Init(unitsPerPixel, bars.x * 0.5f);
}

}  // namespace Adapt
