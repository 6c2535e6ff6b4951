#pragma once

#include <stdexcept>
#include <string>

#include "tools/messaging/hub.h"
#include "tools/messaging/line.h"

namespace tools::messaging {

/// The service does not do what it is asked.
class Refusal : public std::runtime_error {
 public:
  enum Code {
    UnknownMethod = 20004,
    InvalidUser = 200001,
    InvalidFile = 200003,  // or its signature, or its token
    FileWithoutSignature = 200004,
    InvalidFileType = 200007,
    PermissionDenied = 200021,
    Unauthorized = 200022,
    AlreadyLoggedIn = 200023,
    InvalidParameter = 200034,
    NotInRoom = 200040,
    NotInGroup = 200041,
    SentToSelf = 200052,
    RepeatedMessage = 200053,
    BlockedByReceiver = 200062,
    NoSuchMessage = 200070
  };

  Refusal(int code, const std::string& why) : std::runtime_error(why), code(code) {}

  const int code;
};

/// A quest, and who asks.
struct Call {
  Hub& hub;
  Line& line;
  const com::zemo::proto::Quest& quest;
  Channel channel;  // that the method is about, if any

  User& me() const { return hub.users.at(line.uid); }
  std::int64_t Number(std::string_view key) const { return quest.Want<std::int64_t>(key); }
  std::string Text(std::string_view key) const { return quest.Want<std::string>(key); }
  bool Flag(std::string_view key) const { return quest.Get<bool>(key, false); }
  template <class T = std::int64_t>
  std::set<T> Set(std::string_view key) const {
    std::set<T> numbers;
    for (const core::Value& value : quest.Get<core::List>(key, {})) numbers.insert(com::zemo::Convert<T>(value));
    return numbers;
  }

  /// The user, group or room that the quest names.
  std::int64_t Target() const {
    return Number(channel == Channel::Peer ? "to" : channel == Channel::Group ? "gid" : "rid");
  }
  Ids Targets() const { return Set(channel == Channel::Peer ? "uids" : channel == Channel::Group ? "gids" : "rids"); }
};

template <class Numbers>
core::List ListOf(const Numbers& numbers) {
  return core::List(numbers.begin(), numbers.end());
}

/// Does what a quest asks and returns the payload of its answer. Throws Refusal, and other exceptions when the quest
/// lacks something.
using Handler = core::Map(const Call&);

// In people.cpp
Handler LogIn, LogOut, GetServerTime, SetLanguage, GetOnlineUsers;
Handler SetInfo, GetInfo, GetOpenInfo, GetOpenInfos;
Handler AddMembers, RemoveMembers, GetMembers, CountMembers, Enter, Leave, GetMyPlaces, CountRooms;
Handler AddToList, RemoveFromList, GetList;
Handler AddAttributes, GetAttributes, SetData, GetData, DeleteData, AddOption, RemoveOption, GetOptions;

// In messages.cpp
Handler Send, GetHistory, GetMessage, DeleteMessage, GetLastInRooms;
Handler GetUnread, MarkAllRead, CountUnread, GetSessions, RemoveSession;
Handler GetConversations, GetUnreadConversations, GetAllUnreadConversations;

// In files.cpp
Handler GetFileToken, SendFile, UploadFile;

// In stand_ins.cpp
Handler TranslateText, TranslateSpeech, RecognizeSpeech, CleanText, CheckContent, Ignore;

/// Posts a message if its sender may say something there. Returns the payload of the answer.
core::Map PostFor(const Call& call, Message message);

}  // namespace tools::messaging
