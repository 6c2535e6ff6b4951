/*
 * Plays the fight actions one after another in a single arena and checks the whole visible effect
 * of each. A snapshot of everybody is taken before and after an action, the differences are
 * written as one line of text, and the events heard meanwhile are added at its end. That line is
 * compared with the expected one in the table. At the end the kinds that were played are held
 * against the handler factory, so a kind with a handler but without a case here makes the test
 * fail.
 */
#include "core/enum_names.h"
#include "core/format_text.h"
#include "entity/buff/buff_manager.h"
#include "entity/character_effects.h"
#include "entity/character_rage.h"
#include "entity/fsm/cs_move_manager.h"
#include "entity/skill/bullet_manager.h"
#include "fight/headinfo/head_info_mgr.h"
#include "tests/fight/fixture.h"

namespace Game::Logic::Fight {
namespace {

/// One fight in which every kind of action occurs. After each one the test compares what has changed about everybody
/// with what has been said of it.
class EveryAction : public Arena {
 protected:
  using Look = std::map<std::string, std::string>;

  // The rows must stand before the actions that name them: 90 is given to many actions as the way
  // of being hit, 91 makes bullets, 92 stops the time, 93 is the prompt of a helper and 94 a state
  // of the camera.
  EveryAction() {
    // Who is hit by action 90 is seen to rise.
    Row("ConfTriggerAnimation", 90, "floating = 1, floating_uptime = 0.1, floating_downtime = 0.1");
    AddBullets();
    Row("ConfAction", 92, "is_stop_tick_show = 1, stop_tick_show_time = 0.1, stop_tick_show_animationid = 3");
    Row("ConfActionStopTickAnimation", 3, "effect_type = 0");
    Row("ConfPassive", 93, "skill_prompt = 'Together!'");
    Row("ConfCommonParam", 94, "param1 = 'far'");
    const std::pair<int, const char*> kTold[] = {{Common::GEFloatText, "text"},
                                                 {Common::GEShowBattlePrompt, "prompt"},
                                                 {Common::GEFightSkillAnimation, "shows"},
                                                 {Common::GENoticeFightInterrupSkill, "interrupted"},
                                                 {Common::GENoticeFightDispelBuff, "dispelled"},
                                                 {Common::GENoticeFightKill, "killed"},
                                                 {Common::GENoticeUseSkill, "uses"}};
    // The name is copied into the lambda because the loop variable it refers to is gone when the
    // event comes. What it points to is a literal and lives on.
    for (const auto& [event, name] : kTold) {
      Common::ClientEventManager::GetInstance().RegisterEvent(
          event, [this, name = name](const Common::ClientEvent& each) { Hear(name, each.eventParams()); });
    }
    Live(0.1f);
  }

  // Writes an event as its short name followed by its arguments. Characters appear as # and their
  // id, so a prompt from 1 about 7 reads "prompt #1 #7 0".
  void Hear(const std::string& name, const core::List& numbers) {
    told_ += (told_.empty() ? "" : "; ") + name;
    for (const core::Value& each : numbers) {
      const auto* const character = each.object<Entity::CharacterEntity>();
      told_ += " " + (character ? "#" + std::to_string(character->entityId()) : each.ToString());
    }
  }

  static std::string Place(engine::Vector3 place) {
    // Rounding -0.04 gives -0, which would be printed as "-0.0" and look like a change. Adding
    // 0.0f turns it into plain 0.
    const auto tenths = [](float number) { return std::round(number * 10) / 10 + 0.0f; };  // and no -0
    return core::FormatText("{0:F1},{1:F1}", {tenths(place.x), tenths(place.z)});
  }
  // The snapshot is a flat map from a name such as "7 hp" to its value as text, so that two of
  // them can be compared without knowing what they hold. A new entry here widens what every case
  // is tested for, and expected lines may need it too.
  static Look LookAround() {
    Look look;
    for (Entity::EntityBase* const entity : entities().entityList()) {
      // The cast is to a reference and throws for an entity that is no character. Landmarks and
      // clones pass it as well, as their cases show.
      auto& each = dynamic_cast<Entity::CharacterEntity&>(*entity);
      const std::string id = std::to_string(each.entityId()) + " ";
      // Full details are kept for the two fighters. Others who come and go are told by place and
      // life alone, which keeps their lines short.
      if (id != "1 " && id != "7 ") {
        look[id + "stands at"] = Place(each.position) + " with " + std::to_string(each.hp);
        continue;
      }
      look[id + "hp"] = std::to_string(each.hp) + "/" + std::to_string(each.maxHp);
      look[id + "rage"] = std::to_string(each.rage().now()) + "/" + std::to_string(each.rage().most());
      look[id + "shield"] = std::to_string(each.shieldValue);
      look[id + "speed"] = std::to_string(static_cast<int>(each.runSpeed()));
      look[id + "at"] = Place(each.position);
      look[id + "faces"] = Place(each.direction());
      look[id + "is"] = core::EnumName(each.currentStateId());
      look[id + "goes"] = each.characterStateManager().GetMoveManager().IsMoving() ? "on" : "nowhere";
      look[id + "line"] = each.effects().attack() ? "red" : "none";
      // The id of the buff is part of the key, its template, count and time are the value. An
      // update therefore shows as a changed value, while a removal shows as "no 7 buff 5".
      each.buffMgr()->Foreach([&](Buff::BuffInfo& buff) {
        look[id + "buff " + std::to_string(buff.entityId())] =
            core::FormatText("{0} x{1} {2:F1}s", {buff.templateId(), buff.count, buff.leftTime});
      });
    }
    for (const int id : {5, 6}) {
      if (Entity::BulletManager::GetInstance().GetBullet(id)) look["bullet " + std::to_string(id)] = "flies";
    }
    look["time"] = engine::Clock::timeScale == 0 ? "stands still" : "goes on";
    return look;
  }

  /// "7 hp 990/1000; text 7 1 -10 0": what is new, and what has been told of it.
  std::string PlayAndCompare(PBProto::EFightActionType type, const std::vector<int>& numbers, int target,
                             int attacker) {
    // No frame passes between the two snapshots, so running characters and the remaining time of
    // buffs cannot add changes that the action did not make.
    const Look before = LookAround();
    told_.clear();
    std::string changes = Play(type, numbers, target, attacker) ? "" : "refused";
    const Look after = LookAround();
    const auto tell = [&](const std::string& change) { changes += (changes.empty() ? "" : "; ") + change; };
    // The map is sorted by name, and so are the changes: "faces" comes before "goes", and "goes"
    // before "is". Expected lines must keep to that order, with vanished entries after the changed
    // ones and events last.
    for (const auto& [name, value] : after) {
      const auto old = before.find(name);
      if (old == before.end() || old->second != value) tell(name + " " + value);
    }
    for (const auto& [name, value] : before) {
      if (!after.contains(name)) tell("no " + name);
    }
    // Float texts and other news may come some frames after the action, so they get 0.25 s.
    // Changes of state in that time are not listed, as the second snapshot has been taken already.
    Live(0.25f);
    if (!told_.empty()) tell(told_);
    return changes;
  }

  /// Everybody who lives stands again, at its place.
  static void Rest() {
    // A case may have frozen the time, and that must be undone before the 0.3 s in which earlier
    // moves and effects can run out.
    if (FreezeFrameManager::GetInstance().IsFrozen()) FreezeFrameManager::GetInstance().UnfreezeFrame();
    Live(0.3f);
    for (const int id : {1, 7}) {
      Entity::CharacterEntity& each = Character(id);
      // The dead stay dead, since the cases of revival start from a dead number 7. Place and
      // direction are reset for both: 1 stands at x = 1 and 7 at x = 7, face to face.
      if (!each.IsDead()) each.characterStateManager().SetCurrentID(ID::STAND, true);
      each.SetPosition({static_cast<float>(id), 0, 0});
      each.SetDirection({id == 1 ? 1.0f : -1.0f, 0, 0}, 0, true);
    }
  }

 private:
  // What has been heard since the last action began; PlayAndCompare empties it before each one.
  std::string told_;
};

// The order of the cases matters, because Rest resets neither life, rage, shield nor buffs. The
// life of 7 goes 990, 970, 950, 955, 960, 950, then 1500 of 2000, and later 0, 500 and 0 again. A
// case put in between changes what the following ones have to expect.
TEST_F(EveryAction, DoesWhatItSays) {
  const struct {
    PBProto::EFightActionType type;
    // Places and times come in thousandths: {1500, -2000} means x = 1.5 and z = -2.0, and a buff
    // given as {5, 1, 2500, 2} has id 5, template 1, 2.5 s left and a count of 2.
    std::vector<int> numbers;
    // An empty text demands that the action is accepted and changes nothing that is looked at;
    // "refused" means that its handler returned false.
    std::string seen;
    int target = 7, attacker = 1;
  } cases[] = {
      {FIGHT_ACTION_HIT, {}, "refused"},
      {FIGHT_ACTION_HURT, {10, 990, 0, 0, 0}, "7 hp 990/1000; text 7 1 -10 0"},
      {FIGHT_ACTION_HURT, {20, 970, 90, 2, 0}, "7 hp 970/1000; 7 is HIT_FLOATING; text 7 2 -20 0"},
      {FIGHT_ACTION_HURT, {20, 950, 90, 0, 0, 0, 1}, "7 hp 950/1000; 7 is HIT; text 7 1 -20 0"},
      {FIGHT_ACTION_CURE, {5, 955, 90}, "7 hp 955/1000; 7 is HIT_FLOATING; text 7 5 +5 0"},
      {FIGHT_ACTION_SUCK_HP, {5, 960}, "7 hp 960/1000; text 7 5 +5 0"},
      {FIGHT_ACTION_BACK_DAMAGE, {10, 950}, "7 hp 950/1000; text 7 6 -10 0"},
      {FIGHT_ACTION_DODGE, {}, "text 7 4  0"},
      {FIGHT_ACTION_PODUN, {}, ""},
      {FIGHT_IMMUNE, {90}, "7 is HIT_FLOATING; text 7 30  0"},
      {FIGHT_SHIELD, {50}, "7 shield 50"},
      {FIGHT_MAX_HP, {2000, 0, 1500, 0}, "7 hp 1500/2000"},
      {FIGHT_CHANGE_ENERGY, {1, 20, 90}, "7 is HIT_FLOATING; text 7 15 20 0"},
      {FIGHT_ACTION_MAX_ENERGY, {200}, "7 rage 0/200"},
      {FIGHT_CHANGE_ARTIFACT_ENERGY, {40}, "7 rage 40/200"},
      {FIGHT_ACTION_CAPABILITY_SYNC, {1, 70, 6}, "7 speed 6"},

      {FIGHT_ACTION_INSERT_BUFF, {5, 1, 2500, 2}, "7 buff 5 1 x2 2.5s"},
      {FIGHT_ACTION_UPDATE_BUFF, {5, 1500, 3}, "7 buff 5 1 x3 1.5s"},
      {FIGHT_ACTION_DELETE_BUFF, {5}, "no 7 buff 5"},
      {FIGHT_DISPEL, {90, 1, 10, 4}, "7 is HIT_FLOATING; dispelled 1 7 {10: 4}"},
      {FIGHT_ACTION_BE_TAUNT, {90}, "7 is HIT_FLOATING"},

      {FIGHT_ACTION_USE_SKILL, {100101, 0, 1}, "1 is CAST_SKILL; uses 1 100101"},
      {FIGHT_ACTION_USE_SKILL_NEW, {100101, 0, 1, 1, 7, 0, 7}, "1 is CAST_SKILL; uses 1 100101"},
      {FIGHT_ACTION_HELP, {93}, "prompt #1 #7 0"},
      {FIGHT_ACTION_ANIMATION, {1}, "1 is SKILL_ANIMATION; shows 1"},
      {FIGHT_ACTION_CANCEL_DELAY_ACTION, {4, 5}, "interrupted 4 7; interrupted 5 7"},
      {FIGHT_CHANGE_LOCK_TARGET, {}, "1 line red"},
      {FIGHT_ACTION_CHANGE_CAMERA_STATE, {94}, ""},
      {FIGHT_STOP_TICK_SHOW, {92, 7}, "time stands still"},

      {FIGHT_ACTION_ADD_BULLET, {91, 5}, "bullet 5 flies"},
      {FIGHT_ACTION_BULLET_BOUNCE, {5}, ""},
      {FIGHT_ACTION_DELETE_BULLET, {5}, "no bullet 5"},
      {FIGHT_ACTION_BULLET_BOUNCE, {91, 6}, "bullet 6 flies"},

      {FIGHT_ACTION_WALK, {1, 9000, 0}, "7 faces 1.0,0.0; 7 goes on; 7 is RUN"},
      {FIGHT_STOP_MOVE, {}, ""},
      {FIGHT_ACTION_PASSIVE_WALK, {0, 3000, 9000, 0, 1}, "7 goes on; 7 is PASSIVE_MOVE"},
      {FIGHT_ACTION_WALK_WITH_ANIMATION, {1, 3000, 9000, 0}, "7 faces 1.0,0.0; 7 goes on; 7 is SKILL_ANIMATION"},
      {FIGHT_ACTION_WINKMOVE, {9000, 0, 100}, "7 faces 1.0,0.0; 7 is WINKER_MOVE"},
      {FIGHT_ACTION_CHANGE_POSITION, {1500, -2000}, "7 at 1.5,-2.0"},
      {FIGHT_ACTION_ROTATE, {1000, 5000, 0}, "1 faces 0.0,1.0"},
      {FIGHT_ACTION_ASSAULT, {1, 2, 3}, ""},
      {FIGHT_ACTION_BEAT_PULL, {0, 0, 0, 0, 0, 0}, "refused; 7 faces 1.0,0.0"},
      {FIGHT_ACTION_BEAT_BACK, {0, 0, 0, 0, 0, 0}, "refused"},  // it faces its attacker already

      {FIGHT_ADD_LANDMARK, {30, 1000, 2000}, "30 stands at 1.0,2.0 with 0"},
      {FIGHT_CLEAR_LANDMARK, {30}, "no 30 stands at"},
      {FIGHT_CLONE_ACTOR, {20, 2000, -4000, 99900, 103}, "20 stands at 2.0,-4.0 with 1000"},

      {FIGHT_ACTION_DEAD, {1}, "7 hp 0/2000; 7 is DEATH; killed 1 7 1; prompt #1 #7 1"},
      {FIGHT_ACTION_RELIVE, {500, 0, 500}, "7 hp 500/2000; 7 is RELIVE; text 7 5 +500 0"},
      {FIGHT_ENTER_RESURGENCE, {0, 1}, "7 is SKILL_ANIMATION"},
      {FIGHT_ENTER_RESURGENCE, {0, 0}, "7 hp 0/2000; 7 is DEATH"},
  };
  // Being a set, it counts a kind once however many cases it has.
  std::set<PBProto::EFightActionType> kinds;
  for (const auto& each : cases) {
    Rest();
    kinds.insert(each.type);
    EXPECT_EQ(PlayAndCompare(each.type, each.numbers, each.target, each.attacker), each.seen)
        << static_cast<int>(each.type);
  }
  // The caster of a skill moves with it, and is interrupted.
  Rest();
  // The skill is begun outside the comparison, so that the line tells just what the second action
  // adds to a cast that is under way.
  Play(FIGHT_ACTION_USE_SKILL, {100101, 0, 1});
  EXPECT_EQ(PlayAndCompare(FIGHT_ACTION_SKILL_WALK, {100101, 3000, 3000, 0, 1}, 1, 1), "1 goes on");
  Play(FIGHT_ACTION_USE_SKILL, {100101, 0, 1});
  EXPECT_EQ(PlayAndCompare(FIGHT_ACTION_INTERRUPT, {9}, 1, 7), "1 is STAND; interrupted 9 1");
  kinds.insert({FIGHT_ACTION_SKILL_WALK, FIGHT_ACTION_INTERRUPT});

  // Compares both ways for each number up to 120: a kind that was played must have a handler, and
  // a kind that was not must have none. Whoever adds a handler has to add its case and raise the
  // count below.
  for (int type = 0; type <= 120; ++type) {
    const auto kind = static_cast<PBProto::EFightActionType>(type);
    auto* const handler = Skill::SkillActionHandlerFactory::Create(kind);
    EXPECT_EQ(handler != nullptr, kinds.contains(kind)) << type;
    if (handler) handler->Release();
  }
  EXPECT_EQ(kinds.size(), 48u);
  // A kind without a handler goes through the replay as well, to show that it is named in the log.
  replay().HandleFightAction(Act(FIGHT_ACTION_CRITI, {}));
  EXPECT_TRUE(log.Has("FIGHT_ACTION_CRITI not handle."));
}

}  // namespace
}  // namespace Game::Logic::Fight
