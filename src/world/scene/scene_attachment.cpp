/*
 * Ties a scene object to two kinds of notices. A shown skill with the right id plays a clip, at
 * once or after a delay; a unit of the right kind switches the object on, and its leaving switches
 * it off.
 */
#include "world/scene/scene_attachment.h"

#include "common/events/notices.h"
#include "common/time/timer_manager.h"
#include "engine/scene/scene_object.h"
#include "entity/entity_manager.h"

namespace Game::Common {

void SceneAttachment::OnCreate() {
  if (m_SkillAnimationId > 0 && m_Animation) {
    SkillAnimationPlayed.Hear<&SceneAttachment::OnSkillAnimation>(this);
  }
  // Without a kind the object's visibility is left alone.
  if (m_AccompanyType == ECreatureType::None) return;
  AddHeadInfoAtOnce.Hear<&SceneAttachment::OnUnitCame>(this);
  RemoveHeadInfo.Hear<&SceneAttachment::OnUnitLeft>(this);
}

void SceneAttachment::OnSkillAnimation(int id) {
  if (id != m_SkillAnimationId) return;
  if (m_DelayPlayAniTime <= 0) return PlayAnimation();
  const auto play = VoidDelegateWithObj::While(this, [this](const core::Value&) { PlayAnimation(); });
  TimerManager::GetInstance().AddTimerTask(m_DelayPlayAniTime, m_DelayPlayAniTime, nullptr, nullptr, play);
}

void SceneAttachment::PlayAnimation() {
  // Checked again here, as the animation may have gone during the delay.
  if (!m_Animation) return;
  if (!m_SkillAnimationName.empty()) m_Animation->Play(m_SkillAnimationName);
  if (!m_DefaultAnimationName.empty()) m_Animation->Queue(m_DefaultAnimationName);
}

void SceneAttachment::OnUnitCame(int id) {
  using Logic::Entity::EntityManager;
  const auto* const entity = EntityManager::HasInstance() ? EntityManager::GetInstance().GetEntity(id) : nullptr;
  if (!entity || entity->creatureType() != m_AccompanyType) return;
  // The unit that came last counts: if 7 and then 8 come, the leaving of 7 changes nothing.
  accompanied_ = id;
  object().SetActive(true);
}

void SceneAttachment::OnUnitLeft(int id) {
  if (id != accompanied_) return;
  // The smallest int stands for nobody, so ids such as 0 or -1 do not match by accident.
  accompanied_ = kNobody;
  object().SetActive(false);
}

}  // namespace Game::Common
