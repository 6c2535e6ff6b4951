#pragma once

#include "common/events/delegates.h"
#include "engine/ui/tweens.h"

/// One copy of a reward on its way: it bursts out sideways and flies to the target.
class ClaimRewardAnimationItem final : public engine::Component {
 public:
  engine::Ptr<engine::Transform> m_ItemRoot;  // below it lies the copy
  engine::Ptr<engine::UI::TweenPosition> m_MainTween, m_SideTween;
  engine::Ptr<engine::UI::TweenScale> m_ShowTween;
  float m_MinExplode = 40, m_MaxExplode = 60;     // units
  float m_MinDuration = 0.8f, m_MaxDuration = 1;  // seconds

  /// Sets out after a delay and returns the copy. Tells when it arrives, and is gone then. Degrees.
  engine::SceneObject& SetContent(const engine::SceneObject& original, engine::Vector3 from, engine::Vector3 to,
                                  float explodeDirection, float delay, Game::Common::VoidDelegate finishFunc);

  static void Fields(auto& self, auto&& field) {
    field("m_ItemRoot", self.m_ItemRoot);
    field("m_MainTween", self.m_MainTween);
    field("m_SideTween", self.m_SideTween);
    field("m_ShowTween", self.m_ShowTween);
    field("m_MinExplode", self.m_MinExplode);
    field("m_MaxExplode", self.m_MaxExplode);
    field("m_MinDuration", self.m_MinDuration);
    field("m_MaxDuration", self.m_MaxDuration);
  }
};
