#include "messaging/history_rows.h"
#include "messaging/operations.h"

namespace com::zemo::mirl {
namespace {

using core::Value;

HistoryMessageResult ReadPage(const Reply& reply, MessageCategory where, std::int64_t target) {
  HistoryMessageResult page;
  Answers("num", "lastid", "begin", "end")(reply, page.count, page.lastCursorId, page.beginMsec, page.endMsec);
  EachRow(reply, where, target, [&](const HistoryRow& row) { page.messages.push_back(row.ToMessage(reply.recorder)); });
  page.count = static_cast<int>(page.messages.size());
  return page;
}

Conversations ReadConversations(const Reply& reply, bool areGroups, const std::vector<std::int64_t>& ids,
                                const std::optional<std::vector<int>>& unreads, core::List& rows) {
  std::vector<Conversation> all;
  for (std::size_t i = 0; i < rows.size(); ++i) {
    core::List& row = rows[i].list();
    Conversation& conversation = all.emplace_back();
    conversation.id = ids.at(i);
    conversation.conversationType = areGroups ? ConversationType::GROUP : ConversationType::P2P;
    conversation.unreadCount = unreads ? unreads->at(i) : throw core::BadValue("nothing says what is unread");
    if (Convert<std::int64_t>(row.at(0)) == 0) continue;  // there is no last message
    HistoryRow last(row);
    if (areGroups) {
      last.toId = conversation.id;
    } else {
      if (last.fromUid != 1) last.fromUid = 2;
      last.NamePeers(reply.uid, conversation.id);
    }
    conversation.lastMessage = last.ToMessage(reply.recorder);
  }
  return all;
}

struct ConversationFields {
  const char *ids, *unreads, *rows;

  struct Content {
    std::vector<std::int64_t> ids;
    std::optional<std::vector<int>> unreads;
    core::List& rows;
  };
  Content Read(const Reply& reply) const {
    Content content{{}, {}, reply.answer.payload[rows].list()};
    Answers(ids, Maybe{unreads})(reply, content.ids, content.unreads);
    return content;
  }
};

Request<Conversations> GetConversations(const char* method, bool areGroups, const MaybeTypes& mTypes,
                                        std::int64_t startTime) {
  return {
      Ask(method, {{"mtypes", IfAny(mTypes)}, {"mtime", startTime ? std::optional<Value>(startTime) : std::nullopt}}),
      [areGroups](const Reply& reply, Conversations& conversations) {
        const auto [ids, unreads, rows] = ConversationFields{"conversations", "unreads", "msgs"}.Read(reply);
        conversations = ReadConversations(reply, areGroups, ids, unreads, rows);
      }};
}

}  // namespace

HistoryMessage HistoryRow::ToMessage(const std::shared_ptr<common::ErrorRecorder>& recorder) const {
  HistoryMessage message;
  message.cursorId = cursorId;
  message.fromUid = fromUid;
  message.toId = toId;
  message.messageType = messageType;
  message.messageId = messageId;
  ReadBody(body, message);
  message.attrs = Convert<MaybeText>(attrs);
  message.modifiedTime = modifiedTime;
  if (IsFile(messageType)) BuildFileInfo(message, recorder);
  return message;
}

Page GetHistory(MessageCategory where, std::int64_t target, bool desc, int count, std::int64_t beginMsec,
                std::int64_t endMsec, const PageStart& start, const TypeList& mtypes) {
  struct Place {
    const char *method, *target;
  };
  constexpr Place kPlaces[] = {
      {"getp2pmsg", "ouid"}, {"getgroupmsg", "gid"}, {"getroommsg", "rid"}, {"getbroadcastmsg", ""}};
  const Place& place = kPlaces[static_cast<int>(where) - 1];
  const auto given = [](const auto& number) { return number ? std::optional<Value>(*number) : std::nullopt; };
  const bool isBroadcast = where == MessageCategory::BroadcastMessage;
  return {
      Ask(place.method + std::string(start.messageId ? "bymessageid" : ""),
          {{place.target, isBroadcast ? std::nullopt : std::optional<Value>(target)},
           {"desc", desc},
           {"num", count},
           {"mid", given(start.messageId)},
           {"begin", beginMsec},
           {"end", endMsec},
           {"lastid", given(start.lastId)},
           {"mtypes", mtypes ? std::optional<Value>(core::List(mtypes->begin(), mtypes->end())) : std::nullopt}}),
      [=](const Reply& reply, std::optional<HistoryMessageResult>& page) { page = ReadPage(reply, where, target); }};
}

Request<std::optional<RetrievedMessage>> GetMessage(std::int64_t fromUid, std::int64_t toId, std::int64_t messageId,
                                                    MessageCategory category) {
  return {Ask("getmsg", {{"from", fromUid}, {"mid", messageId}, {"xid", toId}, {"type", static_cast<int>(category)}}),
          [](const Reply& reply, std::optional<RetrievedMessage>& result) {
            RetrievedMessage message;
            Answers("id", "mtype", "attrs", "mtime")(reply, message.cursorId, message.messageType, message.attrs,
                                                     message.modifiedTime);
            ReadBody(reply.answer.Want("msg"), message);
            if (IsFile(message.messageType)) BuildFileInfo(message, reply.recorder);
            result = std::move(message);
          }};
}
Request<> DeleteMessage(std::int64_t fromUid, std::int64_t toId, std::int64_t messageId, MessageCategory category) {
  return {Ask("delmsg", {{"from", fromUid}, {"mid", messageId}, {"xid", toId}, {"type", static_cast<int>(category)}})};
}

Request<Conversations> GetP2PConversationList(const MaybeTypes& mTypes, std::int64_t startTime) {
  return GetConversations("getp2pconversationlist", false, mTypes, startTime);
}
Request<Conversations> GetP2PUnreadConversationList(const MaybeTypes& mTypes, std::int64_t startTime) {
  return GetConversations("getp2punreadconversationlist", false, mTypes, startTime);
}
Request<Conversations> GetGroupConversationList(const MaybeTypes& mTypes, std::int64_t startTime) {
  return GetConversations("getgroupconversationlist", true, mTypes, startTime);
}
Request<Conversations> GetGroupUnreadConversationList(const MaybeTypes& mTypes, std::int64_t startTime) {
  return GetConversations("getgroupunreadconversationlist", true, mTypes, startTime);
}

Request<Conversations, Conversations> GetUnreadConversationList(bool clear, const MaybeTypes& mTypes,
                                                                std::int64_t startTime) {
  return {Ask("getunreadconversationlist", {{"clear", clear},
                                            {"mtypes", IfAny(mTypes)},
                                            {"mtime", startTime ? std::optional<Value>(startTime) : std::nullopt}}),
          [](const Reply& reply, Conversations& groups, Conversations& peers) {
            const auto ofGroups = ConversationFields{"groupConversations", "groupUnreads", "groupMsgs"}.Read(reply);
            const auto ofPeers = ConversationFields{"p2pConversations", "p2pUnreads", "p2pMsgs"}.Read(reply);
            groups = ReadConversations(reply, true, ofGroups.ids, ofGroups.unreads, ofGroups.rows);
            peers = ReadConversations(reply, false, ofPeers.ids, ofPeers.unreads, ofPeers.rows);
          }};
}

Request<std::optional<std::map<std::int64_t, HistoryMessage>>> GetUserRoomLastMessage(const MaybeIds& mtypes) {
  return {Ask("getuserroomsandlastmsg", {{"mtypes", IfAny(mtypes)}}),
          [](const Reply& reply, std::optional<std::map<std::int64_t, HistoryMessage>>& last) {
            last.emplace();
            for (const auto& [room, row] : reply.answer.Want("rooms").map()) {
              const auto roomId = Convert<std::int64_t>(room);
              core::List values = row.list();
              HistoryRow message(values);
              message.toId = roomId;
              const bool isNew = last->emplace(roomId, message.ToMessage(reply.recorder)).second;
              if (!isNew) throw core::BadValue("a room comes twice");
            }
          }};
}

}  // namespace com::zemo::mirl
