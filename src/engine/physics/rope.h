#pragma once

#include <vector>

#include "engine/graphics/renderer.h"
#include "engine/physics/physics.h"

namespace engine {

/// A line of small weights that hang together. It winds around colliders, can be reeled in and cut.
class Rope final : public Moved<Rope> {
 public:
  static constexpr Systems::Place kPlace = Systems::kRopes;
  static void StepAll();

  /// What holds two neighbours together.
  struct Element {
    int first, second;  // weights
    float length;
  };
  struct Touch {
    float distance;  // to the collider's surface; below 0 inside
    Ptr<Collider> collider;
    int weight;
  };

  float resolution = 0.5f;  // weights for each thickness of its length
  float thickness = 0.2f;
  float stretchingScale = 1;  // how much of its length counts
  float damping = 0.02f;      // the share of its speed that it loses in each step
  std::uint32_t layers = Physics::kUsualLayers;
  Event<const std::vector<Touch>&> touched;  // after each step in which it touches something

  /// In place of what there was, at rest along the world points.
  void Build(const std::vector<Vector3>& path);
  void Clear();
  bool built() const { return !elements_.empty(); }

  /// The weight stays where it is to the target, and moves with it; null lets go. Others are ignored.
  void Attach(int weight, Transform* target);
  int lastWeight() const { return built() ? elements_.back().second : -1; }

  float restLength() const;
  /// Takes in or gives out rope at its end.
  void SetLength(float length);

  /// From one end to the other.
  const std::vector<Element>& elements() const { return elements_; }
  Vector3 WeightPosition(int weight) const { return weights_.at(static_cast<std::size_t>(weight)).place; }
  /// Cuts it there. Nothing for an element that it does not have.
  void Tear(int element);

  static void Fields(auto& self, auto&& field) {
    field("resolution", self.resolution);
    field("thickness", self.thickness);
    field("stretchingScale", self.stretchingScale);
    field("damping", self.damping);
    field("layers", self.layers);
  }

 private:
  struct Weight {
    Vector3 place, before;
    Ptr<Transform> target;
    Vector3 offset;  // from the target, in its space
    bool held = false;
    bool reeledIn = false;  // no longer a part of the rope
  };

  void Step();
  void Pull();
  void Avoid(std::vector<Touch>& touches);
  Weight& At(int weight) { return weights_[static_cast<std::size_t>(weight)]; }

  float spacing_ = 1;  // of the weights
  std::vector<Weight> weights_;
  std::vector<Element> elements_;
};

/// Draws the rope of its object as a round string.
class RopeRenderer final : public Renderer {
 public:
  Vector2 textureScale{1, 1};  // how often the texture fits around it, and along each unit
  float uvAnchor = 0;          // the share of its length where the texture stays while the rope grows or shrinks

  void OnCreate() override { mesh = &shape_; }
  void OnLateUpdate() override;

  static void Fields(auto& self, auto&& field) {
    Renderer::Fields(self, field);
    field("textureScale", self.textureScale);
    field("uvAnchor", self.uvAnchor);
  }

 private:
  Mesh shape_;
};

}  // namespace engine
