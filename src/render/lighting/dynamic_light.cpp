/*
 * Publishes one light through the global shader properties: two keywords choose between point and
 * spot, and the values go with them. UpdateLight sends them all, on enabling and on a change of
 * mode, while OnLateUpdate sends the position alone. Other values changed in between reach the
 * shaders with the next UpdateLight.
 */
#include "render/lighting/dynamic_light.h"

#include "engine/graphics/shader.h"

using engine::Shader;
using engine::Vector3;

namespace {

void Set(const char* name, Vector3 value) {
  Shader::globals.Set(name, engine::Vector4{value.x, value.y, value.z, 0});
}

}  // namespace

void DynamicLight::OnStart() {
  if (_follow) _LightPosition = transform().position();
}

void DynamicLight::OnDisable() {
  Shader::globals.Enable("FOLLOW_POINT_LIGHT", false);
  Shader::globals.Enable("FOLLOW_SPOT_LIGHT", false);
}

void DynamicLight::OnLateUpdate() {
  if (!_follow) return;
  // Replaces the stored position: an object at height 2 gives 2.5 with the default _lightHeight.
  _LightPosition = transform().position() + engine::kUp * _lightHeight;
  Set("_LightPosition", _LightPosition);
}

void DynamicLight::changeLightMode(LightType type) {
  if (std::exchange(_lightType, type) != type) UpdateLight();
}

void DynamicLight::UpdateLight() const {
  const bool spot = _lightType == LightType::Spot;
  Shader::globals.Enable("FOLLOW_SPOT_LIGHT", spot);
  Shader::globals.Enable("FOLLOW_POINT_LIGHT", !spot);
  Set("_LightPosition", _LightPosition);
  Shader::globals.Set("_LightColor", _LightColor);
  Shader::globals.Set("_LightIntensity", _LightIntensity);
  Set("_LightAtt", _LightAtt);
  Shader::globals.Set("_LightRange", _LightRange);
  // A point light leaves the spot values as they were.
  if (!spot) return;
  Set("_LightDirection", _LightDirection.Normalized());
  Shader::globals.Set("_LihgtCosAngle", _LihgtCosAngle);
  Shader::globals.Set("_LightSpot", _LightSpot);
}
