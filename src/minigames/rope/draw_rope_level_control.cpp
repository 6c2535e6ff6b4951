#include "minigames/rope/draw_rope_level_control.h"

#include "engine/scene/scene_object.h"
#include "minigames/rope/draw_rope_trap_object.h"
#include "world/navigation/contact_relays.h"

namespace Game::Logic::DrawRope {

void DrawRopeLevelControl::OnCreate() {
  traps.clear();
  for (DrawRopeTrapObject* trap : object().GetAllBelow<DrawRopeTrapObject>(false)) traps.emplace_back(trap);
}

}  // namespace Game::Logic::DrawRope
