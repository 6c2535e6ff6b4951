#pragma once

#include <vector>

#include "render/lighting/hux_light.h"

/// Brings the lights of a scene to the shaders, every frame, and chooses how these compute light.
class HuxLightManager final : public engine::Component {
 public:
  static constexpr int MAX_LIGHT_NUM = 4;  // of each kind
  using Lights = std::vector<engine::Ptr<HuxLight>>;

  /// The one that started last; null without any.
  static inline engine::Ptr<HuxLightManager> Instance;

  engine::Vector4 _LightAttrPt{1, 0, 0, 1};         // w: how bright lamps are
  engine::Ptr<engine::Transform> CullSphereCenter;  // only lamps that reach the ball around it count; none: all
  float CullSphereRadius = 10;
  float RangeScale = 1;
  float ShadowMapPower = 12;

  static void Register(HuxLight& light);
  static void Unregister(HuxLight& light);
  /// Returns them in the order in which they were switched on.
  static const Lights& pointLightList() { return lamps_; }
  static const Lights& dirLightList() { return suns_; }
  /// Returns those that count in this frame.
  const Lights& PointLightListCull() const { return CullSphereCenter ? near_ : lamps_; }

  static void UseBlinnPhone();
  static void UseLambert();
  static void UseNone();
  /// Changes this material alone.
  static void UseNoIndirect(engine::Material& material);

  void OnStart() override { Instance = this; }
  void OnUpdate() override;
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) {
    field("_LightAttrPt", self._LightAttrPt);
    field("CullSphereCenter", self.CullSphereCenter);
    field("CullSphereRadius", self.CullSphereRadius);
    field("RangeScale", self.RangeScale);
    field("ShadowMapPower", self.ShadowMapPower);
  }

 private:
  void Cull();

  static inline Lights lamps_, suns_;
  Lights near_;
};
