/*
 * Turns number lists from sheets into points, reading absent entries as 0 through At, so short or
 * empty lists are allowed.
 */
#include "common/formation_place.h"

#include <cmath>

namespace Game::Common {
namespace {

float At(const std::vector<float>& list, std::size_t place) {
  return place < list.size() ? list[place] : 0;
}

}  // namespace

engine::Vector3 PointOf(const std::vector<float>& list) {
  return {At(list, 0), At(list, 1), At(list, 2)};
}

engine::Vector3 FormationPlace(engine::Vector3 middle, const std::vector<float>& slot, float degrees) {
  const float x = At(slot, 0), z = At(slot, 1);
  const double angle = static_cast<double>(degrees) * (3.14159265358979323846 / 180);
  const float c = static_cast<float>(std::cos(angle)), s = static_cast<float>(std::sin(angle));
  // Rotates in the ground plane and keeps the middle's height: slot {1, 0} at 90 degrees gives an
  // offset of about (0, 0, 1).
  return middle + engine::Vector3{x * c - z * s, 0, z * c + x * s};
}

}  // namespace Game::Common
