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
/// before it reads on. Dequeue and Reset belong to the main thread, which takes all that has arrived at once: so the
/// threads seldom wait for each other.
class NetReceiveMessageQueue {
 public:
  void Enqueue(NetReceiveMessage message) {
    const std::scoped_lock lock(lockObj);
    bytes_ += message.size + sizeof message;
    msgQueue.push_back(std::move(message));
    arrived_ = true;
  }
  bool IsFull() const { return bytes_ > kMostBytes; }
  std::optional<NetReceiveMessage> Dequeue() {
    if (taken_.empty()) {
      if (!arrived_) return std::nullopt;
      const std::scoped_lock lock(lockObj);
      taken_.swap(msgQueue);
      arrived_ = false;
    }
    NetReceiveMessage message = std::move(taken_.front());
    taken_.pop_front();
    bytes_ -= message.size + sizeof message;
    return message;
  }
  void Reset() {
    const std::scoped_lock lock(lockObj);
    msgQueue.clear();
    taken_.clear();
    arrived_ = false;
    bytes_ = 0;
  }

 private:
  static constexpr std::size_t kMostBytes = 4 << 20;

  std::mutex lockObj;  // guards msgQueue
  std::deque<NetReceiveMessage> msgQueue;
  std::atomic<bool> arrived_ = false;    // whether msgQueue holds any; checked before taking the lock
  std::deque<NetReceiveMessage> taken_;  // the main thread's, older than those in msgQueue
  std::atomic<std::size_t> bytes_ = 0;
};

}  // namespace Game::Common::Net
