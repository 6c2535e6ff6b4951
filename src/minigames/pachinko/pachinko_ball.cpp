/*
 * Lets scripts and the tube push and stop a ball, and reacts to what it hits by the other object's
 * tag. Without a body, pushes and stops do nothing.
 */
#include "minigames/pachinko/pachinko_ball.h"

#include "engine/scene/scene_object.h"
#include "render/sound/sound_manager.h"

namespace Game::Logic::Pachinko {

void PachinkoBall::AddForce(engine::Vector2 force, int mode) {
  if (rd) rd->AddForce(force, static_cast<engine::ForceMode>(mode));
}
void PachinkoBall::ResetBall() {
  if (rd) rd->velocity = {};
}

void PachinkoBall::OnContact(const engine::Contact2D& contact) {
  if (contact.trigger || !contact.other) return;
  const std::string& tag = contact.other->object().tag;
  if (tag == "Finish" && rd) rd->velocity = {};
  if (tag == "StaticBall") Common::Sound::SoundManager::GetInstance().PlaySound("ui_summer_egg_wood");
}

void FakePachinkoBall::ResetBall() {
  PachinkoBall::ResetBall();
  isArriveTop = false;
}

void FakePachinkoBall::OnContact(const engine::Contact2D& contact) {
  PachinkoBall::OnContact(contact);
  if (contact.trigger && contact.other) {
    // Each trigger overwrites the flag, so touching one with another tag clears it again. Solid
    // contacts leave it alone.
    isArriveTop = contact.other->object().tag == "DisPose";
  }
}

}  // namespace Game::Logic::Pachinko
