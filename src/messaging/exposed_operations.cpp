/*
 * Binds the messaging service's operations to the scripts' MirlClient. Each operation is a C++
 * function that builds a Request; Form derives two script functions from its signature, Send with
 * a callback and Wait without, and both pass the Request to the client. Asks, Takes and Says
 * register these under a name, together with defaults for the last arguments and the timeout. The
 * Expose functions are then mostly tables of operations, names and defaults, where the order of
 * forms decides which one a call gets.
 */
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
  // For example, "abc" stays a text, while a lone byte 0xFF is not valid UTF-8 and goes out as
  // bytes.
  return core::IsUtf8(text) ? core::Value(text) : core::Value::OfBytes(text);
}

/// An operation that sends a message, so that it tells the service's time of the message as well.
template <auto send>
constexpr auto kWithTime = nullptr;
// The plus turns the lambda into a plain function pointer, the shape that Form matches. An
// operation that does not return Sent keeps the nullptr above, and a timed Form of it has no
// definition, so using it with Says fails to compile.
template <class... A, Sent (*send)(A...)>
constexpr auto kWithTime<send> = +[](A... arguments) { return WithTime(send(arguments...)); };

/// An operation as scripts call it: with a callback before its arguments, which tells whether it was sent; or without
/// one, which waits and returns the error code and the results. A timeout follows the arguments. The last ones have
/// defaults, it always.
template <auto operation, auto... defaults>
struct Form;
// Deduces results R and arguments A from the operation's signature, so a changed signature changes
// both script functions. Defaults belong to the last parameters, the timeout being the very last:
// in Form<&SendChat, kNoAttrs, 0> the 0 is the timeout and kNoAttrs the argument before it.
template <class... R, class... A, Request<R...> (*operation)(A...), auto... defaults>
struct Form<operation, defaults...> {
  static bool Send(MirlClient& client, typename Delivery<R...>::Callback done, A... arguments, int timeout) {
    // Thrown before the Request is built, so nothing is sent.
    if (!done) throw std::invalid_argument("a callback is missing");
    return client.Send(operation(Given(arguments)...), std::move(done), timeout);
  }
  // A Request<> returns the error code alone; a Request<std::optional<TranslatedInfo>> returns the
  // code and then the translation.
  static std::tuple<int, R...> Wait(MirlClient& client, A... arguments, int timeout) {
    return client.Wait(operation(Given(arguments)...), timeout);
  }
  static constexpr WithDefaults<&Form::Send, defaults...> kSends{};
  static constexpr WithDefaults<&Form::Wait, defaults...> kWaits{};

  using Timed = Form<kWithTime<operation>, defaults...>;
};

/// Attributes that scripts leave out are empty, not nil.
struct NoAttrs {
  // A default is a template argument, which a string literal cannot be; an object of this empty
  // type can, and converts when it is used.
  operator MaybeText() const { return ""; }
};

constexpr int kSlow = 120;  // seconds, for what the service has to think about and for files

// Adds to the script class that exposed.cpp binds under the same name. Asks appends a timeout of 0
// itself, whereas Takes and Says need complete Forms whose last default is the timeout.
class Client : public Class<MirlClient> {
 public:
  explicit Client(lua_State* lua) : Class(lua, "com.zemo.mirl.MirlClient") {}

  /// Under their own names.
  template <auto... operations>
  Client& Asks() {
    (Takes<Form<operations, 0>>(engine::MemberName<operations>()), ...);
    return *this;
  }
  template <auto operation, auto... defaults>
  Client& Asks(std::string_view name) {
    return Takes<Form<operation, defaults..., 0>>(name);
  }
  /// Of several forms, the first that takes the arguments is taken.
  template <class... Forms>
  Client& Takes(std::string_view name) {
    // All sending forms come before all waiting ones, so a call that could be read either way is
    // taken as one with a callback.
    Method<Forms::kSends..., Forms::kWaits...>(name);
    return *this;
  }
  /// Whoever waits gets the time under both names, and an error when the answer has none.
  template <class... Forms>
  Client& Says(std::string_view name, std::string_view withTime) {
    // SendChat with a callback therefore leaves out the time, while a SendChat that waits and both
    // kinds of SendChatWithTime use the timed operation.
    Method<Forms::kSends..., Forms::Timed::kWaits...>(name);
    return Takes<typename Forms::Timed...>(withTime);
  }
};

constexpr Empty kNone{};
constexpr std::int64_t k0 = 0;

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
auto Unread(const MaybeIds& ids, const MaybeTypes& mTypes) {
  // Puts in the 0 for scripts that leave out the middle argument: GetP2PUnread(ids) becomes
  // unread(ids, 0, mTypes) with mTypes at its default, kNone.
  return unread(ids, 0, mTypes);
}

void ExposeMessages(lua_State* lua) {
  constexpr NoAttrs kNoAttrs{};
  // Under the four file names the form for files stands before the one for audio, so a call of
  // either kind that fits both is treated as a file.
  Client(lua)
      .Says<Form<&SendChat, kNoAttrs, 0>>("SendChat", "SendChatWithTime")
      .Says<Form<&SendGroupChat, kNoAttrs, 0>>("SendGroupChat", "SendGroupChatWithTime")
      .Says<Form<&SendRoomChat, kNoAttrs, 0>>("SendRoomChat", "SendRoomChatWithTime")
      .Says<Form<&SendCmd, kNoAttrs, 0>>("SendCmd", "SendCmdWithTime")
      .Says<Form<&SendGroupCmd, kNoAttrs, 0>>("SendGroupCmd", "SendGroupCmdWithTime")
      .Says<Form<&SendRoomCmd, kNoAttrs, 0>>("SendRoomCmd", "SendRoomCmdWithTime")
      .Says<Form<&SendMessage, kNoAttrs, 0>>("SendMessage", "SendMessageWithTime")
      .Says<Form<&SendGroupMessage, kNoAttrs, 0>>("SendGroupMessage", "SendGroupMessageWithTime")
      .Says<Form<&SendRoomMessage, kNoAttrs, 0>>("SendRoomMessage", "SendRoomMessageWithTime")
      .Says<Form<&SendFile, kNone, kNone, kSlow>, Form<&SendAudio, kNone, kSlow>>("SendFile", "SendFileWithTime")
      .Says<Form<&SendGroupFile, kNone, kNone, kSlow>, Form<&SendGroupAudio, kNone, kSlow>>("SendGroupFile",
                                                                                            "SendGroupFileWithTime")
      .Says<Form<&SendRoomFile, kNone, kNone, kSlow>, Form<&SendRoomAudio, kNone, kSlow>>("SendRoomFile",
                                                                                          "SendRoomFileWithTime")
      .Takes<Form<&UploadFile, kNone, kNone, kSlow>, Form<&UploadAudio, kNone, kSlow>>("UploadFile");
}

void ExposeHistory(lua_State* lua) {
  // GetChat and DeleteChat are second names for GetMessage and DeleteMessage. Under the name
  // GetUnread, a call that fits both forms goes to GetUnread and not to GetUnreadAndLogout.
  Client(lua)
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
      .Asks<&GetMessage>("GetChat")
      .Asks<&DeleteMessage>("DeleteChat")
      .Asks<&GetMessage, &DeleteMessage, &ClearUnread, &GetSession>()

      .Asks<&RemoveSession, false>("RemoveSession")
      .Asks<&GetP2PConversationList, kNone, k0>("GetP2PConversationList")
      .Asks<&GetP2PUnreadConversationList, kNone, k0>("GetP2PUnreadConversationList")
      .Asks<&GetGroupConversationList, kNone, k0>("GetGroupConversationList")
      .Asks<&GetGroupUnreadConversationList, kNone, k0>("GetGroupUnreadConversationList")
      .Asks<&GetUnreadConversationList, true, kNone, k0>("GetUnreadConversationList")
      .Takes<Form<&GetUnread, false, 0>, Form<&GetUnreadAndLogout, false, false, 0>>("GetUnread")
      .Takes<Form<&Unread<GetP2PUnread>, kNone, 0>, Form<&GetP2PUnread, kNone, 0>>("GetP2PUnread")
      .Takes<Form<&Unread<GetP2PUnreadTimes>, kNone, 0>, Form<&GetP2PUnreadTimes, kNone, 0>>("GetP2PUnreadTimes")
      .Takes<Form<&Unread<GetGroupUnread>, kNone, 0>, Form<&GetGroupUnread, kNone, 0>>("GetGroupUnread")
      .Takes<Form<&Unread<GetGroupUnreadTimes>, kNone, 0>, Form<&GetGroupUnreadTimes, kNone, 0>>("GetGroupUnreadTimes");
}

void ExposeLanguages(lua_State* lua) {
  constexpr auto kChat = TranslateType::Chat;
  constexpr auto kOff = ProfanityType::Off;
  // A language given as an enumeration value is tried before one given as text. Translate(text,
  // language) with such a value becomes TranslateBetween with source None, Chat, Off and timeout
  // 0. In the speech forms the 0 before kSlow belongs to the operation, and kSlow is the timeout.
  Client(lua)
      .Takes<Form<&SetLanguage, 0>, Form<&SetTranslatedLanguage, 0>>("SetTranslatedLanguage")
      .Takes<Form<&TranslateBetween, TranslateLanguage::None, kChat, kOff, 0>, Form<&Translate, kNone, kChat, kOff, 0>>(
          "Translate")
      .Asks<&Profanity, false>("Profanity")
      .Takes<Form<&SpeechToText, kNone, 0, kSlow>>("SpeechToText")
      .Takes<Form<&SpeechTranslate, kNone, kNone, 0, kSlow>>("SpeechTranslate")
      .Takes<Form<&TextCheck, kNone, kSlow>>("TextCheck")
      .Takes<Form<&ImageCheck, kNone, kSlow>>("ImageCheck")
      .Takes<Form<&AudioCheck, kNone, 0, kNone, kSlow>>("AudioCheck")
      .Takes<Form<&VideoCheck, kNone, kSlow>>("VideoCheck")
      .Method<&GetTranslatedLanguage>("GetTranslatedLanguage");
}

void ExposePeople(lua_State* lua) {
  using Key = std::string;
  using OfCategory = Request<>(MessageCategory, std::int64_t, const MaybeTypes&);
  using OfType = Request<>(std::uint8_t, std::int64_t, const MaybeTypes&);
  using UserInfo = Form<&SetUserInfo, kNone, kNone, 0>;
  // Takes would put the sending form first, so Method gets the two directly, with the waiting one
  // ahead.
  Client(lua).Method<UserInfo::kWaits, UserInfo::kSends>("SetUserInfo");  // a first nil is a text, not a callback
  // Asks without a name uses the C++ name, so renaming AddFriends would rename it for scripts too.
  // Templates and overloads get their names as text. AddDevicePushOption and
  // RemoveDevicePushOption each have an overload by category and one by type, which separate
  // script names keep apart.
  Client(lua)
      .Asks<&AddFriends, &DeleteFriends, &GetFriends, &AddBlacklist, &DeleteBlacklist, &GetBlacklist>()
      .Asks<&GetOnlineUsers, &GetUserInfo>()
      .Asks<&GetUserPublicInfo<Key>>("GetUserPublicInfo")

      .Asks<&AddGroupMembers, &DeleteGroupMembers, &GetGroupMembers, &GetGroupMembersAndOnline, &GetGroupCount,
            &GetGroupCountAndOnline, &GetUserGroups, &GetGroupInfo, &GetGroupPublicInfo>()
      .Asks<&GetGroupsPublicInfo<Key>>("GetGroupsPublicInfo")
      .Asks<&SetGroupInfo, kNone, kNone>("SetGroupInfo")

      .Asks<&EnterRoom, &EnterRooms, &LeaveRoom, &GetUserRooms, &GetRoomInfo, &GetRoomPublicInfo, &GetRoomMembers,
            &GetRoomMemberCount>()
      .Asks<&GetRoomsPublicInfo<Key>>("GetRoomsPublicInfo")
      .Asks<&SetRoomInfo, kNone, kNone>("SetRoomInfo")
      .Asks<&GetUserRoomLastMessage, kNone>("GetUserRoomLastMessage")

      .Asks<&GetServerTime, &AddAttributes, &GetAttributes, &AddDebugLog, &GetDevicePushOption, &DataGet, &DataSet,
            &DataDelete>()
      .Asks<&AddDevice, kNone>("AddDevice")
      .Asks<&RemoveDevice, kNone>("RemoveDevice")
      .Asks<Overload<OfCategory>(&AddDevicePushOption), kNone>("AddDevicePushOption")
      .Asks<Overload<OfType>(&AddDevicePushOption), kNone>("AddDevicePushOptionByType")
      .Asks<Overload<OfCategory>(&RemoveDevicePushOption), kNone>("RemoveDevicePushOption")
      .Asks<Overload<OfType>(&RemoveDevicePushOption), kNone>("RemoveDevicePushOptionByType");
}

}  // namespace

void ExposeMessagingOperations(lua_State* lua) {
  ExposeMessages(lua);
  ExposeHistory(lua);
  ExposeLanguages(lua);
  ExposePeople(lua);
}

}  // namespace script
