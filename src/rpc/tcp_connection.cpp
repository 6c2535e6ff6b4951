/*
 * Carries one connection through connecting, exchanging framed quests and answers, and closing.
 * phase_ moves forward under interLocker_, and whoever moves it to Closed does the cleanup, so the
 * delegates and waiting callbacks are told once. Received bytes go through receiver_ to
 * DealAnswer, which finds the callback by sequence number, or to DealQuest, which hands the quest
 * to a pool worker. Outgoing frames gather in sendQueue_, and a single send loop takes them batch
 * by batch. Delegates and callbacks are called with the lock released, because they may come back
 * into the connection.
 */
#include "rpc/tcp_connection.h"

#include <unordered_set>

#include "rpc/async_answer.h"
#include "rpc/error_code.h"
#include "rpc/socket.h"

namespace com::zemo {

// A connection that has not been started reads as Closed too, since ClientStatus is given no
// separate value for it here.
ClientStatus TCPConnection::Status() const {
  const std::scoped_lock lock(interLocker_);
  if (phase_ == Phase::Connecting) return ClientStatus::Connecting;
  return phase_ == Phase::Connected ? ClientStatus::Connected : ClientStatus::Closed;
}

// --- Connecting ---------------------------------------------------------------------------------------------

/// Reports a refused connect on the engine's pool, so that a report that connects again does not call itself. A pool
/// that is closed drops the task, which then reports as it goes.
class TCPConnection::Refusal : public common::ITask {
 public:
  explicit Refusal(std::shared_ptr<TCPConnection> connection) : connection_(std::move(connection)) {}
  // Covers a task that was destroyed without having run. After Run, connection_ is null and
  // nothing is left to report. The flag is set because the report then runs on the thread that
  // dropped the task, where connecting again would be refused again and nest deeper each time. The
  // earlier value is put back because reports can be nested.
  ~Refusal() override {
    if (!connection_) return;
    const bool before = std::exchange(reportsRefusal_, true);
    Report();
    reportsRefusal_ = before;
  }
  void Run() override { Report(); }

 private:
  // The exchange empties connection_ before the report, so the destructor that follows Run does
  // not report a second time.
  void Report() { std::exchange(connection_, nullptr)->FailConnecting("Connecting cannel"); }

  std::shared_ptr<TCPConnection> connection_;
};

void TCPConnection::AsyncConnect(int connectTimeout) {
  bool refused = false;
  {
    const std::scoped_lock lock(interLocker_);
    // A second call ends here, so one connection object makes at most one connect.
    if (phase_ != Phase::Unstarted) return;
    phase_ = Phase::Connecting;
    // A Close that came before the start has left nothing but this flag. The connect is then
    // refused without being registered or opening a socket, and the delegate still hears of it
    // through Refusal.
    refused = requireClose_;
  }
  refused = refused || !ClientEngine::RegisterConnectingConnection(shared_from_this(), connectTimeout);
  const std::shared_ptr<Socket> socket = refused ? nullptr : ClientEngine::OpenSocket();
  if (!socket) {
    ClientEngine::RunTask(std::make_unique<Refusal>(shared_from_this()));
    return;
  }
  {
    // Stored under the lock and before the connect begins, so that a Close from another thread
    // finds a socket to cancel.
    const std::scoped_lock lock(interLocker_);
    socket_ = socket;
  }
  socket->Connect(endpoint_,
                  [self = shared_from_this()](const Socket::Error& error) { self->ConnectCompleted(error); });
  {
    const std::scoped_lock lock(interLocker_);
    if (!requireClose_) return;
  }
  socket->Close();  // a close that came before there was a connect to cancel
}

// The end of the connect has three outcomes: an error, a success that a Close has overtaken, and a
// real success. In the first two the connected delegate gets id 0 and false, and the close
// delegate is dropped without a call, since it is meant for connections that were connected.
void TCPConnection::ConnectCompleted(const Error& error) {
  static std::atomic<std::int64_t> lastId = 0;
  bool closing = false;
  {
    // The id is given out in the same locked step that looks at requireClose_. If Close came
    // first, the id stays 0 and the connect counts as cancelled. If the id came first, the
    // connection is reported as connected, and a later Close is reported as a close. Close relies
    // on this when it reads connectionId_ after setting the flag.
    const std::scoped_lock lock(interLocker_);
    closing = requireClose_;
    if (!error && !closing) connectionId_ = ++lastId;
  }
  if (error) {
    // A connect that fails after a Close was asked for is the expected result of that Close, so it
    // is not recorded as an error.
    if (!closing) Record("Connect to " + endpointText_ + " failed. Due to SocketError: " + error.message());
    return FailConnecting("Connecting failed");
  }
  if (closing) {
    if (!ToClosed()) return;
    CallConnectedDelegate(0, false, "Connecting cannel");
    connectionCloseDelegate_ = nullptr;
    return InternalClose(false);
  }
  // Reported while phase_ is still Connecting. Quests that the delegate sends therefore line up in
  // sendQueue_ behind those that already waited, and CheckSending below starts them all in that
  // order.
  CallConnectedDelegate(connectionId_, true, "Connected");
  const bool registered = ClientEngine::RegisterConnectedConnection(shared_from_this());
  {
    const std::scoped_lock lock(interLocker_);
    // The phase has to be Connected before the Close below. Otherwise Close would take its
    // connecting branch and leave the work to a connect that has already ended. A Close asked for
    // during the delegate is picked up here by the same lock.
    phase_ = Phase::Connected;
    closing = requireClose_;
  }
  if (closing || !registered) return Close();
  CheckSending();
  Receive();
}

// Ends a connect that did not succeed. ToClosed lets one caller through; the connected delegate
// then hears of the failure before the waiting quests get their error. socket_ is null when the
// connect was refused before a socket was opened.
void TCPConnection::FailConnecting(const char* event) {
  ClientEngine::UnregisterConnection(shared_from_this());
  if (!ToClosed()) return;
  CallConnectedDelegate(0, false, event);
  connectionCloseDelegate_ = nullptr;
  ClearAllCallback(ErrorCode::ZEMO_EC_CORE_INVALID_CONNECTION);
  if (socket_) socket_->Close();
}

void TCPConnection::CallConnectedDelegate(std::int64_t connectionId, bool connected, const char* event) {
  // Taking the delegate out makes a second call impossible and frees what it has captured once
  // this call is over.
  const auto delegate = std::exchange(connectConnectedDelegate_, nullptr);
  if (!delegate) return;
  const SocketService::Absence absence;
  common::Guard(errorRecorder_, std::string(event) + " event exception. Remote endpoint: " + endpointText_ + ".",
                [&] { delegate(connectionId, endpointText_, connected); });
}

// --- Receiving ----------------------------------------------------------------------------------------------

/// Small messages are read many at a time; the rest of a large one goes straight to its place.
void TCPConnection::Receive() {
  // With 12 bytes required and none there, 12 is below 16384, so up to 16 KiB are read into
  // readAhead_ and divided afterwards. With 100000 required and 5000 there, the missing 95000 are
  // read straight into the receiver's buffer, which saves a copy and cannot run into the next
  // message.
  const std::size_t wanted = receiver_.requireLength - receiver_.offset;
  const bool ahead = wanted < kReadAhead;
  if (ahead && !readAhead_) readAhead_ = std::make_unique_for_overwrite<char[]>(kReadAhead);
  socket_->Receive(ahead ? readAhead_.get() : receiver_.buffer + receiver_.offset, ahead ? kReadAhead : wanted,
                   [self = shared_from_this(), ahead](const Socket::Error& error, std::size_t count) {
                     self->ReceiveCompleted(error, count, ahead);
                   });
}

// The next receive starts after these bytes have been dealt with, so receiver_ and readAhead_ have
// one user at a time and need no lock. Whatever is thrown while processing closes the connection,
// because the position in the byte stream can no longer be relied on.
void TCPConnection::ReceiveCompleted(const Error& error, std::size_t count, bool ahead) {
  // After a close the pending receive still completes. Its error is a result of that close and is
  // not worth a record.
  if (Status() == ClientStatus::Closed) return;
  if (error) {
    return CloseByException("Receive data from " + endpointText_ + " failed. Due to SocketError: " + error.message());
  }
  // Zero bytes without an error mean that the peer has ended the stream, which is reported as a
  // close not caused by an error.
  if (count == 0) return Close();
  try {
    if (ahead) {
      ProcessReceived({readAhead_.get(), count});
    } else {
      receiver_.offset += count;
      ProcessMessage();
    }
  } catch (const ReceiverErrorMessageException& exception) {
    return CloseByException("Processing received data from " + endpointText_ + " error: " + exception.what() +
                            ". Connection will be closed.");
  } catch (const std::exception& exception) {
    return CloseByException("Processing received data from " + endpointText_ + " exception. Connection will be closed.",
                            &exception);
  } catch (...) {
    return CloseByException("Processing received data from " + endpointText_ +
                            " exception. Connection will be closed.");
  }
  if (Status() != ClientStatus::Closed) Receive();
}

// Feeds the receiver no more than it requires at a time. With requireLength 12, offset 4 and 20
// bytes, 8 are copied to complete the 12, and the other 12 go to whatever the receiver requires
// next. The status is checked in each round so that messages behind a close are not handed out.
void TCPConnection::ProcessReceived(std::string_view bytes) {
  while (!bytes.empty() && Status() != ClientStatus::Closed) {
    const std::size_t count = std::min(bytes.size(), receiver_.requireLength - receiver_.offset);
    std::memcpy(receiver_.buffer + receiver_.offset, bytes.data(), count);
    receiver_.offset += count;
    bytes.remove_prefix(count);
    ProcessMessage();
  }
}

void TCPConnection::ProcessMessage() {
  std::optional<proto::Quest> quest;
  std::optional<proto::Answer> answer;
  // Read before Done, which may move the offset on to the next part. DealQuest needs the size for
  // its count of waiting bytes.
  const std::size_t size = receiver_.offset;
  receiver_.Done(quest, answer);
  if (answer) DealAnswer(std::move(*answer));
  if (quest) DealQuest(std::move(*quest), size);
}

void TCPConnection::DealAnswer(proto::Answer answer) {
  std::shared_ptr<IAnswerCallback> callback;
  {
    // Removing the entry under the lock decides who tells the callback: this answer, the timeout
    // or the close. The sequence number stays behind in callbackTimeoutMap_, where
    // CleanTimeoutedCallbacks skips it.
    const std::scoped_lock lock(interLocker_);
    const auto found = callbackSeqNumMap_.find(answer.SeqNum());
    if (found == callbackSeqNumMap_.end()) return;  // answered too late, or never asked
    callback = std::move(found->second.callback);
    callbackSeqNumMap_.erase(found);
  }
  // A callback that merely wakes a waiter runs right here. If the waiter is itself a pool thread,
  // it does not depend on another free worker to be woken.
  if (callback->OnlyWakes()) return callback->OnAnswer(answer);
  Tell([callback = std::move(callback), answer = std::move(answer)]() mutable { callback->OnAnswer(answer); });
}

void TCPConnection::DealQuest(proto::Quest received, std::size_t size) {
  const auto quest = std::make_shared<const proto::Quest>(std::move(received));
  const QuestProcessDelegate handler =
      questProcessor_ ? questProcessor_->GetQuestProcessDelegate(quest->Method()) : nullptr;
  // The limit is tested before the new quest is added, so the sum may pass it by one quest. With
  // exactly 4194304 bytes waiting one more is taken, and the next is refused until some have
  // finished.
  if (handler && waiting_ <= kMostWaiting) {
    size += 256;  // for the task itself
    // Counted before the task is handed over, because a worker may finish it and subtract before
    // RunTask has returned. A quest of 100 bytes counts as 356, so a flood of tiny quests reaches
    // the limit as well.
    waiting_ += size;
    const bool taken = ClientEngine::RunTask([self = shared_from_this(), quest, handler, size] {
      self->RunQuestProcessor(quest, handler);
      self->waiting_ -= size;
    });
    if (taken) return;
    waiting_ -= size;
  }
  // Nobody waits for the answer to a one-way quest, so a refused one is dropped silently.
  if (quest->IsOneWay()) return;
  proto::Answer answer(*quest);
  if (handler) {
    answer.FillErrorInfo(ErrorCode::ZEMO_EC_CORE_WORK_QUEUE_FULL, "Too many quests wait.");
  } else if (questProcessor_) {
    answer.FillErrorInfo(ErrorCode::ZEMO_EC_CORE_UNKNOWN_METHOD, "This method is not supported by client.");
  } else {
    answer.FillErrorInfo(ErrorCode::ZEMO_EC_CORE_INVALID_PACKAGE, "Client without quest processor.");
  }
  SendAnswer(answer);
}

// A handler can answer in two ways: by returning an answer, or by sending one itself through
// AdvancedAnswerInfo, which is why that is reset before the handler runs. A two-way quest left
// with neither gets an error answer, so the peer need not wait for its timeout. An answer that is
// not wanted is recorded and not sent.
void TCPConnection::RunQuestProcessor(const std::shared_ptr<const proto::Quest>& quest,
                                      const QuestProcessDelegate& handler) {
  const std::string& method = quest->Method();
  AdvancedAnswerInfo::Reset(shared_from_this(), quest);
  std::optional<proto::Answer> answer;
  common::Guard(errorRecorder_, "Run quest process for method: " + method,
                [&] { answer = handler(connectionId_, endpointText_, *quest); });
  const bool answered = AdvancedAnswerInfo::Answered();
  if (quest->IsTwoWay() && !answered) {
    if (!answer) {
      answer.emplace(*quest).FillErrorInfo(ErrorCode::ZEMO_EC_CORE_UNKNOWN_ERROR,
                                           "Two way quest " + method + " lose an answer.");
    }
    SendAnswer(*answer);
  } else if (answer) {
    Record((answered && quest->IsTwoWay() ? "Answer created reduplicated for two way quest: "
                                          : "Answer created for one way quest: ") +
           method);
  }
}

// --- Sending ------------------------------------------------------------------------------------------------

void TCPConnection::SendQuest(proto::Quest& quest, std::shared_ptr<IAnswerCallback> callback, int timeoutInSeconds) {
  // The frame also shows the outcome: it is cleared once it has been queued, so one that still
  // holds bytes after the lock was refused. Encoding happens before the lock is taken, which keeps
  // other senders from waiting for it.
  std::string frame;
  const bool encoded =
      common::Guard(errorRecorder_, "Send quest cannelled. Quest.Raw() exception.", [&] { frame = quest.Raw(); });
  if (!encoded) return RunCallback(callback, ErrorCode::ZEMO_EC_PROTO_UNKNOWN_ERROR);
  if (timeoutInSeconds == 0) timeoutInSeconds = ClientEngine::globalQuestTimeoutSeconds();
  const std::int64_t timeoutTime = ClientEngine::GetCurrentSeconds() + timeoutInSeconds;
  {
    const std::scoped_lock lock(interLocker_);
    // Quests are taken before the connection is up, unlike answers, and go out once it is
    // connected. After requireClose_ they are refused, although the phase may still be Connecting.
    if (phase_ != Phase::Closed && !requireClose_) {
      if (callback) {
        // The callback is entered before the frame is queued, within one lock, so an answer cannot
        // arrive ahead of its callback. The throw for a duplicate comes before anything has
        // changed, which leaves the first quest and its callback as they were.
        if (!callbackSeqNumMap_.try_emplace(quest.SeqNum(), AnswerCallbackUnit{callback, timeoutTime}).second) {
          throw std::invalid_argument("An answer to this quest is awaited already.");
        }
        // Deadlines are grouped by second: a timeout of 5 given at second 100 files the sequence
        // number under 105.
        callbackTimeoutMap_[timeoutTime].push_back(quest.SeqNum());
      }
      sendQueue_ += frame;
      frame.clear();
    }
  }
  if (frame.empty()) return CheckSending();
  RunCallback(callback, ErrorCode::ZEMO_EC_CORE_INVALID_CONNECTION);
  Record("Send Quest " + quest.Method() + " on closed connection.");
}

void TCPConnection::SendAnswer(const proto::Answer& answer) {
  std::string frame;
  if (!common::Guard(errorRecorder_, "Send answer cannelled. Answer.Raw() exception.", [&] { frame = answer.Raw(); })) {
    return;
  }
  bool isFull = false;
  {
    // The backlog is tested before the new frame is added, so exactly 16 MiB still takes one more
    // answer. Only a Connected phase queues an answer, since a quest to be answered must have come
    // over this very connection.
    const std::scoped_lock lock(interLocker_);
    isFull = unsentAnswers_ > kMostUnsent;
    if (phase_ == Phase::Connected && !isFull) {
      sendQueue_ += frame;
      unsentAnswers_ += frame.size();
      frame.clear();
    }
  }
  if (frame.empty()) return CheckSending();
  if (isFull) return CloseByException(endpointText_ + " takes no answers. Connection will be closed.");
  Record("Send answer on closed connection.");
}

/// Starts the send loop when there is something to send and it does not run.
void TCPConnection::CheckSending() {
  // True makes this thread the sender. Everybody else has already left a frame in the queue, which
  // the running loop will pick up.
  if (NextToSend(false)) Send();
}

/// Takes all that waits as the next to be sent. False when there is nothing, or when the loop runs and it is not the
/// loop that asks.
bool TCPConnection::NextToSend(bool loop) {
  const std::scoped_lock lock(interLocker_);
  if (sending_ && !loop) return false;
  // The flag is cleared in the same locked step that finds the queue empty. A frame added later
  // then finds no loop running and starts one; with two separate steps it could be left lying
  // there.
  sending_ = phase_ == Phase::Connected && !sendQueue_.empty();
  if (!sending_) return false;
  // Clearing has to come before the swap, or the bytes already sent would be queued again. The
  // swap copies nothing and lets the two strings reuse their memory in turn.
  currSendBuffer_.clear();
  currSendBuffer_.swap(sendQueue_);
  // The batch taken no longer counts, so the limit applies to the answers that gather behind it
  // while it is being sent.
  unsentAnswers_ = 0;
  currSendOffset_ = 0;
  return true;
}

/// Sends on this thread as long as the system takes the bytes at once, but not for ever when others go on adding some.
void TCPConnection::Send() {
  // Of 100000 bytes the system may take 60000 at once, and the next round offers the other 40000.
  // A round that takes nothing, or the tenth round, leaves the rest to the asynchronous send,
  // whose completion enters Send again. Reaching that send means Sent was true, so there are bytes
  // left for it.
  for (int rounds = 0; rounds < kMaxRecursionDeepOfSendFunction; ++rounds) {
    Socket::Error error;
    const std::size_t count =
        socket_->TrySend(currSendBuffer_.data() + currSendOffset_, currSendBuffer_.size() - currSendOffset_, error);
    if (!Sent(error, count)) return;
    if (count == 0) break;
  }
  socket_->Send(currSendBuffer_.data() + currSendOffset_, currSendBuffer_.size() - currSendOffset_,
                [self = shared_from_this()](const Socket::Error& error, std::size_t count) {
                  if (self->Sent(error, count)) self->Send();
                });
}

/// Whether there is more to send.
bool TCPConnection::Sent(const Error& error, std::size_t count) {
  if (Status() == ClientStatus::Closed) return false;
  if (error) {
    CloseByException("Send data to " + endpointText_ + " failed. Due to SocketError: " + error.message());
    return false;
  }
  currSendOffset_ += count;
  // The order of the two tests matters: NextToSend replaces the buffer and must not be asked while
  // part of it is still unsent.
  return currSendOffset_ < currSendBuffer_.size() || NextToSend(true);
}

// --- Closing ------------------------------------------------------------------------------------------------

void TCPConnection::Close() {
  std::shared_ptr<Socket> connecting;
  {
    // A connected connection is closed here at once. Before that, the flag is set and the phase
    // stays, because the connected delegate still has to hear how the connect ended. Without a
    // socket there is nothing to cancel, and AsyncConnect finds the flag itself.
    const std::scoped_lock lock(interLocker_);
    if (phase_ == Phase::Closed) return;
    if (phase_ == Phase::Connected) {
      phase_ = Phase::Closed;
    } else {
      requireClose_ = true;  // the end of the connect finishes the close
      if (!socket_) return;
      connecting = socket_;
    }
  }
  if (!connecting) return InternalClose(false);
  // What the connected report waits for does not come any more.
  if (connectionId_) ClearAllCallback(ErrorCode::ZEMO_EC_CORE_CONNECTION_CLOSED);
  // Cancels the pending connect; its completion then finds requireClose_ and does the rest.
  connecting->Close();
}

void TCPConnection::CloseByException(const std::string& message, const std::exception* exception) {
  Record(message, exception);
  // Several failures can meet, such as a send and a receive on the same broken connection. Each is
  // recorded, but the first alone closes.
  if (ToClosed()) InternalClose(true);
}

/// False when it was closed already.
bool TCPConnection::ToClosed() {
  const std::scoped_lock lock(interLocker_);
  return std::exchange(phase_, Phase::Closed) != Phase::Closed;
}

/// Called once, by whoever moved it to Closed.
void TCPConnection::InternalClose(bool causedByError) {
  // Waiting quests get their error before the close delegate is called, and the socket is closed
  // last. The close delegate is null if the connect was cancelled, so nothing is reported as
  // closed that was not reported as connected.
  ClientEngine::UnregisterConnection(shared_from_this());
  ClearAllCallback(ErrorCode::ZEMO_EC_CORE_CONNECTION_CLOSED);
  if (const auto delegate = std::exchange(connectionCloseDelegate_, nullptr)) {
    const SocketService::Absence absence;
    common::Guard(errorRecorder_, "Close event exception. Remote endpoint: " + endpointText_ + ".",
                  [&] { delegate(connectionId_, endpointText_, causedByError); });
  }
  socket_->Close();
}

// --- Callbacks ----------------------------------------------------------------------------------------------

void TCPConnection::CleanTimeoutedCallbacks(std::int64_t currentSeconds) {
  std::unordered_set<std::shared_ptr<IAnswerCallback>> late;  // one that waits for several is called once
  {
    const std::scoped_lock lock(interLocker_);
    if (phase_ == Phase::Connecting && requireClose_) return;  // the end of the connect tells them why
    // upper_bound includes the current second: at 105 the entries of 103 and 105 are due, and
    // those of 106 stay.
    const auto due = callbackTimeoutMap_.upper_bound(currentSeconds);
    for (auto second = callbackTimeoutMap_.begin(); second != due; ++second) {
      for (const std::uint32_t seqNum : second->second) {
        const auto found = callbackSeqNumMap_.find(seqNum);
        // The entry may be out of date. If quest 7 was due at 105, was answered, and was sent
        // again with a deadline of 130, the number found under 105 belongs to the newer wait and
        // must be left alone.
        if (found == callbackSeqNumMap_.end() || found->second.timeoutTime != second->first) continue;
        late.insert(std::move(found->second.callback));
        callbackSeqNumMap_.erase(found);
      }
    }
    callbackTimeoutMap_.erase(callbackTimeoutMap_.begin(), due);
  }
  for (const auto& callback : late) RunCallback(callback, ErrorCode::ZEMO_EC_CORE_TIMEOUT);
}

void TCPConnection::ClearAllCallback(int errorCode) {
  std::unordered_map<std::uint32_t, AnswerCallbackUnit> waiting;
  {
    // Swapping the map out leaves each callback to one caller and lets them run without the lock,
    // which is not recursive and would block a callback that sends or closes.
    const std::scoped_lock lock(interLocker_);
    waiting.swap(callbackSeqNumMap_);
    callbackTimeoutMap_.clear();
  }
  for (const auto& [seqNum, unit] : waiting) RunCallback(unit.callback, errorCode);
}

void TCPConnection::RunCallback(const std::shared_ptr<IAnswerCallback>& callback, int errorCode) {
  if (!callback) return;
  if (callback->OnlyWakes()) return callback->OnException(nullptr, errorCode);
  Tell([callback, errorCode] { callback->OnException(nullptr, errorCode); });
}

/// Calls on the engine's pool; here when that takes no more, so that everybody is told. Nothing can be sent from inside
/// then: that would go round without end.
template <class Action>
void TCPConnection::Tell(Action action) {
  // The task is held in a local variable because it is still needed when RunTask returns false. It
  // then runs on this thread with reportsRefusal_ set, and the former value is restored for the
  // sake of nested calls.
  std::unique_ptr<common::ITask> task = std::make_unique<common::ActionTask<Action>>(std::move(action));
  if (ClientEngine::RunTask(std::move(task))) return;
  const bool before = std::exchange(reportsRefusal_, true);
  common::Guard(ClientEngine::errorRecorder(), "", [&] { task->Run(); });
  reportsRefusal_ = before;
}

void TCPConnection::Record(const std::string& message, const std::exception* exception) const {
  if (!errorRecorder_) return;
  if (exception) return errorRecorder_->RecordError(message, *exception);
  errorRecorder_->RecordError(message);
}

}  // namespace com::zemo
