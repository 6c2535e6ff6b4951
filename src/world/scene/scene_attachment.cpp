#include "world/scene/scene_attachment.h"

#include "common/events/client_event_manager.h"
#include "common/time/timer_manager.h"
#include "engine/scene/scene_object.h"
#include "entity/entity_manager.h"

namespace Game::Common {

void SceneAttachment::OnCreate() {
  auto& events = ClientEventManager::GetInstance();
  if (m_SkillAnimationId > 0 && m_Animation) {
    events.RegisterEvent(GEFightSkillAnimation, engine::Bind<&SceneAttachment::OnSkillAnimation>(this));
  }
  if (m_AccompanyType == ECreatureType::None) return;
  events.RegisterEvent(GEAddHeadInfoImm, engine::Bind<&SceneAttachment::OnUnitCame>(this));
  events.RegisterEvent(GERemoveHeadInfo, engine::Bind<&SceneAttachment::OnUnitLeft>(this));
}

void SceneAttachment::OnSkillAnimation(const ClientEvent& event) {
  if (event.GetParameter<int>(0) != m_SkillAnimationId) return;
  if (m_DelayPlayAniTime <= 0) return PlayAnimation();
  const auto play = VoidDelegateWithObj::While(this, [this](const core::Value&) { PlayAnimation(); });
  TimerManager::GetInstance().AddTimerTask(m_DelayPlayAniTime, m_DelayPlayAniTime, nullptr, nullptr, play);
}

void SceneAttachment::PlayAnimation() {
  if (!m_Animation) return;
  if (!m_SkillAnimationName.empty()) m_Animation->Play(m_SkillAnimationName);
  if (!m_DefaultAnimationName.empty()) m_Animation->Queue(m_DefaultAnimationName);
}

void SceneAttachment::OnUnitCame(const ClientEvent& event) {
  const int id = event.GetParameter<int>(0);
  using Logic::Entity::EntityManager;
  const auto* const entity = EntityManager::HasInstance() ? EntityManager::GetInstance().GetEntity(id) : nullptr;
  if (!entity || entity->creatureType() != m_AccompanyType) return;
  accompanied_ = id;
  object().SetActive(true);
}

void SceneAttachment::OnUnitLeft(const ClientEvent& event) {
  if (event.GetParameter<int>(0) != accompanied_) return;
  accompanied_ = kNobody;
  object().SetActive(false);
}

}  // namespace Game::Common
