/*
 * Checks the bytes of a frame and how a stream is cut back into frames. WriteFrame is compared
 * with bytes spelled out by hand, in both forms of the head. FrameReader gets streams in pieces of
 * all sizes, with impossible heads and with random damage; it has to give the bodies or throw
 * MalformedFrame.
 */
#include "net/frame.h"

#include <snappy.h>

#include "net/proto/message_ids.h"
#include "tests/support/mutate.h"

namespace Game::Common::Net {
namespace {

std::string Compress(std::string_view text) {
  std::string compressed;
  snappy::Compress(text.data(), text.size(), &compressed);
  return compressed;
}

/// As the server writes it: a gate handshake names its extension in the head.
std::string FromServer(const FrameFormat& format, const FrameHead& head, std::string_view body,
                       bool compressed = false) {
  std::string frame = WriteFrame(format, head, body);
  const auto headLength = static_cast<std::size_t>(format.headLength());
  // WriteFrame counts the extension of a handshake as body: for "gate" it writes a length of 12.
  // Here the head names 8 bytes of extension and 4 of body instead. One byte is set for each, so
  // the body has to stay short.
  if (head.msgId == PBProto::ID_GATE_HANDSHAKE) {
    frame[headLength - 6] = 8;
    frame[headLength - 2] = static_cast<char>(body.size());
  }
  // The last byte of the head says that the body is compressed.
  if (compressed) frame[headLength - 1] = 1;
  return frame;
}

TEST(Frame, HasTheBytesOfItsForm) {
  FrameFormat format{.isNew = true};
  format.marker.fill('m');
  const std::string body(10, 'b');
  const std::string frame = WriteFrame(format, {1, 2, 2200, 0x0102030405060708}, body);
  // Numbers are written with the high byte first: 2200 is 08 98. The length 21 is given because
  // the text contains zeros, where a plain literal would end.
  EXPECT_EQ(frame, std::string(20, 'm') + std::string("\0\1\0\2\x08\x98\1\2\3\4\5\6\7\x08\0\0\0\0\0\x0a\0", 21) + body);
  format.isNew = false;
  EXPECT_EQ(WriteFrame(format, {1, 2, 2200, 0}, body).substr(0, 8), std::string("1A\0\1\0\2\x08\x98", 8));
  const std::string handshake = WriteFrame(format, {0, 0, PBProto::ID_GATE_HANDSHAKE, 0}, "sixsix");
  // The length is 14: four letters, four bytes for the inner length and six of body.
  EXPECT_EQ(handshake.substr(16), std::string("\0\0\0\0\0\x0e\0GATE\0\0\0\6sixsix", 21));
}

TEST(FrameReader, CutsFramesWhateverThePiecesAre) {
  for (const bool isNew : {true, false}) {
    const FrameFormat format{isNew, {}};
    const std::string text(300, 'z');
    const std::string stream = FromServer(format, {3, 1, 100, 9}, "first") +
                               FromServer(format, {0, 0, PBProto::ID_GATE_HANDSHAKE, 9}, "gate") +
                               FromServer(format, {3, 2, 101, 9}, Compress(text), true) +
                               FromServer(format, {3, 3, 102, 10}, "");
    // From single bytes up to the whole stream at once, so that each head and body is cut at each
    // place.
    for (std::size_t piece = 1; piece <= stream.size(); ++piece) {
      FrameReader reader;
      std::vector<std::string> bodies;
      for (std::size_t at = 0; at < stream.size(); at += piece) {
        reader.Append(std::string_view(stream).substr(at, piece));
        while (const auto frame = reader.Next(format)) bodies.emplace_back(frame->body);
      }
      ASSERT_EQ(bodies, (std::vector<std::string>{"first", "gate", text, ""})) << piece;
      // The reader keeps the session of the last frame, 10, and not the 9 of those before.
      ASSERT_EQ(reader.sessionId, 10);
    }
  }
}

TEST(FrameReader, RefusesWhatCannotBeAFrame) {
  const FrameFormat format{.isNew = true};
  // The head is 41 bytes long. Byte 36 is the top of the body's length: 80 makes it negative, 7f
  // more than two billion. Byte 34 does the same to the extension, and byte 40 declares plain text
  // to be compressed.
  for (const auto& [at, byte] : {std::pair{36, '\x80'}, {36, '\x7f'}, {34, '\x80'}, {40, '\1'}}) {
    std::string frame = WriteFrame(format, {}, "no snappy");
    frame[static_cast<std::size_t>(at)] = byte;
    FrameReader reader;
    reader.Append(frame);
    EXPECT_THROW(reader.Next(format), MalformedFrame) << at;
  }
}

TEST(FrameReader, LivesThroughDamagedStreams) {
  const FrameFormat format{.isNew = true};
  const std::string stream = FromServer(format, {1, 1, 100, 9}, "first") +
                             FromServer(format, {3, 2, 101, 9}, Compress(std::string(300, 'z')), true);
  // Frames or MalformedFrame are both fine for damaged bytes; another exception is not caught here
  // and would fail the test.
  support::Mutate({stream}, [&](std::string_view bytes) {
    FrameReader reader;
    reader.Append(bytes);
    try {
      while (reader.Next(format)) {
      }
    } catch (const MalformedFrame&) {
    }
  });
}

}  // namespace
}  // namespace Game::Common::Net
