#include "engine/graphics/primitive.h"

#include <map>
#include <span>

#include "engine/matrix.h"

namespace engine {
namespace {

/// How finely something round is cut: a flower needs less than a tree.
struct Detail {
  int sides;  // around; four of them lie on the axes
  int step;   // degrees from one ring to the next
};
Detail DetailFor(const Primitive& primitive) {
  const float size = std::max({primitive.size.x, primitive.size.y, primitive.size.z});
  return size < 0.4f ? Detail{8, 45} : size < 0.8f ? Detail{12, 30} : Detail{16, 30};
}

/// A point of the line that is turned about the upright axis, and the direction that faces outwards there.
struct Edge {
  Vector2 point, normal;  // x: away from the axis
};

/// Quarters from one angle to another, in degrees above the horizon.
void AddArc(std::vector<Edge>& line, int step, float radius, float height, int from, int to) {
  for (int angle = from; angle <= to; angle += step) {
    const float radians = static_cast<float>(angle) * kDegreesToRadians;
    const Vector2 way{std::abs(angle) == 90 ? 0 : std::cos(radians), std::sin(radians)};
    line.push_back({way * radius + Vector2{0, height}, way});
  }
}

std::vector<Edge> Outline(const Primitive& primitive, int step) {
  std::vector<Edge> line;
  const float h = 0.5f;
  switch (primitive.shape) {
    case Primitive::Shape::Box:
    case Primitive::Shape::Quad:
      break;
    case Primitive::Shape::Ball:
      AddArc(line, step, h, 0, -90, 90);
      break;
    case Primitive::Shape::Capsule: {
      const float radius = primitive.size.x / 2, half = std::max(primitive.size.y / 2 - radius, 0.0f);
      AddArc(line, step, radius, -half, -90, 0);
      AddArc(line, step, radius, half, 0, 90);
      break;
    }
    case Primitive::Shape::Cylinder:
      line = {{{0, -h}, {0, -1}}, {{h, -h}, {0, -1}}, {{h, -h}, {1, 0}},
              {{h, h}, {1, 0}},   {{h, h}, {0, 1}},   {{0, h}, {0, 1}}};
      break;
    case Primitive::Shape::Cone:
      line = {{{0, -h}, {0, -1}}, {{h, -h}, {0, -1}}, {{h, -h}, {2, 1}}, {{0, h}, {2, 1}}};
      break;
  }
  return line;
}

/// Facing the way that its normals do; none without an area.
void AddTriangle(Geometry& geometry, std::uint32_t a, std::uint32_t b, std::uint32_t c) {
  const Vertex &first = geometry.vertices[a], &second = geometry.vertices[b], &third = geometry.vertices[c];
  const Vector3 face = Cross(second.point - first.point, third.point - first.point);
  if (face.SquaredLength() < 1e-16f) return;
  if (Dot(face, first.normal + second.normal + third.normal) < 0) std::swap(b, c);
  for (const std::uint32_t corner : {a, b, c}) geometry.parts.back().push_back(corner);
}
void AddQuad(Geometry& geometry, std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
  AddTriangle(geometry, a, b, c);
  AddTriangle(geometry, a, c, d);
}

/// A box, or one side of it.
Geometry Angular(bool isQuad) {
  Geometry body;
  for (const Vector3 face : {-kForward, kForward, kRight, -kRight, kUp, -kUp}) {
    const auto first = static_cast<std::uint32_t>(body.vertices.size());
    if (isQuad && first > 0) break;
    const Quaternion side = Quaternion::LookRotation(face);
    for (const Vector2 at : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
      body.vertices.push_back({side * Vector3{at.x - 0.5f, at.y - 0.5f, 0.5f}, face, at});
    }
    AddQuad(body, first, first + 1, first + 2, first + 3);
  }
  return body;
}

/// What the line leaves behind when it is turned.
Geometry Round(const std::vector<Edge>& line, int sides) {
  Geometry body;
  for (std::size_t ring = 0; ring < line.size(); ++ring) {
    const auto& [point, normal] = line[ring];
    for (int side = 0; side <= sides; ++side) {
      const float share = static_cast<float>(side) / static_cast<float>(sides);
      const float angle = share * 360 * kDegreesToRadians, x = std::cos(angle), z = std::sin(angle);
      body.vertices.push_back({{point.x * x, point.y, point.x * z},
                               {normal.x * x, normal.y, normal.x * z},
                               {share, static_cast<float>(ring) / static_cast<float>(line.size() - 1)}});
    }
  }
  for (std::uint32_t ring = 0; ring + 1 < line.size(); ++ring) {
    if (line[ring].point == line[ring + 1].point) continue;  // an edge: only the light changes there
    const auto round = static_cast<std::uint32_t>(sides) + 1;
    for (std::uint32_t side = 0; side + 1 < round; ++side) {
      const std::uint32_t a = ring * round + side, b = a + round;
      AddQuad(body, a, b, b + 1, a + 1);
    }
  }
  return body;
}

/// All bodies of a shape are one, stretched; but capsules keep their round ends.
const Geometry& BodyOf(const Primitive& primitive) {
  static std::map<std::pair<Primitive::Shape, int>, Geometry> bodies;  // of size 1, by their sides
  const auto [sides, step] = DetailFor(primitive);
  Geometry& body = bodies[{primitive.shape, sides}];
  if (primitive.shape == Primitive::Shape::Capsule || body.vertices.empty()) {
    const std::vector<Edge> line = Outline(primitive, step);
    body = line.empty() ? Angular(primitive.shape == Primitive::Shape::Quad) : Round(line, sides);
  }
  return body;
}

}  // namespace

std::size_t VertexCount(const Primitive& primitive) {
  return BodyOf(primitive).vertices.size();
}

void MakeRoom(Geometry& geometry, const std::vector<Primitive>& primitives) {
  std::size_t vertices = 0, corners = 0;
  for (const Primitive& primitive : primitives) {
    const Geometry& body = BodyOf(primitive);
    vertices += body.vertices.size();
    corners += body.parts[0].size();
  }
  geometry.vertices.reserve(vertices);
  geometry.parts[0].reserve(corners);
}

void AddPrimitive(Geometry& geometry, const Primitive& primitive) {
  const Geometry& body = BodyOf(primitive);
  const Quaternion turn = Quaternion::Euler(primitive.turn);
  const Vector3 size = primitive.shape == Primitive::Shape::Capsule ? kOne : primitive.size;
  Color32 color = ToBytes(primitive.color);
  if (primitive.glow) color.a = 0;
  const Vector3 right = turn * kRight, up = turn * kUp, forward = turn * kForward;
  const Matrix points = Matrix::Of(right * size.x, up * size.y, forward * size.z, primitive.place);
  const auto per = [](float length) { return length == 0 ? 0 : 1 / length; };  // what is flat has no sides
  const Matrix normals = Matrix::Of(right * per(size.x), up * per(size.y), forward * per(size.z), {});

  const std::size_t first = geometry.vertices.size();
  geometry.vertices.insert(geometry.vertices.end(), body.vertices.begin(), body.vertices.end());
  for (Vertex& vertex : std::span(geometry.vertices).subspan(first)) {
    vertex = {points.Point(vertex.point), normals.Point(vertex.normal).Normalized(), vertex.uv, color};
  }
  auto& corners = geometry.parts.back();
  std::size_t corner = corners.size();
  corners.insert(corners.end(), body.parts[0].begin(), body.parts[0].end());
  for (std::uint32_t& each : std::span(corners).subspan(corner)) each += static_cast<std::uint32_t>(first);
  for (; points.Mirrors() && corner < corners.size(); corner += 3) std::swap(corners[corner + 1], corners[corner + 2]);
}

}  // namespace engine
