/*
 * Gives Lua the messaging client's enumerations, records, quest processor and login.
 * ExposeMessaging binds the named numbers first, then the records with their fields, then the
 * processor whose callback fields a script fills, and last the client itself. Each form of login
 * exists once with a callback and once as a call that waits and returns the result; both build
 * their Credentials through the overloads of Read.
 */
#include "messaging/error_code.h"
#include "messaging/make_shared.h"
#include "messaging/mirl_client.h"
#include "messaging/mirl_quest_processor.h"
#include "script/host/binding.h"
#include "script/host/convert_results.h"

namespace script {
namespace {

using namespace com::zemo::mirl;

void ExposeKinds(lua_State* lua) {
  Enumeration<MessageType>(lua, "com.zemo.mirl.MessageType");
  Enumeration<MessageCategory>(lua, "com.zemo.mirl.MessageCategory");
  Enumeration<ConversationType>(lua, "com.zemo.mirl.ConversationType");
  Enumeration<TranslateLanguage>(lua, "com.zemo.mirl.TranslateLanguage");
  Enumeration<IMLIB_MessageType>(lua, "com.zemo.mirl.IMLIB_MessageType");
  Enumeration<TranslateType>(lua, "com.zemo.mirl.MirlClient.TranslateType");
  Enumeration<ProfanityType>(lua, "com.zemo.mirl.MirlClient.ProfanityType");
  Enumeration<com::zemo::ClientStatus>(lua, "com.zemo.mirl.MirlClient.ClientStatus");
  // Starts at 200001 and covers 999 numbers, so the last is 200999, MIRL_EC_UNKNOWN_ERROR; numbers
  // in the gaps have no name.
  Enumeration<ErrorCode, 200001, 999>(lua, "com.zemo.mirl.ErrorCode");
  // Four calls fill one script name because the transport's codes lie far apart: 0, then 10001 to
  // 10012, 20001 to 20014 and 30001 to 30002. A code added past the end of a range needs a larger
  // count here.
  Enumeration<com::zemo::ErrorCode, 0, 1>(lua, "com.zemo.ErrorCode");
  Enumeration<com::zemo::ErrorCode, 10001, 12>(lua, "com.zemo.ErrorCode");
  Enumeration<com::zemo::ErrorCode, 20001, 14>(lua, "com.zemo.ErrorCode");
  Enumeration<com::zemo::ErrorCode, 30001, 2>(lua, "com.zemo.ErrorCode");
}

/// Scripts know some fields by a second, short name.
template <class T>
void ExposeMessage(lua_State* lua, const char* name) {
  Class<T> message(lua, name);
  message.Fields().template Field<&T::messageType>("mtype").template Field<&T::modifiedTime>("mtime");
  // The requires tests leave out the short name at compile time for a record without that member,
  // so one template serves all three records.
  if constexpr (requires { &T::messageId; }) message.template Field<&T::messageId>("mid");
  if constexpr (requires { &T::cursorId; }) message.template Field<&T::cursorId>("id");
}

void ExposeRecords(lua_State* lua) {
  Class<FileInfo>(lua, "com.zemo.mirl.FileInfo").Fields();
  Class<TranslatedInfo>(lua, "com.zemo.mirl.TranslatedInfo").Fields();
  ExposeMessage<MirlMessage>(lua, "com.zemo.mirl.MirlMessage");
  ExposeMessage<HistoryMessage>(lua, "com.zemo.mirl.HistoryMessage");
  ExposeMessage<RetrievedMessage>(lua, "com.zemo.mirl.RetrievedMessage");
  Class<HistoryMessageResult>(lua, "com.zemo.mirl.HistoryMessageResult")
      .Fields()
      .Field<&HistoryMessageResult::lastCursorId>("lastId");
  Class<Conversation>(lua, "com.zemo.mirl.Conversation").Fields();
  Class<CheckResult>(lua, "com.zemo.mirl.CheckResult").Fields();
  Class<TextCheckResult>(lua, "com.zemo.mirl.TextCheckResult").Fields();
  Class<RegressiveStrategy>(lua, "com.zemo.mirl.RegressiveStrategy").Fields();
}

void ExposeProcessor(lua_State* lua) {
  using P = MirlQuestProcessor;
  // The list is written by hand: five events of session, login and rooms, and 4 x 4 = 16 pushes,
  // for message, chat, cmd and file by peer, group, room and broadcast. A new callback stays out
  // of the scripts' reach until it is added.
  Class<P>(lua, "com.zemo.mirl.MirlQuestProcessor")
      .Maker<[] { return MakeShared<P>(); }>()
      .Fields<&P::SessionClosedCallback, &P::ReloginWillStartCallback, &P::ReloginCompletedCallback,
              &P::KickoutCallback, &P::KickoutRoomCallback, &P::PushMessageCallback, &P::PushGroupMessageCallback,
              &P::PushRoomMessageCallback, &P::PushBroadcastMessageCallback, &P::PushChatCallback,
              &P::PushGroupChatCallback, &P::PushRoomChatCallback, &P::PushBroadcastChatCallback, &P::PushCmdCallback,
              &P::PushGroupCmdCallback, &P::PushRoomCmdCallback, &P::PushBroadcastCmdCallback, &P::PushFileCallback,
              &P::PushGroupFileCallback, &P::PushRoomFileCallback, &P::PushBroadcastFileCallback>();
}

/// Reports the client's errors to a script.
class ScriptRecorder final : public com::zemo::common::ErrorRecorder {
 public:
  // Needs a function that is not empty, because RecordError calls it unchecked; ExposeClient makes
  // a recorder only when it has one.
  explicit ScriptRecorder(std::function<void(std::string)> report) : report_(std::move(report)) {}
  void RecordError(const std::exception& exception) override { report_(exception.what()); }
  void RecordError(std::string_view message) override { report_(std::string(message)); }
  void RecordError(std::string_view message, const std::exception& exception) override {
    report_(std::string(message) + " " + exception.what());
  }

 private:
  const std::function<void(std::string)> report_;
};

using Texts = std::map<std::string, std::string>;

/// The credentials as the forms of a login have them.
Credentials Read(const std::string& token) {
  return {.token = token};
}
Credentials Read(const std::string& token, std::int64_t ts) {
  return {.token = token, .ts = ts};
}
Credentials Read(const std::string& token, Texts attr, TranslateLanguage language) {
  return {.token = token, .attr = std::move(attr), .lang = GetTranslatedLanguage(language)};
}
// Takes ts before attr, as this form of login has them, but fills Credentials by position, in the
// order token, attr, ts, lang.
Credentials Read(const std::string& token, std::int64_t ts, Texts attr, TranslateLanguage language) {
  return {token, std::move(attr), ts, GetTranslatedLanguage(language)};
}
Credentials Read(const std::string& token, Texts attr, std::int64_t ts, const std::string& lang) {
  return {token, std::move(attr), ts, lang};
}

// A is named explicitly where the form is bound, since a pack before timeout cannot be deduced.
// Those types choose the Read overload: LogIn<Text, Number> calls Read(token, ts). The true it
// returns means that the login was handed to the client, not that it succeeded; done hears the
// outcome.
template <class... A>
bool LogIn(MirlClient& client, AuthDelegate done, A... arguments, int timeout) {
  if (!done) throw std::invalid_argument("a callback is missing");
  client.Login(std::move(done), Read(arguments...), timeout);
  return true;
}
/// Returns the error code, and whether it went well.
template <class... A>
std::tuple<int, bool> LogInAndWait(MirlClient& client, A... arguments, int timeout) {
  // Starts false, so a login that leaves it untouched counts as failed.
  bool ok = false;
  const int errorCode = client.Login(ok, Read(arguments...), timeout);
  return {errorCode, ok};
}

void ExposeClient(lua_State* lua) {
  using C = MirlClient;
  using Text = std::string;
  using Number = std::int64_t;
  using Language = TranslateLanguage;
  // Pid goes by two names, Pid and ProjectId. GetCoreClient yields true or nil, so a script can
  // test for the core client without getting hold of it. Under Login the callback forms stand
  // before the waiting ones.
  Class<C>(lua, "com.zemo.mirl.MirlClient")
      .Maker<&C::Create>()
      .Method<&C::getInstance>("getInstance")
      .Method<&C::reset>("reset")
      .Properties<&C::Pid, &C::Uid, &C::Status>()
      .Property<&C::Pid>("ProjectId")
      .Property<[](C& client) { return client.ConnectTimeout.load(); },
                [](C& client, int seconds) { client.ConnectTimeout = seconds; }>("ConnectTimeout")
      .Property<[](C& client) { return client.QuestTimeout.load(); },
                [](C& client, int seconds) { client.QuestTimeout = seconds; }>("QuestTimeout")
      .Property<[](C& client) { return client.errorRecorder() != nullptr; },
                [](C& client, std::function<void(std::string)> report) {
                  // An empty function becomes a null recorder instead of being wrapped, for
                  // calling it would throw std::bad_function_call. Reading the property tells only
                  // whether a recorder is set; it does not return the function.
                  client.SetErrorRecorder(report ? std::make_shared<ScriptRecorder>(std::move(report)) : nullptr);
                }>("ErrorRecorder")
      .Method<&C::ConnectionIsAlive>("ConnectionIsAlive")
      .Method<&C::SetRegressiveStrategy>("SetRegressiveStrategy")
      .Method<[](C& client) { return client.GetCoreClient() ? std::optional(true) : std::nullopt; }>("GetCoreClient")
      .Method<&LogIn<Text>, &LogIn<Text, Number>, &LogIn<Text, Texts, Language>, &LogIn<Text, Number, Texts, Language>,
              &LogIn<Text, Texts, Number, Text>, &LogInAndWait<Text>, &LogInAndWait<Text, Number>,
              &LogInAndWait<Text, Texts, Language>, &LogInAndWait<Text, Number, Texts, Language>,
              &LogInAndWait<Text, Texts, Number, Text>>("Login")
      .Method<Overload<void(bool)>(&C::Close), Overload<void(bool, bool)>(&C::Close)>("Close")
      .Method<&C::Bye>("Bye")
      .Method<[](const core::Map& message, const std::string& key) {
        MaybeIds ids;
        com::zemo::mirl::ReadField(com::zemo::proto::Message(message), key.c_str(), ids);
        return ids;
      }>("WantLongHashSet");
}

}  // namespace

void ExposeMessaging(lua_State* lua) {
  ExposeKinds(lua);
  ExposeRecords(lua);
  ExposeProcessor(lua);
  ExposeClient(lua);
}

}  // namespace script
