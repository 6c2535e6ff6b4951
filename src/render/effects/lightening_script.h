#pragma once

#include <algorithm>
#include <vector>

#include "engine/graphics/ribbon.h"
#include "render/effects/effect_base.h"

/// A trembling flash between the effect and a target, with a picture that changes.
class LighteningScript final : public EffectBase {
 public:
  engine::Ptr<engine::SceneObject> target;
  engine::Ptr<engine::Material> mat;  // its picture is a sheet of frames
  int columns = 2, rows = 8;
  float framesPerSecond = 10;
  bool randomize = false;  // the frames in any order
  int points = 5;
  float pointsDisplacement = 0.1f;
  float lineScale = 1;  // width
  bool distanceBasedDisplacement = true;
  bool zDisplacement = false;

  /// Prepares line and picture.
  void Initialize();
  /// Chooses where in the picture each frame lies.
  void GetRandomOffsets();

  void OnEnable() override;
  void OnStart() override { OnEnable(); }
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) {
    EffectBase::Fields(self, field);
    field("target", self.target);
    field("mat", self.mat);
    field("columns", self.columns);
    field("rows", self.rows);
    field("framesPerSecond", self.framesPerSecond);
    field("randomize", self.randomize);
    field("points", self.points);
    field("pointsDisplacement", self.pointsDisplacement);
    field("lineScale", self.lineScale);
    field("distanceBasedDisplacement", self.distanceBasedDisplacement);
    field("zDisplacement", self.zDisplacement);
  }

 private:
  engine::Routine Flicker();
  void Draw();
  engine::Until FrameTime() const;
  int across() const { return std::clamp(columns, 1, 100); }
  int down() const { return std::clamp(rows, 1, 100); }
  std::size_t pointCount() const {
    return static_cast<std::size_t>(std::clamp(points, 2, engine::LineRenderer::kMostPoints));
  }

  engine::Ptr<engine::LineRenderer> line_;
  std::vector<engine::Vector2> offsets_;
  std::size_t frame_ = 0;
  bool running_ = false;
  engine::RoutineHandle routine_ = 0;
};
