/*
 * Plays a fresh copy of a level's effect on request, and turns a vehicle's collisions into sounds.
 * Whether a contact is heard depends on the controller's shared instance.
 */
#include "minigames/car/crash_car_level_control.h"

#include "engine/scene/scene.h"
#include "minigames/car/crash_car_controller.h"
#include "render/effects/effect_controller.h"
#include "render/sound/sound_manager.h"

namespace Game::Logic::CrashCar {

using Common::Sound::SoundManager;

void CrashCarLevelControl::PlayEffectController(EffectController* effect, engine::SceneObject* parent) {
  if (!effect || !parent) return;
  // Local position and scale are reset, so the copy sits at its parent's origin wherever the
  // original stood.
  engine::SceneObject& copy = engine::Scene::Clone(effect->object(), parent);
  copy.transform().localPosition = {};
  copy.transform().SetRotation({});
  copy.transform().localScale = engine::kOne;
  if (auto* const player = copy.Get<EffectController>()) player->Play();
}

void CarCrashSound::OnContact(const engine::Contact& contact) {
  const auto& game = CrashCarController::instance;
  // Solid first touches count, and not before the player accelerates, so a vehicle settling after
  // it is placed stays silent.
  if (contact.phase == engine::Contact::Phase::Enter && !contact.trigger && game && game->isStarted) {
    PlaySound(soundName);
  }
}
void CarCrashSound::PlaySound(const std::string& name) {
  if (!name.empty()) SoundManager::GetInstance().PlaySound(name);
}
void CarCrashSound::StopSound(const std::string& name) {
  if (!name.empty()) SoundManager::GetInstance().StopSound(name);
}

}  // namespace Game::Logic::CrashCar
