#pragma once

#include <memory>
#include <mutex>

#include "rpc/answer.h"

namespace com::zemo {

class TCPConnection;

/// The server quest that is being handled on this thread, until somebody takes it to answer it.
struct AdvancedAnswerInfo {
  std::shared_ptr<TCPConnection> connection;
  std::shared_ptr<const proto::Quest> quest;

  static AdvancedAnswerInfo& Get();
  static void Reset(std::shared_ptr<TCPConnection> connection, std::shared_ptr<const proto::Quest> quest);
  static std::shared_ptr<TCPConnection> TakeConnection();
  /// Clears the record; true when the connection had been taken.
  static bool Answered();
};

class AdvanceAnswer {
 public:
  /// Answers at once, before the handler's work is done. Only inside a handler. False when it was answered already.
  static bool SendAnswer(const proto::Answer& answer);
};

/// The duty to answer a server quest after its handler has returned. A handle that goes without having answered sends
/// an error answer. Any thread.
class AsyncAnswer {
 public:
  /// Takes the quest of the handler that calls; none when it was answered or taken already.
  static std::unique_ptr<AsyncAnswer> Create();
  AsyncAnswer(const AsyncAnswer&) = delete;
  ~AsyncAnswer();

  const proto::Quest& quest() const { return *quest_; }
  /// The first call answers; others return false.
  bool SendAnswer(const proto::Answer& answer);

 private:
  AsyncAnswer(std::shared_ptr<TCPConnection> connection, std::shared_ptr<const proto::Quest> quest)
      : connection_(std::move(connection)), quest_(std::move(quest)) {}

  std::mutex interLocker_;  // guards connection_, which is gone once the answer was sent
  std::shared_ptr<TCPConnection> connection_;
  const std::shared_ptr<const proto::Quest> quest_;
};

}  // namespace com::zemo
