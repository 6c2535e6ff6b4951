/*
 * Passes the outcome of a quest to a delegate, or stores it and wakes the thread that waits in
 * GetAnswer.
 */
#include "rpc/answer_callback.h"

namespace com::zemo {

void AnswerDelegateCallback::OnAnswer(proto::Answer& answer) {
  callback_(&answer, answer.ResultCode());
}

void SyncAnswerCallback::OnAnswer(proto::Answer& answer) {
  // Stored before the event is set, because the waiter moves answer_ out once it wakes.
  answer_ = std::move(answer);
  syncEvent_.Set();
}

void SyncAnswerCallback::OnException(proto::Answer* answer, int errorCode) {
  if (answer) return OnAnswer(*answer);
  answer_.FillErrorCode(errorCode);
  syncEvent_.Set();
}

proto::Answer SyncAnswerCallback::GetAnswer() {
  syncEvent_.Wait();
  return std::move(answer_);
}

}  // namespace com::zemo
