/*
 * Holds values without acting on them; Fields shows each of them to a visitor.
 */
#pragma once

#include "engine/scene/scene_object.h"

/// What a scene keeps of how its grass was painted. The grass itself is ordinary objects.
class GrassMeshPainter final : public engine::Component {
 public:
  engine::Ptr<engine::SceneObject> grassTmpl;
  int grassLimit = 50000;  // 1 to 600000
  float brushSize = 0.5f, density = 1, normalLimit = 1;
  std::uint32_t hitMask = 1, paintMask = 1;
  engine::Vector3 scaleMin = engine::kOne, scaleMax = engine::kOne;
  std::vector<engine::Ptr<engine::SceneObject>> instances;

  // self may be const or not, so one list serves a visitor that reads and one that writes. A new
  // member stays unknown to visitors until it is added here.
  static void Fields(auto& self, auto&& field) {
    field("grassTmpl", self.grassTmpl);
    field("grassLimit", self.grassLimit);
    field("brushSize", self.brushSize);
    field("density", self.density);
    field("normalLimit", self.normalLimit);
    field("hitMask", self.hitMask);
    field("paintMask", self.paintMask);
    field("scaleMin", self.scaleMin);
    field("scaleMax", self.scaleMax);
    field("instances", self.instances);
  }
};
