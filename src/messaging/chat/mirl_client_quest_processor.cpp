/*
 * Takes the messaging client's notices about its session and its messages, and carries them to the
 * chat manager, the script events and the log. The work is posted, so the manager is looked up
 * when a task runs and not when the notice comes. The relogin notices and UpdateTime share the
 * count of attempts and the flags: either too many attempts or too much time ends the wait, and
 * Reset clears both.
 */
#include "messaging/chat/mirl_client_quest_processor.h"

#include <cstdio>

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "messaging/chat/chat_manager.h"
#include "messaging/private_text.h"

namespace Game::Logic::Chat {
namespace {

using com::zemo::mirl::MirlMessage;
using com::zemo::mirl::Private;
using Common::GameDebugLog;
using Common::LogTypeFlag;

void Log(const std::string& line, LogTypeFlag flag) {
  GameDebugLog::LogByColor(line, MirlClientQuestProcessor::logcolor, flag);
}

}  // namespace

/// Calls on the main thread, and only as long as there is a manager.
template <class Action>
void MirlClientQuestProcessor::WithManager(Action action) const {
  // The action runs later, so it must own what it uses; the callers capture by value. If the
  // manager has gone by then, the action is dropped.
  post_([action] {
    if (ChatManager* const manager = ChatManager::Find()) action(*manager);
  });
}

void MirlClientQuestProcessor::TellOfError(int errorCode) const {
  // ErrorCode is static, so the tip does not depend on a manager being there, unlike the calls
  // through WithManager.
  post_([=] { ChatManager::ErrorCode(errorCode, ChatTipType::Default); });
}

/// 2 while it tries, 0 when it has succeeded, 1 when it has given up.
void MirlClientQuestProcessor::TellOfReconnect(bool finished, int state) const {
  // Passes two queues, first the post to the main thread and then the manager's own, so the event
  // comes in turn with the other tasks there.
  WithManager([=](ChatManager& manager) {
    manager.PushToTaskQueue([=] {
      Common::ClientEventManager::GetInstance().PushEvent(Common::CEOnReConnectMessage, {finished, state});
    });
  });
}

void MirlClientQuestProcessor::SessionClosed(int closedByErrorCode) {
  // How long UpdateTime waits before it announces a reconnect. From a clock at 0, steps of 1 and
  // 1.5 stay silent and a further 1 makes 3.5, which announces it unless kMaxConnectTime is
  // passed.
  ConnectTime = 3;
  TellOfError(closedByErrorCode);
  WithManager([=](ChatManager& manager) {
    Log("Session closed by error code: " + std::to_string(closedByErrorCode), LogTypeFlag::Log);
    manager.OnClose();
  });
}

bool MirlClientQuestProcessor::ReloginWillStart(int lastErrorCode, int retriedCount) {
  TellOfError(lastErrorCode);
  post_([=] {
    Log("Relogin will start. Last error code is " + std::to_string(lastErrorCode) + ", total relogin count is " +
            std::to_string(retriedCount) + ".",
        LogTypeFlag::Error);
  });
  Successful = false;
  // Attempts from 1 up to kMaxConnectCount may go on. The next one is refused, reports that it has
  // given up, and sets the count back so that a later series starts at 1 again.
  if (++ConnectCount <= kMaxConnectCount) {
    IsTime = true;
    return true;
  }
  ConnectCount = 0;
  TellOfReconnect(true, 1);
  IsTime = false;
  return false;
}

void MirlClientQuestProcessor::ReloginCompleted(bool successful, bool retryAgain, int errorCode, int retriedCount) {
  if (errorCode) TellOfError(errorCode);
  // A failed attempt is just logged, and retryAgain changes nothing but the text. Giving up is
  // reported by ReloginWillStart or UpdateTime, so scripts do not get an event for each failure.
  if (!successful) {
    Successful = false;
    post_([=] {
      Log("Relogin Completed. Relogin failed, error code: " + std::to_string(errorCode) + ", will" +
              (retryAgain ? "" : " not") + " retry again. Total relogin count is " + std::to_string(retriedCount) + ".",
          LogTypeFlag::Log);
    });
    return;
  }
  // Cleared so that the next lost connection has the full number of attempts.
  ConnectCount = 0;
  IsTime = false;
  Successful = true;
  TellOfReconnect(true, 0);
  post_([=] {
    Log("Relogin Completed. Relogin succeeded, total relogin count is " + std::to_string(retriedCount),
        LogTypeFlag::Error);
  });
}

void MirlClientQuestProcessor::Kickout() {
  WithManager([](ChatManager& manager) { manager.OnKickOut(); });
}
void MirlClientQuestProcessor::KickoutRoom(std::int64_t) {
  static std::atomic<bool> waits = false;  // one line for many is enough
  // exchange returns the old value, so of several threads that arrive together one gets past and
  // posts.
  if (waits.exchange(true)) return;
  WithManager([](ChatManager& manager) {
    // Cleared before the call, so that a notice which arrives during OnKickOutRoom is posted anew.
    waits = false;
    manager.OnKickOutRoom();
  });
}

// Adds the time that has passed and reports at two limits. At ConnectTime the attempt is announced
// once, as isConnect_ stays true until Reset and keeps later calls quiet. Past kMaxConnectTime
// everything is reset and the end is reported, so the next call counts from 0.
void MirlClientQuestProcessor::UpdateTime(float time) {
  curtime_ = curtime_ + time;
  if (curtime_ > kMaxConnectTime) {
    Reset();
    TellOfReconnect(true, 1);
  } else if (curtime_ >= ConnectTime && !isConnect_.exchange(true)) {
    TellOfReconnect(false, 2);
  }
}
void MirlClientQuestProcessor::StopTime() {
  Reset();
}
void MirlClientQuestProcessor::Reset() {
  isConnect_ = false;
  IsTime = false;
  ConnectCount = 0;
  curtime_ = 0;
  // With 0 the next UpdateTime announces an attempt at once, unless SessionClosed has set a delay
  // again.
  ConnectTime = 0;
}

// The manager gets chats from peers and groups. Other kinds, and chats from rooms or broadcasts,
// go no further than the log.
void MirlClientQuestProcessor::Take(Kind kind, Channel channel, const Message& message) const {
  WithManager([=](ChatManager& manager) {
    // Asked first so that the line is not put together when nobody would see it.
    if (GameDebugLog::IsOn(LogTypeFlag::Log)) Log(Describe(kind, channel, *message), LogTypeFlag::Log);
    // fileInfo is read for files alone; the order of the two conditions keeps other kinds from
    // reaching it.
    if (kind == Kind::File && message->fileInfo->isMirlAudio) {
      std::printf(" -- [Mirl Audio] language: %s, duration: %d\n", message->fileInfo->language.value_or("").c_str(),
                  message->fileInfo->duration);
    }
    if (kind == Kind::Chat && channel == Channel::Peer) manager.OnRecvMessage(*message);
    if (kind == Kind::Chat && channel == Channel::Group) manager.OnRecvGroupMessage(*message);
  });
}

/// What people wrote does not show in players' logs.
std::string MirlClientQuestProcessor::Describe(Kind kind, Channel channel, const MirlMessage& message) {
  // Both tables are indexed by the enum's value, so their order has to follow Channel and Kind.
  static constexpr const char* kChannels[] = {"", "group ", "room ", "broadcast "};
  static constexpr const char* kKinds[] = {"message", "chat", "cmd", "file"};
  const std::string where = kChannels[static_cast<int>(channel)];
  const bool hasPlace = channel == Channel::Group || channel == Channel::Room;
  const std::string place = hasPlace ? "in " + where + std::to_string(message.toId) + ", " : "";
  const std::string type = "type: " + std::to_string(message.messageType) + ", ";
  const std::string mid = "mid: " + std::to_string(message.messageId) + ",";
  const std::string attrs = "attrs: " + Private(message.attrs.value_or(""));
  const auto& binary = message.binaryMessage;

  std::string line = "Receive push " + where + (kind == Kind::Message && binary ? "binary " : "") +
                     kKinds[static_cast<int>(kind)] + ": from " + std::to_string(message.fromUid) + ", " + place;
  switch (kind) {
    case Kind::Message:
      line += type + mid + " " + attrs;
      if (binary) return line + ", message length: " + std::to_string(binary->data.size());
      return line + ", message: " + Private(message.stringMessage.value_or(""));
    case Kind::Chat: {
      const com::zemo::mirl::TranslatedInfo& info = *message.translatedInfo;
      return line + mid + " " + attrs + ", from language " + info.sourceLanguage + " content '" +
             Private(info.sourceText) + "' to language " + info.targetLanguage + " content '" +
             Private(info.targetText) + "'.";
    }
    case Kind::Cmd:
      return line + mid + " " + attrs + ", message " + Private(message.stringMessage.value_or("")) + ".";
    case Kind::File:
      return line + type + mid + attrs + ", url: " + Private(message.fileInfo->url) +
             ", size: " + std::to_string(message.fileInfo->size) + ".";
  }
  // Reached just for a value outside the four kinds, since each case returns.
  return line;
}

}  // namespace Game::Logic::Chat
