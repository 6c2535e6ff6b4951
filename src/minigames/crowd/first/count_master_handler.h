#pragma once

#include "minigames/crowd/count_master_handler.h"

/// Monsters and models come the same way for scripts that run the game themselves.
namespace Game::Logic::CountMaster {

using CountMasterNew::CMGameObjectLoader;
using CountMasterNew::CountMasterHandler;

}  // namespace Game::Logic::CountMaster
