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
};

/// From the network's thread to the main thread, in order.
class NetReceiveMessageQueue {
 public:
  void Enqueue(NetReceiveMessage message) {
    const std::scoped_lock lock(lockObj);
    msgQueue.push_back(std::move(message));
    ++count_;
  }
  std::optional<NetReceiveMessage> Dequeue() {
    if (count_ == 0) return std::nullopt;
    const std::scoped_lock lock(lockObj);
    if (msgQueue.empty()) return std::nullopt;
    NetReceiveMessage message = std::move(msgQueue.front());
    msgQueue.pop_front();
    --count_;
    return message;
  }
  void Reset() {
    const std::scoped_lock lock(lockObj);
    msgQueue.clear();
    count_ = 0;
  }

 private:
  std::mutex lockObj;  // guards msgQueue
  std::deque<NetReceiveMessage> msgQueue;
  std::atomic<std::size_t> count_ = 0;  // looked at before taking the lock
};

}  // namespace Game::Common::Net
