#pragma once

#include "engine/scene/scene_object.h"

/// A wind: along its object's forward axis, or out of a ball around it.
class WindField : public engine::Component {
 public:
  enum class Mode { Directional, Spherical };

  Mode _mode = Mode::Directional;
  float _radius = 20;                                             // of the ball
  float _windMain = 1;                                            // metres a second
  float _windTurbulence = 1;                                      // how restless it is
  float _windPulseMagnitude = 0.5f, _windPulseFrequency = 0.01f;  // of its gusts

  static void Fields(auto& self, auto&& field) {
    field("_mode", self._mode);
    field("_radius", self._radius);
    field("_windMain", self._windMain);
    field("_windTurbulence", self._windTurbulence);
    field("_windPulseMagnitude", self._windPulseMagnitude);
    field("_windPulseFrequency", self._windPulseFrequency);
  }
};

/// One that counts by itself: the scene's WindZoneManager finds it below its object.
class WindZone final : public WindField {
 public:
  static void Fields(auto& self, auto&& field) { WindField::Fields(self, field); }
};
