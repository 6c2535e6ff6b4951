#pragma once

#include <vector>

#include "engine/graphics/ribbon.h"

/// A line that swings, and a row of triggers along it that others run into.
class LineWaveCollider final : public engine::Component {
 public:
  enum class Origins { Start, Middle };
  enum class WaveColliders { Box, Sphere };

  engine::Ptr<engine::Material> traceMaterial;
  float traceWidth = 0.3f;
  engine::Ptr<engine::SceneObject> targetOptional;
  float altRotation = 0;  // degrees about the line
  Origins origin = Origins::Start;
  int size = 300;  // points
  float lengh = 10;
  float freq = 2.5f, amp = 1;
  bool ampByFreq = false;
  bool centered = true, centCrest = true;  // where the wave has its middle, and whether that is a crest
  bool warp = true, warpInvert = false;    // thinner, or wider, at the ends
  float warpRandom = 0;
  float walkManual = 0, walkAuto = 0;  // radians by which the wave is moved; the second each second
  bool spiral = false;
  WaveColliders waveCollider = WaveColliders::Box;
  float colliderSize = 0.2f;
  int collidersGap = 5;  // points from one trigger to the next, at most 20

  void OnCreate() override;
  void OnUpdate() override;

  /// Returns the triggers, as this frame has laid them.
  const std::vector<engine::Ptr<engine::SceneObject>>& colliders() const { return colliders_; }

  static void Fields(auto& self, auto&& field) {
    field("traceMaterial", self.traceMaterial);
    field("traceWidth", self.traceWidth);
    field("targetOptional", self.targetOptional);
    field("altRotation", self.altRotation);
    field("origin", self.origin);
    field("size", self.size);
    field("lengh", self.lengh);
    field("freq", self.freq);
    field("amp", self.amp);
    field("ampByFreq", self.ampByFreq);
    field("centered", self.centered);
    field("centCrest", self.centCrest);
    field("warp", self.warp);
    field("warpInvert", self.warpInvert);
    field("warpRandom", self.warpRandom);
    field("walkManual", self.walkManual);
    field("walkAuto", self.walkAuto);
    field("spiral", self.spiral);
    field("waveCollider", self.waveCollider);
    field("colliderSize", self.colliderSize);
    field("collidersGap", self.collidersGap);
  }

 private:
  void Aim();
  void ComputePoints();
  void LayColliders();
  /// Returns one of the row, made when there are not so many yet.
  engine::SceneObject& TakeTrigger(std::size_t index);
  engine::Vector3 PointAt(int index, double angle, float height) const;

  engine::Ptr<engine::LineRenderer> line_;
  engine::Ptr<engine::SceneObject> folder_, template_;
  std::vector<engine::Ptr<engine::SceneObject>> colliders_;
  double walkShift_ = 0;
};
