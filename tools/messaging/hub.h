#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "core/value.h"

namespace tools::messaging {

class Line;

using Ids = std::set<std::int64_t>;
using Types = std::set<std::uint8_t>;               // of messages
using PushOptions = std::map<std::int64_t, Types>;  // by peer or group

/// Where a message is said; the numbers travel.
enum class Channel : std::uint8_t { Peer = 1, Group, Room, Broadcast };

struct Message {
  Channel channel;
  std::int64_t from;
  std::int64_t to;   // a user, a group or a room; 0 for a broadcast
  std::int64_t mid;  // the sender's number for it
  std::uint8_t type;
  core::Value body;  // text or bytes
  std::string attrs;

  std::int64_t id = 0;    // its place in the history, from 1
  std::int64_t time = 0;  // milliseconds since 1970
  bool deleted = false;
};

struct User {
  Line* line = nullptr;                          // while logged in
  std::optional<std::string> token;              // the only one that lets the user in; none means any
  std::string language;                          // as in "fr"; empty wants no translation
  std::map<std::string, Ids> lists;              // "friends" and "blacks"
  core::Map attributes, data;                    // texts by texts
  std::map<std::string, PushOptions> options;    // "p2p" and "group"
  std::map<std::int64_t, std::int64_t> removed;  // peers, with the last message before their session was removed
  std::int64_t read = 0;                         // the last message when all was marked as read
  std::int64_t logout = 0;                       // the time of the last one; 0 for none
};

/// A group or a room; of a user only the texts.
struct Place {
  Ids members;
  std::string openInfo, privateInfo;
};

/// What a user has with one peer, or in one group or room.
struct Talk {
  const Message* last = nullptr;
  int unread = 0;
  std::int64_t lastUnread = 0;  // its time
};

/// Which messages count.
struct Filter {
  std::int64_t since = 0;  // a time; 0 for all
  Types types{};           // all when empty

  bool Lets(const Message& message) const {
    return message.time >= since && (types.empty() || types.contains(message.type));
  }
};

/// Everybody and all that was said, in memory. On the service's thread only.
class Hub {
 public:
  std::map<std::int64_t, User> users;
  std::map<std::pair<Channel, std::int64_t>, Place> places;
  std::vector<Message> messages;  // the oldest first

  std::string fileGate;                                                    // where files are brought to, "host:port"
  std::string fileServer;                                                  // where they are fetched, "http://host:port"
  std::map<std::string, std::pair<std::int64_t, std::string>> fileTokens;  // each for one user and one method, once
  std::map<std::string, std::string> files;                                // by the paths of their addresses

  /// Another line of the same user is kicked out.
  void LogIn(std::int64_t uid, Line& line);
  void LogOut(Line& line);
  void KickOut(std::int64_t uid);
  void KickOutOfRoom(std::int64_t uid, std::int64_t room);
  bool IsOnline(std::int64_t uid) const;

  /// Keeps the message and pushes it to all others whom it concerns and who are there.
  const Message& Post(Message message);
  /// None when there is no such message.
  Message* Find(Channel channel, std::int64_t from, std::int64_t to, std::int64_t mid);
  /// Whom the user has the message with: the peer, the group or the room, 0 for a broadcast. None when it is not for
  /// the user.
  std::optional<std::int64_t> OtherSide(const Message& message, std::int64_t uid) const;
  /// By peer, group or room. Counts as unread what others said since all was marked as read; with a filter that names
  /// a time, since then.
  std::map<std::int64_t, Talk> Talks(std::int64_t uid, Channel channel, const Filter& filter) const;
};

/// A stand-in: puts the language before the text. Gives no new text when there is nothing to translate.
core::Map Translate(const core::Value& text, const std::string& from, const std::string& to);

}  // namespace tools::messaging
