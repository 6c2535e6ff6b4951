#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

namespace engine {

/// Lets what lies below its object swing after it, like hair or a tail: each part keeps its distance to the one above
/// it, and is drawn back to where the clips, or the template, have it.
class SpringBone final : public Component {
 public:
  float stiffness = 0.1f;       // how much of its way back it goes in a sixtieth of a second
  float damping = 0.2f;         // how much of its speed it loses in that time
  Vector3 gravity;              // units a second, squared
  float simulateTimeScale = 0;  // 0: game time; above 0: real time at that speed

  /// Keeps still by itself, with all below it; for what is attached to a bone.
  void Exclude(Transform& part);
  void Include(Transform& part);

  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override { OnUpdate(); }  // or it would begin again with the parts bent
  void OnLateUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("stiffness", self.stiffness);
    field("damping", self.damping);
    field("gravity", self.gravity);
    field("exclusions", self.exclusions_);
  }

 private:
  /// A part and the first one below it, which leads it.
  struct Joint {
    Ptr<Transform> bone, tip;
    Quaternion rest;  // of the bone, local
    Vector3 place;    // of the tip, in the world
    Vector3 speed;    // units a second
  };

  void Collect(Transform& bone);
  void Swing(Joint& joint, float seconds) const;

  std::vector<Ptr<Transform>> exclusions_;
  std::vector<Joint> joints_;  // from the top down
};

}  // namespace engine
