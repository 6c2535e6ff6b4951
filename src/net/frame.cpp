/*
 * Builds outgoing frames and cuts incoming bytes into frames. Both directions share one order of
 * big-endian numbers: mark, client and server sequence numbers, message id, session id, extension
 * length, body length and compression flag. WriteFrame keeps no state; FrameReader holds the bytes
 * of the latest frame until Next is called again, because the body it returned may point into
 * them.
 */
#include "net/frame.h"

#include <snappy.h>

#include "net/proto/message_ids.h"

namespace Game::Common::Net {
namespace {

// Applies to the body as it arrives and again to its decompressed length.
constexpr std::int64_t kLongestBody = 4 << 20;  // the game sends less; decoded, a message takes many times its size
constexpr std::int16_t kOldMark = 0x3141;

/// Writes big-endian numbers, one after the other. The caller knows that there is room.
class NumberWriter {
 public:
  explicit NumberWriter(char* at) : at_(at) {}
  template <class T>
  void Put(T value) {
    // Highest byte first: the 16-bit 0x3141 goes out as 0x31 with shift 8, then 0x41 with shift 0.
    for (int shift = 8 * (sizeof(T) - 1); shift >= 0; shift -= 8) *at_++ = static_cast<char>(value >> shift);
  }
  void Put(const std::array<char, 20>& marker) { at_ = std::copy(marker.begin(), marker.end(), at_); }
  char* end() const { return at_; }

 private:
  char* at_;
};

/// Big-endian numbers, one after the other. The caller knows that they are there.
class NumberReader {
 public:
  explicit NumberReader(const char* at) : at_(at) {}
  template <class T>
  T Get() {
    std::make_unsigned_t<T> value = 0;
    for (std::size_t i = 0; i < sizeof(T); ++i) {
      // The bytes 0x01 and 0x02 give 1, then 1 << 8 | 2 = 258. Going through uint8_t keeps a byte
      // of 0x80 or more from spreading its sign over the higher bits.
      value =
          static_cast<std::make_unsigned_t<T>>(value << (sizeof(T) > 1 ? 8 : 0) | static_cast<std::uint8_t>(*at_++));
    }
    return static_cast<T>(value);
  }

 private:
  const char* at_;
};

void Decompress(std::string_view body, std::string& plain) {
  std::size_t length = 0;
  // The length that the data claims is checked before Uncompress makes room for it.
  if (!snappy::GetUncompressedLength(body.data(), body.size(), &length) || length > kLongestBody ||
      !snappy::Uncompress(body.data(), body.size(), &plain)) {
    throw MalformedFrame("a body that cannot be decompressed");
  }
}

}  // namespace

void WriteFrame(const FrameFormat& format, const FrameHead& head, std::string_view body, std::string& frame) {
  const auto length = static_cast<std::int32_t>(body.size());
  const bool handshake = head.msgId == PBProto::ID_GATE_HANDSHAKE;
  // Room for the longest start, 41 + 8 = 49 bytes. The old head takes 2 + 2 + 2 + 2 + 8 + 2 + 4 +
  // 1 = 23; the new one has 20 bytes of marker in place of the first 2, hence 41.
  char start[NEW_MESSAGE_HEAD_LENGTH + HEADSHAKE_LENGTH];
  NumberWriter numbers(start);
  format.isNew ? numbers.Put(format.marker) : numbers.Put(kOldMark);
  numbers.Put(head.clientSeqNum);
  numbers.Put(head.serverSeqNum);
  numbers.Put(head.msgId);
  numbers.Put(head.sessionId);
  numbers.Put(std::int16_t{0});  // no extension: the server counts the handshake's to the body
  // For a handshake with a body of 100 bytes the head says 108, and the true 100 follows after the
  // four letters.
  numbers.Put(length + (handshake ? HEADSHAKE_LENGTH : 0));
  numbers.Put('\0');  // not compressed
  if (handshake) {
    numbers.Put(std::int32_t{'G' << 24 | 'A' << 16 | 'T' << 8 | 'E'});
    numbers.Put(length);
  }
  // The body must not be a view into `frame`, which is overwritten before the body is appended.
  frame.assign(start, numbers.end()).append(body);
}

std::optional<Frame> FrameReader::Next(const FrameFormat& format) {
  // Drops the frame returned last time; after a call that returned none, this is 0 bytes.
  bytes_.Drop(std::exchange(latest_, 0));
  const auto headLength = static_cast<std::size_t>(format.headLength());
  const std::string_view rest = bytes_.bytes();
  if (rest.size() < headLength) return std::nullopt;

  NumberReader numbers(rest.data() + (format.isNew ? format.marker.size() : sizeof kOldMark));
  Frame frame;
  frame.head.clientSeqNum = numbers.Get<std::int16_t>();
  frame.head.serverSeqNum = numbers.Get<std::int16_t>();
  frame.head.msgId = numbers.Get<std::int16_t>();
  frame.head.sessionId = numbers.Get<std::int64_t>();
  const auto extension = numbers.Get<std::int16_t>();
  const auto length = numbers.Get<std::int32_t>();
  const bool compressed = numbers.Get<std::int8_t>() == 1;
  // Must precede the sums below, where a negative number cast to size_t would become huge.
  if (extension < 0 || length < 0 || length > kLongestBody) throw MalformedFrame("a frame of impossible length");
  // Stored only when it differs, so that threads reading it keep their cache line.
  if (sessionId != frame.head.sessionId) sessionId = frame.head.sessionId;

  // The extension is skipped but counts towards the frame: an old head with extension 8 and length
  // 100 puts the body at 31 and the end at 131.
  const std::size_t bodyStart = headLength + static_cast<std::size_t>(extension);
  const std::size_t size = bodyStart + static_cast<std::size_t>(length);
  // Nothing has been dropped, so the next call reads this head again.
  if (rest.size() < size) return std::nullopt;
  frame.body = rest.substr(bodyStart, static_cast<std::size_t>(length));
  if (compressed) {
    Decompress(frame.body, decompressed_);
    frame.body = decompressed_;
  }
  // Counts the bytes as they arrived, not the decompressed ones.
  latest_ = size;
  return frame;
}

}  // namespace Game::Common::Net
