/*
 * Feeds single report actions to the handlers that the factory creates and checks what they leave
 * behind in characters, buffs, bullets and the replay. Play builds the action, has it handled and
 * returns the handler's verdict; characters 1 and 7 from the constructor are its default attacker
 * and target. As the handler is released before Play returns, tests look at the effects instead:
 * Casting reads the skill out of the state machine, and Listen collects a parameter of an event.
 * Number 99 stands for somebody who is not on the map.
 */
#include "entity/buff/buff_manager.h"
#include "entity/character_rage.h"
#include "entity/character_skills.h"
#include "entity/fsm/character_state_cast_skill.h"
#include "entity/skill/bullet_entity.h"
#include "entity/skill/bullet_manager.h"
#include "entity/skill/skill_base.h"
#include "fight/action_report_manager.h"
#include "fight/skill_action_handler_factory.h"
#include "net/proto/fight_report_messages.h"
#include "tests/entity/fixture.h"
#include "tests/fight/report.h"

namespace Game::Logic::Skill {
namespace {

using Entity::CharacterEntity;
using Fight::ActionReportManager;
using enum PBProto::EFightActionType;

/// Number 1 fights against number 7.
class SkillAndSceneHandlers : public Entity::Map {
 protected:
  SkillAndSceneHandlers() {
    Add(Record(1)).skills().Begin();
    Add(Record(7, ECreatureType::Monster, EFightGroup::DEFENDER));
  }

  /// As the report of a fight has it.
  static bool Play(PBProto::EFightActionType type, const std::vector<int>& numbers, int target = 7, int attacker = 1) {
    PBProto::FightAction action;
    action.action_type = type;
    action.target_id = target;
    action.attacker_id = attacker;
    action.int_param.assign(numbers.begin(), numbers.end());
    BaseSkillActionHandler* const handler = SkillActionHandlerFactory::Create(type);
    handler->Init(action);
    // The verdict is kept before Release, after which the handler is not touched again.
    const bool played = handler->Handle();
    handler->Release();
    return played;
  }
  static SkillBase* Casting(int id) {
    // The cast yields null in every other state, so callers also use the result as a plain "is
    // casting".
    auto* const state =
        dynamic_cast<Entity::FSM::CharacterStateCastSkill*>(Character(id).characterStateManager().GetCurrentState());
    return state ? state->skill() : nullptr;
  }
  template <class T>
  void Listen(int event, std::vector<T>& heard, int parameter) {
    // The handler holds a reference to heard and is not removed here, so the vector has to outlive
    // the last event of the test.
    Common::ClientEventManager::GetInstance().RegisterEvent(
        event,
        [&heard, parameter](const Common::ClientEvent& each) { heard.push_back(each.GetParameter<T>(parameter)); });
  }
};

TEST_F(SkillAndSceneHandlers, ASkillMayNameItsRealTargetBehindThoseThatItHits) {
  std::vector<int> used;
  Listen(Common::GENoticeUseSkill, used, 1);
  EXPECT_FALSE(Play(FIGHT_ACTION_USE_SKILL_NEW, {}));
  // The fourth number counts those hit: 2, so 7 and 8 follow. Behind them stand 0 and the real
  // target 7, which wins over the action's own target 99.
  EXPECT_TRUE(Play(FIGHT_ACTION_USE_SKILL_NEW, {100101, 0, 1, 2, 7, 8, 0, 7}, 99));
  ASSERT_TRUE(Casting(1));
  EXPECT_EQ(Casting(1)->targetId(), 7);
  // Ends the first cast, so that Casting below cannot answer with the old skill.
  Character(1).SetCurrentStateId(ID::STAND);
  // The count is the largest int while one number follows it, so adding to it would overflow and
  // trusting it would read past the end. The cast must still begin, at target 7.
  EXPECT_TRUE(Play(FIGHT_ACTION_USE_SKILL_NEW, {100101, 0, 1, 2147483647, 7}));  // nonsense in a report
  EXPECT_EQ(Casting(1)->targetId(), 7);
  EXPECT_EQ(used, (std::vector<int>{100101, 100101}));
}

TEST_F(SkillAndSceneHandlers, ARunnerCastsWhenItHasArrived) {
  Row("ConfSkill", 50,
      "keep_time = 1, target = 4, freez = 1, frzeffect_time = 0.2, action_groups = {{animation_id = 1}}");
  auto& replay = ActionReportManager::GetInstance();
  // A pause can be seen only on a running replay, so it gets a report and the start event first.
  // The frame holds no action that could interfere.
  replay.ReceiveActionReport(support::Report({support::Frame(250, {})}), true);
  Common::ClientEventManager::GetInstance().PushEvent(Common::GEFightStarted);
  // It takes both to pause: a skill with freez set and a freezeType of 1. Skill 50 with 0 does not
  // pause, nor does 100101 with 1.
  const struct {
    int skill, freezeType;
    bool pauses;
  } cases[] = {{100101, 1, false}, {50, 0, false}, {50, 1, true}};
  for (const auto& each : cases) {
    Character(1).SetCurrentStateId(ID::RUN);
    EXPECT_TRUE(Play(FIGHT_ACTION_USE_SKILL, {each.skill, each.freezeType, 1}));
    // Handle has said yes, but the runner keeps running: the cast is put off, not refused.
    EXPECT_EQ(Character(1).currentStateId(), ID::RUN);
    EXPECT_EQ(replay.isPaused(), each.pauses);
    // The two ways to arrive: with the replay paused all entities are stopped, otherwise the
    // runner alone comes to stand. Neither casts at once; that takes the tick after it.
    each.pauses ? entities().StopAllEntities() : Character(1).SetCurrentStateId(ID::STAND);
    EXPECT_FALSE(Casting(1));
    Live(0.1f);
    EXPECT_TRUE(Casting(1));
    // Half a second outlasts the frzeffect_time of 0.2, so the pause has to be over by then.
    Live(0.5f);
    EXPECT_FALSE(replay.isPaused());  // nothing stands still for good
  }

  MakeLand();
  // At speed 1 the walk covers about 2.25 in 45 frames of 0.05 seconds, which is meant to leave it
  // short of its end. The cast has to begin all the same.
  Character(1).SetRunSpeed(1);
  EXPECT_TRUE(Play(FIGHT_ACTION_WALK, {1, -8000, 0}, 1));
  EXPECT_TRUE(Play(FIGHT_ACTION_USE_SKILL, {50, 1, 1}));
  for (int frame = 0; frame < 45; ++frame) {
    Live(0.05f);
    replay.UpdateFrame(0.05f);
  }
  EXPECT_TRUE(Casting(1)) << "a fight does not wait for the slowest";
}

TEST_F(SkillAndSceneHandlers, BuffsComeAreRenewedAndGo) {
  // Looks the buff up anew each time, because a pointer kept from before may not survive a renewal
  // or a deletion.
  const auto buff = [] { return Character(7).buffMgr()->GetBuffInfo(5); };
  // Three numbers are too few. The next line adds the count 2 behind buff 5, template 3 and 2500
  // milliseconds, which become 2.5 seconds.
  EXPECT_FALSE(Play(FIGHT_ACTION_INSERT_BUFF, {5, 3, 2500}));
  EXPECT_TRUE(Play(FIGHT_ACTION_INSERT_BUFF, {5, 3, 2500, 2}));
  ASSERT_TRUE(buff());
  EXPECT_FLOAT_EQ(buff()->leftTime, 2.5f);
  // Inserting buff 5 again keeps the entry's template 3, although this action says 6; the update
  // then sets the count from 3 to 4.
  EXPECT_TRUE(Play(FIGHT_ACTION_INSERT_BUFF, {5, 6, 4000, 3}));
  EXPECT_TRUE(Play(FIGHT_ACTION_UPDATE_BUFF, {5, 1000, 4}));
  EXPECT_EQ(buff()->templateId(), 3);
  EXPECT_EQ(buff()->count, 4);
  EXPECT_TRUE(Play(FIGHT_ACTION_DELETE_BUFF, {5}));
  EXPECT_FALSE(buff());
  // A deletion for somebody who is not there still counts as played and leaves a line in the log.
  EXPECT_TRUE(Play(FIGHT_ACTION_DELETE_BUFF, {5}, 99));
  EXPECT_TRUE(log.Has("DeleteBuffActionHander buffId:5, target_id:99"));
}

TEST_F(SkillAndSceneHandlers, PairsEndWithTheReport) {
  std::vector<std::map<int, int>> dispelled;
  Common::ClientEventManager::GetInstance().RegisterEvent(Common::GENoticeFightDispelBuff,
                                                          [&](const Common::ClientEvent& event) {
                                                            auto& found = dispelled.emplace_back();
                                                            for (const auto& [key, value] : event.GetParam(2).map())
                                                              found[key.To<int>()] = value.To<int>();
                                                          });
  // The second number promises how many pairs follow, but the pairs present set the limit. A
  // promise of 0 or -9 raises no event; 9 with the numbers 10, 1, 11 gives the one whole pair {10,
  // 1}, since 11 lacks a value. Four actions thus make two events.
  EXPECT_TRUE(Play(FIGHT_DISPEL, {0, 0}));
  EXPECT_TRUE(Play(FIGHT_DISPEL, {0, 2, 10, 1, 11, 2}));
  EXPECT_TRUE(Play(FIGHT_DISPEL, {0, 9, 10, 1, 11}));
  EXPECT_TRUE(Play(FIGHT_DISPEL, {0, -9, 10, 1}));
  EXPECT_EQ(dispelled, (std::vector<std::map<int, int>>{{{10, 1}, {11, 2}}, {{10, 1}}}));

  // Two pairs, 31 with 500 and 70 with 6; the latter sets the run speed, unscaled.
  EXPECT_TRUE(Play(FIGHT_ACTION_CAPABILITY_SYNC, {2, 31, 500, 70, 6}));
  EXPECT_FLOAT_EQ(Character(7).runSpeed(), 6);
  EXPECT_FALSE(Play(FIGHT_ACTION_CAPABILITY_SYNC, {1, 70, 6}, 99));
}

TEST_F(SkillAndSceneHandlers, ABulletThatStillFliesTurnsToItsNextTarget) {
  // A bullet needs three rows: action 90 gives its type and speed, the animation row 90 names the
  // model, and ConfEffect knows that model.
  Run("require 'GameConfig/Data/ConfEffect' ConfEffect.shot = {id = 'shot', attatch_mode = 0}");
  Row("ConfTriggerAnimation", 90, "bullet_model = 'shot'");
  Row("ConfAction", 90, "bullet_type = 1, bullet_speed = 10");
  auto& bullets = Entity::BulletManager::GetInstance();
  EXPECT_TRUE(Play(FIGHT_ACTION_ADD_BULLET, {90, 5}));
  auto* const bullet = bullets.GetBullet(5);
  ASSERT_TRUE(bullet);
  // With the bullet's number alone, the same object has to fly on; the pointer comparison would
  // notice a replacement.
  EXPECT_TRUE(Play(FIGHT_ACTION_BULLET_BOUNCE, {5}));
  EXPECT_EQ(bullets.GetBullet(5), bullet);
  EXPECT_TRUE(Play(FIGHT_ACTION_DELETE_BULLET, {5}));
  EXPECT_FALSE(bullets.GetBullet(5));
  EXPECT_TRUE(Play(FIGHT_ACTION_BULLET_BOUNCE, {5}));  // gone, and nothing else is named
  // No bullet 6 flies yet, so the action number 90 in front is what lets the bounce make one.
  EXPECT_TRUE(Play(FIGHT_ACTION_BULLET_BOUNCE, {90, 6}));
  EXPECT_TRUE(bullets.GetBullet(6));
  EXPECT_FALSE(Play(FIGHT_ACTION_BULLET_BOUNCE, {90, 6}, 7, 99));
}

TEST_F(SkillAndSceneHandlers, ClonesAndPlacesAppear) {
  CharacterEntity& hero = Character(1);
  // A wounded hero tells the two apart: the clone starts with the full maxHp, not with a copy of
  // 10.
  hero.hp = 10;
  EXPECT_TRUE(Play(FIGHT_CLONE_ACTOR, {20, 2000, -4000, 99900, 103}));
  const CharacterEntity& clone = Character(20);
  EXPECT_TRUE(clone.isClone);
  EXPECT_NEAR(Distance(clone.position, {2, 0, -4}), 0, 1e-4f);
  EXPECT_EQ(clone.hp, hero.maxHp);
  // 99900 thousandths are 99.9, of which the whole part remains. The position is in thousandths
  // too: 2000 and -4000 become 2 and -4.
  EXPECT_EQ(clone.rage().most(), 99);
  EXPECT_EQ(clone.modelId(), 103);

  EXPECT_TRUE(Play(FIGHT_ADD_LANDMARK, {30, 1000, 2000}));
  ASSERT_TRUE(entities().GetEntity(30));
  EXPECT_EQ(entities().GetEntity(30)->creatureType(), ECreatureType::Point);
  EXPECT_TRUE(Play(FIGHT_CLEAR_LANDMARK, {30}));
  EXPECT_FALSE(entities().GetEntity(30));
}

}  // namespace
}  // namespace Game::Logic::Skill
