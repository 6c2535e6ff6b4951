/*
 * Keeps static lists of the enabled lamps and suns, which lights join and leave by themselves, and
 * on each update writes the first four of each kind to the shaders. With a cull centre set, Cull
 * first narrows the lamps to those within reach; suns are not culled. The Use methods are
 * independent of this and only switch shader keywords.
 */
#include "render/lighting/hux_light_manager.h"

using engine::Color;
using engine::Shader;
using engine::Vector4;
using Kind = engine::Light::Kind;

namespace {

constexpr Color kDark{0, 0, 0, 0};

// The callers here turn on exactly one of the three, so that the previous choice goes off in the
// same call.
void SwitchKeywords(engine::Properties& to, bool blinnPhong, bool lambert, bool none) {
  to.Enable("_Hux_LIGHT_POINT4_BLINNPHONG", blinnPhong);
  to.Enable("_Hux_LIGHT_POINT4_LAMBERT", lambert);
  to.Enable("_Hux_LIGHT_NONE", none);
}

/// The first four lights of the lists, and darkness for the slots that they leave.
void Give(const HuxLightManager::Lights& lamps, const HuxLightManager::Lights& suns, float rangeScale) {
  for (int slot = 1; slot <= HuxLightManager::MAX_LIGHT_NUM; ++slot) {
    const auto find = [&](const HuxLightManager::Lights& lights) {
      const auto at = static_cast<std::size_t>(slot - 1);
      // Slots count from 1 and the lists from 0. A light that is gone gives null like a missing
      // one, so its slot goes dark instead of keeping old values.
      return at < lights.size() ? lights[at].get() : nullptr;
    };
    const HuxLight* const lamp = find(lamps);
    lamp ? lamp->SetLightParams(slot, rangeScale) : HuxLight::SetPointLightParams(slot, kDark, {}, 0);
    const HuxLight* const sun = find(suns);
    sun ? sun->SetLightParams(slot, rangeScale) : HuxLight::SetDirLightParams(slot, kDark, {1, 1, 1});
  }
}

}  // namespace

void HuxLightManager::Register(HuxLight& light) {
  // Spot lights get no slot; what is neither Spot nor Point goes to the suns.
  if (light.lightType == Kind::Spot) return;
  Lights& lights = light.lightType == Kind::Point ? lamps_ : suns_;
  if (std::ranges::find(lights, engine::Ptr(&light)) == lights.end()) lights.emplace_back(&light);
}
void HuxLightManager::Unregister(HuxLight& light) {
  for (Lights* lights : {&lamps_, &suns_}) {  // its kind may have changed meanwhile
    std::erase_if(*lights, [&](const engine::Ptr<HuxLight>& each) { return !each || each.get() == &light; });
  }
}

void HuxLightManager::UseBlinnPhone() {
  SwitchKeywords(Shader::globals, true, false, false);
}
void HuxLightManager::UseLambert() {
  SwitchKeywords(Shader::globals, false, true, false);
}
void HuxLightManager::UseNone() {
  SwitchKeywords(Shader::globals, false, false, true);
}
void HuxLightManager::UseNoIndirect(engine::Material& material) {
  SwitchKeywords(material, false, false, true);
  material.Enable("_Hux_LIGHT_NO_INDIRECT");
}

void HuxLightManager::Cull() {
  near_.clear();
  const engine::Vector3 center = CullSphereCenter->position();
  for (const engine::Ptr<HuxLight>& light : lamps_) {
    // With a radius of 10 and a range of 5, a lamp 14 away counts and one 16 away does not.
    // RangeScale plays no part here.
    const float reach = light ? CullSphereRadius + light->pointLightRange : -1;
    if (light && Distance(light->transform().position(), center) <= reach) near_.push_back(light);
  }
}

void HuxLightManager::OnUpdate() {
  // PointLightListCull returns near_ under this same condition, so near_ has to be filled before
  // Give.
  if (CullSphereCenter) Cull();
  Give(PointLightListCull(), suns_, RangeScale);
  Shader::globals.Set("_ZLightAttrPt", _LightAttrPt);
}

void HuxLightManager::OnDisable() {
  // Empty lists darken all the slots, which would otherwise keep the last lights.
  Give({}, {}, 1);
  Shader::globals.Set("_ZLightAttrPt", Vector4{1, 1, 1, 1});
}
