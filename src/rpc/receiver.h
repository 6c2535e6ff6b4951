#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "rpc/answer.h"

namespace com::zemo {

/// A frame that breaks the protocol.
class ReceiverErrorMessageException : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// Cuts the bytes of one connection into messages. Whoever reads the socket puts the next bytes at buffer + offset,
/// never beyond requireLength, adds them to offset and then calls Done.
class ReceiverBase {
 public:
  virtual ~ReceiverBase() = default;

  char* buffer = nullptr;
  std::size_t offset = 0;
  std::size_t requireLength = 0;

  /// Gives the message that the last bytes completed, if any, in one of the two. Throws when they do not make a
  /// message.
  virtual void Done(std::optional<proto::Quest>& quest, std::optional<proto::Answer>& answer) = 0;
};

/// Reads a header of 12 bytes, then the body that it announces. The buffers are used again for each message.
class StandardReceiver : public ReceiverBase {
 public:
  StandardReceiver() { ChangeToReceiveHeader(); }
  StandardReceiver(const StandardReceiver&) = delete;

  void Done(std::optional<proto::Quest>& quest, std::optional<proto::Answer>& answer) override;

 private:
  void ChangeToReceiveHeader();
  void ProcessHeader();
  std::uint32_t FetchSeqNum() const;
  proto::Answer BuildAnswer() const;
  proto::Quest BuildQuest() const;

  bool receivingHeader_ = true;
  char headerBuffer_[proto::Frame::kHeader];
  std::unique_ptr<char[]> bodyBuffer_;
  std::size_t bodyCapacity_ = 0;
  char type_ = 0;
};

}  // namespace com::zemo
