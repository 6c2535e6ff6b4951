#pragma once

#include <limits>
#include <string>

#include "common/entity_kinds.h"
#include "engine/animation/animation.h"

namespace Game::Common {

/// Something that decorates a fight's scene: it plays a clip when a certain skill is shown, and is there only while a
/// unit of a certain kind is.
class SceneAttachment final : public engine::Component {
 public:
  engine::Ptr<engine::Animation> m_Animation;
  int m_SkillAnimationId = 0;          // 0 and less: none
  std::string m_SkillAnimationName;    // plays when the skill is shown; ...
  std::string m_DefaultAnimationName;  // ... and this one after it
  float m_DelayPlayAniTime = 0;        // seconds
  ECreatureType m_AccompanyType = ECreatureType::None;

  void OnCreate() override;

  static void Fields(auto& self, auto&& field) {
    field("m_Animation", self.m_Animation);
    field("m_SkillAnimationId", self.m_SkillAnimationId);
    field("m_SkillAnimationName", self.m_SkillAnimationName);
    field("m_DefaultAnimationName", self.m_DefaultAnimationName);
    field("m_DelayPlayAniTime", self.m_DelayPlayAniTime);
    field("m_AccompanyType", self.m_AccompanyType);
  }

 private:
  static constexpr int kNobody = std::numeric_limits<int>::min();

  void OnSkillAnimation(int id);
  void PlayAnimation();
  void OnUnitCame(int id);
  void OnUnitLeft(int id);

  int accompanied_ = kNobody;  // an entity's id
};

}  // namespace Game::Common
