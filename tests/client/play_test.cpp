/*
 * Plays the sample game frame by frame, with time steps of its own instead of real ones, and
 * checks what a player would see and keep. EnterTheRoad() brings a test to the main map; from
 * there it starts fights or opens panels with Run() and waits with Until(), Await() or Wait() for
 * the effect. Most fights are cut short by pushing an event, and GoOn() leads back to the road for
 * the next round. Player, its coins and the open panels are shared by all steps of a test, so many
 * checks compare a value with the one read before.
 */
#include <cstdlib>
#include <map>

#include "assets/packaged.h"
#include "client/game_framework.h"
#include "common/settings/global_define.h"
#include "common/state/game_state_manager.h"
#include "engine/clock.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/files/settings_store.h"
#include "engine/graphics/camera.h"
#include "engine/navigation/navigation.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/character_rage.h"
#include "entity/entity_manager.h"
#include "entity/skill/bullet_manager.h"
#include "fight/action_report_manager.h"
#include "local_service/entity_manager.h"
#include "local_service/fighters/character.h"
#include "render/effects/particle_instance.h"
#include "render/effects/particle_manager.h"
#include "render/quality/game_quality.h"
#include "script/host/call.h"
#include "tests/support/client.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"
#include "world/scene/map_manager.h"

namespace Game::Common {
namespace {

using Logic::Entity::CharacterEntity;

/// Somebody plays the sample game in fast motion.
class Playing : public support::Client {
 protected:
  // The script in before runs when the interpreter exists but the main state has not been entered,
  // which is the place for settings and modules that the first map already needs.
  void EnterTheRoad(std::string_view before = "") {
    engine::Scene::Clone(application_.Load<engine::SceneObject>());  // with the mixer of all sounds
    Start();
    Run(before);
    GameStateManager::GetInstance().TranslateTo("StateMain");
    Until([] { return MapManager::GetInstance().IsHangUpScene() && !MapManager::GetInstance().isLoading(); });
  }
  /// Frames until it is so, within two minutes of the game's time.
  template <class Done>
  void Until(Done&& done, std::source_location caller = std::source_location::current()) {
    // 2400 frames of 0.05 seconds are the two minutes. The condition is asked before each frame,
    // so something that is already true costs no time, and seconds_ grows with every frame that is
    // run.
    for (int frame = 0; frame < 2400; ++frame, seconds_ += 0.05) {
      if (done()) return;
      Frames(1);
    }
    // The default argument is evaluated where Until() is called, so the message points to the
    // waiting test and not to this helper.
    support::GiveUp("this never happens", caller);
  }
  /// Until that panel is there, and the map behind it.
  void Await(const char* panel) {
    Until([=] { return IsOpen(panel) && !MapManager::GetInstance().isLoading(); });
  }
  /// Back to the road.
  void GoOn() {
    Run("IdleBattle.Start()");
    Await("menu_panel");
  }
  // Twenty frames make one second. Unlike a direct call of Frames(), this also moves seconds_
  // forward, on which the length of the long test depends.
  void Wait(int seconds) {
    Frames(seconds * 20);
    seconds_ += seconds;
  }
  static int Coins() {
    // Defined anew on each call, because a new start replaces the interpreter and with it every
    // global function. A failed call gives -1.
    Run("function Coins() return Player.coins end");
    return script::Call<int>("Coins").value_or(-1);
  }
  static bool IsOpen(const char* panel) { return GameUIManager::GetInstance().IsPanelVisible(panel); }
  static std::vector<CharacterEntity*> Fighters() { return Logic::Entity::EntityManager::GetInstance().characters(); }
  double seconds() const { return seconds_; }

  void ExpectNoErrors() {
    for (const auto& line : log.lines) {
      if (line.kind == engine::LogKind::Error || line.kind == engine::LogKind::Exception) ADD_FAILURE() << line.text;
    }
    // Emptied after the check, so an error is reported in the round that caused it and not again
    // in each later one.
    log.lines.clear();
  }

 private:
  assets::PackagedArchive application_{"scene/application"};
  double seconds_ = 0;  // of the game's time
};

/// With PLAY_SECONDS=3600 it is an hour.
TEST_F(Playing, GoesOnWithoutErrorsAndKeepsWhatIsWon) {
  // Without the variable the test plays for 120 seconds. Text that is no number counts as 0, which
  // skips the rounds and leaves the checks after them.
  const char* const wish = std::getenv("PLAY_SECONDS");
  const double end = wish ? std::atof(wish) : 120;
  EnterTheRoad();
  int coins = Coins();
  // The first failure ends the rounds, since those after it would mostly repeat it.
  for (int round = 0; seconds() < end && !HasFailure(); ++round) {
    SCOPED_TRACE("round " + std::to_string(round));
    Wait(20);
    EXPECT_GT(Coins(), coins) << "nobody falls on the road";
    coins = Coins();
    // Even rounds, beginning with 0, wake a boss and odd ones show the arena. The coins are read
    // again before and after, so the road and the fight each have to pay.
    Run(round % 2 ? "Fights.WatchArena()" : "Fights.WakeBoss()");
    Until([] { return IsOpen("result_panel"); });
    if (round % 2) {  // always the same two fights
      // The clock shows whole seconds, rounded down: a course of 42.7 seconds has to read 0:42.
      Run(R"(
        local says, panels = RecordedFight.course.seconds, Game.Common.GameUIManager.GetInstance()
        local panel = panels:GetPanel("battle_panel")
        local clock = panel.object.transform:Find("all/upper_left/time").object:GetComponent(Engine.UI.Label).text
        assert(clock == string.format("0:%02d", says // 1), clock .. " on the clock, and in the result " .. says))");
    }
    EXPECT_GT(Coins(), coins);
    coins = Coins();
    Run("IdleBattle.Start()");
    Until([] { return IsOpen("menu_panel"); });
    ExpectNoErrors();
  }
  Run("assert(Player.rewards > 2, 'the chest is never filled')");
  Run("assert(Player.level + Player.experience > 1, 'the player never learns')");
  Run("Player.site, Player.kills = 2001, 30 IdleBattle.Start()");  // enough to go on to the next site
  coins = Coins();
  // The new start throws the interpreter away. Whatever is right afterwards, the site 2002 and the
  // number of coins, has been saved and loaded again.
  GameFramework::GetInstance().StartUp(true);
  Frames(2);
  Run("assert(require('GameLogic/Common/Player') == Player and Player.site == 2002)");
  EXPECT_EQ(Coins(), coins);
  GameStateManager::GetInstance().TranslateTo("StateMain");
  Wait(20);
  EXPECT_GT(Coins(), coins) << "the road is empty after a new start";
}

TEST_F(Playing, FindsWhatTheRoadHasPaidWhileTheDeviceSlept) {
  EnterTheRoad();
  const int coins = Coins();
  // The real function is kept in a local; without it the new one would call itself for ever. From
  // the next look at the clock on, an hour seems to have passed.
  Run("local time = os.time function os.time() return time() + 3600 end");
  Wait(2);
  // At least 1584 coins, far more than two seconds on the road could bring.
  EXPECT_GE(Coins() - coins, 72 * 22) << "as if the game had been closed";
}

TEST_F(Playing, LeavesNothingOfAFightToWhoeverTurnsBackTwice) {
  EnterTheRoad();
  // GoOn() starts the road a second time while the first start is one to four frames old, so the
  // second meets the first at different stages of its loading.
  for (const int frames : {1, 2, 3, 4}) {  // between the two
    Run("Fights.WakeBoss()");
    Until([] { return IsOpen("battle_panel"); });
    Run("Game.Common.Events.ClientEventManager.GetInstance():PushEvent(510)");  // straight to the result
    Until([] { return IsOpen("result_panel"); });
    Run("IdleBattle.Start()");
    Frames(frames);
    GoOn();
    Wait(1);
    EXPECT_FALSE(IsOpen("result_panel") || IsOpen("battle_panel")) << "after " << frames;
  }
}

/// Between the end of a fight and its result the winners are seen.
TEST_F(Playing, KeepsTheRewardOfWhoWantsToTurnBackAfterAFight) {
  EnterTheRoad();
  // The question is opened once before the fight is decided and once after it, since the answer
  // takes another way through the scripts in each case.
  for (const bool asksBefore : {true, false}) {
    Run("Fights.WakeBoss()");
    Await("battle_panel");
    Wait(5);  // the fight has opened
    const int coins = Coins();
    if (asksBefore) Run("Util.OpenEscapeConfirmBox()");
    Run("Game.Common.Events.ClientEventManager.GetInstance():PushEvent(510)");  // straight to the end
    Frames(5);
    // Counted before the result is open: the reward has to be there as soon as the fight is
    // decided.
    const int won = Coins() - coins;
    EXPECT_GT(won, 0) << "who closes the game while the winners are seen has won nothing";
    Run("Game.Common.Events.ClientEventManager.GetInstance():PushEvent(522, { false })");  // a film is over, too
    if (!asksBefore) Run("Util.OpenEscapeConfirmBox()");
    // The button is pressed only if the question is still visible, for it may have been closed in
    // the meantime. Both ways are allowed, and both must end at the result or the menu.
    Run(R"(
      local panel = Game.Common.GameUIManager.GetInstance():GetPanel("tip_prompt_panel")
      local isAsked = Game.Common.GameUIManager.GetInstance():IsPanelVisible("tip_prompt_panel")
      if isAsked then panel.object:GetComponent(LuaBehaviour):CallFunction("OnClickSure") end)");
    Until([] { return IsOpen("result_panel") || IsOpen("menu_panel"); });
    // Turning back neither takes the reward away nor pays it twice.
    EXPECT_EQ(Coins(), coins + won);
    GoOn();
  }
}

TEST_F(Playing, FindsLevelGroundWhereverABossSleeps) {
  EnterTheRoad();
  // Seven miles from 35 to 95, and at each of them nine points in three rows. A point counts as
  // level ground if the walkable surface is within 0.1 of it at height 0.
  for (int mile = 35; mile <= 95; mile += 10) {
    SCOPED_TRACE("mile " + std::to_string(mile));
    Run("Player.mile = " + std::to_string(mile) + " Fights.WakeBoss()");
    Await("battle_panel");
    for (const float x : {-9.0f, 0.0f, 9.0f}) {
      for (const float z : {-6.0f, 0.0f, 5.0f})
        EXPECT_TRUE(engine::NavSurface::Nearest({x, 0, z}, 0.1f)) << x << ", " << z;
    }
    GoOn();
    ExpectNoErrors();
  }
}

TEST_F(Playing, HasWonWhileTheBossStillSpeaks) {
  EnterTheRoad();
  Run("Fights.WakeBoss()");
  // The film is still running when the mile is checked for the first time, so the victory is
  // already counted by then. The same check at the result shows that it is not counted again.
  Await("cinema_panel");
  Frames(2);
  // The panel may not exist yet during the film, which is as good as being hidden; if it does, its
  // content has to be switched off.
  const UIPanelBase* const fight = GameUIManager::GetInstance().GetPanel("battle_panel");
  EXPECT_FALSE(fight && fight->transform().Find("all")->object().active()) << "its cards stick out below the film";
  Run("assert(Player.mile == 37)");
  Await("result_panel");
  Run("assert(Player.mile == 37)");
}

TEST_F(Playing, ReadsOnceThatNothingCanBeSavedAndAgainWhenItFailsAnew) {
  using engine::SettingsStore;
  Start();
  for (const int failure : {1, 2}) {
    // A directory with the name of the temporary file makes writing fail, whatever rights the test
    // runs with.
    std::filesystem::create_directory(folder / "settings.next.temp");  // where a file belongs
    // A different value in each round, so that there is something new to save.
    SettingsStore::SetInt("won", failure);
    SettingsStore::Save();
    const auto isTold = [] {
      return IsOpen("tip_prompt_panel") && GameUIManager::GetInstance().GetPanel("tip_prompt_panel");
    };
    Until(isTold);
    Frames(3);
    // Another question comes over the notice. Answer() presses the button of whatever is shown:
    // the first press has to reach the new question, which sets heard, and the notice must then
    // come back, because it was covered and not answered.
    Run(R"(
      function Answer()
        local panel = Game.Common.GameUIManager.GetInstance():GetPanel("tip_prompt_panel")
        panel.object:GetComponent(LuaBehaviour):CallFunction("OnClickSure")
      end
      heard = false
      Util.Ask({ title = "Something else", text = "", sure = "Yes" }, function() heard = true end))");
    Frames(3);
    Run("Answer() assert(heard)");
    Until(isTold);  // nobody has read it yet
    Frames(3);
    Run("Answer()");
    Wait(3);
    EXPECT_FALSE(IsOpen("tip_prompt_panel")) << "they have read it";
    std::filesystem::remove(folder / "settings.next.temp");
    // With the directory gone this succeeds and stays silent. The second round makes saving fail
    // once more and expects the notice anew, although the earlier one was answered.
    SettingsStore::Save();
    Wait(2);
    EXPECT_FALSE(IsOpen("tip_prompt_panel"));
  }
}

TEST_F(Playing, SeesNoHealthFromTheRoadOverAStage) {
  auto& panels = GameUIManager::GetInstance();
  EnterTheRoad();
  Until([&] { return panels.GetPanel("phb_hpbar_panel"); });
  // Twice open and twice closed, since a scale that is set once and never put back would pass a
  // single round.
  for (const bool isOpen : {true, false, true, false}) {
    panels.ShowPanel("hero_show_panel", isOpen);
    Until([&] { return panels.GetPanel("hero_show_panel") && panels.GetPanel("hero_show_panel")->started(); });
    // The panel with the bars stays open all the time; a scale of 0 hides it while the stage is
    // shown.
    EXPECT_EQ(panels.GetPanel("phb_hpbar_panel")->transform().localScale.x, isOpen ? 0 : 1);
  }
}

TEST_F(Playing, SeesNoticesFadeAlsoThoseWithAPicture) {
  EnterTheRoad();
  Run("Util.Tell('Well done', 'coin')");
  Until([] { return IsOpen("message_panel"); });
  Frames(5);
  const engine::Transform& notice =
      *GameUIManager::GetInstance().GetPanel("message_panel")->transform().Find("notices/notice (copy)");
  const auto* const item = notice.Find("item")->object().Get<engine::UI::Widget>();
  float alpha = 1;
  Until([&] {
    // Keeps the lowest alpha seen until the notice is switched off. A picture that stayed solid
    // and then vanished at once would leave it at 1.
    alpha = std::min(alpha, item->alpha());
    return !notice.object().active();
  });
  EXPECT_LT(alpha, 0.6f);
}

/// Notices wait for each other: half a minute of them would hide what comes next.
TEST_F(Playing, ReadsInTimeWhatFollowsAfterManyClicks) {
  EnterTheRoad();
  // Looks for a label with exactly these words in the notices; before the panel exists nothing can
  // be read.
  const auto reads = [](std::string_view words) {
    const UIPanelBase* const notices = GameUIManager::GetInstance().GetPanel("message_panel");
    if (!notices) return false;
    return std::ranges::any_of(notices->object().GetAllBelow<engine::UI::Label>(false),
                               [&](const auto* label) { return label->text() == words; });
  };
  Run(R"(
    Player.rewards = 9
    panels = Game.Common.GameUIManager.GetInstance()
    function Click(panel, name) panels:GetPanel(panel).object:GetComponent(LuaBehaviour):CallFunction("OnClick" .. name) end)");
  // Nine clicks within 5.4 seconds, each with 100 coins spent more than there are. Each could
  // produce a notice, and all of them together must not hold up the next one.
  for (int click = 0; click < 9; ++click) {
    Run("Player.Spend(Player.coins + 100) Click('menu_panel', 'Rewards')");
    Frames(12);
  }
  Run("Util.Notice('{0} lamps', 3)");
  int frames = 0;
  // Gives up after 400 frames by itself, so a late notice fails at the limit of 200 frames, 10
  // seconds, with its number instead of in Until().
  Until([&] { return ++frames > 400 || reads("3 lamps"); });
  EXPECT_LT(frames, 200);
  // The edge of having too little: 299 coins for a price of 300.
  Run("Player.coins = 299 Player.Spend(300)");
  Until([&] { return reads("You are one coin short"); });
}

TEST_F(Playing, NobodyFightsInsideAnother) {
  Start();
  // The fight is decided without being shown. From its story the first running line of each
  // fighter is kept, which holds the place in its fourth and fifth entries. Squared distances are
  // compared, so fighters at -2 and -2.5 on one line give 0.25 and fail, while a gap of 2 gives 4.
  Run(R"(
    local function At(x, hero) return { hero = hero, level = 20, place = { x, 0 } } end
    local fight = require("GameLogic/Common/Referee").Decide {
      heroes = { At(-2, 1001), At(-4, 1002), At(-6, 1004) }, enemies = { At(3, 2006) } }
    local places = {}
    for _, line in ipairs(fight.story) do
      if line[3] == "runs" then places[line[2]] = places[line[2]] or line end
    end
    for name, place in pairs(places) do
      for other, there in pairs(places) do
        local far = (place[4] - there[4]) ^ 2 + (place[5] - there[5]) ^ 2
        assert(name == other or far > 1, name .. " stands in " .. other)
      end
    end)");
}

/// Who stands in the sand loses the round shadow, and the rings around the feet.
TEST_F(Playing, EverybodyStandsOnTheFieldBeforeTheyMove) {
  EnterTheRoad();
  Run("Fights.WatchArena()");
  // The fighters are looked at when the loading picture has gone, which is when a player sees them
  // for the first time.
  Until([] { return IsOpen("battle_panel") && !IsOpen("loading_animation_panel"); });
  const auto fighters = Fighters();
  EXPECT_EQ(fighters.size(), 7u);
  for (const auto* fighter : fighters) {
    const auto ground = engine::NavSurface::Nearest(fighter->position, 1);
    // The nearest point of the walkable surface may differ in height by 0.03 at most, upwards or
    // downwards.
    EXPECT_NEAR(ground.value_or(engine::Vector3()).y, fighter->position.y, 0.03f);
  }
}

TEST_F(Playing, FightsAgainOnceTheResultCanHaveBeenSeen) {
  EnterTheRoad();
  for (const char* fight : {"Fights.WakeBoss()", "Fights.WatchArena()"}) {
    SCOPED_TRACE(fight);
    Run(fight);
    Await("battle_panel");
    Wait(5);                                                                    // the fight has opened
    Run("Game.Common.Events.ClientEventManager.GetInstance():PushEvent(510)");  // straight to the result
    Until([] { return IsOpen("result_panel"); });
    // The first tap comes 5 frames after the result has opened and must do nothing; the second, 15
    // frames later, has to start the next fight.
    for (const bool isSeen : {false, true}) {
      Frames(isSeen ? 15 : 5);  // its object is there
      Run(R"(
        local result = Game.Common.GameUIManager.GetInstance():GetPanel("result_panel")
        result.object:GetComponent(LuaBehaviour):CallFunction("OnClickOnward"))");
      EXPECT_EQ(IsOpen("result_panel"), !isSeen) << "a tap that was meant for the fight";
    }
    Wait(3);
    // The same fight has begun again: its panel is open, and the road with its menu was not
    // entered in between.
    EXPECT_TRUE(IsOpen("battle_panel") && !IsOpen("menu_panel"));
    EXPECT_FALSE(IsOpen("result_panel")) << "hides the new fight";
    GoOn();
  }
}

TEST_F(Playing, SeesTheResultWithTheWinnersAfterATouchAndGoesOnOrBack) {
  EnterTheRoad();
  // High levels let the heroes win. OpenResult is wrapped so that its calls are counted in
  // results, and the real function is still called inside.
  Run(R"(
    for _, hero in ipairs(Player.heroes) do hero.level = 90 end
    local Open = Util.OpenResult
    Util.OpenResult, results = function(seconds) results = results + 1 Open(seconds) end, 0
    Peak.Climb())");
  // The pauses last 3.4 seconds and 1 second and decide in which of the two situations the button
  // is pressed. Onward leads to another fight, which the second round then ends and leaves.
  for (const auto& [way, pause] : {std::pair("Onward", 68),  // the winners go while the next fight is on its way
                                   {"Leave", 20}}) {         // they still stand there
    Until([] { return Logic::Fight::ActionReportManager::GetInstance().isFighting(); });
    Run("Game.Common.Events.ClientEventManager.GetInstance():PushEvent(510)");  // straight to the result
    // A touch that lasts for a single frame. It is cleared right away, since it would otherwise
    // begin anew in every frame after it.
    engine::Input::touches = {{0, {300, 300}, engine::Input::Touch::Phase::Began}};
    Frames(1);
    engine::Input::Clear();
    const double end = seconds();
    Until([] { return IsOpen("result_panel"); });
    // The touch shortens the time with the winners; the result has to come within 3 seconds.
    EXPECT_LT(seconds() - end, 3);
    Frames(pause);
    Run("Game.Common.GameUIManager.GetInstance():GetPanel('result_panel').object:GetComponent(LuaBehaviour)"
        ":CallFunction('OnClick" +
        std::string(way) + "')");
    Wait(3);
    EXPECT_FALSE(IsOpen("result_panel")) << way;
  }
  Await("peak_arena_panel");
  // Two fights and two results: a touch and the regular end together must not open one twice.
  Run("assert(results == 2, results)");
}

TEST_F(Playing, ReadsAfterSomeMilesAtOnceWhatIsNewAndWhereTheyAre) {
  EnterTheRoad();
  Await("menu_panel");
  Wait(1);
  // Collects the notices instead of showing them. The mile is moved to 43 at one stroke, so
  // everything that opens on the way is new at once.
  Run("told = {} function Util.Tell(words) told[#told + 1] = words end Player.mile = 43");
  GoOn();
  // Entries 2 to 6 are the news of the five doors in this order, and entry 7 names the place. The
  // order counts as much as the words.
  Run(R"(
    for i, door in ipairs { "Beacon", "Market", "Guild", "Smithy", "Bay" } do
      assert(told[i + 1] == Town.news[door][2], told[i + 1])
    end
    assert(told[7] == "The mill. Smells of bread.", told[7] .. " This is not where the Toll Master lives."))");
}

TEST_F(Playing, AsksNothingAboutAnEarlierMap) {
  EnterTheRoad();
  for (const int frames : {1, 5}) {  // after which the player wants to leave: the fight is loading, or there
    Run("Fights.WakeBoss()");
    Frames(frames);
    Run("Util.OpenEscapeConfirmBox()");
    Await("battle_panel");
    Wait(1);
    // A question that was asked on the way to the fight belongs to the map left behind and has to
    // vanish with it.
    EXPECT_FALSE(IsOpen("tip_prompt_panel"));
    Run("Util.OpenEscapeConfirmBox()");
    Wait(5);  // the fight has opened
    // The one asked in the fight itself must stay open for the whole five seconds.
    EXPECT_TRUE(IsOpen("tip_prompt_panel")) << "nobody can answer in time";
    // The second round also asks just as the result opens, when the question has to give way; the
    // first one leaves the fight with the question still open, which must not follow to the road.
    if (frames == 5) {
      Run("Game.Common.Events.ClientEventManager.GetInstance():PushEvent(510)");  // straight to the result
      Until([] { return IsOpen("result_panel"); });
      Run("Util.OpenEscapeConfirmBox()");  // the key, before the result is drawn
      Wait(1);
      EXPECT_FALSE(IsOpen("tip_prompt_panel")) << "lies over the result";
    }
    GoOn();
    Wait(1);
    EXPECT_FALSE(IsOpen("tip_prompt_panel"));
  }
}

TEST_F(Playing, SeesFastFightsInTimeAlsoOnASlowDevice) {
  EnterTheRoad();
  Run("PlayerPrefsEx.battleSpeed = 3 Fights.WatchArena()");
  Until([] { return IsOpen("time_countdown_panel"); });
  Frames(10);
  // Closing and opening the countdown again makes it appear later than the fight expects. It still
  // has to be gone when the fighting starts.
  for (const bool isOpen : {false, true}) {  // it comes late
    GameUIManager::GetInstance().ShowPanel("time_countdown_panel", isOpen);
  }
  const auto& replay = Logic::Fight::ActionReportManager::GetInstance();
  Until([&] { return replay.isFighting(); });
  EXPECT_FALSE(IsOpen("time_countdown_panel"));
  float seconds = 0;
  // Frames of 0.1 seconds, twice as long as usual, stand for a slow device. The time they take is
  // summed up and may differ by one second from what the recorded course says; 60 seconds bound
  // the loop if the fight never ends.
  for (; replay.isFighting() && seconds < 60; seconds += engine::Clock::delta()) Frames(1, 0.1f);
  Run("function Seconds() return RecordedFight.course.seconds end");
  EXPECT_NEAR(seconds, script::Call<float>("Seconds").value_or(0), 1);
}

/// Also while somebody still runs, or was stopped on the way.
TEST_F(Playing, SeesNobodyStrikeTheAir) {
  EnterTheRoad("require 'GameLogic/Common/EndlessRaid'");
  struct Strikes {
    const char* fight;
    int who;      // ConfHero
    float reach;  // metres to the nearest enemy, who may come nearer until the blow
  };
  // One fight for each striker under test. The require passed to EnterTheRoad() above provides
  // EndlessRaid for the first of them.
  for (const auto& [fight, who, reach] :
       {Strikes{"Player.maps.gate = 4 EndlessRaid.Knock()", 1001, 3.4f}, {"Fights.WakeBoss()", 1004, 2.2f}}) {
    Run(fight);
    Await("battle_panel");
    float farthest = 0;
    for (int frame = 0; frame < 200; ++frame) {
      Frames(1);
      const auto all = Fighters();
      for (const CharacterEntity* striker : all) {
        // Other fighters and other states are passed over; what counts is where this one stands
        // during the strike.
        if (striker->templateId() != who || striker->currentStateId() != CharacterEntity::ID::CAST_SKILL) continue;
        float nearest = 99;
        for (const CharacterEntity* other : all) {
          const float distance = engine::Distance(striker->position, other->position);
          if (striker->IsEnemy(other)) nearest = std::min(nearest, distance);
        }
        // The worst frame decides. If the nearest enemy is 3.1, 2.4 and 1.9 metres away in three
        // frames, farthest is 3.1 and the hero 1001 passes with a reach of 3.4.
        farthest = std::max(farthest, nearest);
      }
    }
    // Still 0 if nobody has struck, in which case the limit below would say nothing.
    EXPECT_GT(farthest, 0) << fight;
    EXPECT_LT(farthest, reach) << fight;
    GoOn();
  }
}

TEST_F(Playing, SeesRageUsedOnlyWhenItIsFull) {
  EnterTheRoad();
  for (int fight = 1; fight <= 2; ++fight) {
    Run("Fights.WatchArena()");
    Await("battle_panel");
    std::map<int, int> before;
    int used = 0;
    Until([&] {
      for (const CharacterEntity* fighter : Fighters()) {
        // The old value is read and replaced in one step. A fighter seen for the first time starts
        // with 0 in the map, so the first frame can never look like a loss.
        const int now = fighter->rage().now(), last = std::exchange(before[fighter->entityId()], now);
        // A fall means that rage was used. With a maximum of 100, the values 60, 100, 0 count once
        // and pass, while 60, 80, 0 fail because the last value before the fall was 80. The dead
        // are left out, as theirs may fall without a blow.
        if (now >= last || fighter->IsDead()) continue;
        EXPECT_EQ(last, fighter->rage().most()) << fighter->name() << " in fight " << fight;
        ++used;
      }
      return IsOpen("result_panel");
    });
    // At least three uses in each fight, or the check above would hardly have been made.
    EXPECT_GT(used, 2);
    GoOn();
  }
}

/// Each arrow and each spark arrives as its blow counts, within a fifth of a second.
TEST_F(Playing, SeesTheBlowsOfTheArenaLandWithWhatFlies) {
  EnterTheRoad();
  // Finds the shot with this number in the recorded story, then the first hit after it with the
  // same striker, target and action. A shot at 12.0 and its hit at 12.6 give 0.6 seconds; a shot
  // that never lands gives nil, which turns into -1 below and fails.
  Run(R"(function Flight(name, number)  -- seconds between a shot and its blow
    local shots, shot = 0, nil
    for _, line in ipairs(require("Fights/" .. name).story) do
      local time, who, does, whom, amount, action = table.unpack(line)
      shots = shots + (does == "shoots" and 1 or 0)
      if does == "shoots" and shots == number then shot = line end
      local lands = shot and does == "hits" and who == shot[2] and whom == shot[4] and action == shot[5]
      if lands then return time - shot[1] end
    end
  end)");
  // WatchArena() shows these two fights in turn, and both shoot at least ten times.
  for (const auto& [fight, shots] : {std::pair("Toll", 10), {"Milestone", 10}}) {
    Run("Fights.WatchArena()");
    Await("battle_panel");
    std::map<int, float> flights;
    Until([&] {
      for (int id = 1; id <= shots; ++id) {
        // Each frame in which the bullet exists adds its length, so a flight of 0.6 seconds is
        // made up of twelve frames. Bullets are looked up by the number of the shot, counted from
        // 1 in each fight.
        if (Logic::Entity::BulletManager::GetInstance().GetBullet(id)) flights[id] += engine::Clock::delta();
      }
      return IsOpen("result_panel");
    });
    // Every one of the shots was seen flying, so none of the comparisons below is left out.
    EXPECT_EQ(flights.size(), shots) << fight;
    for (const auto& [id, seconds] : flights) {
      EXPECT_NEAR(seconds, script::Call<float>("Flight", fight, id).value_or(-1), 0.2f) << fight << ", shot " << id;
    }
    GoOn();
  }
}

/// The fight stands still for a moment while the stone lifts its fists.
TEST_F(Playing, SeesHeroesHurtAsTheStoneComesDownOnThem) {
  EnterTheRoad();
  // True as soon as an effect whose name begins with landing is in the list; the entries may be
  // empty.
  const auto lands = [] {
    const auto effects = ParticleManager::GetInstance().GetParticleList(EParticleType::FreezeFrameSkill);
    return std::ranges::any_of(effects,
                               [](const auto& each) { return each && each->effectName().starts_with("landing"); });
  };
  // The health of all attackers together, since the blow may fall on several of them.
  const auto health = [] {
    std::int64_t sum = 0;
    for (const CharacterEntity* fighter : Fighters()) {
      if (fighter->fightGroup == EFightGroup::ATTACKER) sum += fighter->hp;
    }
    return sum;
  };
  const char* const amongQuietStones = R"(
    for _, hero in ipairs(Player.heroes) do hero.level = Bosses.Level(72) end
    Player.mile = 72
    Fights.WakeBoss())";
  for (const char* fight : {amongQuietStones, "Fights.watched = 1 Fights.WatchArena()"}) {
    Run(fight);
    std::vector<std::int64_t> course;  // frame by frame
    // Health is noted before the effect is looked for, so the last entry belongs to the frame in
    // which the stone lands.
    Until([&] {
      course.push_back(health());
      return lands();
    });
    Frames(4);
    // The entry compared is three frames older than the landing, and four more have passed since.
    // Over 500 points must be lost within these seven frames, about a third of a second, so damage
    // that comes clearly earlier or later is noticed.
    EXPECT_LT(health(), course[course.size() - 4] - 500) << fight << " hurts them before or after that";
    GoOn();
  }
}

TEST_F(Playing, HidesTheStrengthOfABossThatStaysBehindTheResult) {
  EnterTheRoad();
  // A single hero cannot win, so the boss is still standing when the result opens, and the panel
  // with its name has to close all the same.
  Run("Player.formation = {1004} Fights.WakeBoss()");  // too few
  Until([] { return IsOpen("boss_head_panel"); });
  Wait(1);
  Run("Game.Common.Events.ClientEventManager.GetInstance():PushEvent(510)");  // straight to the result
  Until([] { return IsOpen("result_panel"); });
  EXPECT_FALSE(IsOpen("boss_head_panel"));
  Run("require('GameLogic/Common/EndlessRaid') Player.maps.gate = 5 EndlessRaid.Knock()");
  Until([] { return IsOpen("boss_head_panel"); });
  const auto* const bar = GameUIManager::GetInstance().GetPanel("boss_head_panel");
  // The panel is used again for another boss, and must show that one's name instead of the earlier
  // one's.
  EXPECT_EQ(bar->transform().Find("top/place/shaking/name")->object().Get<engine::UI::Label>()->text(),
            "Older Milestone");
}

TEST_F(Playing, HoldsAFightWhileAskedSomethingFromItsOpeningOn) {
  EnterTheRoad();
  // Joins the clock and the enemies' share of health into one text, so that a single comparison
  // tells whether the fight has moved on in either.
  Run(R"(function Course()
    local shown = Game.Common.GameUIManager.GetInstance():GetPanel("battle_panel").object.transform:Find("all")
    local function Text(path) return shown:Find(path).object:GetComponent(Engine.UI.Label).text end
    return Text("upper_left/time") .. ", " .. Text("enemies/share")
  end)");
  const auto course = [] { return script::Call<std::string>("Course").value_or(""); };
  Run("Fights.WakeBoss()");
  Until([] { return IsOpen("battle_panel") && !IsOpen("loading_animation_panel"); });
  Run("Util.OpenEscapeConfirmBox()");
  // Fifteen seconds would be plenty for a blow and for the clock if the fight were running.
  Wait(15);
  EXPECT_EQ(course(), "0:00, 100%");
  // The second question takes the place of the first. The fight must not go on in the change from
  // one to the other.
  Run("Util.Ask({ title = 'Something else', text = '', sure = 'Yes' })");
  Wait(2);
  EXPECT_EQ(course(), "0:00, 100%");
  // Closed from outside, without an answer: the hold has to end with the panel and not with one of
  // its buttons.
  GameUIManager::GetInstance().ShowPanel("tip_prompt_panel", false);  // nobody has answered
  Wait(5);
  EXPECT_NE(course(), "0:00, 100%");
}

TEST_F(Playing, IsCalledToAFightAsItBeginsAtAnySpeed) {
  EnterTheRoad();
  // The handler notes the game's time at which the fight begins; it is registered once and serves
  // both speeds.
  Run("Game.Common.Events.ClientEventManager.GetInstance():RegisterEvent(507, function() begun = Engine.Time.time "
      "end)");
  for (const char* speed : {"1", "3"}) {
    // Setting begun to 0 keeps the second round from passing with the time of the first.
    Run("begun = 0 PlayerPrefsEx.battleSpeed = " + std::string(speed) + " Fights.WakeBoss()");
    Until([] { return IsOpen("time_countdown_panel"); });
    Until([] { return !IsOpen("time_countdown_panel"); });
    Frames(3);
    // Three frames after the countdown has gone, the beginning of the fight may lie less than 0.8
    // seconds back, at normal speed as well as at three times that.
    Run("assert(begun > 0 and Engine.Time.time - begun < 0.8, begun .. ' and ' .. Engine.Time.time)");
    GoOn();
  }
}

TEST_F(Playing, StaysAtTheDoorWhenThePlayerWentBackThere) {
  EnterTheRoad();
  Run("IdleBattle.Leave()");
  Until([] { return IsOpen("login_panel"); });
  Wait(20);
  EXPECT_TRUE(IsOpen("login_panel")) << "the heroes have set out by themselves";
}

// The parameter says whether somebody touches the screen while the login panel is open.
class Door : public Playing, public testing::WithParamInterface<bool> {};

TEST_P(Door, IsLeftByItselfOnlyWhenNobodyTouchesIt) {
  // Saved before the start, so that the client finds a player it already knows.
  engine::SettingsStore::SetText("PLAYER", "return {name = 'Anna'}");
  Start();
  Until([] { return GameUIManager::GetInstance().IsHavePanel("login_panel"); });
  Wait(12);
  // The touch falls in the middle of two waits of 12 seconds. Untouched, the panel has to close
  // within them; after the touch it must still be open at the end.
  if (GetParam()) engine::Input::touches = {{0, {300, 300}, engine::Input::Touch::Phase::Began}};
  Frames(1);
  engine::Input::Clear();
  Wait(12);
  EXPECT_EQ(IsOpen("login_panel"), GetParam());
}
INSTANTIATE_TEST_SUITE_P(Touched, Door, testing::Bool());

TEST_F(Playing, FindsAtTheDoorWhoHasJoinedInWhatTheyWear) {
  // Two heroes are saved, one of them in another outfit. This decides below which guests appear
  // and which are absent.
  engine::SettingsStore::SetText("PLAYER", R"(return { heroes = {
    { id = 1002, level = 1, experience = 0, outfit = 1 }, { id = 1006, level = 1, experience = 0 } } })");
  GameStart::onConfigured = GameStart::StartGame;  // the film behind the door begins before there are scripts
  Start();
  // The manager does not exist in the first frames of this start, so HasInstance() is asked before
  // IsOpen() uses it.
  FramesUntil([] { return GameUIManager::HasInstance() && IsOpen("login_panel"); });
  const auto isSeen = [](const std::string& who) {
    return engine::Scene::Find("login (copy)/guests/" + who) != nullptr;
  };
  EXPECT_TRUE(isSeen("sirelle/sirelle_fern") && isSeen("dally/dally"));
  // Neither the same hero in the usual outfit nor somebody who has not joined.
  EXPECT_FALSE(isSeen("sirelle/sirelle") || isSeen("velvet"));
}

TEST_F(Playing, ShowsTheDoorAloneToWhoeverTurnsBackAtOnce) {
  Start();
  Until([] { return GameUIManager::GetInstance().IsHavePanel("login_panel"); });
  GameStateManager::GetInstance().TranslateTo("StateMain");
  // Both wishes come without a frame in between, while the map is still on its way. The later one
  // counts, and the menu must not appear once the loading is done.
  Run("IdleBattle.Leave()");
  Wait(5);
  EXPECT_TRUE(IsOpen("login_panel") && !IsOpen("menu_panel"));
}

TEST_F(Playing, GoesOnWhereTheDeviceIsFoundToBeWeak) {
  // The quality is set before the main state is entered, so that the first map is already built
  // for it.
  EnterTheRoad("GameQuality.SetHarewareQuality(1, 1, 1, 1)");
  const int coins = Coins();
  Wait(30);
  EXPECT_GT(Coins(), coins);

  GameQuality::SetQuality(QualityLevelType::Low);  // with round shadows
  Run("Fights.WakeBoss()");
  Await("battle_panel");
  int shadows = 0;
  for (int frame = 0; frame < 60; ++frame) {  // fighters appear one after the other
    Frames(1);
    for (const CharacterEntity* fighter : Fighters()) {
      const engine::Transform* const shadow = fighter->tran()->Find(GlobalDefine::BALCK_SHADOW_NAME);
      // Shadows that are absent or switched off are passed over. One that is on must have a
      // visible body above it in the very same frame.
      if (!shadow || !shadow->object().active()) continue;
      ++shadows;
      EXPECT_TRUE(fighter->actorInstance()->isVisible()) << fighter->name() << " in frame " << frame;
    }
  }
  // Without a single visible shadow the loop would have checked nothing.
  EXPECT_GT(shadows, 0);
  // The level is shared by the whole process and would carry over into later tests.
  GameQuality::Reset();
}

TEST_F(Playing, RemembersAPlayerAfterAGuest) {
  Start();
  Until([] { return GameUIManager::GetInstance().IsHavePanel("login_panel"); });
  Wait(1);
  // The label of the button is translated, but a typed name stays as it is even if the dictionary
  // knows the word. As a guest the player has a name in the current language, and what is received
  // and loaded meanwhile must not erase Wolf, who returns with the start button. A name of blanks,
  // with the wide space U+3000 among them, counts as none and gives the default.
  Run(R"(
    local panel = Game.Common.GameUIManager.GetInstance():GetPanel("login_panel").object
    local function Speak(name)
      Player.name = name
      panel:GetComponent(LuaBehaviour):CallFunction("OnShow")
      Game.Common.Events.ClientEventManager.GetInstance():PushEvent(54)  -- all panels speak it now
    end
    PlayerPrefsEx.language = "cn"
    Speak("Set out")
    assert(panel.transform:Find("window/start/label").object:GetComponent(Engine.UI.Label).text == "出发")
    Speak("Wolf")  -- a word with a translation
    local door = panel:GetComponent(LuaBehaviour)
    assert(panel.transform:Find("window/name/typed").object:GetComponent(Engine.UI.Label).text == "Wolf")
    door:CallFunction("OnClickguest")
    assert(Player.DisplayName() == "山丘的米拉")
    Player.Receive(1)
    Player.Load()
    door:CallFunction("OnClickstart")
    PlayerPrefsEx.language = "en"
    assert(Player.DisplayName() == "Wolf")
    Player.name = " \u{3000}"
    assert(Player.DisplayName() == "Mila of the Hill"))");
}

TEST_F(Playing, ShowsWhomThePlayerHasChosen) {
  EnterTheRoad();
  // The functions are global because the later scripts of this test use them in the same
  // interpreter.
  Run(R"(
    panels = Game.Common.GameUIManager.GetInstance()
    function Click(name)
      panels:GetPanel("hero_panel").object:GetComponent(LuaBehaviour):CallFunction("OnClick" .. name)
    end
    panels:ShowPanel("hero_panel", true, "", "", 1))");
  Wait(1);
  Run("Click('Next')");
  Wait(1);
  Run("Click('Show')");
  Until([] { return IsOpen("hero_show_panel"); });
  Wait(1);
  Run("panels:ShowPanel('hero_show_panel', false)");
  Wait(1);
  // Next has moved the choice to the second hero. The way to the stage and back must not set it to
  // the first again.
  Run(R"(
    local window = panels:GetPanel("hero_panel").object.transform:Find("window")
    local title = window:Find("card/title").object:GetComponent(Engine.UI.Label).text
    assert(title == ConfHero[Player.heroes[2].id].name, title))");
  // The choice is changed while the panel is closed, so it has to be read again on opening.
  Run("panels:ShowPanel('hero_panel', false) Player.chosen = 3 panels:ShowPanel('hero_panel', true)");
  Wait(1);
  EXPECT_TRUE(std::ranges::any_of(engine::Camera::all(), [](const auto& eye) {
    return eye->target && eye->object().name == "eye" && eye->activeAndEnabled();
  })) << "the portrait is still that of the last one";
}

TEST_F(Playing, DressesHeroesForTheRoadAndForTomorrow) {
  static constexpr int kFern = 112;  // Sirelle in green
  // Searches everything below all roots of the scene for a figure in this outfit, without knowing
  // which panel or map has placed it there.
  const auto isDressed = [] {
    return std::ranges::any_of(engine::Scene::roots(), [](const auto& root) {
      return std::ranges::any_of(root->template GetAllBelow<Logic::Entity::ActorInstance>(false),
                                 [](const auto* actor) { return actor->templateId() == kFern; });
    });
  };
  EnterTheRoad();
  Run("require('GameLogic/Common/Outfits') Outfits.Next(Player.Find(1002))");
  Until(isDressed);
  GameUIManager::GetInstance().ShowPanel("greeting_panel", true);
  Wait(1);
  Run(R"(
    local greeting = Game.Common.GameUIManager.GetInstance():GetPanel("greeting_panel").object
    greeting:GetComponent(LuaBehaviour):CallFunctionWithParams("ShowHero", { 3 })
    assert(greeting.transform:Find("stage/heroes/sirelle_fern").object.activeSelf))");
  GameUIManager::GetInstance().ShowPanel("formation_panel", true);
  Wait(1);
  const auto sprites =
      GameUIManager::GetInstance().GetPanel("formation_panel")->object().GetAllBelow<engine::UI::Sprite>(false);
  // A name alone is not enough: the sprite must also have its picture data, or the place would be
  // empty on the screen.
  EXPECT_EQ(std::ranges::count_if(
                sprites, [](const auto* each) { return each->spriteName() == "hero_sirelle_fern" && each->data(); }),
            2)
      << "in her place, and on her card";
  GameFramework::GetInstance().StartUp(true);
  Frames(2);
  // The figures of the road are gone after the new start. Those that come back with the main state
  // therefore wear what was saved.
  EXPECT_FALSE(isDressed());
  GameStateManager::GetInstance().TranslateTo("StateMain");
  Until(isDressed);
}

TEST_F(Playing, StandsInEveryFightAsOnTheBoard) {
  EnterTheRoad();
  // Decide and Show are replaced, so each fight is handed over and recorded but never fought. The
  // three ways into a fight must place the heroes by the board: 1001 ahead, 1003 behind, 1002
  // last. Then a change of the formation alone moves 1001 to place 10, a saved board comes back
  // place by place, and an older save with gaps between its places gives the seats 4 5 6 12 16 in
  // rising order.
  Run(R"(
    require("GameLogic/Common/EndlessRaid")
    require("GameLogic/Common/Journey")
    local places, fights = {}, {}
    for place = 1, 16 do places[place] = false end
    places[2], places[10], places[15] = 1001, 1003, 1002
    Board.Save(places)
    function Referee.Decide(fight) fights[#fights + 1] = fight end
    function RecordedFight.Show() end
    Fights.WakeBoss()
    EndlessRaid.Knock()
    Journey:Fight({ ObjectId = 1 })
    assert(#fights == 3)
    for _, fight in ipairs(fights) do
      local ahead, healer, last = table.unpack(fight.heroes)
      assert(healer.hero == 1003 and ahead.place[1] > healer.place[1] and healer.place[1] > last.place[1], fight.name)
    end
    Player.formation[1], Player.formation[4] = false, 1001  -- elsewhere
    assert(Board.Load()[10] == 1001 and not Board.Load()[2])
    places[7], places[11] = 1005, 1004
    Board.Save(places)
    Player.Save()
    Player.Load()
    for place = 1, 16 do assert(Board.Load()[place] == places[place], place) end
    -- Older games kept the board by itself.
    local text = "return {formation = {1001, 1005, 1003, 1004, 1002}, board = {[4] = 1001, [5] = 1005, [6] = 1003, " ..
      "[12] = 1004, [16] = 1002}}"
    Game.Playerprefes.PlayerPrefses.SetStringValue("PLAYER", text)
    Player.Load()
    assert(table.concat(Player.seats, " ") == "4 5 6 12 16"))");
}

TEST_F(Playing, SeesSoupOnTheRoadForTheWarriorWhomMonstersHit) {
  constexpr int kBrannor = 1001, kSoup = 4;
  EnterTheRoad();
  // Asked in every frame, since the buff lasts for a while and then goes; catching it once within
  // the two minutes is enough.
  Until([] {
    return std::ranges::any_of(LocalService::CEntityManager::GetInstance().GetAllEntity(), [](const auto* fighter) {
      const auto isSoup = [](const auto& buff) { return buff->templateId == kSoup; };
      return fighter->templateId == kBrannor && std::ranges::any_of(fighter->buffMgr.buffs(), isSoup);
    });
  });
}

TEST_F(Playing, LeadsThroughAllPanels) {
  EnterTheRoad();
  for (const char* panel : {"heroes_panel", "hero_panel", "formation_panel", "settings_panel"}) {
    SCOPED_TRACE(panel);
    // Each panel is opened twice, so the second time it has to change its language as well.
    for (const char* language : {"cn", "en"}) {
      Run("PlayerPrefsEx.language = '" + std::string(language) + "'");
      GameUIManager::GetInstance().ShowPanel(panel, true);
      Wait(1);
      EXPECT_TRUE(GameUIManager::GetInstance().IsHavePanel(panel));
      GameUIManager::GetInstance().ShowPanel(panel, false);
      Wait(1);
    }
    // The menu has to be the one that shows again when the others are closed.
    EXPECT_TRUE(IsOpen("menu_panel"));
  }
  // Empty places between and behind the heroes: whoever walks through the formation has to skip
  // the false entries.
  Run("Player.formation = {1002, false, 1003, false, false} IdleBattle.Start()");
  Wait(5);
  ExpectNoErrors();
}

TEST_F(Playing, CanReadTheWindowsOfAnUprightPhone) {
  constexpr engine::Vector2 kRoom{1280, 960};  // between the bars, in units of panels
  EnterTheRoad();
  for (const char* panel : {"settings_panel", "explore_panel", "greeting_panel", "hero_panel"}) {
    SCOPED_TRACE(panel);
    engine::Screen::SetResolution(540, 960, false);
    GameUIManager::GetInstance().ShowPanel(panel, true);
    Wait(1);
    engine::SceneObject& object = GameUIManager::GetInstance().GetPanel(panel)->object();
    const std::vector<engine::UI::Sprite*> sprites = object.GetAllBelow<engine::UI::Sprite>(false);
    // The sprite called face is the card of the window, and its size is what has to fit.
    const auto* const card = *std::ranges::find(sprites, "face", [](const auto* each) { return each->object().name; });
    const float scale = object.transform().localScale.x;
    // Larger than usual, so that it can be read, and still inside the room on both sides: a card
    // 800 wide may be scaled by less than 1.6.
    EXPECT_TRUE(scale > 1.2f && scale * card->width() < kRoom.x && scale * card->height() < kRoom.y) << scale;
    engine::Screen::SetResolution(1280, 720, false);
    Wait(1);
    // Back on a wide screen the open panel must return to its usual size without being closed
    // first.
    EXPECT_EQ(object.transform().localScale.x, 1);
    GameUIManager::GetInstance().ShowPanel(panel, false);
  }
}

}  // namespace
}  // namespace Game::Common
