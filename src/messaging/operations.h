#pragma once

#include "messaging/error_code.h"
#include "messaging/request.h"

/// What can be asked of the messaging service, for MirlClient::Send and MirlClient::Wait. The service decides what
/// texts, languages, ids and times mean. In results, none stands for a list or text that could not be had.
namespace com::zemo::mirl {

/// Returns the service's present time in milliseconds since 1970.
Request<std::int64_t> GetServerTime();

// --- Sending: the message's own number, also with a failure ---------------------------------------------------

using Sent = Request<std::int64_t>;
/// Sends a body, which is a text or bytes.
Sent SendMessageTo(MessageCategory where, std::int64_t to, std::uint8_t mtype, const core::Value& body,
                   const MaybeText& attrs);

template <MessageCategory where, MessageType type>
Sent SendText(std::int64_t to, const MaybeText& message, const MaybeText& attrs) {
  return SendMessageTo(where, to, static_cast<std::uint8_t>(type), TextOrNil(message), attrs);
}
inline constexpr auto& SendChat = SendText<MessageCategory::P2PMessage, MessageType::Chat>;
inline constexpr auto& SendGroupChat = SendText<MessageCategory::GroupMessage, MessageType::Chat>;
inline constexpr auto& SendRoomChat = SendText<MessageCategory::RoomMessage, MessageType::Chat>;
inline constexpr auto& SendCmd = SendText<MessageCategory::P2PMessage, MessageType::Cmd>;
inline constexpr auto& SendGroupCmd = SendText<MessageCategory::GroupMessage, MessageType::Cmd>;
inline constexpr auto& SendRoomCmd = SendText<MessageCategory::RoomMessage, MessageType::Cmd>;
/// Sends a message of an application's own type, above 50.
Sent SendMessage(std::int64_t uid, std::uint8_t mtype, const core::Value& message, const MaybeText& attrs);
Sent SendGroupMessage(std::int64_t groupId, std::uint8_t mtype, const core::Value& message, const MaybeText& attrs);
Sent SendRoomMessage(std::int64_t roomId, std::uint8_t mtype, const core::Value& message, const MaybeText& attrs);

/// Adds the service's time of the message: WithTime(SendChat(...)).
Request<std::int64_t, std::int64_t> WithTime(Sent request);

// --- History --------------------------------------------------------------------------------------------------

using Page = Request<std::optional<HistoryMessageResult>>;
using TypeList = std::optional<std::vector<std::uint8_t>>;

/// What chats are made of.
inline const std::vector<std::uint8_t> chatMTypes{30, 32, 40, 41, 42, 50};

/// A page that begins behind a cursor, or with a message; only one of them is asked for.
struct PageStart {
  std::optional<std::int64_t> lastId, messageId;
};
Page GetHistory(MessageCategory where, std::int64_t target, bool desc, int count, std::int64_t beginMsec,
                std::int64_t endMsec, const PageStart& start, const TypeList& mtypes);

template <MessageCategory where, class... Target>
Page GetMessages(Target... target, bool desc, int count, std::int64_t beginMsec, std::int64_t endMsec,
                 std::int64_t lastId, const TypeList& mtypes) {
  return GetHistory(where, (0 + ... + target), desc, count, beginMsec, endMsec, {lastId, {}}, mtypes);
}
template <MessageCategory where, class... Target>
Page GetChats(Target... target, bool desc, int count, std::int64_t beginMsec, std::int64_t endMsec,
              std::int64_t lastId) {
  return GetHistory(where, (0 + ... + target), desc, count, beginMsec, endMsec, {lastId, {}}, chatMTypes);
}
template <MessageCategory where, class... Target>
Page GetMessagesAt(Target... target, bool desc, int count, std::int64_t messageId, std::int64_t beginMsec,
                   std::int64_t endMsec, const TypeList& mtypes) {
  return GetHistory(where, (0 + ... + target), desc, count, beginMsec, endMsec, {{}, messageId}, mtypes);
}
template <MessageCategory where, class... Target>
Page GetChatsAt(Target... target, bool desc, int count, std::int64_t messageId, std::int64_t beginMsec,
                std::int64_t endMsec) {
  return GetHistory(where, (0 + ... + target), desc, count, beginMsec, endMsec, {{}, messageId}, chatMTypes);
}

inline constexpr auto& GetGroupChat = GetChats<MessageCategory::GroupMessage, std::int64_t>;
inline constexpr auto& GetGroupMessage = GetMessages<MessageCategory::GroupMessage, std::int64_t>;
inline constexpr auto& GetGroupChatByMessageId = GetChatsAt<MessageCategory::GroupMessage, std::int64_t>;
inline constexpr auto& GetGroupMessageByMessageId = GetMessagesAt<MessageCategory::GroupMessage, std::int64_t>;
inline constexpr auto& GetRoomChat = GetChats<MessageCategory::RoomMessage, std::int64_t>;
inline constexpr auto& GetRoomMessage = GetMessages<MessageCategory::RoomMessage, std::int64_t>;
inline constexpr auto& GetRoomChatByMessageId = GetChatsAt<MessageCategory::RoomMessage, std::int64_t>;
inline constexpr auto& GetRoomMessageByMessageId = GetMessagesAt<MessageCategory::RoomMessage, std::int64_t>;
inline constexpr auto& GetBroadcastChat = GetChats<MessageCategory::BroadcastMessage>;
inline constexpr auto& GetBroadcastMessage = GetMessages<MessageCategory::BroadcastMessage>;
inline constexpr auto& GetBroadcastChatByMessageId = GetChatsAt<MessageCategory::BroadcastMessage>;
inline constexpr auto& GetBroadcastMessageByMessageId = GetMessagesAt<MessageCategory::BroadcastMessage>;
inline constexpr auto& GetP2PChat = GetChats<MessageCategory::P2PMessage, std::int64_t>;
inline constexpr auto& GetP2PMessage = GetMessages<MessageCategory::P2PMessage, std::int64_t>;
inline constexpr auto& GetP2PChatByMessageId = GetChatsAt<MessageCategory::P2PMessage, std::int64_t>;
inline constexpr auto& GetP2PMessageByMessageId = GetMessagesAt<MessageCategory::P2PMessage, std::int64_t>;

Request<std::optional<RetrievedMessage>> GetMessage(std::int64_t fromUid, std::int64_t toId, std::int64_t messageId,
                                                    MessageCategory category);
Request<> DeleteMessage(std::int64_t fromUid, std::int64_t toId, std::int64_t messageId, MessageCategory category);
inline constexpr auto& GetChat = GetMessage;
inline constexpr auto& DeleteChat = DeleteMessage;

// --- Unread messages and conversations: of peers and of groups ------------------------------------------------

using IdList = std::optional<std::vector<std::int64_t>>;
using Counts = std::optional<std::map<std::int64_t, int>>;
using Times = std::optional<std::map<std::int64_t, std::int64_t>>;  // as the service gives them
using Conversations = std::optional<std::vector<Conversation>>;

/// Returns who has written. With `clear` nothing is unread afterwards.
Request<IdList, IdList> GetUnread(bool clear);
/// Returns the same, with the time of the last logout if asked for.
Request<IdList, IdList, std::int64_t> GetUnreadAndLogout(bool clear, bool gettime);
Request<> ClearUnread();
/// Returns how many messages each has unread, and the time of the last one.
Request<Counts, Times> GetP2PUnreadTimes(const MaybeIds& uids, std::int64_t startTime, const MaybeTypes& mTypes);
Request<Counts, Times> GetGroupUnreadTimes(const MaybeIds& groupIds, std::int64_t startTime, const MaybeTypes& mTypes);
Request<Counts> GetP2PUnread(const MaybeIds& uids, std::int64_t startTime, const MaybeTypes& mTypes);
Request<Counts> GetGroupUnread(const MaybeIds& groupIds, std::int64_t startTime, const MaybeTypes& mTypes);

Request<IdList, IdList> GetSession();
Request<> RemoveSession(std::int64_t toUid, bool oneway);

Request<Conversations> GetP2PConversationList(const MaybeTypes& mTypes, std::int64_t startTime);
Request<Conversations> GetP2PUnreadConversationList(const MaybeTypes& mTypes, std::int64_t startTime);
Request<Conversations> GetGroupConversationList(const MaybeTypes& mTypes, std::int64_t startTime);
Request<Conversations> GetGroupUnreadConversationList(const MaybeTypes& mTypes, std::int64_t startTime);
/// Returns two lists: first those of groups.
Request<Conversations, Conversations> GetUnreadConversationList(bool clear, const MaybeTypes& mTypes,
                                                                std::int64_t startTime);

// --- Languages and checks -------------------------------------------------------------------------------------

using Classification = std::optional<std::vector<MaybeText>>;

Request<> SetTranslatedLanguage(const std::string& targetLanguage);
Request<std::optional<TranslatedInfo>> Translate(const std::string& text, const std::string& destinationLanguage,
                                                 const std::string& sourceLanguage, TranslateType type,
                                                 ProfanityType profanity);
/// Returns the text without bad words, and what kinds of them it had.
Request<std::string, Classification> Profanity(const std::string& text, bool classify);
/// Returns the text and its language.
Request<std::string, std::string> SpeechToText(const core::Bytes& audio, const std::string& language,
                                               const MaybeText& codec, int sampleRate);
Request<std::optional<TranslatedInfo>> SpeechTranslate(const core::Bytes& audio, const std::string& speechLanguage,
                                                       const MaybeText& textLanguage, const MaybeText& codec,
                                                       int sampleRate);
Request<TextCheckResult> TextCheck(const std::string& text, const MaybeText& strategyId);
// What is checked is an address or bytes.
Request<CheckResult> ImageCheck(const core::Value& image, const MaybeText& strategyId);
Request<CheckResult> AudioCheck(const core::Value& audio, const std::string& language, const MaybeText& codec,
                                int sampleRate, const MaybeText& strategyId);
Request<CheckResult> VideoCheck(const core::Value& video, const std::string& videoName, const MaybeText& strategyId);

// --- People ---------------------------------------------------------------------------------------------------

template <class Key>
using Infos = std::optional<std::map<Key, MaybeText>>;  // public texts by id

Request<> AddFriends(const MaybeIds& uids);
Request<> DeleteFriends(const MaybeIds& uids);
Request<MaybeIds> GetFriends();
Request<> AddBlacklist(const MaybeIds& uids);
Request<> DeleteBlacklist(const MaybeIds& uids);
Request<MaybeIds> GetBlacklist();

Request<MaybeIds> GetOnlineUsers(const MaybeIds& uids);
/// Sets the user's own two texts; none stays as it is.
Request<> SetUserInfo(const MaybeText& publicInfo, const MaybeText& privateInfo);
Request<MaybeText, MaybeText> GetUserInfo();
template <class Key>
Request<Infos<Key>> GetUserPublicInfo(const MaybeIds& uids) {
  return {Ask("getuseropeninfo", {{"uids", ListOrNil(uids)}}), Answers("info")};
}

// --- Groups ---------------------------------------------------------------------------------------------------

Request<> AddGroupMembers(std::int64_t groupId, const MaybeIds& uids);
Request<> DeleteGroupMembers(std::int64_t groupId, const MaybeIds& uids);
Request<MaybeIds> GetGroupMembers(std::int64_t groupId);
/// Returns all, and those who are there.
Request<MaybeIds, MaybeIds> GetGroupMembersAndOnline(std::int64_t groupId);
Request<int> GetGroupCount(std::int64_t groupId);
Request<int, int> GetGroupCountAndOnline(std::int64_t groupId);
Request<MaybeIds> GetUserGroups();
Request<> SetGroupInfo(std::int64_t groupId, const MaybeText& publicInfo, const MaybeText& privateInfo);
Request<MaybeText, MaybeText> GetGroupInfo(std::int64_t groupId);
Request<MaybeText> GetGroupPublicInfo(std::int64_t groupId);
template <class Key>
Request<Infos<Key>> GetGroupsPublicInfo(const MaybeIds& groupIds) {
  return {Ask("getgroupsopeninfo", {{"gids", ListOrNil(groupIds)}}), Answers("info")};
}

// --- Rooms ----------------------------------------------------------------------------------------------------

Request<> EnterRoom(std::int64_t roomId);
Request<> EnterRooms(const MaybeIds& roomIds);
Request<> LeaveRoom(std::int64_t roomId);
Request<MaybeIds> GetUserRooms();
Request<> SetRoomInfo(std::int64_t roomId, const MaybeText& publicInfo, const MaybeText& privateInfo);
Request<MaybeText, MaybeText> GetRoomInfo(std::int64_t roomId);
Request<MaybeText> GetRoomPublicInfo(std::int64_t roomId);
template <class Key>
Request<Infos<Key>> GetRoomsPublicInfo(const MaybeIds& roomIds) {
  return {Ask("getroomsopeninfo", {{"rids", ListOrNil(roomIds)}}), Answers("info")};
}
Request<MaybeIds> GetRoomMembers(std::int64_t roomId);
Request<Counts> GetRoomMemberCount(const MaybeIds& roomIds);
/// Returns the last message of each room that the user is in.
Request<std::optional<std::map<std::int64_t, HistoryMessage>>> GetUserRoomLastMessage(const MaybeIds& mtypes);

// --- What the service keeps for the user ----------------------------------------------------------------------

using Attributes = std::optional<std::map<std::string, MaybeText>>;
using PushOptions = std::optional<std::map<std::int64_t, Types>>;  // by peer or group

Request<> AddAttributes(const std::map<std::string, std::string>& attrs);
Request<Attributes> GetAttributes();
Request<> AddDebugLog(const std::string& message, const std::string& attrs);
Request<> AddDevice(const std::string& appType, const std::string& deviceToken, const MaybeText& tag);
Request<> RemoveDevice(const std::string& deviceToken, const MaybeText& tag);
// Only peers and groups have push options: as a category, or as the type 0 or 1.
Request<> AddDevicePushOption(MessageCategory category, std::int64_t targetId, const MaybeTypes& mTypes);
Request<> AddDevicePushOption(std::uint8_t type, std::int64_t targetId, const MaybeTypes& mTypes);
Request<> RemoveDevicePushOption(MessageCategory category, std::int64_t targetId, const MaybeTypes& mTypes);
Request<> RemoveDevicePushOption(std::uint8_t type, std::int64_t targetId, const MaybeTypes& mTypes);
Request<PushOptions, PushOptions> GetDevicePushOption();
Request<MaybeText> DataGet(const std::string& key);
Request<> DataSet(const std::string& key, const std::string& value);
Request<> DataDelete(const std::string& key);

}  // namespace com::zemo::mirl
