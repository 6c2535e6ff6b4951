#pragma once

#include <vector>

#include "engine/bounds.h"
#include "render/environment/wind_field.h"

/// Knows the winds of the scene, and how they blow together.
class WindZoneManager final : public engine::Component {
 public:
  /// Makes one when the scene has none.
  static WindZoneManager& GetInstance();

  void AddWindZone(WindField& zone) { windZones_.emplace_back(&zone); }
  void RemoveWindZone(const WindField& zone) {
    std::erase_if(windZones_, [&](const auto& each) { return !each || each.get() == &zone; });
  }
  const std::vector<engine::Ptr<WindField>>& GetWindZoneList() const { return windZones_; }

  /// Returns the wind on whatever fills those bounds: metres a second, and in w the turbulence.
  engine::Vector4 ComputeWindsForce(const engine::Bounds& bounds) const;
  /// Returns that of one wind, `time` seconds after the start.
  static engine::Vector4 ComputeWindForce(const WindField& wind, const engine::Bounds& bounds, float time);

  void OnCreate() override { instance_ = this; }
  void OnStart() override;

  static void Fields(auto& self, auto&& field) { field("_windFields", self.windZones_); }

 private:
  static inline engine::Ptr<WindZoneManager> instance_;
  std::vector<engine::Ptr<WindField>> windZones_;
};
