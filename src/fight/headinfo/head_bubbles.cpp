/*
 * Keeps bubbles and a tip over fighters or scene objects by remembering whom they follow and
 * handing that place to HeadInfo::PlaceOver in their update methods. The two bubbles start
 * inactive and are switched on by their Show methods, while the tip is bound through SetTarget and
 * destroyed when its tween finishes. With nobody to follow, an item simply stays where it is.
 */
#include "fight/headinfo/head_bubbles.h"

#include "engine/graphics/camera.h"
#include "engine/ui/play_tween.h"
#include "engine/ui/tweens.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "fight/headinfo/over_heads.h"

using Game::Logic::Entity::CharacterEntity;
using Game::Logic::Entity::EntityManager;
namespace HeadInfo = Game::Logic::HeadInfo;

// --- HeroBubbleItem ----------------------------------------------------------------------------------------------

void HeroBubbleItem::OnCreate() {
  tweenAlpha_ = object().Get<engine::UI::TweenAlpha>();
  object().SetActive(false);
}
void HeroBubbleItem::Show(int heroId) {
  ShowFor(dynamic_cast<CharacterEntity*>(EntityManager::GetInstance().GetEntityByHeroId(heroId)));
}
void HeroBubbleItem::ShowWithEntityId(int entityId) {
  ShowFor(EntityManager::GetInstance().GetEntity<CharacterEntity>(entityId));
}
// A null character, which the dynamic_cast also gives for an entity of another type, still
// activates the bubble but leaves it where it was.
void HeroBubbleItem::ShowFor(CharacterEntity* character) {
  object().SetActive(true);  // if it never was, it is created now, and hides
  object().SetActive(true);
  character_ = character;
  ResetTween();
  OnLateUpdate();  // it is not to be seen where the last one was
}
void HeroBubbleItem::Hide() {
  ResetTween();
  object().SetActive(false);
}
void HeroBubbleItem::ResetTween() {
  if (tweenAlpha_) tweenAlpha_->ResetToBeginning();
}
void HeroBubbleItem::OnLateUpdate() {
  if (character_) HeadInfo::PlaceOver(transform(), character_->headInfoPos() + Offset);
}

// --- CountMasterBubble -------------------------------------------------------------------------------------------

void CountMasterBubble::Show(engine::SceneObject* followed) {
  followed_ = followed;
  // Null ends the following but leaves the active state alone; Hide is what switches the bubble
  // off.
  if (!followed) return;
  object().SetActive(true);  // if it never was, it is created now, and hides
  object().SetActive(true);
  OnLateUpdate();
}
void CountMasterBubble::Hide() {
  followed_ = nullptr;
  object().SetActive(false);
}
void CountMasterBubble::OnLateUpdate() {
  if (!followed_) return;
  // With the default Offset and a calOffset of (0, 0.5, 0) the bubble hangs 1.5 above the object.
  const engine::Vector3 place = followed_->transform().position() + Offset + calOffset;
  HeadInfo::PlaceOver(transform(), place);
}

// --- UIHeadAssistTipItem -----------------------------------------------------------------------------------------

void UIHeadAssistTipItem::SetTarget(int entityId) {
  character_ = EntityManager::GetInstance().GetEntity<CharacterEntity>(entityId);
  OnUpdate();
  if (!playTween_) return;
  playTween_->resetOnPlay = true;
  playTween_->Play(true);
}
void UIHeadAssistTipItem::OnTweenFinish() {
  // character_ is cleared before the object is destroyed, so a second finish does nothing, and a
  // tip that found no fighter is left alone.
  if (std::exchange(character_, nullptr)) object().Destroy();
}
void UIHeadAssistTipItem::OnUpdate() {
  if (character_) HeadInfo::PlaceOver(transform(), character_->headInfoPos(), engine::Camera::main());
}
