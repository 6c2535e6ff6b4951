/*
 * Tests the frames in which quests and answers travel, the conversion of their fields, and the
 * receiver that rebuilds them from a stream. A frame starts with 12 bytes: magic, version,
 * encoding, message type, one byte that depends on the type, and the payload length. Then come a
 * sequence number, unless the quest is one-way, the method name of a quest, and the msgpack
 * payload. Raw writes such frames and StandardReceiver reads them, so the receiver tests feed one
 * with the output of the other.
 */
#include <gtest/gtest.h>

#include "rpc/client_engine.h"
#include "rpc/error_code.h"
#include "rpc/receiver.h"

namespace com::zemo {
namespace {

using core::Value;
using proto::Answer;
using proto::Quest;

// Lowest byte first, so 256 gives 00 01 00 00. The payload length in the head has the same form,
// which is why the tests of bad frames use this too.
std::string SeqNumBytes(std::uint32_t number) {
  std::string bytes;
  for (int i = 0; i < 4; ++i) bytes.push_back(static_cast<char>(number >> 8 * i));
  return bytes;
}

TEST(Quest, WritesItsFrameAndKeepsItsNumber) {
  Quest quest("bye");
  EXPECT_EQ(quest.SeqNum(), 0u);
  // The number is 0 until the frame is built, so the expected bytes below can be put together only
  // after this call. A second call has to keep the number.
  const std::string frame = quest.Raw();
  EXPECT_EQ(frame, std::string("ZEMO\x01\x80\x01\x03\x01\0\0\0", 12) + SeqNumBytes(quest.SeqNum()) + "bye\x80");
  EXPECT_EQ(quest.Raw(), frame);

  Quest oneWay("bye", true);
  // A one-way quest has type 0 and no sequence number, so its name follows the head directly.
  EXPECT_EQ(oneWay.Raw(), std::string("ZEMO\x01\x80\x00\x03\x01\0\0\0", 12) + "bye\x80");
  Quest next("好");
  // Byte 7 holds the length of the name in bytes, and this one character takes three in UTF-8. A
  // single byte ends at 255, hence the refusal of 256 below.
  EXPECT_EQ(next.Raw()[7], 3);
  // The one-way quest in between uses up a number as well, although its frame does not carry it.
  EXPECT_EQ(next.SeqNum(), quest.SeqNum() + 2);

  EXPECT_THROW(Quest(std::string(256, 'x')).Raw(), std::length_error);
}

TEST(Answer, CarriesTheErrorOfAQuest) {
  Answer answer(7);
  EXPECT_EQ(answer.ErrorCode(), 0);
  EXPECT_EQ(answer.Ex(), "");
  answer.FillErrorInfo(ErrorCode::ZEMO_EC_CORE_UNKNOWN_ERROR, "why");
  // Type 2 marks an answer, and the byte after it, the name length in a quest, is 1 here because
  // an error was filled in.
  EXPECT_EQ(answer.Raw().substr(0, 8), "ZEMO\x01\x80\x02\x01");
  EXPECT_EQ(answer.ErrorCode(), 20001);
  EXPECT_EQ(answer.Ex(), "why");
  EXPECT_THROW(answer.FillErrorCode(1), std::invalid_argument);
}

TEST(Answer, AnErrorNeverPassesForASuccess) {
  // Without the error flag a field named code is plain data and the result is 0; with the flag the
  // result is taken from it.
  EXPECT_EQ(Answer(1, false, {{"code", 5}}).ResultCode(), 0);
  EXPECT_EQ(Answer(1, true, {{"code", 5}}).ResultCode(), 5);
  // None of these can serve as an error code: 0 would read as success, two are no numbers, and 1
  // << 40 does not fit an int. They fall back to 20009, as does a missing code.
  for (const Value& code : {Value(0), Value("?"), Value(core::List{}), Value(std::int64_t{1} << 40)}) {
    EXPECT_EQ(Answer(1, true, {{"code", code}}).ResultCode(), 20009);
  }
  EXPECT_EQ(Answer(1, true, {}).ResultCode(), 20009);
}

TEST(Message, ConvertsWhatItReads) {
  const Answer answer(1, false,
                      {{"small", std::uint16_t{20003}},
                       {"big", std::int64_t{1} << 40},
                       {"half", 2.5},
                       {"more", 3.5f},
                       {"text", " -12 "},
                       {"yes", "true"},
                       {"nil", nullptr},
                       {"bytes", Value::OfBytes("x")},
                       {"flag", true}});
  EXPECT_EQ(answer.Get<int>("small", 0), 20003);
  EXPECT_EQ(answer.Get<int>("absent", 4), 4);
  // Halves are rounded to the even neighbour, so 2.5 gives 2 and 3.5 gives 4.
  EXPECT_EQ(answer.Want<std::int64_t>("half"), 2);
  EXPECT_EQ(answer.Want<std::uint8_t>("more"), 4);
  EXPECT_EQ(answer.Want<int>("text"), -12);
  EXPECT_EQ(answer.Want<int>("flag"), 1);
  EXPECT_THROW(answer.Want<core::Map>("flag"), core::BadValue);
  EXPECT_TRUE(answer.Want<bool>("yes"));
  EXPECT_TRUE(answer.Want<bool>("half"));
  EXPECT_EQ(answer.Want<double>("half"), 2.5);
  EXPECT_EQ(answer.Want<std::string>("flag"), "True");
  EXPECT_EQ(answer.Want<std::string>("small"), "20003");
  EXPECT_EQ(answer.Want<std::optional<std::string>>("nil"), std::nullopt);
  EXPECT_TRUE(answer.Get("absent").isNil());

  // Want throws for an absent key, where Get gives nil or the default. A value that is present but
  // does not fit makes Get throw too, as 1 << 40 does for an int.
  EXPECT_THROW(answer.Want("absent"), std::out_of_range);
  EXPECT_THROW(answer.Get<int>("big", 0), std::overflow_error);
  EXPECT_THROW(answer.Want<std::uint8_t>("text"), std::exception);
  EXPECT_THROW(answer.Want<int>("yes"), std::invalid_argument);
  EXPECT_THROW(answer.Want<int>("nil"), core::BadValue);
  EXPECT_THROW(answer.Want<bool>("nil"), core::BadValue);
  EXPECT_THROW(answer.Want<std::string>("bytes"), core::BadValue);
}

/// Feeds the bytes one by one, as a slow network would.
void Feed(StandardReceiver& receiver, std::string_view bytes, std::optional<Quest>& quest,
          std::optional<Answer>& answer) {
  for (const char byte : bytes) {
    // The caller writes at offset and moves it on before Done looks at what has arrived, so Done
    // is called with incomplete parts most of the time.
    receiver.buffer[receiver.offset++] = byte;
    receiver.Done(quest, answer);
  }
}

TEST(StandardReceiver, PutsMessagesTogetherFromSingleBytes) {
  StandardReceiver receiver;
  std::optional<Quest> quest;
  std::optional<Answer> answer;

  Quest sent("long", false);
  // 300 characters make the payload length need its second byte and leave a large buffer behind
  // for the next message.
  sent.Param("text", std::string(300, 'x'));
  Feed(receiver, sent.Raw(), quest, answer);
  ASSERT_TRUE(quest);
  EXPECT_EQ(quest->SeqNum(), sent.SeqNum());
  EXPECT_EQ(quest->payload, sent.payload);
  EXPECT_TRUE(quest->IsTwoWay());
  // After a whole message the receiver waits for the 12 bytes of a head again.
  EXPECT_EQ(receiver.requireLength, 12u);

  Quest shorter("s", true);  // its body lies in the larger buffer of the one before
  Feed(receiver, shorter.Raw(), quest, answer);
  ASSERT_TRUE(quest);
  EXPECT_EQ(quest->Method(), "s");
  EXPECT_TRUE(quest->IsOneWay());
  EXPECT_EQ(quest->SeqNum(), 0u);

  Answer reply(99);
  reply.Param("n", 1);
  Feed(receiver, reply.Raw(), quest, answer);
  ASSERT_TRUE(answer);
  // The quest of the previous message has to be cleared, or a caller would handle it twice.
  EXPECT_FALSE(quest);
  EXPECT_EQ(answer->SeqNum(), 99u);
  EXPECT_EQ(answer->Want<int>("n"), 1);
}

TEST(StandardReceiver, RefusesBadFrames) {
  // Its head takes bytes 0 to 11, the sequence number 12 to 15, the name "q" byte 16, and the
  // payload follows.
  const std::string good = Quest("q").Raw();
  // Overwrites bytes in a copy of the frame and keeps its length.
  const auto with = [&](std::size_t at, std::string_view bytes) {
    return std::string(good).replace(at, bytes.size(), bytes);
  };
  const auto result = [](const std::string& frame) -> std::string {
    StandardReceiver receiver;
    std::optional<Quest> quest;
    std::optional<Answer> answer;
    try {
      // Only the head is fed, so a bad one has to be refused before any of the body has come. An
      // empty result means that it was accepted.
      Feed(receiver, frame.substr(0, 12), quest, answer);
      return "";
    } catch (const ReceiverErrorMessageException& error) {
      return error.what();
    }
  };
  const std::string size = "Received invalid package, package payload length: ";
  const std::int32_t most = ClientEngine::maxPayloadSize();
  EXPECT_EQ(result(with(4, "\x02")), "");  // any version
  EXPECT_EQ(result(with(0, "OMEZ")), "Package is not ZEMO package, magic code mismatched.");
  EXPECT_EQ(result(with(5, "\x81")), "Package is not encoded by msgpack.");
  EXPECT_EQ(result(with(6, "\x03")), "Received invalid package, mtype is 3");
  EXPECT_EQ(result(with(8, SeqNumBytes(0))), size + "0");
  // The length is read as a signed number, so four bytes of ff are -1. In the next checks the
  // limit itself passes and one more is refused.
  EXPECT_EQ(result(with(8, SeqNumBytes(0xffffffff))), size + "-1");
  EXPECT_EQ(result(with(8, SeqNumBytes(most))), "");
  EXPECT_EQ(result(with(8, SeqNumBytes(most + 1))), size + std::to_string(most + 1));

  StandardReceiver receiver;
  std::optional<Quest> quest;
  std::optional<Answer> answer;
  // Byte 16 is the name, and ff cannot occur in UTF-8. The head is fine here, so the error comes
  // from the body and has another type.
  EXPECT_THROW(Feed(receiver, with(16, "\xff"), quest, answer), std::invalid_argument);
}

}  // namespace
}  // namespace com::zemo
