/*
 * Loads the look of a locked hole's lock at the start, clears the lock away on UnLock, and keeps
 * the list of things over the hole.
 */
#include "minigames/repair/repair_hole.h"

#include <algorithm>

#include "engine/scene/scene_object.h"
#include "minigames/repair/repair_reset_ab.h"

namespace Game::Logic::Screwdriver {

void RepairHole::OnStart() {
  auto* const look = isLock && lockObj ? lockObj->Get<RepairResetAB>() : nullptr;
  if (look) look->Load();
}

void RepairHole::UnLock() {
  if (!lockObj) return;
  const engine::Transform& lock = lockObj->transform();
  // Goes from the last child to the first, so that the remaining indices hold even if a child
  // leaves the list at once. The object lockObj itself stays.
  for (std::size_t i = lock.childCount(); i-- > 0;) lock.child(i).object().Destroy();
}

void RepairHole::AddCollisionObj(engine::SceneObject* thing) {
  // Null and repeats are left out, so one RemoveCollisionObj undoes any number of adds.
  if (thing && std::ranges::find(collisionObjs, thing, &engine::Ptr<engine::SceneObject>::get) == collisionObjs.end()) {
    collisionObjs.emplace_back(thing);
  }
}
void RepairHole::RemoveCollisionObj(engine::SceneObject* thing) {
  std::erase_if(collisionObjs, [=](const auto& other) { return other.get() == thing; });
}

}  // namespace Game::Logic::Screwdriver
