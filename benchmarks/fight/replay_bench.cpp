/*
 * Finds the slowest frame while the client replays an invented fight. MakeTeam sets up the two
 * sides and MakeReport writes down beforehand what happens in the whole minute. Fight sends both
 * to the started client as messages, with the same id and arena, and waits for the fighters. Ours
 * then runs the frames through Phone::WorstOf and reports its result as the time, so that setting
 * up the fight does not count.
 */
#include "benchmarks/phone.h"
#include "benchmarks/started_client.h"
#include "common/events/client_event_manager.h"
#include "common/state/game_state_manager.h"
#include "entity/entity_base.h"
#include "entity/entity_manager.h"
#include "net/net_manager.h"
#include "net/proto/enumerations.h"
#include "net/proto/fight_report_messages.h"
#include "net/proto/fight_start_messages.h"
#include "net/proto/message_ids.h"

/// The whole client replays a fight of ten against ten at 60 frames a second, and draws nothing: its worst frame,
/// beside the time that a phone has for one.
namespace {

using namespace PBProto;
using enum EFightActionType;

constexpr int kSeconds = 60, kTeam = 10, kArena = 2;

/// A fighter, and how it fights.
struct Kind {
  int hero, type, normal, action, active, strike;  // ConfHero, ECreatureType, ConfSkill and ConfAction
};
constexpr Kind kHeroes[] = {{1001, 0, 100101, 1, 100102, 1},
                            {1002, 0, 100201, 3, 100202, 4},
                            {1003, 0, 100301, 5, 100302, 5},
                            {1004, 0, 100401, 7, 100402, 9},
                            {1005, 0, 100501, 10, 100502, 11}};
constexpr Kind kMonsters[] = {{2001, 2, 200101, 21, 200101, 21},
                              {2002, 2, 200201, 22, 200201, 22},
                              {2003, 2, 200301, 23, 200301, 23},
                              {2004, 2, 200401, 24, 200401, 24},
                              {2005, 2, 200501, 25, 200501, 25}};
// Ids 1 to 10 are heroes and 11 to 20 monsters, and each kind occurs twice in a team. The
// remainder starts at 1: id 1 is hero 1002, and id 5 is hero 1001.
const Kind& KindOf(int id) {
  return id <= kTeam ? kHeroes[id % 5] : kMonsters[id % 5];
}

// Sets ten fighters in two rows of five, with the teams facing each other across x = 0. Id 7 is in
// the second row at (-3500, -1500), and id 17 opposite at (3500, -1500). A first of 1 marks the
// left team.
Team MakeTeam(int first) {
  Team team;
  for (int id = first; id < first + kTeam; ++id) {
    Actor& actor = team.actor.emplace_back();
    actor.actor_id = actor.hero_id = id;
    actor.hero_tid = KindOf(id).hero;
    actor.monster_type = KindOf(id).type;
    actor.now_stage = actor.now_level = 1;
    const int row = (id - first) / 5, place = (id - first) % 5;
    actor.posx = (first == 1 ? -1 : 1) * (2000 + row * 1500);
    actor.posz = place * 1500 - 3000;
    actor.rotation = first == 1 ? 0 : 180;
    actor.capability = {{{}, 10, 1'000'000'000}, {{}, 1000, 1'000'000'000}, {{}, 70, 4000}};
  }
  return team;
}

FightReport_S2C MakeReport() {
  FightReport_S2C report;
  report.id = "ten against ten";
  report.sceneId = kArena;
  report.defender_player_id = -1;
  report.skip_hero_show = true;
  report.frame.resize(kSeconds * 5);
  // Files an action under its frame of a fifth of a second, with the rest as a delay in
  // milliseconds: 1.25 seconds go into frame 6 with a delay of 50. What lies past the end would go
  // into the last frame. The frames must exist by then, as the size less one is the limit.
  const auto add = [&](double time, EFightActionType type, int target, int attacker,
                       PBProto::Parameters<std::int32_t> numbers) {
    const auto frame = std::min(static_cast<std::size_t>(time * 5), report.frame.size() - 1);
    const int delay = static_cast<int>((time - static_cast<double>(frame) / 5) * 1000);
    report.frame[frame].action.push_back({{}, type, target, attacker, std::move(numbers), {}, delay, 0});
  };
  for (int frame = 0; frame < kSeconds * 5; ++frame) report.frame[static_cast<std::size_t>(frame)].tick = frame;
  int buff = 0, bullet = 0;
  for (int id = 1; id <= 2 * kTeam; ++id) {
    const Kind& kind = KindOf(id);
    int cast = 0;
    // The fighters begin 0.07 seconds apart, so their blows do not fall together. Stopping 2
    // seconds before the end leaves room for what follows a blow, up to 1.1 seconds later.
    for (double time = 0.5 + id * 0.07; time < kSeconds - 2; time += 1.5, ++cast) {
      // Moves on to the next opponent with each blow: id 1 strikes 12 first, then 13, and comes
      // round after ten.
      const int enemy = (id <= kTeam ? kTeam + 1 : 1) + (id + cast) % kTeam;
      const bool isActive = cast % 8 == 7;
      const int skill = isActive ? kind.active : kind.normal, action = isActive ? kind.strike : kind.action;
      add(time, FIGHT_ACTION_USE_SKILL_NEW, enemy, id, {skill, 0, skill});
      // Hero 1002 and hero 1005 send a bullet with their normal blow, and monster 2004 with both
      // of its blows, since its two actions are the same.
      if (action == 3 || action == 10 || action == 24)
        add(time + 0.1, FIGHT_ACTION_ADD_BULLET, enemy, id, {action, ++bullet});
      // An active skill hurts three times, 0.3, 0.5 and 0.7 seconds after it begins, and a normal
      // one once.
      for (int hit = 0; hit < (isActive ? 3 : 1); ++hit) {
        add(time + 0.3 + hit * 0.2, FIGHT_ACTION_HURT, enemy, id, {120 + hit, 999'000 - cast, action, hit % 3, 0});
      }
      // The list is evaluated from left to right, so the second number already sees the raised
      // buff: the first one is {1, 2, 4000, 1}.
      if (cast % 5 == 4) add(time + 0.4, FIGHT_ACTION_INSERT_BUFF, enemy, id, {++buff, 1 + buff % 4, 4000, 1});
      // The walk falls between two blows, which are 1.5 seconds apart. The goal moves 20 further
      // in x for each blow so far: at cast 5, id 1 is sent to (-1900, -2700).
      if (cast % 6 == 5)
        add(time + 1.1, FIGHT_ACTION_WALK, id, id, {cast, (id <= kTeam ? -2000 : 2000) + cast * 20, id * 300 - 3000});
    }
  }
  return report;
}

/// The client, at the beginning of that fight.
class Fight : StartedClient {
 public:
  Fight() {
    using namespace Game::Common;
    GameStateManager::GetInstance().TranslateTo(GameStateName::STATE_MAIN);
    auto& net = Net::NetManager::GetInstance();
    FightStart_S2C start;
    start.id = "ten against ten";
    start.attacker_team = MakeTeam(1);
    start.defender_team = MakeTeam(kTeam + 1);
    start.sceneId = kArena;
    start.defender_player_id = -1;
    net.Send(ID_DISTRIBUTE_FIGHT_START, start);
    net.Send(ID_FIGHT_RESEND_REPORT, MakeReport());
    Await("the fighters do not come", [] {
      const auto fighters = Game::Logic::Entity::EntityManager::GetInstance().entityList();
      // The count is checked first, since all_of also holds for a list that is still empty.
      return fighters.size() == 2 * kTeam &&
             std::ranges::all_of(fighters, [](auto* each) { return each->IsPrepared(); });
    });
    ClientEventManager::GetInstance().PushEvent(GEFightStarted);  // without the opening
  }
};

void Ours(benchmark::State& state) {
  for (auto _ : state) {
    const Fight fight;
    // 3600 frames, which at 60 a second cover the whole report.
    state.SetIterationTime(Phone::WorstOf(kSeconds * 60, [] { engine::Loop::Frame(StartedClient::kFrame); }));
  }
}
BENCHMARK(Ours)->Name("worst_replay_frame_on_a_phone/ours")->UseManualTime()->Iterations(1);
BENCHMARK(Phone::Budget)->Name("worst_replay_frame_on_a_phone/frame_budget")->UseManualTime()->Iterations(1);

}  // namespace
