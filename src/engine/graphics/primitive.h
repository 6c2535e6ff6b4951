#pragma once

#include <vector>

#include "engine/graphics/mesh.h"

namespace engine {

/// A simple body that fills a box of the given size; only capsules keep round ends. Figures, trees and houses are made
/// of them.
struct Primitive {
  enum class Shape { Box, Ball, Capsule, Cylinder, Cone, Quad };  // the last is the side of a box that faces -z

  Shape shape = Shape::Box;
  Vector3 size = kOne, place, turn;  // its centre; degrees
  Color color{1, 1, 1, 1};
  bool glow = false;  // drawn without light; casts no shadow
  int bone = 0;       // that moves it, in a skinned mesh

  static void Fields(auto& self, auto&& field) {
    field("shape", self.shape);
    field("size", self.size);
    field("place", self.place);
    field("color", self.color);
    field("turn", self.turn);
    field("glow", self.glow);
    field("bone", self.bone);
  }
};

std::size_t VertexCount(const Primitive& primitive);
/// Reserves memory for exactly these: there are many meshes.
void MakeRoom(Geometry& geometry, const std::vector<Primitive>& primitives);
/// To the last part.
void AddPrimitive(Geometry& geometry, const Primitive& primitive);

}  // namespace engine
