#include "entity/crowd.h"

#include "common/math_utils.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "local_service/fight_const_param.h"

namespace Game::Logic::Entity {

float GetMinDistance(const CharacterEntity& a, const CharacterEntity& b) {
  return (a.radius() + b.radius()) * (1 + LocalService::FightConstParam::intervalCoeff);
}

bool IsCrowdWithOther(engine::Vector3 position, const CharacterEntity& self, const CharacterEntity* other) {
  if (!other || other == &self || other->IsDead() || other->currentStateId() == FSM::CharacterStateID::RUN) {
    return false;
  }
  return Common::MathUtils::Distance(position, other->position) < GetMinDistance(self, *other);
}

bool IsCrowd(const CharacterEntity& entity, engine::Vector3 position) {
  const auto near =
      EntityManager::GetInstance().GetEntityInSector(position, entity.direction(), 4 * entity.radius(), 360, false);
  return std::ranges::any_of(near,
                             [&](const CharacterEntity* other) { return IsCrowdWithOther(position, entity, other); });
}

}  // namespace Game::Logic::Entity
