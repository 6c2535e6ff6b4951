/*
 * Sets up one flying copy of a reward. SetContent places and turns the item, starts its tweens
 * with a common delay and clones the reward below it. The main tween carries it from start to
 * target while the side tween pushes it outwards, and the end of the main tween destroys the item
 * and reports the arrival.
 */
#include "ui/widgets/claim_reward_animation_item.h"

#include "engine/random.h"
#include "engine/scene/scene.h"

using engine::Vector3;

engine::SceneObject& ClaimRewardAnimationItem::SetContent(const engine::SceneObject& original, Vector3 from, Vector3 to,
                                                          float explodeDirection, float delay,
                                                          Game::Common::VoidDelegate finishFunc) {
  transform().SetLocalEulerAngles({0, 0, explodeDirection});
  transform().localPosition = from;
  // Drawn once and used for both moves, so that they take equally long.
  const float duration = engine::Random::Range(m_MinDuration, m_MaxDuration);
  const float explode = engine::Random::Range(m_MinExplode, m_MaxExplode);
  const auto play = [delay](engine::UI::Tweener* tween) {
    if (!tween) return;
    tween->delay = delay;
    tween->Rewind(true);
    tween->PlayForward();
  };
  const auto move = [&](const engine::Ptr<engine::UI::TweenPosition>& tween, Vector3 begin, Vector3 end) {
    if (!tween) return;
    tween->from = begin;
    tween->to = end;
    tween->duration = duration;
    play(tween.get());
  };
  play(m_ShowTween.get());
  if (m_MainTween) {
    // Registered before the tween is started below, so its end cannot be missed.
    m_MainTween->AddOnFinishedOnce(engine::Event<>::Handler::While(this, [this, finishFunc] {
      object().Destroy();
      finishFunc();
    }));
  }
  move(m_MainTween, from, to);
  // Both axes get the same amount: a draw of 50 moves from (0, 0, 0) to (50, 50, 0).
  move(m_SideTween, {}, {explode, explode, 0});

  engine::SceneObject& copy = engine::Scene::Clone(original, m_ItemRoot ? &m_ItemRoot->object() : &object());
  copy.transform().localPosition = {};
  copy.transform().localScale = engine::kOne;
  // Cancels the turn given to the item above: 200 and -200 degrees add up to 0.
  copy.transform().SetLocalEulerAngles({0, 0, -explodeDirection});  // it stays upright
  copy.SetActive(true);
  return copy;
}
