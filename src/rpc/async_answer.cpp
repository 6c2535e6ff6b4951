/*
 * Keeps, per thread, the quest being handled and hands on the right to answer it by moving the
 * connection pointer: whoever takes a non-null connection answers, and later takers get null.
 */
#include "rpc/async_answer.h"

#include "rpc/error_code.h"
#include "rpc/tcp_connection.h"

namespace com::zemo {

AdvancedAnswerInfo& AdvancedAnswerInfo::Get() {
  thread_local AdvancedAnswerInfo instance;
  return instance;
}

void AdvancedAnswerInfo::Reset(std::shared_ptr<TCPConnection> connection, std::shared_ptr<const proto::Quest> quest) {
  Get() = {std::move(connection), std::move(quest)};
}

std::shared_ptr<TCPConnection> AdvancedAnswerInfo::TakeConnection() {
  return std::exchange(Get().connection, nullptr);
}

bool AdvancedAnswerInfo::Answered() {
  return !std::exchange(Get(), {}).connection;
}

bool AdvanceAnswer::SendAnswer(const proto::Answer& answer) {
  const auto connection = AdvancedAnswerInfo::TakeConnection();
  if (connection) connection->SendAnswer(answer);
  return connection != nullptr;
}

std::unique_ptr<AsyncAnswer> AsyncAnswer::Create() {
  auto connection = AdvancedAnswerInfo::TakeConnection();
  if (!connection) return nullptr;
  // TakeConnection empties only the connection, so the quest can still be read from the record.
  return std::unique_ptr<AsyncAnswer>(new AsyncAnswer(std::move(connection), AdvancedAnswerInfo::Get().quest));
}

AsyncAnswer::~AsyncAnswer() {
  if (quest_->IsOneWay()) return;
  proto::Answer answer(*quest_);
  answer.FillErrorInfo(ErrorCode::ZEMO_EC_CORE_UNKNOWN_ERROR, "No answer created by logic.");
  // After an earlier answer connection_ is null, and this call sends nothing.
  SendAnswer(answer);
}

bool AsyncAnswer::SendAnswer(const proto::Answer& answer) {
  std::shared_ptr<TCPConnection> connection;
  {
    const std::scoped_lock lock(interLocker_);
    // Swapped under the lock so that only one of two racing calls gets the connection; the sending
    // itself runs unlocked.
    connection.swap(connection_);
  }
  if (connection) connection->SendAnswer(answer);
  return connection != nullptr;
}

}  // namespace com::zemo
