/*
 * Builds one report of nested frames, actions and actor states, and times how our code and the
 * official protobuf encode and decode it. All start from the same content: the official message is
 * filled by parsing bytes that our Encode wrote, and the decoders read such bytes too. Building
 * the report stays outside the measured loops.
 */
#include <benchmark/benchmark.h>
#include <contract.pb.h>
#include <google/protobuf/arena.h>

#include "net/proto/fight_report_messages.h"

/// A fight report of 300 frames. The official library is used as its documentation recommends for speed: with messages,
/// texts and memory that are used again. We make each message anew, because whoever gets it keeps it.
namespace {

using PBProto::FightReport_S2C;

FightReport_S2C Report() {
  FightReport_S2C report;
  // With 8 actions and 12 actor states in each frame, the report has 2,400 actions and 3,600
  // states.
  for (int f = 0; f < 300; ++f) {
    PBProto::Frame& frame = report.frame.emplace_back();
    frame.tick = f;
    for (int a = 0; a < 8; ++a) {
      PBProto::FightAction& action = frame.action.emplace_back();
      action.action_type = PBProto::EFightActionType::FIGHT_ACTION_HURT;
      action.target_id = a + 1;
      action.attacker_id = 12 - a;
      action.int_param = {1, 250'000 + f, 0, -a, 3};
      action.delay_time = 40 * a;
    }
    for (int a = 0; a < 12; ++a) {
      PBProto::ActorState& state = frame.actorState.emplace_back();
      state.actor_id = a + 1;
      state.posx = 1000 * a;
      state.posy = -500 * a;
      state.energy = f;
    }
  }
  return report;
}

void OurEncode(benchmark::State& state) {
  const FightReport_S2C report = Report();
  for (auto _ : state) benchmark::DoNotOptimize(Encode(report));
}
BENCHMARK(OurEncode)->Name("fight_report_encode/ours");

void OfficialEncode(benchmark::State& state) {
  official::FightReport_S2C report;
  report.ParseFromString(Encode(Report()));
  // Declared outside the loop, so that its capacity is used again after the first round.
  std::string bytes;
  for (auto _ : state) benchmark::DoNotOptimize(report.SerializeToString(&bytes));
}
BENCHMARK(OfficialEncode)->Name("fight_report_encode/protobuf");

void OurDecode(benchmark::State& state) {
  const std::string bytes = Encode(Report());
  for (auto _ : state) benchmark::DoNotOptimize(PBProto::Decode<FightReport_S2C>(bytes));
}
BENCHMARK(OurDecode)->Name("fight_report_decode/ours");

void OfficialDecodeAgain(benchmark::State& state) {
  const std::string bytes = Encode(Report());
  // Parsing clears the message but keeps memory its parts have allocated, so later rounds need few
  // new allocations.
  official::FightReport_S2C report;
  for (auto _ : state) benchmark::DoNotOptimize(report.ParseFromString(bytes));
}
BENCHMARK(OfficialDecodeAgain)->Name("fight_report_decode/protobuf_same_message");

void OfficialDecodeInArena(benchmark::State& state) {
  const std::string bytes = Encode(Report());
  // An arena does not free a block it was given, so these 4 MiB must outlive the arenas below;
  // each round's arena starts again at the beginning of the block. The arena owns the message made
  // in it, which is why nothing deletes the report.
  std::vector<char> block(4 << 20);
  google::protobuf::ArenaOptions options;
  options.initial_block = block.data();
  options.initial_block_size = block.size();
  for (auto _ : state) {
    google::protobuf::Arena arena(options);
    auto* const report = google::protobuf::Arena::CreateMessage<official::FightReport_S2C>(&arena);
    benchmark::DoNotOptimize(report->ParseFromString(bytes));
  }
}
BENCHMARK(OfficialDecodeInArena)->Name("fight_report_decode/protobuf_arena");

}  // namespace
