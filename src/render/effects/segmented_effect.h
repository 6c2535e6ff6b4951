#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

/// Shows effects one after the other. One of them may be stretched, so that the whole lasts as long as a skill.
class SegmentedEffect final : public engine::Component {
 public:
  struct SegmentedEffectItem {
    engine::Ptr<engine::SceneObject> effectObject;
    float duration = 0;  // seconds
    bool loop = false;   // takes the time that the others leave

    static void Fields(auto& self, auto&& field) {
      field("effectObject", self.effectObject);
      field("duration", self.duration);
      field("loop", self.loop);
    }
  };

  std::vector<SegmentedEffectItem> effects;

  /// Begins with the first one; all together take `duration` seconds.
  void ResetToStart(float duration);
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) { field("effects", self.effects); }

 private:
  float passTime_ = 0;
  std::size_t activeIndex_ = 0;
};
