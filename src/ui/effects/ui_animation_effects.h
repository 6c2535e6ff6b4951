#pragma once

#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/scene/component.h"

/// A state that an animator is to play.
struct AnimData {
  engine::Ptr<engine::Animator> m_Animator;
  std::string m_AnimName;

  static void Fields(auto& self, auto&& field) {
    field("m_Animator", self.m_Animator);
    field("m_AnimName", self.m_AnimName);
  }
};
/// A clip that is to be played.
struct AnimationData {
  engine::Ptr<engine::Animation> m_Animation;
  std::string m_AnimName;

  static void Fields(auto& self, auto&& field) {
    field("m_Animation", self.m_Animation);
    field("m_AnimName", self.m_AnimName);
  }
};

/// What moves when a panel opens and closes.
class UIAnimationEffects final : public engine::Component {
 public:
  enum class EAnimationEffectType { EAET_None, EAET_Animator, EAET_Animation };

  std::vector<AnimData> m_OpenUIAnimDatas, m_CloseUIAnimDatas;
  std::vector<AnimationData> m_OpenUIAnimationDatas, m_CloseUIAnimationDatas;
  EAnimationEffectType effectType = EAnimationEffectType::EAET_Animator;  // which of them
  float maxMotionLength = 0;  // seconds of the game after which a closed panel disappears

  void PlayOpenUIEffect();
  void PlayCloseUIEffect();
  static void PlayAnimatorEffect(const std::vector<AnimData>& list);
  static void PlayAnimationEffect(const std::vector<AnimationData>& list);

  static void Fields(auto& self, auto&& field) {
    field("m_OpenUIAnimDatas", self.m_OpenUIAnimDatas);
    field("m_CloseUIAnimDatas", self.m_CloseUIAnimDatas);
    field("m_OpenUIAnimationDatas", self.m_OpenUIAnimationDatas);
    field("m_CloseUIAnimationDatas", self.m_CloseUIAnimationDatas);
    field("m_EffectType", self.effectType);
    field("maxMotionLength", self.maxMotionLength);
  }

 private:
  engine::Routine Close();
};
