#pragma once

#include <atomic>
#include <cstdint>
#include <deque>
#include <mutex>
#include <optional>
#include <string>

#include "net/proto_message.h"

namespace Game::Common::Net {

/// A message that has arrived: as bytes, or decoded already; neither when it could not be decoded.
struct NetReceiveMessage {
  int msgId = -1;
  std::optional<std::string> bodyBytes;
  ProtoMessage proto;
  std::int16_t clientSeqNum = 0;
  std::int16_t serverSeqNum = 0;
  std::size_t size = 0;  // of the body as it came
};

/// From the network's thread to the main thread, in order. It takes all that it is given; the network looks at IsFull
/// before it reads on.
class NetReceiveMessageQueue {
 public:
  void Enqueue(NetReceiveMessage message) {
    const std::scoped_lock lock(lockObj);
    bytes_ += message.size + sizeof message;
    msgQueue.push_back(std::move(message));
    ++count_;
  }
  bool IsFull() const { return bytes_ > kMostBytes; }
  std::optional<NetReceiveMessage> Dequeue() {
    if (count_ == 0) return std::nullopt;
    const std::scoped_lock lock(lockObj);
    if (msgQueue.empty()) return std::nullopt;
    NetReceiveMessage message = std::move(msgQueue.front());
    msgQueue.pop_front();
    bytes_ -= message.size + sizeof message;
    --count_;
    return message;
  }
  void Reset() {
    const std::scoped_lock lock(lockObj);
    msgQueue.clear();
    count_ = 0;
    bytes_ = 0;
  }

 private:
  static constexpr std::size_t kMostBytes = 4 << 20;

  std::mutex lockObj;  // guards msgQueue
  std::deque<NetReceiveMessage> msgQueue;
  std::atomic<std::size_t> count_ = 0;  // checked before taking the lock
  std::atomic<std::size_t> bytes_ = 0;
};

}  // namespace Game::Common::Net
