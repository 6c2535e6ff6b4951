/*
 * Keeps a bubble half a unit above a character's position in each late update, and switches off
 * and destroys its object once the character or the interface camera is missing.
 */
#include "fight/headinfo/hero_bubble_loading.h"

#include "engine/ui/touch_camera.h"
#include "entity/character_entity.h"
#include "fight/headinfo/over_heads.h"

namespace {

constexpr engine::Vector3 kAboveFeet{0, 0.5f, 0};

}  // namespace

void HeroBubbleLoading::Show(Game::Logic::Entity::CharacterEntity& entity) {
  character_ = &entity;
  object().SetActive(true);
}

void HeroBubbleLoading::OnLateUpdate() {
  if (!character_ || !engine::UI::TouchCamera::camera()) {
    object().SetActive(false);
    return object().Destroy();
  }
  using namespace Game::Logic::HeadInfo;
  PlaceOver(transform(), character_->position + kAboveFeet);
}
