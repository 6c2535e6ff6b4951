/*
 * Switches the objects of the engine's lights on or off and passes three quality levels on to
 * HuxLightManager.
 */
#include "render/lighting/light_control_for_ui.h"

#include "render/lighting/hux_light_manager.h"

void LightControlForUI::ActiveLight(bool on) {
  // Gathered only while empty, so a later call reaches the same lights; OpenLight empties the list
  // afterwards.
  if (lights_.empty()) lights_.assign(engine::Light::all().begin(), engine::Light::all().end());
  for (const auto& light : lights_) {
    if (light) light->object().SetActive(on);
  }
}
void LightControlForUI::OpenLight() {
  ActiveLight(true);
  lights_.clear();
}

void LightControlForUI::High() {
  HuxLightManager::UseBlinnPhone();
}
void LightControlForUI::Medium() {
  HuxLightManager::UseLambert();
}
void LightControlForUI::Low() {
  HuxLightManager::UseNone();
}
