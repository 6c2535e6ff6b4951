#pragma once

#include <functional>
#include <memory>

#include "engine/object.h"
#include "messaging/records.h"

namespace com::zemo::mirl {

/// A message that the service has pushed. Keep it no longer than needed: only so many may wait at a time.
using PushedMessage = std::shared_ptr<const MirlMessage>;

/// Hears what happens to a client without its asking. Everything comes twice: first to the method, on a worker, then
/// to the callback, on the main thread. Overrides must be safe on any thread; callbacks belong to the main thread.
class MirlQuestProcessor : public engine::Object {
 public:
  using PushMessageDelegate = std::function<void(const MirlMessage& message)>;

  /// Called when the session is over, and no automatic login will follow.
  virtual void SessionClosed(int /*ClosedByErrorCode*/) {}
  /// Whether the automatic login may begin; not asked while there is a callback.
  virtual bool ReloginWillStart(int /*lastErrorCode*/, int /*retriedCount*/) { return true; }
  virtual void ReloginCompleted(bool /*successful*/, bool /*retryAgain*/, int /*errorCode*/, int /*retriedCount*/) {}
  /// The user has logged in elsewhere, or was thrown out.
  virtual void Kickout() {}
  virtual void KickoutRoom(std::int64_t /*roomId*/) {}

  virtual void PushMessage(const PushedMessage&) {}
  virtual void PushGroupMessage(const PushedMessage&) {}
  virtual void PushRoomMessage(const PushedMessage&) {}
  virtual void PushBroadcastMessage(const PushedMessage&) {}
  virtual void PushChat(const PushedMessage&) {}
  virtual void PushGroupChat(const PushedMessage&) {}
  virtual void PushRoomChat(const PushedMessage&) {}
  virtual void PushBroadcastChat(const PushedMessage&) {}
  virtual void PushCmd(const PushedMessage&) {}
  virtual void PushGroupCmd(const PushedMessage&) {}
  virtual void PushRoomCmd(const PushedMessage&) {}
  virtual void PushBroadcastCmd(const PushedMessage&) {}
  virtual void PushFile(const PushedMessage&) {}
  virtual void PushGroupFile(const PushedMessage&) {}
  virtual void PushRoomFile(const PushedMessage&) {}
  virtual void PushBroadcastFile(const PushedMessage&) {}

  std::function<void(int ClosedByErrorCode)> SessionClosedCallback;
  std::function<void(int lastErrorCode, int retriedCount)> ReloginWillStartCallback;
  std::function<void(bool successful, bool retryAgain, int errorCode, int retriedCount)> ReloginCompletedCallback;
  std::function<void()> KickoutCallback;
  std::function<void(std::int64_t roomId)> KickoutRoomCallback;

  PushMessageDelegate PushMessageCallback, PushGroupMessageCallback, PushRoomMessageCallback,
      PushBroadcastMessageCallback;
  PushMessageDelegate PushChatCallback, PushGroupChatCallback, PushRoomChatCallback, PushBroadcastChatCallback;
  PushMessageDelegate PushCmdCallback, PushGroupCmdCallback, PushRoomCmdCallback, PushBroadcastCmdCallback;
  PushMessageDelegate PushFileCallback, PushGroupFileCallback, PushRoomFileCallback, PushBroadcastFileCallback;
};

}  // namespace com::zemo::mirl
