/*
 * Writes a light into one of four numbered slots of global shader properties, with separate names
 * for point and directional lights. Enabling and disabling only enter the light in
 * HuxLightManager's lists or take it out; the values are written when SetLightParams is called
 * with a slot. The static setters do the writing and need no light, so that a slot can also be
 * filled with plain values.
 */
#include "render/lighting/hux_light.h"

#include "render/lighting/hux_light_manager.h"

using engine::Shader;
using engine::ShaderName;
using engine::Vector4;
using Kind = engine::Light::Kind;

namespace {

/// The shaders' names for what they know of each of four lights.
struct SlotNames {
  explicit SlotNames(const std::string& name)
      : names{ShaderName(name + "1"), ShaderName(name + "2"), ShaderName(name + "3"), ShaderName(name + "4")} {}
  // Slots count from 1: slot 1 reads names[0], and a slot outside 1 to 4 is moved to the nearest
  // end.
  ShaderName operator[](int slot) const { return names[std::clamp(slot, 1, 4) - 1]; }
  ShaderName names[4];
};

}  // namespace

void HuxLight::OnEnable() {
  HuxLightManager::Register(*this);
}
void HuxLight::OnDisable() {
  HuxLightManager::Unregister(*this);
}

void HuxLight::SetLightParams(int slot, float rangeScale) const {
  if (lightType == Kind::Point) SetPointLightParams(slot, color, transform().position(), pointLightRange * rangeScale);
  if (lightType == Kind::Directional) SetDirLightParams(slot, color, -transform().forward());
}

void HuxLight::SetDirLightParams(int slot, engine::Color color, engine::Vector3 direction) {
  static const SlotNames colors("_ZLightColor"), directions("_ZLightDir");
  Shader::globals.Set(colors[slot], color);
  Shader::globals.Set(directions[slot], Vector4{direction.x, direction.y, direction.z, 0});
}

void HuxLight::SetPointLightParams(int slot, engine::Color color, engine::Vector3 position, float range) {
  static const SlotNames colors("_ZLightColorPt"), places("_ZLightPos");
  Shader::globals.Set(colors[slot], color);
  // The range travels in w, beside the position.
  Shader::globals.Set(places[slot], Vector4{position.x, position.y, position.z, range});
}
