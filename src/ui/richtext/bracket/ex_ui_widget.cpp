/*
 * Lays a particle effect over a widget's sprite to emphasise it, and restarts lists of tweens.
 * InitBreathEffect has to name the effect first; the first EnableEmphasize clones and fits it, and
 * later calls only switch that clone on and off.
 */
#include "ui/richtext/bracket/ex_ui_widget.h"

#include "engine/scene/scene.h"
#include "engine/ui/sprite.h"
#include "engine/ui/tweener.h"
#include "engine/ui/ui_particle_adapter_resolution.h"

using engine::SceneObject;

void ExUIWidget::InitBreathEffect(SceneObject* effectGo) {
  mStaticEffect_ = effectGo;
  // The original only serves as a pattern for clones, so it stays hidden.
  if (effectGo) effectGo->SetActive(false);
}

SceneObject* ExUIWidget::GetEmphasizeClone() {
  if (!mStaticEffect_) return nullptr;
  SceneObject& effect = engine::Scene::Clone(*mStaticEffect_);
  effect.name = object().name + "_emEffect";
  if (InitEmphasizeEffect(effect)) return &effect;
  // A clone that cannot be fitted is removed, and the next EnableEmphasize tries again.
  effect.Destroy();
  return nullptr;
}
bool ExUIWidget::InitEmphasizeEffect(SceneObject& effect) {
  effect.SetActive(true);
  const auto* const sprite = object().GetBelow<engine::UI::Sprite>(true);
  auto* const particles = effect.GetBelow<engine::UI::UIParticleSystem>(true);
  // The sizes are divisors below, so neither may be 0.
  if (!sprite || !particles || particles->width() == 0 || particles->height() == 0) return false;
  effect.transform().SetParent(sprite->transform().parent(), false);
  particles->SetDepth(sprite->depth() + 1);
  particles->SetPivot(sprite->pivot());
  const auto share = [](int whole, int part) { return static_cast<float>(whole) / static_cast<float>(part); };
  effect.transform().localPosition = sprite->transform().localPosition;
  // A sprite of 200 by 100 over particles of 100 by 100 gives a scale of 2 by 1.
  effect.transform().localScale = {share(sprite->width(), particles->width()),
                                   share(sprite->height(), particles->height()), 1};
  effect.SetActive(false);
  return true;
}

void ExUIWidget::EnableEmphasize() {
  if (!mEmphasiseEffect_) mEmphasiseEffect_ = GetEmphasizeClone();
  if (mEmphasiseEffect_) mEmphasiseEffect_->SetActive(true);
}
void ExUIWidget::CancelEmphasize() {
  if (mEmphasiseEffect_) mEmphasiseEffect_->SetActive(false);
}

void ExUIWidget::PlayTweenEffect(const std::vector<engine::UI::Tweener*>& tweenList) {
  for (engine::UI::Tweener* tween : tweenList) {
    if (!tween) continue;
    // Without the reset a tween that has already run would not start from its beginning.
    tween->ResetToBeginning();
    tween->PlayForward();
  }
}
