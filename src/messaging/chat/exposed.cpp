/*
 * Registers the chat classes in a Lua state, so that scripts can use them by name. ExposeChat is
 * the way in and runs the manager's half, then the voice half. Most methods are bound directly;
 * lambdas stand in where the script's parameters differ from those in C++, and WithDefaults gives
 * the values for last arguments that may be left out.
 */
#include "messaging/chat/chat_manager.h"
#include "messaging/chat/voice_manager.h"
#include "messaging/mirl_client.h"
#include "script/host/binding.h"

namespace script {
namespace {

using namespace Game::Logic::Chat;

void ExposeManager(lua_State* lua) {
  using C = ChatManager;
  Enumeration<ChatTipType>(lua, "Game.Logic.Chat.ChatTipType");
  // The strings are the names that scripts use, so changing one breaks the scripts that call it.
  // Init gets a lambda that spells out its parameters. ErrorCode gets one because it is static,
  // and the manager it receives goes unused.
  Class<C, engine::Component>(lua, "Game.Logic.Chat.ChatManager")
      .Singleton()
      .Fields<&C::RequestMsgCountAtTheSameTime>()
      .Method<[](C& chat, const std::string& dispatch, int pid, std::int64_t uid, const std::string& token,
                 const std::string& version, const std::string& lang, const core::Value& attrs, bool reconnect,
                 int timeout) { chat.Init(dispatch, pid, uid, token, version, lang, attrs, reconnect, timeout); }>(
          "Init")
      .Method<WithDefaults<&C::ReLogin, Empty{}>{}>("ReLogin")
      .Methods<&C::Close, &C::GetClient, &C::AddDeviceNew, &C::RemoveDeviceNew, &C::AddDevice, &C::RemoveDevice,
               &C::SendMessage, &C::SendGroupMessage, &C::GetGroupMessage, &C::GetUnreadMessage, &C::CleanUnreadMessage,
               &C::GetP2pUnreadInfos, &C::GetGroupUnreadInfos, &C::GetSession, &C::SetTranslateLanguage,
               &C::GetLangType, &C::PushToTaskQueue, &C::RunRequestTask>()
      // Its callback has never been called.
      .Method<WithDefaults<[](C& chat, std::int64_t ouid, bool desc, int num, std::int64_t begin, std::int64_t end,
                              std::int64_t lastid, const C::TypeList& mtypes, int timeout, const core::Value&) {
        // The last argument ends here. Scripts get the page through the event
        // CEOnGetP2pHistoryMessage instead.
        chat.GetP2PMessage(ouid, desc, num, begin, end, lastid, mtypes, timeout);
      },
                           Empty{}>{}>("GetP2PMessage")
      .Method<WithDefaults<&C::Translate, Empty{}>{}>("Translate")
      .Method<WithDefaults<[](C&, int errorCode, ChatTipType type) { C::ErrorCode(errorCode, type); },
                           ChatTipType::Default>{}>("ErrorCode")
      .Methods<&C::OnLoginOk, &C::OnClose, &C::OnError, &C::OnKickOut, &C::OnKickOutRoom, &C::OnConnecting,
               &C::OnRecvMessage, &C::OnRecvGroupMessage, &C::OnRecvRoomMessage, &C::OnRecvBroadcastMessage,
               &C::OnRecvFile, &C::OnRecvGroupFile, &C::OnRecvRoomFile, &C::OnRecvBroadcastFile>();
}

void ExposeVoice(lua_State* lua) {
  using V = VoiceManager;
  Class<V, engine::Component>(lua, "Game.Logic.Chat.VoiceManager")
      .Singleton()
      .Methods<&V::StartRecord, &V::StopRecord, &V::PlayVoice, &V::StopVoice>();
  // Registered under a bare name and without Singleton, unlike the two managers.
  Class<iPhoneSpeaker, engine::Component>(lua, "iPhoneSpeaker").Methods<&iPhoneSpeaker::ForceToSpeaker>();
}

}  // namespace

// Both halves have internal linkage, so a further chat class has to be added to one of them or
// called from here.
void ExposeChat(lua_State* lua) {
  ExposeManager(lua);
  ExposeVoice(lua);
}

}  // namespace script
