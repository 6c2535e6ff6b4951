#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "script/host/lua_state.h"
#include "script/host/lua_table_alias_config.h"

namespace script {

/// Holds the one interpreter of the client. Main thread only.
class LuaInstance final : public engine::Object {
 public:
  /// Returns the one, made on first use without an interpreter.
  static LuaInstance& Instance();
  static bool HasInstance() { return instance_ != nullptr; }

  /// Starts an interpreter, in place of the one before; loose modules are "<luaRootPath>?.txt". Like Dispose it waits
  /// for the end of the script that asks for it.
  void Init(const std::string& luaRootPath);
  void Dispose();
  /// Null until Init and after Dispose.
  LuaState* Get() const { return m_LuaState.get(); }

  void Clear();
  /// Call once a frame.
  void Update();

  /// Which alias counts from now on; -1 for none. Forgets all aliases.
  void InitAliasIndex(int index);
  void AddAliasConfig(const std::string& tableName, std::vector<std::string> aliases);
  std::string GetAliasFilePath(const std::string& filePath) const;
  int aliasIndex() const { return aliasIndex_; }

  /// Logs what lies on the interpreter's stack.
  void StackDump() const;

  std::unique_ptr<LuaState> m_LuaState;

 private:
  static constexpr float GCInterval = 1;  // seconds

  static inline std::unique_ptr<LuaInstance> instance_;
  static inline float lastGCTime = 0;

  std::optional<LuaTableAliasConfig> aliasConfig_;
  int aliasIndex_ = -1;
};

}  // namespace script
