#pragma once

#include <atomic>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <unordered_map>

#include "net/frame.h"
#include "net/net_receive_message_queue.h"
#include "net/net_session.h"
#include "net/serialization_worker.h"

namespace Game::Common::Net {

/// A numbered frame that the server has not acknowledged yet.
struct MessagePack {
  std::int16_t clientSeqNum;
  std::int16_t serverSeqNum;
  int msgId;
  std::size_t size;  // of the whole frame
};

/// Between the connection and the handlers. Outgoing messages are numbered, framed and kept until the server
/// acknowledges them; incoming ones are cut out, checked for gaps and queued, and the main thread hands out one a
/// frame.
///
/// Threads: OnDataReceive belongs to the network, everything else to the main thread. The receive lock guards what the
/// network's thread uses; the lock of the queue may be taken inside it, nothing else. What only the main thread changes
/// it reads without the lock.
class NetMessageDispatcher {
 public:
  NetMessageDispatcher() { sendBuffer_.reserve(1024); }

  /// Sends frames over this session from now on. Numbers, cache and queue stay, so that a new connection continues
  /// where the old one ended.
  void InitClientSession(std::shared_ptr<NetSession> session);
  /// Throws MalformedFrame when the stream makes no sense; what came before it is delivered.
  void OnDataReceive(std::string_view data);

  /// Numbers, frames, sends and remembers one message. Throws when it cannot be framed, when there is no session, or
  /// when the server has long acknowledged nothing.
  void Send(int msgId, const ProtoMessage& message);
  void Send(int msgId, const std::optional<std::string>& body);
  /// Sends every frame again that was not acknowledged. The id of the last one and its length; zeros when there is
  /// none.
  int SyncPendingMessage(int& length);

  /// Whether enough waits for OnUpdate: the network pauses until then. Any thread.
  bool IsFull() const { return messages_.IsFull(); }
  /// Hands out at most one message that has arrived.
  void OnUpdate();
  /// Checks a received message and queues it for a later frame, where one without a body is logged as an error.
  void OnReceiveMessage(int msgId, std::optional<std::string_view> bytes, std::int16_t clientSeqNum,
                        std::int16_t serverSeqNum);
  /// Handles a message at once, without the queue.
  void OnReceiveMessage(int msgId, const ProtoMessage& message);
  void OnReceiveLocalMessage(int msgId, std::string_view bytes);
  void Enqueue(int msgId, ProtoMessage message) { messages_.Enqueue({msgId, 0, 0, std::move(message)}); }

  /// Throws std::invalid_argument when the id is served for another message class.
  template <class T>
  void Register(int msgId, typename SerializationWorker<T>::Callback callback) {
    ISerilization* worker = FindWorker(msgId);
    if (!worker) worker = AddWorker(msgId, std::make_unique<SerializationWorker<T>>(msgId));
    SerializationWorker<T>::Of(*worker).AddCallback(std::move(callback));
  }

  /// A connection begins or has ended: forgets half a frame.
  void Reset();
  /// A new session of the game: forgets everything but the handlers, and where in the stream a connection is.
  void Clear();

  std::int16_t clientSeqNum() const { return lastSentNumber_; }
  std::int16_t serverSeqNum() const { return lastReceivedNumber_; }

  /// These carry no numbers and are never sent again.
  static bool IgnoreCacheMessage(int msgId);
  /// 1 follows the largest number there is.
  static std::int16_t NextSeqNum(std::int16_t number) {
    return number == INT16_MAX ? 1 : static_cast<std::int16_t>(number + 1);
  }

  /// Makes the receiver of all messages without a handler of their own: the scripts. A hook, so that a connection also
  /// works where none run.
  static std::function<std::unique_ptr<ISerilization>()> makeScriptHandler;
  /// The deployment's frame format, read when a connection is made: the old heads unless a loaded server list chooses
  /// the new ones.
  static inline FrameFormat format;

 private:
  void Transmit(int msgId, const std::string* body);
  void Receive(NetReceiveMessages& into, int msgId, std::optional<std::string_view> bytes, std::int16_t clientSeqNum,
               std::int16_t serverSeqNum);
  void Dispatch(const NetReceiveMessage& message, std::string_view bytes);
  void UpdateCacheMessage(std::int16_t clientSeqNum);
  ISerilization* FindWorker(int msgId) const;
  ISerilization* AddWorker(int msgId, std::unique_ptr<ISerilization> worker);
  std::shared_ptr<ISerilization> ScriptHandler();

  NetReceiveMessageQueue messages_;
  std::string handled_;  // the latest message, whose memory the next one takes if it has come already
  std::unordered_map<int, std::unique_ptr<ISerilization>> respond_;  // changes under the receive lock
  std::shared_ptr<ISerilization> luaSW;

  std::shared_ptr<NetSession> clientSession_;
  std::string sendBuffer_;  // the latest frame
  std::deque<MessagePack> sentMessages_;
  ByteQueue sentFrames_;  // theirs
  std::int16_t lastSentNumber_ = 0;
  std::uint32_t clears_ = 0;

  // What both threads use has cache lines of its own. The main thread reads the format and the number for each message
  // that it sends, so they do not share one with the reader, which changes with each byte that arrives.
  alignas(64) std::mutex receiveMutex_;  // the receive lock
  FrameFormat format_;                   // of the present connection
  std::atomic<std::int16_t> lastReceivedNumber_ = 0;
  FrameReader reader_;          // its session is echoed in every frame
  NetReceiveMessages arrived_;  // of the piece of the stream that is being read
};

}  // namespace Game::Common::Net
