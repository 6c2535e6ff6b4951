/*
 * Turns what the service asks of a client into answers and into calls on the application's
 * processor. GetQuestProcessDelegate picks a handler by method name: pings renew the time that
 * ConnectionIsAlive checks, kickouts end a session or report a room, and the push methods share
 * one path, Push, differing only in their row of kChannels. Push refuses when too much is waiting,
 * answers, filters duplicates, builds the message, calls the processor's method at once and posts
 * its callback to the main thread. Tickets count the waiting bytes of all clients together and
 * give them back when the last copy goes.
 */
#include "messaging/mirl_master_processor.h"

#include "engine/main_queue.h"
#include "messaging/answer_values.h"
#include "messaging/file_message.h"
#include "messaging/mirl_config.h"
#include "messaging/mirl_control_center.h"
#include "rpc/async_answer.h"
#include "rpc/client_engine.h"
#include "rpc/error_code.h"

namespace com::zemo::mirl {

/// Where a push was said: its kinds of messages, and whom it is for.
struct MirlMasterProcessor::Channel {
  using P = MirlQuestProcessor;
  // Holds pointers to members rather than bound functions, so that one constant table serves any
  // processor, and the callback is looked up only when it is due.
  struct Hearing {
    void (P::*method)(const PushedMessage& message);
    P::PushMessageDelegate P::*callback;
  };

  MessageCategory category;
  const char* to;  // the field that names the user, group or room; none for a broadcast
  // Chosen by message type; the first one also takes each type that is not a chat, a command or a
  // file.
  Hearing message, chat, cmd, file;
};

const std::map<std::string, MirlMasterProcessor::Channel, std::less<>> MirlMasterProcessor::kChannels = [] {
  using P = MirlQuestProcessor;
  return std::map<std::string, Channel, std::less<>>{
      {"pushmsg",
       {MessageCategory::P2PMessage,
        "to",
        {&P::PushMessage, &P::PushMessageCallback},
        {&P::PushChat, &P::PushChatCallback},
        {&P::PushCmd, &P::PushCmdCallback},
        {&P::PushFile, &P::PushFileCallback}}},
      {"pushgroupmsg",
       {MessageCategory::GroupMessage,
        "gid",
        {&P::PushGroupMessage, &P::PushGroupMessageCallback},
        {&P::PushGroupChat, &P::PushGroupChatCallback},
        {&P::PushGroupCmd, &P::PushGroupCmdCallback},
        {&P::PushGroupFile, &P::PushGroupFileCallback}}},
      {"pushroommsg",
       {MessageCategory::RoomMessage,
        "rid",
        {&P::PushRoomMessage, &P::PushRoomMessageCallback},
        {&P::PushRoomChat, &P::PushRoomChatCallback},
        {&P::PushRoomCmd, &P::PushRoomCmdCallback},
        {&P::PushRoomFile, &P::PushRoomFileCallback}}},
      {"pushbroadcastmsg",
       {MessageCategory::BroadcastMessage,
        nullptr,
        {&P::PushBroadcastMessage, &P::PushBroadcastMessageCallback},
        {&P::PushBroadcastChat, &P::PushBroadcastChatCallback},
        {&P::PushBroadcastCmd, &P::PushBroadcastCmdCallback},
        {&P::PushBroadcastFile, &P::PushBroadcastFileCallback}}},
  };
}();

namespace {

/// Answers before the work for it is done. Nobody waits for an answer to a one-way quest.
void AnswerAtOnce(const proto::Quest& quest) {
  // A handler that calls this must return nullopt afterwards, or the quest would be answered
  // twice.
  if (quest.IsTwoWay()) AdvanceAnswer::SendAnswer(proto::Answer(quest));
}

/// Calls on the main thread, with the callback that is there by then.
template <class Callback, class... Args>
void PostCallback(const std::shared_ptr<MirlQuestProcessor>& processor, Callback MirlQuestProcessor::*member,
                  Args... args) {
  // Copying the callback first lets it replace or clear the member while it runs. The captured
  // pointer keeps the processor alive until then.
  engine::MainQueue::Post([=] {
    if (const Callback callback = (*processor).*member) callback(args...);
  });
}

TranslatedInfo TranslationOf(const core::Map& body) {
  const auto text = [&](const char* key) {
    // A missing field becomes an empty string, which BuildMirlMessage relies on when it chooses
    // the text to show.
    const core::Value* value = body.Find(key);
    return std::string(value ? value->text() : "");
  };
  return {text("source"), text("target"), text("sourceText"), text("targetText")};
}

std::size_t Cost(const MirlMessage& message) {
  // The flat part makes tiny messages count too: 8 MiB is used up by 8192 empty ones. A chat
  // counts its shown text twice, as stringMessage and in translatedInfo: 300 bytes of source and
  // 200 of target make 1024 + 200 + 300 + 200 = 1724.
  std::size_t bytes = 1024;
  if (message.stringMessage) bytes += message.stringMessage->size();
  if (message.binaryMessage) bytes += message.binaryMessage->data.size();
  if (message.attrs) bytes += message.attrs->size();
  if (message.translatedInfo) {
    bytes += message.translatedInfo->sourceText.size() + message.translatedInfo->targetText.size();
  }
  return bytes;
}

}  // namespace

void MirlMasterProcessor::SetProcessor(Processor processor) {
  const std::scoped_lock lock(mutex_);
  // After the swap the old processor goes with the parameter, once the lock is released, so its
  // destructor does not run under the mutex.
  questProcessor_.swap(processor);
}
void MirlMasterProcessor::SetErrorRecorder(std::shared_ptr<common::ErrorRecorder> recorder) {
  const std::scoped_lock lock(mutex_);
  errorRecorder_.swap(recorder);
}
MirlMasterProcessor::Processor MirlMasterProcessor::questProcessor() const {
  const std::scoped_lock lock(mutex_);
  // A copy, so that callers use the processor without the lock, and it stays alive even if
  // SetProcessor replaces it meanwhile.
  return questProcessor_;
}
std::shared_ptr<common::ErrorRecorder> MirlMasterProcessor::errorRecorder() const {
  const std::scoped_lock lock(mutex_);
  return errorRecorder_;
}

QuestProcessDelegate MirlMasterProcessor::GetQuestProcessDelegate(const std::string& method) {
  using Answer = std::optional<proto::Answer>;
  if (method == "ping") {
    // The handlers hold a bare this, so this object has to outlive them.
    return [this](std::int64_t, const std::string&, const proto::Quest& quest) -> Answer {
      AnswerAtOnce(quest);
      lastPingTime_ = ClientEngine::GetCurrentSeconds();
      return std::nullopt;
    };
  }
  // Unlike the other methods, this one changes state by the mere lookup, so ask for it only when
  // such a quest has really arrived.
  if (method == "kickout") {
    kickout_ = KickoutState::Announced;  // right here, before the end of the connection can be seen
    return [this](std::int64_t connectionId, const std::string&, const proto::Quest&) -> Answer {
      Kickout(connectionId);
      return std::nullopt;
    };
  }
  if (method == "kickoutroom") {
    return [this](std::int64_t, const std::string&, const proto::Quest& quest) -> Answer {
      KickoutRoom(quest);
      return std::nullopt;
    };
  }
  const auto channel = kChannels.find(method);
  if (channel == kChannels.end()) return nullptr;
  // The iterator stays valid, as the table is constant.
  return [this, channel](std::int64_t, const std::string&, const proto::Quest& quest) {
    return Push(channel->second, quest);
  };
}

void MirlMasterProcessor::BeginCheckPingInterval() {
  // Clears what an earlier session left behind, so that its kickout is not taken for the end of
  // the new one. The time starts as if a ping had just come, which gives the service a full
  // interval for the first.
  kickout_ = KickoutState::None;
  lastPingTime_ = ClientEngine::GetCurrentSeconds();
}
bool MirlMasterProcessor::ConnectionIsAlive() const {
  // Read once: a StopCheckPingInterval between two reads could turn the 0 into a huge age. With a
  // limit of 60 and a last ping at 1000, the connection is alive at 1059 and no longer at 1060.
  const std::int64_t last = lastPingTime_;
  return last == 0 || ClientEngine::GetCurrentSeconds() - last < MirlConfig::lostConnectionAfterLastPingInSeconds;
}

std::shared_ptr<void> MirlMasterProcessor::Ticket(std::size_t bytes) {
  waiting_ += bytes;
  // Owns nothing: the pointer only carries a deleter that takes the bytes off again. The counter
  // is static, so a ticket may outlive the processor that gave it out.
  return {&waiting_, [bytes](void*) { waiting_ -= bytes; }};
}

template <class Work>
void MirlMasterProcessor::Tell(Work&& work) const {
  common::Guard(errorRecorder(), "A messaging client's processor failed.", std::forward<Work>(work));
}

void MirlMasterProcessor::SessionClosed(int closedByErrorCode) {
  const Processor processor = questProcessor();
  if (!processor) return;
  // The callback is posted after the method has returned, which keeps the promised order. Both go
  // to the same processor, even if another is set in between.
  Tell([&] { processor->SessionClosed(closedByErrorCode); });
  PostCallback(processor, &MirlQuestProcessor::SessionClosedCallback, closedByErrorCode);
}

bool MirlMasterProcessor::ReloginWillStart(int lastErrorCode, int retriedCount) {
  const Processor processor = questProcessor();
  if (!processor) return true;
  // The answer of a callback on the main thread would come too late, so having one means consent.
  if (processor->ReloginWillStartCallback) {
    PostCallback(processor, &MirlQuestProcessor::ReloginWillStartCallback, lastErrorCode, retriedCount);
    return true;
  }
  // Stays true when the method throws, so a failing processor does not stop the login.
  bool goesOn = true;
  Tell([&] { goesOn = processor->ReloginWillStart(lastErrorCode, retriedCount); });
  return goesOn;
}

void MirlMasterProcessor::ReloginCompleted(bool successful, bool retryAgain, int errorCode, int retriedCount) {
  const Processor processor = questProcessor();
  if (!processor) return;
  Tell([&] { processor->ReloginCompleted(successful, retryAgain, errorCode, retriedCount); });
  PostCallback(processor, &MirlQuestProcessor::ReloginCompletedCallback, successful, retryAgain, errorCode,
               retriedCount);
}

bool MirlMasterProcessor::EndsByKickout() {
  KickoutState announced = KickoutState::Announced;
  // Only an announced kickout becomes Ended, and only once: a second call, or an ordinary loss of
  // the connection, gets false.
  return kickout_.compare_exchange_strong(announced, KickoutState::Ended);
}

void MirlMasterProcessor::Kickout(std::int64_t connectionId) {
  // Comes before the state is read, because the session has to end and ask EndsByKickout for the
  // state to move from Announced to Ended. It may also have ended before, when the service hung up
  // at once.
  MirlControlCenter::CloseSession(connectionId);
  const Processor processor = questProcessor();
  // Resets the state in any case, so that one kickout is told once. Without Ended the application
  // hears nothing.
  if (kickout_.exchange(KickoutState::None) != KickoutState::Ended || !processor) return;
  Tell([&] { processor->Kickout(); });
  PostCallback(processor, &MirlQuestProcessor::KickoutCallback);
}

void MirlMasterProcessor::KickoutRoom(const proto::Quest& quest) {
  const Processor processor = questProcessor();
  if (!processor || waiting_ > kMostWaiting) return;
  const auto roomId = quest.Want<std::int64_t>("rid");
  Tell([&] { processor->KickoutRoom(roomId); });
  // The ticket travels with the task, so the room's notice counts as waiting until the main thread
  // is done with it.
  engine::MainQueue::Post([processor, roomId, ticket = Ticket(1024)] {
    if (const auto callback = processor->KickoutRoomCallback) callback(roomId);
  });
}

std::optional<proto::Answer> MirlMasterProcessor::Push(const Channel& channel, const proto::Quest& quest) {
  // Has to come before the answer, which would tell the service that the message was taken, and
  // before the duplicate filter, which would otherwise drop the same message when it is sent
  // again. A one-way push is dropped silently.
  if (waiting_ > kMostWaiting) {
    if (quest.IsOneWay()) return std::nullopt;
    std::optional<proto::Answer> refusal(quest);
    refusal->FillErrorInfo(com::zemo::ErrorCode::ZEMO_EC_CORE_WORK_QUEUE_FULL, "Too many messages wait.");
    return refusal;
  }
  AnswerAtOnce(quest);
  const Processor processor = questProcessor();
  if (!processor) return std::nullopt;
  const auto to = channel.to ? quest.Want<std::int64_t>(channel.to) : 0;
  const auto from = quest.Want<std::int64_t>("from"), mid = quest.Want<std::int64_t>("mid");
  // A duplicate has been answered by now; only the application does not hear it again.
  if (!duplicatedFilter_.Check(channel.category, to, from, mid, ClientEngine::GetCurrentSeconds())) return std::nullopt;
  const PushedMessage message = BuildMirlMessage(channel, quest);
  if (!message) return std::nullopt;
  const auto type = static_cast<MessageType>(message->messageType);
  const Channel::Hearing& hearing = type == MessageType::Cmd       ? channel.cmd
                                    : type == MessageType::Chat    ? channel.chat
                                    : IsFile(message->messageType) ? channel.file
                                                                   : channel.message;
  Tell([&] { ((*processor).*hearing.method)(message); });
  // Holding the message also holds its ticket, so its bytes count until the callback has run and
  // no copy is left.
  engine::MainQueue::Post([processor, message, member = hearing.callback] {
    if (const auto callback = (*processor).*member) callback(*message);
  });
  return std::nullopt;
}

PushedMessage MirlMasterProcessor::BuildMirlMessage(const Channel& channel, const proto::Quest& quest) const {
  auto message = std::make_unique<MirlMessage>();
  message->fromUid = quest.Want<std::int64_t>("from");
  message->toId = channel.to ? quest.Want<std::int64_t>(channel.to) : 0;
  message->messageId = quest.Want<std::int64_t>("mid");
  message->messageType = quest.Want<std::uint8_t>("mtype");
  message->attrs = quest.Want<std::optional<std::string>>("attrs");
  message->modifiedTime = quest.Want<std::int64_t>("mtime");
  const bool isChat = message->messageType == static_cast<std::uint8_t>(MessageType::Chat);
  const core::Value& body = isChat ? quest.Get("msg") : quest.Want("msg");
  if (isChat) {
    const bool isReadable = common::Guard(errorRecorder(), "ProcessChatMessage failed.",
                                          [&] { message->translatedInfo = TranslationOf(body.map()); });
    // A chat whose body cannot be read as a map is given up, though already answered.
    if (!isReadable) return nullptr;
    const TranslatedInfo& info = *message->translatedInfo;
    // Without a translation the original is shown: an empty target and the source "hello" give
    // "hello".
    message->stringMessage = info.targetText.empty() ? info.sourceText : info.targetText;
  } else if (message->messageType == static_cast<std::uint8_t>(MessageType::Cmd)) {
    message->stringMessage = Convert<std::optional<std::string>>(body);
  } else if (IsFile(message->messageType)) {
    // Must be set before BuildFileInfo, which gets the body only through the message.
    message->stringMessage = Convert<std::optional<std::string>>(body);
    BuildFileInfo(*message, errorRecorder());
  } else if (body.kind() == core::Value::Kind::Bytes) {
    message->binaryMessage = core::Bytes{std::string(body.bytes())};
  } else {
    message->stringMessage = body.text();
  }
  // Taken once all texts are in place, since Cost looks at them. It lives in the deleter, so the
  // share is returned exactly when the message is destroyed.
  const std::shared_ptr<void> ticket = Ticket(Cost(*message));
  return {message.release(), [ticket](const MirlMessage* last) { delete last; }};
}

}  // namespace com::zemo::mirl
