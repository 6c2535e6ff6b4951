#pragma once

#include <concepts>
#include <memory>
#include <type_traits>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/scene/component.h"

struct lua_State;

namespace script {

/// A host class as scripts meet it. Its address names the class's metatable in the interpreter's registry.
struct HostType {
  const std::type_info* id;
  void* (*cast)(engine::Object* object);        // to this class, null when it is of another; none for values
  const engine::ComponentType& (*component)();  // none for what is no component, or cannot be made
};

template <class T>
void* CastTo(engine::Object* object) {
  return dynamic_cast<T*>(object);
}
template <class T>
constexpr HostType MakeHostType() {
  HostType type{&typeid(T), nullptr, nullptr};
  if constexpr (std::derived_from<T, engine::Object>) type.cast = CastTo<T>;
  if constexpr (std::derived_from<T, engine::Component> && std::default_initializable<T>) {
    type.component = engine::ComponentType::Of<T>;
  }
  return type;
}
template <class T>
inline constinit const HostType kHostType = MakeHostType<T>();

/// What lies in a script's userdata. The handle of an object knows when the object is gone, and there is one handle for
/// each object. A value lies behind its handle.
struct Handle {
  const HostType* type;
  void* exact;  // the object or value as its own class
};
struct ObjectHandle : Handle {
  engine::Ptr<engine::Object> object;
  std::shared_ptr<engine::Object> owned;  // for one that scripts have a share in
};

/// The classes that an interpreter's scripts can see.
class HostClasses {
 public:
  /// Bases come before what derives from them.
  void Add(const HostType& type);
  /// The nearest visible class of the object; null when there is none.
  const HostType* Of(engine::Object& object);

 private:
  std::vector<const HostType*> known_;
  std::unordered_map<std::type_index, const HostType*> found_;
};

/// Prepares a new interpreter.
void InstallHandles(lua_State* lua);
/// Pops the metatable on top, which becomes that of the new userdata below it. Its __gc runs in any case, also when a
/// script's finalizer made the userdata while the interpreter closes.
void SetMetatable(lua_State* lua);
/// Push a new metatable for the handles of a class.
void PushMetatable(lua_State* lua, const char* name, int (*collect)(lua_State*));
void PushObjectMetatable(lua_State* lua, const char* name);
/// Forgets the handles of destroyed objects that scripts still hold.
void DropMissingHandles(lua_State* lua);

/// Nil for a null object.
void PushObject(lua_State* lua, engine::Object* object);
/// Scripts own it, too: it stays at least until they drop its handle.
void PushOwned(lua_State* lua, std::shared_ptr<engine::Object> object);
/// A share in an object that scripts own; null for all others.
std::shared_ptr<engine::Object> OwnedAt(lua_State* lua, int index);

/// The handle at `index`, or null when there is something else.
Handle* HandleAt(lua_State* lua, int index);
/// Null for everything but the handle of an object that lives.
engine::Object* ObjectAt(lua_State* lua, int index);
/// Whether it is the handle of an object that does not live any more.
bool IsDestroyed(lua_State* lua, int index);

}  // namespace script
