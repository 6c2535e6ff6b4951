#pragma once

#include <vector>

#include "engine/graphics/light.h"

/// Hands the sun of a scene to the shaders alone; the engine's light goes out.
class LightControl final : public engine::Component {
 public:
  bool updatePerFrame = true;
  engine::Ptr<engine::Light> _light;  // none: the one beside it

  static void AddLightContrl(LightControl& control);
  static void RemoveLightContrl(LightControl& control);
  static void updateLights();
  void updateLightData();
  /// Does the same for one material.
  void updateLight(engine::Material& material) const { Give(material); }

  void OnStart() override;
  void OnEnable() override { updateLightData(); }
  void OnDestroy() override { RemoveLightContrl(*this); }

  static void Fields(auto& self, auto&& field) {
    field("updatePerFrame", self.updatePerFrame);
    field("_light", self._light);
  }

 private:
  void Give(engine::Properties& to) const;

  static inline std::vector<engine::Ptr<LightControl>> all_;
};
