/*
 * Plays and stops the bounce and the particles of a target; disabling it stops both before it
 * leaves the shared list.
 */
#include "ui/widgets/claim_reward_animation_target.h"

#include "engine/ui/tweener.h"
#include "ui/effects/ui_particle_controller.h"

void ClaimRewardAnimationTarget::PlayClaimAction() {
  if (m_CrushTween) {
    m_CrushTween->Rewind(true);
    m_CrushTween->PlayForward();
  }
  if (m_CrushParticle) m_CrushParticle->Play();
}
void ClaimRewardAnimationTarget::StopClaimAction() {
  if (m_CrushTween && m_CrushTween->enabled()) {
    m_CrushTween->ResetToBeginning();
    m_CrushTween->SetEnabled(false);
  }
  if (m_CrushParticle) m_CrushParticle->Stop();
}
void ClaimRewardAnimationTarget::OnDisable() {
  StopClaimAction();
  // ItemId must still be what OnEnable used, as it selects the list to search.
  RemoveTarget(ItemId, this);
}
