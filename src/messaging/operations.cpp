/*
 * Describes calls to the messaging service as Request values and carries none of them out. A
 * function builds a quest with Ask, from a method name and named fields, and in many cases adds a
 * reader made by Answers, which stores fields of the reply in the results by position. Small
 * helpers turn unset arguments into no value, so that their fields are left out of the quest.
 * Where a number can be judged here, the request carries a refusal code. Apart from drawing
 * message numbers from MidGenerator, the code here keeps no state between calls.
 */
#include "messaging/operations.h"

#include "messaging/mid_generator.h"

namespace com::zemo::mirl {
namespace {

using core::Value;

/// Leaves a number out when it is 0 or less.
std::optional<Value> IfAbove0(std::int64_t number) {
  // Callers can therefore pass 0 for "not set": 0 and -5 both give none, while 16000 is passed on
  // as it is.
  return number > 0 ? std::optional<Value>(number) : std::nullopt;
}
/// The same for an empty set.
std::optional<Value> UnlessEmpty(const MaybeTypes& types) {
  // The test for a value has to come first, because looking into an optional that holds nothing is
  // undefined.
  return types && !types->empty() ? IfAny(types) : std::nullopt;
}

}  // namespace

Request<std::int64_t> GetServerTime() {
  return {Ask("getservertime"), Answers(Maybe{"mts"})};
}

// --- Sending --------------------------------------------------------------------------------------------------

Sent SendMessageTo(MessageCategory where, std::int64_t to, std::uint8_t mtype, const Value& body,
                   const MaybeText& attrs) {
  struct Way {
    const char *method, *target;
  };
  // The rows stand in the order of the category numbers, starting at 1. Category 2 takes row 1, so
  // a group message becomes sendgroupmsg with its target under gid. The category must be 1, 2 or
  // 3, as the index is not checked; a new row has to keep this order.
  constexpr Way kWays[] = {{"sendmsg", "to"}, {"sendgroupmsg", "gid"}, {"sendroommsg", "rid"}};
  const Way& way = kWays[static_cast<int>(where) - 1];
  // The number is drawn before the quest is built because it is needed twice: as the field mid and
  // as the preset result. No reader is set, so the result comes from here and not from the reply.
  const std::int64_t mid = MidGenerator::Gen();
  return {.quest = Ask(way.method,
                       {{way.target, to}, {"mid", mid}, {"mtype", mtype}, {"msg", body}, {"attrs", TextOrNil(attrs)}}),
          .answered = {mid}};
}

namespace {

// Lets only types above 50 through to SendMessageTo: 51 is sent, 50 is refused. A refused request
// draws no message number and has a quest without a method name; what matters in it is the error
// code and the text. For type 30 in a group the text ends in "current mtype is 30", since
// std::to_string prints the std::uint8_t as a number and not as a character.
Sent SendOwnType(const char* name, MessageCategory where, std::int64_t to, std::uint8_t mtype, const Value& message,
                 const MaybeText& attrs) {
  if (mtype > 50) return SendMessageTo(where, to, mtype, message, attrs);
  return {.quest = Ask(""),
          .refusal = ErrorCode::MIRL_EC_INVALID_MTYPE,
          .complaint =
              name + std::string(" interface require mtype large than 50, current mtype is ") + std::to_string(mtype)};
}

}  // namespace

Sent SendMessage(std::int64_t uid, std::uint8_t mtype, const Value& message, const MaybeText& attrs) {
  return SendOwnType("SendMesage", MessageCategory::P2PMessage, uid, mtype, message, attrs);
}
Sent SendGroupMessage(std::int64_t groupId, std::uint8_t mtype, const Value& message, const MaybeText& attrs) {
  return SendOwnType("SendGroupMessage", MessageCategory::GroupMessage, groupId, mtype, message, attrs);
}
Sent SendRoomMessage(std::int64_t roomId, std::uint8_t mtype, const Value& message, const MaybeText& attrs) {
  return SendOwnType("SendRoomMessage", MessageCategory::RoomMessage, roomId, mtype, message, attrs);
}

// Turns a request with one result into one with two by wrapping its reader. The result is a
// different Request type, so the fields have to be handed over one by one, and a field not listed
// here takes its default. The time starts at 0 and the message number keeps its preset value.
Request<std::int64_t, std::int64_t> WithTime(Sent request) {
  const std::int64_t mid = std::get<0>(request.answered);
  return {.quest = std::move(request.quest),
          .read =
              [read = std::move(request.read)](const Reply& reply, std::int64_t& number, std::int64_t& mtime) {
                ReadField(reply.answer, "mtime", mtime);
                // SendMessageTo sets no reader, so there may be nothing to call. The number is
                // then left untouched.
                if (read) read(reply, number);
              },
          .answered = {mid, 0},
          .waited = {std::get<0>(request.waited), 0},
          .refusal = request.refusal,
          .complaint = std::move(request.complaint),
          .file = std::move(request.file)};
}

// --- Unread messages ------------------------------------------------------------------------------------------

Request<IdList, IdList> GetUnread(bool clear) {
  // The names stand in the order of the results: peers first, then groups. Both lists have the
  // same type, so the compiler would not notice if they were swapped.
  return {Ask("getunread", {{"clear", clear}}), Answers("p2p", "group")};
}
Request<IdList, IdList, std::int64_t> GetUnreadAndLogout(bool clear, bool gettime) {
  return {Ask("getunread", {{"clear", clear}, {"gettime", gettime}}), Answers("p2p", "group", Maybe{"logouttime"})};
}
Request<> ClearUnread() {
  return {Ask("cleanunread")};
}

Request<Counts, Times> GetP2PUnreadTimes(const MaybeIds& uids, std::int64_t startTime, const MaybeTypes& mTypes) {
  // A start time of 0 with no types, or with an empty set of them, leaves both filters out and
  // asks by uids alone.
  return {
      Ask("getp2punread", {{"uids", ListOrNil(uids)}, {"mtime", IfAbove0(startTime)}, {"mtypes", UnlessEmpty(mTypes)}}),
      Answers("p2p", "ltime")};
}
Request<Counts, Times> GetGroupUnreadTimes(const MaybeIds& groupIds, std::int64_t startTime, const MaybeTypes& mTypes) {
  return {Ask("getgroupunread",
              {{"gids", ListOrNil(groupIds)}, {"mtime", IfAbove0(startTime)}, {"mtypes", UnlessEmpty(mTypes)}}),
          Answers("group", "ltime")};
}

namespace {

/// An answer without times is no good, even if nobody wants them.
Request<Counts> WithoutTimes(Request<Counts, Times> request) {
  // Only the quest and the reader are carried over, which is all that the two functions above set.
  // They always set a reader, so it is called without a test, unlike in WithTime. The times are
  // read into a local variable and dropped.
  return {std::move(request.quest), [read = std::move(request.read)](const Reply& reply, Counts& counts) {
            Times times;
            read(reply, counts, times);
          }};
}

}  // namespace

Request<Counts> GetP2PUnread(const MaybeIds& uids, std::int64_t startTime, const MaybeTypes& mTypes) {
  return WithoutTimes(GetP2PUnreadTimes(uids, startTime, mTypes));
}
Request<Counts> GetGroupUnread(const MaybeIds& groupIds, std::int64_t startTime, const MaybeTypes& mTypes) {
  return WithoutTimes(GetGroupUnreadTimes(groupIds, startTime, mTypes));
}

Request<IdList, IdList> GetSession() {
  return {Ask("getsession"), Answers("p2p", "group")};
}
Request<> RemoveSession(std::int64_t toUid, bool oneway) {
  return {Ask("removesession", {{"to", toUid}, {"oneway", oneway}})};
}

// --- Languages and checks -------------------------------------------------------------------------------------

Request<> SetTranslatedLanguage(const std::string& targetLanguage) {
  return {Ask("setlang", {{"lang", targetLanguage}})};
}

namespace {

/// Also in part.
void ReadTranslation(const Reply& reply, std::optional<TranslatedInfo>& info) {
  // The fields can only be filled once the optional holds an object. This also discards an earlier
  // result, and nothing here empties the optional again if some fields turn out to be missing.
  info.emplace();
  Answers("source", "target", "sourceText", "targetText")(reply, info->sourceLanguage, info->targetLanguage,
                                                          info->sourceText, info->targetText);
}

/// The name of the value with that number; none for others.
template <std::size_t count, class E>
std::optional<Value> NameOf(const char* const (&names)[count], E value) {
  // The cast turns a negative number into a huge one, so a single comparison covers both ends.
  // With the three names off, stop and censor, 2 gives censor, while 3 and -1 give none. The array
  // length is deduced from the list, so adding a name needs no other change, but the names must
  // follow the order of the enum's numbers.
  const auto number = static_cast<std::size_t>(value);
  return number < count ? std::optional<Value>(names[number]) : std::nullopt;
}

// Shared by the image, audio and video checks. TextCheck has its own reader because it fills three
// more fields.
void ReadCheck(const Reply& reply, CheckResult& result) {
  Answers("result", Maybe{"tags"})(reply, result.result, result.tags);
}

/// 1 for an address, 2 for bytes.
int ContentKind(const Value& content) {
  // Every kind other than bytes counts as an address, so the caller has to make sure that the
  // value is one of the two.
  return content.kind() == Value::Kind::Bytes ? 2 : 1;
}

}  // namespace

Request<std::optional<TranslatedInfo>> Translate(const std::string& text, const std::string& destinationLanguage,
                                                 const std::string& sourceLanguage, TranslateType type,
                                                 ProfanityType profanity) {
  // An empty source language is left out of the quest. Any type other than Mail is sent as chat,
  // whereas a profanity value without a name is left out altogether.
  return {.quest = Ask("translate", {{"text", text},
                                     {"dst", destinationLanguage},
                                     {"src", UnlessEmpty(MaybeText(sourceLanguage))},
                                     {"type", type == TranslateType::Mail ? "mail" : "chat"},
                                     {"profanity", NameOf({"off", "stop", "censor"}, profanity)}}),
          .read = ReadTranslation,
          .wholeForWaiters = true};
}

Request<std::string, Classification> Profanity(const std::string& text, bool classify) {
  return {Ask("profanity", {{"text", text}, {"classify", classify}}), Answers("text", Maybe{"classification"})};
}

Request<std::string, std::string> SpeechToText(const core::Bytes& audio, const std::string& language,
                                               const MaybeText& codec, int sampleRate) {
  // The type is fixed at 2, the number ContentKind gives for bytes, because the parameter cannot
  // hold an address. An empty codec and a sample rate of 0 or less are left out.
  return {Ask("speech2text", {{"audio", audio},
                              {"type", 2},
                              {"lang", language},
                              {"codec", UnlessEmpty(codec)},
                              {"srate", IfAbove0(sampleRate)}}),
          Answers("text", "lang")};
}
Request<std::optional<TranslatedInfo>> SpeechTranslate(const core::Bytes& audio, const std::string& speechLanguage,
                                                       const MaybeText& textLanguage, const MaybeText& codec,
                                                       int sampleRate) {
  // This method names its languages differently from speech2text and is sent no type, so the two
  // field lists cannot be shared. The reply is read like that of Translate.
  return {Ask("speechtranslation", {{"audio", audio},
                                    {"speechLanguageCode", speechLanguage},
                                    {"textLanguageCode", UnlessEmpty(textLanguage)},
                                    {"codec", UnlessEmpty(codec)},
                                    {"srate", IfAbove0(sampleRate)}}),
          ReadTranslation};
}

Request<TextCheckResult> TextCheck(const std::string& text, const MaybeText& strategyId) {
  return {Ask("tcheck", {{"text", text}, {"strategyId", IfAny(strategyId)}}),
          [](const Reply& reply, TextCheckResult& result) {
            // The names and the targets below pair up by position, so both lists have to be
            // changed together. Only result is named without Maybe.
            Answers("result", Maybe{"text"}, Maybe{"tags"}, Maybe{"wlist"}, Maybe{"language"})(
                reply, result.result, result.text, result.tags, result.wlist, result.language);
          }};
}
Request<CheckResult> ImageCheck(const Value& image, const MaybeText& strategyId) {
  return {Ask("icheck", {{"image", image}, {"type", ContentKind(image)}, {"strategyId", IfAny(strategyId)}}),
          ReadCheck};
}
Request<CheckResult> AudioCheck(const Value& audio, const std::string& language, const MaybeText& codec, int sampleRate,
                                const MaybeText& strategyId) {
  // The type has to be worked out from the same value that is sent as audio, or the two fields
  // would contradict each other.
  return {Ask("acheck", {{"audio", audio},
                         {"type", ContentKind(audio)},
                         {"lang", language},
                         {"strategyId", IfAny(strategyId)},
                         {"codec", UnlessEmpty(codec)},
                         {"srate", IfAbove0(sampleRate)}}),
          ReadCheck};
}
Request<CheckResult> VideoCheck(const Value& video, const std::string& videoName, const MaybeText& strategyId) {
  return {Ask("vcheck", {{"video", video},
                         {"type", ContentKind(video)},
                         {"videoName", videoName},
                         {"strategyId", IfAny(strategyId)}}),
          ReadCheck};
}

// --- People ---------------------------------------------------------------------------------------------------

Request<> AddFriends(const MaybeIds& uids) {
  // The ids go out under friends, but GetFriends reads them under uids. The blacklist does the
  // same with blacks.
  return {Ask("addfriends", {{"friends", ListOrNil(uids)}})};
}
Request<> DeleteFriends(const MaybeIds& uids) {
  return {Ask("delfriends", {{"friends", ListOrNil(uids)}})};
}
Request<MaybeIds> GetFriends() {
  return {Ask("getfriends"), Answers("uids")};
}
Request<> AddBlacklist(const MaybeIds& uids) {
  return {Ask("addblacks", {{"blacks", ListOrNil(uids)}})};
}
Request<> DeleteBlacklist(const MaybeIds& uids) {
  return {Ask("delblacks", {{"blacks", ListOrNil(uids)}})};
}
Request<MaybeIds> GetBlacklist() {
  return {Ask("getblacks"), Answers("uids")};
}

Request<MaybeIds> GetOnlineUsers(const MaybeIds& uids) {
  return {Ask("getonlineusers", {{"uids", ListOrNil(uids)}}), Answers("uids")};
}
Request<> SetUserInfo(const MaybeText& publicInfo, const MaybeText& privateInfo) {
  return {Ask("setuserinfo", {{"oinfo", IfAny(publicInfo)}, {"pinfo", IfAny(privateInfo)}})};
}
Request<MaybeText, MaybeText> GetUserInfo() {
  return {Ask("getuserinfo"), Answers("oinfo", "pinfo")};
}

// --- Groups ---------------------------------------------------------------------------------------------------

Request<> AddGroupMembers(std::int64_t groupId, const MaybeIds& uids) {
  return {Ask("addgroupmembers", {{"gid", groupId}, {"uids", ListOrNil(uids)}})};
}
Request<> DeleteGroupMembers(std::int64_t groupId, const MaybeIds& uids) {
  return {Ask("delgroupmembers", {{"gid", groupId}, {"uids", ListOrNil(uids)}})};
}
Request<MaybeIds> GetGroupMembers(std::int64_t groupId) {
  return {Ask("getgroupmembers", {{"gid", groupId}}), Answers("uids")};
}
Request<MaybeIds, MaybeIds> GetGroupMembersAndOnline(std::int64_t groupId) {
  // Asks the same method as GetGroupMembers; the online flag is what requests the second list.
  return {Ask("getgroupmembers", {{"gid", groupId}, {"online", true}}), Answers("uids", Maybe{"onlines"})};
}
Request<int> GetGroupCount(std::int64_t groupId) {
  return {Ask("getgroupcount", {{"gid", groupId}}), Answers("cn")};
}
Request<int, int> GetGroupCountAndOnline(std::int64_t groupId) {
  // The name online is a flag in the quest but a number in the answer.
  return {Ask("getgroupcount", {{"gid", groupId}, {"online", true}}), Answers("cn", "online")};
}
Request<MaybeIds> GetUserGroups() {
  return {Ask("getusergroups"), Answers("gids")};
}
Request<> SetGroupInfo(std::int64_t groupId, const MaybeText& publicInfo, const MaybeText& privateInfo) {
  return {Ask("setgroupinfo", {{"gid", groupId}, {"oinfo", IfAny(publicInfo)}, {"pinfo", IfAny(privateInfo)}})};
}
Request<MaybeText, MaybeText> GetGroupInfo(std::int64_t groupId) {
  // Both texts are preset to empty strings in answered but to none in waited. The presets differ
  // between this request, GetGroupPublicInfo and GetRoomInfo, so a common helper would have to
  // take them as arguments.
  return {.quest = Ask("getgroupinfo", {{"gid", groupId}}),
          .read = Answers("oinfo", "pinfo"),
          .answered = {"", ""},
          .waited = {}};
}
Request<MaybeText> GetGroupPublicInfo(std::int64_t groupId) {
  return {
      .quest = Ask("getgroupopeninfo", {{"gid", groupId}}), .read = Answers("oinfo"), .answered = {""}, .unsent = {""}};
}

// --- Rooms ----------------------------------------------------------------------------------------------------

Request<> EnterRoom(std::int64_t roomId) {
  return {Ask("enterroom", {{"rid", roomId}})};
}
Request<> EnterRooms(const MaybeIds& roomIds) {
  return {Ask("enterrooms", {{"rids", ListOrNil(roomIds)}})};
}
Request<> LeaveRoom(std::int64_t roomId) {
  return {Ask("leaveroom", {{"rid", roomId}})};
}
Request<MaybeIds> GetUserRooms() {
  // The ids come under rooms here, not under rids, the name used when sending a list of them.
  return {Ask("getuserrooms"), Answers("rooms")};
}
Request<> SetRoomInfo(std::int64_t roomId, const MaybeText& publicInfo, const MaybeText& privateInfo) {
  return {Ask("setroominfo", {{"rid", roomId}, {"oinfo", IfAny(publicInfo)}, {"pinfo", IfAny(privateInfo)}})};
}
Request<MaybeText, MaybeText> GetRoomInfo(std::int64_t roomId) {
  // Sets all four presets: empty strings in answered and unsent, none in waited and waitedUnsent.
  // Designated initializers must follow the order in which Request declares its fields, so these
  // lines cannot be rearranged freely.
  return {.quest = Ask("getroominfo", {{"rid", roomId}}),
          .read = Answers("oinfo", "pinfo"),
          .answered = {"", ""},
          .unsent = {"", ""},
          .waited = {},
          .waitedUnsent = {}};
}
Request<MaybeText> GetRoomPublicInfo(std::int64_t roomId) {
  return {
      .quest = Ask("getroomopeninfo", {{"rid", roomId}}), .read = Answers("oinfo"), .answered = {""}, .unsent = {""}};
}
Request<MaybeIds> GetRoomMembers(std::int64_t roomId) {
  return {Ask("getroommembers", {{"rid", roomId}}), Answers("uids")};
}
Request<Counts> GetRoomMemberCount(const MaybeIds& roomIds) {
  // Here cn is read as a map from room to count, while GetGroupCount reads a single number under
  // the same name. The result type makes the difference.
  return {Ask("getroomcount", {{"rids", ListOrNil(roomIds)}}), Answers("cn")};
}

// --- What the service keeps for the user ----------------------------------------------------------------------

Request<> AddAttributes(const std::map<std::string, std::string>& attrs) {
  core::Map sent;
  // Names cannot clash, since the keys of a std::map are unique. The copy is then moved into the
  // quest, as it is not needed afterwards.
  for (const auto& [name, value] : attrs) sent.Insert(name, value);
  return {Ask("addattrs", {{"attrs", std::move(sent)}})};
}
Request<Attributes> GetAttributes() {
  return {Ask("getattrs"), Answers("attrs")};
}
Request<> AddDebugLog(const std::string& message, const std::string& attrs) {
  // Here attrs is a single text, unlike the map that AddAttributes sends under the same name.
  return {Ask("adddebuglog", {{"msg", message}, {"attrs", attrs}})};
}
Request<> AddDevice(const std::string& appType, const std::string& deviceToken, const MaybeText& tag) {
  return {Ask("adddevice", {{"apptype", appType}, {"devicetoken", deviceToken}, {"tag", IfAny(tag)}})};
}
Request<> RemoveDevice(const std::string& deviceToken, const MaybeText& tag) {
  return {Ask("removedevice", {{"devicetoken", deviceToken}, {"tag", IfAny(tag)}})};
}

namespace {

// Marks a category that has no push options. It must stay above 1, because that is how
// ChangeOption recognises it.
constexpr std::uint8_t kNoOption = 99;

/// 0 for peers, 1 for groups.
std::uint8_t OptionType(MessageCategory category) {
  // Rooms and broadcasts end up as kNoOption. For a room, ChangeOption then sees 99, which is
  // above 1, and sets MIRL_EC_INVALID_PARAMETER.
  if (category == MessageCategory::P2PMessage) return 0;
  return category == MessageCategory::GroupMessage ? 1 : kNoOption;
}

// All four public functions for adding and removing options end here, so a raw type and a category
// meet the same check. The quest is built even for a bad type; the refusal code tells the cases
// apart, with 0 for types 0 and 1.
Request<> ChangeOption(const char* method, std::uint8_t type, std::int64_t targetId, const MaybeTypes& mTypes) {
  return {.quest = Ask(method, {{"type", type}, {"xid", targetId}, {"mtypes", IfAny(mTypes)}}),
          .refusal = type > 1 ? ErrorCode::MIRL_EC_INVALID_PARAMETER : 0};
}

}  // namespace

Request<> AddDevicePushOption(std::uint8_t type, std::int64_t targetId, const MaybeTypes& mTypes) {
  return ChangeOption("addoption", type, targetId, mTypes);
}
Request<> AddDevicePushOption(MessageCategory category, std::int64_t targetId, const MaybeTypes& mTypes) {
  // OptionType returns a std::uint8_t, which selects the overload above. If it returned a
  // MessageCategory, this function would call itself without end.
  return AddDevicePushOption(OptionType(category), targetId, mTypes);
}
Request<> RemoveDevicePushOption(std::uint8_t type, std::int64_t targetId, const MaybeTypes& mTypes) {
  return ChangeOption("removeoption", type, targetId, mTypes);
}
Request<> RemoveDevicePushOption(MessageCategory category, std::int64_t targetId, const MaybeTypes& mTypes) {
  return RemoveDevicePushOption(OptionType(category), targetId, mTypes);
}
Request<PushOptions, PushOptions> GetDevicePushOption() {
  return {Ask("getoption"), Answers("p2p", "group")};
}
Request<MaybeText> DataGet(const std::string& key) {
  // The text comes back under val, the same field in which DataSet sends it.
  return {Ask("dataget", {{"key", key}}), Answers(Maybe{"val"})};
}
Request<> DataSet(const std::string& key, const std::string& value) {
  return {Ask("dataset", {{"key", key}, {"val", value}})};
}
Request<> DataDelete(const std::string& key) {
  return {Ask("datadel", {{"key", key}})};
}

}  // namespace com::zemo::mirl
