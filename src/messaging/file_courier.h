#pragma once

#include <chrono>
#include <memory>
#include <string>

#include "rpc/answer_callback.h"
#include "rpc/error_recorder.h"

namespace com::zemo {
class TCPClient;
}

namespace com::zemo::mirl {

struct FileToSend;

/// Brings one file to the service. It lives until `done` has been called, which happens once: with the answer to the
/// file, or with the code of what went wrong.
class FileCourier : public std::enable_shared_from_this<FileCourier> {
 public:
  struct Sender {
    std::int64_t projectId, uid;
    std::shared_ptr<common::ErrorRecorder> recorder;
  };

  /// With `direct`, `done` only wakes somebody, and nothing needs a free worker.
  FileCourier(Sender sender, std::shared_ptr<const FileToSend> file, AnswerDelegate done, int timeout, bool direct);

  /// False, and `done` is not called, when the gate takes no quest.
  bool Start(TCPClient& gate, proto::Quest& tokenQuest);
  /// Whether the service may have got the file. For after `done`.
  bool isOnItsWay() const { return isOnItsWay_; }

 private:
  using Gate = std::shared_ptr<TCPClient>;

  std::shared_ptr<IAnswerCallback> Hear(AnswerDelegate answered) const;
  int secondsLeft() const;
  void TakeToken(const proto::Answer& answer);
  void Connect(const std::string& endpoint, bool original);
  void Bring(const Gate& gate);
  void Fail(int errorCode);

  const Sender sender_;
  const std::shared_ptr<const FileToSend> file_;
  const AnswerDelegate done_;
  const int timeout_;  // seconds
  const bool direct_;
  const std::chrono::steady_clock::time_point begun_ = std::chrono::steady_clock::now();
  std::string token_, endpoint_;
  bool isOnItsWay_ = false;
};

}  // namespace com::zemo::mirl
