#include "messaging/file_courier.h"

#include "messaging/direct_answer.h"
#include "messaging/files.h"
#include "messaging/mirl_control_center.h"
#include "rpc/client_engine.h"
#include "rpc/error_code.h"
#include "rpc/tcp_client.h"

namespace com::zemo::mirl {

FileCourier::FileCourier(Sender sender, std::shared_ptr<const FileToSend> file, AnswerDelegate done, int timeout,
                         bool direct)
    : sender_(std::move(sender)), file_(std::move(file)), done_(std::move(done)), timeout_(timeout), direct_(direct) {}

std::shared_ptr<IAnswerCallback> FileCourier::Hear(AnswerDelegate answered) const {
  if (direct_) return std::make_shared<DirectAnswer>(std::move(answered));
  return std::make_shared<AnswerDelegateCallback>(std::move(answered));
}

int FileCourier::secondsLeft() const {
  const auto elapsed = std::chrono::steady_clock::now() - begun_;
  return timeout_ - static_cast<int>(std::chrono::floor<std::chrono::seconds>(elapsed).count());
}

void FileCourier::Fail(int errorCode) {
  if (direct_) return done_(nullptr, errorCode);
  const auto fail = [self = shared_from_this(), errorCode] { self->done_(nullptr, errorCode); };
  if (!ClientEngine::RunTask(fail)) common::Guard(sender_.recorder, "A callback failed.", fail);
}

bool FileCourier::Start(TCPClient& gate, proto::Quest& tokenQuest) {
  const auto answered = [self = shared_from_this()](proto::Answer* answer, int errorCode) {
    errorCode ? self->done_(nullptr, errorCode) : self->TakeToken(*answer);
  };
  return gate.SendQuest(tokenQuest, Hear(answered), std::max(timeout_, 0));
}

void FileCourier::TakeToken(const proto::Answer& answer) {
  try {
    token_ = answer.Want<std::string>("token");
    endpoint_ = answer.Want<std::string>("endpoint");
  } catch (const std::exception&) {
    return Fail(com::zemo::ErrorCode::ZEMO_EC_CORE_INVALID_PACKAGE);
  }
  if (const Gate gate = MirlControlCenter::FecthFileGateClient(endpoint_)) return Bring(gate);
  Connect(endpoint_, true);
}

void FileCourier::Connect(const std::string& endpoint, bool original) {
  if (secondsLeft() < 1) return Fail(com::zemo::ErrorCode::ZEMO_EC_CORE_TIMEOUT);
  Gate gate;
  common::Guard(sender_.recorder, "The service names no place for files.", [&] { gate = TCPClient::Create(endpoint); });
  if (!gate || TCPConnection::ReportsRefusal()) return Fail(com::zemo::ErrorCode::ZEMO_EC_CORE_INVALID_CONNECTION);
  if (sender_.recorder) gate->SetErrorRecorder(sender_.recorder);
  gate->SetConnectionConnectedDelegate(
      [self = shared_from_this(), gate, original](std::int64_t, const std::string&, bool connected) {
        if (connected) {
          MirlControlCenter::ActiveFileGateClient(self->endpoint_, gate);
          return self->Bring(gate);
        }
        const auto other = original ? ConvertIPv4EndpointToIPv6IPPort(self->endpoint_) : std::nullopt;
        other ? self->Connect(*other, false) : self->Fail(com::zemo::ErrorCode::ZEMO_EC_CORE_INVALID_CONNECTION);
      });
  gate->AsyncConnect();
  gate->SetConnectionConnectedDelegate(nullptr);  // the connection has it now
}

void FileCourier::Bring(const Gate& gate) {
  const int timeout = secondsLeft();
  if (timeout < 1) return Fail(com::zemo::ErrorCode::ZEMO_EC_CORE_TIMEOUT);
  proto::Quest quest = file_->BuildQuest(token_, sender_.projectId, sender_.uid);
  isOnItsWay_ = true;
  const auto answered = [self = shared_from_this(), gate](proto::Answer* answer, int errorCode) {
    if (errorCode == 0) MirlControlCenter::ActiveFileGateClient(self->endpoint_, gate);
    self->done_(answer, errorCode);
  };
  if (!gate->SendQuest(quest, Hear(answered), timeout)) Fail(com::zemo::ErrorCode::ZEMO_EC_CORE_INVALID_CONNECTION);
}

}  // namespace com::zemo::mirl
