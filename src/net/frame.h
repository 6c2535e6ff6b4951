#pragma once

#include <array>
#include <atomic>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "net/byte_queue.h"

namespace Game::Common::Net {

/// Thrown for bytes that cannot be frames; the stream cannot be read any further.
class MalformedFrame : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

inline constexpr int NEW_MESSAGE_HEAD_LENGTH = 41;
inline constexpr int OLD_MESSAGE_HEAD_LENGTH = 23;
inline constexpr int HEADSHAKE_LENGTH = 8;  // what a gate handshake carries between head and body

/// The form of the heads of a connection's frames: the new one begins with a marker agreed with the server.
struct FrameFormat {
  bool isNew = false;
  std::array<char, 20> marker{};

  int headLength() const { return isNew ? NEW_MESSAGE_HEAD_LENGTH : OLD_MESSAGE_HEAD_LENGTH; }
};

struct FrameHead {
  std::int16_t clientSeqNum = 0;
  std::int16_t serverSeqNum = 0;
  std::int16_t msgId = 0;
  std::int64_t sessionId = 0;
};

struct Frame {
  FrameHead head;
  std::string_view body;  // decompressed; valid until the reader is used again
};

/// Writes one message as it goes to the server, in place of what `frame` holds.
void WriteFrame(const FrameFormat& format, const FrameHead& head, std::string_view body, std::string& frame);
inline std::string WriteFrame(const FrameFormat& format, const FrameHead& head, std::string_view body) {
  std::string frame;
  WriteFrame(format, head, body, frame);
  return frame;
}

/// Cuts frames out of bytes that arrive in pieces of any size.
class FrameReader {
 public:
  void Append(std::string_view bytes) { bytes_.Append(bytes); }
  /// The next whole frame; empty until more has arrived. Throws MalformedFrame.
  std::optional<Frame> Next(const FrameFormat& format);
  void Reset() {
    bytes_.Clear();
    latest_ = 0;
  }

 private:
  ByteQueue bytes_;           // the latest frame and what has not been cut out yet
  std::size_t latest_ = 0;    // the length of that frame
  std::string decompressed_;  // the latest such body

 public:
  /// As the latest head said, also when its frame has not arrived in full. Any thread, and so in a cache line of its
  /// own.
  alignas(64) std::atomic<std::int64_t> sessionId = 0;
};

}  // namespace Game::Common::Net
