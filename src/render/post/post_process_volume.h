#pragma once

#include "engine/scene/scene_object.h"
#include "render/post/post_process_profile.h"

/// A place in which pictures are finished as its profile says: everywhere, or inside the colliders of its object.
class PostProcessVolume final : public engine::Component {
 public:
  bool isGlobal = false;
  float weight = 1;                                        // 0 to 1: how far its values replace those of lesser volumes
  float priority = 0;                                      // greater ones come later
  engine::Ptr<PostProcessProfile> sharedProfile, profile;  // the volume's own comes first

  PostProcessProfile* inForce() const { return profile ? profile.get() : sharedProfile.get(); }
  bool Holds(engine::Vector3 eye) const;

  void OnEnable() override { all_.push_back(this); }
  void OnDisable() override { std::erase(all_, this); }
  /// Returns the enabled ones.
  static const std::vector<PostProcessVolume*>& all() { return all_; }

  static void Fields(auto& self, auto&& field) {
    field("isGlobal", self.isGlobal);
    field("weight", self.weight);
    field("priority", self.priority);
    field("sharedProfile", self.sharedProfile);
    field("profile", self.profile);
  }

 private:
  static inline std::vector<PostProcessVolume*> all_;
};
