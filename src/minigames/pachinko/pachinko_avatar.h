#pragma once

#include "showcase/scene_avatar.h"

namespace Game::Logic::Pachinko {

class FakePachinkoManager;
class PachinkoManager;

/// Opens the board with its tube behind a panel, and finds them there.
class PachinkoAvatar final : public SceneAvatar {
 public:
  void AwakeByLua() { LoadAvatarScene(); }
  FakePachinkoManager* GetFackPachinkoManager() const;
  PachinkoManager* GetPachinkoManager() const;
  void GeneraBall(int count);

  void OnCreate() override {}  // the script says when
};

}  // namespace Game::Logic::Pachinko
