#pragma once

#include <vector>

#include "engine/audio/audio.h"
#include "engine/graphics/ribbon.h"

/// A simple effect that ends by itself: it hides parts after a while, sounds, and may follow something.
class EffectCtrl final : public engine::Component {
 public:
  struct HideGroup {
    std::vector<engine::Ptr<engine::SceneObject>> objs;
    float timeToHide = 0;  // seconds after the start

    static void Fields(auto& self, auto&& field) {
      field("objs", self.objs);
      field("timeToHide", self.timeToHide);
    }
  };

  float endurence = 0;  // seconds after which it destroys itself; 0: never
  std::vector<HideGroup> hideGroups;
  std::vector<engine::Ptr<engine::AudioSource>> sources;
  engine::Ptr<engine::TrailRenderer> trail;

  /// Keeps a place relative to `t`.
  void SetFollow(engine::Transform* t, engine::Vector3 localPos, engine::Quaternion localRot);
  void SetTrailLine(engine::Vector3 pos0, engine::Vector3 pos1);
  /// Plays one of the sources.
  void PlayRandomAudio(float volume);
  bool IsLastASPlaying() const { return lastAS_ && lastAS_->isPlaying(); }

  void OnStart() override;
  void OnUpdate() override;
  void OnLateUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("endurence", self.endurence);
    field("hideGroups", self.hideGroups);
    field("sources", self.sources);
    field("trail", self.trail);
  }

 private:
  float timeStart_ = 0;
  engine::Ptr<engine::AudioSource> lastAS_;
  engine::Ptr<engine::Transform> tFollow_;
  engine::Vector3 localPosToFollow_;
  engine::Quaternion localRotToFollow_;
};
