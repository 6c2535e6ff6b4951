#pragma once

#include "engine/ui/progress_bar.h"

namespace engine::UI {

/// A progress bar whose value the player sets: by touching foreground, background or thumb, which need colliders, or
/// with the arrow keys.
class Slider : public ProgressBar {
 public:
  void OnStart() override;

  static void Fields(auto& self, auto&& field) { ProgressBar::Fields(self, field); }

 protected:
  /// The value that lies at a point of the world.
  virtual float ValueAt(Vector3 world) const;

 private:
  void Listen(SceneObject& part);
  void OnPartPress(SceneObject& part, bool pressed);
  void OnPartDrag(SceneObject& part, Vector2 way);
  void OnPartKey(SceneObject& part, int key);
  void Follow(float offset);

  float grabbedAt_ = 0;  // by how much the touch missed the middle of the thumb
};

}  // namespace engine::UI
