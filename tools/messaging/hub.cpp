/*
 * Holds who is online and what was said, and decides whom a message concerns. Post numbers and
 * keeps a message, then pushes it to the others online for whom OtherSide finds a value; Talks
 * walks the same history with the same test. A login is noted twice, in the user's line and in the
 * line's uid, and LogIn and LogOut change both together.
 */
#include "tools/messaging/hub.h"

#include "rpc/client_engine.h"
#include "tools/messaging/line.h"

namespace tools::messaging {

using com::zemo::ClientEngine;
using com::zemo::proto::Quest;

namespace {

constexpr std::uint8_t kChat = 30;

/// The push, as far as it depends on where the message is said.
Quest PushFor(const Message& message) {
  switch (message.channel) {
    case Channel::Peer:
      return {"pushmsg", false, 0, {{"from", message.from}, {"to", message.to}}};
    case Channel::Group:
      return {"pushgroupmsg", false, 0, {{"gid", message.to}, {"from", message.from}}};
    case Channel::Room:
      return {"pushroommsg", false, 0, {{"from", message.from}, {"rid", message.to}}};
    default:
      return {"pushbroadcastmsg", false, 0, {{"from", message.from}}};
  }
}

Quest PushOf(const Message& message, const std::string& from, const std::string& to) {
  Quest push = PushFor(message);
  push.Param("mid", message.mid);
  push.Param("mtype", message.type);
  push.Param("attrs", message.attrs);
  push.Param("mtime", message.time);
  // Only chat goes out as a map with the translation; other types keep their body as it is.
  push.Param("msg", message.type == kChat ? core::Value(Translate(message.body, from, to)) : message.body);
  return push;
}

}  // namespace

core::Map Translate(const core::Value& text, const std::string& from, const std::string& to) {
  // From "en" to "fr", "hello" becomes "fr: hello"; from "fr" to "fr" the target text stays empty.
  const bool needed = !to.empty() && to != from && text.isText();
  return {{"source", from},
          {"target", to},
          {"sourceText", text},
          {"targetText", needed ? to + ": " + std::string(text.text()) : ""}};
}

void Hub::LogIn(std::int64_t uid, Line& line) {
  // This must come first: afterwards the user's line would be the new one, and that would be
  // kicked out.
  KickOut(uid);
  users[uid].line = &line;
  line.uid = uid;
}

void Hub::LogOut(Line& line) {
  // Taking the uid away makes a second call do nothing. So a kicked line that ends later cannot
  // log out the line that replaced it.
  const std::int64_t uid = std::exchange(line.uid, 0);
  if (uid == 0) return;
  users[uid].line = nullptr;
  users[uid].logout = ClientEngine::GetCurrentMilliseconds();
}

void Hub::KickOut(std::int64_t uid) {
  if (!IsOnline(uid)) return;
  Line& line = *users[uid].line;
  line.Push(Quest("kickout", true));
  LogOut(line);
}

void Hub::KickOutOfRoom(std::int64_t uid, std::int64_t room) {
  places[{Channel::Room, room}].members.erase(uid);
  if (IsOnline(uid)) users[uid].line->Push(Quest("kickoutroom", true, 0, {{"rid", room}}));
}

bool Hub::IsOnline(std::int64_t uid) const {
  const auto user = users.find(uid);
  return user != users.end() && user->second.line;
}

const Message& Hub::Post(Message message) {
  // Ids are positions plus one, so messages may be flagged as deleted but not erased. The size of
  // the history is also the id of its latest message.
  message.id = static_cast<std::int64_t>(messages.size()) + 1;
  message.time = ClientEngine::GetCurrentMilliseconds();
  // Growing the vector may move it, so references and pointers to messages hold only until the
  // next Post.
  const Message& posted = messages.emplace_back(std::move(message));
  const auto sender = users.find(posted.from);
  const std::string language = sender == users.end() ? "" : sender->second.language;
  for (const auto& [uid, user] : users) {
    // What counts is that there is a value: a broadcast gives 0 and still reaches everybody.
    if (user.line && uid != posted.from && OtherSide(posted, uid)) {
      user.line->Push(PushOf(posted, language, user.language));
    }
  }
  return posted;
}

Message* Hub::Find(Channel channel, std::int64_t from, std::int64_t to, std::int64_t mid) {
  // Deleted messages are found too, so their numbers stay taken.
  const auto found = std::find_if(messages.begin(), messages.end(), [&](const Message& message) {
    return message.mid == mid && message.channel == channel && message.from == from && message.to == to;
  });
  return found == messages.end() ? nullptr : &*found;
}

std::optional<std::int64_t> Hub::OtherSide(const Message& message, std::int64_t uid) const {
  if (message.channel == Channel::Broadcast) return 0;
  if (message.channel == Channel::Peer) {
    // For a message from 5 to 7, user 5 gets 7, user 7 gets 5 and user 9 gets none.
    if (message.from == uid) return message.to;
    return message.to == uid ? std::optional(message.from) : std::nullopt;
  }
  const auto place = places.find({message.channel, message.to});
  const bool member = place != places.end() && place->second.members.contains(uid);
  return member ? std::optional(message.to) : std::nullopt;
}

std::map<std::int64_t, Talk> Hub::Talks(std::int64_t uid, Channel channel, const Filter& filter) const {
  const User& user = users.at(uid);
  std::map<std::int64_t, Talk> talks;
  for (const Message& message : messages) {
    if (message.channel != channel || message.deleted || !filter.Lets(message)) continue;
    const auto other = OtherSide(message, uid);
    if (!other) continue;
    const auto removed = user.removed.find(*other);
    // With a session removed at 10, message 10 is skipped and message 11 opens the talk again.
    if (channel == Channel::Peer && removed != user.removed.end() && message.id <= removed->second) continue;
    Talk& talk = talks[*other];
    talk.last = &message;
    // The read mark counts only without a time in the filter; with one, Lets has already dropped
    // what is older.
    if (message.from == uid || (filter.since == 0 && message.id <= user.read)) continue;
    ++talk.unread;
    talk.lastUnread = message.time;
  }
  return talks;
}

}  // namespace tools::messaging
