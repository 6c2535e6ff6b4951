#include "core/utf8.h"
#include "messaging/audio/mirl_audio_data.h"
#include "messaging/files.h"
#include "messaging/mirl_client.h"
#include "messaging/operations.h"
#include "script/host/binding.h"
#include "script/host/convert_results.h"

namespace script {
namespace {

using namespace com::zemo::mirl;

template <class T>
const T& Given(const T& argument) {
  return argument;
}
/// What may be a text or bytes: to scripts both are the same, so bytes are what cannot be a text.
core::Value Given(const core::Value& content) {
  if (content.isNil()) return content;
  const std::string text = com::zemo::Convert<std::string>(content);
  return core::IsUtf8(text) ? core::Value(text) : core::Value::OfBytes(text);
}

/// An operation as scripts call it: with a callback before its arguments, which tells whether it was sent; or without
/// one, which waits and returns the error code and the results. A timeout comes last.
template <auto operation>
struct Ways;
template <class... R, class... A, Request<R...> (*operation)(A...)>
struct Ways<operation> {
  static bool Send(MirlClient& client, typename Delivery<R...>::Callback done, A... arguments, int timeout) {
    if (!done) throw std::invalid_argument("a callback is missing");
    return client.Send(operation(Given(arguments)...), std::move(done), timeout);
  }
  static std::tuple<int, R...> Wait(MirlClient& client, A... arguments, int timeout) {
    return client.Wait(operation(Given(arguments)...), timeout);
  }
};

/// Attributes that scripts leave out are empty, not nil.
struct NoAttrs {
  operator MaybeText() const { return ""; }
};

constexpr int kSlow = 120;  // seconds, for what the service has to think about and for files

class Client : public Class<MirlClient> {
 public:
  using Class::Class;

  template <auto operation, auto... defaults>
  Client& Asks(const char* name) {
    return AsksFor<0, operation, defaults...>(name);
  }
  template <int timeout, auto operation, auto... defaults>
  Client& AsksFor(const char* name) {
    Method<Sends<timeout, operation, defaults...>, Waits<timeout, operation, defaults...>>(name);
    return *this;
  }
  /// Two forms, of which the first that takes the arguments is taken.
  template <int timeout, auto one, auto other, auto... defaults>
  Client& AsksEither(const char* name) {
    Method<Sends<timeout, one, defaults...>, Sends<timeout, other, defaults...>, Waits<timeout, one, defaults...>,
           Waits<timeout, other, defaults...>>(name);
    return *this;
  }

  template <int timeout, auto operation, auto... defaults>
  static constexpr auto Sends = WithDefaults<&Ways<operation>::Send, defaults..., timeout>{};
  template <int timeout, auto operation, auto... defaults>
  static constexpr auto Waits = WithDefaults<&Ways<operation>::Wait, defaults..., timeout>{};
};

constexpr auto kEnglishName = [](TranslateLanguage language) { return GetTranslatedLanguage(language); };

Request<> SetLanguage(TranslateLanguage language) {
  return SetTranslatedLanguage(kEnglishName(language));
}
Request<std::optional<TranslatedInfo>> TranslateBetween(const std::string& text, TranslateLanguage destination,
                                                        TranslateLanguage source, TranslateType type,
                                                        ProfanityType profanity) {
  return Translate(text, kEnglishName(destination), kEnglishName(source), type, profanity);
}
template <auto& unread>
Request<Counts> Unread(const MaybeIds& ids, const MaybeTypes& mTypes) {
  return unread(ids, 0, mTypes);
}

void ExposeMessages(lua_State* lua) {
  constexpr Empty kNone{};
  constexpr NoAttrs kNoAttrs{};
  constexpr std::int64_t k0 = 0;
  Client(lua, "com.zemo.mirl.MirlClient")
      .Asks<&GetServerTime>("GetServerTime")
      .Asks<&SendChat, kNoAttrs>("SendChat")
      .Asks<&SendGroupChat, kNoAttrs>("SendGroupChat")
      .Asks<&SendRoomChat, kNoAttrs>("SendRoomChat")
      .Asks<&SendCmd, kNoAttrs>("SendCmd")
      .Asks<&SendGroupCmd, kNoAttrs>("SendGroupCmd")
      .Asks<&SendRoomCmd, kNoAttrs>("SendRoomCmd")
      .Asks<&SendMessage, kNoAttrs>("SendMessage")
      .Asks<&SendGroupMessage, kNoAttrs>("SendGroupMessage")
      .Asks<&SendRoomMessage, kNoAttrs>("SendRoomMessage")

      .Asks<&GetGroupChat, k0, k0, k0>("GetGroupChat")
      .Asks<&GetGroupMessage, k0, k0, k0, kNone>("GetGroupMessage")
      .Asks<&GetGroupChatByMessageId, k0, k0>("GetGroupChatByMessageId")
      .Asks<&GetGroupMessageByMessageId, k0, k0, kNone>("GetGroupMessageByMessageId")
      .Asks<&GetRoomChat, k0, k0, k0>("GetRoomChat")
      .Asks<&GetRoomMessage, k0, k0, k0, kNone>("GetRoomMessage")
      .Asks<&GetRoomChatByMessageId, k0, k0>("GetRoomChatByMessageId")
      .Asks<&GetRoomMessageByMessageId, k0, k0, kNone>("GetRoomMessageByMessageId")
      .Asks<&GetBroadcastChat, k0, k0, k0>("GetBroadcastChat")
      .Asks<&GetBroadcastMessage, k0, k0, k0, kNone>("GetBroadcastMessage")
      .Asks<&GetBroadcastChatByMessageId, k0, k0>("GetBroadcastChatByMessageId")
      .Asks<&GetBroadcastMessageByMessageId, k0, k0, kNone>("GetBroadcastMessageByMessageId")
      .Asks<&GetP2PChat, k0, k0, k0>("GetP2PChat")
      .Asks<&GetP2PMessage, k0, k0, k0, kNone>("GetP2PMessage")
      .Asks<&GetP2PChatByMessageId, k0, k0>("GetP2PChatByMessageId")
      .Asks<&GetP2PMessageByMessageId, k0, k0, kNone>("GetP2PMessageByMessageId")
      .Asks<&GetChat>("GetChat")
      .Asks<&GetMessage>("GetMessage")
      .Asks<&DeleteChat>("DeleteChat")
      .Asks<&DeleteMessage>("DeleteMessage")

      .Asks<&ClearUnread>("ClearUnread")
      .Asks<&GetSession>("GetSession")
      .Asks<&RemoveSession, false>("RemoveSession")
      .Asks<&GetP2PConversationList, kNone, k0>("GetP2PConversationList")
      .Asks<&GetP2PUnreadConversationList, kNone, k0>("GetP2PUnreadConversationList")
      .Asks<&GetGroupConversationList, kNone, k0>("GetGroupConversationList")
      .Asks<&GetGroupUnreadConversationList, kNone, k0>("GetGroupUnreadConversationList")
      .Asks<&GetUnreadConversationList, true, kNone, k0>("GetUnreadConversationList")
      .AsksEither<0, &Unread<GetP2PUnread>, &GetP2PUnread, kNone>("GetP2PUnread")
      .AsksEither<0, &Unread<GetGroupUnread>, &GetGroupUnread, kNone>("GetGroupUnread")
      .Method<Client::Sends<0, &GetUnread, false>, Client::Sends<0, &GetUnreadAndLogout, false, false>,
              Client::Waits<0, &GetUnread, false>, Client::Waits<0, &GetUnreadAndLogout, false, false>>("GetUnread");
}

void ExposeLanguages(lua_State* lua) {
  constexpr Empty kNone{};
  constexpr auto kChat = TranslateType::Chat;
  constexpr auto kOff = ProfanityType::Off;
  Client(lua, "com.zemo.mirl.MirlClient")
      .AsksEither<0, &SetLanguage, &SetTranslatedLanguage>("SetTranslatedLanguage")
      .Method<Client::Sends<0, &TranslateBetween, TranslateLanguage::None, kChat, kOff>,
              Client::Sends<0, &Translate, kNone, kChat, kOff>,
              Client::Waits<0, &TranslateBetween, TranslateLanguage::None, kChat, kOff>,
              Client::Waits<0, &Translate, kNone, kChat, kOff>>("Translate")
      .Method<&GetTranslatedLanguage>("GetTranslatedLanguage");
  Client(lua, "com.zemo.mirl.MirlClient")
      .Asks<&Profanity, false>("Profanity")
      .AsksFor<kSlow, &SpeechToText, kNone, 0>("SpeechToText")
      .AsksFor<kSlow, &SpeechTranslate, kNone, kNone, 0>("SpeechTranslate")
      .AsksFor<kSlow, &TextCheck, kNone>("TextCheck")
      .AsksFor<kSlow, &ImageCheck, kNone>("ImageCheck")
      .AsksFor<kSlow, &AudioCheck, kNone, 0, kNone>("AudioCheck")
      .AsksFor<kSlow, &VideoCheck, kNone>("VideoCheck");
}

void ExposeFiles(lua_State* lua) {
  constexpr Empty kNone{};
  // A file has an extension as well, which may be left out.
  Client(lua, "com.zemo.mirl.MirlClient")
      .Method<Client::Sends<kSlow, &SendFile, kNone, kNone>, Client::Sends<kSlow, &SendAudio, kNone>,
              Client::Waits<kSlow, &SendFile, kNone, kNone>, Client::Waits<kSlow, &SendAudio, kNone>>("SendFile")
      .Method<Client::Sends<kSlow, &SendGroupFile, kNone, kNone>, Client::Sends<kSlow, &SendGroupAudio, kNone>,
              Client::Waits<kSlow, &SendGroupFile, kNone, kNone>, Client::Waits<kSlow, &SendGroupAudio, kNone>>(
          "SendGroupFile")
      .Method<Client::Sends<kSlow, &SendRoomFile, kNone, kNone>, Client::Sends<kSlow, &SendRoomAudio, kNone>,
              Client::Waits<kSlow, &SendRoomFile, kNone, kNone>, Client::Waits<kSlow, &SendRoomAudio, kNone>>(
          "SendRoomFile")
      .Method<Client::Sends<kSlow, &UploadFile, kNone, kNone>, Client::Sends<kSlow, &UploadAudio, kNone>,
              Client::Waits<kSlow, &UploadFile, kNone, kNone>, Client::Waits<kSlow, &UploadAudio, kNone>>("UploadFile");
}

void ExposePeople(lua_State* lua) {
  constexpr Empty kNone{};
  using Key = std::string;
  Client(lua, "com.zemo.mirl.MirlClient")
      .Asks<&AddFriends>("AddFriends")
      .Asks<&DeleteFriends>("DeleteFriends")
      .Asks<&GetFriends>("GetFriends")
      .Asks<&AddBlacklist>("AddBlacklist")
      .Asks<&DeleteBlacklist>("DeleteBlacklist")
      .Asks<&GetBlacklist>("GetBlacklist")
      .Asks<&GetOnlineUsers>("GetOnlineUsers")
      .Asks<&SetUserInfo, kNone, kNone>("SetUserInfo")
      .Asks<&GetUserInfo>("GetUserInfo")
      .Asks<&GetUserPublicInfo<Key>>("GetUserPublicInfo")

      .Asks<&AddGroupMembers>("AddGroupMembers")
      .Asks<&DeleteGroupMembers>("DeleteGroupMembers")
      .Asks<&GetGroupMembers>("GetGroupMembers")
      .Asks<&GetGroupCount>("GetGroupCount")
      .Asks<&GetUserGroups>("GetUserGroups")
      .Asks<&SetGroupInfo, kNone, kNone>("SetGroupInfo")
      .Asks<&GetGroupInfo>("GetGroupInfo")
      .Asks<&GetGroupPublicInfo>("GetGroupPublicInfo")
      .Asks<&GetGroupsPublicInfo<Key>>("GetGroupsPublicInfo")

      .Asks<&EnterRoom>("EnterRoom")
      .Asks<&EnterRooms>("EnterRooms")
      .Asks<&LeaveRoom>("LeaveRoom")
      .Asks<&GetUserRooms>("GetUserRooms")
      .Asks<&SetRoomInfo, kNone, kNone>("SetRoomInfo")
      .Asks<&GetRoomInfo>("GetRoomInfo")
      .Asks<&GetRoomPublicInfo>("GetRoomPublicInfo")
      .Asks<&GetRoomsPublicInfo<Key>>("GetRoomsPublicInfo")
      .Asks<&GetRoomMembers>("GetRoomMembers")
      .Asks<&GetRoomMemberCount>("GetRoomMemberCount")
      .Asks<&GetUserRoomLastMessage, kNone>("GetUserRoomLastMessage")

      .Asks<&AddAttributes>("AddAttributes")
      .Asks<&GetAttributes>("GetAttributes")
      .Asks<&AddDebugLog>("AddDebugLog")
      .Asks<&AddDevice, kNone>("AddDevice")
      .Asks<&RemoveDevice, kNone>("RemoveDevice")
      .Asks<static_cast<Request<> (*)(MessageCategory, std::int64_t, const MaybeTypes&)>(&AddDevicePushOption), kNone>(
          "AddDevicePushOption")
      .Asks<static_cast<Request<> (*)(MessageCategory, std::int64_t, const MaybeTypes&)>(&RemoveDevicePushOption),
            kNone>("RemoveDevicePushOption")
      .Asks<&GetDevicePushOption>("GetDevicePushOption")
      .Asks<&DataGet>("DataGet")
      .Asks<&DataSet>("DataSet")
      .Asks<&DataDelete>("DataDelete");
}

}  // namespace

void ExposeMessagingOperations(lua_State* lua) {
  ExposeMessages(lua);
  ExposeLanguages(lua);
  ExposeFiles(lua);
  ExposePeople(lua);
}

}  // namespace script
