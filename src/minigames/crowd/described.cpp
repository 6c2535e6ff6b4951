#include "assets/class.h"
#include "engine/animation/animation.h"
#include "engine/physics/physics.h"
#include "minigames/crowd/cm_trap_or_door.h"
#include "minigames/crowd/gen_secen_root_node_new.h"

namespace assets {

void DescribeCrowdRunner() {
  using namespace Game::Logic::CountMasterNew;
  Classes::Add<GenSecenRootNodeNew, CMTrapOrDoor>();
}

}  // namespace assets
