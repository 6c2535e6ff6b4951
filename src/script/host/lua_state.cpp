/*
 * Owns one Lua interpreter and gives host code a stack interface to it, much like Lua's own, with
 * added checks for stack room and for tables. The constructor opens the libraries, installs
 * loading and handles, and lets the host's modules expose their classes. Chunks and modules run
 * through RunTop, which throws ScriptError; PCall logs the error and returns a code instead. A
 * hook, set and removed by FollowInterrupt, stops scripts that are interrupted or hold too much
 * memory, and running_ tells which Lua thread gets it.
 */
#include "script/host/lua_state.h"

#include <atomic>

#include "core/module.h"
#include "engine/log.h"
#include "script/host/function.h"
#include "script/host/guard.h"
#include "script/host/stack.h"
#include "script/libs/text_search.h"

namespace script {
namespace {

std::atomic<bool> interrupted = false;
bool isCrowded = false;   // scripts have just taken more memory than they may
bool isLittered = false;  // one has failed for that, and what it held is still there

// Leaves one table on the stack in any case: a null list is logged and becomes an empty table.
// Element 0 goes to key 1.
template <class T, class Push>
void PushList(lua_State* lua, const std::vector<T>* list, engine::LogKind kind, Push push) {
  if (!list) engine::Log::Write(kind, "List is null!");
  lua_createtable(lua, list ? static_cast<int>(list->size()) : 0, 0);
  for (std::size_t i = 0; list && i < list->size(); ++i) {
    push((*list)[i]);
    lua_rawseti(lua, -2, static_cast<lua_Integer>(i + 1));
  }
}

template <class T, class Read>
std::vector<T> ReadArray(lua_State* lua, int index, Read read) {
  std::vector<T> array(lua_type(lua, index) == LUA_TTABLE ? ListSize(lua, index) : 0);
  // Made absolute before elements are pushed; otherwise -1 would come to mean the element instead
  // of the table.
  index = lua_absindex(lua, index);
  for (std::size_t i = 0; i < array.size(); ++i) {
    lua_rawgeti(lua, index, static_cast<lua_Integer>(i + 1));
    array[i] = read(-1);
    lua_pop(lua, 1);
  }
  return array;
}

/// Errors in finalizers arrive here, in pieces.
void Warn(void*, const char* message, int continues) {
  static std::string text;
  text += message;
  if (continues) return;
  if (!text.starts_with('@')) engine::Log::Warning(text);  // those steer the warnings themselves
  text.clear();
}

}  // namespace

LuaState::LuaState() : lua_(lua_newstate(ScriptMemory::Change, &memory_)) {
  if (!lua_) throw std::bad_alloc();
  // An error outside every protected call; the interpreter lets it pass as an exception.
  lua_atpanic(lua_, [](lua_State* lua) -> int { throw ScriptError(TextAt(lua, -1)); });
  *static_cast<LuaState**>(lua_getextraspace(lua_)) = this;
  running_ = lua_;
  lua_setwarnf(lua_, Warn, nullptr);
  luaL_openlibs(lua_);
  reader.emplace(lua_);
  InstallLoader(lua_);
  InstallFinalizers(lua_);
  InstallTextSearch(lua_);
  InstallHandles(lua_);
  for (const auto& [folder, module] : core::Modules()) {
    for (const auto expose : module.expose) expose(lua_);
  }
  // Comes after all modules, since a member may use a class that a later module adds.
  hostClasses.CheckUses();
}

// Brings the hook of one Lua thread in line with the two flags. The mask with a count of 1 makes
// it fire at the very next call, return or instruction. Nothing is done when the hook is already
// as it should be.
void LuaState::FollowInterrupt(lua_State* lua) noexcept {
  constexpr int kAlways = LUA_MASKCALL | LUA_MASKRET | LUA_MASKCOUNT;
  const auto fail = [](lua_State* l, lua_Debug*) {
    // The flag stays set, so a script that catches this error with pcall fails again as soon as it
    // goes on, until Resume is called.
    if (interrupted) luaL_error(l, "interrupted");
    isCrowded = false;  // a script that holds no more than now may go on
    // With isCrowded cleared this removes the hook, so the script continues at full speed if the
    // collection frees enough.
    FollowInterrupt(l);
    lua_gc(l, LUA_GCCOLLECT);
    isLittered = Of(l).memory_.isExceeded();
    // What the failing script still holds can only be freed once it has unwound; isLittered leaves
    // that collection to Tick.
    if (isLittered) luaL_error(l, "not enough memory");
  };
  const bool fails = interrupted || isCrowded;
  if (fails == (lua_gethook(lua) != nullptr)) return;
  lua_sethook(lua, fails ? +fail : nullptr, fails ? kAlways : 0, 1);
}
// Only sets the hook; the collection, and the error if it does not help, follow at the script's
// next step and not inside this call.
void LuaState::MakeRoom() noexcept {
  isCrowded = true;
  if (running_) FollowInterrupt(running_);
}
void LuaState::Interrupt() noexcept {
  interrupted = true;
  if (running_) FollowInterrupt(running_);
}
void LuaState::Resume() noexcept {
  interrupted = false;
  // The hook stays if isCrowded still asks for it.
  if (running_) FollowInterrupt(running_);
}
bool LuaState::isInterrupted() noexcept {
  return interrupted;
}
// While a coroutine runs, the LuaState works on that coroutine's stack, and Interrupt and MakeRoom
// reach it through running_. The destructor puts both back, so nested coroutines unwind in order.
LuaState::Running::Running(lua_State* outer, lua_State* inner) noexcept
    : state_(Of(outer)), outer_(state_.lua_), before_(std::exchange(running_, inner)) {
  // A closed state has a null lua_ and keeps it, also when a finalizer runs a coroutine during
  // Close.
  if (outer_) state_.lua_ = inner;
  FollowInterrupt(inner);
}
LuaState::Running::~Running() {
  state_.lua_ = outer_;
  running_ = before_;
  // Hooks belong to single Lua threads, so the outer one has missed what changed while the inner
  // one ran.
  if (before_) FollowInterrupt(before_);
}

// Works for coroutines too: Lua copies the main thread's extra space into each new thread.
LuaState& LuaState::Of(lua_State* lua) {
  return **static_cast<LuaState**>(lua_getextraspace(lua));
}

void LuaState::Closed() {
  throw engine::MissingReference("the script interpreter is closed");
}

// Lua's push functions do not grow the stack, so methods that push get their lua_State here.
lua_State* LuaState::Room(int values) const {
  lua_State* lua = L();
  NeedRoom(lua, values);
  return lua;
}

// Lua's raw table functions do not check what they are given, so anything but a table is turned
// away first.
lua_State* LuaState::WithTable(int index) const {
  lua_State* lua = Room();
  if (!lua_istable(lua, index)) Refuse(lua, index, "a table");
  return lua;
}
// Maps a negative index below the bottom of the stack to the first free slot, which Lua reads as
// "none". With two values -2 stays as it is, while -3 becomes 3. Pseudo-indices such as the
// registry pass unchanged.
int LuaState::Inside(int index) const {
  const int top = lua_gettop(L());
  return index >= 0 || index <= LUA_REGISTRYINDEX || -index <= top ? index : top + 1;
}

void LuaState::Tick() {
  // The flag is taken back at once, so a failure for memory costs one full collection and not one
  // for each tick.
  if (std::exchange(isLittered, false)) FullGc();
  if (lua_) DropMissingHandles(lua_);
}
void LuaState::FullGc() {
  if (lua_) lua_gc(lua_, LUA_GCCOLLECT);
}
void LuaState::Close() {
  // No hook may be set on a thread that is about to be freed.
  if (running_ == lua_) running_ = nullptr;
  // lua_ is null before lua_close runs, so finalizers that come back to this object find it
  // closed. A second Close does nothing.
  if (lua_State* lua = std::exchange(lua_, nullptr)) lua_close(lua);
}

void LuaState::CreateTable(int narr, int nrec) {
  lua_createtable(Room(), narr, nrec);
}
// Returns 0 when the name is already registered; the metatable is pushed either way.
int LuaState::NewMetaTable(const char* name) {
  return luaL_newmetatable(Room(), name);
}
void LuaState::SetMetaTable(int index) {
  lua_setmetatable(WithTable(index), index);
}
void LuaState::GetGlobal(const char* name) {
  lua_State* lua = Room();
  lua_rawgeti(lua, LUA_REGISTRYINDEX, LUA_RIDX_GLOBALS);
  ReadField(lua, -1, name);
  // Takes the globals table out from under the value, so that the value alone remains.
  lua_remove(lua, -2);
}
void LuaState::SetGlobal(const char* name) {
  lua_State* lua = Room();
  lua_rawgeti(lua, LUA_REGISTRYINDEX, LUA_RIDX_GLOBALS);
  // SetField wants the value on top, so the globals table goes below it, to -2.
  lua_insert(lua, -2);
  SetField(-2, name);
  lua_pop(lua, 1);
}
void LuaState::GetField(int index, const char* name) {
  ReadField(Room(), index, name);
}
void LuaState::SetField(int index, const char* name) {
  lua_State* lua = Room();
  // The name pushed next would shift a relative index.
  index = lua_absindex(lua, index);
  lua_pushstring(lua, name);
  lua_insert(lua, -2);
  SetTable(index);
}
void LuaState::GetTable(int index) {
  ReadKey(Room(), index);
}
// Pops the key and the value on top, also on failure. The assignment runs in a protected call
// because __newindex may raise an error; that error is logged and goes no further.
void LuaState::SetTable(int index) {
  lua_State* lua = Room();
  index = lua_absindex(lua, index);
  lua_pushcfunction(lua, [](lua_State* l) {
    lua_settable(l, 1);
    return 0;
  });
  lua_pushvalue(lua, index);
  lua_rotate(lua, -4, 2);  // function, table, key, value
  if (lua_pcall(lua, 3, 0, 0) == LUA_OK) return;
  engine::Log::Error("a script value refused a field: " + TextAt(lua, -1));
  lua_pop(lua, 1);
}
void LuaState::RawGet(int index) {
  lua_rawget(WithTable(index), index);
}
void LuaState::RawSet(int index) {
  SetEntry(WithTable(index), index);
}
void LuaState::RawGetI(int index, int n) {
  lua_rawgeti(WithTable(index), index, n);
}
void LuaState::RawSetI(int index, int n) {
  lua_rawseti(WithTable(index), index, n);
}
int LuaState::RawLen(int index) {
  return static_cast<int>(lua_rawlen(L(), index));
}
bool LuaState::RawEqual(int index1, int index2) {
  return lua_rawequal(L(), index1, index2);
}
// Expects the previous key on top, nil for the start. At the end the key is popped and nothing is
// pushed.
bool LuaState::Next(int index) {
  return lua_next(WithTable(index), index);
}

int LuaState::GetTop() {
  return lua_gettop(L());
}
void LuaState::SetTop(int index) {
  lua_settop(L(), index);
}
void LuaState::Insert(int index) {
  lua_insert(L(), index);
}
void LuaState::Remove(int index) {
  lua_remove(L(), index);
}
void LuaState::Replace(int index) {
  lua_replace(L(), index);
}

void LuaState::PushValue(int index) {
  lua_pushvalue(Room(), index);
}
void LuaState::PushNil() {
  lua_pushnil(Room());
}
void LuaState::PushBoolean(bool value) {
  lua_pushboolean(Room(), value);
}
void LuaState::PushNumber(double value) {
  lua_pushnumber(Room(), value);
}
void LuaState::PushInteger(std::int64_t value) {
  lua_pushinteger(Room(), value);
}
void LuaState::PushString(std::string_view value) {
  lua_pushlstring(Room(), value.data(), value.size());
}
void LuaState::PushObj(const core::Value& value) {
  Convert<core::Value>::Push(Room(), value);
}
void LuaState::PushLightUserData(void* pointer) {
  lua_pushlightuserdata(Room(), pointer);
}
// The closure must be a plain C function, so the host function travels as its upvalue. Guarded
// turns what it throws into a script error. One upvalue stays below the two by which PushFailure
// recognizes an operation of a class.
void LuaState::PushCSFunction(Function function) {
  lua_State* lua = Room();
  lua_pushlightuserdata(lua, reinterpret_cast<void*>(function));
  lua_pushcclosure(
      lua,
      [](lua_State* l) {
        return Guarded(l, [l] { return reinterpret_cast<Function>(lua_touserdata(l, lua_upvalueindex(1)))(l); });
      },
      1);
}

void LuaState::PushBoolList(const std::vector<bool>* list) {
  PushList(Room(), list, engine::LogKind::Error, [this](bool value) { lua_pushboolean(lua_, value); });
}
void LuaState::PushFloatList(const std::vector<float>* list) {
  PushList(Room(), list, engine::LogKind::Log, [this](float value) { lua_pushnumber(lua_, value); });
}
void LuaState::PushIntList(const std::vector<int>* list) {
  PushList(Room(), list, engine::LogKind::Log, [this](int value) { lua_pushinteger(lua_, value); });
}
void LuaState::PushStringList(const std::vector<std::string>* list) {
  PushList(Room(), list, engine::LogKind::Error,
           [this](const std::string& value) { lua_pushlstring(lua_, value.data(), value.size()); });
}

int LuaState::Type(int index) {
  return lua_type(L(), Inside(index));
}
const char* LuaState::TypeName(int type) {
  static constexpr const char* kNames[] = {"LUA_TNONE",     "LUA_TNIL",    "LUA_TBOOLEAN", "LUA_TLIGHTUSERDATA",
                                           "LUA_TNUMBER",   "LUA_TSTRING", "LUA_TTABLE",   "LUA_TFUNCTION",
                                           "LUA_TUSERDATA", "LUA_TTHREAD"};
  // Shifted by one because LUA_TNONE is -1: type 4 reads kNames[5], "LUA_TSTRING".
  return kNames[type + 1];
}
bool LuaState::ToBoolean(int index) {
  return lua_toboolean(L(), Inside(index));
}
double LuaState::ToNumber(int index) {
  return lua_tonumber(L(), Inside(index));
}
std::int64_t LuaState::ToInt64(int index) {
  return WholeAt(L(), Inside(index));
}
std::string LuaState::ToString(int index) {
  return TextAt(L(), Inside(index));
}
std::vector<bool> LuaState::ToBoolArray(int index) {
  return ReadArray<bool>(Room(), index, [this](int at) { return ToBoolean(at); });
}
std::vector<float> LuaState::ToFloatArray(int index) {
  return ReadArray<float>(Room(), index, [this](int at) { return ToFloat(at); });
}
std::vector<int> LuaState::ToIntArray(int index) {
  return ReadArray<int>(Room(), index, [this](int at) { return ToInteger(at); });
}
std::vector<std::string> LuaState::ToStringArray(int index) {
  return ReadArray<std::string>(Room(), index, [this](int at) { return ToString(at); });
}
core::Value LuaState::GetObject(int index) {
  // Restores the height of the stack even when the conversion throws.
  StackGuard guard(*this);
  return Convert<core::Value>::Read(Room(), Inside(index));
}
engine::Object* LuaState::ToUserDataObject(int index) {
  return ObjectAt(L(), Inside(index));
}

int LuaState::L_Ref() {
  // luaL_ref gives LUA_REFNIL for nil, and L_Unref takes -1 for "no reference", so the two must be
  // equal.
  static_assert(LUA_REFNIL == -1);
  return luaL_ref(L(), LUA_REGISTRYINDEX);
}
void LuaState::L_Unref(int& reference) {
  // Comes before the release, since luaL_ref may give the same number to another value later. The
  // caller's variable becomes -1, which makes a second release harmless.
  reader->Forget(reference);
  if (reference != -1) luaL_unref(L(), LUA_REGISTRYINDEX, std::exchange(reference, -1));
}
void LuaState::PushReference(int reference) {
  lua_rawgeti(Room(), LUA_REGISTRYINDEX, reference);
}

// Returns an absolute index to pass to PCall as errFunc. Call it before pushing the function and
// its arguments; the handler stays on the stack until the caller removes it.
int LuaState::AddErrorRef() {
  lua_pushcfunction(Room(), ErrorHandler);
  return lua_gettop(lua_);
}
// Each kind of failure returns 2, whatever Lua's own status was. The error value stays on top for
// the caller to pop.
int LuaState::PCall(int numArgs, int numResults, int errFunc) {
  if (lua_pcall(L(), numArgs, numResults, errFunc) == LUA_OK) return 0;
  engine::Log::Error("lua Error stack: " + ConstructString());
  return 2;
}
std::string LuaState::ConstructString() {
  return (IsString(-1) ? ToString(-1) : std::string()) + "\n\nStackInfo:\n";
}

// Calls the function that lies below its numArgs arguments and removes everything from the
// function upwards. With the function at 4 and one argument at 5, the handler is inserted at 4,
// the function moves to 5, and the results start at 5 after the call.
core::List LuaState::RunTop(int numArgs) {
  const int handler = lua_gettop(lua_) - numArgs;
  lua_pushcfunction(lua_, ErrorHandler);
  lua_insert(lua_, handler);
  const bool done = lua_pcall(lua_, numArgs, LUA_MULTRET, handler) == LUA_OK;
  // Copied now, because the reset of the stack below drops the error value.
  const std::string message = done ? "" : TextAt(lua_, -1);
  core::List results;
  for (int i = handler + 1; done && i <= lua_gettop(lua_); ++i) results.push_back(Convert<core::Value>::Read(lua_, i));
  // Done before the throw, so the stack is back at its former height in both cases.
  lua_settop(lua_, handler - 1);
  if (!done) throw ScriptError(message);
  return results;
}
core::List LuaState::DoString(std::string_view chunk) {
  lua_State* lua = Room();
  if (!Load(lua, chunk, "chunk")) {
    const std::string message = TextAt(lua, -1);
    lua_pop(lua, 1);
    throw ScriptError(message);
  }
  return RunTop(0);
}
// Drops what the module returns. The standard require does not run a module again that it has
// already loaded.
void LuaState::Require(std::string_view module) {
  GetGlobal("require");
  PushString(module);
  RunTop(1);
}

LuaState::Pinned LuaState::NewUnManageUserData(std::string_view bytes) {
  // A view without data gets a real address all the same, since CopyBytesFromUnManaged takes null
  // for no value and not for zero bytes. Scripts receive the address of the caller's bytes, not a
  // copy, so those must outlive its use.
  const char* address = bytes.data() ? bytes.data() : "";
  PushLightUserData(const_cast<char*>(address));
  return {*this, address, bytes.size()};
}
LuaState::Pinned LuaState::NewUnManageMem(std::string_view bytes) {
  const char* address = bytes.data() ? bytes.data() : "";
  PushInteger(reinterpret_cast<std::int64_t>(address));
  return {*this, address, bytes.size()};
}

std::optional<std::string> LuaState::CopyBytesFromUnManaged(int index, int length) {
  lua_State* lua = L();
  const char* from = nullptr;
  std::size_t size = 0;
  switch (lua_type(lua, index)) {
    case LUA_TNONE:
    case LUA_TNIL:
      return std::nullopt;
    case LUA_TSTRING:
      from = lua_tolstring(lua, index, &size);
      break;
    case LUA_TUSERDATA:
      from = static_cast<const char*>(lua_touserdata(lua, index));
      // The bytes behind a host handle are not for scripts to read, so its size counts as 0.
      size = HandleAt(lua, index) ? 0 : lua_rawlen(lua, index);
      break;
    case LUA_TLIGHTUSERDATA:
    case LUA_TNUMBER: {
      from = lua_type(lua, index) == LUA_TNUMBER ? reinterpret_cast<const char*>(WholeAt(lua, index))
                                                 : static_cast<const char*>(lua_touserdata(lua, index));
      if (!from) return std::nullopt;
      // The range that starts last at or before the address is the one checked. If 16 bytes are
      // pinned at 1000, address 1010 leaves 6: a length of 6 is copied and 7 throws. Outside every
      // pinned range the size stays 0.
      const auto after = pinned_.upper_bound(from);  // a script may point into the bytes
      if (after != pinned_.begin()) {
        const auto& [start, whole] = *std::prev(after);
        if (from <= start + whole) size = whole - static_cast<std::size_t>(from - start);
      }
      break;
    }
    // For a table or a function the size stays 0 as well, so a length of 0 gives an empty string
    // and any other throws.
    default:
      break;
  }
  if (length < 0 || static_cast<std::size_t>(length) > size) {
    throw core::BadValue("no " + std::to_string(length) + " bytes lie at the address");
  }
  return std::string(from, static_cast<std::size_t>(length));
}

StackGuard::~StackGuard() {
  // If the interpreter was closed within the guard's scope, there is no stack left to restore.
  if (state_.open()) state_.SetTop(top_);
}

}  // namespace script
