#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

namespace engine::UI {
class Tweener;
}

/// What a rich label has beside its text: an effect that draws eyes to it, copied from one that all share.
class ExUIWidget : public engine::Component {
 public:
  /// Sets the effect that all copy. It is never seen itself.
  static void InitBreathEffect(engine::SceneObject* effectGo);
  /// Returns an effect over the first sprite below this object, as large as that. Null without a sprite, or an effect
  /// to copy.
  engine::SceneObject* GetEmphasizeClone();
  void EnableEmphasize();
  void CancelEmphasize();
  /// Plays them from their beginnings.
  static void PlayTweenEffect(const std::vector<engine::UI::Tweener*>& tweenList);
  void Active(bool active) { object().SetActive(active); }

  void OnDestroy() override { CancelEmphasize(); }

 private:
  bool InitEmphasizeEffect(engine::SceneObject& effect);

  static inline engine::Ptr<engine::SceneObject> mStaticEffect_;

  engine::Ptr<engine::SceneObject> mEmphasiseEffect_;
};
