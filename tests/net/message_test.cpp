/*
 * Checks Encode and Decode byte for byte against the google::protobuf library. A typed suite fills
 * one of our messages from a seed, copies it through T::Fields into the library's message and
 * expects the same bytes from both. ExpectContract compares the schemas themselves, and the
 * remaining tests use hand-written or mutated bytes for unknown fields, unusual encodings and
 * malformed input.
 */
#include "net/proto/message.h"

#include <contract.pb.h>

#include "net/proto/battle_messages.h"
#include "net/proto/common_messages.h"
#include "net/proto/equipment_messages.h"
#include "net/proto/fight_report_messages.h"
#include "net/proto/fight_start_messages.h"
#include "net/proto/guide_messages.h"
#include "net/proto/hero_messages.h"
#include "net/proto/idle_messages.h"
#include "net/proto/item_messages.h"
#include "net/proto/loadout_messages.h"
#include "net/proto/native/drop_auction_messages.h"
#include "net/proto/notice_messages.h"
#include "net/proto/scene_messages.h"
#include "net/proto/task_messages.h"
#include "net/proto/trial_messages.h"
#include "tests/support/mutate.h"
#include "tests/support/official.h"

namespace PBProto {
namespace {

template <class T>
class Official : public testing::Test {};

using Compared =
    testing::Types<IntMapMsg, PBPosition, Hero, Formation, MiniPlayer, FormationArtifact, Rune, AmuletGroup, BagItem,
                   AcquiredReward, AllMoney_S2C, AutoPutOnEquip_S2C, AddEntity_S2C, ChangeScene_C2S, CaptionMsg_S2C,
                   WebAPI_S2C, FightReport_S2C, FightStart_S2C, Fight_GS2FS, GuajiInfo_S2C, ExecuteGuide_C2S,
                   AllHero_S2C, HeroAltarInfo_S2C, UseSkill_C2S, FightStatisticsData_CS2C, HeartBeat_C2S>;
TYPED_TEST_SUITE(Official, Compared);

TYPED_TEST(Official, LibraryWritesTheSameBytesAndWeReadThem) {
  const std::unique_ptr<google::protobuf::Message> official(support::NewOfficial<TypeParam>());
  for (unsigned seed = 0; seed < 50; ++seed) {
    const auto message = support::Filled<TypeParam>(seed);
    official->Clear();
    support::Mirror mirror(*official);
    TypeParam::Fields(message, mirror);
    const std::string bytes = official->SerializeAsString();
    ASSERT_EQ(Encode(message), bytes) << seed;
    // Reading is judged by writing again, which is enough because the line above has shown that
    // Encode is right for this message.
    ASSERT_EQ(Encode(Decode<TypeParam>(bytes)), bytes) << seed;
  }
}

// T only chooses the file: each top-level message declared beside it is compared, by DebugString,
// with the one of the same name in the file of official::Frame, so one type per file will do.
template <class T>
void ExpectContract() {
  const std::unique_ptr<google::protobuf::Message> ours(support::NewOfficial<T>());
  const google::protobuf::FileDescriptor& file = *ours->GetDescriptor()->file();
  for (int i = 0; i < file.message_type_count(); ++i) {
    const auto& message = *file.message_type(i);
    const auto* const contract = official::Frame::descriptor()->file()->FindMessageTypeByName(message.name());
    ASSERT_TRUE(contract) << message.name();
    EXPECT_EQ(message.DebugString(), contract->DebugString());
  }
}

/// The other comparisons begin with our own lists of fields and would repeat a mistake in them.
TEST(Messages, HaveTheTagsAndTypesOfTheContract) {
  ExpectContract<FightReport_S2C>();
  ExpectContract<AddEntity_S2C>();
  ExpectContract<HeartBeat_C2S>();
  ExpectContract<PBMsgC2SDropAuctionLogResponse>();
}

TEST(Messages, FieldsThatAreNotKnownSurvive) {
  // Tag 11 of a player card, which this version skips, between two known ones and inside a nested message.
  const std::string card("\x12\x02me\x5a\x01z\x78\x05", 9);
  // 0x0a opens field 1 and 0x09 is the length of the card: 4 bytes of name, 3 of tag 11 and 2 of
  // tag 15.
  const std::string bytes = std::string("\x0a\x09", 2) + card;
  const auto record = Decode<SiteRankRecord>(bytes);
  ASSERT_TRUE(record.mini_player);
  EXPECT_EQ(record.mini_player->name, "me");
  EXPECT_THAT(Encode(record), testing::HasSubstr("\x5a\x01z"));
}

TEST(Messages, ReadAsTheWireFormatAsks) {
  EXPECT_EQ(Encode(HeartBeat_C2S()), std::string("\x08\0", 2));  // required
  EXPECT_EQ(Encode(EmptyMsg()), "");
  EXPECT_EQ(Decode<IntListMsg>("\x0a\x03\x01\x02\x03\x08\x04").values, (std::vector{1, 2, 3, 4}));  // a packed run
  EXPECT_EQ(Decode<IntMsg>("\x08\x01\x08\x02").value, 2);                                           // the last wins
  // 88 80 00 is the tag 0x08 padded to three bytes, and 81 00 is the number 1 padded to two.
  EXPECT_EQ(Decode<IntMsg>(std::string_view("\x88\x80\0\x81\0", 5)).value, 1);  // more bytes than it takes
  // The wrong wire type is no error: field 2 is kept and written back like an unknown one.
  EXPECT_EQ(Encode(Decode<FightReport_S2C>("\x10\x05")), "\x10\x05");           // a number in place of the frames
  // Field 4 comes twice, first with x = 1.0 and then with y = 1.0. The two are merged, so the sum
  // is 2; replacing would lose x.
  const auto merged = Decode<UseSkill_C2S>(std::string_view("\x22\x05\x0d\0\0\x80\x3f\x22\x05\x15\0\0\x80\x3f", 14));
  ASSERT_TRUE(merged.target_pos);
  EXPECT_EQ(merged.target_pos->x + merged.target_pos->y, 2);
  EXPECT_EQ(Decode<FightAction>("\x08\x64").action_type, EFightActionType::FIGHT_ACTION_WALK);
  const std::string group = "\x53\x08\x07\x5b\x5c\x54";  // that nobody declares, with another one inside
  EXPECT_EQ(Encode(Decode<IntMsg>(group + "\x08\x02")), "\x08\x02" + group);
  // In turn: action type 50, a tag without a value, a length of 127 with nothing behind it, field
  // number 0, a group that is not closed, and a varint of eleven bytes where ten are the limit.
  for (const std::string_view bad :
       {std::string_view("\x08\x32"), std::string_view("\x08"), std::string_view("\x0a\x7f"),
        std::string_view("\0\0", 2), std::string_view("\x0b"),
        std::string_view("\x08\xff\xff\xff\xff\xff\xff\xff\xff\xff\xff\x01")}) {
    EXPECT_THROW(Decode<FightAction>(bad), MalformedMessage);
  }
}

template <class T>
std::vector<std::string> Samples() {
  std::vector<std::string> samples;
  for (unsigned seed = 0; seed < 20; ++seed) samples.push_back(Encode(support::Filled<T>(seed)));
  return samples;
}

TEST(Messages, NoDamageToTheBytesReachesFurtherThanAnException) {
  // Only MalformedMessage is caught, so another exception fails the test. Encode follows because a
  // message that could be read must also be writable.
  support::Mutate(Samples<FightReport_S2C>(), [](std::string_view bytes) {
    try {
      Encode(Decode<FightReport_S2C>(bytes));
    } catch (const MalformedMessage&) {
    }
  });
  support::Mutate(Samples<Fight_GS2FS>(), [](std::string_view bytes) {
    try {
      Encode(Decode<Fight_GS2FS>(bytes));
    } catch (const MalformedMessage&) {
    }
  });
}

}  // namespace
}  // namespace PBProto
