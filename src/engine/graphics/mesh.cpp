#include "engine/graphics/mesh.h"

#include "engine/graphics/primitive.h"

namespace engine {

Mesh::Mesh() = default;
Mesh::~Mesh() = default;

void Geometry::Add(const Geometry& other, const Matrix& place) {
  const auto first = static_cast<std::uint32_t>(vertices.size());
  const bool mirrors = place.Mirrors();
  for (Vertex vertex : other.vertices) {
    vertex.point = place.Point(vertex.point);
    vertex.normal = place.Direction(vertex.normal).Normalized();
    vertices.push_back(vertex);
  }
  for (const auto& part : other.parts) {
    for (std::size_t i = 0; i < part.size(); ++i) {
      const std::size_t swapped = mirrors && !lines && i % 3 ? i - i % 3 + 3 - i % 3 : i;
      parts.back().push_back(first + part[swapped]);
    }
  }
}

void Geometry::RecalculateNormals() {
  for (Vertex& vertex : vertices) vertex.normal = {};
  for (const auto& part : parts) {
    for (std::size_t i = 0; !lines && i + 2 < part.size(); i += 3) {
      Vertex &a = vertices.at(part[i]), &b = vertices.at(part[i + 1]), &c = vertices.at(part[i + 2]);
      const Vector3 face = Cross(b.point - a.point, c.point - a.point);  // the larger, the more it counts
      for (Vertex* corner : {&a, &b, &c}) corner->normal += face;
    }
  }
  for (Vertex& vertex : vertices) vertex.normal = vertex.normal.Normalized();
}

void Mesh::OnLoad() {
  Change().Clear();
  weights.clear();
  isDue_ = true;
  if (std::ranges::none_of(shapes, [](const Primitive& shape) { return shape.bone > 0; })) return;
  for (const Primitive& shape : shapes) {
    Weights own;
    own.bones[0] = static_cast<std::uint16_t>(std::clamp(shape.bone, 0, 0xFFFF));
    weights.insert(weights.end(), VertexCount(shape), own);
  }
}

void Mesh::MakeShapes() const {
  isDue_ = false;
  MakeRoom(geometry_, shapes);
  for (const Primitive& shape : shapes) AddPrimitive(geometry_, shape);
}

const Bounds& Mesh::bounds() const {
  if (!std::exchange(measured_, true)) {
    GrowingBounds bounds;
    for (const Vertex& vertex : geometry().vertices) bounds.Add(vertex.point);
    bounds_ = bounds.result();
  }
  return bounds_;
}

}  // namespace engine
