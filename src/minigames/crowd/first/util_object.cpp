/*
 * Carries out the placing and steering that scripts ask for. Helpers for scene objects write
 * directly to the transform. Those that set a runner going follow one order: choose the behaviour
 * tree, switch the state, then give the movement to the state that is now current. Offsets from
 * another object are added along the world's axes, whichever way that object is turned.
 */
#include "minigames/crowd/first/util_object.h"

#include <cmath>
#include <numbers>

#include "engine/scene/scene_object.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state_manager.h"
#include "fight/ai/behaviour_tree_manager.h"
#include "minigames/crowd/count_master_battle_core.h"
#include "minigames/crowd/first/cm_trap_or_door.h"
#include "minigames/crowd/first/count_master_handler.h"

namespace Game::Logic::CountMaster {

using CountMasterNew::SetTree;
using engine::Vector3;
using Entity::EntityManager;
using ID = Entity::FSM::CharacterStateID;

namespace {

constexpr float kTurnSeconds = 0.2f;
// Shared by the four helpers that select this tree, so that they cannot drift apart.
constexpr const char* kRun = "RunNextStage";

// The move goes to whichever state is current, so a caller that wants a run has to switch the
// state first. Without a current state nothing happens.
void MoveByDir(Entity::CharacterEntity& entity, Vector3 target, Vector3 direction) {
  if (auto* const state = entity.characterStateManager().GetCurrentState()) state->MoveByDir(target, direction);
}

}  // namespace

std::vector<float> UtilObject::ConvertRotationToList(float rotation) {
  // Turns degrees into radians: 90 becomes about 1.571, so the result is about {0, 1}.
  const double angle = rotation * std::numbers::pi / 180;
  return {static_cast<float>(std::cos(angle)), static_cast<float>(std::sin(angle))};
}

// --- Things --------------------------------------------------------------------------------------------------------

void UtilObject::SetGameObjectPostionByPos(Transform* thing, float x, float y, float z) {
  if (thing) thing->SetPosition({x, y, z});
}
void UtilObject::SetGameObjectLocalPostionByPos(Transform* thing, float x, float y, float z) {
  // Written in the parent's space, so the thing keeps this offset when its parent moves.
  if (thing) thing->localPosition = {x, y, z};
}
void UtilObject::SetGameObjectPostion(Transform* thing, Transform* target) {
  if (thing && target) thing->SetPosition(target->position());
}
void UtilObject::SetGameObjectScale(Transform* thing, float x, float y, float z) {
  if (thing) thing->localScale = {x, y, z};
}
void UtilObject::SetGameObjectEulerAngles(Transform* thing, float x, float y, float z) {
  if (thing) thing->SetEulerAngles({x, y, z});
}
std::vector<float> UtilObject::ChangeGameObjectPostion(SceneObject* thing, float x, float y, float z) {
  // Without a thing the input comes back unchanged, so scripts get three numbers in either case.
  const Vector3 place = thing ? thing->transform().ToWorld({x, y, z}) : Vector3{x, y, z};
  return {place.x, place.y, place.z};
}
CMTrapOrDoor* UtilObject::GetGameObjectCMTrapOrDoorInChildern(SceneObject* thing) {
  return thing ? thing->GetBelow<CMTrapOrDoor>(true) : nullptr;
}
void UtilObject::CreateObject(const std::string& path, engine::Delegate<SceneObject*> callback) {
  CountMasterHandler::CreateObject(path, std::move(callback));
}

// --- Places of runners ---------------------------------------------------------------------------------------------

void UtilObject::SetEntityPostionByObject(CharacterEntity* entity, Transform* thing, float x, float z) {
  // Only x and z are shifted and the height is the thing's own: a thing at (1, 2, 3) with x 4 and
  // z 5 puts the runner at (5, 2, 8).
  if (entity && thing) entity->SetPosition(thing->position() + Vector3{x, 0, z});
}
void UtilObject::SetEntityPostionAndDirt(CharacterEntity* entity, float x, float y, float z, float dirx, float diry,
                                         float dirz) {
  SetEntityPostion(entity, x, y, z);
  SetEntityDirt(entity, dirx, diry, dirz);
}
void UtilObject::SetEntityDirt(CharacterEntity* entity, float dirx, float diry, float dirz) {
  if (entity) entity->SetDirection({dirx, diry, dirz}, kTurnSeconds, false);
}
void UtilObject::SetEntityPostion(CharacterEntity* entity, float x, float y, float z) {
  if (entity) entity->SetPosition({x, y, z});
}
void UtilObject::SetEntityPostionByEntityId(CharacterEntity* entity, int otherId, float x, float z) {
  // The id may match no entity, and then the runner stays where it is.
  const auto* const other = EntityManager::GetInstance().GetEntity(otherId);
  if (entity && other) entity->SetPosition(other->position + Vector3{x, 0, z});
}

// --- Ways of runners -----------------------------------------------------------------------------------------------

void UtilObject::SetEntityRunStatusById(int entityId, Transform* target, float offsetx, float offsety, float offsetz,
                                        float dirx, float diry, float dirz) {
  auto* const entity = EntityManager::GetInstance().GetEntity<CharacterEntity>(entityId);
  // Only this way in by id skips the dead. SetEntityRunStatus does not look at that, so callers
  // holding a pointer must check it themselves.
  if (!entity || entity->IsDead()) return;
  SetEntityRunStatus(entity, target, offsetx, offsety, offsetz, dirx, diry, dirz);
}
void UtilObject::SetEntityRunStatus(CharacterEntity* entity, Transform* target, float offsetx, float offsety,
                                    float offsetz, float dirx, float diry, float dirz) {
  // Checked before anything changes; otherwise a missing target would leave the runner in the run
  // state with nowhere to go.
  if (!entity || !target) return;
  SetTree(*entity, kRun);
  entity->characterStateManager().SetCurrentID(ID::RUN, true);
  // The target is read once, as a point, so the runner is not told if the transform moves later.
  // Call again to follow it.
  MoveByDir(*entity, target->position() + Vector3{offsetx, offsety, offsetz}, {dirx, diry, dirz});
}
void UtilObject::SetEntityAutoMoveStatus(CharacterEntity* entity, float x, float y, float z) {
  if (!entity) return;
  SetTree(*entity, kRun);
  entity->characterStateManager().SetCurrentID(ID::RUN, true);
  // Fetched after the switch to RUN, so that the new state and not the former one gets the order.
  if (auto* const state = entity->characterStateManager().GetCurrentState()) {
    state->AutoMove({x, y, z}, false, false, -1, true);
  }
}
void UtilObject::SetEntityPostionAndRunToTarget(CharacterEntity* entity, bool isRun, float posx, float posy, float posz,
                                                float targetx, float targety, float targetz, float dirx, float diry,
                                                float dirz) {
  if (!entity) return;
  SetTree(*entity, kRun);
  entity->SetPosition({posx, posy, posz});
  // Without isRun the runner is put at its place and stands there; the target and direction go
  // unused.
  entity->characterStateManager().SetCurrentID(isRun ? ID::RUN : ID::SIMPLE_STAND, true);
  if (isRun) MoveByDir(*entity, {targetx, targety, targetz}, {dirx, diry, dirz});
}
void UtilObject::SetEntityMoveDir(CharacterEntity* entity, Transform* thing, float x, float z, float dirx, float diry) {
  // Changes neither tree nor state, so it suits a runner that is already under way.
  if (entity && thing) MoveByDir(*entity, thing->position() + Vector3{x, 0, z}, {dirx, diry, 0});
}

void UtilObject::SetEntitybtsetcurrentRun(CharacterEntity* entity) {
  if (entity) SetTree(*entity, kRun);
}
void UtilObject::SetEntitybtsetcurrentBattle(CharacterEntity* entity) {
  if (entity) SetTree(*entity, "Battle");
}
void UtilObject::SetEntityCurrentID(CharacterEntity* entity, int state, bool force) {
  // Scripts pass a plain number, so it is checked before the cast: 0 up to one below ID::NUM is
  // accepted, while -1 or NUM itself is ignored.
  const bool exists = state >= 0 && state < static_cast<int>(ID::NUM);
  if (entity && exists) entity->characterStateManager().SetCurrentID(static_cast<ID>(state), force);
}
void UtilObject::SetUpdateFlag(bool flag) {
  TreeAI::BehaviourTreeManager::GetInstance().SetUpdateFlag(flag);
}

}  // namespace Game::Logic::CountMaster
