/*
 * Delivers message bodies to a script function that is looked up once and kept as a reference.
 * OnDataArrived pushes the arguments, makes the call and then stores the body if the script has
 * set a path on writer_. The look-up is repeated when the running interpreter is no longer the one
 * in lua_.
 */
#include "net/lua_serialization_worker.h"

#include <filesystem>

#include "common/log/game_debug_log.h"
#include "core/data_folder.h"
#include "engine/files/file.h"
#include "script/host/call.h"
#include "script/host/reference.h"

namespace Game::Common::Net {
namespace {

constexpr const char* MSG_LUA_HANDLE_CLASS_NAME = "NetManager";
constexpr const char* MSG_LUA_HANDLE_FUN_NAME = "Handle";

class LuaSerializationWorker final : public ISerilization {
 public:
  LuaSerializationWorker() { Init(); }

  void OnDataArrived(int msgId, std::string_view bytes) override {
    if (lua_.get() != script::RunningState()) Init();  // the scripts have been started anew
    script::LuaState* const lua = handleFun_.state();
    if (!lua) return GameDebugLog::LogError("handleFunRef is nil.");
    const script::StackGuard guard(*lua);
    const int handler = lua->AddErrorRef();
    lua->PushReference(handleFun_.id());
    lua->PushInteger(msgId);
    // Has to stay in scope until PCall has returned, because the script reads the body through
    // this address.
    const auto pinned = lua->NewUnManageUserData(bytes);
    lua->PushInteger(static_cast<std::int64_t>(bytes.size()));
    // Nested calls share writer_. If the outer handler has set "a.bin" and then causes another
    // message, the inner call starts without a path, and "a.bin" is put back at its end.
    const auto outer = std::exchange(writer_.filePath, std::nullopt);  // of a message whose handler has led to this one
    if (BytesFileWriter::Enabled) lua->PushObj(core::Value(engine::Ptr(&writer_)));
    // The count has to match the pushes above: id, address and length make 3, the writer makes 4.
    lua->PCall(BytesFileWriter::Enabled ? 4 : 3, 0, handler);
    if (writer_.filePath && !writer_.filePath->empty()) writer_.Write(bytes);
    writer_.filePath = outer;
  }
  void OnDataArrived(int msgId, const ProtoMessage& message) override {
    if (const auto bytes = ProtoBuff::Serialize(message)) OnDataArrived(msgId, *bytes);
  }
  ProtoMessage DeSerialize(std::string_view) const override { return {}; }

 private:
  void Init() {
    // Stored before the function is looked up, so a missing function is logged once for an
    // interpreter and not for each message.
    lua_ = script::RunningState();
    if (!lua_) return;
    const script::StackGuard guard(*lua_);
    lua_->GetGlobal(MSG_LUA_HANDLE_CLASS_NAME);
    lua_->GetField(-1, MSG_LUA_HANDLE_FUN_NAME);
    if (lua_->IsNil(-1)) {
      GameDebugLog::LogError("SerializationManager.LuaSerializationWorker::C-> function not found!");
    } else {
      handleFun_ = script::Reference(lua_->L(), -1);
    }
  }

  engine::Ptr<script::LuaState> lua_;  // the interpreter that was asked for the function
  script::Reference handleFun_;
  BytesFileWriter writer_;
};

}  // namespace

void BytesFileWriter::Write(std::string_view bytes) const {
  try {
    // An unset path makes value() throw, which is logged like a failure of the file system.
    const std::string path = core::InDataFolder(filePath.value());
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    engine::ReplaceFile(path, bytes);
  } catch (const std::exception& failure) {
    GameDebugLog::LogException(failure);
  }
}

std::unique_ptr<ISerilization> MakeLuaSerializationWorker() {
  return std::make_unique<LuaSerializationWorker>();
}

}  // namespace Game::Common::Net
