/*
 * Plays one server report for forty figures and checks that the messages alone lead them through
 * turning, walking, a skill, a passive move, two buffs, death and return. Tell spreads one
 * figure's actions over the report's 200 ms frames, Pass advances the client, and Watch notes the
 * states after each step. The test compares the noted words with one expected life, so an extra or
 * missing state fails it.
 */
#include "core/enum_names.h"
#include "entity/character_skills.h"
#include "fight/battle_msg_handler.h"
#include "tests/entity/figures.h"
#include "tests/fight/fixture.h"

namespace Game::Logic::Entity {
namespace {

using namespace PBProto;
using enum EFightActionType;
using support::Act;

/// Twenty heroes and twenty monsters in the arena, with rocks between them, who only do what the server says.
class Crowd : public FiguresOn<Fight::Arena> {
 protected:
  static constexpr int kCount = 40;
  static constexpr float kFrame = 0.05f;

  Crowd() {
    Common::Net::BattleMsgHandler::GetInstance().Register();
    entities().RemoveAllEntity();
    Common::AssetManager::GetInstance().Dispose();  // the arena has asked for its own, before there were any
    MakeLand();
    // Both sides start 8 units from x = 0 and have to cross it, so those whose row meets a rock
    // must walk around it. Id 10, at z = 0.5, is one of them.
    for (const float z : {-5.0f, 0.0f, 5.0f}) {
      engine::SceneObject& rock = engine::Scene::Create("rock");
      rock.transform().SetPosition({0, 0, z});
      rock.Add<engine::NavObstacle>().radius = kRock;
    }
    AddEntity_S2C all;
    for (int id = 1; id <= kCount; ++id) {
      PBEntity record = IsHero(id) ? Record(id) : Record(id, ECreatureType::Monster, EFightGroup::DEFENDER);
      record.custom_model_id = 1;
      record.run_speed = 8;
      record.position = PBPosition{{}, StartOf(id).x, 0, StartOf(id).z};
      all.entity.push_back(record);
    }
    Receive(ID_ADD_ENTITY, all);
    for (CharacterEntity* const each : Everybody()) each->skills().Begin();
  }

  static bool IsHero(int id) { return id <= kCount / 2; }
  static Vector3 StartOf(int id) {
    // Rows lie 0.9 apart from -8.5 to 8.6, within the land's 10; ids 20 and 40 take the first row.
    return {IsHero(id) ? -8.0f : 8.0f, 0, static_cast<float>(id % (kCount / 2)) * 0.9f - 8.5f};
  }
  static std::vector<CharacterEntity*> Everybody() {
    std::vector<CharacterEntity*> all = entities().GetEntityList(EFightGroup::ATTACKER);
    const auto others = entities().GetEntityList(EFightGroup::DEFENDER);
    all.insert(all.end(), others.begin(), others.end());
    return all;
  }

  /// What the server says of one of them, a few moments later for each.
  static void Tell(FightReport_S2C& report, int id) {
    const auto at = [&](double seconds, EFightActionType type, std::vector<int> numbers, int target) {
      // Id 3 at 0.4 s comes to 490 ms, which is frame 2 with an offset of 90. The last action
      // falls at 15.18 s, in frame 75; at() throws if the report has too few frames.
      const int milliseconds = static_cast<int>(seconds * 1000) + id % 7 * 30;
      report.frame.at(static_cast<std::size_t>(milliseconds / 200))
          .action.push_back(Act(type, std::move(numbers), target, id, milliseconds % 200));
    };
    const Vector3 start = StartOf(id);
    const int x = static_cast<int>(start.x * 1000), z = static_cast<int>(start.z * 1000);
    // Buff ids are made from the figure's id, 101 to 140 and 201 to 240, so the two ranges do not
    // meet.
    const int skill = IsHero(id) ? 100101 : 200101, dizzy = 100 + id, sheep = 200 + id;
    at(0.4, FIGHT_ACTION_ROTATE, {x, 99'000, 200}, id);
    at(1, FIGHT_ACTION_WALK, {-x, z}, id);
    at(5, FIGHT_ACTION_USE_SKILL_NEW, {skill, 0, skill}, id % kCount + 1);
    at(8, FIGHT_ACTION_PASSIVE_WALK, {0, 8000, -x / 2, z, 1}, id);
    at(9.5, FIGHT_ACTION_INSERT_BUFF, {dizzy, 6, 9000, 1}, id);
    at(10.5, FIGHT_ACTION_DELETE_BUFF, {dizzy}, id);
    at(11, FIGHT_ACTION_INSERT_BUFF, {sheep, 11, 9000, 1}, id);
    at(12, FIGHT_ACTION_DELETE_BUFF, {sheep}, id);
    at(13, FIGHT_ACTION_DEAD, {0}, id);
    at(14, FIGHT_ACTION_RELIVE, {500, 0, 500, 0}, id);
    at(15, FIGHT_ACTION_DEAD, {0}, id);
  }

  /// Writes down who has changed.
  void Watch() {
    for (CharacterEntity* const each : Everybody()) {
      std::string& seen = lives_[each->entityId()];
      const std::string now = (each->sheepState ? "sheep" : core::EnumName(each->currentStateId())) + " ";
      // The blanks make this compare whole words. It works for the first word too because the test
      // seeds each life with a blank; without that the first state would be noted twice.
      if (!seen.ends_with(" " + now)) seen += now;
      if (each->currentStateId() == ID::RUN) {
        for (const float z : {-5.0f, 0.0f, 5.0f}) EXPECT_GT(Distance(each->position, {0, 0, z}), kRock - 0.1f);
      }
    }
  }
  void Pass(float seconds) {
    for (float time = 0; time < seconds - kFrame / 2; time += kFrame) {
      Go(kFrame);
      Common::MonoPoolManager::GetInstance().UpdateFrame(kFrame);
      Common::AutoLoadManager::GetInstance().UpdateFrame(kFrame);
      // States are sampled once a step, so one that begins and ends inside a step goes unseen.
      Watch();
    }
  }

  static constexpr float kRock = 1.5f;
  std::map<int, std::string> lives_;
};

TEST_F(Crowd, LivesDiesAndComesBackByTheServersMessagesAlone) {
  for (int id = 1; id <= kCount; ++id) lives_[id] = " ";
  FightReport_S2C report = support::Report({});
  for (int tick = 0; tick < 100; ++tick) report.frame.push_back(support::Frame(tick, {}));
  for (int id = 1; id <= kCount; ++id) Tell(report, id);
  replay().SetFightReportId(report.id);
  Receive(ID_FIGHT_REPORT, report);
  Push(Common::GEFightStarted);

  Pass(0.95f);
  // 0.95 s lies after the last turn, sent at 0.58 s, and before the first walk at 1 s.
  for (const CharacterEntity* const each : Everybody()) EXPECT_NEAR(each->direction().z, 1, 0.01f);
  Pass(4);
  for (const CharacterEntity* const each : Everybody()) {
    // 4.95 s is just before the first skill. Crossing 16 units at speed 8 takes 2 s, which leaves
    // time for detours.
    EXPECT_LT(std::abs(each->position.x + StartOf(each->entityId()).x), 0.2f) << each->entityId();
  }
  Pass(14);
  for (const auto& [id, life] : lives_) {
    EXPECT_EQ(life,
              " STAND RUN STAND CAST_SKILL STAND PASSIVE_MOVE STAND GIDDY STAND sheep STAND DEATH RELIVE STAND DEATH ")
        << id;
  }
  EXPECT_TRUE(entities().entityList().empty());
}

}  // namespace
}  // namespace Game::Logic::Entity
