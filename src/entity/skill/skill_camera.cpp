/*
 * Keeps the camera text as given and lets a start through to ActionBase only when the caster is a
 * boss.
 */
#include "entity/skill/skill_camera.h"

#include "entity/character_entity.h"
#include "entity/entity_manager.h"

namespace Game::Logic::Skill {

bool SkillCamera::Init(const std::string& cameraParam, CharacterEntity& character) {
  cameraParam_ = cameraParam;
  return ActionBase::Init(0, &character);
}
void SkillCamera::Start(int targetId) {
  if (Entity::EntityManager::IsBoss(character_.get())) ActionBase::Start(targetId);
}

}  // namespace Game::Logic::Skill
