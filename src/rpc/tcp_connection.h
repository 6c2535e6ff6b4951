#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <system_error>
#include <unordered_map>
#include <vector>

#include "rpc/answer_callback.h"
#include "rpc/client_engine.h"
#include "rpc/client_status.h"
#include "rpc/dns_endpoint.h"
#include "rpc/quest_processor.h"
#include "rpc/receiver.h"

namespace com::zemo {

/// The connect has ended: with an id above 0, or with 0 and false. It may start another one, and wait for that, except
/// while the engine is closed: that does nothing.
using ConnectionConnectedDelegate =
    std::function<void(std::int64_t connectionId, const std::string& endpoint, bool connected)>;
/// A connection that was connected has closed. Called on the thread that closes it.
using ConnectionCloseDelegate =
    std::function<void(std::int64_t connectionId, const std::string& endpoint, bool causedByError)>;

/// One connection from connecting to its close; TCPClient makes a new one each time. Quests may be sent from the start:
/// they wait until it has connected. Callbacks and handlers run on the engine's pool, outside all locks. Any thread.
class TCPConnection : public EngineConnection, public std::enable_shared_from_this<TCPConnection> {
 public:
  /// What a peer may leave with us, in bytes as they travel: quests that wait for a worker, and answers that it does
  /// not take. Quests beyond are refused, and a peer that takes no more answers loses its connection.
  static constexpr std::size_t kMostWaiting = 4 << 20, kMostUnsent = 16 << 20;

  explicit TCPConnection(DnsEndpoint endpoint) : endpoint_(std::move(endpoint)), endpointText_(endpoint_.Text()) {}

  // Before AsyncConnect.
  void SetConnectedDelegate(ConnectionConnectedDelegate cb) { connectConnectedDelegate_ = std::move(cb); }
  void SetCloseDelegate(ConnectionCloseDelegate cb) { connectionCloseDelegate_ = std::move(cb); }
  void SetQuestProcessor(std::shared_ptr<IQuestProcessor> processor) { questProcessor_ = std::move(processor); }
  void SetErrorRecorder(std::shared_ptr<common::ErrorRecorder> recorder) { errorRecorder_ = std::move(recorder); }

  ClientStatus Status() const;

  /// Starts to connect; call it once. A timeout below 1 leaves the choice to the engine.
  void AsyncConnect(int connectTimeout);
  /// Whether this thread is just reporting what the closed engine has refused. To connect again would go round without
  /// end.
  static bool ReportsRefusal() { return reportsRefusal_; }
  /// The callback, if any, is called once: with the answer, or with the code of what went wrong. A timeout of 0 means
  /// the engine's. Throws std::invalid_argument, and sends nothing, while an answer to the same quest is awaited.
  void SendQuest(proto::Quest& quest, std::shared_ptr<IAnswerCallback> callback, int timeoutInSeconds);
  /// Answers a quest; dropped when the connection is not connected.
  void SendAnswer(const proto::Answer& answer);
  void Close() override;
  void CleanTimeoutedCallbacks(std::int64_t currentSeconds) override;

 private:
  enum class Phase { Unstarted, Connecting, Connected, Closed };
  struct AnswerCallbackUnit {
    std::shared_ptr<IAnswerCallback> callback;
    std::int64_t timeoutTime;  // the second at which it fails
  };
  using Error = std::error_code;

  static constexpr std::size_t kReadAhead = 16 << 10;
  static constexpr int kMaxRecursionDeepOfSendFunction = 10;

  class Refusal;

  void ConnectCompleted(const Error& error);
  void FailConnecting(const char* event);
  void CallConnectedDelegate(std::int64_t connectionId, bool connected, const char* event);

  void Receive();
  void ReceiveCompleted(const Error& error, std::size_t count, bool ahead);
  void ProcessReceived(std::string_view bytes);
  void ProcessMessage();
  void DealAnswer(proto::Answer answer);
  void DealQuest(proto::Quest received, std::size_t size);
  void RunQuestProcessor(const std::shared_ptr<const proto::Quest>& quest, const QuestProcessDelegate& handler);

  void CheckSending();
  bool NextToSend(bool loop);
  void Send();
  bool Sent(const Error& error, std::size_t count);

  bool ToClosed();
  void CloseByException(const std::string& message, const std::exception* exception = nullptr);
  void InternalClose(bool causedByError);

  void ClearAllCallback(int errorCode);
  template <class Action>
  static void Tell(Action action);
  static void RunCallback(const std::shared_ptr<IAnswerCallback>& callback, int errorCode);
  void Record(const std::string& message, const std::exception* exception = nullptr) const;

  static inline thread_local bool reportsRefusal_ = false;

  const DnsEndpoint endpoint_;
  const std::string endpointText_;
  ConnectionConnectedDelegate connectConnectedDelegate_;
  ConnectionCloseDelegate connectionCloseDelegate_;
  std::shared_ptr<IQuestProcessor> questProcessor_;
  std::shared_ptr<common::ErrorRecorder> errorRecorder_;

  mutable std::mutex interLocker_;  // guards the members down to callbackTimeoutMap_
  Phase phase_ = Phase::Unstarted;
  bool requireClose_ = false;       // a close was asked for before it had connected
  std::shared_ptr<Socket> socket_;  // stays once it is there
  std::string sendQueue_;           // frames that wait, one after the other
  std::size_t unsentAnswers_ = 0;   // bytes of it that are answers, see kMostUnsent
  bool sending_ = false;            // whoever sets it sends, until it is cleared
  std::unordered_map<std::uint32_t, AnswerCallbackUnit> callbackSeqNumMap_;
  std::map<std::int64_t, std::vector<std::uint32_t>> callbackTimeoutMap_;  // by second; may name quests long answered

  std::atomic<std::size_t> waiting_ = 0;  // see kMostWaiting
  std::int64_t connectionId_ = 0;         // 0 until it has connected; stays as it is once a close was asked for

  // For the one send under way.
  std::string currSendBuffer_;
  std::size_t currSendOffset_ = 0;

  // For the one receive under way.
  StandardReceiver receiver_;
  std::unique_ptr<char[]> readAhead_;
};

}  // namespace com::zemo
