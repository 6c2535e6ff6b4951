/*
 * Tests the timed parts of a skill one by one: an action's delay, the animations a row asks for,
 * the showing of a passive skill, and a move towards a target. An action is first given its
 * settings with Init and then set going with Start, which also says how much time has already gone
 * by; after that, passing time drives it until it is finished. The tests watch it from outside,
 * through a probe, the view's list of played animations, or the hero's position.
 */
#include "entity/skill/skill_action.h"
#include "entity/character_animations.h"
#include "entity/character_skills.h"
#include "entity/fsm/character_state_skill_animation.h"
#include "entity/skill/skill_base.h"
#include "entity/skill/skill_move.h"
#include "tests/entity/fixture.h"

namespace Game::Logic::Skill {
namespace {

using engine::Vector3;
using Entity::CharacterEntity;

struct Skills : Entity::Map {};

/// Says when it begins, and how much of its own time is cut.
struct Probe final : ActionBase {
  // The base runs first and cutTime_ is read after it. Each entry in cuts stands for one
  // beginning, and its value tells how far into itself the action began.
  void DelayStart() override {
    ActionBase::DelayStart();
    cuts.push_back(cutTime_);
  }
  std::vector<float> cuts;
};

TEST_F(Skills, AnActionBeginsAfterItsDelayOrInTheMiddleOfItself) {
  Probe action;
  action.Init(0.4f, nullptr);
  action.Update(1);
  EXPECT_TRUE(action.cuts.empty());  // initialised, not started
  // One second has already gone by and the delay is 0.4, so the action begins at once, 0.6 into
  // itself.
  action.Start(7, 1);
  ASSERT_EQ(action.cuts.size(), 1u);
  EXPECT_FLOAT_EQ(action.cuts[0], 0.6f);

  // With 0.1 gone by, 0.3 of the delay remain. The first update leaves 0.1, the five seconds
  // during the pause do not count, and 0.11 then carry it over. The surplus of 0.01 is not booked
  // as a cut, hence the plain 0.
  action.Start(7, 0.1f);
  action.Update(0.2f);
  action.Pause();
  action.Update(5);
  EXPECT_EQ(action.cuts.size(), 1u);
  action.Resume();
  action.Update(0.11f);
  EXPECT_EQ(action.cuts, (std::vector{action.cuts[0], 0.0f}));
  action.Finish();
  EXPECT_TRUE(action.isFinisheded());
}

TEST_F(Skills, TheAnimationsRowSaysWhatIsPlayed) {
  const std::string kThree =
      "action_list = {{action_seq = 'a'}, {action_seq = 'b', delay_seq = 0.2}, {action_seq = 'c'}}";
  Row("ConfSkillAnimation", 1, "skill_action = 'swing', seq_type = 2, " + kThree);
  Row("ConfSkillAnimation", 2, "seq_type = 1, " + kThree);
  Row("ConfSkillAnimation", 3, "skill_action = 'swing', seq_type = 3, " + kThree);
  CharacterEntity& hero = Add(Record(1));
  Live(0.05f);
  auto& state = static_cast<Entity::FSM::CharacterStateSkillAnimation&>(
      *hero.characterStateManager().Create(ID::SKILL_ANIMATION));
  // 0.3 seconds are enough for 'b' with its delay of 0.2. A set is returned because neither order
  // nor repetition matters here, and the battle stance that is queued behind is taken out.
  const auto play = [&](int id) {
    View(hero).played.clear();
    state.Play(id);
    Live(0.3f);
    std::set<std::string> names(View(hero).played.begin(), View(hero).played.end());
    names.erase("then " + hero.animations().NameOf(ID::STAND_BATTLE));
    return names;
  };
  using Names = std::set<std::string>;
  EXPECT_EQ(play(1), Names());  // it does not cast
  hero.SetCurrentStateId(ID::SKILL_ANIMATION);
  EXPECT_EQ(play(1), (Names{"swing", "a", "b", "c"}));
  Names any;
  // Each play must choose exactly one of the three. If the choice is random and even, thirty
  // rounds miss one of them about once in 64000 runs.
  for (int i = 0; i < 30; ++i) {
    const Names once = play(2);
    EXPECT_EQ(once.size(), 1u);
    any.insert(once.begin(), once.end());
  }
  EXPECT_EQ(any, (Names{"a", "b", "c"}));
  EXPECT_EQ(play(3), Names{"swing"});
  EXPECT_EQ(play(4), Names());  // has no row
}

TEST_F(Skills, APassiveSkillIsSeenAgainInTheNextFight) {
  Row("ConfSkillAnimation", 1, "skill_action = 'cheer'");
  Row("ConfPassive", 6, "action_list = {}");
  CharacterEntity& hero = Add(Record(1));
  Live(0.05f);
  hero.SetCurrentStateId(ID::SKILL_ANIMATION);
  // The list of played animations is not emptied between the rounds, so the count must rise by
  // exactly one each time: 1, then 2.
  for (const int times : {1, 2}) {
    hero.skills().AddAll({6});
    hero.skills().Find(6)->CastSkill(1, 1);
    hero.skills().Clear();
    EXPECT_EQ(std::ranges::count(View(hero).played, "cheer"), times);
  }
}

TEST_F(Skills, AMoveStopsAtItsTargetOrBacksOffToIt) {
  CharacterEntity& hero = Add(Record(1));
  CharacterEntity& other = Add(Record(2));
  hero.SetPosition({0, 0, 0});
  hero.SetDirection(engine::kForward, 0, true);
  other.SetPosition({4, 0, 0});
  // A move that stops at its target leaves the two radii and a gap of 0.1 between the centres.
  const float between = hero.radius() + other.radius() + 0.1f;
  // All go 6 far in 0.2 seconds. With the target at x = 4, stops ends the way short of it, and
  // without stops the hero runs on to 6. Without a target he goes the way he faces, along z.
  const struct {
    ESkillMoveType type;
    int target;
    bool stops;
    Vector3 end;
  } kCases[] = {
      {ESkillMoveType::MOVE_TO_ATTACKER, 2, true, {4 - between, 0, 0}},
      {ESkillMoveType::MOVE_TO_ATTACKER, 2, false, {6, 0, 0}},
      {ESkillMoveType::MOVE_FORWARD, 2, true, {0, 0, 6}},
      {ESkillMoveType::MOVE_TO_CAST_POINT, 1, false, {0, 0, 0}},
      {ESkillMoveType::MOVE_TO_ATTACKER, 99, false, {0, 0, 6}},  // nobody
  };
  for (const auto& each : kCases) {
    hero.SetPosition({0, 0, 0});
    SkillMove move;
    move.Init(0, &hero, each.type, 6, 0.2f, each.stops, 1);
    move.Start(each.target);
    // Half of the 0.2 seconds, so half of the way, also where the way was shortened. The 0.15 that
    // follow go past the end and must not carry him further.
    Live(0.1f);
    EXPECT_NEAR(hero.position.x, each.end.x / 2, 1e-3f);
    Live(0.15f);
    EXPECT_NEAR(Distance(hero.position, each.end), 0, 1e-3f) << hero.position.x << " " << hero.position.z;
    EXPECT_TRUE(move.isFinisheded());
  }
  hero.SetPosition({3.5f, 0, 0});
  SkillMove move;
  move.Init(0, &hero, ESkillMoveType::MOVE_TO_ATTACKER, 6, 1, true, 99);
  move.Start(2);
  // No time has passed since Start, so Finish itself must put him at the end of his way. From 3.5
  // that end lies behind him if he stands closer than between.
  move.Finish();
  EXPECT_NEAR(hero.position.x, 4 - between, 1e-3f);
}

}  // namespace
}  // namespace Game::Logic::Skill
