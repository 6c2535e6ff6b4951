/*
 * Sets up the colliders of the survival game's objects and passes on trigger contacts with objects
 * of the wanted tags. Creation runs InitComponent, where each kind sets its tags and, if it needs
 * them, its shapes; contacts are then filtered in OnContact.
 */
#include "minigames/survival/survival_colliders.h"

#include <algorithm>

#include "engine/scene/scene_object.h"

namespace Game::Logic::Survival {

using engine::Collider;
using Phase = engine::Contact::Phase;

// Adds a new box with each call, and boxCollider refers to the latest. Its size is left to the
// derived kinds.
void SurvivalBaseCollider::InitComponent() {
  boxCollider = &object().Add<Collider>();
  boxCollider->center = {0, 0.25f, 0};
  boxCollider->trigger = true;
}

bool SurvivalBaseCollider::GetCanTrigger(const Collider* other) const {
  return other && std::ranges::find(avaliableTags, other->object().tag) != avaliableTags.end();
}

void SurvivalBaseCollider::OnContact(const engine::Contact& contact) {
  if (!contact.trigger || !GetCanTrigger(contact.other.get())) return;
  switch (contact.phase) {
    case Phase::Enter:
      return OnTriggerEnter(*contact.other);
    case Phase::Stay:
      // Stay goes straight to the delegate, while enter and exit pass through virtual methods that
      // a derived kind may override.
      return _OnTriggerStay(contact.other.get());
    case Phase::Exit:
      return OnTriggerExit(*contact.other);
  }
}

void SurvivalPlayerCollider::InitComponent() {
  // Has to come first: it creates the box that the next line resizes.
  SurvivalBaseCollider::InitComponent();
  boxCollider->size = {1, 0.5f, 1};
  avaliableTags = {"SurvivalMonster"};
  InitRigibody();
  InitSphereCollider();
}

void SurvivalPlayerCollider::InitRigibody() {
  auto& body = object().GetOrAdd<engine::Body>();
  body.gravity = body.kinematic = false;
  // The body is not kinematic, but with position and rotation frozen the physics neither moves nor
  // turns it.
  body.freezePosition = body.freezeRotation = true;
}

void SurvivalPlayerCollider::InitSphereCollider() {
  Collider* ball = nullptr;
  for (const auto& component : object().components()) {
    auto* const collider = dynamic_cast<Collider*>(component.get());
    // The last ball wins if there are several. Finding one keeps a repeated call from adding
    // another.
    if (collider && collider->shape == Collider::Shape::Ball) ball = collider;
  }
  if (!ball) ball = &object().Add<Collider>();
  ball->shape = Collider::Shape::Ball;
  ball->size = {6, 6, 6};
  ball->trigger = true;
}

void SurvivalMonsterCollider::InitComponent() {
  SurvivalBaseCollider::InitComponent();
  boxCollider->size = {0.5f, 5, 0.5f};
  // Replaces the low centre set by the base call, to go with a box 5 high.
  boxCollider->center = {0, 2, 0};
  avaliableTags = {"SurvivalPlayer", "SurvivalSkill"};
}

}  // namespace Game::Logic::Survival
