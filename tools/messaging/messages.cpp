/*
 * Posts messages and answers questions about the history. PostFor is the gate that messages pass,
 * those with files too, before the hub keeps them. History pages and single messages are read from
 * the hub's list directly, while sessions, conversations and unread counts are all built from
 * Hub::Talks. Read marks and removed sessions are kept as the id of the latest message at that
 * moment, which equals the size of the list.
 */
#include "tools/messaging/handlers.h"

namespace tools::messaging {

using core::List;
using core::Map;

Map PostFor(const Call& call, Message message) {
  const bool peer = message.channel == Channel::Peer;
  if (peer && message.to == message.from) throw Refusal(Refusal::SentToSelf, "nobody writes to himself");
  // Looking up an unknown receiver creates the user with an empty list, so a message to somebody
  // who never logged in passes.
  if (peer && call.hub.users[message.to].lists["blacks"].contains(message.from)) {
    throw Refusal(Refusal::BlockedByReceiver, "the receiver wants no messages from this user");
  }
  // This asks for membership only in groups and rooms: a sender is always a side of a peer
  // message, and a broadcast gives 0.
  if (!call.hub.OtherSide(message, message.from)) {
    throw Refusal(message.channel == Channel::Group ? Refusal::NotInGroup : Refusal::NotInRoom, "only for members");
  }
  // The number must be new only for this channel, sender and target; the same one may go to
  // another receiver.
  if (call.hub.Find(message.channel, message.from, message.to, message.mid)) {
    throw Refusal(Refusal::RepeatedMessage, "there is a message with this id");
  }
  return {{"mtime", call.hub.Post(std::move(message)).time}};
}

Map Send(const Call& call) {
  const core::Value& body = call.quest.Want("msg");
  return PostFor(call, {call.channel, call.line.uid, call.Target(), call.Number("mid"),
                        call.quest.Want<std::uint8_t>("mtype"), body.isNil() ? "" : body, call.Text("attrs")});
}

// --- What was said ------------------------------------------------------------------------------------------

namespace {

/// As clients get it. Between two users it only says who speaks: 1 is the one who asks.
List Row(const Message& message, std::int64_t reader) {
  // For a message from 5 to 7, reader 5 gets 1 and reader 7 gets 2; elsewhere the sender's uid
  // stands here.
  const std::int64_t from = message.channel != Channel::Peer ? message.from : message.from == reader ? 1 : 2;
  return {message.id, from, message.type, message.mid, message.deleted, message.body, message.attrs, message.time};
}

}  // namespace

/// A page that begins behind the row "lastid", or with the message "mid".
Map GetHistory(const Call& call) {
  const std::int64_t with = call.channel == Channel::Broadcast ? 0
                            : call.channel == Channel::Peer    ? call.Number("ouid")
                                                               : call.Target();
  const std::int64_t begin = call.Number("begin"), end = call.Number("end");
  const std::int64_t first = call.quest.Get<std::int64_t>("mid", 0);
  const bool backwards = call.Flag("desc");
  const Filter filter{begin, call.Set<std::uint8_t>("mtypes")};
  std::vector<const Message*> found;
  for (const Message& message : call.hub.messages) {
    // None differs from every number, so messages that are not for this user drop out here as
    // well. Deleted ones stay and carry their flag in the row.
    if (message.channel != call.channel || call.hub.OtherSide(message, call.line.uid) != with) continue;
    if (filter.Lets(message) && (end == 0 || message.time <= end)) found.push_back(&message);
  }
  if (backwards) std::reverse(found.begin(), found.end());

  std::int64_t last = call.quest.Get<std::int64_t>("lastid", 0);
  // With ids 3, 5 and 8 and "lastid" 5, the page starts at 8, or at 3 when going backwards; 0
  // starts at the first row. A "mid" overrules "lastid", and its own message is included.
  const auto start = std::find_if(found.begin(), found.end(), [&](const Message* message) {
    if (first) return message->mid == first;
    return last == 0 || (backwards ? message->id < last : message->id > last);
  });
  if (first && start == found.end()) throw Refusal(Refusal::NoSuchMessage, "no message has this id");
  List rows;
  // The size is unsigned and "num" signed; cmp_less compares their true values, so a negative
  // "num" gives no rows instead of all.
  for (auto next = start; next != found.end() && std::cmp_less(rows.size(), call.Number("num")); ++next) {
    rows.push_back(Row(**next, call.line.uid));
    // The client sends this back for the next page. An empty page returns the "lastid" it was
    // given.
    last = (*next)->id;
  }
  return {{"num", rows.size()}, {"lastid", last}, {"begin", begin}, {"end", end}, {"msgs", rows}};
}

namespace {

// The channel comes from the quest's "type", not from the call. "from" and "xid" must be in the
// direction in which the message was sent, also when the receiver asks.
Message& Named(const Call& call) {
  const auto channel = static_cast<Channel>(call.quest.Want<std::uint8_t>("type"));
  Message* const message = call.hub.Find(channel, call.Number("from"), call.Number("xid"), call.Number("mid"));
  if (!message || message->deleted) throw Refusal(Refusal::NoSuchMessage, "there is no such message");
  return *message;
}

}  // namespace

Map GetMessage(const Call& call) {
  const Message& message = Named(call);
  return {{"id", message.id},
          {"mtype", message.type},
          {"attrs", message.attrs},
          {"mtime", message.time},
          {"msg", message.body}};
}

Map DeleteMessage(const Call& call) {
  Message& message = Named(call);
  if (message.from != call.line.uid) throw Refusal(Refusal::PermissionDenied, "only its sender deletes a message");
  // Only a flag, because erasing would shift the positions that ids and read marks rely on.
  message.deleted = true;
  return {};
}

// --- With whom, and what is unread --------------------------------------------------------------------------

namespace {

std::map<std::int64_t, Talk> TalksOf(const Call& call, Channel channel) {
  return call.hub.Talks(call.line.uid, channel,
                        {call.quest.Get<std::int64_t>("mtime", 0), call.Set<std::uint8_t>("mtypes")});
}

/// Lists that belong together, one entry for each talk.
struct TalkLists {
  // The three lists stay in step: entry i of each belongs to the same talk. Talks come in the
  // order of their ids, not of their times.
  TalkLists(const Call& call, Channel channel, bool onlyUnread) {
    for (const auto& [id, talk] : TalksOf(call, channel)) {
      if (onlyUnread && !talk.unread) continue;
      ids.push_back(id);
      unread.push_back(talk.unread);
      // There is always a last message, as Talks sets it whenever it opens a talk.
      last.push_back(Row(*talk.last, call.line.uid));
    }
  }
  List ids, unread, last;
};

}  // namespace

Map GetSessions(const Call& call) {
  return {{"p2p", TalkLists(call, Channel::Peer, false).ids}, {"group", TalkLists(call, Channel::Group, false).ids}};
}

/// For this user, or for both, until one of them says something again.
Map RemoveSession(const Call& call) {
  // With 12 messages kept, the mark is 12, and number 13 brings the session back if it is between
  // these two.
  const auto last = static_cast<std::int64_t>(call.hub.messages.size());
  call.me().removed[call.Target()] = last;
  if (!call.Flag("oneway")) call.hub.users[call.Target()].removed[call.line.uid] = last;
  return {};
}

Map MarkAllRead(const Call& call) {
  // One mark serves all channels, so this covers peers, groups and rooms at once.
  call.me().read = static_cast<std::int64_t>(call.hub.messages.size());
  return {};
}

Map GetUnread(const Call& call) {
  Map answer{{"p2p", TalkLists(call, Channel::Peer, true).ids}, {"group", TalkLists(call, Channel::Group, true).ids}};
  if (call.Flag("gettime")) answer.Insert("logouttime", call.me().logout);
  // The lists must be complete by now, since the new mark would leave them empty.
  if (call.Flag("clear")) MarkAllRead(call);
  return answer;
}

Map CountUnread(const Call& call) {
  const Ids asked = call.Targets();
  Map counts, times;
  for (const auto& [id, talk] : TalksOf(call, call.channel)) {
    // Whoever has nothing unread is left out, so a missing id means zero.
    if (!talk.unread || !asked.contains(id)) continue;
    counts.Insert(std::to_string(id), talk.unread);
    times.Insert(std::to_string(id), talk.lastUnread);
  }
  return {{call.channel == Channel::Peer ? "p2p" : "group", counts}, {"ltime", times}};
}

Map GetConversations(const Call& call) {
  const TalkLists all(call, call.channel, false);
  return {{"conversations", all.ids}, {"unreads", all.unread}, {"msgs", all.last}};
}
Map GetUnreadConversations(const Call& call) {
  const TalkLists unread(call, call.channel, true);
  return {{"conversations", unread.ids}, {"unreads", unread.unread}, {"msgs", unread.last}};
}
Map GetAllUnreadConversations(const Call& call) {
  // Both are built before the mark moves, for the same reason as in GetUnread.
  const TalkLists groups(call, Channel::Group, true), peers(call, Channel::Peer, true);
  if (call.Flag("clear")) MarkAllRead(call);
  return {{"groupConversations", groups.ids}, {"groupUnreads", groups.unread}, {"groupMsgs", groups.last},
          {"p2pConversations", peers.ids},    {"p2pUnreads", peers.unread},    {"p2pMsgs", peers.last}};
}

Map GetLastInRooms(const Call& call) {
  Map rooms;
  // Membership is tested as it is now: a room that the user has left is missing, and one just
  // entered shows what was said before.
  for (const auto& [id, talk] : TalksOf(call, Channel::Room)) {
    rooms.Insert(std::to_string(id), Row(*talk.last, call.line.uid));
  }
  return {{"rooms", rooms}};
}

}  // namespace tools::messaging
