#include "net/frame.h"

#include <snappy.h>

#include "net/proto/message_ids.h"

namespace Game::Common::Net {
namespace {

constexpr std::int64_t kLongestBody = 4 << 20;  // the game sends less; decoded, a message takes many times its size
constexpr std::int16_t kOldMark = 0x3141;

template <class T>
void Put(std::string& out, T value) {
  std::array<char, sizeof(T)> bytes;
  for (std::size_t i = 0; i < sizeof(T); ++i) bytes[i] = static_cast<char>(value >> 8 * (sizeof(T) - 1 - i));
  out.append(bytes.data(), bytes.size());
}

/// Big-endian numbers, one after the other. The caller knows that they are there.
class NumberReader {
 public:
  explicit NumberReader(const char* at) : at_(at) {}
  template <class T>
  T Get() {
    std::make_unsigned_t<T> value = 0;
    for (std::size_t i = 0; i < sizeof(T); ++i) {
      value =
          static_cast<std::make_unsigned_t<T>>(value << (sizeof(T) > 1 ? 8 : 0) | static_cast<std::uint8_t>(*at_++));
    }
    return static_cast<T>(value);
  }

 private:
  const char* at_;
};

std::string Decompress(std::string_view body) {
  std::size_t length = 0;
  std::string plain;
  if (!snappy::GetUncompressedLength(body.data(), body.size(), &length) || length > kLongestBody ||
      !snappy::Uncompress(body.data(), body.size(), &plain)) {
    throw MalformedFrame("a body that cannot be decompressed");
  }
  return plain;
}

}  // namespace

std::string WriteFrame(const FrameFormat& format, const FrameHead& head, std::string_view body, std::string used) {
  const bool handshake = head.msgId == PBProto::ID_GATE_HANDSHAKE;
  std::string frame = std::move(used);
  frame.clear();
  frame.reserve(static_cast<std::size_t>(format.headLength()) + HEADSHAKE_LENGTH + body.size());
  if (format.isNew) {
    frame.append(format.marker.data(), format.marker.size());
  } else {
    Put(frame, kOldMark);
  }
  Put(frame, head.clientSeqNum);
  Put(frame, head.serverSeqNum);
  Put(frame, head.msgId);
  Put(frame, head.sessionId);
  Put(frame, std::int16_t{0});  // no extension: the server counts the handshake's to the body
  Put(frame, static_cast<std::int32_t>(body.size() + (handshake ? HEADSHAKE_LENGTH : 0)));
  frame += '\0';  // not compressed
  if (handshake) {
    frame += "GATE";
    Put(frame, static_cast<std::int32_t>(body.size()));
  }
  frame += body;
  return frame;
}

std::optional<Frame> FrameReader::Next(const FrameFormat& format) {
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
  if (extension < 0 || length < 0 || length > kLongestBody) throw MalformedFrame("a frame of impossible length");
  if (sessionId != frame.head.sessionId) sessionId = frame.head.sessionId;

  const std::size_t bodyStart = headLength + static_cast<std::size_t>(extension);
  const std::size_t size = bodyStart + static_cast<std::size_t>(length);
  if (rest.size() < size) return std::nullopt;
  const std::string_view body = rest.substr(bodyStart, static_cast<std::size_t>(length));
  frame.body = compressed ? Decompress(body) : std::string(body);
  bytes_.Drop(size);
  return frame;
}

}  // namespace Game::Common::Net
