#pragma once

#include <atomic>

#include "engine/math.h"
#include "messaging/mirl_quest_processor.h"

namespace Game::Logic::Chat {

/// The chat's ear: what the messaging service pushes goes to the log and to the chat manager, on the main thread. It
/// also watches automatic logins, and tells the scripts when they begin, succeed, or take too long.
class MirlClientQuestProcessor final : public com::zemo::mirl::MirlQuestProcessor {
 public:
  using Post = std::function<void(std::function<void()>)>;
  /// `post` runs an action on the main thread, after those before it. Any thread.
  explicit MirlClientQuestProcessor(Post post) : post_(std::move(post)) {}

  static inline engine::Color logcolor{1, 0, 1, 1};

  // The watch; each is read and written by several threads.
  std::atomic<int> ConnectCount = 0;    // automatic logins in a row
  std::atomic<bool> IsTime = false;     // it runs
  std::atomic<bool> Successful = true;  // false from the start of an automatic login until one succeeds
  std::atomic<float> ConnectTime = 0;   // seconds until scripts are told that it runs

  /// Every frame: while the watch runs, and while it does not.
  void UpdateTime(float time);
  void StopTime();

  void SessionClosed(int closedByErrorCode) override;
  bool ReloginWillStart(int lastErrorCode, int retriedCount) override;
  void ReloginCompleted(bool successful, bool retryAgain, int errorCode, int retriedCount) override;
  void Kickout() override;
  void KickoutRoom(std::int64_t roomId) override;

  using Message = com::zemo::mirl::PushedMessage;
  void PushMessage(const Message& message) override { Take(Kind::Message, Channel::Peer, message); }
  void PushGroupMessage(const Message& message) override { Take(Kind::Message, Channel::Group, message); }
  void PushRoomMessage(const Message& message) override { Take(Kind::Message, Channel::Room, message); }
  void PushBroadcastMessage(const Message& message) override { Take(Kind::Message, Channel::Broadcast, message); }
  void PushChat(const Message& message) override { Take(Kind::Chat, Channel::Peer, message); }
  void PushGroupChat(const Message& message) override { Take(Kind::Chat, Channel::Group, message); }
  void PushRoomChat(const Message& message) override { Take(Kind::Chat, Channel::Room, message); }
  void PushBroadcastChat(const Message& message) override { Take(Kind::Chat, Channel::Broadcast, message); }
  void PushCmd(const Message& message) override { Take(Kind::Cmd, Channel::Peer, message); }
  void PushGroupCmd(const Message& message) override { Take(Kind::Cmd, Channel::Group, message); }
  void PushRoomCmd(const Message& message) override { Take(Kind::Cmd, Channel::Room, message); }
  void PushBroadcastCmd(const Message& message) override { Take(Kind::Cmd, Channel::Broadcast, message); }
  void PushFile(const Message& message) override { Take(Kind::File, Channel::Peer, message); }
  void PushGroupFile(const Message& message) override { Take(Kind::File, Channel::Group, message); }
  void PushRoomFile(const Message& message) override { Take(Kind::File, Channel::Room, message); }
  void PushBroadcastFile(const Message& message) override { Take(Kind::File, Channel::Broadcast, message); }

 private:
  enum class Kind { Message, Chat, Cmd, File };
  enum class Channel { Peer, Group, Room, Broadcast };

  static constexpr int kMaxConnectCount = 7;
  static constexpr float kMaxConnectTime = 30;  // seconds

  template <class Action>
  void WithManager(Action action) const;
  void TellOfError(int errorCode) const;
  void TellOfReconnect(bool finished, int state) const;
  void Take(Kind kind, Channel channel, const Message& message) const;
  static std::string Describe(Kind kind, Channel channel, const com::zemo::mirl::MirlMessage& message);
  void Reset();

  const Post post_;
  std::atomic<float> curtime_ = 0;       // seconds that the watch has run
  std::atomic<bool> isConnect_ = false;  // the scripts know that it runs
};

}  // namespace Game::Logic::Chat
