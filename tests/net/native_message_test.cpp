/*
 * Checks the codec in which messages write and read themselves through Serialize and DeSerialize.
 * Underneath is ProtoDLL, whose write buffer and read position are shared between calls, so
 * serialize_start or de_serialize_start has to come before the functions for single fields. A
 * typed suite has the google::protobuf library read our bytes, hand-written bytes settle zeros,
 * lengths, field order and refusals, and NewProto is tried as the way to a message known only by
 * its name.
 */
#include "net/proto/native/client_data_messages.h"
#include "net/proto/native/drop_auction_messages.h"
#include "net/proto/native/task_module_messages.h"
#include "tests/support/mutate.h"
#include "tests/support/official.h"
#include "tests/support/world.h"

namespace PBProto {
namespace {

using namespace std::string_view_literals;

template <class T>
T Read(std::string_view bytes) {
  T message;
  message.DeSerialize(bytes);
  return message;
}

template <class T>
class NativeOfficial : public testing::Test {};

using ComparedNatively =
    testing::Types<PBClientData, PBMsgC2SClientDataRequest, FunctionSwitchs, PacketHead,
                   PBMsgC2SDropAuctionListResponse, PBMsgC2SDropAuctionLogResponse, PBMsgS2CTaskNotify, PBTaskMonster,
                   PBMsgC2SAcDataResponse, PBMsgC2SRefreshTaskRequest, PBMsgC2SRefreshBountyTaskRequest>;
TYPED_TEST_SUITE(NativeOfficial, ComparedNatively);

TYPED_TEST(NativeOfficial, LibraryAndWeReadTheBytes) {
  const std::unique_ptr<google::protobuf::Message> official(support::NewOfficial<TypeParam>());
  for (unsigned seed = 0; seed < 50; ++seed) {
    const std::string bytes = support::Filled<TypeParam>(seed).Serialize();
    // ParseFromString clears the message first and fails if a required field is missing, so each
    // seed also checks that Serialize leaves none out.
    ASSERT_TRUE(official->ParseFromString(bytes)) << seed;
    ASSERT_EQ(official->SerializeAsString(), bytes) << seed;
    ASSERT_EQ(Read<TypeParam>(bytes).Serialize(), bytes) << seed;
  }
}

TEST(NativeMessages, WriteNumbersThatAreZeroAndNoEmptyText) {
  // Fields 1, 2, 4 and 5 are there as zeros; 3 is the text errorInfo, which is left out when
  // empty.
  EXPECT_EQ(PacketHead().Serialize(), "\x08\0\x10\0\x20\0\x28\0"sv);
  EXPECT_EQ(FunctionSwitchs().Serialize(), "");
  EXPECT_EQ(PBMsgC2SAcDataRequest().Serialize(), "");
  EXPECT_EQ(PBTaskMonster().Serialize(), "\x08\0\x10\0\x1d\0\0\0\0\x25\0\0\0\0\x2d\0\0\0\0\x35\0\0\0\0"sv);

  PBClientData data;
  data.use_skill_talent_data_no = -1;
  // The failed attempt must leave nothing in the shared buffer, or its remains would show in the
  // bytes expected below.
  EXPECT_THROW(data.Serialize(), std::invalid_argument);  // its three sets are missing
  data.skill_talent_data1.emplace();
  data.skill_talent_data2.emplace();
  data.skill_talent_data3.emplace().lst.resize(1);
  // Two empty sets, then field 4 with one entry of four bytes, which makes 6 with the entry's tag
  // and length. The -1 is widened to 64 bits and takes ten bytes.
  EXPECT_EQ(data.Serialize(), "\x12\0\x1a\0\x22\x06\x0a\x04\x08\0\x10\0\x28\xff\xff\xff\xff\xff\xff\xff\xff\xff\x01"sv);
}

TEST(NativeMessages, CountWhatANestedMessageTakes) {
  PBGuideData guide;
  guide.guide_id = 300;
  ProtoDLL::serialize_start();
  for (const std::int32_t position : {1, 10}) {
    // The content takes 3 + 2 + 2 = 7 bytes, as 300 needs two. The result, 8, adds the length byte
    // but not the tag, and offset is where that length byte stands: 1, then 9 + 1 = 10.
    EXPECT_EQ(guide.SerializeFields(2), 8);
    EXPECT_EQ(guide.bytelen, 7);
    EXPECT_EQ(guide.offset, position);
  }
  EXPECT_EQ(ProtoDLL::getbytes(), "\x12\x07\x08\xac\x02\x10\0\x18\0\x12\x07\x08\xac\x02\x10\0\x18\0"sv);
}

TEST(NativeMessages, ReadFieldsInAnyOrderAndSkipOthers) {
  // A text under tag 9, which no task has, between the two counters; the id comes last.
  const auto task = Read<PBTask>("\x18\x07\x12\x02\x08\x05\x4a\x01z\x12\x02\x08\x06\x08\x09"sv);
  EXPECT_EQ(task.task_id, 9);
  EXPECT_EQ(task.task_status, static_cast<ETaskStatus>(7));  // no constant has this number
  ASSERT_EQ(task.progress.size(), 2u);
  EXPECT_EQ(task.progress[0].cur_progress, 5);
  EXPECT_EQ(task.progress[1].cur_progress, 6);

  EXPECT_EQ(Read<PBBountyTask>("\x10\x01\x12\x03\x02\xac\x02\x12\0\x10\x04"sv).task_id_list,
            (std::vector{1, 2, 300, 4}));
  EXPECT_FALSE(Read<PBMsgC2SClientDataRequest>("\x08\x01"sv).guide_data);
}

TEST(NativeMessages, ReadingTwiceDoublesListsOnly) {
  const std::string_view bytes = "\x08\x03\x10\x01\x10\x02"sv;
  auto bounty = Read<PBBountyTask>(bytes);
  bounty.DeSerialize(bytes);
  EXPECT_EQ(bounty.refresh_count, 3);
  EXPECT_EQ(bounty.task_id_list, (std::vector{1, 2, 1, 2}));
  // A read sets plain fields back to zero even when no bytes come, while lists are only added to,
  // so reading a list afresh needs a new message.
  bounty.DeSerialize("");
  EXPECT_EQ(bounty.refresh_count, 0);
}

TEST(NativeMessages, RefuseBytesThatAreNoSuchMessage) {
  // A field of the wrong kind, such as 10 01 for the nested progress, is an error here, whereas
  // Decode can keep one as unknown. The last sample claims a length of 4294967295.
  for (const std::string_view bad : {"\x08"sv, "\x12\x05\x08"sv, "\x12\x02\x08\x80"sv, "\x10\x01"sv, "\x0d\0\0\0\0"sv,
                                     "\0\0"sv, "\x0b"sv, "\x12\xff\xff\xff\xff\x0f"sv}) {
    EXPECT_THROW(Read<PBTask>(bad), MalformedMessage) << testing::PrintToString(bad);
  }
  EXPECT_EQ(Read<PBTask>("\x08\x05"sv).task_id, 5);  // what was left open does not matter to the next
}

TEST(NativeMessages, QuestionsToTheCodecConsumeNothing) {
  ProtoDLL::serialize_start();
  EXPECT_EQ(ProtoDLL::serialize_bool(1, true), 2);
  EXPECT_EQ(ProtoDLL::serialize_string(2, "ab"), 4);
  const std::string bytes = ProtoDLL::getbytes();
  ProtoDLL::de_serialize_start(bytes);
  for (int i = 0; i < 2; ++i) {
    // The position stays before field 1, yet field 2 is found and measured: these calls look
    // ahead.
    EXPECT_FALSE(ProtoDLL::get_de_serialize_option_flag(3));
    EXPECT_TRUE(ProtoDLL::get_de_serialize_option_flag(2));
    EXPECT_EQ(ProtoDLL::de_serialize_string_len(), 2);
    EXPECT_EQ(ProtoDLL::get_de_offset(), 0);
  }
  EXPECT_TRUE(ProtoDLL::de_serialize_bool(1));
  EXPECT_FALSE(ProtoDLL::de_serialize_bool(1));  // it has been read
  EXPECT_EQ(ProtoDLL::get_de_offset(), 2);
  EXPECT_EQ(ProtoDLL::get_de_left_len(), 4);
  EXPECT_EQ(ProtoDLL::de_serialize_string(2), "ab");
  EXPECT_EQ(ProtoDLL::get_de_left_len(), 0);
}

TEST(NativeMessages, LogATextFieldThatHoldsNoTextAndReadOn) {
  support::LogCapture log;
  // Field 3 comes as a number. Its value 5 has to be passed over, or the sid behind it would be
  // misread.
  const auto head = Read<PacketHead>("\x18\x05\x20\x07"sv);
  EXPECT_TRUE(log.Has("de_serialize_string = -1"));
  EXPECT_EQ(head.errorInfo, "");
  EXPECT_EQ(head.sid, 7);
}

TEST(NativeMessages, AreFoundByNameAndReadByName) {
  for (const std::string_view name : {"PBTask"sv, "PBProto.Hero"sv, "PBProto."sv, ""sv}) {
    EXPECT_EQ(NewProto(name), nullptr) << name;
  }
  const std::unique_ptr<Proto> log = NewProto("PBProto.PBMsgC2SDropAuctionLogResponse");
  ASSERT_TRUE(log);
  // The entry is 14 bytes long: 11 for the time, whose ten-byte varint is 2 to the power of 63,
  // and 3 for the name. The time must stay unsigned to come out right.
  log->DeSerialize("\x08\x02\x12\x0e\x18\x80\x80\x80\x80\x80\x80\x80\x80\x80\x01\x32\x01x"sv);
  const core::Value value = log->ToValue();
  EXPECT_EQ(*value.map().Find("type"), core::Value(2));
  const core::Map& entry = value.map().Find("log_data")->list().at(0).map();
  EXPECT_EQ(*entry.Find("time"), core::Value(std::uint64_t{1} << 63));
  EXPECT_EQ(*entry.Find("name"), core::Value("x"));
}

template <class T>
void AddSamples(std::vector<std::string>& samples) {
  for (unsigned seed = 0; seed < 20; ++seed) samples.push_back(support::Filled<T>(seed).Serialize());
}

TEST(NativeMessages, NoDamageToTheBytesReachesFurtherThanAnException) {
  std::vector<std::string> samples;
  AddSamples<PBMsgS2CTaskNotify>(samples);
  AddSamples<PBClientData>(samples);
  AddSamples<PBMsgC2SDropAuctionLogResponse>(samples);
  const support::LogCapture quiet;
  // The message is taken by value, so each run starts from a new one. Every sample goes to all
  // three classes, which therefore also meet bytes meant for another.
  const auto read = [](auto message, std::string_view bytes) {
    try {
      message.DeSerialize(bytes);
      message.Serialize();
    } catch (const MalformedMessage&) {
    } catch (const std::invalid_argument&) {  // a nested message got lost
    }
  };
  support::Mutate(samples, [&](std::string_view bytes) {
    read(PBMsgS2CTaskNotify(), bytes);
    read(PBClientData(), bytes);
    read(PBMsgC2SDropAuctionLogResponse(), bytes);
  });
}

}  // namespace
}  // namespace PBProto
