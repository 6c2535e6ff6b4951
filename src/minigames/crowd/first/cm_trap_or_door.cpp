#include "minigames/crowd/first/cm_trap_or_door.h"

#include "engine/animation/animation.h"
#include "engine/physics/physics.h"
#include "minigames/show.h"

namespace Game::Logic::CountMaster {
void CMTrapOrDoor::SetDefault(const std::string& animation) {
  if (!m_boxColider) m_boxColider = object().Get<engine::Collider>();
  if (m_boxColider) m_boxColider->SetEnabled(true);
  Show(m_Object, true);
  Show(m_AfterHidenObject, false);
  if (m_currentAnimation && !animation.empty()) m_currentAnimation->Play(animation);
}
void CMTrapOrDoor::SimulationTriggerEnter() {
  Show(m_Object, false);
  Show(m_AfterHidenObject, true);
}
const std::vector<float>& CMTrapOrDoor::GetPositionList() {
  const engine::Vector3 place = transform().position();
  place_.assign({place.x, place.y, place.z});
  return place_;
}
void CMTrapOrDoor::HindenItemEff() {
  if (m_boxColider) m_boxColider->SetEnabled(false);
}

}  // namespace Game::Logic::CountMaster
