/*
 * Swaps a door or trap between its two looks by showing one object and hiding the other, while the
 * collider decides whether runners are held up. SetDefault undoes both ShowUsed and Open.
 */
#include "minigames/crowd/organ.h"

#include "engine/animation/animation.h"
#include "engine/physics/physics.h"
#include "minigames/show.h"

namespace Game::Logic {

void Organ::SetDefault(const std::string& animation) {
  // Looked up once and kept. Open does not search, so without a preset collider it works only
  // after SetDefault.
  if (!m_boxColider) m_boxColider = object().Get<engine::Collider>();
  if (m_boxColider) m_boxColider->SetEnabled(true);
  Show(m_Object, true);
  Show(m_AfterHidenObject, false);
  if (m_currentAnimation && !animation.empty()) m_currentAnimation->Play(animation);
}
void Organ::ShowUsed() {
  Show(m_Object, false);
  Show(m_AfterHidenObject, true);
}
void Organ::Open() {
  if (m_boxColider) m_boxColider->SetEnabled(false);
}

}  // namespace Game::Logic
