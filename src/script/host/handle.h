#pragma once

#include <concepts>
#include <memory>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "core/record_value.h"

struct lua_State;

namespace engine {
class Component;
struct ComponentType;
template <class T>
const ComponentType& TypeOf();
}  // namespace engine

namespace script {

/// Handled by reference: host objects, and interfaces that they implement. All other classes are values.
template <class T>
concept ByReference = std::derived_from<T, engine::Object> || std::is_abstract_v<T>;

/// A host class, or an enumeration, as scripts meet it. Its address names the class's metatable in the interpreter's
/// registry.
struct HostType {
  const std::type_info* id;
  void* (*cast)(engine::Object* object);                   // to this class, null when it is of another; none for values
  const engine::ComponentType& (*component)();             // none for what is no component, or cannot be made
  std::shared_ptr<core::Boxed> (*box)(const void* value);  // a copy of a value; none for what cannot be copied
  void (*push)(lua_State* lua, const void* value);         // a copy of a value, for scripts
};

template <class T>
void* CastTo(engine::Object* object) {
  return dynamic_cast<T*>(object);
}
template <class T>
std::shared_ptr<core::Boxed> BoxCopy(const void* value) {
  return std::make_shared<core::Box<T>>(*static_cast<const T*>(value));
}
template <class T>
void PushCopy(lua_State* lua, const void* value);  // in convert.h
template <class T>
constexpr HostType MakeHostType() {
  HostType type{&typeid(T), nullptr, nullptr, nullptr, nullptr};
  if constexpr (ByReference<T>) {
    type.cast = CastTo<T>;
  } else if constexpr (std::copy_constructible<T> && !std::is_enum_v<T>) {
    type.box = BoxCopy<T>;
    type.push = PushCopy<T>;
  }
  if constexpr (std::derived_from<T, engine::Component> && std::default_initializable<T>) {
    type.component = engine::TypeOf<T>;
  }
  return type;
}
template <class T>
inline constinit const HostType kHostType = MakeHostType<T>();

/// What lies in a script's userdata. The handle of an object knows when the object is gone, and there is one handle for
/// each object. A value lies behind its handle.
struct Handle {
  const HostType* type;
  void* exact;           // the object or value as its own class; null for a value that lies elsewhere, see ValuePlace
  const char* origin{};  // the member that a value was copied from
  bool changed{};        // such a copy was written to, and not read since
};
struct ObjectHandle : Handle {
  engine::Ptr<engine::Object> object;
  std::shared_ptr<engine::Object> owned;  // for one that scripts have a share in
};

/// The classes that an interpreter's scripts can see.
class HostClasses {
 public:
  struct Class {
    const HostType* type;
    std::vector<const HostType*> bases;
  };

  /// Bases come before what derives from them.
  void Add(const HostType& type, std::vector<const HostType*> bases);
  /// Returns them in the order in which they were added.
  const std::vector<Class>& all() const { return known_; }
  bool Knows(const HostType* type) const;
  /// The nearest visible class of the object; null when there is none.
  const HostType* Of(engine::Object& object);
  /// The class of values with that identity; null when scripts cannot see it.
  const HostType* OfValue(const std::type_info& id) const;

  /// Notes that scripts find the values of an enumeration by their names.
  void Name(const HostType& enumeration) { named_.push_back(&enumeration); }
  /// Notes that a member shown to scripts takes or gives values of the class.
  void Use(const HostType* type, const char* owner, std::string_view member) { used_.push_back({type, owner, member}); }
  /// Throws std::logic_error with a list of the members whose types scripts cannot see.
  void CheckUses();

 private:
  struct Used {
    const HostType* type;
    const char* owner;
    std::string_view member;
  };

  std::vector<Class> known_;
  std::vector<const HostType*> named_;                          // enumerations
  std::unordered_map<std::type_index, const HostType*> found_;  // by the dynamic type of objects
  std::vector<Used> used_;
};

/// Prepares a new interpreter.
void InstallHandles(lua_State* lua);
/// Pops the metatable on top, which becomes that of the new userdata below it. Its __gc runs in any case, also when a
/// script's finalizer made the userdata while the interpreter closes.
void SetMetatable(lua_State* lua);
/// Push a new metatable for the handles of a class.
void PushMetatable(lua_State* lua, const char* name, int (*collect)(lua_State*));
void PushObjectMetatable(lua_State* lua, const char* name);
/// Forgets the handles of destroyed objects that scripts still hold, and those that were only held for the host.
void DropMissingHandles(lua_State* lua);

/// Nil for a null object.
void PushObject(lua_State* lua, engine::Object* object);
/// Scripts own it, too: it stays at least until they drop its handle.
void PushOwned(lua_State* lua, std::shared_ptr<engine::Object> object);
/// Pushes the table of what lives as long as the handle at `index`.
void PushOwnersList(lua_State* lua, int index);
/// A share in an object that scripts own; null for all others.
std::shared_ptr<engine::Object> OwnedAt(lua_State* lua, int index);

/// The handle at `index`, or null when there is something else.
Handle* HandleAt(lua_State* lua, int index);
/// Null for everything but the handle of an object that lives.
engine::Object* ObjectAt(lua_State* lua, int index);
/// Whether it is the handle of an object that does not live any more.
bool IsDestroyed(lua_State* lua, int index);

}  // namespace script
