#pragma once

#include <vector>

#include "engine/graphics/ribbon.h"
#include "engine/physics/seats.h"
#include "render/effects/effect_curve.h"

/// A line from its object to a target, straight or shaped by a curve.
class LineWave final : public engine::Component {
 public:
  enum class Origins { Start, Middle };

  engine::Ptr<EffectCurve> effectCurve;  // only its vertical part counts
  bool useCurve = true;
  engine::Ptr<engine::Material> traceMaterial;
  float traceWidth = 0.3f;
  engine::Ptr<engine::SceneObject> targetOptional;
  engine::Vector3 offset;  // from the target
  float altRotation = 0;   // degrees about the line
  Origins origin = Origins::Start;
  int size = 300;  // points of a curved line
  float lengh = 10;
  float start = 0;  // how far the line begins behind its object

  void SetTarget(engine::SceneObject* target);
  void SetTargetPosition(engine::Vector3 position);
  /// Moves `root` to the target every frame.
  void SetFollowTarget(engine::Transform* root, engine::Transform* target);
  void Clear();
  /// Brings the line up to date at once.
  void ForceUpdate() { OnUpdate(); }

  void OnCreate() override;
  /// Forgets what was above it: nobody counts who gets another parent meanwhile, or whose parent goes.
  void OnEnable() override { seats_.Clear(); }
  void OnStart() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("effectCurve", self.effectCurve);
    field("useCurve", self.useCurve);
    field("traceMaterial", self.traceMaterial);
    field("traceWidth", self.traceWidth);
    field("targetOptional", self.targetOptional);
    field("offset", self.offset);
    field("altRotation", self.altRotation);
    field("origin", self.origin);
    field("size", self.size);
    field("lengh", self.lengh);
    field("start", self.start);
  }

 private:
  bool curved() const { return useCurve && effectCurve; }
  /// Returns where the line ends; none without any target.
  std::optional<engine::Vector3> End() const;
  void Aim(engine::Vector3 to);
  void Bend();

  /// What it was turned for, besides its own place.
  struct Aimed {
    engine::Vector3 to;
    float altRotation;
    friend bool operator==(const Aimed&, const Aimed&) = default;
  };
  /// What the points of a curved line depend on, besides the curve.
  struct Bent {
    float length, start;
    int size;
    friend bool operator==(const Bent&, const Bent&) = default;
  };

  Aimed aimed_{};
  engine::Seats seats_;  // of its object and all above it, as they were then; none before
  float way_ = 0;        // from there to the target
  Bent bent_{};
  engine::Curve bentCurve_;
  engine::Ptr<engine::LineRenderer> line_;
  std::optional<engine::Vector3> targetPosition_;
  engine::Ptr<engine::Transform> root_, followTarget_;
};

/// Lines that form a chain, each with its length and height.
struct SegmentLineData {
  engine::Ptr<LineWave> lineWave;
  float distance = 0, height = 0;

  static void Fields(auto& self, auto&& field) {
    field("lineWave", self.lineWave);
    field("distance", self.distance);
    field("height", self.height);
  }
};
class SegmentLineWave final : public engine::Component {
 public:
  std::vector<SegmentLineData> lineSegments;

  static void Fields(auto& self, auto&& field) { field("lineSegments", self.lineSegments); }
};
