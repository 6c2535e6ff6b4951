#pragma once

#include <stdexcept>
#include <vector>

#include "engine/math.h"

/// Small conversions between the values of configuration, messages and the scene.
namespace Game::Extensions {

class Vector3Extensions {
 public:
  /// Throws std::out_of_range for fewer than three numbers.
  static engine::Vector3 FromArray(const std::vector<float>& array) { return {array.at(0), array.at(1), array.at(2)}; }
};

}  // namespace Game::Extensions

namespace Game::Common {

/// For the position of messages, PBPosition.
class PBPositionExtension {
 public:
  template <class Position>
  static engine::Vector3 ToVector3(const Position& pbPosition) {
    return {pbPosition.x, pbPosition.y, pbPosition.z};
  }
  template <class Position>
  static void FromVector3(Position& pbPosition, engine::Vector3 v) {
    pbPosition.x = v.x;
    pbPosition.y = v.y;
    pbPosition.z = v.z;
  }
};

}  // namespace Game::Common
