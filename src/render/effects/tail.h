#pragma once

#include <string>
#include <vector>

#include "engine/graphics/renderer.h"

/// The ribbon that a swung weapon draws into the air: smooth, narrower towards its end, and gone after a while.
class Tail final : public engine::Component {
 public:
  engine::Ptr<engine::Material> material;  // the ribbon has a copy
  bool Emit = false;
  float lifetime = 1;               // seconds of fading
  std::vector<float> StartEndTime;  // seconds after which it begins to draw, ends, begins again...
  float LastTime = 2;               // seconds until all is over and its object goes
  float UpAdd = 0;                  // how far the tip lies ahead of the object
  int _maxRenderPoint = 30;
  std::vector<engine::Color> colors;  // from the newest end to the oldest
  std::vector<float> widths;          // 1: down to one unit behind the tip
  int segmentsPerPoint = 4;
  float uvSegments = 0;  // how often the picture repeats across the ribbon

  bool emit() const { return Emit; }
  void SetEmit(bool on) { Emit = on; }
  void Reset();
  /// Write the samples, or the points between them, to the log.
  void printPoints() const;
  void printAllPoints() const;

  // Each fills the curve between two samples. The first is the one in use, for the newest sample; the others follow the
  // directions of the object, or four samples.
  void findCoordinatesEx(int index);
  void findCoordinates(int index);
  void findCoordinates4Points(int index);

  void OnCreate() override;
  void OnLateUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("material", self.material);
    field("Emit", self.Emit);
    field("lifetime", self.lifetime);
    field("StartEndTime", self.StartEndTime);
    field("LastTime", self.LastTime);
    field("UpAdd", self.UpAdd);
    field("_maxRenderPoint", self._maxRenderPoint);
    field("colors", self.colors);
    field("widths", self.widths);
    field("segmentsPerPoint", self.segmentsPerPoint);
    field("uvSegments", self.uvSegments);
  }

 private:
  static constexpr int kMostSamples = 128;

  struct Sample {
    engine::Vector3 tip, forward, up;
  };
  /// The two borders of the ribbon at one place.
  struct Edge {
    engine::Vector3 tip, base;

    friend Edge operator+(Edge a, Edge b) { return {a.tip + b.tip, a.base + b.base}; }
    friend Edge operator-(Edge a, Edge b) { return {a.tip - b.tip, a.base - b.base}; }
    friend Edge operator*(Edge a, float k) { return {a.tip * k, a.base * k}; }
  };

  Edge EdgeAt(int sample) const;
  /// Fills the piece from one sample to the next, which it leaves and reaches in these directions.
  void FillSegment(int from, Edge leaving, Edge arriving);
  int steps() const { return std::clamp(segmentsPerPoint, 1, 100); }
  void SwitchOnTime();
  void TakeSample();
  void BuildMesh();
  void Fade();

  std::vector<Sample> samples_;
  std::vector<Edge> points_;
  int pointCount_ = 0, shownCount_ = 0;
  float age_ = 0, nextChange_ = 0;
  std::size_t changes_ = 0;
  bool initialized_ = false;
  engine::Ptr<engine::SceneObject> trail_;
  engine::Ptr<engine::Renderer> band_;
  engine::Color startColor_;
};
