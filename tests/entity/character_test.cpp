/*
 * Follows characters through their life on a test map: hit points, rage, modes, turning, death,
 * running, blinking, strolling and what they report to the server. Input comes as server messages
 * or direct calls, then Live lets time pass in which states and movement do their work. The
 * results are read from the character, its recorded view, the log or events collected in the order
 * they came. Much of the timing is checked shortly before and shortly after the moment in
 * question, so the lengths passed to Live belong to the expectations.
 */
#include "engine/graphics/camera.h"
#include "entity/buff/buff_manager.h"
#include "entity/character_animations.h"
#include "entity/character_rage.h"
#include "entity/fsm/character_state_run.h"
#include "entity/fsm/character_state_winker_move.h"
#include "entity/fsm/cs_move_manager.h"
#include "fight/ai/behaviour_tree_manager.h"
#include "net/proto/enumerations.h"
#include "net/proto/fight_report_messages.h"
#include "tests/entity/fixture.h"
#include "world/camera/camera_shake.h"

namespace Game::Logic::Entity {
namespace {

using namespace PBProto;
using enum ECreatureType;
using FSM::CharacterState;
using FSM::CharacterStateMove::CSMoveID;

TEST_F(Map, HitPointsComeInTwoHalvesAndRageTellsOfChanges) {
  CharacterEntity& hero = Add(Record(1));
  std::vector<std::string> heard;
  // The cast drops the decimals that to_string would give a float.
  hero.OnHPChangeEvent.Add([&](int, float hp, float) { heard.push_back("hp " + std::to_string(std::int64_t(hp))); });
  hero.OnRageChangeEvent.Add(
      [&](int rage, int max) { heard.push_back("rage " + std::to_string(rage) + "/" + std::to_string(max)); });
  hero.UpdateHp(5, 1);
  // The second argument is the upper half: 1 * 2^32 + 5.
  EXPECT_EQ(hero.hp, (std::int64_t(1) << 32) + 5);
  hero.UpdateHp(-1, 0);
  // The lower half counts as unsigned, so -1 stands for 4294967295. Extending its sign would make
  // the whole value negative.
  EXPECT_EQ(hero.hp, (std::int64_t(1) << 32) - 1);
  hero.UpdateHp(500, 0);
  EXPECT_FLOAT_EQ(hero.hpPercent(), 0.5f);
  heard.clear();

  Receive(ID_ENTITY_UPDATE_RAGE, EntityRageChange_S2C{{}, 1, 40, 100});
  // The rage stays at 40 and only its maximum falls, yet this must be heard too, for it makes the
  // rage full.
  Receive(ID_ENTITY_UPDATE_RAGE, EntityRageChange_S2C{{}, 1, 40, 40});
  EXPECT_TRUE(hero.rage().IsFull());
  hero.SetCurrentStateId(ID::DEATH);
  // A dead character takes no new hit points: of death and this update together only a single "hp
  // 0" is heard.
  hero.UpdateHp(100, 2);
  EXPECT_EQ(heard, (std::vector<std::string>{"rage 40/100", "rage 40/40", "hp 0"}));
}

TEST_F(Map, TheFightModeBeginsAndEndsWithItsFirstBit) {
  CharacterEntity& hero = Add(Record(1));
  std::string heard;
  hero.OnEnterFightStateEvent.Add([&] { heard += "in" + std::to_string(hero.modes()); });
  hero.OnOutFightStateEvent.Add([&] { heard += "out" + std::to_string(hero.modes()); });
  // Bit 0 is set by 3, kept by 1 and 3 and cleared by 2, so four messages make one entry and one
  // exit. The handlers already see the new modes.
  for (const int modes : {3, 1, 3, 2}) Receive(ID_ENTITY_UPDATE_MODE, EntityModeChange_S2C{{}, 1, modes});
  EXPECT_EQ(heard, "in3out2");
  hero.SetMode(ENTITY_MODE_COUNT);
  hero.SetMode(4);
  // The 2 left by the last message and the added 4. SetMode adds to the modes instead of replacing
  // them, and ENTITY_MODE_COUNT brings in no further bit.
  EXPECT_EQ(hero.modes(), 6);
}

TEST_F(Map, AHalfTurnTakesItsTime) {
  CharacterEntity& hero = Add(Record(1));
  hero.SetDirection(engine::kForward, 0, false);
  // The time is that of a half turn, so 1 means 180 degrees a second and this quarter turn takes
  // 0.5. After 0.25 there are 45 degrees left, after 0.45 there are 9, and after 0.501 none.
  EXPECT_TRUE(hero.SetDirection(engine::kRight, 1, false));
  EXPECT_FALSE(hero.SetDirection(engine::kRight, 1, false));  // it is turning there
  const auto off = [&] { return engine::Angle(hero.tran()->forward(), engine::kRight); };
  hero.OnUpdate(0.25f);
  EXPECT_NEAR(off(), 45, 0.1f);
  hero.OnUpdate(0.2f);
  EXPECT_NEAR(off(), 9, 0.1f);
  hero.OnUpdate(0.051f);
  EXPECT_NEAR(off(), 0, 0.1f);
  EXPECT_FALSE(hero.IsChangingDirection());
  // Straight up gives no heading on the ground, so it is refused.
  EXPECT_FALSE(hero.SetDirection(engine::kUp, 1, true));
}

TEST_F(Map, ADeadOneLetsGoOnlyToStandOrRise) {
  CharacterEntity& hero = Add(Record(1));
  Live(0.05f);  // brings its model
  auto& states = hero.characterStateManager();
  ASSERT_TRUE(states.SetCurrentID(ID::DEATH, false));
  EXPECT_FALSE(states.SetCurrentID(ID::RUN, false));
  EXPECT_TRUE(log.Has("state DEATH change to RUN failed."));
  // With true as the second argument the change is forced, even out of death.
  EXPECT_TRUE(states.SetCurrentID(ID::RUN, true));

  states.SetCurrentID(ID::DEATH, false);
  int risen = 0;
  hero.OnReliveEvent.Add([&](int id) { risen = id; });
  hero.Relive();
  EXPECT_EQ(hero.currentStateId(), ID::RELIVE);
  EXPECT_EQ(risen, 1);
  // Ends the recorded animation by hand; its end is what leads from RELIVE to STAND.
  View(hero).last.End("brannor", true);
  EXPECT_EQ(hero.currentStateId(), ID::STAND);
  // Takes the animations away, so no end will ever be reported and the state has to find its own
  // way out.
  hero.animations().Replace(true, {});
  states.SetCurrentID(ID::DEATH, false);
  hero.Relive();
  Live(0.1f);  // there is no animation to wait for
  EXPECT_EQ(hero.currentStateId(), ID::STAND);

  // Server states 0 and 5 have no state of their own here and fall back to STAND.
  for (const auto& [state, id] :
       std::map<int, ID>{{1, ID::RUN}, {2, ID::WALK}, {3, ID::STAND}, {4, ID::DEATH}, {0, ID::STAND}, {5, ID::STAND}}) {
    EXPECT_EQ(FSM::CharacterStateManager::GetIDFromServerState(state), id);
  }
  // Numbers outside the known states yield no object and one log line each, instead of reaching
  // past a table.
  for (const int id : {-1, 27, 1000000}) EXPECT_EQ(states.Create(static_cast<ID>(id)), nullptr);
  EXPECT_EQ(log.Count(": Invalid id: "), 3);
}

TEST_F(Map, TheDeadLieForTheirTimeAndGo) {
  for (const int id : {1, 2, 3}) Add(Record(id));
  engine::SceneObject& eye = engine::Scene::Create("eye");
  // The shaking is looked for on the main camera, so the tag and the component must be there
  // before anybody dies.
  eye.tag = "MainCamera";
  eye.Add<engine::Camera>();
  const auto& shake = eye.Add<Common::CameraShake>();
  // The reasons are set first because entering death already acts on them, as the shaking camera
  // shows.
  Character(2).deathReason = EDeathReason::Kill;
  Character(3).deathReason = EDeathReason::Manual;
  // The killed one dies alone first, to show that its death does not shake the camera.
  Character(2).SetServerState(4);
  EXPECT_FALSE(shake.isShaking());
  for (const int id : {1, 3}) Character(id).SetServerState(4);
  EXPECT_TRUE(shake.isShaking());
  // After 1.8 the body is still there and after 2.2 it is gone, which puts its time at about 2.
  Live(1.8f);
  EXPECT_TRUE(entities().ExistEntity(1));
  Live(0.4f);
  EXPECT_FALSE(entities().ExistEntity(1));
  EXPECT_FALSE(entities().ExistEntity(2));
  Live(10);
  EXPECT_TRUE(entities().ExistEntity(3));  // until somebody revives it
}

TEST_F(Map, WhoRunsFindsItsWayAndThenDoesWhatHadToWait) {
  MakeLand();
  engine::SceneObject& rock = engine::Scene::Create("rock");
  // It stands at the origin, right on the straight line from -8 to 8.
  rock.Add<engine::NavObstacle>().radius = 2;

  PBEntity record = Record(1);
  record.position = PBPosition{{}, -8, 0, 0};
  CharacterEntity& hero = Add(record);
  std::vector<int> handled;
  const auto handle = engine::Delegate<const Common::ClientEvent&>(
      [&](const Common::ClientEvent& event) { handled.push_back(event.GetParameter<FightAction>(0).target_id); });
  Common::ClientEventManager::GetInstance().RegisterEvent(Common::GEHandleFightAction, handle);

  hero.SetCurrentStateId(ID::RUN);
  // Belongs to the state entered just before; the cast yields null if the character is not
  // running.
  auto* const run = dynamic_cast<FSM::CharacterStateRun*>(hero.characterStateManager().GetCurrentState());
  ASSERT_TRUE(run);
  ASSERT_TRUE(run->AutoMove({8, 0, 0}, false, false, -1, true));
  FightAction held;
  held.target_id = 77;
  // Held back until the run is over and only then announced as an event, which the handler above
  // records.
  run->SetNextFightAction(held);

  float nearest = 10;
  // At most 10 seconds, so a character that is stuck fails the test instead of hanging it.
  for (int frame = 0; frame < 200 && hero.currentStateId() == ID::RUN; ++frame) {
    Live(0.05f);
    // The distance to the middle of the rock. Staying above 1.9 with a radius of 2 proves the way
    // round it.
    nearest = std::min(nearest, hero.position.Length());
    EXPECT_EQ(hero.tran()->position(), hero.position);
    EXPECT_LT(engine::Angle(hero.tran()->forward(), hero.direction()), 0.1f);
  }
  EXPECT_EQ(hero.currentStateId(), ID::STAND);
  EXPECT_LT(Distance(hero.position, {8, 0, 0}), 0.2f);
  EXPECT_GT(nearest, 1.9f);
  Live(0.2f);
  EXPECT_EQ(handled, std::vector{77});
  EXPECT_EQ(View(hero).played.back(), "stand");

  // Without a move there is nothing to run for.
  hero.SetCurrentStateId(ID::RUN);
  Live(0.05f);
  EXPECT_EQ(hero.currentStateId(), ID::STAND);
}

TEST_F(Map, WhoRunsStraightOnLooksAheadAgainAfterSomebodyHasTurnedItsView) {
  MakeLand();
  PBEntity record = Record(1);
  record.position = PBPosition{{}, -8, 0, 0};
  CharacterEntity& hero = Add(record);
  ASSERT_TRUE(hero.RunTo({8, 0, 0}));
  // Running to the right means a yaw of 90. The first turn faces it backwards, the second keeps
  // the yaw but tilts it by 30 degrees.
  for (const Vector3 turn : {Vector3{0, -90, 0}, {0, 90, 30}}) {
    hero.tran()->SetRotation(engine::Quaternion::Euler(turn));
    // Gives it 0.6 seconds to recover, short enough for the way of 16 to be still unfinished.
    for (int frame = 0; frame < 12; ++frame) Live(0.05f);
    ASSERT_EQ(hero.currentStateId(), ID::RUN);
    EXPECT_LT(engine::Angle(hero.tran()->rotation(), engine::Quaternion::Euler({0, 90, 0})), 0.3f);
    EXPECT_LT(engine::Angle(hero.direction(), engine::kRight), 0.3f);
  }
}

TEST_F(Map, EachWayToMoveLeadsWhereItShould) {
  CharacterEntity& hero = Add(Record(0));
  auto& moves = hero.characterStateManager().GetMoveManager();
  // Passes through STAND so that RUN is entered afresh, and starts from the origin. The returned
  // state is the current one, so it is fetched again for each way of moving.
  const auto run = [&]() -> CharacterState& {
    hero.SetCurrentStateId(ID::STAND);
    hero.SetPosition({});
    hero.SetCurrentStateId(ID::RUN);
    return *hero.characterStateManager().GetCurrentState();
  };
  // A tolerance of 0 demands the exact place, which MoveByDir alone need not reach.
  const auto arrives = [&](Vector3 place, float within) {
    Live(1.2f);
    return Distance(hero.position, place) <= within && hero.currentStateId() == ID::STAND;
  };
  const Vector3 place{0, 0, 3};
  EXPECT_TRUE(run().MoveDirectlyToTargetThenStop(place, engine::kRight));
  EXPECT_TRUE(arrives(place, 0));
  EXPECT_NEAR(hero.direction().x, 1, 1e-5f);
  EXPECT_TRUE(run().MoveByElseEntityThenStop(place, engine::kRight));
  EXPECT_TRUE(arrives(place, 0));
  EXPECT_TRUE(run().MoveByDir(place, engine::kForward));
  EXPECT_TRUE(arrives(place, 0.21f));
  EXPECT_TRUE(run().MovePassively(place, 0));
  EXPECT_TRUE(arrives(place, 0));

  // Those that the server leads go on.
  EXPECT_TRUE(run().MoveByElseEntity(place, engine::kForward));
  Live(0.5f);
  EXPECT_GT(hero.position.z, 1.9f);
  EXPECT_TRUE(run().MoveByFollow({0, 0, 1}, engine::kForward));
  Live(0.3f);
  // The given point lies at 1, but the character has gone past it: following does not stop there.
  EXPECT_NEAR(hero.position.z, 2.2f, 0.25f);
  EXPECT_EQ(moves.GetCurrentID(), CSMoveID::FOLLOW);
  // Without force a character that follows may not change to moving by direction; the refusal is
  // logged.
  EXPECT_FALSE(moves.SetCurrentID(CSMoveID::MOVE_BY_DIR, false));
  EXPECT_TRUE(log.Has(": Else entity should not move with type: MOVE_BY_DIR"));
  EXPECT_FALSE(run().MoveByUser(engine::kForward));
  EXPECT_EQ(hero.currentStateId(), ID::STAND);
}

TEST_F(Map, ABlinkWaitsGlidesAndEndsWithItsCharacter) {
  Row("ConfHero", 60,
      "fsminfo_id = 1, model_id = 1, height = 2, radius = 0.5, blink_delay_time = {0.2}, blink_type = 1, "
      "blink_effect = {}");
  PBEntity record = Record(1);
  record.template_id = 60;
  CharacterEntity& hero = Add(record);
  const auto blink = [&] {
    hero.SetCurrentStateId(ID::WINKER_MOVE);
    auto* const state = dynamic_cast<FSM::CharacterStateWinkerMove*>(hero.characterStateManager().GetCurrentState());
    // The 0.7 includes the delay of 0.2 from the row, which leaves 0.5 for the glide.
    state->Start(0.7f, {5, 0, 0});
  };
  blink();
  Live(0.15f);
  EXPECT_EQ(hero.position.x, 1);
  Live(0.3f);
  // After 0.45 half of the glide is done: 0.25 of 0.5 on the way from 1 to 5 gives 3. The model is
  // hidden meanwhile.
  EXPECT_NEAR(hero.position.x, 3, 0.5f);
  EXPECT_FALSE(View(hero).isVisible());
  Live(0.4f);
  EXPECT_EQ(hero.position.x, 5);
  EXPECT_TRUE(View(hero).isVisible());
  EXPECT_EQ(hero.currentStateId(), ID::STAND);

  hero.SetPosition({});
  blink();
  Live(0.3f);
  hero.SetPosition({9, 0, 0});
  // The new blink goes from 9 down to 5, while the broken one came up from 0. A leftover step of
  // the first would therefore show as a position below 5.
  blink();  // and nothing is left of the first one
  EXPECT_TRUE(View(hero).isVisible());
  for (int frame = 0; frame < 20; ++frame) {
    Live(0.05f);
    EXPECT_GE(hero.position.x, 5);
  }
  EXPECT_EQ(hero.position.x, 5);

  blink();
  Live(0.3f);
  // Removed in the middle of the glide. The second that follows is longer than the rest of the
  // blink, so a leftover step would run without its character.
  entities().RemoveEntity(1);
  Live(1);
}

TEST_F(Map, AFighterWithoutEnemiesStrollsNowAndThen) {
  MakeLand();
  // Without this instance nobody would decide for the character and it would only stand.
  TreeAI::BehaviourTreeManager::CreateInstance();  // it decides for itself
  PBEntity record = Record(0);
  record.modes = ENTITY_MODE_FIGHT;
  CharacterEntity& hero = Add(record);
  int strolls = 0;
  ID before = ID::STAND;
  for (int frame = 0; frame < 300; ++frame) {  // 15 seconds
    Live(0.05f);
    const ID now = hero.currentStateId();
    // Counts the frames in which RUN begins, not those in which it goes on; the next line
    // remembers the other states.
    strolls += now == ID::RUN && std::exchange(before, now) != now;
    before = now;
  }
  EXPECT_EQ(strolls, 2);

  constexpr int kSheep = 11, kFrozen = 12;  // ConfBuff
  // The buffs are given 9 seconds, so both are still there after the one that is checked.
  for (const int buff : {kSheep, kFrozen}) hero.buffMgr()->InsertBuff(0, buff, buff, 9, 1);
  Live(1);
  EXPECT_EQ(hero.currentStateId(), ID::FROZEN) << "a sheep strays as well, but not in ice";
}

TEST_F(Map, TheServerHearsOfMovesThatTellSomethingNew) {
  auto& net = Common::Net::NetManager::GetInstance();
  // Lets the handlers below receive what the client sends, without a server.
  net.enableLocalService = true;
  std::string heard;
  net.RegisterClientMsgHandler<EntityRun_C2S>(ID_ENTITY_USER_RUN_REQUEST, [&](int, const EntityRun_C2S* run) {
    heard += "run " + std::to_string(std::lround(run->position->x * 10)) + " ";
  });
  net.RegisterClientMsgHandler<EntityMove_C2S>(ID_ENTITY_MOVE_REQUEST, [&](int, const EntityMove_C2S* move) {
    heard += "move " + std::to_string(std::lround(move->angle)) + " ";
  });
  net.RegisterClientMsgHandler<EntityStand_C2S>(ID_ENTITY_STAND_REQUEST,
                                                [&](int, const EntityStand_C2S*) { heard += "stand "; });
  CharacterEntity& hero = Add(Record(0));
  // Distance counts from the last reported place. After 0.6 the step to 1.0 is only 0.4 and stays
  // silent, while 1.2 is 0.6 away and is told.
  for (const float x : {0.4f, 0.6f, 1.0f, 1.2f}) {
    hero.SetPosition({x, 0, 0});
    hero.Report(MoveReports::Run);
  }
  hero.SetDirection(30, 0);
  // Turning on the spot is no news for a run report.
  hero.Report(MoveReports::Run);
  hero.Report(MoveReports::Move);
  // The angle has been told already, so nothing is sent.
  hero.Report(MoveReports::Move);
  hero.SetDirection(-60, 0);
  hero.Report(MoveReports::Move);
  hero.Report(MoveReports::Stand);  // only on maps without a server
  EXPECT_EQ(heard, "run 6 run 12 move 30 move -60 ");
}

TEST_F(Map, OneActionAFrameAppearsOverAHead) {
  std::vector<int> shown;
  const Common::ClientEventManager::EventDelegate note = [&](const Common::ClientEvent& text) {
    shown.push_back(text.GetParameter<int>(0));
  };
  Common::ClientEventManager::GetInstance().RegisterEvent(Common::GEFloatText, note);
  CharacterEntity& hero = Add(Record(1));
  // The zeros are skipped within a frame; if each took one, 2 would not be out in time.
  for (const int target : {1, 0, 0, 2, 3}) {  // those without a text take no time
    FightAction action;
    action.target_id = target;
    action.action_type = EFightActionType::FIGHT_ACTION_CURE;
    action.int_param = {target};
    hero.PushAction(action);
  }
  Live(0.1f);
  // Action 3 is still waiting at this point and is dropped with the death.
  hero.SetCurrentStateId(ID::DEATH);
  Live(0.1f);  // they appear a little later
  EXPECT_EQ(shown, (std::vector{1, 2}));
  Live(0.1f);
  EXPECT_EQ(shown.size(), 2u);
}

}  // namespace
}  // namespace Game::Logic::Entity
