#include "engine/graphics/primitive.h"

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

}  // namespace

void AddPrimitive(Geometry& geometry, const Primitive& primitive) {
  const Quaternion turn = Quaternion::Euler(primitive.turn);
  const Vector3 size = primitive.shape == Primitive::Shape::Capsule ? kOne : primitive.size;
  Color32 color = ToBytes(primitive.color);
  if (primitive.glow) color.a = 0;
  const Vector3 right = turn * kRight, up = turn * kUp, forward = turn * kForward;
  const Matrix points = Matrix::Of(right * size.x, up * size.y, forward * size.z, primitive.place);
  const auto per = [](float length) { return length == 0 ? 0 : 1 / length; };  // what is flat has no sides
  const Matrix normals = Matrix::Of(right * per(size.x), up * per(size.y), forward * per(size.z), {});
  const auto add = [&](Vector3 point, Vector3 normal, Vector2 uv) {
    geometry.vertices.push_back({points.Point(point), normals.Point(normal).Normalized(), uv, color});
  };
  const auto first = static_cast<std::uint32_t>(geometry.vertices.size());
  const auto quad = [&](std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
    AddTriangle(geometry, first + a, first + b, first + c);
    AddTriangle(geometry, first + a, first + c, first + d);
  };
  const bool isQuad = primitive.shape == Primitive::Shape::Quad;
  if (isQuad || primitive.shape == Primitive::Shape::Box) {
    std::uint32_t corner = 0;
    for (const Vector3 face : {-kForward, kForward, kRight, -kRight, kUp, -kUp}) {
      if (isQuad && corner > 0) break;
      const Quaternion side = Quaternion::LookRotation(face);
      for (const Vector2 at : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
        add(side * Vector3{at.x - 0.5f, at.y - 0.5f, 0.5f}, face, at);
      }
      quad(corner, corner + 1, corner + 2, corner + 3);
      corner += 4;
    }
    return;
  }
  const auto [sides, step] = DetailFor(primitive);
  const std::vector<Edge> line = Outline(primitive, step);
  std::vector<Vector2> ways;  // from the axis, to each side
  for (int side = 0; side <= sides; ++side) {
    const float angle = static_cast<float>(side) / static_cast<float>(sides) * 360 * kDegreesToRadians;
    ways.push_back({std::cos(angle), std::sin(angle)});
  }
  for (std::size_t ring = 0; ring < line.size(); ++ring) {
    const auto& [point, normal] = line[ring];
    for (std::size_t side = 0; side < ways.size(); ++side) {
      const auto [x, z] = ways[side];
      add({point.x * x, point.y, point.x * z}, {normal.x * x, normal.y, normal.x * z},
          {static_cast<float>(side) / static_cast<float>(sides),
           static_cast<float>(ring) / static_cast<float>(line.size() - 1)});
    }
  }
  for (std::uint32_t ring = 0; ring + 1 < line.size(); ++ring) {
    if (line[ring].point == line[ring + 1].point) continue;  // an edge: only the light changes there
    const auto round = static_cast<std::uint32_t>(sides) + 1;
    for (std::uint32_t side = 0; side + 1 < round; ++side) {
      const std::uint32_t a = ring * round + side, b = a + round;
      quad(a, b, b + 1, a + 1);
    }
  }
}

}  // namespace engine
