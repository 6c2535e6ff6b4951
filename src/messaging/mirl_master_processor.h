#pragma once

#include <atomic>
#include <map>
#include <mutex>

#include "messaging/duplicated_message_filter.h"
#include "messaging/mirl_quest_processor.h"
#include "rpc/error_recorder.h"
#include "rpc/quest_processor.h"

namespace com::zemo::mirl {

/// Answers what the service asks of a client, and tells the application's processor. It notices when the service's
/// pings stay away. Any thread.
class MirlMasterProcessor final : public IQuestProcessor {
 public:
  /// Pushed messages that wait for somebody to take them, of all clients together: a push beyond is refused. Each
  /// counts as its texts and some more.
  static constexpr std::size_t kMostWaiting = 8 << 20;  // bytes

  explicit MirlMasterProcessor(std::shared_ptr<MirlQuestProcessor> processor) : questProcessor_(std::move(processor)) {}

  /// Sets who hears pushes. Without one they are answered and ignored.
  void SetProcessor(std::shared_ptr<MirlQuestProcessor> processor);
  void SetErrorRecorder(std::shared_ptr<common::ErrorRecorder> recorder);

  QuestProcessDelegate GetQuestProcessDelegate(const std::string& method) override;

  void StopCheckPingInterval() { lastPingTime_ = 0; }
  void BeginCheckPingInterval();
  /// False when pings have stayed away for too long.
  bool ConnectionIsAlive() const;

  /// Asked by a session that has ended: whether the service has thrown the user out. It may say so and hang up at once.
  bool EndsByKickout();

  // Passed on to the application; see MirlQuestProcessor.
  void SessionClosed(int closedByErrorCode);
  bool ReloginWillStart(int lastErrorCode, int retriedCount);
  void ReloginCompleted(bool successful, bool retryAgain, int errorCode, int retriedCount);

 private:
  using Processor = std::shared_ptr<MirlQuestProcessor>;
  struct Channel;
  static const std::map<std::string, Channel, std::less<>> kChannels;

  Processor questProcessor() const;
  std::shared_ptr<common::ErrorRecorder> errorRecorder() const;
  /// Calls the application here; what it throws is reported.
  template <class Work>
  void Tell(Work&& work) const;

  /// Takes a share in kMostWaiting, until the last copy goes.
  static std::shared_ptr<void> Ticket(std::size_t bytes);

  void Kickout(std::int64_t connectionId);
  void KickoutRoom(const proto::Quest& quest);
  std::optional<proto::Answer> Push(const Channel& channel, const proto::Quest& quest);
  /// Null when there is nothing to show.
  PushedMessage BuildMirlMessage(const Channel& channel, const proto::Quest& quest) const;

  static inline std::atomic<std::size_t> waiting_ = 0;  // bytes, see kMostWaiting

  mutable std::mutex mutex_;  // guards both below
  Processor questProcessor_;
  std::shared_ptr<common::ErrorRecorder> errorRecorder_;

  enum class KickoutState { None, Announced, Ended };
  std::atomic<KickoutState> kickout_ = KickoutState::None;
  DuplicatedMessageFilter duplicatedFilter_;
  std::atomic<std::int64_t> lastPingTime_ = 0;  // seconds, see ClientEngine::GetCurrentSeconds; 0: nobody watches
};

}  // namespace com::zemo::mirl
