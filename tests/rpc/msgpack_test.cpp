/*
 * Checks MsgPacker and MsgUnpacker against tables of hex, then against the msgpack-c library, and
 * with damaged, deeply nested and oversized input. Small helpers turn values into bytes and hex
 * and back, so a table can show the wire form beside its value. Unpacking with an end pointer
 * takes any kind of root and reports where it stopped, while the other calls return a Map and
 * insist on a dictionary. MSGPACK_NO_BOOST has to be defined ahead of the library's header, which
 * would otherwise include Boost.
 */
#define MSGPACK_NO_BOOST
#include <msgpack.hpp>

#include "rpc/msg_packer.h"
#include "rpc/msg_unpacker.h"
#include "tests/support/mutate.h"

namespace com::zemo::msgpack {
namespace {

using core::List;
using core::Map;
using core::Value;
using std::chrono::milliseconds;

std::string Pack(const Value& value) {
  std::string packed;
  MsgPacker::Pack(packed, value);
  return packed;
}
// Accepts any root, not just a dictionary, and checks that the value has used up all bytes.
Value Unpack(std::string_view packed) {
  std::size_t end = 0;
  Value value = MsgUnpacker::Unpack(packed, 0, &end);
  EXPECT_EQ(end, packed.size());
  return value;
}
// Reads two digits per byte, so the text needs an even number of them.
std::string FromHex(std::string_view hex) {
  std::string bytes;
  for (std::size_t i = 0; i < hex.size(); i += 2)
    bytes.push_back(static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16)));
  return bytes;
}
std::string ToHex(std::string_view bytes) {
  std::string hex;
  // The bytes are taken as unsigned, because a negative char shifted by 4 would index in front of
  // the digits. For c0 the two indexes are 12 and 0.
  for (const unsigned char byte : bytes) hex += {"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]};
  return hex;
}
// Counts from the Unix epoch. Whole seconds pack into 4 bytes. At(1500) needs 8: its 500,000,000
// nanoseconds, shifted left by two bits, give 77359400, and second 1 follows. Times before the
// epoch take 12 bytes, and since nanoseconds cannot be negative, At(-1) is second -1 plus
// 999,000,000 of them.
core::Time At(std::int64_t ms) {
  return core::Time(milliseconds(ms));
}

TEST(MsgPacker, WritesTheSmallestForm) {
  // The value chooses the form, not its C++ type: an int64 of 127 takes one byte, 128 needs cc in
  // front, and -33 is the first negative number that no longer fits one byte. Floats and doubles
  // keep their widths. In the last row the broken byte ff is replaced by efbfbd, the three bytes
  // of U+FFFD, so the length in the head is 4 and not 2.
  const struct {
    Value value;
    const char* hex;
  } cases[] = {
      {nullptr, "c0"},
      {true, "c3"},
      {0, "00"},
      {std::int64_t{127}, "7f"},
      {std::int16_t{128}, "cc80"},
      {std::uint64_t{256}, "cd0100"},
      {std::int32_t{65536}, "ce00010000"},
      {std::int64_t{1} << 32, "cf0000000100000000"},
      {-1, "ff"},
      {std::int64_t{-32}, "e0"},
      {-33, "d0df"},
      {-129, "d1ff7f"},
      {-32769, "d2ffff7fff"},
      {std::int64_t{-2147483649}, "d3ffffffff7fffffff"},
      {u'A', "41"},
      {1.5f, "ca3fc00000"},
      {1.5, "cb3ff8000000000000"},
      {"", "a0"},
      {Value::OfBytes(""), "c400"},
      {List{}, "90"},
      {Map{}, "80"},
      {List{1, "a"}, "9201a161"},
      {Map{{"a", 1}}, "81a16101"},
      {At(1000), "d6ff00000001"},
      {At(1500), "d7ff7735940000000001"},
      {At(-1000), "c70cff00000000ffffffffffffffff"},
      {At(-1), "c70cff3b8b87c0ffffffffffffffff"},
      {"a\xff", "a461efbfbd"},
  };
  for (const auto& [value, hex] : cases) EXPECT_EQ(ToHex(Pack(value)), hex) << value.ToString();
}

TEST(MsgPacker, CountsInTheHeadGrowWithTheContent) {
  // Five bytes cover the longest head used here, a type byte and a 32-bit count.
  const auto head = [](const Value& value) { return ToHex(Pack(value).substr(0, 5)); };
  const auto text = [](std::size_t size) { return std::string(size, 'x'); };
  // 31 is the last length that fits into the type byte, as a0 + 31 is bf. From 32 on the length
  // has a byte of its own.
  EXPECT_EQ(head(text(31)).substr(0, 2), "bf");
  EXPECT_EQ(head(text(32)).substr(0, 4), "d920");
  EXPECT_EQ(head(text(256)).substr(0, 6), "da0100");
  EXPECT_EQ(head(text(65536)), "db00010000");
  EXPECT_EQ(head(Value::OfBytes(text(300))).substr(0, 6), "c5012c");
  // Lists and maps have no form with an 8-bit count, so 16 entries go straight to a 16-bit one.
  EXPECT_EQ(head(List(16)).substr(0, 6), "dc0010");
  EXPECT_EQ(head(List(300)).substr(0, 6), "dc012c");
  EXPECT_EQ(head(List(65536)), "dd00010000");
  Map map;
  for (int i = 0; i < 16; ++i) map[i] = 0;
  EXPECT_EQ(head(map).substr(0, 6), "de0010");
}

TEST(MsgPacker, RefusesWhatHasNoFormWhereverItLies) {
  struct Nothing : core::Callable {
    Value Call(std::span<const Value>) override { return {}; }
  };
  const Value function{core::Function(std::make_shared<Nothing>())};
  std::string stream;
  try {
    // The function is the second element, so the refusal comes when part of the list has already
    // been written.
    MsgPacker::Pack(stream, List{1, function});
    FAIL();
  } catch (const UnsupportedTypeException& error) {
    EXPECT_STREQ(error.what(), "ZEMO MsgPacker unsupported type: function");
  }
  // What was written before the exception stays in the string: 92 for a list of two and 01 for its
  // first element. A caller has to drop that remainder.
  EXPECT_EQ(ToHex(stream), "9201");
}

TEST(MsgUnpacker, KeepsWidthAndSignOfTheWireForm) {
  // Each wire form gives the type of its own width, so d0ff is an int8 and d3 with eight bytes of
  // ff an int64, both -1. A string that is not valid UTF-8, such as a2fffe, comes out as bytes and
  // keeps its content.
  const struct {
    const char* hex;
    Value value;
  } cases[] = {
      {"7f", std::int8_t{127}},
      {"ff", std::int8_t{-1}},
      {"e0", std::int8_t{-32}},
      {"c1", std::int8_t{-63}},
      {"d0ff", std::int8_t{-1}},
      {"ccff", std::uint8_t{255}},
      {"cd0100", std::uint16_t{256}},
      {"ce80000000", std::uint32_t{1} << 31},
      {"cfffffffffffffffff", ~std::uint64_t{0}},
      {"d18000", std::int16_t{-32768}},
      {"d2ffffffff", std::int32_t{-1}},
      {"d3ffffffffffffffff", std::int64_t{-1}},
      {"ca3fc00000", 1.5f},
      {"cb3ff8000000000000", 1.5},
      {"a3e282ac", "€"},
      {"a2fffe", Value::OfBytes("\xff\xfe")},
      {"c40161", Value::OfBytes("a")},
      {"d6ff5f5e1000", At(1600000000000)},
      {"d7ff7735940000000001", At(1500)},
      {"c70cff00000000ffffffffffffffff", At(-1000)},
      {"90", List{}},
  };
  for (const auto& [hex, value] : cases) EXPECT_EQ(Unpack(FromHex(hex)), value) << hex;
  // Three entries: int8 1 with nil, uint8 1 with false, and "a" with 3. The two ones differ in
  // type and are therefore separate keys, so Find has to be asked with the right type.
  const Map map = MsgUnpacker::Unpack(FromHex("8301c0cc01c2a16103"));
  EXPECT_EQ(Value(map).ToString(), "{1: nil, 1: False, a: 3}");
  EXPECT_EQ(*map.Find(std::uint8_t{1}), Value(false));
}

TEST(MsgUnpacker, SaysWhatIsWrong) {
  // The root is checked first, so empty input counts as no dictionary. Counts beyond the input,
  // such as ffffffff with one byte left, are reported as incomplete. So is the time with the
  // largest 64-bit second, although all its bytes are there. Extension types are signed, which
  // makes fe -2.
  const struct {
    const char* hex;
    const char* error;
  } cases[] = {
      {"90", "MsgPack binary is not dictionary."},
      {"c0", "MsgPack binary is not dictionary."},
      {"", "MsgPack binary is not dictionary."},
      {"8080", "MsgPack binary has parallel roots."},
      {"82a16101", "Incomplete msgPack binary data."},
      {"dbffffffff00", "Incomplete msgPack binary data."},
      {"dfffffffff00", "Incomplete msgPack binary data."},
      {"c70cff00000000ffff", "Incomplete msgPack binary data."},
      {"c70cff000000007fffffffffffffff", "Incomplete msgPack binary data."},
      {"d60100000000", "Unsupported msgPack fix ext 4 format. type 1"},
      {"d7fe0000000000000000", "Unsupported msgPack fix ext 8 format. type -2"},
      {"d405", "Unsupported msgPack fix ext 1 format. type 5"},
      {"d505", "Unsupported msgPack fix ext 2 format. type 5"},
      {"d805", "Unsupported msgPack fix ext 16 format. type 5"},
      {"c70305000000", "Unsupported msgPack ext8 format. type 5, data length: 3"},
      {"c8000105", "Unsupported msgPack ext16 format. type 5"},
      {"c90000000105", "Unsupported msgPack ext32 format. type 5"},
  };
  for (const auto& [hex, error] : cases) {
    try {
      MsgUnpacker::Unpack(FromHex(hex));
      ADD_FAILURE() << hex;
    } catch (const MsgPackException& thrown) {
      EXPECT_STREQ(thrown.what(), error) << hex;
    }
  }
  std::size_t end = 0;
  // Empty input has no root at all, so it fails even where any root is accepted.
  EXPECT_THROW(MsgUnpacker::Unpack("", 0, &end), InvalidDataException);
  // A nil key here and a repeated "a" below: the bytes are complete msgpack, but the entries
  // cannot go into the map, so the exception is of another type.
  EXPECT_THROW(MsgUnpacker::Unpack(FromHex("81c001")), std::invalid_argument);
  EXPECT_THROW(MsgUnpacker::Unpack(FromHex("82a16101a16102")), std::invalid_argument);
}

TEST(MsgUnpacker, TheRangeBoundsEveryRead) {
  // Two foreign bytes, then a map of two entries that takes 7 bytes and starts at offset 2.
  const std::string buffer = "ab" + FromHex("82a16101") + FromHex("a16202");
  // The third argument is a length. 4 bytes end after the first entry, and the rest must not be
  // read although it lies in the buffer.
  EXPECT_THROW(MsgUnpacker::Unpack(buffer, 2, 4), InvalidDataException);
  EXPECT_EQ(MsgUnpacker::Unpack(buffer, 2, 7).size(), 2u);
  EXPECT_EQ(MsgUnpacker::Unpack(buffer, 2).size(), 2u);
  // A length beyond the end is cut down to what the buffer holds, but a start beyond the end, as
  // in the next check, is an error.
  EXPECT_EQ(MsgUnpacker::Unpack(buffer, 2, 1000).size(), 2u);
  EXPECT_THROW(MsgUnpacker::Unpack(buffer, 100, 7), InvalidDataException);
}

TEST(MsgUnpacker, KeysOfBytesAreNeverTheSame) {
  const Map map = MsgUnpacker::Unpack(FromHex("82c4016101c4016102"));
  // Both keys are the single byte "a", and still both entries stay, unlike repeated string keys,
  // which are refused. Find gives the first one.
  EXPECT_EQ(map.size(), 2u);
  EXPECT_EQ(*map.Find(Value::OfBytes("a")), Value(std::int8_t{1}));
}

TEST(MsgUnpacker, OddKeysTakeNoLongerThanOthers) {
  // Comparing each new key with all earlier ones would take about 20 billion steps at this size,
  // which would show in the running time.
  constexpr int kEntries = 200'000;
  Map lists, maps;
  for (int i = 0; i < kEntries; ++i) lists.Insert(List{i}, i), maps.Insert(Map{{1, i}}, i);
  EXPECT_EQ(MsgUnpacker::Unpack(Pack(lists)).size(), lists.size());
  EXPECT_EQ(MsgUnpacker::Unpack(Pack(maps)).size(), maps.size());

  // The count 00030d40 is 200,000. Each entry is an empty run of bytes as the key, c400, and nil
  // as the value, c0.
  std::string bytes = FromHex("df00030d40");
  for (int i = 0; i < kEntries; ++i) bytes += FromHex("c400c0");
  EXPECT_EQ(MsgUnpacker::Unpack(bytes).size(), lists.size());
  // The same NaN twice counts as a repeated key, although NaN is not equal to itself in C++.
  EXPECT_THROW(MsgUnpacker::Unpack(FromHex("82cb7ff8000000000000c0cb7ff8000000000000c0")), std::invalid_argument);
}

TEST(MsgUnpacker, HostileNestingAndCountsCostOneError) {
  // Each 91 is a list of one element, so these are about four million lists, one inside the other.
  std::string deep(4 << 20, '\x91');
  EXPECT_THROW(MsgUnpacker::Unpack(deep), InvalidDataException);
  for (std::size_t at = 0; at + 5 < deep.size(); at += 5) {  // each list claims all that follows
    // The number of bytes behind this head, 4,194,299 for the first. No list claims more elements
    // than there are bytes left, so comparing a count with the remaining input is not enough to
    // refuse it.
    const auto rest = static_cast<std::uint32_t>(deep.size() - at - 5);
    deep[at] = '\xdd';
    // The count is written with its highest byte first.
    for (int i = 0; i < 4; ++i) deep[at + 1 + i] = static_cast<char>(rest >> 8 * (3 - i));
  }
  EXPECT_THROW(MsgUnpacker::Unpack(deep), InvalidDataException);
  // The deepest nesting that is still allowed, around a nil, has to survive reading and writing
  // unchanged.
  const std::string allowed = std::string(MsgUnpacker::kMaxDepth, '\x91') + "\xc0";
  EXPECT_EQ(Pack(Unpack(allowed)), allowed);
}

/// Documents that exercise every kind, built from plain values.
std::vector<Value> Documents() {
  Map wide;
  for (int i = 0; i < 40; ++i) wide["key" + std::to_string(i)] = List{i * 1000, -i * 100000, i + 0.1, i + 0.5f};
  // The products move through the widths of whole numbers as i grows: 39 gives 39,000 and
  // -3,900,000, which need 16 and 32 bits.
  return {
      Map{}, Map{{"method", "sendmsg"}, {"to", std::int64_t{7000120}}, {"text", "好的 😀 and a longer text after it"}},
      wide,
      Map{{"nested", Map{{"list", List{List{}, Map{}, nullptr, true, false}}}}, {"bin", Value::OfBytes("\0\1\xff")}},
      Map{{"numbers", List{std::int64_t{INT64_MIN}, INT64_MAX, ~std::uint64_t{0}, INT32_MIN, INT16_MIN, -128, -32}}}};
}

TEST(MsgPack, AgreesWithAnotherImplementation) {
  for (const Value& document : Documents()) {
    const std::string ours = Pack(document);
    const ::msgpack::object_handle read = ::msgpack::unpack(ours.data(), ours.size());
    ::msgpack::sbuffer theirs;
    ::msgpack::pack(theirs, read.get());
    // Both libraries choose the smallest form, so the bytes have to be equal and not just the
    // values.
    EXPECT_EQ(ToHex(ours), ToHex({theirs.data(), theirs.size()}));
    EXPECT_EQ(Pack(Unpack({theirs.data(), theirs.size()})), ours);
  }
}

TEST(MsgUnpacker, LivesThroughDamagedInput) {
  std::vector<std::string> good;
  for (const Value& document : Documents()) good.push_back(Pack(document));
  // The documents hold no times, so this adds a map with two of them, 1500 and -1000 milliseconds
  // from the epoch.
  good.push_back(FromHex("82a174d7ff7735940000000001a175c70cff00000000ffffffffffffffff"));
  support::Mutate(good, [](std::string_view input) {
    // Input may be refused for bad bytes or for bad keys, which are two types of exception; any
    // other one leaves the lambda.
    try {
      const Map map = MsgUnpacker::Unpack(input);
      // The input may use longer forms than needed, so it is not compared itself. Its packed form
      // is, and another round has to reproduce that byte for byte.
      ASSERT_EQ(Pack(MsgUnpacker::Unpack(Pack(map))), Pack(map));
    } catch (const MsgPackException&) {
    } catch (const std::invalid_argument&) {
    }
  });
}

}  // namespace
}  // namespace com::zemo::msgpack
