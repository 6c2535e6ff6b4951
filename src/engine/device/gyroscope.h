#pragma once

#include "engine/math.h"

namespace engine {

/// How the device is turned and held, as the host or a test last said.
class Gyroscope {
 public:
  static inline bool supported = false;
  static inline bool enabled = false;       // somebody wants to know
  static inline Vector3 rotationRate;       // radians a second about each axis, without the sensor's drift
  static inline Vector3 gravity{0, 0, -1};  // in the device's own axes
};

}  // namespace engine
