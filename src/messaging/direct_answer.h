#pragma once

#include "rpc/answer_callback.h"

namespace com::zemo::mirl {

/// Hears an answer right where it arrives, so that it needs no free worker: all of them may wait for it. It must be
/// quick, and call nobody else's code.
class DirectAnswer final : public IAnswerCallback {
 public:
  explicit DirectAnswer(AnswerDelegate done) : done_(std::move(done)) {}
  void OnAnswer(proto::Answer& answer) override { done_(&answer, answer.ResultCode()); }
  void OnException(proto::Answer* answer, int errorCode) override { done_(answer, errorCode); }
  bool OnlyWakes() const override { return true; }

 private:
  const AnswerDelegate done_;
};

}  // namespace com::zemo::mirl
