#pragma once

#include <bit>
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string_view>
#include <utility>

#include "core/enum_names.h"
#include "core/field_table.h"
#include "script/host/operation.h"

/// How host classes become visible to scripts. A subsystem lists what it offers in its exposed.cpp:
///
///   script::Class<MapManager>(lua, "MapManager")
///       .Singleton()
///       .Methods<&MapManager::LoadSceneById, &MapManager::Leave>()        // under their own names
///       .Fields<&MapManager::sceneId, &MapManager::isLoading>()           // that scripts may change, too
///       .FixedFields<&MapManager::folder>()
///       .Properties<&MapManager::CurrentMap>()                            // read by an operation
///       .Property<&MapManager::speed, &MapManager::SetSpeed>("speed")     // and set by another
///       .Method<&MapManager::Show, &MapManager::ShowNamed>("Show");       // the first that takes the arguments
///
/// Scripts find the class as a table under its dotted name, which holds its operations; they make objects by calling
/// it. Classes that derive from engine::Object, and interfaces, are handled by reference; an object that a script made
/// lives until scripts drop it, so a host that keeps it takes a shared_ptr. All other classes are values that are
/// copied; for a record a table with its fields will do. Lists and records in members are the members themselves.
/// Parameters such as `int&` are not passed by scripts but returned behind the result. Every type that a member uses
/// must be visible itself: the interpreter does not start otherwise, and tells which are not.
namespace script {

/// How scripts read and set fields of one type. On the stack are the object, or the class, and the field's name; then
/// the new value.
struct FieldAccess {
  int (*get)(lua_State* lua, void* field);
  int (*set)(lua_State* lua, void* field);  // null for one that cannot be set
  const HostType* needs;

  template <class M, bool replaceable = true, int owner = 1>
  static constexpr FieldAccess For();
};
/// `owner` is where the object stands on the stack, 0 for a static field.
template <class M, bool replaceable, int owner>
inline constexpr FieldAccess kFieldAccess = FieldAccess::For<M, replaceable, owner>();

/// A class of objects that a script names: by its table, or by its dotted name.
template <>
struct Convert<const HostType*> {
  static const HostType* Read(lua_State* lua, int index);
  static bool Fits(lua_State* lua, int index) { return lua_istable(lua, index) || lua_isstring(lua, index); }
};

/// What describing a class needs to know of it at run time.
class ClassDescription {
 public:
  ClassDescription(const ClassDescription&) = delete;
  ClassDescription& operator=(const ClassDescription&) = delete;
  ~ClassDescription();

 protected:
  /// `destroy` ends a value whose userdata is collected.
  ClassDescription(lua_State* lua, const char* name, const HostType& type, std::initializer_list<const HostType*> bases,
                   lua_CFunction destroy);

  /// One `ofClass` takes no object; scripts may still call it on one.
  void AddFunction(std::string_view name, lua_CFunction function, bool ofClass);
  /// `object` finds the object that the field lies in, at `place`; without it, that is the address of a static field.
  void AddField(std::string_view name, const FieldAccess& access, void* (*object)(lua_State* lua), std::intptr_t place);
  /// Read by one operation, and set by another if there is one.
  void AddProperty(std::string_view name, lua_CFunction get, lua_CFunction set, bool ofClass);
  /// Notes it for the check that scripts know the types of all members.
  void Use(const HostType* type, std::string_view member);
  void AddOperator(const char* name, lua_CFunction function);
  void AddConstructor(lua_CFunction construct);
  /// ... unless the class has another one.
  void AddDefaultConstructor(lua_CFunction construct);

 private:
  lua_State* lua_;
  const char* name_;
  const HostType& type_;
  int table_;  // where its parts begin on the stack
};

/// Warns when a changed copy of a member is dropped without having been used: the change was meant for the member.
void WarnOfLostChange(const Handle& handle);

/// Sets a number in the table under a dotted name.
void AddConstant(lua_State* lua, const char* table, const char* name, std::int64_t value);

/// A function in the table under a dotted name.
void AddFunction(lua_State* lua, const char* table, const char* name, lua_CFunction function);

/// Shows scripts the values of an enumeration in the table under a dotted name: by their names, and these by the
/// values.
void AddEnumeration(lua_State* lua, const char* name, const HostType& type,
                    std::span<const std::pair<std::string_view, int>> values);
/// Enumeration<Mode>(lua, "Mode"): scripts write Mode.On, and Mode[1] is "On". For large values see core::EnumNames.
template <class E, int first = -1, int count = 128, int step = 1>
void Enumeration(lua_State* lua, const char* name) {
  AddEnumeration(lua, name, kHostType<E>, core::EnumNames<E, first, count, step>());
}

template <class M, bool replaceable, int owner>
constexpr FieldAccess FieldAccess::For() {
  FieldAccess access{[](lua_State* lua, void* field) { return PushMember(lua, *static_cast<M*>(field), owner), 1; },
                     nullptr, Needs<std::remove_const_t<M>>()};
  if constexpr (replaceable && std::is_copy_assignable_v<M>) {
    access.set = [](lua_State* lua, void* field) {
      *static_cast<M*>(field) = ReadArgument<M>(lua, 3);
      return 0;
    };
  }
  return access;
}

/// Pushes a table with the operations Add and Remove of an event; see Class::Event.
template <class E, int owner>
int GetEvent(lua_State* lua, void* field) {
  using Handler = typename E::Handler;
  E& event = *static_cast<E*>(field);
  const engine::Ptr<engine::Object> holder = owner ? ObjectAt(lua, owner) : nullptr;
  const auto push = [&](const char* name, auto change) {
    PushHostFunction(lua, [&event, holder, change](lua_State* l) {
      if (!owner || holder) change(l, event, ReadArgument<Handler>(l, 2));
      return 0;
    });
    lua_setfield(lua, -2, name);
  };
  lua_createtable(lua, 0, 2);
  push("Add", [holder](lua_State* l, E& of, Handler handler) {
    if (holder) {
      PushObject(l, holder.get());
      Convert<Handler>::LiveWith(l, -1, handler);
      lua_pop(l, 1);
    }
    of.Add(std::move(handler));
  });
  push("Remove", [](lua_State*, E& of, const Handler& handler) { of.Remove(handler); });
  return 1;
}
template <class E, int owner>
inline constexpr FieldAccess kEventAccess{GetEvent<E, owner>, nullptr, nullptr};

/// Describes a class; a second description, perhaps of another subsystem, adds to the first, also for the classes that
/// derive from it.
template <class T, class... Bases>
class Class : public ClassDescription {
  static_assert((std::derived_from<T, Bases> && ...));
  static_assert(ByReference<T> || sizeof...(Bases) == 0, "a value has no members of a base for scripts");

 public:
  /// The bases must have been described before.
  Class(lua_State* lua, const char* name) : ClassDescription(lua, name, kHostType<T>, {&kHostType<Bases>...}, Destroy) {
    if constexpr (!ByReference<T> && std::equality_comparable<T>) {
      AddOperator("__eq", [](lua_State* l) {
        const T* a = Convert<T>::Find(l, 1, false);
        const T* b = Convert<T>::Find(l, 2, false);  // perhaps something else altogether
        lua_pushboolean(l, a && b && *a == *b);
        return 1;
      });
    }
    if constexpr (!ByReference<T> && std::totally_ordered<T>) {
      Operator<[](const T& a, const T& b) { return a < b; }>("__lt");
      Operator<[](const T& a, const T& b) { return a <= b; }>("__le");
    }
  }

  /// A method or a static operation.
  template <auto... forms>
  Class& Method(std::string_view name) {
    using detail::Form, detail::kIsOfClass;
    AddFunction(name, Thunk<T, forms...>,
                ByReference<T> && (kIsOfClass<T, std::remove_const_t<decltype(Form<forms>::kFunction)>> && ...));
    (UseAll(Operation<T, forms>::kUses, name), ...);
    return *this;
  }
  template <auto... methods>
  Class& Methods() {
    return (Method<methods>(engine::MemberName<methods>()), ...);
  }
  /// A data member or a static one.
  template <auto member>
  Class& Field(std::string_view name) {
    return AddField<true>(name, member);
  }
  template <auto first, auto... rest>
  Class& Fields() {
    AddField<true>(engine::MemberName<first>(), first);
    (AddField<true>(engine::MemberName<rest>(), rest), ...);
    return *this;
  }
  /// Adds members that scripts cannot replace; the elements of a list can be changed.
  template <auto... members>
  Class& FixedFields() {
    return (AddField<false>(engine::MemberName<members>(), members), ...);
  }
  /// Every field that the record lists. Scripts can make such records.
  Class& Fields() {
    static T sample{};
    for (const auto& field : core::FieldTable<FieldAccess>::Of(sample)) {
      ClassDescription::AddField(field.name, *field.use, Object, field.offset);
    }
    if constexpr (!ByReference<T>) {
      AddDefaultConstructor(Thunk<T, [] { return T{}; }>);
      AddOperator("__tostring", [](lua_State* l) {
        return Guarded(l, [l] {
          Push(l, core::Value(core::ToMap(*Convert<T>::Find(l, 1, true))).ToString());
          return 1;
        });
      });
    }
    return *this;
  }
  /// Read by an operation, under its own name.
  template <auto... getters>
  Class& Properties() {
    return (Property<getters>(engine::MemberName<getters>()), ...);
  }
  /// Read by one operation and set by another; of the class when `get` takes no object.
  template <auto get, auto set = nullptr>
  Class& Property(std::string_view name) {
    UseAll(Operation<T, get>::kUses, name);
    lua_CFunction setter = nullptr;
    if constexpr (!std::is_null_pointer_v<decltype(set)>) setter = Operation<T, set>::Run;
    AddProperty(name, Operation<T, get>::Run, setter, Operation<T, get>::kParameters == 0);
    return *this;
  }
  /// Scripts write `object.OnClose:Add(handler)` and `object.OnClose:Remove(handler)`.
  template <auto member>
  Class& Event(std::string_view name) {
    return AddEvent(name, member);
  }

  /// Scripts make one with the constructor that takes P...
  template <class... P>
  Class& Constructor() {
    return Maker<[](P... arguments) { return Make(std::forward<P>(arguments)...); }>();
  }
  /// ... or with the first function that takes the arguments.
  template <auto... forms>
  Class& Maker() {
    AddConstructor(Thunk<T, forms...>);
    return *this;
  }
  /// Adds an operator of values, such as "__add".
  template <auto... forms>
  Class& Operator(const char* name) {
    AddOperator(name, Thunk<T, forms...>);
    return *this;
  }
  /// GetInstance, CreateInstance, HasInstance and DestroyInstance, and the property `instance`.
  Class& Singleton() {
    Method<&T::GetInstance>("GetInstance");
    Method<&T::CreateInstance>("CreateInstance");
    Method<&T::HasInstance>("HasInstance");
    Method<&T::DestroyInstance>("DestroyInstance");
    return Property<&T::GetInstance>("instance");
  }

 private:
  void UseAll(std::span<const HostType* const> types, std::string_view member) {
    for (const HostType* type : types) Use(type, member);
  }

  /// Returns where the member lies in a T: that is what a pointer to it holds.
  template <class C, class M>
  static std::intptr_t PlaceOf(M C::*member) {
    return std::bit_cast<std::intptr_t>(static_cast<M T::*>(member));
  }

  static void* Object(lua_State* lua) { return &ReadArgument<T&>(lua, 1); }
  template <bool replaceable, class C, class M>
  Class& AddField(std::string_view name, M C::*member) {
    ClassDescription::AddField(name, kFieldAccess<M, replaceable, 1>, Object, PlaceOf(member));
    return *this;
  }
  template <bool replaceable, class M>
  Class& AddField(std::string_view name, M* member) {
    ClassDescription::AddField(name, kFieldAccess<M, replaceable, 0>, nullptr, reinterpret_cast<std::intptr_t>(member));
    return *this;
  }
  template <class C, class E>
  Class& AddEvent(std::string_view name, E C::*event) {
    ClassDescription::AddField(name, kEventAccess<E, 1>, Object, PlaceOf(event));
    return *this;
  }
  template <class E>
  Class& AddEvent(std::string_view name, E* event) {
    ClassDescription::AddField(name, kEventAccess<E, 0>, nullptr, reinterpret_cast<std::intptr_t>(event));
    return *this;
  }

  template <class... P>
  static auto Make(P&&... arguments) {
    if constexpr (ByReference<T>) {
      return std::make_shared<T>(std::forward<P>(arguments)...);
    } else {
      return T{std::forward<P>(arguments)...};
    }
  }
  static int Destroy([[maybe_unused]] lua_State* lua) {
    if constexpr (!ByReference<T>) DestroyValue(lua);
    return 0;
  }
  static int DestroyValue(lua_State* lua) {
    auto* handle = static_cast<ValueHandle<T>*>(lua_touserdata(lua, 1));
    // A script's own finalizer may still come with it.
    if (std::exchange(handle->type, &kHostType<void>) != &kHostType<T>) return 0;
    if (handle->changed) WarnOfLostChange(*handle);
    if (handle->exact) {
      handle->value.~T();
    } else {
      static_cast<PlacedHandle*>(static_cast<Handle*>(handle))->place.~Place();
    }
    return 0;
  }
};

}  // namespace script
