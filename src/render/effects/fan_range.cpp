/*
 * Builds the fan as a grid of angles and radii and writes it into the target's mesh. Changing the
 * angle only moves the sector borders; the whole geometry is then made anew from the arrays.
 */
#include "render/effects/fan_range.h"

using engine::kDegreesToRadians;
using engine::Vector3;

void FanRange::SetAngleAndCreate(float angle) {
  if (angles.size() != kFanAngles) return;
  // The fan is centred on 90 degrees, which ToRadCoord turns into +z: an angle of 60 gives borders
  // at 60 and 120. The outer sectors span no angle, so their width comes from the tangent offsets
  // alone.
  angles[0] = angles[1] = 90 - angle / 2;
  angles[3] = angles[4] = 90 + angle / 2;
  CreateMesh();
}

void FanRange::CreateMesh() {
  if (!meshTarget) return;
  if (!meshTarget->mesh) meshTarget->mesh = &own_;
  engine::Geometry& geometry = meshTarget->mesh->Change();
  geometry.Clear();
  // Segments belong to the gaps between borders, so there is one fewer of them; the shortest array
  // decides.
  const std::size_t borders = std::min({angles.size(), uOfUVs.size(), tangentOffsets.size(), segments.size() + 1});
  const std::size_t rings = std::min(radius.size(), vOfUVs.size());
  for (std::size_t sector = 0; sector + 1 < borders; ++sector) {
    const int pieces = segments[sector];
    for (std::size_t ring = 0; ring + 1 < rings; ++ring) {
      for (int j = 0; j < pieces; ++j) {
        const auto share = [&](int piece) { return static_cast<float>(piece) / static_cast<float>(pieces); };
        AddPiece(geometry, SpokeAt(sector, share(j)), SpokeAt(sector, share(j + 1)), ring);
      }
    }
  }
}

FanRange::Spoke FanRange::SpokeAt(std::size_t sector, float share) const {
  const auto between = [&](const std::vector<float>& values) {
    return values[sector] + (values[sector + 1] - values[sector]) * share;
  };
  return {between(angles) * kDegreesToRadians, between(uOfUVs), between(tangentOffsets)};
}

void FanRange::AddPiece(engine::Geometry& geometry, const Spoke& from, const Spoke& to, std::size_t ring) const {
  const auto add = [&](const Spoke& spoke, std::size_t border) {
    engine::Vertex vertex{.point = {}, .normal = engine::kUp, .uv = {}};
    // At right angles to the spoke and equally far at each radius, which keeps an edge strip
    // equally wide.
    const Vector3 aside = Vector3{-std::sin(spoke.radians), 0, std::cos(spoke.radians)} * spoke.offset;
    MakeOneVert(vertex.point, spoke.radians, radius[border], aside, vertex.uv, spoke.u, vOfUVs[border]);
    geometry.parts[0].push_back(static_cast<std::uint32_t>(geometry.vertices.size()));
    geometry.vertices.push_back(vertex);
  };
  add(from, ring), add(to, ring), add(from, ring + 1);
  add(to, ring), add(to, ring + 1), add(from, ring + 1);
}

Vector3 FanRange::ToRadCoord(Vector3 pos) {
  return {pos.z * std::cos(pos.x), pos.y, pos.z * std::sin(pos.x)};
}

void FanRange::MakeOneVert(Vector3& pos, float rad, float r, Vector3 tanDir, engine::Vector2& uv, float u, float v) {
  pos = ToRadCoord({rad, 0, r}) + tanDir;
  uv = {u, v};
}
