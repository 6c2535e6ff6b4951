#include "messaging/file_message.h"
#include "messaging/operations.h"

namespace com::zemo::mirl {
namespace {

using core::Value;

constexpr std::size_t kRowSize = 8;

/// A message as the service writes it: its place in the history, sender, type, number, a flag, body, attributes, time.
/// Who sent it and for whom is left to the caller, who knows what the second value means.
HistoryMessage ReadRow(const core::List& row, const Reply& reply) {
  if (row.size() < kRowSize) throw core::BadValue("a message is incomplete");
  HistoryMessage message;
  message.cursorId = Convert<std::int64_t>(row[0]);
  message.fromUid = Convert<std::int64_t>(row[1]);
  message.messageType = Convert<std::uint8_t>(row[2]);
  message.messageId = Convert<std::int64_t>(row[3]);
  ReadBody(row[5], message);
  message.attrs = Convert<MaybeText>(row[6]);
  message.modifiedTime = Convert<std::int64_t>(row[7]);
  if (IsFile(message.messageType)) BuildFileInfo(message, reply.recorder);
  return message;
}

/// Between peers the sender is a code: 1 for the user who asks, 2 for the other.
void NamePeers(HistoryMessage& message, std::int64_t self, std::int64_t peer) {
  if (message.fromUid == 1) {
    message.fromUid = self;
    message.toId = peer;
  } else if (message.fromUid == 2) {
    message.fromUid = peer;
    message.toId = self;
  }
}

HistoryMessageResult ReadPage(const Reply& reply, MessageCategory where, std::int64_t target) {
  HistoryMessageResult page;
  Answers("num", "lastid", "begin", "end")(reply, page.count, page.lastCursorId, page.beginMsec, page.endMsec);
  const core::List& rows = reply.answer.Want("msgs").list();
  page.messages.reserve(rows.size());
  for (const Value& row : rows) {
    if (Convert<bool>(row.list().at(4))) continue;  // it is not to be shown
    HistoryMessage& message = page.messages.emplace_back(ReadRow(row.list(), reply));
    if (where == MessageCategory::P2PMessage) {
      NamePeers(message, reply.uid, target);
    } else {
      message.toId = target;
    }
  }
  page.count = static_cast<int>(page.messages.size());
  return page;
}

Conversations ReadConversations(const Reply& reply, bool areGroups, const std::vector<std::int64_t>& ids,
                                const std::optional<std::vector<int>>& unreads, const core::List& rows) {
  std::vector<Conversation> all;
  for (std::size_t i = 0; i < rows.size(); ++i) {
    const core::List& row = rows[i].list();
    Conversation& conversation = all.emplace_back();
    conversation.id = ids.at(i);
    conversation.conversationType = areGroups ? ConversationType::GROUP : ConversationType::P2P;
    conversation.unreadCount = unreads ? unreads->at(i) : throw core::BadValue("nothing says what is unread");
    if (Convert<std::int64_t>(row.at(0)) == 0) continue;  // there is no last message
    HistoryMessage& last = conversation.lastMessage = ReadRow(row, reply);
    if (areGroups) {
      last.toId = conversation.id;
    } else {
      if (last.fromUid != 1) last.fromUid = 2;
      NamePeers(last, reply.uid, conversation.id);
    }
  }
  return all;
}

struct ConversationFields {
  const char *ids, *unreads, *rows;

  struct Content {
    std::vector<std::int64_t> ids;
    std::optional<std::vector<int>> unreads;
    const core::List& rows;
  };
  Content Read(const Reply& reply) const {
    Content content{{}, {}, reply.answer.Want(rows).list()};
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
              HistoryMessage message = ReadRow(row.list(), reply);
              message.toId = roomId;
              if (!last->emplace(roomId, std::move(message)).second) throw core::BadValue("a room comes twice");
            }
          }};
}

}  // namespace com::zemo::mirl
