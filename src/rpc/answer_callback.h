#pragma once

#include <functional>
#include <optional>

#include "rpc/answer.h"
#include "rpc/manual_reset_event.h"

namespace com::zemo {

/// Receives the outcome of one quest: the answer, which it may move from, and 0 or its error code; or null and the code
/// of the failure.
using AnswerDelegate = std::function<void(proto::Answer* answer, int errorCode)>;

/// The same as an interface. Called on a worker of the engine's pool, once for each quest that it was sent with; for
/// those of one connection that time out together only once.
class IAnswerCallback {
 public:
  virtual ~IAnswerCallback() = default;
  virtual void OnAnswer(proto::Answer& answer) = 0;
  virtual void OnException(proto::Answer* answer, int errorCode) = 0;
  /// A callback that only wakes somebody is called right where the answer is, so that it needs no free worker.
  virtual bool OnlyWakes() const { return false; }
};

class AnswerDelegateCallback : public IAnswerCallback {
 public:
  explicit AnswerDelegateCallback(AnswerDelegate answerDelegate) : callback_(std::move(answerDelegate)) {}
  void OnAnswer(proto::Answer& answer) override;
  void OnException(proto::Answer* answer, int errorCode) override { callback_(answer, errorCode); }

 private:
  const AnswerDelegate callback_;
};

/// Lets one thread wait for the answer. A failure becomes an error answer with its code.
class SyncAnswerCallback : public IAnswerCallback {
 public:
  explicit SyncAnswerCallback(const proto::Quest& quest) : answer_(quest) {}
  void OnAnswer(proto::Answer& answer) override;
  void OnException(proto::Answer* answer, int errorCode) override;
  bool OnlyWakes() const override { return true; }

  /// Blocks until the answer is there. Call it once.
  proto::Answer GetAnswer();

 private:
  common::ManualResetEvent syncEvent_;
  proto::Answer answer_;  // belongs to the waiter once the event is set
};

}  // namespace com::zemo
