/*
 * Puts a hero into control states and checks the state, height and clip that result. A state is
 * entered directly through the state machine or by way of the buffs 51 to 53, whose sheet rows the
 * fixture's constructor writes. Update moves the state machine alone by any step, while Live runs
 * whole frames for models and ways. The view records clips without running them, so a clip ends
 * when a test says so.
 */
#include "entity/buff/buff_manager.h"
#include "entity/character_animations.h"
#include "entity/fsm/character_state_floating.h"
#include "entity/fsm/character_state_hit.h"
#include "tests/entity/fixture.h"

namespace Game::Logic::Entity {
namespace {

using namespace FSM;

class ControlStates : public Map {
 protected:
  ControlStates() : hero(Add(Record(1))) {
    Row("ConfBuff", 51, "iscontrol = 121");
    Row("ConfBuff", 52, "iscontrol = 102");
    Row("ConfBuff", 53, "iscontrol = 112, lasting_animation = 'dance'");
    // The floating test bears out three of these: 2 is the height limit, 4 the rise and 8 the fall
    // per second.
    Row("ConfCommonParam", 7039, "param1 = '2,90,4,8'");
    Live(0.05f);  // brings its model
  }

  // The sheet row's number also serves as the buff's id, so End can take the buff off by the same
  // number.
  void Put(int templateId) { hero.buffMgr()->InsertBuff(2, templateId, templateId, 3, 1); }
  void End(int templateId) { hero.buffMgr()->DeleteBuff(templateId); }
  void Update(float seconds) { hero.characterStateManager().Update(seconds); }
  template <class State>
  State& As() {
    // A cast to a reference throws when the hero is in another state, so a wrong state fails the
    // test here.
    return dynamic_cast<State&>(*hero.characterStateManager().GetCurrentState());
  }
  float height() const { return hero.headPosOffset.y; }

  CharacterEntity& hero;
};

TEST_F(ControlStates, ABlowEndsWithItsAnimationOrAtOnceWithoutOne) {
  auto& states = hero.characterStateManager();
  states.SetCurrentID(ID::HIT, false);
  Update(5);
  EXPECT_EQ(hero.currentStateId(), ID::HIT);
  // No clip runs in the recording view, so five seconds changed nothing; ending the last clip by
  // hand is what lets the hero stand.
  View(hero).last.End("", true);
  EXPECT_EQ(hero.currentStateId(), ID::STAND);

  hero.animations().Replace(true, {});  // it has none now
  states.SetCurrentID(ID::HIT, false);
  Update(0.1f);
  EXPECT_EQ(hero.currentStateId(), ID::STAND);
}

TEST_F(ControlStates, WhoCannotLookDizzyStands) {
  hero.animations().Replace(true, {{ID::STAND, "stand"}, {ID::STAND_BATTLE, "guard"}});
  hero.characterStateManager().SetCurrentID(ID::GIDDY, false);
  EXPECT_EQ(View(hero).played.back(), "stand");
}

TEST_F(ControlStates, WhoIsThrownBackCanOnlyDieUntilItHasLanded) {
  auto& states = hero.characterStateManager();
  states.SetCurrentID(ID::HIT_BACK, false);
  As<CharacterStateHitBack>().HitBack({5, 0, 0}, ID::HIT);
  As<CharacterStateHitBack>().HitBack({9, 0, 0}, ID::HIT);  // it is in the air already
  EXPECT_FALSE(states.SetCurrentID(ID::RUN, false));
  Live(0.6f);
  EXPECT_EQ(hero.currentStateId(), ID::STAND);
  // The hero started at x = 1; arriving at 5 rather than 9 shows that the second blow was ignored.
  EXPECT_FLOAT_EQ(hero.position.x, 5);
}

TEST_F(ControlStates, FloatingLastsAsLongAsItsBuff) {
  Put(51);
  EXPECT_EQ(hero.currentStateId(), ID::AIR_FLOATING);
  Update(0.25f);
  // 0.25 s at 4 a second gives 1; the 0.05 s of falling at 8 a second then takes off 0.4.
  EXPECT_FLOAT_EQ(height(), 1);
  End(51);
  Update(0.05f);  // it falls from where it is
  EXPECT_FLOAT_EQ(height(), 0.6f);
  Put(51);  // and is caught
  Update(1);
  Update(9);
  EXPECT_FLOAT_EQ(height(), 2);

  Put(52);  // floating is stronger than ice
  EXPECT_EQ(hero.currentStateId(), ID::AIR_FLOATING);
  End(51);
  Update(1);
  EXPECT_EQ(hero.currentStateId(), ID::FROZEN);
  EXPECT_FLOAT_EQ(height(), 0);
  End(52);
  Update(0.1f);
  EXPECT_EQ(hero.currentStateId(), ID::STAND);
}

TEST_F(ControlStates, WhoseModelComesLateFloatsWithIt) {
  CharacterEntity& late = Add(Record(2));
  late.buffMgr()->InsertBuff(1, 51, 51, 3, 1);
  late.characterStateManager().Update(9);
  Live(0.05f);  // brings its model
  late.characterStateManager().Update(9);
  // Read from the view, not from headPosOffset: the height has to reach a model that was made
  // after the buff began.
  EXPECT_FLOAT_EQ(late.actorInstance()->GetActorLocalPosition().y, 2);
}

TEST_F(ControlStates, TheDeadStayDead) {
  hero.SetCurrentStateId(ID::DEATH);
  Put(52);  // hit by something that was still on its way
  End(52);
  Live(0.1f);
  EXPECT_EQ(hero.currentStateId(), ID::DEATH);
}

TEST_F(ControlStates, WhoStandsSomehowHoldsThePoseOfABuffUntilItEnds) {
  Put(53);
  for (const ID stands : {ID::STAND, ID::SIMPLE_STAND, ID::PREVIEW_ANIMATION}) {
    hero.SetCurrentStateId(stands);
    Update(0.1f);
    EXPECT_EQ(hero.currentStateId(), ID::LAST_CAST);
    EXPECT_EQ(View(hero).played.back(), "dance");
  }
  End(53);
  Update(0.1f);
  EXPECT_EQ(hero.currentStateId(), ID::STAND);
}

TEST_F(ControlStates, WhoDiesOnItsWayDoesNotGetUpWhenTheWayIsOver) {
  auto& net = Common::Net::NetManager::GetInstance();
  net.enableLocalService = true;
  // The hero dies on its own move request, so DEATH must survive the end of the way, which would
  // otherwise lead to STAND.
  net.RegisterClientMsgHandler<PBProto::EntityMove_C2S>(
      PBProto::ID_ENTITY_MOVE_REQUEST, [&](int, const PBProto::EntityMove_C2S*) { hero.SetCurrentStateId(ID::DEATH); });
  hero.SetCurrentStateId(ID::GIDDY);  // no buff holds it: it ends in the same frame
  ASSERT_TRUE(As<CharacterState>().MoveDirectlyToTargetThenStop({5, 0, 0}, engine::kRight));
  Live(0.05f);
  EXPECT_EQ(hero.currentStateId(), ID::DEATH);
}

TEST_F(ControlStates, BlowsLiftUpToALimit) {
  hero.characterStateManager().SetCurrentID(ID::HIT_FLOATING, true);
  As<CharacterStateHitFloating>().SetHitFloating(3, 30, 3);
  Update(0.1f);
  EXPECT_FLOAT_EQ(height(), 3);
  // 3 + 4 would be 7, but the third number caps the height at 5; 40 a second covers the missing 2
  // within 0.1 s.
  As<CharacterStateHitFloating>().SetHitFloating(4, 40, 5);
  Update(0.1f);
  EXPECT_FLOAT_EQ(height(), 5);
  hero.characterStateManager().SetCurrentID(ID::RUN, false);
  EXPECT_FLOAT_EQ(height(), 0);
  hero.characterStateManager().SetCurrentID(ID::HIT_FLOATING, true);
  As<CharacterStateHitFloating>().SetHitFloating(1, 10, 5);
  Update(0.1f);
  Update(0.2f);
  EXPECT_EQ(hero.currentStateId(), ID::STAND);
}

}  // namespace
}  // namespace Game::Logic::Entity
