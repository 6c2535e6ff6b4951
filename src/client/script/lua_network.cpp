/*
 * Gives scripts the LuaNetwork library for sending messages to the server and reading received
 * ones. Content comes as an address and a length; its bytes are copied into a host string first,
 * so later work doesn't depend on the script's buffer.
 */
#include "net/net_manager.h"
#include "net/proto/guide_messages.h"
#include "net/proto/message_ids.h"
#include "script/libs/libraries.h"

namespace script {
namespace {

using Game::Common::Net::NetManager;

/// (id, address, length)
int SendNetMessage(lua_State* lua) {
  LuaState& state = LuaState::Of(lua);
  NetManager::GetInstance().Send(state.ToInteger(1), state.CopyBytesFromUnManaged(2, state.ToInteger(3)));
  return 0;
}

int SendNetEmptyMessage(lua_State* lua) {
  // The id is read at index -1, the last argument, which an empty stack doesn't have.
  if (lua_gettop(lua) == 0) throw core::BadValue("a message id is missing");
  NetManager::GetInstance().Send(LuaState::Of(lua).ToInteger(-1), std::string());
  return 0;
}

/// (anything, address, length, guide, step, code)
int SendNetGuideMessage(lua_State* lua) {
  LuaState& state = LuaState::Of(lua);
  PBProto::ExecuteGuide_C2S message;
  // The content stays unset both when the copy gives nothing and when it gives an empty string.
  if (std::optional<std::string> content = state.CopyBytesFromUnManaged(2, state.ToInteger(3));
      content && !content->empty()) {
    message.msg_content = core::Bytes{std::move(*content)};
  }
  message.guide_id = state.ToInteger(4);
  message.step_id = state.ToInteger(5);
  message.msg_code = state.ToInteger(6);
  NetManager::GetInstance().Send(PBProto::ID_EXECUTE_GUIDE, message);
  return 0;
}

/// (address, length), as NetManager.Handle is given them; returns the bytes of the message.
int ReadNetMessage(lua_State* lua) {
  // Takes a light userdata alone, which is a bare pointer; a number or a table is turned away
  // before it could be read as memory.
  if (!lua_islightuserdata(lua, 1)) throw core::BadValue("this is no address of a message");
  return PushResults(lua, LuaState::Of(lua).CopyBytesFromUnManaged(1, Convert<int>::Read(lua, 2)));
}

}  // namespace

void AddLuaNetwork(lua_State* lua) {
  Library(lua, "LuaNetwork")
      .Plain<SendNetMessage>("SendNetMessage")
      .Plain<SendNetEmptyMessage>("SendNetEmptyMessage")
      .Plain<SendNetGuideMessage>("SendNetGuideMessage")
      .Plain<ReadNetMessage>("ReadNetMessage");
}

}  // namespace script
