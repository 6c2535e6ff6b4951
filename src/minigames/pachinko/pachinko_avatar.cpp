/*
 * Looks up the board and the tube below the avatar's scene on each call and keeps no pointer, so
 * callers must expect null. GeneraBall passes its count on to the tube and does nothing when there
 * is none.
 */
#include "minigames/pachinko/pachinko_avatar.h"

#include "minigames/pachinko/fake_pachinko_manager.h"
#include "minigames/pachinko/pachinko_manager.h"

namespace Game::Logic::Pachinko {

FakePachinkoManager* PachinkoAvatar::GetFackPachinkoManager() const {
  const AvatarScene* const scene = avatarScene();
  return scene ? scene->object().GetBelow<FakePachinkoManager>(true) : nullptr;
}
PachinkoManager* PachinkoAvatar::GetPachinkoManager() const {
  const AvatarScene* const scene = avatarScene();
  return scene ? scene->object().GetBelow<PachinkoManager>(true) : nullptr;
}
void PachinkoAvatar::GeneraBall(int count) {
  if (FakePachinkoManager* const tube = GetFackPachinkoManager()) tube->GreneraBall(count);
}

}  // namespace Game::Logic::Pachinko
