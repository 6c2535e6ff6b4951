/*
 * Decides when a runner hits a door or trap, and what becomes of it afterwards. IsTriggerDoor
 * marks it as used, and SimulationTriggerEnter and HindenItemEff then open it unless it is of the
 * lasting kind.
 */
#include "minigames/crowd/cm_trap_or_door.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/physics.h"
#include "entity/character_entity.h"

namespace Game::Logic::CountMasterNew {

bool CMTrapOrDoor::IsTriggerDoor(const Entity::CharacterEntity* hero, int& passIndex) {
  if (m_isUse || !data_ || !hero || hero->fightGroup == Common::EFightGroup::DEFENDER || hero->IsDead() ||
      !object().active() || !m_boxColider || !m_boxColider->enabled()) {
    return false;
  }
  const engine::Vector3 way = hero->position - transform().position();
  if (std::abs(way.x) > hero->radius() + data_->distancex) return false;
  // Noted before the other two axes are checked, so a hero who passes beside the door still
  // reaches its checkpoint. The maximum keeps the index from falling back.
  passIndex = std::max(passIndex, data_->m_door_index);
  if (std::abs(way.y) > hero->height() * 0.5f + data_->distancey) return false;
  if (std::abs(way.z) > hero->radius() + data_->distancez) return false;
  m_isUse = true;
  return true;
}

/// Some stay as solid as they were.
void CMTrapOrDoor::UseUp() {
  m_isUse = true;
  const bool lasts = data_ && data_->m_monster_type == SDoorData::Lasting;
  if (!lasts) Open();
}

void CMTrapOrDoor::SimulationTriggerEnter(int) {
  UseUp();
  const int kind = data_ ? data_->m_monster_type : 0;
  if (kind != SDoorData::ChangesStrength && kind != SDoorData::BringsHero) return;
  ShowUsed();
}

void CMTrapOrDoor::HindenItemEff(int checkpoint) {
  // A door that was itself hit is already marked and is skipped here.
  if (!m_isUse && data_ && data_->realindex == checkpoint) UseUp();
}

}  // namespace Game::Logic::CountMasterNew
