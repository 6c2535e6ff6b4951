/*
 * Reads typed values, nested tables and lengths from the script tables behind references.
 * ReadValue and ReadTable go through WithField, which asks the state's TableReader for a raw read
 * and turns to WithMetatable when the reader refuses. The reader works on a Lua thread of its own:
 * a record table, a list table, the known field names, and on top one slot that receives the
 * field. Open tables are recognised by reference number alone, so a number has to be forgotten
 * before it can stand for another table.
 */
#include "script/host/table.h"

#include "common/log/game_debug_log.h"
#include "script/host/convert.h"

namespace script {

// luaL_ref pops the new thread and anchors it in the registry, or it could be collected. The three
// slots are the two tables and the field; names go in between later.
TableReader::TableReader(lua_State* lua) : lua_(lua), stack_(lua_newthread(lua)) {
  static int interpreters = 0;
  interpreter_ = ++interpreters;
  luaL_ref(lua, LUA_REGISTRYINDEX);
  lua_settop(stack_, 3);
}

// The table is pushed only for the copy, so the field slot is on top again afterwards.
bool TableReader::Reopen(int reference, Place place) {
  lua_rawgeti(stack_, LUA_REGISTRYINDEX, reference);
  const bool isPlain = Keep(reference, place);
  lua_pop(stack_, 1);
  return isPlain;
}

/// Opens the table on top, unless it has a metatable.
bool TableReader::Keep(int reference, Place place) {
  const bool isPlain = !lua_getmetatable(stack_, -1);
  if (!isPlain) lua_pop(stack_, 1);
  lua_copy(stack_, -1, place);
  // The slot is overwritten even by a refused table, so the old number must go too. With -1 the
  // next Open fetches the table anew and checks it again.
  opened_[place - 1] = isPlain ? reference : -1;
  return isPlain;
}

// Spares the next read by name the registry lookup. A list in the other slot stays open for its
// next entry.
void TableReader::Expect(int reference) {
  Keep(reference, kRecord);
}

// Makes the string on the main stack, where garbage may be collected, then slips it under the
// field slot. For the first name the height grows from 3 to 4: the name lands at 3, the field slot
// moves to 4.
void TableReader::Learn(FieldName& name) {
  NeedRoom(lua_, 1);
  NeedRoom(stack_, 4);
  lua_pushstring(lua_, name.text);
  lua_xmove(lua_, stack_, 1);
  lua_insert(stack_, -2);
  name.position = lua_gettop(stack_) - 1;
  name.interpreter = interpreter_;
}

inline int TableReader::Read(int reference, FieldName& name) {
  if (name.interpreter != interpreter_) [[unlikely]]
    Learn(name);
  if (!Open(reference, kRecord)) [[unlikely]]
    return kRefused;
  // The key overwrites the last field and lua_rawget swaps it for the value, so the height stays
  // the same.
  lua_copy(stack_, name.position, -1);
  return lua_rawget(stack_, kRecord);
}

int TableReader::Read(int reference, const char* name) {
  NeedRoom(lua_, 1);
  lua_pushstring(lua_, name);
  lua_xmove(lua_, stack_, 1);
  lua_replace(stack_, -2);
  return Open(reference, kRecord) ? lua_rawget(stack_, kRecord) : kRefused;
}

int TableReader::Read(int reference, int index) {
  if (!Open(reference, kList)) return kRefused;
  const int type = lua_rawgeti(stack_, kList, index);
  lua_replace(stack_, -2);
  return type;
}

namespace {

using Game::Common::GameDebugLog;

template <class T>
constexpr int kLuaType = LUA_TNUMBER;
template <>
constexpr int kLuaType<bool> = LUA_TBOOLEAN;
template <>
constexpr int kLuaType<std::string> = LUA_TSTRING;

void Take(lua_State* lua, bool& value) {
  value = lua_toboolean(lua, -1);
}
void Take(lua_State* lua, int& value) {
  value = static_cast<int>(WholeAt(lua, -1));
}
void Take(lua_State* lua, float& value) {
  value = static_cast<float>(lua_tonumber(lua, -1));
}
void Take(lua_State* lua, std::string& value) {
  std::size_t size = 0;
  const char* text = lua_tolstring(lua, -1, &size);
  value.assign(text, size);
}

const char* TextOf(const char* key) {
  return key;
}
const char* TextOf(const FieldName& name) {
  return name.text;
}
// An index has no text, so CheckMissing leaves out the log line and just throws.
const char* TextOf(int) {
  return nullptr;
}

/// The type of a value as the log names it; null for those that tables of data do not hold.
const char* NameOf(int type) {
  switch (type) {
    case LUA_TBOOLEAN:
      return "bool";
    case LUA_TNUMBER:
      return "double";
    case LUA_TSTRING:
      return "string";
    case LUA_TTABLE:
      return "LuaDataInfo";
    default:
      return nullptr;
  }
}
template <class T>
constexpr const char* kName = "int";
template <>
constexpr const char* kName<float> = "float";
template <>
constexpr const char* kName<bool> = "bool";
template <>
constexpr const char* kName<std::string> = "string";

// Returns for nil and for types without a name here, such as functions; the caller then stores the
// default. A string where an int is wanted throws "expected int, found string".
[[gnu::cold, gnu::noinline]] void CheckMissing(const char* key, const char* wanted, int type) {
  const char* found = NameOf(type);
  if (!found) return;
  if (key) {
    GameDebugLog::LogError("==============Not match key = " + std::string(key) + " , targetType = " + wanted + "     " +
                           found);
  }
  throw core::BadValue(std::string("expected ") + wanted + ", found " + found);
}

/// Reads a field of a table with a metatable, on the state's own stack; `take` gets that stack and the field's type.
template <class Key, class Use>
[[gnu::cold, gnu::noinline]] auto WithMetatable(LuaState& state, const Reference& table, Key& key, Use&& take) {
  StackGuard guard(state);
  state.PushReference(table.id());
  if constexpr (std::is_same_v<Key, int>) {
    state.PushInteger(key);
  } else {
    state.PushString(TextOf(key));
  }
  if (!ReadKey(state.L(), -2)) state.PushNil();
  return take(state.L(), state.Type(-1));
}

// `use` must work on the stack it is handed: the reader's after a raw read, the state's own after
// WithMetatable.
template <class Key, class Use>
auto WithField(LuaState& state, const Reference& table, Key& key, Use&& use) {
  const int type = state.reader->Read(table.id(), key);
  if (type == TableReader::kRefused) [[unlikely]]
    return WithMetatable(state, table, key, use);
  return use(state.reader->stack(), type);
}

}  // namespace

template <class T, class Key>
bool ReadValue(const Reference& table, Key& key, T& value) {
  LuaState* state = table.state();
  if (!state) return false;
  WithField(*state, table, key, [&](lua_State* lua, int type) {
    if (type == kLuaType<T>) [[likely]] {
      Take(lua, value);
    } else {
      CheckMissing(TextOf(key), kName<T>, type);
      value = T();
    }
  });
  return true;
}

template <class Key>
Reference ReadTable(const Reference& table, Key& key) {
  LuaState* state = table.state();
  if (!state) return {};
  return WithField(*state, table, key, [&](lua_State* lua, int type) {
    if (type == LUA_TTABLE) {
      Reference nested(lua, -1);
      // After WithMetatable the nested table is on the state's stack instead, and the reader's top
      // slot holds something else.
      if (lua == state->reader->stack()) state->reader->Expect(nested.id());
      return nested;
    }
    if (NameOf(type)) GameDebugLog::LogError(Convert<core::Value>::Read(lua, -1).ToString());
    return Reference();
  });
}

int TableLength(const Reference& table) {
  LuaState* state = table.state();
  if (!state) return 0;
  StackGuard guard(*state);
  state->PushReference(table.id());
  return static_cast<int>(ListSize(state->L(), -1));
}

// The templates are defined here and not in the header, so a key type that is not listed would
// fail to link.
#define READS(Key)                                               \
  template bool ReadValue(const Reference&, Key&, bool&);        \
  template bool ReadValue(const Reference&, Key&, int&);         \
  template bool ReadValue(const Reference&, Key&, float&);       \
  template bool ReadValue(const Reference&, Key&, std::string&); \
  template Reference ReadTable(const Reference&, Key&);
READS(const char*)
READS(int)
READS(FieldName)
#undef READS

}  // namespace script
