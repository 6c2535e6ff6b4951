/*
 * Pins down the JSON parser and writer with tables: text against the value it becomes, text
 * against the exact error, and value against the text written for it. Later tests chain both
 * directions, passing what Json::Parse returns to Json::ToString, and hold the outcome against
 * nlohmann::json or against a further round trip. The parser takes more than standard JSON allows,
 * for example trailing commas and a leading plus sign, so input for both libraries has to keep to
 * the standard.
 */
#include "rpc/json.h"

#include <nlohmann/json.hpp>

#include "tests/support/mutate.h"

namespace com::zemo::common {
namespace {

using core::List;
using core::Map;
using core::Value;

TEST(JsonParser, GivesTheNearestKind) {
  // Whole numbers become int64, or uint64 when they lie above INT64_MAX, while a point or an
  // exponent makes a double. Exponents that are too small give 0.0 and no error. Keywords ignore
  // case, the wide space U+3000 counts as blank, and half of a surrogate pair is kept as its three
  // bytes ed a0 bd.
  const struct {
    const char* text;
    Value value;
  } cases[] = {
      {R"({"a":1,"b":[true,null,"x"]})", Map{{"a", std::int64_t{1}}, {"b", List{true, nullptr, "x"}}}},
      {"9223372036854775807", std::int64_t{INT64_MAX}},
      {"18446744073709551615", ~std::uint64_t{0}},
      {"-007", std::int64_t{-7}},
      {"+7", std::int64_t{7}},
      {"1.5e3", 1500.0},
      {"1e-999", 0.0},
      {"1e-9999", 0.0},
      {" \xe3\x80\x80 [1 , 2]", List{std::int64_t{1}, std::int64_t{2}}},
      {"[1,]", List{std::int64_t{1}}},
      {R"({"a":"b",})", Map{{"a", "b"}}},
      {R"({"a":{}} and more)", Map{{"a", Map{}}}},
      {"[TRUE,Null,FALSE]", List{true, nullptr, false}},
      {"[inf,INFINITY]", List{std::numeric_limits<double>::infinity(), std::numeric_limits<double>::infinity()}},
      {"null 5", std::int64_t{5}},
      {"null", nullptr},
      {"[1", nullptr},
      {"null [1", nullptr},
      {R"("\q\/\b\f\n\r\t\\\"\u00e9\u00E9")", "/\b\f\n\r\t\\\"éé"},
      {R"("\ud83d\ude00 \ud83d!")", "😀 \xed\xa0\xbd!"},
      {"\"raw \n control\"", "raw \n control"},
      {"\"e\xcc\x81\"", "é"},
  };
  for (const auto& [text, value] : cases) EXPECT_EQ(Json::Parse(text), value) << text;
  // NaN is not equal to itself, so it cannot be a row of the table above.
  EXPECT_TRUE(std::isnan(*Json::Parse("NaN").Exact<double>()));
}

TEST(JsonParser, SaysWhatIsWrongAndWhere) {
  const std::string improper = "Json Parser: content error, '?' at improper place. Offset ";
  // Puts a character in place of the question mark and appends the offset, so bracket('{', 5) ends
  // in "'{' at improper place. Offset 5".
  const auto bracket = [&](char which, int offset) {
    return std::string(improper).replace(improper.find('?'), 1, 1, which) + std::to_string(offset);
  };
  // Offsets start at 0 and count UTF-16 units: in the row with the emoji the colon is at 7,
  // because the emoji takes two. Number errors point just past the characters taken for the
  // number, which is 20 for the one with 20 digits. A repeated key is reported only after its
  // value, so offset 12 is the closing brace.
  const std::pair<const char*, std::string> cases[] = {
      {"", "Json Parser: content error. Null or empty content."},
      {" \t\xc2\xa0", "Json Parser: content error. Null or empty content."},
      {"\"\xff\"", "Json Parser: content error. Include invalid Unicode."},
      {"18446744073709551616", "Json Parser: content error. Invalid number. Offset 20"},
      {"1-2", "Json Parser: content error. Invalid number. Offset 3"},
      {"[1.2.3]", "Json Parser: content error. Unparseable content, invalid number. Offset 6"},
      {"[1e999]", "Json Parser: content error. Invalid number. Offset 6"},
      {"[-Infinity]", "Json Parser: content error. Invalid number. Offset 2"},
      {"[what]", "Json Parser: content error. Unparseable content. Offset 1"},
      {R"({"a":1,"a":2})", "Json Parser: reduplicated key: \"a\", offset 12"},
      {R"(["é😀",:])", "Json Parser: content error. ':' at error position. Offset 7"},
      {"[,1]", "Json Parser: content error. ',' at error position. Offset 1"},
      {"[1 2]", "Json Parser: content error. Require '\"' or ':' or ','. Offset 3"},
      {"[1 \"a\"]", "Json Parser: content error. Require ':' or ','. Offset 3"},
      {R"({"a" {})", bracket('{', 5)},
      {"{[", bracket('[', 1)},
      {"[}", bracket('}', 1)},
      {R"({"a":})", bracket('}', 5)},
      {"]", bracket(']', 0)},
      {"\"abc", "Json Parser: content error, json truncated in string value."},
      {"\"abc\\", "Json Parser: content error, json truncated after '\\'."},
      {"\"\\u00e9", "Json Parser: content error, json truncated after '\\u'."},
      {"\"\\u00g9\"", "Json Parser: content error, invalid hex number for '\\u'. Offset 5"},
  };
  for (const auto& [text, error] : cases) {
    try {
      Json::Parse(text);
      // Reached only when nothing was thrown, which the try block alone would let pass.
      ADD_FAILURE() << text;
    } catch (const InvalidJsonException& thrown) {
      EXPECT_EQ(thrown.what(), error) << text;
    }
  }
}

TEST(JsonParser, AnObjectIsAskedFor) {
  EXPECT_EQ(Json::ParseObject("{\"a\":1}").size(), 1u);
  // An object that is never closed is reported as Empty and a written null as Null, so the message
  // can tell the two apart.
  for (const auto& [text, type] :
       {std::pair("[1]", "Array"), {"{\"a\":1", "Empty"}, {"1", "Int64"}, {"null", "Null"}}) {
    try {
      Json::ParseObject(text);
      ADD_FAILURE() << text;
    } catch (const JsonTypeException& thrown) {
      EXPECT_EQ(thrown.what(),
                "Json Parser: want the Dictionary type, but the parsed type is " + std::string(type) + ".");
    }
  }
}

TEST(JsonParser, HostileNestingCostsOneError) {
  // 1 << 20 is 1,048,576 open brackets, which have to end in an exception and not in an overflow
  // of the stack.
  EXPECT_THROW(Json::Parse(std::string(1 << 20, '[')), InvalidJsonException);
  // The limit itself is still allowed, for reading as well as for writing.
  const std::string allowed = std::string(JsonParser::kMaxDepth, '[') + std::string(JsonParser::kMaxDepth, ']');
  EXPECT_EQ(Json::ToString(Json::Parse(allowed)), allowed);
}

TEST(JsonStringify, WritesCompactAscii) {
  const struct {
    Value value;
    const char* text;
  } cases[] = {
      {Map{{"k", List{1, 2}}}, R"({"k":[1,2]})"},
      {List{nullptr, true, false, u'A', std::int8_t{-5}, ~std::uint64_t{0}},
       "[null,true,false,65,-5,18446744073709551615]"},
      {"\"\\/\b\t\n\f\r\x1f\x7f é😀\xed\xa0\xbd", R"("\"\\/\b\t\n\f\r\u001f\u007f \u00e9\ud83d\ude00\ud83d")"},
      {List{1.5, 0.1f, 0.1, 1e300, -2.0}, "[1.5,0.1,0.1,1e+300,-2]"},
      {List{std::numeric_limits<double>::infinity(), -std::numeric_limits<float>::infinity(), std::nan("")},
       "[Infinity,-Infinity,NaN]"},
      {Value::OfBytes("a\xff"), "[97,255]"},
      {core::Time(std::chrono::milliseconds(1600000000999)), "\"2020-09-13 12:26:40\""},
  };
  for (const auto& [value, text] : cases) EXPECT_EQ(Json::ToString(value), text);
  // Keys have to be strings; the number 1 is refused and not turned into text.
  EXPECT_THROW(Json::ToString(Map{{1, 1}}), UnsupportedTypeException);
}

// Used by the comparison and as the seed of the damage test. The documents must stay standard
// JSON, since nlohmann::json::parse throws on the extras that only this parser takes.
std::vector<std::string> Documents() {
  return {R"({})", R"({"name":"Chat","pid":1,"uid":-7000120,"big":18446744073709551615,"f":[0.5,-2.25e-7,1e21]})",
          R"([[],{},[[{"a":[null,true,false]}]],"","a\\b\"c\/d\u0041\n"])",
          R"({"attrs":"{\"name\":\"x\"}","text":"好的，我马上来 😀","escaped":"\u597d\ud83d\ude00"})"};
}

TEST(Json, AgreesWithAnotherImplementation) {
  for (const std::string& text : Documents()) {
    const std::string ours = Json::ToString(Json::Parse(text));
    // The two texts may differ in spacing and escapes, so they are compared as values after the
    // other library has parsed both.
    EXPECT_EQ(nlohmann::json::parse(ours), nlohmann::json::parse(text)) << ours;
  }
}

TEST(JsonParser, LivesThroughDamagedInput) {
  // Damaged text may be refused with a JsonException, but any other exception leaves the lambda.
  support::Mutate(Documents(), [](std::string_view input) {
    try {
      std::string text = Json::ToString(Json::Parse(input));
      text = Json::ToString(Json::Parse(text));  // -0.0 is written as -0, which is whole
      // Only the text of the second round has to be stable: -0.0 is written as -0, that as 0, and
      // 0 stays as it is.
      ASSERT_EQ(Json::ToString(Json::Parse(text)), text);
    } catch (const JsonException&) {
    }
  });
}

}  // namespace
}  // namespace com::zemo::common
