#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstdlib>
#include <functional>
#include <string>

#include "engine/math.h"

namespace Game::Logic::Exploration {

/// Hexagons that stand on a corner: the middles of neighbours in a row are 1 apart.
struct HexMetrics {
  static constexpr float innerRadius = 0.5f;         // to the middle of an edge
  static constexpr float outerRadius = 0.57735026f;  // to a corner
  /// Clockwise from the one at +z; the last is the first again.
  static constexpr std::array<engine::Vector3, 7> corners{{{0, 0, outerRadius},
                                                           {innerRadius, 0, 0.5f * outerRadius},
                                                           {innerRadius, 0, -0.5f * outerRadius},
                                                           {0, 0, -outerRadius},
                                                           {-innerRadius, 0, -0.5f * outerRadius},
                                                           {-innerRadius, 0, 0.5f * outerRadius},
                                                           {0, 0, outerRadius}}};
  static constexpr std::array<engine::Color, 7> colors{{{0, 0, 1, 1},
                                                        {0, 1, 0, 1},
                                                        {1, 0.92156863f, 0.015686275f, 1},
                                                        {1, 0, 0, 1},
                                                        {1, 1, 1, 1},
                                                        {0.25f, 0.25f, 0.25f, 0.25f},
                                                        {0.5f, 0.5f, 0.5f, 1}}};
};

/// A cell on a map of hexagons. z is its row; the three always add up to 0. Places are those of the map's own frame.
struct Location {
  static constexpr bool kWhole = true;  // see core/record_value.h
  std::int32_t x = 0, y = 0, z = 0;

  constexpr Location() = default;
  constexpr Location(std::int32_t x, std::int32_t y, std::int32_t z) : x(x), y(y), z(z) {}
  constexpr Location(std::int32_t x, std::int32_t z) : Location(x, Sum(Minus(x), Minus(z)), z) {}

  static const Location Infinite, Error;  // no cells of any map

  /// Returns the cell at a place in its row, counted from the left; every second row stands half a cell to the right.
  static constexpr Location FromOffsetCoordinates(std::int32_t col, std::int32_t row) {
    return {Sum(col, Minus(row / 2)), row};
  }
  /// Returns the cell under a place.
  static Location FromPosition(engine::Vector3 position);
  /// Returns the middle of a cell.
  static engine::Vector3 HexToPixel(Location location);
  /// Returns how many steps lead from one to the other where nothing stands in the way.
  static constexpr std::int32_t GetDistance(Location a, Location b) {
    const auto apart = [](std::int64_t from, std::int64_t to) { return from < to ? to - from : from - to; };
    constexpr std::int64_t kMost = INT32_MAX;
    return static_cast<std::int32_t>(std::min(std::max({apart(a.x, b.x), apart(a.y, b.y), apart(a.z, b.z)}), kMost));
  }

  std::string ToString() const { return std::to_string(x) + "," + std::to_string(z); }
  std::string xyzToString() const { return "x=" + std::to_string(x) + ",z=" + std::to_string(z); }

  friend constexpr Location operator+(Location a, Location b) { return {Sum(a.x, b.x), Sum(a.y, b.y), Sum(a.z, b.z)}; }
  friend constexpr bool operator==(Location, Location) = default;

  static void Fields(auto& self, auto&& field) {
    field("x", self.x);
    field("y", self.y);
    field("z", self.z);
  }

 private:
  // Sheets and scripts may name any numbers: these go around instead of overflowing.
  static constexpr std::int32_t Sum(std::int32_t a, std::int32_t b) {
    return static_cast<std::int32_t>(static_cast<std::uint32_t>(a) + static_cast<std::uint32_t>(b));
  }
  static constexpr std::int32_t Minus(std::int32_t a) {
    return static_cast<std::int32_t>(0u - static_cast<std::uint32_t>(a));
  }
};

inline constexpr Location Location::Infinite{INT32_MAX, INT32_MAX, INT32_MAX};
inline constexpr Location Location::Error{1, 1, 1};

}  // namespace Game::Logic::Exploration

template <>
struct std::hash<Game::Logic::Exploration::Location> {
  std::size_t operator()(Game::Logic::Exploration::Location cell) const noexcept {
    const std::uint64_t both =
        static_cast<std::uint64_t>(static_cast<std::uint32_t>(cell.x)) << 32 | static_cast<std::uint32_t>(cell.z);
    return static_cast<std::size_t>(both * 0x9E3779B97F4A7C15u >> 20);
  }
};
