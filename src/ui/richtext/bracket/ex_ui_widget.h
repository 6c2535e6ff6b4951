#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

namespace engine::UI {
class Tweener;
}

/// What a rich label has beside its text: an effect that draws eyes to it, copied from one that all share.
class ExUIWidget : public engine::Component {
 public:
  /// The one to copy; it is never seen itself.
  static void InitBreathEffect(engine::SceneObject* effectGo);
  /// Over the first sprite below this object, and as large. Null without a sprite, or an effect to copy.
  engine::SceneObject* GetEmphasizeClone();
  void EnableEmphasize();
  void CancelEmphasize();
  /// From their beginnings on.
  static void PlayTweenEffect(const std::vector<engine::UI::Tweener*>& tweenList);
  void Active(bool active) { object().SetActive(active); }

  void OnDestroy() override { CancelEmphasize(); }

 private:
  bool InitEmphasizeEffect(engine::SceneObject& effect);

  static inline engine::Ptr<engine::SceneObject> mStaticEffect_;

  engine::Ptr<engine::SceneObject> mEmphasiseEffect_;
};
