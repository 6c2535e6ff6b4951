#pragma once

#include <vector>

#include "engine/graphics/renderer.h"

/// A flat fan on the ground that shows which area a skill will reach. It consists of sectors between angles and rings
/// between radii; the narrow outer sectors draw its straight edges.
class FanRange final : public engine::Component {
 public:
  // One for each border between rings.
  std::vector<float> radius, vOfUVs;
  // One for each border between sectors.
  std::vector<float> angles;  // degrees
  std::vector<float> uOfUVs, tangentOffsets;
  std::vector<int> segments;  // pieces of each sector
  engine::Ptr<engine::Renderer> meshTarget;

  /// Opens the fan, which has five angles, that wide.
  void SetAngleAndCreate(float angle);
  float GetAngle() const { return angles.size() == kFanAngles ? angles[4] - angles[0] : 0; }
  void CreateMesh();

  /// Turns an angle in radians, x, and a radius, z, into a place on the ground.
  static engine::Vector3 ToRadCoord(engine::Vector3 pos);
  static void MakeOneVert(engine::Vector3& pos, float rad, float r, engine::Vector3 tanDir, engine::Vector2& uv,
                          float u, float v);

  static void Fields(auto& self, auto&& field) {
    field("radius", self.radius);
    field("vOfUVs", self.vOfUVs);
    field("angles", self.angles);
    field("uOfUVs", self.uOfUVs);
    field("tangentOffsets", self.tangentOffsets);
    field("segments", self.segments);
    field("meshTarget", self.meshTarget);
  }

 private:
  static constexpr std::size_t kFanAngles = 5;

  /// A line from the fan's centre outwards.
  struct Spoke {
    float radians, u, offset;
  };
  Spoke SpokeAt(std::size_t sector, float share) const;
  void AddPiece(engine::Geometry& geometry, const Spoke& from, const Spoke& to, std::size_t ring) const;

  engine::Mesh own_;
};
