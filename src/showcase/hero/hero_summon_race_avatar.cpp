/*
 * Passes drags, taps and script calls on to the scene of the race wheel, and skips them while that
 * scene is not there. OnCreate hooks the drags to the collider's object. The finger's sideways way
 * then goes to the scene's Drag, and letting go makes the wheel settle. Switching between
 * summoning and exchange also switches the collider, so that the wheel takes fingers in the summon
 * part alone.
 */
#include "showcase/hero/hero_summon_race_avatar.h"

#include "engine/physics/box_collider.h"
#include "engine/ui/event_listener.h"
#include "engine/ui/root.h"
#include "showcase/hero/hero_summon_race_scene.h"

void HeroSummonRaceAvatar::OnCreate() {
  // Without a collider nothing is hooked up, and TakeTouches has no effect later either.
  if (!object().Get<engine::BoxCollider>()) return;
  TakeTouches(true);
  auto& listener = engine::UI::EventListener::Get(object());
  listener.onDrag.Add(engine::Bind<&HeroSummonRaceAvatar::OnDragEvent>(this));
  listener.onDragEnd.Add(engine::Bind<&HeroSummonRaceAvatar::OnDragEndEvent>(this));
}

HeroSummonRaceAvatarScene* HeroSummonRaceAvatar::scene() const {
  return avatarScene<HeroSummonRaceAvatarScene>();
}
void HeroSummonRaceAvatar::TakeTouches(bool take) {
  if (auto* const collider = object().Get<engine::BoxCollider>()) collider->SetEnabled(take);
}

void HeroSummonRaceAvatar::OnDragEvent(SceneObject&, engine::Vector2 delta) {
  // The vertical part of the drag is dropped; pixelScale converts the rest before the scene turns
  // it into degrees.
  if (scene()) scene()->Drag(delta.x * engine::UI::Root::pixelScale());
}
void HeroSummonRaceAvatar::OnDragEndEvent(SceneObject&) {
  if (scene()) scene()->AutoRotateToNextRace();
}
void HeroSummonRaceAvatar::OnClickLeft(bool left) {
  if (scene()) scene()->ForceRotateToNextRace(left);
}
Game::Common::ERaceType HeroSummonRaceAvatar::GetRaceType() {
  return scene() ? scene()->GetRaceType() : ERaceType::RACE_TYPE_0;
}
void HeroSummonRaceAvatar::SetRace(ERaceType raceType) {
  if (scene()) scene()->SetRace(raceType);
}
void HeroSummonRaceAvatar::SetCurrentRace(ERaceType raceType) {
  if (scene()) scene()->SetCurrentRace(raceType);
}
void HeroSummonRaceAvatar::SetSummonPart(ERaceType) {
  // Leaves before the collider is touched, so that touches and the part shown stay in step.
  if (!scene()) return;
  scene()->SetSummonPart();
  TakeTouches(true);
}
void HeroSummonRaceAvatar::SetExchangePart(ERaceType) {
  if (!scene()) return;
  scene()->SetExchangePart();
  TakeTouches(false);
}
void HeroSummonRaceAvatar::PlaySummonCamera() {
  if (scene()) scene()->PlaySummonCamera();
}
void HeroSummonRaceAvatar::StopSummonCamera() {
  if (scene()) scene()->StopSummonCamera();
}
void HeroSummonRaceAvatar::SetExchangeObjectVisible(bool bVisible) {
  if (scene()) scene()->SetExchangeObjectVisible(bVisible);
}
void HeroSummonRaceAvatar::SetLockEnable(bool bEnable) {
  if (scene()) scene()->SetLockEnable(bEnable);
}
void HeroSummonRaceAvatar::SetLockEffectEnable(bool bEnable) {
  if (scene()) scene()->SetLockEffectEnable(bEnable);
}
void HeroSummonRaceAvatar::PlayLockAnimation(const std::string& animation) {
  if (scene()) scene()->PlayLockAnimation(animation);
}

void HeroSummonRaceAvatar::ShowAvatarOnSceneByTemplateId(int templateId, bool bLeftHero, const std::string& animation) {
  if (scene()) scene()->ShowAvatarByTemplateId(templateId, bLeftHero, animation);
}
void HeroSummonRaceAvatar::ShowExchangeHero(int heroTemplateId, int heroExchangeTemplateId) {
  ShowAvatarByTemplateId(heroTemplateId);
  // Ids 12 and 0 show hero 12, clear place 1 and show the question mark, as 0 < 1. Ids 12 and 30
  // fill place 1 and hide the mark.
  if (heroExchangeTemplateId > 0) {
    ShowAvatarByTemplateId(heroExchangeTemplateId, "stand", {}, -1, 1);
  } else {
    RemoveActorAt(1);
  }
  if (scene()) scene()->SetQuestionVisible(heroExchangeTemplateId < 1);
}
void HeroSummonRaceAvatar::HideAvatar() {
  if (!scene()) return;
  scene()->HideAvatar();
  // The scene's HideAvatar removes heroes only, so the question mark has to be hidden here.
  scene()->SetQuestionVisible(false);
}
