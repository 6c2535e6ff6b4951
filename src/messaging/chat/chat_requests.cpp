/*
 * Turns calls from scripts into requests to the messaging client, and turns the answers into
 * events whose arguments are flat lists. Most requests go through Ask, which moves the answer to
 * the task queue and makes up an answer itself when nothing could be sent, so a handler has one
 * path for both. Group messages and history pages are queued first and sent later, so they look at
 * the manager's state again when they run. The device calls at the end skip Ask and give the
 * caller's callback to the client.
 */
#include <cctype>

#include "common/events/client_event_manager.h"
#include "common/time/time_manager.h"
#include "messaging/chat/chat_manager.h"
#include "messaging/chat/history_event.h"
#include "messaging/chat/mirl_client_quest_processor.h"
#include "messaging/mirl_client.h"
#include "messaging/operations.h"
#include "messaging/parse_enum.h"
#include "messaging/private_text.h"

/// What scripts ask the chat manager for, and the events that they get.
namespace Game::Logic::Chat {

namespace mirl = com::zemo::mirl;
using Common::GameDebugLog;
using Common::LogTypeFlag;
using mirl::Private;

namespace {

/// How many there are, then each of them twice.
void AddIds(core::List& arguments, const ChatManager::IdList& ids) {
  // The ids 7 and 9 are appended as 2, "7", "7", "9", "9", and no ids as a single 0. The count in
  // front lets a second list follow in the same arguments.
  arguments.push_back(static_cast<std::int32_t>(ids.size()));
  for (const std::int64_t id : ids) arguments.insert(arguments.end(), 2, std::to_string(id));
}

/// The name with a capital, as in "Chat".
template <class E>
E ParseWord(std::string word) {
  // Changes the first letter alone, and leaves an empty word to the parser. The cast to unsigned
  // char is needed because toupper is undefined for negative char values.
  if (!word.empty()) word[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(word[0])));
  return mirl::ParseEnum<E>(word);
}

}  // namespace

/// `handle` is called with the results and the error code, on the main thread, also when nothing could be sent.
template <class... R, class Handle>
void ChatManager::Ask(mirl::Request<R...> request, int timeout, Handle handle) {
  // Holds tasks_ and the handler but not the manager, so an answer that comes late does not touch
  // this object. It runs wherever the client delivers, and therefore just packs the results and
  // queues them.
  typename mirl::Delivery<R...>::Callback answered = [tasks = tasks_, handle](auto... results) {
    const auto kept = std::make_shared<std::tuple<decltype(results)...>>(std::move(results)...);
    // The results are moved out of the tuple, so this task is good for one run; a second would
    // hand over emptied values.
    tasks->Push([handle, kept] { std::apply(handle, std::move(*kept)); });
  };
  // Copied before the request is moved into Send, because the last line still needs it when
  // nothing was sent.
  auto nothing = request.unsent;
  // A missing client and a Send that returns false end the same way: the handler gets the unsent
  // values and the connection error, through the same queue as a real answer.
  if (client_ && client_->Send(std::move(request), answered, timeout)) return;
  mirl::Delivery<R...>::Call(answered, nothing, com::zemo::ErrorCode::ZEMO_EC_CORE_INVALID_CONNECTION);
}

// --- Sending --------------------------------------------------------------------------------------------------

void ChatManager::SendMessage(std::int64_t to, std::uint8_t, const std::string& msg, const std::string& attrs,
                              std::int64_t, int timeout) {
  // Without a session the message is neither sent nor passed on to WatchRelogin, and no result
  // event is raised here.
  if (!isEstablished()) return WatchRelogin();
  // The second value of the event tells the outcome: the text of the message on success, false on
  // failure. The time is taken when the answer is handled, not when the message is sent.
  Ask(mirl::SendChat(to, msg, attrs), timeout, [to, msg](std::int64_t, int errorCode) {
    if (errorCode == 0) {
      return Raise(Common::CEOnSendP2pMessageResult, {to, msg, Common::TimeManager::GetTimeStamp()});
    }
    ErrorCode(errorCode, ChatTipType::TimeOut);
    GameDebugLog::Log("send message " + std::to_string(to) + " errorCode " + std::to_string(errorCode));
    Raise(Common::CEOnSendP2pMessageResult, {to, false});
  });
}

void ChatManager::SendGroupMessage(std::int64_t gid, std::uint8_t, const std::string& msg, const std::string& attrs,
                                   std::int64_t, int timeout) {
  // The strings are captured by copy, since the caller's may be gone when the queue gets here. The
  // session is checked inside the task, so what counts is its state at that moment and not at the
  // call.
  PushToTaskQueue([=, this] {
    if (!isEstablished()) return WatchRelogin();
    GameDebugLog::LogByColor("atrrs length: " + std::to_string(attrs.size()), {1, 0.92156863f, 0.015686275f, 1},
                             LogTypeFlag::Log);
    Ask(mirl::SendGroupChat(gid, msg, attrs), timeout, [gid, msg](std::int64_t messageId, int errorCode) {
      if (errorCode == 0) {
        // Unlike the event for a single peer, this one has the message's number as a fourth value.
        return Raise(Common::CEOnSendGroupMessageResult, {gid, msg, Common::TimeManager::GetTimeStamp(), messageId});
      }
      ErrorCode(errorCode, ChatTipType::TimeOut);
      GameDebugLog::Log("send group " + std::to_string(gid) + " errorCode " + std::to_string(errorCode));
      Raise(Common::CEOnSendGroupMessageResult, {gid, false});
    });
  });
}

// --- History --------------------------------------------------------------------------------------------------

void ChatManager::GetGroupMessage(std::int64_t gid, bool desc, int num, std::int64_t begin, std::int64_t end,
                                  std::int64_t lastid, const TypeList&, int timeout) {
  // ForScripts makes the answer arrive as finished event arguments, so GetHistory can raise them
  // unchanged. The list of types has no influence on the page.
  GetHistory(
      ForScripts(mirl::GetGroupChat(gid, desc, num, begin, end, lastid), mirl::MessageCategory::GroupMessage, gid), gid,
      timeout, Common::CEOnGetGroupHistoryMessage, "OnGetGroupMessage gid = ");
}
void ChatManager::GetP2PMessage(std::int64_t ouid, bool desc, int num, std::int64_t begin, std::int64_t end,
                                std::int64_t lastid, const TypeList&, int timeout) {
  GetHistory(ForScripts(mirl::GetP2PChat(ouid, desc, num, begin, end, lastid), mirl::MessageCategory::P2PMessage, ouid),
             ouid, timeout, Common::CEOnGetP2pHistoryMessage, "OnGetp2pMessage cid = ");
}

// Puts the request into requests_ instead of sending it, so nothing goes out until that queue is
// worked off. `warning` is kept as a bare pointer until the answer comes, so it must be a literal
// or live as long.
void ChatManager::GetHistory(mirl::Request<core::List> page, std::int64_t id, int timeout, int event,
                             const char* warning) {
  if (!isEstablished()) return;
  requests_.push_back([=, this, page = std::move(page)] {
    // The client may have gone while the request waited; then it is dropped without an event. The
    // session is not checked again, so a client that cannot send leads to the failure event below.
    if (!client_) return;
    // `page` is copied and not moved, as the queued lambda is not mutable and its captures are
    // const.
    Ask(page, timeout, [=](core::List arguments, int errorCode) {
      if (errorCode == 0) return Raise(event, std::move(arguments));
      ErrorCode(errorCode, ChatTipType::Default);
      // False stands where a good page has its number of messages, so scripts must test the second
      // value before they count with it.
      Raise(event, {id, false});
      GameDebugLog::LogWarning(warning + std::to_string(id) + " errorCode = " + std::to_string(errorCode));
    });
  });
}

// --- What is unread -------------------------------------------------------------------------------------------

void ChatManager::GetUnreadMessage(int timeout) {
  if (!isEstablished()) return;
  Ask(mirl::GetUnread(true), timeout, [](const mirl::IdList& peers, const mirl::IdList& groups, int errorCode) {
    if (errorCode) {
      ErrorCode(errorCode, ChatTipType::Default);
      // The first value is false where a good answer has the number of groups. The other nine
      // places keep their default.
      core::List arguments(10);
      arguments[0] = false;
      Raise(Common::CEOnGetUnreadMessage, std::move(arguments));
      return GameDebugLog::LogError("errorCode " + std::to_string(errorCode));
    }
    GameDebugLog::Log("groupUnreadMessageNum:" + std::to_string(groups->size()) +
                      "p2pUnreadMessageNum:" + std::to_string(peers->size()));
    core::List arguments;
    // Groups go first, although the answer gives peers first. Group 7 with peers 3 and 4 becomes
    // 1, "7", "7", 2, "3", "3", "4", "4".
    AddIds(arguments, *groups);
    AddIds(arguments, *peers);
    Raise(Common::CEOnGetUnreadMessage, std::move(arguments));
  });
}

// The caller's timeout is ignored in favour of the fixed one below. Success is silent: scripts get
// no event for it.
void ChatManager::CleanUnreadMessage(int) {
  if (!isEstablished()) return;
  constexpr int kTimeout = 20'000;
  Ask(mirl::ClearUnread(), kTimeout, [](int errorCode) {
    if (errorCode == 0) return;
    ErrorCode(errorCode, ChatTipType::Default);
    GameDebugLog::LogError("CleanUnreadMessage error, errorCode=" + std::to_string(errorCode));
  });
}

void ChatManager::GetP2pUnreadInfos(const IdList& uidlist, const TypeList&, int timeout) {
  for (const std::int64_t uid : uidlist) GameDebugLog::Log("uid:" + std::to_string(uid));
  // The list of types is not passed on. There is no check of the session here or in
  // GetUnreadInfos, which asks for a client alone.
  GetUnreadInfos(mirl::GetP2PUnreadTimes(mirl::Ids(uidlist.begin(), uidlist.end()), lastLogoutTime_, {}), timeout,
                 Common::CEOnGetP2PUnReadMessage, "GetP2pUnreadInfos", LogTypeFlag::Log);
}
void ChatManager::GetGroupUnreadInfos(const IdList& groupidlist, const TypeList&, int timeout) {
  GetUnreadInfos(mirl::GetGroupUnreadTimes(mirl::Ids(groupidlist.begin(), groupidlist.end()), lastLogoutTime_, {}),
                 timeout, Common::CEOnGetGroupUnReadMessage, "GetGroupUnreadInfos", LogTypeFlag::Error);
}

// Shared by peers and groups, which differ in the event, the name and the kind of log line. `name`
// is a bare pointer that is read when the answer comes, so it must be a literal or live as long.
void ChatManager::GetUnreadInfos(mirl::Request<Counts, Times> request, int timeout, int event, const char* name,
                                 LogTypeFlag flag) {
  // A missing client throws to the caller here, where the other queries return quietly. If there
  // is a client that cannot send, the handler gets the connection error, and a failure is logged
  // without raising an event.
  if (!client_) throw engine::MissingReference("there is no messaging client");
  Ask(std::move(request), timeout, [=](const Counts& counts, const Times& times, int errorCode) {
    if (errorCode) {
      ErrorCode(errorCode, ChatTipType::Default);
      const std::string line = name + std::string(" error, errorCode=") + std::to_string(errorCode);
      return flag == LogTypeFlag::Error ? GameDebugLog::LogError(line) : GameDebugLog::Log(line);
    }
    // Two counted lists in a row: a count of 3 and a time of 1000 for id 7 give 1, "7", 3, 1, "7",
    // "1000". Each list has its own length, so a reader finds the times by stepping over the first
    // one.
    core::List arguments{static_cast<std::int32_t>(counts->size())};
    for (const auto& [id, count] : *counts) {
      arguments.emplace_back(std::to_string(id));
      arguments.emplace_back(count);
    }
    arguments.emplace_back(static_cast<std::int32_t>(times->size()));
    for (const auto& [id, time] : *times) {
      arguments.emplace_back(std::to_string(id));
      arguments.emplace_back(std::to_string(time));
    }
    Raise(event, std::move(arguments));
  });
}

void ChatManager::GetSession(int timeout) {
  if (!isEstablished()) return;
  Ask(mirl::GetSession(), timeout, [](const mirl::IdList& peers, const mirl::IdList& groups, int errorCode) {
    if (errorCode) {
      ErrorCode(errorCode, ChatTipType::Default);
      return GameDebugLog::LogError("Mirl GetSession errorID=" + std::to_string(errorCode));
    }
    // The same layout as for unread messages, groups before peers. A failure raises no event,
    // though, and shows in the tip and the log alone.
    core::List arguments;
    AddIds(arguments, *groups);
    AddIds(arguments, *peers);
    Raise(Common::CEOnGetSessions, std::move(arguments));
  });
}

// --- Languages ------------------------------------------------------------------------------------------------

void ChatManager::SetTranslateLanguage(const std::string& targetLanguage, int timeout) {
  if (!isEstablished()) return;
  std::string name = targetLanguage;
  // "EN" and "En" both become "en" before parsing. As in ParseWord, the cast keeps negative char
  // values away from tolower.
  for (char& letter : name) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  // Set before the answer arrives. What goes out is the language derived from langType_, not the
  // caller's text.
  langType_ = mirl::ParseLanguage(name);
  Ask(mirl::SetTranslatedLanguage(GetTranslatedLanguage(langType_)), timeout, [](int errorCode) {
    if (errorCode == 0) return;
    ErrorCode(errorCode, ChatTipType::Default);
    GameDebugLog::LogError("SetTranslateLanguage error, exception=" + std::to_string(errorCode));
  });
}

void ChatManager::Translate(int tmsgid, const std::string& originalMessage, const std::string& originalLanguage,
                            const std::string& targetLanguage, const std::string& type, const std::string& profanity,
                            int timeout, std::function<void(const core::List&)> cb) {
  if (!isEstablished()) return;
  GameDebugLog::Log("originalMessage:" + Private(originalMessage) + " originalLanguage " + originalLanguage +
                    " targetLanguage:" + targetLanguage);
  // The request takes the target language before the original one, the reverse of this method's
  // parameters. Both are strings, so the compiler would not notice a swap.
  Ask(mirl::Translate(originalMessage, targetLanguage, originalLanguage, ParseWord<mirl::TranslateType>(type),
                      ParseWord<mirl::ProfanityType>(profanity)),
      timeout, [tmsgid, cb](const std::optional<mirl::TranslatedInfo>& info, int errorCode) {
        if (errorCode) {
          ErrorCode(errorCode, ChatTipType::TranslateTimeOut);
          return GameDebugLog::LogError("Translate error, errorCode=" + std::to_string(errorCode));
        }
        // The error check has to come first, as info is optional and is read here as present.
        // tmsgid leads the list so that the receiver can match the translation to its message.
        const core::List translation{tmsgid, info->sourceLanguage, info->targetLanguage, info->targetText,
                                     info->sourceText};
        // A callback replaces the event, so a translation is reported once. After an error neither
        // of them happens.
        cb ? cb(translation) : Raise(Common::CEOnTranslateMessage, translation);
      });
}

// --- The device -----------------------------------------------------------------------------------------------

namespace {

// Puts a function that does nothing in place of an empty callback, so the client gets something it
// can call.
ChatManager::DoneDelegate OrNothing(ChatManager::DoneDelegate callback) {
  return callback ? callback : [](int) {};
}

}  // namespace

// The callback goes to the client directly, so it runs where the client calls it and is not
// brought to the task queue. With no client it is dropped without a call.
void ChatManager::AddDeviceNew(const std::string& devicetoken, int timeout, const std::optional<std::string>& pushTag,
                               DoneDelegate callback) {
  if (client_) client_->Send(mirl::AddDevice("fcm", devicetoken, pushTag), OrNothing(std::move(callback)), timeout);
}
void ChatManager::RemoveDeviceNew(const std::string& devicetoken, int timeout,
                                  const std::optional<std::string>& pushTag, DoneDelegate callback) {
  if (client_) client_->Send(mirl::RemoveDevice(devicetoken, pushTag), OrNothing(std::move(callback)), timeout);
}
void ChatManager::AddDevice(const std::string& devicetoken, int timeout, DoneDelegate callback) {
  AddDeviceNew(devicetoken, timeout, std::nullopt, std::move(callback));
}
void ChatManager::RemoveDevice(const std::string& devicetoken, int timeout, DoneDelegate callback) {
  RemoveDeviceNew(devicetoken, timeout, std::nullopt, std::move(callback));
}

}  // namespace Game::Logic::Chat
