/*
 * Puts fighters on a small flat map, ties each to a mind and lets time pass, then checks which
 * skill, target and place the mind picked. No server answers: a local handler takes the skill
 * requests and writes them to casts and mostAside, which the tests read after Live(). The usual
 * order is Fighter() or Enemy(), then MindOf(), then Live(); some tests ask the mind directly
 * through SelectSkill() or SearchTarget() instead. The last test leaves fighters aside and counts
 * how the tree manager shares frames among plain agents.
 */
#include "fight/ai/battle_agent.h"

#include "entity/buff/buff_manager.h"
#include "entity/character_rage.h"
#include "entity/character_skills.h"
#include "entity/crowd.h"
#include "entity/skill/skill_manager.h"
#include "fight/ai/behaviour_tree_manager.h"
#include "net/proto/battle_messages.h"
#include "net/proto/enumerations.h"
#include "tests/entity/fixture.h"

namespace Game::Logic::TreeAI {
namespace {

using Entity::CharacterEntity;
using enum EBTStatus;
using enum PBProto::ESkillSlot;

/// Fighters that decide for themselves, on flat ground of 20 by 20 units. What they ask of the server is kept.
class Minds : public Entity::Map {
 protected:
  // Row numbers in ConfSkill. The first three rows aim at an enemy, while kSelf, with target = 0,
  // resolves to the caster itself.
  static constexpr int kNormal = 50, kRush = 51, kActive = 52, kSelf = 53;

  // Local service must be on, since the requests are meant to reach the handler registered below
  // rather than a connection.
  Minds() {
    MakeLand();
    Row("ConfSkill", kNormal, "target = 4, distance = 1, action_groups = {}");
    Row("ConfSkill", kRush, "target = 4, distance = 1, action_groups = {}");
    Row("ConfSkill", kActive, "target = 4, distance = 5, rules = 1, isnormal = 2, action_groups = {}");
    Row("ConfSkill", kSelf, "target = 0, action_groups = {}");
    LocalService::FightConstParam::attackTargetUpdateInterval = 1;
    auto& net = Common::Net::NetManager::GetInstance();
    net.enableLocalService = true;
    // A later request of the same attacker replaces its earlier one in casts, whereas mostAside
    // keeps the worst angle of all requests. The handler records the wish and starts no skill.
    net.RegisterClientMsgHandler<PBProto::UseSkill_C2S>(
        PBProto::ID_FIGHT_USESKILL, [this](int, const PBProto::UseSkill_C2S* request) {
          casts[request->attacker_id] = request->target_id;
          const CharacterEntity& caster = Character(request->attacker_id);
          const Vector3 way = Character(request->target_id).position - caster.position;
          // Two fighters on the same spot have no direction between them, so no angle is taken.
          if (way.Length() > 0) mostAside = std::max(mostAside, Angle(caster.tran()->forward(), way));
        });
  }

  // Adds a hero in fight mode who knows the normal skill. Begin() comes before the skill manager
  // is used. The entity list keeps the fighter, so the reference is good for as long as it stays
  // there.
  static CharacterEntity& Fighter(int id, EFightGroup group, Vector3 place) {
    PBProto::PBEntity record = Record(id, ECreatureType::Hero, group);
    record.modes = Entity::ENTITY_MODE_FIGHT;
    record.position = PBProto::PBPosition{{}, place.x, place.y, place.z};
    auto* const fighter = dynamic_cast<CharacterEntity*>(entities().AddEntity(record, false, true, false));
    fighter->skills().Begin();
    fighter->skills().manager()->AddSkill(kNormal, SKILLSLOT_NORMAL);
    return *fighter;
  }
  static CharacterEntity& Enemy(int id, Vector3 place) { return Fighter(id, EFightGroup::DEFENDER, place); }
  // Each call makes a scene object of its own for the agent, so several minds can live side by
  // side; Drive() then ties the agent to its fighter.
  static BattleAgent& MindOf(CharacterEntity& fighter) {
    auto& agent = engine::Scene::Create("mind").Add<BattleAgent>();
    agent.Drive(&fighter);
    return agent;
  }

  std::map<int, int> casts;  // whom each one wanted to hit last
  float mostAside = 0;       // how many degrees past its target one looked when it struck
};

TEST_F(Minds, ChooseTheNormalSkillThenTheRushThenTheActiveOne) {
  CharacterEntity& hero = Fighter(1, EFightGroup::ATTACKER, {});
  Skill::SkillManager& skills = *hero.skills().manager();
  skills.AddSkill(kRush, SKILLSLOT_RUSH);
  skills.AddSkill(kActive, SKILLSLOT_ACTIVE);
  const BattleAgent& mind = MindOf(hero);
  hero.rage().Set(100);
  // All three skills are ready at first. Each round puts the skill just chosen on a cooldown of
  // 10, so the next choice falls to the one behind it; after three rounds nothing is ready and the
  // answer is 0.
  for (const int skill : {kNormal, kRush, kActive, 0}) {
    EXPECT_EQ(mind.SelectSkill(), skill);
    skills.ChangeSkillCDTime(skill, 10, 0);
  }
  // The normal skill is made ready again, so that the two zeros below come from the state and the
  // missing fight mode and not from a cooldown.
  skills.ChangeSkillCDTime(kNormal, 0, 0);
  hero.SetCurrentStateId(ID::CAST_SKILL);
  EXPECT_EQ(mind.SelectSkill(), 0);
  hero.SetCurrentStateId(ID::STAND);
  hero.SetModes(0);
  EXPECT_EQ(mind.SelectSkill(), 0);
}

TEST_F(Minds, StayWithTheirTargetUnlessTheyAreTaunted) {
  CharacterEntity& hero = Fighter(1, EFightGroup::ATTACKER, {});
  Enemy(2, {2, 0, 0});
  Enemy(3, {4, 0, 0});
  hero.skills().manager()->AddSkill(kSelf, SKILLSLOT_ACTIVE);
  BattleAgent& mind = MindOf(hero);
  // Gives the number of the target found, or 0 if the search does not succeed.
  const auto target = [&](int skill) {
    return mind.SearchTarget(skill) == BT_SUCCESS ? mind.attackTarget()->entityId() : 0;
  };
  // Without a last target the nearer enemy wins: 2 units against 4.
  EXPECT_EQ(target(kNormal), 2);
  // The last target goes before the nearer one, but a skill for oneself ignores it.
  mind.SetLastTarget(&Character(3));
  EXPECT_EQ(target(kNormal), 3);
  EXPECT_EQ(target(kSelf), 1);

  Row("ConfBuff", 60, "iscontrol = 18");
  // Enemy 2 is the one who taunts, and 5 is the number by which DeleteBuff() finds the buff again.
  // While it lasts, 2 replaces the last target 3 for the normal skill.
  hero.buffMgr()->InsertBuff(2, 5, 60, 5, 1);
  EXPECT_EQ(target(kNormal), 2);
  EXPECT_EQ(target(kSelf), 1);
  hero.buffMgr()->DeleteBuff(5);
  // The taunt has not overwritten the last target: 3 is back once the buff is gone, and gives way
  // to 2 when it dies.
  EXPECT_EQ(target(kNormal), 3);
  Character(3).SetCurrentStateId(ID::DEATH);
  EXPECT_EQ(target(kNormal), 2);
}

TEST_F(Minds, GiveUpWhomTheyCannotReachButNotForEver) {
  CharacterEntity& hero = Fighter(1, EFightGroup::ATTACKER, {});
  Enemy(2, {0, 0, 30});  // no ground there
  MindOf(hero);
  Live(2);
  EXPECT_TRUE(casts.empty());
  // The enemy now stands on the ground. Having given it up before must not keep the hero from
  // striking it within the next 4 seconds.
  Character(2).SetPosition({0, 0, 6});
  Live(4);
  EXPECT_EQ(casts[1], 2);
}

TEST_F(Minds, StandAroundTheirTargetAndNotInEachOther) {
  Enemy(20, {});
  for (int id = 1; id <= 6; ++id) {
    // All six start almost on one spot, 0.2 units apart, and so would crowd the same side of the
    // target if they did not spread.
    MindOf(Fighter(id, EFightGroup::ATTACKER, {-6, 0, 0.2f * static_cast<float>(id)}));
  }
  Live(8);
  EXPECT_EQ(casts.size(), 6u);
  for (int id = 1; id <= 6; ++id) {
    const CharacterEntity& fighter = Character(id);
    EXPECT_EQ(casts[id], 20);
    EXPECT_EQ(fighter.currentStateId(), ID::STAND) << id;
    // The skill's distance of 1 is measured between the edges of the two bodies, so both radii are
    // added to it.
    const float reach = fighter.radius() + 1 + Character(20).radius();
    EXPECT_LE(Distance(fighter.position, Character(20).position), reach + 0.05f) << id;
    // Looking only at smaller numbers checks each of the 15 pairs once.
    for (int other = 1; other < id; ++other) {
      const float least = Entity::GetMinDistance(fighter, Character(other));
      EXPECT_GE(Distance(fighter.position, Character(other).position), least - 0.05f) << id << " and " << other;
    }
  }
}

TEST_F(Minds, LookAtWhomTheyStrikeAndNotAlongTheirWay) {
  const CharacterEntity& hero = Fighter(1, EFightGroup::ATTACKER, {});
  CharacterEntity& enemy = Enemy(2, {9, 0, 0});
  MindOf(Character(1)).SetLastTarget(&enemy);
  Live(0.5f);
  // The hero has been running along x; the enemy now appears beside it along z, a quarter turn
  // away. Striking without turning first would put mostAside near 90.
  enemy.SetPosition(hero.position + Vector3{0, 0, 1});
  Live(1);
  EXPECT_EQ(casts[1], 2);
  EXPECT_LT(mostAside, 3);
}

TEST_F(Minds, SeeStarsAlsoWhenTheyWereOnTheirWay) {
  constexpr int kDazzled = 6;  // ConfBuff
  CharacterEntity& hero = Fighter(1, EFightGroup::ATTACKER, {});
  CharacterEntity& enemy = Enemy(2, {9, 0, 0});
  MindOf(hero);
  // The hero is dazzled once while running to a standing target and once while chasing one that
  // moves.
  for (const bool isFleeing : {false, true}) {
    if (isFleeing) enemy.RunTo({9, 0, 9});
    Live(0.5f);
    // Without a hero on the run, the check for GIDDY would say nothing about breaking off a run.
    ASSERT_EQ(hero.currentStateId(), ID::RUN);
    hero.buffMgr()->InsertBuff(2, 1, kDazzled, 9, 1);
    Live(1);
    EXPECT_EQ(hero.currentStateId(), ID::GIDDY) << isFleeing;
    hero.buffMgr()->DeleteBuff(1);
  }
}

TEST_F(Minds, FollowTheirTargetAndServeTheNextCharacterAfresh) {
  CharacterEntity& hero = Fighter(1, EFightGroup::ATTACKER, {});
  CharacterEntity& runner = Enemy(2, {3, 0, 0});
  BattleAgent& mind = MindOf(hero);
  runner.SetCurrentStateId(ID::RUN);
  // The runner goes from x = 3 to x = 9, so the hero has to pass x = 5 to get at it.
  runner.characterStateManager().GetCurrentState()->AutoMove({9, 0, 0}, false, false, -1, true);
  Live(6);
  EXPECT_EQ(casts[1], 2);
  EXPECT_GT(hero.position.x, 5);

  mind.AddToBlackList(2);
  mind.SetCurrentTree("RunNextStage");
  // An unknown tree is logged and does not bring the fighting tree back, as the empty casts below
  // show.
  mind.SetCurrentTree("Sing");
  EXPECT_TRUE(log.Has("No behaviour tree: Sing"));
  casts.clear();
  Live(1);
  EXPECT_TRUE(casts.empty());  // others lead it
  // Drive() with another fighter drops the target and the black list. Otherwise enemy 2, listed
  // above, could not be struck by fighter 3.
  mind.Drive(&Fighter(3, EFightGroup::ATTACKER, {5, 0, 0}));
  EXPECT_FALSE(mind.HasTarget() || mind.IsInBlackList(2));
  Live(3);
  EXPECT_EQ(casts[3], 2);
}

/// Notes the frames in which it thinks.
struct Thinker final : BaseAgent {
  std::vector<int> frames;
  bool fails = false;

 private:
  // The name of the tree is ignored, so a name such as "any" will do. The throw comes before the
  // note, which leaves no frame behind for a failing thinker.
  Node Grow(std::string_view) override {
    return Forever([this] {
      if (fails) throw std::runtime_error("no idea");
      frames.push_back(engine::Clock::frame());
      return BT_SUCCESS;
    });
  }
};

struct Ticker final : engine::Component {
  void OnUpdate() override { BehaviourTreeManager::GetInstance().UpdateFrame(engine::Clock::delta()); }
};

TEST_F(Minds, MayTakeTurnsTwoInAFrame) {
  auto& manager = BehaviourTreeManager::GetInstance();
  std::vector<Thinker*> thinkers;
  for (int i = 0; i < 6; ++i) {
    thinkers.push_back(&engine::Scene::Create("thinker").Add<Thinker>());
    thinkers.back()->SetCurrentTree("any");
  }
  engine::Scene::Create("game").Add<Ticker>();
  // Old notes are cleared first, so count() speaks of the latest run alone.
  const auto live = [&](int frames, float seconds = 0.05f) {
    for (Thinker* const each : thinkers) each->frames.clear();
    Frames(frames, seconds);
  };
  const auto count = [&] {
    std::vector<std::size_t> counts;
    for (const Thinker* const each : thinkers) counts.push_back(each->frames.size());
    return counts;
  };
  live(10);
  EXPECT_EQ(count(), std::vector<std::size_t>(6, 10));  // each by itself

  manager.SetUpdateFlag(true);
  live(12);
  std::map<int, int> perFrame;
  for (const Thinker* const each : thinkers) {
    EXPECT_GE(each->frames.size(), 1u);
    // The counter grows with each thought noted for a frame, so a third one in the same frame
    // fails. Six thinkers at two a frame need three frames for a round.
    for (const int frame : each->frames) EXPECT_LE(++perFrame[frame], 2);
  }
  live(12, 0.3f);
  for (const std::size_t thoughts : count()) EXPECT_GE(thoughts, 1u) << "in long frames";
  // The first thinker throws at each turn; the last one in the row must still get its own.
  thinkers[0]->fails = true;
  live(24);
  EXPECT_GE(count()[5], 1u) << "the others think on";
  thinkers[0]->fails = false;
  manager.Pause();
  live(20);
  EXPECT_EQ(count(), std::vector<std::size_t>(6, 0));
  manager.Resume();
  // With the flag off each one thinks in every frame again: 3 frames, 3 thoughts. The manager is a
  // single shared instance, so both switches also have to be put back.
  manager.SetUpdateFlag(false);
  live(3);
  EXPECT_EQ(count(), std::vector<std::size_t>(6, 3));
}

}  // namespace
}  // namespace Game::Logic::TreeAI
