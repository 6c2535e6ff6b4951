/*
 * Keeps the single LuaInstance and replaces or drops its interpreter through
 * ScriptCalls::WhenIdle, so that no script loses the interpreter it runs in. Update ticks the
 * interpreter at intervals and then runs the postponed work. Table aliases live beside the
 * interpreter and outlast an Init.
 */
#include "script/host/lua_instance.h"

#include "common/log/game_debug_log.h"
#include "engine/clock.h"
#include "script/host/script_calls.h"

namespace script {

using Game::Common::GameDebugLog;

LuaInstance& LuaInstance::Instance() {
  if (!instance_) instance_ = std::make_unique<LuaInstance>();
  return *instance_;
}

void LuaInstance::Init(const std::string& luaRootPath) {
  ScriptCalls::WhenIdle([luaRootPath] {
    LuaInstance& instance = Instance();
    // The old interpreter goes before the new one is built, so the two never overlap and Get
    // returns null in between.
    instance.m_LuaState.reset();
    instance.m_LuaState = std::make_unique<LuaState>();
    LuaState& state = *instance.m_LuaState;
    state.GetGlobal("package");
    state.PushString(luaRootPath + "?.txt");
    state.SetField(-2, "path");
    state.Pop(1);
    GameDebugLog::Log("init lua state " + luaRootPath);
  });
}

void LuaInstance::Dispose() {
  ScriptCalls::WhenIdle([] {
    if (instance_) instance_->m_LuaState.reset();  // what it destroys may still ask for the instance
    instance_.reset();
  });
}

void LuaInstance::Clear() {
  if (m_LuaState) m_LuaState->Tick();
}

void LuaInstance::Update() {
  // After a tick at 10.0 s the next one comes in the first frame past 11.0 s.
  if (engine::Clock::time() - lastGCTime > GCInterval) {
    Clear();
    lastGCTime = engine::Clock::time();
  }
  ScriptCalls::RunWaiting();  // last: this instance may be gone afterwards
}

void LuaInstance::InitAliasIndex(int index) {
  aliasIndex_ = index;
  // A negative index creates no config but empties an existing one. Without a config
  // AddAliasConfig drops its input and GetAliasFilePath returns the path unchanged.
  if (index >= 0 && !aliasConfig_) aliasConfig_.emplace();
  if (aliasConfig_) aliasConfig_->Clear();
  engine::Log::Info("alias index:" + std::to_string(index));
}
void LuaInstance::AddAliasConfig(const std::string& tableName, std::vector<std::string> aliases) {
  if (aliasConfig_) aliasConfig_->AddConfig(tableName, std::move(aliases));
}
std::string LuaInstance::GetAliasFilePath(const std::string& filePath) const {
  return aliasConfig_ ? aliasConfig_->GetFilePath(filePath, aliasIndex_) : filePath;
}

void LuaInstance::StackDump() const {
  GameDebugLog::Log("\nbegin dump lua stack\n");
  for (int i = 1; m_LuaState && i <= m_LuaState->GetTop(); ++i) {
    const int type = m_LuaState->Type(i);
    // 4, 3 and 1 are LUA_TSTRING, LUA_TNUMBER and LUA_TBOOLEAN; values of other types are logged
    // by type name only.
    if (type == 4) {
      GameDebugLog::Log("'" + m_LuaState->ToString(i) + "' ");
    } else if (type == 3) {
      GameDebugLog::Log(m_LuaState->ToString(i) + " ");
    } else if (type == 1) {
      GameDebugLog::Log(m_LuaState->ToBoolean(i) ? "true " : "false ");
    } else {
      GameDebugLog::Log("'" + std::string(LuaState::TypeName(type)) + "' ");
    }
  }
  GameDebugLog::Log("\nend dump lua stack\n");
}

}  // namespace script
