/*
 * Starts the animations of a panel for opening or closing, from the animator list or the clip list
 * as effectType says. Closing runs as a routine that deactivates the object after a wait.
 */
#include "ui/effects/ui_animation_effects.h"

void UIAnimationEffects::PlayAnimatorEffect(const std::vector<AnimData>& list) {
  for (const AnimData& each : list) {
    // Entries without an animator or a name are skipped, so a half-filled list does no harm.
    if (each.m_Animator && !each.m_AnimName.empty()) each.m_Animator->Play(each.m_AnimName);
  }
}
void UIAnimationEffects::PlayAnimationEffect(const std::vector<AnimationData>& list) {
  for (const AnimationData& each : list) {
    if (each.m_Animation && !each.m_AnimName.empty()) each.m_Animation->Play(each.m_AnimName);
  }
}

void UIAnimationEffects::PlayOpenUIEffect() {
  if (effectType == EAnimationEffectType::EAET_Animator) PlayAnimatorEffect(m_OpenUIAnimDatas);
  if (effectType == EAnimationEffectType::EAET_Animation) PlayAnimationEffect(m_OpenUIAnimationDatas);
}
void UIAnimationEffects::PlayCloseUIEffect() {
  StartRoutine(Close());
}
engine::Routine UIAnimationEffects::Close() {
  if (effectType == EAnimationEffectType::EAET_Animator) PlayAnimatorEffect(m_CloseUIAnimDatas);
  if (effectType == EAnimationEffectType::EAET_Animation) PlayAnimationEffect(m_CloseUIAnimationDatas);
  // The wait is this fixed time and not the length of what plays, so it must cover the longest
  // motion. EAET_None waits as well.
  co_await engine::Seconds(maxMotionLength);
  object().SetActive(false);
}
