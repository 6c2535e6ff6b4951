/*
 * Declares static helpers only, so scripts need no instance and nothing is remembered between
 * calls. Places and directions arrive as separate floats and leave as lists of floats, which
 * spares scripts a vector type. One group works on scene objects, another on entities, given by
 * pointer or by id.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/delegate.h"
#include "engine/math.h"

namespace engine {
// Declared but not included, which is enough for pointers; a source that uses the members must
// include the real headers.
class SceneObject;
class Transform;
}  // namespace engine
namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::CountMaster {

class CMTrapOrDoor;

/// Places, turns and leads things and runners for scripts that run the game themselves. Nothing happens without the
/// thing.
class UtilObject {
 public:
  using Transform = engine::Transform;
  using SceneObject = engine::SceneObject;
  using CharacterEntity = Entity::CharacterEntity;

  /// Returns the cosine and sine of an angle in degrees.
  static std::vector<float> ConvertRotationToList(float rotation);

  static void SetGameObjectPostionByPos(Transform* thing, float x, float y, float z);
  // Relative to the parent, whereas SetGameObjectPostionByPos sets the place in the world.
  static void SetGameObjectLocalPostionByPos(Transform* thing, float x, float y, float z);
  // Takes over the target's world position only; rotation and scale stay as they were.
  static void SetGameObjectPostion(Transform* thing, Transform* target);
  static void SetGameObjectScale(Transform* thing, float x, float y, float z);
  static void SetGameObjectEulerAngles(Transform* thing, float x, float y, float z);
  /// Turns a place in the thing's space into one in the world.
  static std::vector<float> ChangeGameObjectPostion(SceneObject* thing, float x, float y, float z);
  // Null if there is no thing, so check the result before use.
  static CMTrapOrDoor* GetGameObjectCMTrapOrDoorInChildern(SceneObject* thing);

  // Here x and z are offsets from the thing's world position, whose height is kept.
  static void SetEntityPostionByObject(CharacterEntity* entity, Transform* thing, float x, float z);
  static void SetEntityPostionAndDirt(CharacterEntity* entity, float x, float y, float z, float dirx, float diry,
                                      float dirz);
  static void SetEntityDirt(CharacterEntity* entity, float dirx, float diry, float dirz);
  static void SetEntityPostion(CharacterEntity* entity, float x, float y, float z);
  // Works like SetEntityPostionByObject, but measures from another entity.
  static void SetEntityPostionByEntityId(CharacterEntity* entity, int otherId, float x, float z);

  // Ignores unknown ids and dead entities, then does the same as SetEntityRunStatus.
  static void SetEntityRunStatusById(int entityId, Transform* target, float offsetx, float offsety, float offsetz,
                                     float dirx, float diry, float dirz);
  static void SetEntityRunStatus(CharacterEntity* entity, Transform* target, float offsetx, float offsety,
                                 float offsetz, float dirx, float diry, float dirz);
  static void SetEntityAutoMoveStatus(CharacterEntity* entity, float x, float y, float z);
  // Moves the entity to pos first; target and dir count only if isRun is true.
  static void SetEntityPostionAndRunToTarget(CharacterEntity* entity, bool isRun, float posx, float posy, float posz,
                                             float targetx, float targety, float targetz, float dirx, float diry,
                                             float dirz);
  static void SetEntityMoveDir(CharacterEntity* entity, Transform* thing, float x, float z, float dirx, float diry);
  static void SetEntitybtsetcurrentRun(CharacterEntity* entity);
  static void SetEntitybtsetcurrentBattle(CharacterEntity* entity);
  // A state number outside the range of CharacterStateID is ignored.
  static void SetEntityCurrentID(CharacterEntity* entity, int state, bool force);
  /// Whether those that decide for characters take their steps in each frame.
  static void SetUpdateFlag(bool flag);

  // The object arrives through the callback and not as a return value.
  static void CreateObject(const std::string& path, engine::Delegate<SceneObject*> callback);
};

}  // namespace Game::Logic::CountMaster
