/*
 * Turns choices of water, light and quality into keywords switched on or off on a material.
 * WaterLook holds the mapping for whatever material it is given, and WaterSetting applies it to
 * one. OnStart first settles which material that is, then sets light and water; the change methods
 * do nothing while there is none.
 */
#pragma once

#include "engine/graphics/renderer.h"

/// What a water shows, as keywords of its material.
struct WaterLook {
  enum class WaterMode { None, Reflective, Refractive, RefleAndRefra };
  enum class LightMode { None, Diffuse, Specular };

  static bool Reflects(WaterMode mode) { return mode == WaterMode::Reflective || mode == WaterMode::RefleAndRefra; }
  static bool Refracts(WaterMode mode) { return mode == WaterMode::Refractive || mode == WaterMode::RefleAndRefra; }
  // Both keywords are written on each call, so the former mode leaves nothing behind: going from
  // RefleAndRefra to Refractive clears WATER_REFLECTIVE and keeps WATER_REFRACTIVE.
  static void Set(engine::Material& material, WaterMode mode) {
    material.Enable("WATER_REFLECTIVE", Reflects(mode));
    material.Enable("WATER_REFRACTIVE", Refracts(mode));
  }
  static void Set(engine::Material& material, LightMode mode) {
    material.Enable("LIGHT_SPCE", mode == LightMode::Specular);
    // True for Diffuse alone; with None both light keywords are off.
    material.Enable("LIGHT_DIFFUSE", mode != LightMode::Specular && mode != LightMode::None);
  }
};

/// Sets them for a water that needs no pictures.
class WaterSetting final : public engine::Component {
 public:
  enum class Quality { Hight, Low };

  Quality _quality = Quality::Hight;
  WaterLook::WaterMode _waterMode = WaterLook::WaterMode::Reflective;
  WaterLook::LightMode _lightMode = WaterLook::LightMode::Diffuse;
  engine::Ptr<engine::Material> _material;  // none: that of the renderer beside it

  void changeQuality() {
    if (!_material) return;
    _material->Enable("Q_ENV_CUBE_MAP", _quality == Quality::Hight);
    _material->Enable("Q_WATER_SIMPLE", _quality == Quality::Low);
  }
  void changeMode() {
    if (_material) WaterLook::Set(*_material, _waterMode);
  }
  void changeLightMode() {
    if (_material) WaterLook::Set(*_material, _lightMode);
  }

  void OnStart() override {
    const auto* const renderer = object().Get<engine::Renderer>();
    // A material set beforehand wins over the renderer's. With neither, the pointer stays empty
    // and the two calls below have no effect.
    if (!_material && renderer) _material = renderer->sharedMaterial();
    changeLightMode();
    changeMode();
  }

  static void Fields(auto& self, auto&& field) {
    field("_quality", self._quality);
    field("_waterMode", self._waterMode);
    field("_lightMode", self._lightMode);
    field("_material", self._material);
  }
};
