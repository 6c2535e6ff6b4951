#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "core/value.h"
#include "engine/object.h"
#include "script/host/handle.h"
#include "script/host/script_memory.h"
#include "script/host/table_reader.h"

struct lua_State;

namespace script {

/// A chunk or a module that did not compile or run; carries the interpreter's message, and where it ran.
class ScriptError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// One Lua interpreter and its stack: position 1 is the bottom, -1 the top. No script error leaves these operations
/// unless they say so, and each throws engine::MissingReference once the state is closed. Main thread only.
class LuaState final : public engine::Object {
 public:
  using Function = int (*)(lua_State*);  // takes its arguments from the stack, returns how many results it pushed

  LuaState();
  ~LuaState() override { Close(); }

  lua_State* L() const {
    if (!lua_) Closed();
    return lua_;
  }
  /// The state that an interpreter handle belongs to.
  static LuaState& Of(lua_State* lua);  // also of a coroutine's

  HostClasses hostClasses;            // that its scripts can see
  std::optional<TableReader> reader;  // there from the start

  /// Forgets the handles of host objects that are gone.
  void Tick();
  void FullGc();
  bool open() const { return lua_ != nullptr; }
  /// Nothing may run in the interpreter; see ScriptCalls.
  void Close();
  /// Makes the script that runs in any interpreter fail, also one that catches errors, until Resume. For signal
  /// handlers that interrupt the main thread.
  static void Interrupt() noexcept;
  static void Resume() noexcept;
  static bool isInterrupted() noexcept;
  /// Lives while a coroutine runs, so that it can be interrupted.
  class Running {
   public:
    Running(lua_State* outer, lua_State* inner) noexcept;
    Running(const Running&) = delete;
    ~Running();

   private:
    LuaState& state_;
    lua_State *const outer_, *const before_;  // null while the interpreter closes
  };

  // Tables and globals. Reading from what cannot be indexed gives nil. The raw operations and Next throw core::BadValue
  // for what is no table.
  void CreateTable(int narr, int nrec);
  int NewMetaTable(const char* name);  // 0 when there was one
  void SetMetaTable(int index);        // pops the metatable
  void GetGlobal(const char* name);
  void SetGlobal(const char* name);
  void GetField(int index, const char* name);
  void SetField(int index, const char* name);
  /// The key on top of the stack becomes the value, or the error that reading it raised.
  void GetTable(int index);
  void SetTable(int index);
  void RawGet(int index);
  void RawSet(int index);
  void RawGetI(int index, int n);
  void RawSetI(int index, int n);
  int RawLen(int index);
  bool RawEqual(int index1, int index2);
  /// Pops a key and pushes the next key and its value; false, and nothing pushed, at the end.
  bool Next(int index);

  // The stack
  int GetTop();
  void SetTop(int index);
  void Pop(int n) { SetTop(-n - 1); }
  void Insert(int index);
  void Remove(int index);
  void Replace(int index);

  void PushValue(int index);
  void PushNil();
  void PushBoolean(bool value);
  void PushNumber(double value);
  void PushInteger(std::int64_t value);
  void PushString(std::string_view value);
  /// Numbers, texts and bools as themselves, lists and maps as tables, objects as handles.
  void PushObj(const core::Value& value);
  /// Pushes a function. What it throws becomes a script error.
  void PushCSFunction(Function function);
  void PushLightUserData(void* pointer);
  /// Push new tables with the elements from 1 on; an empty one, and a line in the log, for a null list.
  void PushBoolList(const std::vector<bool>* list);
  void PushFloatList(const std::vector<float>* list);
  void PushIntList(const std::vector<int>* list);
  void PushStringList(const std::vector<std::string>* list);

  int Type(int index);                    // -1 none, 0 nil, 1 bool, 2 light userdata, 3 number, 4 string, ...
  static const char* TypeName(int type);  // such as "LUA_TTABLE"
  bool IsNil(int index) { return Type(index) == 0; }
  bool IsNone(int index) { return Type(index) == -1; }
  bool IsNoneOrNil(int index) { return Type(index) <= 0; }
  bool IsString(int index) { return Type(index) == 4; }
  bool IsTable(int index) { return Type(index) == 5; }
  bool IsFunction(int index) { return Type(index) == 6; }

  /// Values of another type read as 0, false or an empty text. Numbers are cut towards zero.
  bool ToBoolean(int index);
  double ToNumber(int index);
  int ToInteger(int index) { return static_cast<int>(ToInt64(index)); }
  float ToFloat(int index) { return static_cast<float>(ToNumber(index)); }
  char16_t ToChar(int index) { return static_cast<char16_t>(ToInt64(index)); }
  std::uint32_t ToUInt(int index) { return static_cast<std::uint32_t>(ToInt64(index)); }
  std::int64_t ToInt64(int index);
  /// A number stays a number on the stack.
  std::string ToString(int index);
  std::vector<bool> ToBoolArray(int index);
  std::vector<float> ToFloatArray(int index);
  std::vector<int> ToIntArray(int index);
  std::vector<std::string> ToStringArray(int index);
  core::Value GetObject(int index);
  /// Null for everything but the handle of an object that lives.
  engine::Object* ToUserDataObject(int index);

  // Bytes that scripts pass on by address and length
  /// Lends bytes to scripts by their address while it lives; never a null address. The bytes must stay where they are.
  class Pinned {
   public:
    Pinned(LuaState& state, const char* address, std::size_t size)
        : state_(&state), entry_(state.pinned_.emplace(address, size)) {}
    Pinned(const Pinned&) = delete;
    Pinned& operator=(const Pinned&) = delete;
    ~Pinned() {
      if (state_) state_->pinned_.erase(entry_);
    }

   private:
    engine::Ptr<LuaState> state_;
    std::multimap<const char*, std::size_t>::iterator entry_;
  };
  /// Pins the bytes and pushes their address as light userdata, or as a number.
  [[nodiscard]] Pinned NewUnManageUserData(std::string_view bytes);
  [[nodiscard]] Pinned NewUnManageMem(std::string_view bytes);
  /// `length` bytes from the address at `index`: pinned bytes, a userdata of the script's own, or the bytes of a text.
  /// Nothing for nil. Throws core::BadValue for any other address and for a length beyond what is there.
  std::optional<std::string> CopyBytesFromUnManaged(int index, int length);

  // References to values in the registry; see Reference for one that releases itself.
  int L_Ref();                   // pops the value; -1 for nil
  void L_Unref(int& reference);  // becomes -1
  void PushReference(int reference);

  // Calls
  /// Pushes the error handler and returns its position.
  int AddErrorRef();
  /// Calls the function below its arguments. 0 when it went well; otherwise 2, with the error logged and left on the
  /// stack.
  int PCall(int numArgs, int numResults, int errFunc);
  /// "<the text on top>\n\nStackInfo:\n"
  std::string ConstructString();
  /// Runs source text and returns what it returns. Throws ScriptError.
  core::List DoString(std::string_view chunk);
  /// Requires as the script function of that name; the module's value is dropped. Throws ScriptError.
  void Require(std::string_view module);

 private:
  friend class ScriptCalls;

  [[noreturn]] static void Closed();
  /// The handle, with room for some more values on the stack.
  lua_State* Room(int values = 4) const;
  /// The same, once there is a table at the position.
  lua_State* WithTable(int index) const;
  /// The position itself, or one that holds nothing when it lies below the stack.
  int Inside(int index) const;
  core::List RunTop(int numArgs);

  /// Makes the coroutine fail, or go on, as Interrupt, Resume and MakeRoom have said last.
  static void FollowInterrupt(lua_State* lua) noexcept;
  /// Makes the script that runs collect its garbage, and fail if it still holds too much.
  static void MakeRoom() noexcept;

  static inline lua_State* running_ = nullptr;
  ScriptMemory memory_{MakeRoom};
  lua_State* lua_ = nullptr;                        // the coroutine that runs now, or the script itself
  std::multimap<const char*, std::size_t> pinned_;  // address to size
};

/// Puts the stack back to the height that it had.
class StackGuard {
 public:
  explicit StackGuard(LuaState& state) : state_(state), top_(state.GetTop()) {}
  StackGuard(const StackGuard&) = delete;
  StackGuard& operator=(const StackGuard&) = delete;
  ~StackGuard();

 private:
  LuaState& state_;
  int top_;
};

}  // namespace script
