#pragma once

#include <lua.hpp>

#include <functional>
#include <limits>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "core/value.h"
#include "engine/type_name.h"
#include "script/host/handle.h"
#include "script/host/stack.h"

/// How host values become script values and back: Convert<T> has
///   Push(lua, value)   pushes one value
///   Read(lua, index)   throws core::BadValue for a value that is no T
///   Fits(lua, index)   whether a form of an overloaded operation takes the value
namespace script {

/// An argument of the wrong kind; Guarded puts its number and the operation's name in front.
class BadArgument : public core::BadValue {
 public:
  BadArgument(int index, const std::string& message) : BadValue(message), index(index) {}
  const int index;  // on the stack; negative for a part of an argument
};

/// Throws BadArgument: "expected <expected>, found <what is at index>".
[[noreturn]] void Refuse(lua_State* lua, int index, std::string_view expected);

/// How many elements a table has from 1 on. Throws core::BadValue when most of them are missing: a few scattered
/// entries must not cost the memory of a long list.
std::size_t ListSize(lua_State* lua, int index);

/// Limits the memory that a copy of a script's value takes: scripts may hold one text or table in a thousand places at
/// no cost, while its copy fills each of them. Copies that begin while another is made count with it.
class Copying {
 public:
  Copying() {
    if (depth_++ == 0) bytes_ = 0;
  }
  Copying(const Copying&) = delete;
  ~Copying() { --depth_; }

  /// Counts the value at `index`, which is about to be copied. Throws when that is too much.
  void Add(lua_State* lua, int index) const;

 private:
  static inline int depth_ = 0;
  static inline std::size_t bytes_ = 0;
};

/// lua_rawset, but throws core::BadValue for a key that tables do not take.
void SetEntry(lua_State* lua, int index);

inline bool IsNil(lua_State* lua, int index) {
  return lua_isnoneornil(lua, index);
}

/// Where a list or a record lies that belongs to something else: scripts read and change the thing itself. Throws
/// engine::MissingReference when the owner is gone.
using Place = std::function<void*()>;

/// A value's handle without the value.
struct PlacedHandle : Handle {
  Place place;
};

/// Any other class is a value: scripts get a copy of their own, with the members that its class shows.
template <class T>
struct Convert {
  static constexpr const HostType* kNeeds = &kHostType<T>;

  static void Push(lua_State* lua, T value);
  /// Returns a copy: an operation may run scripts, which change or drop what they handed over.
  static T Read(lua_State* lua, int index) {
    if constexpr (core::Record<T>) {
      if (lua_istable(lua, index)) return ReadRecord(lua, index);
    }
    return *Find(lua, index, true);
  }
  static bool Fits(lua_State* lua, int index) {
    return (core::Record<T> && lua_istable(lua, index)) || Find(lua, index, false);
  }
  static T* Find(lua_State* lua, int index, bool needed) {
    Handle* handle = HandleAt(lua, index);
    if (handle && handle->type == &kHostType<T>) {
      handle->changed = false;
      return static_cast<T*>(handle->exact ? handle->exact : static_cast<PlacedHandle*>(handle)->place());
    }
    if (needed) Refuse(lua, index, engine::SimpleName<T>());
    return nullptr;
  }

 private:
  static T ReadRecord(lua_State* lua, int index);
};

/// Nil is false.
template <>
struct Convert<bool> {
  static void Push(lua_State* lua, bool value) { lua_pushboolean(lua, value); }
  static bool Read(lua_State* lua, int index) {
    if (lua_isnone(lua, index)) Refuse(lua, index, "a bool");
    return lua_toboolean(lua, index);
  }
  static bool Fits(lua_State* lua, int index) { return lua_isboolean(lua, index); }
};

/// A number or a numeric text without its fraction.
lua_Integer WholeArgument(lua_State* lua, int index);
[[noreturn]] void RefuseRange(lua_State* lua, int index, std::int64_t least, std::uint64_t most);

/// A fraction is cut off; a number that the kind cannot hold is refused.
template <class T>
requires(std::is_integral_v<T> || std::is_enum_v<T>) struct Convert<T> {
  static constexpr const HostType* kNeeds = std::is_enum_v<T> ? &kHostType<T> : nullptr;

  static void Push(lua_State* lua, T value) { lua_pushinteger(lua, static_cast<lua_Integer>(value)); }
  static T Read(lua_State* lua, int index) {
    int exact = 0;
    lua_Integer value = lua_tointegerx(lua, index, &exact);
    if (!exact) value = WholeArgument(lua, index);
    using Kind = typename std::conditional_t<std::is_enum_v<T>, std::underlying_type<T>, std::type_identity<T>>::type;
    using Limits = std::numeric_limits<Kind>;
    if constexpr (sizeof(Kind) < sizeof value) {
      if (value < static_cast<lua_Integer>(Limits::min()) || value > static_cast<lua_Integer>(Limits::max())) {
        RefuseRange(lua, index, static_cast<std::int64_t>(Limits::min()), static_cast<std::uint64_t>(Limits::max()));
      }
    }
    return static_cast<T>(value);
  }
  static bool Fits(lua_State* lua, int index) { return lua_type(lua, index) == LUA_TNUMBER; }
};

/// A number that is whole in the script, too: for the form of an operation that goes before that for any number.
struct WholeNumber {
  int value;
  operator int() const { return value; }
};
template <>
struct Convert<WholeNumber> {
  static WholeNumber Read(lua_State* lua, int index) { return {Convert<int>::Read(lua, index)}; }
  static bool Fits(lua_State* lua, int index) { return lua_isinteger(lua, index); }
};

template <std::floating_point T>
struct Convert<T> {
  static void Push(lua_State* lua, T value) { lua_pushnumber(lua, value); }
  static T Read(lua_State* lua, int index) {
    int isNumber = 0;
    const lua_Number value = lua_tonumberx(lua, index, &isNumber);
    if (!isNumber) Refuse(lua, index, "a number");
    return static_cast<T>(value);
  }
  static bool Fits(lua_State* lua, int index) { return lua_type(lua, index) == LUA_TNUMBER; }
};

/// Nil reads as an empty text.
template <>
struct Convert<std::string> {
  static void Push(lua_State* lua, std::string_view value) { lua_pushlstring(lua, value.data(), value.size()); }
  static std::string Read(lua_State* lua, int index) {
    if (lua_type(lua, index) != LUA_TSTRING && lua_type(lua, index) != LUA_TNUMBER && !lua_isnil(lua, index)) {
      Refuse(lua, index, "a text");
    }
    return TextAt(lua, index);
  }
  static bool Fits(lua_State* lua, int index) { return lua_type(lua, index) == LUA_TSTRING || lua_isnil(lua, index); }
};
/// Valid while the script's text is on the stack.
template <>
struct Convert<std::string_view> : Convert<std::string> {
  static std::string_view Read(lua_State* lua, int index) {
    if (lua_isnil(lua, index)) return {};
    std::size_t size = 0;
    const char* text = lua_tolstring(lua, index, &size);
    if (!text) Refuse(lua, index, "a text");
    return {text, size};
  }
};
template <>
struct Convert<const char*> : Convert<std::string> {
  static void Push(lua_State* lua, const char* value) { lua_pushstring(lua, value); }
  static const char* Read(lua_State* lua, int index) { return Convert<std::string_view>::Read(lua, index).data(); }
};
template <>
struct Convert<core::Bytes> : Convert<std::string> {
  static void Push(lua_State* lua, const core::Bytes& value) { Convert<std::string>::Push(lua, value.data); }
  static core::Bytes Read(lua_State* lua, int index) { return {Convert<std::string>::Read(lua, index)}; }
};

/// Whole numbers are Int32 when they fit, as the host's own numbers mostly are, else Int64. A script's table is
/// foreign: scripts get the very same one back.
template <>
struct Convert<core::Value> {
  static void Push(lua_State* lua, const core::Value& value);
  static core::Value Read(lua_State* lua, int index);
  static bool Fits(lua_State*, int) { return true; }
};
/// Deep copies both ways: nested tables with the keys 1 to n are lists, all others maps.
template <>
struct Convert<core::Map> {
  static void Push(lua_State* lua, const core::Map& map);
  static core::Map Read(lua_State* lua, int index);
  static bool Fits(lua_State* lua, int index) { return lua_istable(lua, index); }
};

/// The class of values that a T needs to be visible to scripts; null when it needs none.
template <class T>
constexpr const HostType* Needs() {
  if constexpr (requires { Convert<T>::kNeeds; }) {
    return Convert<T>::kNeeds;
  } else {
    return nullptr;
  }
}

template <class T>
struct Convert<std::optional<T>> {
  static constexpr const HostType* kNeeds = Needs<T>();

  static void Push(lua_State* lua, const std::optional<T>& value) {
    if (value) {
      Convert<T>::Push(lua, *value);
    } else {
      lua_pushnil(lua);
    }
  }
  static std::optional<T> Read(lua_State* lua, int index) {
    return IsNil(lua, index) ? std::optional<T>() : Convert<T>::Read(lua, index);
  }
  static bool Fits(lua_State* lua, int index) { return IsNil(lua, index) || Convert<T>::Fits(lua, index); }
};

/// Nil in place of an empty text or list.
template <class T>
std::optional<T> OrNil(T value) {
  return value.empty() ? std::nullopt : std::optional<T>(std::move(value));
}

/// How scripts reach the elements of a list that belongs to the host.
struct ListType {
  std::size_t (*size)(const void* list);
  void (*push)(lua_State* lua, const Place& list, std::size_t position, int self);
  /// The value at `index` replaces an element, or is added when the position is the size.
  void (*set)(lua_State* lua, void* list, std::size_t position, int index);
  void (*removeLast)(void* list);
};
struct ListHandle {
  const ListType* type;
  Place place;
};
/// Null when there is something else.
ListHandle* ListAt(lua_State* lua, int index);
/// Pushes a list of the host; scripts use it like a table. It keeps the value at `owner` alive.
void PushList(lua_State* lua, const ListType& type, Place place, int owner);

/// Calls `read` with each element of a script's table, or of a host's list, on top of the stack.
void ReadElements(lua_State* lua, int index, void* list,
                  void (*read)(lua_State* lua, void* list, std::size_t position, std::size_t count));

/// A table with the elements from 1 on; nil reads as an empty list.
template <class T, class Allocator>
struct Convert<std::vector<T, Allocator>> {
  static constexpr const HostType* kNeeds = Needs<T>();

  static void Push(lua_State* lua, const std::vector<T, Allocator>& list) {
    NeedRoom(lua, 4);
    lua_createtable(lua, static_cast<int>(list.size()), 0);
    lua_Integer index = 0;
    for (const auto& value : list) {
      Convert<T>::Push(lua, value);
      lua_rawseti(lua, -2, ++index);
    }
  }
  static std::vector<T, Allocator> Read(lua_State* lua, int index) {
    std::vector<T, Allocator> list;
    ReadElements(lua, index, &list, [](lua_State* l, void* to, std::size_t position, std::size_t count) {
      auto& elements = *static_cast<std::vector<T, Allocator>*>(to);
      if (position == 0) elements.resize(count);
      elements[position] = Convert<T>::Read(l, -1);
    });
    if constexpr (requires { typename T::element_type; }) std::erase(list, nullptr);  // shared objects leave no gaps
    return list;
  }
  static bool Fits(lua_State* lua, int index) {
    return lua_istable(lua, index) || lua_isnil(lua, index) || ListAt(lua, index);
  }
};

/// The second where the first is null. (Builds with sanitizers cannot compare such constants.)
template <const HostType* First, const HostType* Second>
constexpr const HostType* kEither = First;
template <const HostType* Second>
constexpr const HostType* kEither<nullptr, Second> = Second;

template <class T>
struct ConvertMap {
  static constexpr const HostType* kNeeds = kEither<Needs<typename T::mapped_type>(), Needs<typename T::key_type>()>;

  static void Push(lua_State* lua, const T& map) {
    NeedRoom(lua, 4);
    lua_createtable(lua, 0, static_cast<int>(map.size()));
    for (const auto& [key, value] : map) {
      Convert<typename T::key_type>::Push(lua, key);
      Convert<typename T::mapped_type>::Push(lua, value);
      SetEntry(lua, -3);
    }
  }
  static T Read(lua_State* lua, int index) {
    T map;
    if (IsNil(lua, index)) return map;
    if (!lua_istable(lua, index)) Refuse(lua, index, "a table");
    NeedRoom(lua, 4);
    index = lua_absindex(lua, index);
    const Copying copying;
    for (lua_pushnil(lua); lua_next(lua, index); lua_pop(lua, 1)) {
      copying.Add(lua, -2);
      copying.Add(lua, -1);
      map.emplace(Convert<typename T::key_type>::Read(lua, -2), Convert<typename T::mapped_type>::Read(lua, -1));
    }
    return map;
  }
  static bool Fits(lua_State* lua, int index) { return lua_istable(lua, index) || lua_isnil(lua, index); }
};
template <class K, class V>
struct Convert<std::map<K, V>> : ConvertMap<std::map<K, V>> {};
template <class K, class V>
struct Convert<std::unordered_map<K, V>> : ConvertMap<std::unordered_map<K, V>> {};

/// A class of objects that derives from another, and where that lies in it.
struct DerivedType {
  const HostType* type;
  std::ptrdiff_t offset;
};
/// The object at `index` as the class `wanted`, by asking what it is. Remembers what will do for others of its kind.
/// Throws when there is none, or when it has been destroyed.
void* FindObject(lua_State* lua, int index, const HostType& wanted, std::string_view name, DerivedType& seen);

/// Objects, and the interfaces that they implement: the same object gives the same handle. Nil, and the handle of a
/// destroyed object, is a null pointer.
template <ByReference T>
struct Convert<T*> {
  static void Push(lua_State* lua, T* object) {
    auto* const plain = const_cast<std::remove_const_t<T>*>(object);
    if constexpr (std::derived_from<T, engine::Object>) {
      PushObject(lua, plain);
    } else {
      auto* const known = dynamic_cast<engine::Object*>(plain);
      if (object && !known) throw core::BadValue("scripts can only hold objects that know when they end");
      PushObject(lua, known);
    }
  }
  static T* Read(lua_State* lua, int index) {
    if (T* object = Exact(lua, index)) return object;
    return IsNil(lua, index) || IsDestroyed(lua, index) ? nullptr : &Find(lua, index);
  }
  static bool Fits(lua_State* lua, int index) {
    return lua_isnil(lua, index) || dynamic_cast<T*>(ObjectAt(lua, index)) != nullptr;
  }
  /// Throws when there is none, or when it has been destroyed.
  static T& Find(lua_State* lua, int index) {
    if (T* object = Exact(lua, index)) return *object;
    return *static_cast<T*>(FindObject(lua, index, kType, engine::SimpleName<T>(), derived));
  }

 private:
  static constexpr const HostType& kType = kHostType<std::remove_const_t<T>>;
  static inline DerivedType derived{&kType, 0};  // the one seen last

  /// The quick way for the usual cases: the handle was made for T itself or for the derived class seen last.
  static T* Exact(lua_State* lua, int index) {
    if (lua_type(lua, index) != LUA_TUSERDATA) return nullptr;
    const auto* handle = static_cast<const ObjectHandle*>(lua_touserdata(lua, index));
    if (handle->type == &kType) {
      return handle->object ? static_cast<T*>(handle->exact) : nullptr;
    }
    if (handle->type != derived.type || !handle->object) return nullptr;
    return reinterpret_cast<T*>(static_cast<char*>(handle->exact) + derived.offset);
  }
};
template <class T>
struct Convert<engine::Ptr<T>> : Convert<T*> {
  static void Push(lua_State* lua, const engine::Ptr<T>& object) { Convert<T*>::Push(lua, object.get()); }
};
/// The owner keeps the object; scripts can reach it but not hand one over.
template <ByReference T>
struct Convert<std::unique_ptr<T>> {
  static void Push(lua_State* lua, const std::unique_ptr<T>& object) { Convert<T*>::Push(lua, object.get()); }
};
/// Scripts and host own the object together.
template <std::derived_from<engine::Object> T>
struct Convert<std::shared_ptr<T>> : Convert<T*> {
  static void Push(lua_State* lua, std::shared_ptr<T> object) { PushOwned(lua, std::move(object)); }
  static std::shared_ptr<T> Read(lua_State* lua, int index) {
    T* object = Convert<T*>::Read(lua, index);
    std::shared_ptr<engine::Object> owned = OwnedAt(lua, index);
    if (object && !owned) Refuse(lua, index, "an object that scripts own");
    return {std::move(owned), object};
  }
};

template <class T>
struct ValueHandle : Handle {
  T value;
};
template <class T>
void Convert<T>::Push(lua_State* lua, T value) {
  NeedRoom(lua, 4);
  if (lua_rawgetp(lua, LUA_REGISTRYINDEX, &kHostType<T>) != LUA_TTABLE) {
    lua_pop(lua, 1);
    throw core::BadValue("scripts cannot see a " + std::string(engine::SimpleName<T>()));
  }
  void* memory = lua_newuserdatauv(lua, sizeof(ValueHandle<T>), 0);
  auto* handle = new (memory) ValueHandle<T>{{&kHostType<T>, nullptr}, std::move(value)};
  handle->exact = &handle->value;
  lua_insert(lua, -2);
  SetMetatable(lua);
}
template <class T>
void PushCopy(lua_State* lua, const void* value) {
  Convert<T>::Push(lua, *static_cast<const T*>(value));
}
template <class T>
T Convert<T>::ReadRecord(lua_State* lua, int index) {
  T record{};
  const bool isList = lua_rawlen(lua, index) > 0;  // it would leave every field as it is
  if (isList || !core::FromValue(core::Value(Convert<core::Map>::Read(lua, index)), record)) {
    Refuse(lua, index, engine::SimpleName<T>());
  }
  return record;
}

/// How an operation's parameter of type P is read from a script's argument, and how it hands over what it returns.
template <class P>
decltype(auto) ReadArgument(lua_State* lua, int index) {
  using T = std::remove_cvref_t<P>;
  if constexpr (ByReference<T>) {
    static_assert(std::is_reference_v<P>, "objects are not copied");
    return Convert<T*>::Find(lua, index);
  } else if constexpr (std::is_lvalue_reference_v<P> && !std::is_const_v<std::remove_reference_t<P>>) {
    return *Convert<T>::Find(lua, index, true);  // a script's own value, to be changed before scripts run
  } else {
    return Convert<T>::Read(lua, index);
  }
}
/// Whether the argument fits; this chooses between overloads.
template <class P>
bool FitsArgument(lua_State* lua, int index) {
  using T = std::remove_cvref_t<P>;
  if constexpr (ByReference<T>) {
    return !lua_isnil(lua, index) && Convert<T*>::Fits(lua, index);
  } else {
    return Convert<T>::Fits(lua, index);
  }
}
template <class T>
void Push(lua_State* lua, T&& value) {
  using Plain = std::decay_t<T>;
  if constexpr (ByReference<Plain>) {
    Convert<Plain*>::Push(lua, const_cast<Plain*>(&value));
  } else {
    Convert<Plain>::Push(lua, std::forward<T>(value));
  }
}

// --- What belongs to something that scripts hold --------------------------------------------------------------

/// The place of `part` within the object or value at `owner`; 0 for what lives for ever.
Place PlaceOf(lua_State* lua, int owner, void* part);
/// Pushes a record that lies elsewhere; see Place. It keeps the value at `owner` alive.
void PushPlaced(lua_State* lua, const HostType& type, Place place, int owner);

template <class T>
constexpr bool kIsList = false;
template <class T, class Allocator>
constexpr bool kIsList<std::vector<T, Allocator>> = true;

/// Records of which scripts change the member itself. Vectors and colours are copied, as scripts expect.
template <class T>
concept InPlace = core::Record<T> && !core::Whole<T> && !ByReference<T>;
template <class T>
constexpr bool kIsOptionalRecord = false;
template <InPlace T>
constexpr bool kIsOptionalRecord<std::optional<T>> = true;

template <class List>
struct ListTypeOf {
  using Element = typename List::value_type;

  static std::size_t Size(const void* list) { return static_cast<const List*>(list)->size(); }
  static void PushElement(lua_State* lua, const Place& place, std::size_t position, int self) {
    List& list = *static_cast<List*>(place());
    if constexpr (InPlace<Element>) {
      PushPlaced(
          lua, kHostType<Element>,
          [place, position]() -> void* {
            List& owner = *static_cast<List*>(place());
            if (position >= owner.size()) throw engine::MissingReference("the element is no longer in its list");
            return &owner[position];
          },
          self);
    } else {
      script::Push(lua, static_cast<const Element&>(list[position]));
    }
  }
  static void Set(lua_State* lua, void* place, std::size_t position, int index) {
    List& list = *static_cast<List*>(place);
    Element element = ReadArgument<Element>(lua, index);
    if (position == list.size()) list.resize(position + 1);
    list[position] = std::move(element);
  }
  static void RemoveLast(void* list) { static_cast<List*>(list)->pop_back(); }

  static constexpr ListType kType{Size, PushElement, Set, RemoveLast};
};

/// Pushes a member of what lies at `owner` (0 for a static one): lists and records as they are there, anything else as
/// a copy.
template <class M>
void PushMember(lua_State* lua, M& member, int owner) {
  if constexpr (kIsList<M>) {
    PushList(lua, ListTypeOf<M>::kType, PlaceOf(lua, owner, &member), owner);
  } else if constexpr (InPlace<M> && !std::is_const_v<M>) {
    PushPlaced(lua, kHostType<M>, PlaceOf(lua, owner, &member), owner);
  } else if constexpr (kIsOptionalRecord<M>) {
    if (!member) return lua_pushnil(lua);
    const auto find = [place = PlaceOf(lua, owner, &member)]() -> void* {
      M& record = *static_cast<M*>(place());
      if (!record) throw engine::MissingReference("the record is no longer there");
      return &*record;
    };
    PushPlaced(lua, kHostType<typename M::value_type>, find, owner);
  } else {
    Push(lua, member);
  }
}

}  // namespace script
