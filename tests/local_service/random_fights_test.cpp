/*
 * Plays many short fights with random configuration and random teams, while a simulated client
 * interferes at random moments, and checks that they end and leave nothing behind. Design()
 * replaces the configuration sheets with nonsense drawn from a seed. PlayOne() then runs a fight,
 * with Meddle() called both between frames and from inside message handling, and finishes with
 * EndBuffs() and Leave(), which look for leftovers. The seed of a fight fixes its random draws, so
 * a failure can be played again.
 */
#include <chrono>
#include <iostream>

#include "local_service/fighters/bullet_manager.h"
#include "local_service/scene_msg_handler.h"
#include "net/proto/common_messages.h"
#include "script/config/lua_data_manager.h"
#include "tests/local_service/fixture.h"

namespace Game::LocalService {
namespace {

using namespace PBProto;
using Common::EFightGroup;

/// Heroes, skills and buffs that nobody would design. `seed` stands before it.
constexpr std::string_view kNonsense = R"(
  math.randomseed(seed)
  local int = math.random
  local function num(low, high) return int(low * 100, high * 100) / 100 end
  local function one(...) return (select(int(select('#', ...)), ...)) end
  local function list(most, make) local all = {} for i = 1, int(0, most) do all[i] = make() end return all end
  local function sheet(name, count, make)
    local rows = {keys = {}}
    for id = 1, count do
      rows.keys[id], rows[id] = id, make(id)
      rows[id].id = id
    end
    _G[name] = rows
  end

  local attributes = {10, 30, 50, 90, 100, 110, 120, 130, 140, 150, 160, 170, 180, 190, 230, 240, 250, 260, 270, 340, 430, 480}
  local function attr() return {att = attributes[int(#attributes)] + int(0, 4), num = one(num(-1, 1), num(-1, 1), int(-200, 500))} end
  local function effect() return one(0, 0, int(0, 20), int(99, 115), 200) end
  local function buffs() return list(2, function()
    return {buff_target = int(0, 1), buff_pro = num(0, 1), special = int(0, 13), buffid = int(62) .. ";" .. int(62)}
  end) end
  local function damage(row)
    row.damage_type, row.damage_act1, row.damage_act2 = one(0, 1, 1, 1, 2, 2, 5, 17), num(-0.2, 2), num(0, 1)
    row.damage_att, row.damage_act3 = one(0, -1, -2, -3, -4, 30, 50), num(0, 0.5)
    return row
  end

  sheet("ConfHero", 30, function() return {name = "?", radius = num(0, 1), delete_time = num(0, 1), race = int(0, 6), job = int(-1, 6),
    character_type = one(0, 0, 2, 4, 8, 99), hp_init = int(0, 900), hp_add_lv = int(0, 60), atk_init = int(0, 150), atk_add_lv = int(0, 9),
    def_init = int(-50, 300), def_add_lv = int(0, 9), skill_normal = int(0, 62), skill_active = int(0, 62), start_skill = int(0, 62)} end)
  sheet("ConfSkill", 60, function() return {isnormal = int(0, 2), cd = num(0, 2), common_cd = num(0, 1), target = int(0, 6),
    distance = num(0, 9), keep_time = num(0, 2), energy_cost = int(-1, 120), start_time = one(0, num(0, 1)), pro_cd = int(0, 1),
    end_type = one(0, 0, 0, 1), order = int(0, 3), action_groups = list(2, function()
      return {single_action = list(4, function() return int(82) end), single_time = list(4, function() return num(0, 1.5) end)}
    end)} end)
  sheet("ConfAction", 80, function() return damage {bullet_type = one(0, 0, 0, 1, 1, 2, 5), range = int(0, 2), range_element1 = num(-1, 9),
    range_element2 = one(360, num(0, 9)), number = int(-1, 6), target = int(0, 6), rules = int(0, 13), start_point = int(0, 1),
    bullet_speed = num(0, 9), energy_get = int(-20, 60), energy_send = int(-20, 60), less_active1 = one(0, num(-1, 1)),
    less_active2 = one(0, num(-1, 1)), health = int(0, 6), health_num = num(0, 1), add_damage = num(-0.5, 1), istan = int(0, 1),
    tan_radius = num(0, 5), tan_max = int(-1, 4), isreact = int(0, 1), tan_add = num(0, 1), attlist = list(2, attr), bufflist = buffs()} end)
  sheet("ConfBuff", 60, function() return damage {effect_type = int(0, 3), rank = int(1, 4), level = int(1, 3), rule = int(0, 5),
    keep_time = one(num(0, 3), num(0, 3), -1), single_time = one(0, num(0, 1)), isfirst = int(0, 1), react_pro = one(1, num(0, 1)),
    iscontrol = effect(), isabnorma = effect(), ban = list(2, effect), radiu = num(0, 5), target = int(0, 6), number = int(0, 6),
    end_type = int(0, 3), islink = int(0, 2), param = num(-0.2, 1.2), direction = int(0, 1), attlist = list(2, attr),
    borrow_list = list(1, attr)} end)
  sheet("ConfHalo", 4, function() return {buff_id = {int(62)}, race_list = list(1, function() return {race_id = int(0, 6), num = int(1, 3)} end)} end)
  sheet("ConfMonsterEnhance", 3, function() return {model_scale = num(0, 2), monster_type = one(2, 3, 4), att_list = list(2, function()
    return {att = attributes[int(#attributes)] + int(0, 4), scale_num = num(-0.5, 1)} end)} end)
)";

/// Plays fights of random teams, in the middle of which the client does what it likes.
class RandomFights : public LocalFight {
 protected:
  // Gives 0 to limit - 1; Anybody() relies on the limit being excluded when it uses the result as
  // an index.
  static int Below(int limit) { return engine::Random::Range(0, limit); }
  static std::vector<FormationHero> Team() {
    std::vector<int> templates(static_cast<std::size_t>(Below(5) + 1));
    // Gives ids from 1 to 31, while the nonsense has 30 heroes, so now and then a member has no
    // row.
    for (int& id : templates) id = Below(31) + 1;
    auto team = Battle::Team(templates, Below(60));
    for (FormationHero& hero : team) hero.assist_id = Below(3) == 0 ? 101 : 0;
    return team;
  }
  static CCharacter* Anybody() {
    const auto all = CEntityManager::GetInstance().GetAllEntity();
    return all.empty() ? nullptr : all[static_cast<std::size_t>(Below(static_cast<int>(all.size())))];
  }

  void Design(std::uint64_t seed) {
    // The seed becomes a Lua global ahead of the script, whose first line passes it to
    // math.randomseed, so one seed yields one set of sheets. Many references overshoot on purpose:
    // skills name actions up to 82 of 80, and buffs are named up to 62 of 60.
    Run("seed = " + std::to_string(seed) + std::string(kNonsense));
    // The sheets were replaced as a whole, so rows already read from the old ones must be let go.
    script::LuaDataManager::GetInstance().Dispose();
  }

  /// What a client may do at any moment, also while it is told something.
  void Meddle() {
    CCharacter* const somebody = Anybody();
    // What is done below can send messages whose handler meddles again. The depth limits this to
    // three calls within each other.
    if (!somebody || depth_ > 2) return;
    ++depth_;
    const int id = somebody->id, skill = Below(62);
    switch (Below(9)) {
      case 0:
        Battle::Send(ID_FIGHT_PAUSE, EmptyMsg());
        Battle::Send(ID_LOCAL_FIGHT_START, EmptyMsg());
        break;
      case 1:
        somebody->ReduceHp(somebody->formulaAttr.hp);
        break;
      case 2:
        somebody->Kill();
        break;
      case 3:
        Battle::Send(ID_FIGHT_INTERRUPT_SKILL, InterruptSkill_C2S{{}, id, skill});
        break;
      case 4:
        // A guess near the fighter's own id, so it may name a bullet, something else or nothing.
        Battle::Send(ID_FIGHT_BULLET_FINISH, BulletFinish_C2S{{}, id + Below(9)});
        break;
      case 5:
        somebody->RecoveryHealth();
        break;
      case 6:
        if (Below(10) == 0) {
          // Leaving gives no result to wait for, so the flag ends the loops in PlayOne(). It is
          // set before sending, since the messages may come back here.
          left_ = true;
          Battle::Send(ID_FIGHT_EXIT_SCENE, ChangeScene_C2S{{}, 3, {}, {}});
          Battle::Send(ID_CHANGE_SCENE, ChangeScene_C2S{{}, 3, Team(), Team()});
        }
        break;
      default:
        // The target is one of the four ids from the caster's own upwards: itself, a neighbour or
        // nobody.
        Battle::Send(ID_FIGHT_USESKILL, UseSkill_C2S{{}, skill, id, id + Below(4), {}});
    }
    --depth_;
  }

  /// Remembers everybody and everything that the fight uses now.
  void Remember() {
    for (CCharacter* const fighter : CEntityManager::GetInstance().GetAllEntity()) {
      // These pointers must not keep anything alive: Leave() expects each of them to turn empty
      // once its object is gone.
      used_.emplace_back(fighter);
      for (const auto& buff : fighter->buffMgr.buffs()) used_.emplace_back(buff.get());
    }
  }

  void PlayOne() {
    left_ = false;
    used_.clear();
    // One battle serves all the fights and its counts add up, so the end of this fight is a result
    // beyond those already counted.
    const int results = battle->count(ID_FIGHT_TEST_BATTLE_RESULT);
    // Between 1/60 and 12/60 of a second, constant throughout a fight.
    const float frame = static_cast<float>(1 + Below(12)) / 60;
    // EndBuffs() switched this off after the fight before.
    battle->thinks = true;
    battle->Start(Team(), Team());
    if (Below(4) == 0) CSceneManager::GetInstance().CreateGuajiHeros(CSceneMsgHandler::ToHeroDataList(Team()), true);
    battle->onMessage = [this](int) {
      if (Below(150) == 0) Meddle();
    };
    float time = 0;
    const auto over = [&] { return left_ || battle->count(ID_FIGHT_TEST_BATTLE_RESULT) > results; };
    for (; time < 20 && !over(); time += frame) {
      battle->Frame(frame);
      if (Below(20) == 0) Meddle();
      if (Below(20) == 0) Remember();
    }
    // From here the fight runs undisturbed. The time goes on from where it was, so a fight still
    // open after 20 seconds gets another 20 to end by itself.
    battle->onMessage = nullptr;
    for (; time < 40 && !over(); time += frame) battle->Frame(frame);
    EXPECT_TRUE(over()) << "it does not end";
    EndBuffs();
    Leave();
  }

  /// Nothing of a buff stays when it has ended.
  void EndBuffs() {
    // Thinking stops and the fight is paused first, so that nobody starts anything new while buffs
    // and bullets are being ended.
    battle->thinks = false;
    Battle::Send(ID_FIGHT_PAUSE, EmptyMsg());
    battle->Frame(4);  // whoever is to return does so now
    CBulletManager::GetInstance().Clear();
    // The second round also ends what the first one may have set off.
    for (int i = 0; i < 2; ++i) {
      for (CCharacter* const fighter : CEntityManager::GetInstance().GetAllEntity()) fighter->CancelFightMode();
      battle->Frame(0.01f);
    }
    for (const CCharacter* const fighter : CEntityManager::GetInstance().GetAllEntity()) {
      EXPECT_EQ(fighter->buffMgr.buffs().size(), 0u);
      EXPECT_EQ(fighter->buffMgr.castBuffs().size(), 0u);
      EXPECT_TRUE(fighter->formulaState.IsFree());
      for (const int layer : {ATTR_TYPE_BUFF, ATTR_TYPE_SKILL}) {
        // The nonsense uses attributes from 10 to 480 + 4, all within this range. The rest has to
        // be exactly 0: even a trace left by rounding fails.
        for (int id = 10; id < 500; ++id) {
          const float rest = fighter->formulaAttr.GetAttrInternal(id, layer, 0);
          EXPECT_EQ(rest, 0) << "attribute " << id << " on layer " << layer;
        }
      }
    }
  }

  /// Nobody holds what is gone.
  void Leave() {
    // Also takes in what appeared since the last random call, then the scene changes and one frame
    // passes before anything is counted.
    Remember();
    CSceneManager::GetInstance().OnChangeScene(2);
    battle->Frame(0.01f);
    EXPECT_EQ(CEntityManager::GetInstance().count(), 0u);
    EXPECT_EQ(CBulletManager::GetInstance().count(), 0u);
    EXPECT_TRUE(std::none_of(used_.begin(), used_.end(), [](const auto& used) { return bool(used); }));
  }

 private:
  int depth_ = 0;
  bool left_ = false;
  std::vector<engine::Ptr<engine::Object>> used_;
};

/// Some hundred fights; with FUZZ_SECONDS as many as fit. FUZZ_SEED begins with another one.
TEST_F(RandomFights, EndAndLeaveNothingBehind) {
  // A design serves 50 seeds and is made only at a multiple of 50.
  constexpr std::uint64_t kFightsOfADesign = 50;
  const char* const wanted = std::getenv("FUZZ_SECONDS");
  const char* const first = std::getenv("FUZZ_SEED");
  const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(wanted ? std::atof(wanted) : 0);
  Common::GameDebugLog::enableLog = false;
  Row("ConfCommonParam", 15, "param1 = '6'");  // seconds of a fight
  Start();
  battle->keeps = false;
  // Rounded down to the start of a design: with FUZZ_SEED=137 the run begins at 100, makes that
  // design and plays up to 137 in the same order as before.
  std::uint64_t seed = first ? std::strtoull(first, nullptr, 10) / kFightsOfADesign * kFightsOfADesign : 0;
  std::uint64_t fights = 0;
  // Stops at the first failing fight, whose seed is in the trace. Without a time limit it plays
  // 300 fights, which is six designs.
  while (!HasFailure() && (wanted ? std::chrono::steady_clock::now() < end : fights < 300)) {
    if (seed % kFightsOfADesign == 0) Design(seed);
    SCOPED_TRACE("FUZZ_SEED=" + std::to_string(seed));
    // Set after Design(), so that a fight draws the same numbers whether or not a new design was
    // made just before it.
    engine::Random::Seed(seed++);
    PlayOne();
    ++fights;
    // Emptied after each fight, or the captured lines would pile up through a long run.
    log.lines.clear();
  }
  Common::GameDebugLog::enableLog = true;
  if (wanted) std::cout << fights << " fights\n";
}

}  // namespace
}  // namespace Game::LocalService
