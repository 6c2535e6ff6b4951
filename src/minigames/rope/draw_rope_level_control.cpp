#include "minigames/rope/draw_rope_level_control.h"

#include "engine/scene/scene_object.h"
#include "minigames/rope/draw_rope_trap_object.h"

namespace Game::Logic::DrawRope {

/// Whether the trap will be seen once the level itself is, which is about to happen.
bool DrawRopeLevelControl::IsShown(const engine::Transform& trap) const {
  for (const engine::Transform* at = &trap; at && at != &transform(); at = at->parent()) {
    if (!at->object().activeSelf()) return false;
  }
  return true;
}

void DrawRopeLevelControl::OnCreate() {
  traps.clear();
  for (DrawRopeTrapObject* trap : object().GetAllBelow<DrawRopeTrapObject>(true)) {
    if (IsShown(trap->transform())) traps.emplace_back(trap);
  }
}

}  // namespace Game::Logic::DrawRope
