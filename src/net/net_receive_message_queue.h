#pragma once

#include <atomic>
#include <cstdint>
#include <iterator>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "net/byte_queue.h"
#include "net/proto_message.h"

namespace Game::Common::Net {

/// A message that has arrived: as bytes, or decoded already; neither when it could not be decoded.
struct NetReceiveMessage {
  int msgId = -1;
  std::int16_t clientSeqNum = 0;
  std::int16_t serverSeqNum = 0;
  ProtoMessage proto;
  bool isBytes = false;    // which whoever pops it gets beside it
  std::uint32_t size = 0;  // of the body as it came

  std::size_t memory() const { return size + sizeof *this; }
};

/// Messages in order. Their bytes share one piece of memory: to give back on one thread what another has taken costs
/// more than to copy it.
class NetReceiveMessages {
 public:
  bool empty() const { return next_ == heads_.size(); }
  std::size_t memory() const { return memory_; }

  void Push(NetReceiveMessage message, std::string_view bytes = {}) {
    if (message.isBytes) bodies_.Append(bytes);
    memory_ += message.memory();
    heads_.push_back(std::move(message));
  }
  /// Takes the first; there must be one. `bytes` are the body of a message that has come as bytes.
  NetReceiveMessage Pop(std::string& bytes) {
    NetReceiveMessage message = std::move(heads_[next_++]);
    if (message.isBytes) {
      bytes = bodies_.bytes().substr(0, message.size);
      bodies_.Drop(message.size);
    }
    memory_ -= message.memory();
    if (empty()) Clear();
    return message;
  }
  /// Takes all messages of `others`, from which none has been popped.
  void Append(NetReceiveMessages& others) {
    if (empty()) return std::swap(*this, others);
    heads_.insert(heads_.end(), std::move_iterator(others.heads_.begin()), std::move_iterator(others.heads_.end()));
    bodies_.Append(others.bodies_.bytes());
    memory_ += others.memory_;
    others.Clear();
  }
  void Clear() {
    heads_.clear();
    next_ = 0;
    bodies_.Clear();
    memory_ = 0;
  }

 private:
  std::vector<NetReceiveMessage> heads_;
  std::size_t next_ = 0;
  ByteQueue bodies_;
  std::size_t memory_ = 0;
};

/// From the network's thread to the main thread, in order. It takes all that it is given; the network looks at IsFull
/// before it reads on. Dequeue and Reset belong to the main thread, which takes all that has arrived at once: so the
/// threads seldom wait for each other.
class NetReceiveMessageQueue {
 public:
  /// Leaves `messages` empty.
  void Enqueue(NetReceiveMessages& messages) {
    if (messages.empty()) return;
    const std::scoped_lock lock(lockObj);
    takenIn_ += messages.memory();
    waiting_.Append(messages);
    arrived_ = true;
  }
  void Enqueue(NetReceiveMessage message) {
    NetReceiveMessages one;
    one.Push(std::move(message));
    Enqueue(one);
  }
  bool IsFull() const {
    const std::size_t handedOut = handedOut_;  // before what has been taken in, which may grow meanwhile
    return takenIn_ - handedOut > kMostBytes;
  }
  std::optional<NetReceiveMessage> Dequeue(std::string& bytes) {
    if (taken_.empty()) {
      if (!arrived_) return std::nullopt;
      const std::scoped_lock lock(lockObj);
      std::swap(taken_, waiting_);
      arrived_ = false;
    }
    NetReceiveMessage message = taken_.Pop(bytes);
    handedOut_.store(handedOut_ + message.memory(), std::memory_order_release);
    return message;
  }
  void Reset() {
    const std::scoped_lock lock(lockObj);
    waiting_.Clear();
    taken_.Clear();
    arrived_ = false;
    handedOut_ = takenIn_.load();
  }

 private:
  static constexpr std::size_t kMostBytes = 4 << 20;

  std::mutex lockObj;  // guards waiting_ and changes of takenIn_
  NetReceiveMessages waiting_;
  std::atomic<bool> arrived_ = false;  // whether there are any; checked before taking the lock
  NetReceiveMessages taken_;           // the main thread's, older than those that wait
  // Bytes since the beginning: with a counter of its own, no thread waits for the other's.
  std::atomic<std::size_t> takenIn_ = 0, handedOut_ = 0;
};

}  // namespace Game::Common::Net
