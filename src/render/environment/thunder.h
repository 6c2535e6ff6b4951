#pragma once

#include "engine/audio/audio.h"
#include "engine/graphics/light.h"

/// Lightning: now and then a light flickers for a moment, and one hears it.
class Thunder final : public engine::Component {
 public:
  engine::Ptr<engine::Light> lit;  // none: the one beside it
  engine::Color lightColor1, lightColor2{1, 1, 1, 1};
  float lightIntensity1 = 1, lightIntensity2 = 2;
  float gapMin = 1, gapMax = 10;  // seconds between two flashes
  float lightDurationMin = 0.1f, lightDurationMax = 0.5f;
  float lightFreqMin = 0.1f, lightFreqMax = 0.5f;  // seconds of one flicker
  engine::Ptr<engine::AudioSource> thunderSource;

  static inline engine::Ptr<Thunder> instance;  // the last that started

  /// Sets how the light is between two flashes.
  void Rest(engine::Color color, float intensity);

  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("lit", self.lit);
    field("lightColor1", self.lightColor1);
    field("lightColor2", self.lightColor2);
    field("lightIntensity1", self.lightIntensity1);
    field("lightIntensity2", self.lightIntensity2);
    field("gapMin", self.gapMin);
    field("gapMax", self.gapMax);
    field("lightDurationMin", self.lightDurationMin);
    field("lightDurationMax", self.lightDurationMax);
    field("lightFreqMin", self.lightFreqMin);
    field("lightFreqMax", self.lightFreqMax);
    field("thunderSource", self.thunderSource);
  }

 private:
  void Show(engine::Color color, float intensity) const;
  void SetFlashing(bool on);

  engine::Color originalColor_{1, 1, 1, 1};
  float originalIntensity_ = 1;
  bool flashing_ = false;
  float lightFreq_ = 0.1f, enterStateTime_ = 0, nextStateTime_ = 0;  // the flicker, and when it began and ends
};
