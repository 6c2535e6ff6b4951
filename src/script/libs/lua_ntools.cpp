/*
 * Lets scripts copy template objects below a parent and get the script table of the copy. The
 * variants differ in where the copy stands, how it is turned and whether it keeps the template's
 * size; AddChild does the cloning for them all, and PushScript pushes the result. GetLuaBehaviour
 * and ToString are separate helpers that create nothing.
 */
#include "common/log/game_debug_log.h"
#include "engine/scene/scene.h"
#include "script/behaviour/lua_behaviour.h"
#include "script/libs/libraries.h"

namespace script {
namespace {

using engine::Quaternion, engine::SceneObject, engine::Vector3;
using Game::Common::GameDebugLog;

/// An active copy below the parent, in its layer, at its origin.
SceneObject& AddChild(SceneObject& parent, const SceneObject& prefab) {
  SceneObject& copy = engine::Scene::Clone(prefab, &parent);
  copy.transform().localPosition = {};
  copy.transform().localRotation = {};
  copy.transform().localScale = engine::kOne;
  copy.SetLayerOfAll(parent.layer);
  // Comes last, so the copy is already placed and in its layer when it becomes active.
  copy.SetActive(true);
  return copy;
}

/// The same at a place in the world, in the template's size and turned as it is or as the parent is.
SceneObject& AddChildAt(SceneObject& parent, const SceneObject& prefab, Vector3 position, bool turnedAsParent) {
  // AddChild has set the scale to one and the local rotation to none, so the template's size is
  // put back here, and its rotation in the world only when the copy should not turn with the
  // parent.
  SceneObject& copy = AddChild(parent, prefab);
  copy.transform().localScale = prefab.transform().localScale;
  copy.transform().SetPosition(position);
  if (!turnedAsParent) copy.transform().SetRotation(prefab.transform().rotation());
  return copy;
}

SceneObject& ObjectAt(lua_State* lua, int index) {
  return Convert<SceneObject*>::Find(lua, index);
}

// The copy stands where the parent stands and turns with it, but has the template's size.
int AddChildToTools(lua_State* lua) {
  SceneObject &parent = ObjectAt(lua, 1), &prefab = ObjectAt(lua, 2);
  return PushScript(lua, AddChildAt(parent, prefab, parent.transform().position(), true), prefab.name);
}

// Unlike its neighbours it reads pointers, so a missing object ends in a log line and no results.
int AddChildWithParent(lua_State* lua) {
  SceneObject *parent = Convert<SceneObject*>::Read(lua, 1), *prefab = Convert<SceneObject*>::Read(lua, 2);
  if (!parent || !prefab) {
    GameDebugLog::LogError("There is No prefab or parent");
    return 0;
  }
  SceneObject& child = AddChild(*parent, *prefab);
  const std::string path = TextAt(lua, 3);
  // A path in argument 3 goes to the copy's behaviour before PushScript pushes the table. An empty
  // path leaves the behaviour as it was cloned.
  if (LuaBehaviour* behaviour = child.Get<LuaBehaviour>(); behaviour && !path.empty())
    behaviour->DelayInitLua(path, "");
  return PushScript(lua, child, prefab->name);
}

// The position is argument 2 and the template argument 3. It is a place in the world.
int AddChildWithPosition(lua_State* lua) {
  SceneObject &parent = ObjectAt(lua, 1), &prefab = ObjectAt(lua, 3);
  return PushScript(lua, AddChildAt(parent, prefab, ReadArgument<Vector3>(lua, 2), false), prefab.name);
}

// Here the position counts from the parent, and the copy keeps AddChild's scale of one instead of
// the template's.
int AddChildWithLocalPosition(lua_State* lua) {
  SceneObject &parent = ObjectAt(lua, 1), &prefab = ObjectAt(lua, 3);
  SceneObject& child = AddChild(parent, prefab);
  child.transform().localPosition = ReadArgument<Vector3>(lua, 2);
  return PushScript(lua, child, prefab.name);
}

// Takes the template's position in the world as one in the parent's space, so the copy has the
// same offset from the new parent.
int AddChildNotLose(lua_State* lua) {
  SceneObject &parent = ObjectAt(lua, 1), &prefab = ObjectAt(lua, 2);
  const Vector3 place = parent.transform().ToWorld(prefab.transform().position());
  return PushScript(lua, AddChildAt(parent, prefab, place, false), prefab.name);
}

// Without an object the result is one nil; an object without a behaviour gives no results at all
// and a log line.
int GetLuaBehaviour(lua_State* lua) {
  SceneObject* const object = Convert<SceneObject*>::Read(lua, 1);
  if (!object) return lua_pushnil(lua), 1;
  const LuaBehaviour* const behaviour = object->Get<LuaBehaviour>();
  if (!behaviour) {
    GameDebugLog::Log("There is no LuaBehaviour on userGameObject: " + object->name);
    return 0;
  }
  behaviour->Push(lua);
  return 1;
}

// Only strings and numbers give a text; anything else, a missing argument included, gives nil.
int ToString(lua_State* lua) {
  const int type = lua_type(lua, 1);
  if (type == LUA_TSTRING || type == LUA_TNUMBER) {
    Push(lua, TextAt(lua, 1));
  } else {
    lua_pushnil(lua);
  }
  return 1;
}

}  // namespace

int PushScript(lua_State* lua, const SceneObject& made, const std::string& original) {
  LuaBehaviour* const behaviour = made.Get<LuaBehaviour>();
  if (!behaviour) {
    GameDebugLog::Log("There is No LuaBehaviour on new GameObj." + original);
    return 0;
  }
  if (!behaviour->scriptShortPath.empty()) behaviour->DelayInitLua();  // below a hidden parent it is not bound yet
  behaviour->Push(lua);
  return 1;
}

void AddLuaNTools(lua_State* lua) {
  Library(lua, "LuaNTools")
      .Plain<AddChildToTools>("AddChild")
      .Plain<AddChildWithParent>("AddChildWithParent")
      .Plain<AddChildWithPosition>("AddChildWithPosition")
      .Plain<AddChildWithLocalPosition>("AddChildWithLocalPosition")
      .Plain<AddChildNotLose>("AddChildNotLose")
      .Plain<GetLuaBehaviour>("GetLuaBehaviour")
      .Plain<ToString>("ToString");
}

}  // namespace script
