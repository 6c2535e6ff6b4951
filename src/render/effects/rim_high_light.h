#pragma once

#include "engine/graphics/renderer.h"

/// The light around the edges of a figure that was hit.
class RimHighLightData final : public engine::Object {
 public:
  engine::Color rimColor{1, 1, 1, 1};
  float rimMin = 0.1f, rimMax = 0.429f;
  float totalTime = 1;  // seconds

  std::unique_ptr<RimHighLightData> Clone() const;

  static void Fields(auto& self, auto&& field) {
    field("rimColor", self.rimColor);
    field("rimMin", self.rimMin);
    field("rimMax", self.rimMax);
    field("totalTime", self.totalTime);
  }
};

/// Gives a material that light for a while, then its own again.
class RimHighLight final : public engine::Component {
 public:
  engine::Ptr<RimHighLightData> data;

  /// Ignored while one shines.
  void StartHighLight(engine::Material* mat, RimHighLightData* data);
  void Restore();
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) { field("data", self.data); }

 private:
  void End();

  engine::Ptr<engine::Material> material_;
  engine::Vector4 color_;
  float min_ = 0.1f, max_ = 0.429f;
  float start_ = 0;
};
