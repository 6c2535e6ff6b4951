#pragma once

#include <array>
#include <concepts>
#include <cstddef>
#include <initializer_list>
#include <utility>

#include "core/fields.h"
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

/// A member that is read and set by name. On the stack are the object, or the class, and the name; then the new value.
struct Member {
  using Access = int (*)(lua_State* lua, std::ptrdiff_t offset);
  Access get;
  Access set = nullptr;  // for one that cannot be set
  std::ptrdiff_t offset = 0;
};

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
  ClassDescription(lua_State* lua, const char* name, const HostType& type, std::vector<const HostType*> bases,
                   lua_CFunction destroy);

  void AddFunction(const char* name, lua_CFunction function);
  void AddMember(const char* name, Member member, bool ofClass);
  /// For the check that scripts know the types of all members.
  void Use(const HostType* type, const char* member);
  void AddOperator(const char* name, lua_CFunction function);
  void AddConstructor(lua_CFunction construct);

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

/// Names the values of an enumeration: Enumeration<Mode>(lua, "Mode", {{"Off", Mode::Off}, {"On", Mode::On}}). Scripts
/// find the name of a value as well: Mode[1] is "On".
template <class E>
void Enumeration(lua_State* lua, const char* name, std::initializer_list<std::pair<const char*, E>> values) {
  for (const auto& [text, value] : values) AddConstant(lua, name, text, static_cast<std::int64_t>(value));
}

/// A member's name as a text that ends with a zero.
template <auto member>
inline constexpr auto kMemberName = [] {
  constexpr std::string_view name = engine::MemberName<member>();
  std::array<char, name.size() + 1> text{};
  std::copy(name.begin(), name.end(), text.begin());
  return text;
}();

/// Describes a class; a second description, perhaps of another subsystem, adds to the first, also for the classes that
/// derive from it.
template <class T, class... Bases>
class Class : public ClassDescription {
  static_assert((std::derived_from<T, Bases> && ...));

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
  Class& Method(const char* name) {
    AddFunction(name, Thunk<T, forms...>);
    (UseAll(Operation<T, forms>::Uses(), name), ...);
    return *this;
  }
  template <auto... methods>
  Class& Methods() {
    return (Method<methods>(kMemberName<methods>.data()), ...);
  }
  /// A data member or a static one.
  template <auto member>
  Class& Field(const char* name) {
    return AddField<member, true>(name);
  }
  template <auto first, auto... rest>
  Class& Fields() {
    Field<first>(kMemberName<first>.data());
    (Field<rest>(kMemberName<rest>.data()), ...);
    return *this;
  }
  /// Those that scripts cannot replace; the elements of a list can be changed.
  template <auto... members>
  Class& FixedFields() {
    return (AddField<members, false>(kMemberName<members>.data()), ...);
  }
  /// Every field that the record lists.
  Class& Fields() {
    static const T sample{};
    core::EachField(sample, [this]<class M>(std::string_view name, const M& field) {
      const std::ptrdiff_t offset = reinterpret_cast<const char*>(&field) - reinterpret_cast<const char*>(&sample);
      AddMember(std::string(name).c_str(),
                {[](lua_State* lua, std::ptrdiff_t at) { return PushMember(lua, Refer<M>(lua, at), 1), 1; },
                 [](lua_State* lua, std::ptrdiff_t at) { return Set(lua, Refer<M>(lua, at)); }, offset},
                false);
      Use(Needs<M>(), name.data());
    });
    if constexpr (!ByReference<T>) {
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
    return (Property<getters>(kMemberName<getters>.data()), ...);
  }
  /// Read by one operation and set by another; of the class when `get` takes no object.
  template <auto get, auto set = nullptr>
  Class& Property(const char* name) {
    UseAll(Operation<T, get>::Uses(), name);
    constexpr bool ofClass = Operation<T, get>::kParameters == 0;
    Member member{[](lua_State* lua, std::ptrdiff_t) { return Operation<T, get>::Run(lua); }};
    if constexpr (!std::is_null_pointer_v<decltype(set)>) {
      member.set = [](lua_State* lua, std::ptrdiff_t) {
        lua_remove(lua, 2);
        if (ofClass) lua_remove(lua, 1);
        return Operation<T, set>::Run(lua);
      };
    }
    AddMember(name, member, ofClass);
    return *this;
  }
  /// Scripts write `object.OnClose:Add(handler)` and `object.OnClose:Remove(handler)`.
  template <auto member>
  Class& Event(const char* name) {
    AddMember(name, {GetEvent<member>}, kOfClass<member>);
    return *this;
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
  /// Such as "__add", for values.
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
  template <auto member>
  static constexpr bool kOfClass = std::is_pointer_v<decltype(member)>;

  template <std::size_t N>
  void UseAll(const std::array<const HostType*, N>& types, const char* member) {
    for (const HostType* type : types) Use(type, member);
  }
  template <auto member, bool replaceable>
  Class& AddField(const char* name) {
    using M = std::remove_reference_t<decltype(Refer<member>(nullptr))>;
    Member field{[](lua_State* lua, std::ptrdiff_t) {
      return PushMember(lua, Refer<member>(lua), kOfClass<member> ? 0 : 1), 1;
    }};
    if constexpr (replaceable && std::is_copy_assignable_v<M>) {
      field.set = [](lua_State* lua, std::ptrdiff_t) { return Set(lua, Refer<member>(lua)); };
    }
    AddMember(name, field, kOfClass<member>);
    Use(Needs<std::remove_const_t<M>>(), name);
    return *this;
  }

  template <auto member>
  static auto& Refer(lua_State* lua) {
    if constexpr (kOfClass<member>) {
      return *member;
    } else {
      return ReadArgument<T&>(lua, 1).*member;
    }
  }
  template <class M>
  static M& Refer(lua_State* lua, std::ptrdiff_t offset) {
    return *reinterpret_cast<M*>(reinterpret_cast<char*>(&ReadArgument<T&>(lua, 1)) + offset);
  }
  template <class M>
  static int Set(lua_State* lua, M& member) {
    member = ReadArgument<M>(lua, 3);
    return 0;
  }

  template <auto member>
  static int GetEvent(lua_State* lua, std::ptrdiff_t) {
    auto& event = Refer<member>(lua);
    using Handler = typename std::remove_reference_t<decltype(event)>::Handler;
    const engine::Ptr<engine::Object> owner = kOfClass<member> ? nullptr : ObjectAt(lua, 1);
    const auto push = [&](const char* name, auto change) {
      PushHostFunction(lua, [&event, owner, change](lua_State* l) {
        if (kOfClass<member> || owner) change(l, event, ReadArgument<Handler>(l, 2));
        return 0;
      });
      lua_setfield(lua, -2, name);
    };
    lua_createtable(lua, 0, 2);
    push("Add", [owner](lua_State* l, auto& of, Handler handler) {
      if (owner) {
        PushObject(l, owner.get());
        Convert<Handler>::LiveWith(l, -1, handler);
        lua_pop(l, 1);
      }
      of.Add(std::move(handler));
    });
    push("Remove", [](lua_State*, auto& of, const Handler& handler) { of.Remove(handler); });
    return 1;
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
