/*
 * Plays the sample game from outside: Lua snippets set up and question its state, made-up touches
 * press what a player would press, and frames run until the game has caught up. The fixture is
 * built anew for each test, and its helpers rest on one another: Explore calls Press, Press calls
 * Tap, and Tap calls Touch, which runs a frame. Ask brings answers from Lua back to C++. Globals
 * set in one Run are there for the next, while Lua locals end with their chunk, so what is needed
 * later is kept in globals such as before. Steps within a test build on what earlier steps left
 * behind, so their order matters.
 */
#include "assets/packaged.h"
#include "client/game_framework.h"
#include "engine/animation/animation.h"
#include "engine/device/input.h"
#include "engine/files/file.h"
#include "engine/graphics/camera.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "engine/ui/sprite.h"
#include "engine/ui/touch_camera.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "script/host/call.h"
#include "tests/support/client.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"
#include "world/gvg/gvg_scene.h"
#include "world/raid/unlimited_raid.h"

namespace Game::Common {
namespace {

using Phase = engine::Input::Touch::Phase;

/// Somebody explores the maps of the sample game with a finger, and does whatever comes next.
class Exploring : public support::Client {
 protected:
  Exploring() {
    engine::Scene::Clone(application_.Load<engine::SceneObject>());
    Start();
    // The tests talk to the globals Shore and Journey, which have to be there first. GuildWar and
    // EndlessRaid are required by the tests that need them.
    Run(R"(require("GameLogic/Common/Shore") require("GameLogic/Common/Journey"))");
  }
  ~Exploring() override {
    // The input is static and outlives the fixture, so a finger still down would reach into the
    // next test.
    engine::Input::Clear();
    if (!HasFailure()) return;
    for (const auto& line : log.lines) std::cout << line.text << "\n";
  }

  // Wraps the expression in a global Lua function and calls that. It has to be an expression, as
  // it stands behind a return. Without a result the answer is R(), so false, 0 or an empty string.
  template <class R = bool>
  static R Ask(const std::string& expression) {
    Run("function Answer() return " + expression + " end");
    return script::Call<R>("Answer").value_or(R());
  }
  // Waits for both the map and its panel, as either may come first, and then lets five more frames
  // pass. A map other than Journey is taken to use the collecting panel.
  void Enter(const std::string& map) {
    Run(map + ":Enter()");
    FramesUntil(
        [&] { return Ask(map + ":IsHere()") && IsOpen(map == "Journey" ? "journey_panel" : "collecting_panel"); });
    Frames(5);
  }
  static bool IsOpen(const char* panel) { return GameUIManager::GetInstance().IsPanelVisible(panel); }

  // Puts down a single finger with the id 0, replacing whatever was touched before, and runs one
  // frame so that the game sees this phase before the next is set.
  void Touch(engine::Vector3 point, Phase phase) {
    engine::Input::touches = {{0, {point.x, point.y}, phase}};
    engine::Input::mousePosition = {point.x, point.y, 0};  // which follows it
    Frames(1);
  }
  void Tap(engine::Vector3 point) {
    Touch(point, Phase::Began);
    Touch(point, Phase::Ended);
    // Otherwise the ended touch would be seen again in later frames.
    engine::Input::touches.clear();
  }
  /// Twice, as people do. False when the panel is not open.
  bool Press(const char* panel, const char* button) {
    // True tells that the panel was open, not that a button of that name was found. Explore relies
    // on this to stop at the first open panel.
    if (!IsOpen(panel)) return false;
    for (int i = 0; i < 2; ++i) {
      // Looked up again for the second tap, since the first may have closed the panel.
      const auto* const shown = GameUIManager::GetInstance().GetPanel(panel);
      if (!shown) break;
      for (const auto* const at : shown->object().GetAllBelow<engine::UI::Button>(false)) {
        if (at->object().name == button) {
          Tap(engine::UI::TouchCamera::camera()->WorldToScreen(at->transform().position()));
          // The tap has run frames, and the buttons listed before it may be gone, so the rest of
          // the list is left alone.
          break;
        }
      }
    }
    return true;
  }
  /// Until that is so.
  void Explore(const char* hud, const std::string& end) {
    // The end is asked for before anything is pressed, so nothing happens when it is already
    // reached. A failure ends the loop as well, and then runs into the FAIL below, which leaves
    // this method but not the test.
    for (int i = 0; i < 4000 && !HasFailure(); ++i) {
      if (Ask(end)) return;
      // Panels that want an answer come before the hud, which may be open beneath them: the first
      // open one takes the taps and the rest are skipped. Twenty frames pass only when none of the
      // five is open.
      const bool isBusy = Press("result_panel", "Onward") || Press("journey_wish_panel", "Wish") ||
                          Press("journey_shop_panel", "Leave") || Press("journey_place_panel", "Go") ||
                          Press(hud, "Onward");
      Frames(isBusy ? 5 : 20);
    }
    FAIL() << "this takes for ever, at cell " << Ask<int>("Journey:Record().node");
  }

 private:
  assets::PackagedArchive application_{"scene/application"};
};

TEST_F(Exploring, LeadsToTheEndOfTheJourneyAndToTheShore) {
  Enter("Journey");
  EXPECT_EQ(Ask<std::string>("Journey:Describe(Journey:Next())"), "Somebody sits here") << "nobody needs soup yet";
  const auto& panel = GameUIManager::GetInstance().GetPanel("journey_panel")->object();
  // Puts a counter in place of the map's own answer to a tap, so that it can be told whether a tap
  // got through the panel.
  Run("taps = 0 function Journey:Tap() taps = taps + 1 end");
  Tap(engine::UI::TouchCamera::camera()->WorldToScreen(panel.transform().Find("upper_right/soup")->position()));
  EXPECT_EQ(Ask<int>("taps"), 0) << "the map lies behind the bowl";
  Tap({640, 360, 0});
  EXPECT_EQ(Ask<int>("taps"), 1);
  // Takes the counter away again, so that Tap is looked up where Journey inherits from. The
  // exploring below needs the real one.
  Run("Journey.Tap = nil");
  const auto& back = panel.transform().Find("Back")->object();
  Run("Game.Common.Events.ClientEventManager.GetInstance():PushEvent(1296, {true, Engine.Vector3(2, 0.5, 0)})");
  EXPECT_TRUE(back.activeSelf()) << "the token is out of sight";
  // Closes the panel and opens it again; the button must not have kept its state from before.
  for (const bool isOpen : {false, true}) GameUIManager::GetInstance().OpenPanel("journey_panel", isOpen);
  EXPECT_FALSE(back.activeSelf()) << "that was the last time";
  Explore("journey_panel", "Journey:Share() > 0.5");
  EXPECT_EQ(Ask<double>("Engine.Scene.Find('journey_1/HexGridDrawer/WarFogUnLockEdge').transform.localScale.x"), 0)
      << "what has been opened is marked like what has not";
  // Packs two counts into one number to compare them at once: 12 done and 30 open give 12030. They
  // stay apart as long as fewer than 1000 are open.
  const std::string record = "#Journey:Record().done * 1000 + #Journey:Record().open";
  const int done = Ask<int>(record), node = Ask<int>("Journey:Record().node");
  // Tomorrow.
  GameFramework::GetInstance().StartUp(true);
  // From here on panel and back belong to the game before the restart and must not be used.
  Frames(2);
  // The restart calls for the scripts again, as in the constructor.
  Run(R"(require("GameLogic/Common/Shore") require("GameLogic/Common/Journey"))");
  Enter("Journey");
  EXPECT_EQ(Ask<int>(record), done);
  EXPECT_EQ(Ask<int>("Journey.logic:GetPlayerNodeId()"), node);
  Explore("journey_panel", "Shore:IsHere()");
  EXPECT_EQ(Ask<double>("Journey:Share()"), 1);
  EXPECT_EQ(Ask<int>("#Journey.nodes.keys - #Journey:Record().open"), 0) << "the fog is gone";
  // A table with nothing but the map stands in for the shop panel. With the whole map open there
  // is nothing left to reveal, so buying must not cost anything.
  Run("before = Player.coins require('GameLogic/Panel/JourneyShopPanel').Buy({ map = Journey }, 2)");
  EXPECT_EQ(Ask<int>("before - Player.coins"), 0) << "a lamp would show nothing";
  // Entering again on the same day must keep the finished journey. Only the changed date below
  // starts a new one.
  Run("Journey:OnEnter(Journey:Record())");
  EXPECT_EQ(Ask<double>("Journey:Share()"), 1) << "tomorrow again";
  // Answers with this day whatever format is asked for, and stays in place until the test ends.
  Run("os.date = function() return '9999-01-01' end");
  Enter("Journey");
  EXPECT_LT(Ask<double>("Journey:Share()"), 0.6);
  Explore("journey_panel", "Journey:Share() == 1");
  EXPECT_EQ(log.Count("Error"), 0);
}

TEST_F(Exploring, SeesTheRoadAsAlwaysOnComingHome) {
  Enter("Journey");
  Run("Journey:Leave()");
  // Waits for the darkness to lift too, so that the camera is judged after the change of scene.
  FramesUntil([] { return MapManager::GetInstance().IsHangUpScene() && !IsDark(); });
  // The forward vector has length 1, so -0.4 means looking down by about 24 degrees; a steeper
  // view fails.
  EXPECT_GT(engine::Camera::main()->transform().forward().y, -0.4f) << "and not from above, as the hills";
}

TEST_F(Exploring, IsNotLedBackToSoupThatNobodyWants) {
  Enter("Journey");
  // Finishes the open places that do not heal, so that soup is what could come next. Health of 0.6
  // must not lead there and 0.2 must, so the limit lies between. Once asked, the same soup must
  // not be offered again, though the health is still 0.2.
  Run(R"(
    for _, id in ipairs(Journey:Record().open) do
      local kind = Journey.kinds[Journey.nodes[id].object_type]
      if kind and not kind.heals then Journey:Finish(id) end
    end
    local function IsSoup() return (Journey.kinds[Journey:Next().ObjectType] or {}).heals end
    Journey:Record().health[1001] = 0.6
    assert(not IsSoup(), "for a scratch")
    Journey:Record().health[1001] = 0.2
    assert(IsSoup())
    Journey:Ask(Journey:Next())
    assert(not IsSoup(), "they have just said no"))");
}

TEST_F(Exploring, SeesInAFightHowHurtSomebodyComes) {
  Enter("Journey");
  // The foes are chosen before the health is lowered, because Next looks at the health and might
  // lead to soup instead.
  Run("local foes = Journey:Next() Journey:Record().health[1001] = 0.4 Journey:Ask(foes)");
  const UIPanelBase* place = nullptr;
  // The panel is looked up in each round, as it may not exist yet when the waiting starts.
  FramesUntil([&] {
    place = GameUIManager::GetInstance().GetPanel("journey_place_panel");
    return place && place->isShown();
  });
  const auto* const ours = place->transform().Find("window/foes/ours")->object().Get<engine::UI::Label>();
  // A copy, so that it keeps the old words when the label changes.
  const std::string hurt = ours->text();
  Press("journey_panel", "Feed1");
  EXPECT_NE(ours->text(), hurt) << "the soup does not count";
  // The soup has changed the health, so it is set back to 0.4 to have a known number for the
  // fight.
  Run("Journey:Record().health[1001] = 0.4 Journey:Fight { Id = 5, ObjectId = ConfJourneyMonster.keys[1] }");
  FramesUntil([] { return IsOpen("battle_panel"); });
  const auto all = Logic::Entity::EntityManager::GetInstance().characters();
  // 1001 is the id under which the health was recorded above, so this finds the same person among
  // the fighters.
  const auto brannor = std::ranges::find(all, 1001, &Logic::Entity::CharacterEntity::templateId);
  ASSERT_NE(brannor, all.end());
  EXPECT_NEAR((*brannor)->hpPercent(), 0.4, 0.01);
}

TEST_F(Exploring, FeedsTheLighthouseWithWhatTheMillMakes) {
  Enter("Shore");
  // made[1] holds the time at which the mill was started. The tests move it about instead of
  // waiting, and Changed lets the panel take notice.
  Run("Shore:Record().made[1] = os.time() Exploration.Changed()");  // somebody has set it going
  Frames(100);
  const auto& panel = GameUIManager::GetInstance().GetPanel("collecting_panel")->object();
  const auto* const ring = panel.transform().Find("lower_left/Mill/fill")->object().Get<engine::UI::Sprite>();
  EXPECT_GT(ring->fillAmount(), 0.2f);
  Run("Shore:Record().made[1] = os.time() - 3600 Exploration.Changed()");
  Frames(2);
  // An hour is far more than a round takes, and the ring has to stop at exactly 1.
  EXPECT_EQ(ring->fillAmount(), 1) << "the mill is full since the device has slept";
  // The clock stands still meanwhile, so that no second can slip in between setting and reading. A
  // round takes 20 s: with 5 left the start is 15 s ago, and the label must say 00:05. Afterwards
  // the real clock is put back.
  Run(R"(
    local time, now = os.time, os.time()
    os.time = function() return now end
    local panel = Game.Common.GameUIManager.GetInstance():GetPanel("collecting_panel")
    local label = panel.object.transform:Find("lower_left/Mill/time").object:GetComponent(Engine.UI.Label)
    for left = 20, 1, -1 do
      Shore:Record().made[1] = now - 20 + left
      Exploration.Changed()
      assert(label.text == string.format("00:%02d", left), label.text .. " when " .. left .. " are left")
    end
    os.time = time)");
  // Stops the mill, so that no flour from before counts in what follows.
  Run("Shore:Record().made[1] = nil");
  Explore("collecting_panel", "Shore:Next() ~= nil and Shore:Describe(Shore:Next()) == 'The lighthouse'");
  EXPECT_EQ(Ask<int>("Shore:Made(2)"), 0);
  Run("Shore:Record().made[1] = os.time() - 11 * 60");
  Press("collecting_panel", "Mill");
  EXPECT_GE(Ask<int>("Shore:Record().has.flour"), 30) << "a short break is enough for the lighthouse";
  // Eleven minutes had to give at least 30, and a whole hour gives 60 and no more. Press taps
  // twice, so this also shows that the second tap adds nothing.
  Run("Shore:Record().has.flour = 0 Shore:Record().made[1] = os.time() - 3600");  // it stops when it is full
  Press("collecting_panel", "Mill");
  EXPECT_EQ(Ask<int>("Shore:Record().has.flour"), 60);
  Run("Shore:Record().made[1] = os.time() + 1000000");  // before the clock was put back
  // A start in the future counts as nothing made. Asking comes first, since the line below expects
  // the start to have been moved back to now or earlier by then.
  EXPECT_EQ(Ask<int>("Shore:Made(1)"), 0);
  EXPECT_LE(Ask<int>("Shore:Record().made[1] - os.time()"), 0);
  // Kept in a global, to be compared once the whole shore is explored.
  Run("before = Player.gems");
  Explore("collecting_panel", "Shore:Share() == 1");
  EXPECT_EQ(Ask<int>("Shore:Record().has.flour"), 30);
  EXPECT_EQ(Ask<int>("Shore:Record().has.shells"), 0) << "ships buy them now";
  EXPECT_EQ(Ask<int>("Player.gems - before"), 10) << "somebody has noticed";

  // The next tide brings something again, also to who has stayed where it lay.
  Run(R"(local record = Shore:Record()
         record.tide = 1
         for _, id in ipairs(record.done) do
           if Shore.nodes[id].object_type == 1 then record.node = id end
         end)");
  // The record now has another tide, and the player stands on a finished place of type 1, the last
  // such in the list. Entering must open up something to do even there.
  Enter("Shore");
  EXPECT_LT(Ask<double>("Shore:Share()"), 1);
  Explore("collecting_panel", "Shore:Share() == 1");

  // Where the barrier was, the way leads on.
  Run(R"(local record = Shore:Record()
         record.node = Shore.first
         for i, id in ipairs(record.open) do
           if id == 47 then table.remove(record.open, i) end
         end)");
  // The player is back at the first place and 47 is closed again, while the rest stays open. Next
  // must then find 46, although everything had been explored before.
  Enter("Shore");
  FramesUntil([] { return Ask("Shore:Next() ~= nil"); });
  EXPECT_EQ(Ask<int>("Shore:Next().Id"), 46);
  EXPECT_EQ(Ask<std::string>("Shore:Describe(Shore:Next())"), "something new");
  EXPECT_EQ(log.Count("Error"), 0);
}

TEST_F(Exploring, StillSeesTomorrowWhatTheLighthouseHasShown) {
  Enter("Shore");
  // Nothing is saved by hand between Do and Load, so Do itself has to see to it. The open places
  // are counted after Do, and after loading there must be as many, with the 30 flour spent.
  Run(R"(
    Shore:Record().has.flour = 30
    Shore:Do(Shore.data:GetNodeData(39))
    local seen = #Shore:Record().open
    Player.Load()
    assert(Shore:Record().has.flour == 0 and #Shore:Record().open == seen))");
}

TEST_F(Exploring, WatchesTheWarOfTheGuildsAndSendsSomebody) {
  Run(R"(Game.State.GameStateManager.GetInstance():TranslateTo("StateMain"))");
  FramesUntil([] { return IsOpen("menu_panel") && !IsOpen("loading_animation_panel"); });
  // Joins the points of both sides at a given time into one string, so that two standings can be
  // compared as a whole.
  Run(R"(require("GameLogic/Common/GuildWar") GuildWar.Enter()
    function Standing(time) return table.concat(WarRecord.At(GuildWar.fights, time).points, " ") end)");
  FramesUntil([] { return IsOpen("guild_war_panel") && Ask("GuildWar.clock ~= nil"); });
  Frames(10);

  // Back to the beginning, on at sixty times the speed, and back again: the same war.
  Run("GuildWar.Seek(0)");
  EXPECT_EQ(Ask<double>("GuildWar.clock.CurrentTime"), 0);
  const auto early = Ask<std::string>("Standing(300)");
  Run("GuildWar.clock.Speed = 60");
  Frames(60);
  // Playing on must not change the fights themselves, or the standing at 300 would differ from the
  // one noted before.
  Run("GuildWar.Seek(0)");
  EXPECT_EQ(Ask<std::string>("Standing(300)"), early);

  // Whoever watches it as it goes still does after the device has slept.
  Run("GuildWar.Seek(1) GuildWar.clock.CurrentTime = 0 GuildWar.Beat()");
  EXPECT_LE(Ask<double>("GuildWar.clock.LiveTime - GuildWar.clock.CurrentTime"), 2);

  // Whoever holds the bar may take their time.
  auto& panel = GameUIManager::GetInstance().GetPanel("guild_war_panel")->object();
  const auto* const bar = panel.GetAllBelow<engine::UI::Slider>(false).at(0);
  const engine::Vector3 middle = engine::UI::TouchCamera::camera()->WorldToScreen(bar->transform().position());
  Touch(middle, Phase::Began);
  Touch(middle, Phase::Stationary);
  // The finger stays down all the while, and the running war must not pull the bar from under it.
  // The middle of the bar stands for 0.5.
  Frames(120);
  EXPECT_NEAR(bar->value(), 0.5, 0.01);
  Touch(middle, Phase::Ended);
  engine::Input::touches.clear();

  // What is kept of it is damaged, and then nothing can be kept.
  EXPECT_EQ(Ask<int>("#WarRecord.Load(1, 7)"), 90);
  const auto path = Ask<std::string>("Game.Logic.Gvg.GvgHelper.GetReplayCachePath('war_1', 1)");
  const std::string whole = engine::ReadFile(path).value();
  engine::ReplaceFile(path, whole.substr(0, whole.size() / 2));
  EXPECT_EQ(Ask<int>("#WarRecord.Load(1, 7)"), 90);
  EXPECT_EQ(engine::ReadFile(path), whole);
  std::filesystem::remove(path);
  // Puts a directory where the file should be, and not an empty one, so that writing there has to
  // fail. The fights must still be returned, and the failure logged once, but not as an Error, as
  // the end of the test checks.
  std::filesystem::create_directories(path + "/in the way");
  EXPECT_EQ(Ask<int>("#WarRecord.Load(1, 7)"), 90);
  EXPECT_EQ(log.Count("Failed to write file"), 1);

  Press("guild_war_panel", "Send");
  EXPECT_EQ(Ask<int>("#Player.maps.war.sent"), 0) << "nobody knows where to";
  // With this one fight the own camp 1 takes point { 2, 2 }, which is also the target. The clock
  // is off so that no beat interferes, and going to the present must drop the target.
  Run(R"(
    GuildWar.fights = { { time = 0, camp = 1, from = { 1, 0 }, to = { 2, 2 }, wins = true } }
    GuildWar.clock.Enabled = false
    GuildWar.target = { 2, 2 }
    GuildWar.Seek(1))");
  EXPECT_TRUE(Ask("GuildWar.target == nil")) << "the own guild has it by now, and all marks would be gone";
  // Sets the target again behind the back of Seek, so that Send itself has to refuse a point the
  // own guild holds.
  Run("GuildWar.target = { 2, 2 }");  // by who looked back
  Press("guild_war_panel", "Send");
  EXPECT_EQ(Ask<int>("#Player.maps.war.sent"), 0);
  // Without fights nobody holds { 2, 2 }, so it can be chosen again.
  Run("GuildWar.fights = {} GuildWar.clock.Enabled = true");
  Run("GuildWar.scene:CreateActorInstances({1}, {2}, {2}, {0}, 3, 1) GuildWar.Choose(2, 2)");
  const auto* const war = engine::Scene::FindComponent<Logic::Gvg::GvgScene>();
  FramesUntil([&] { return war->actorCount() > 0; });
  // Stops the clock and puts the last beat just before the present, so that Send is tried without
  // a jump in time.
  Run("GuildWar.clock.Enabled = false GuildWar.last = GuildWar.clock.LiveTime - 1");  // the latest beat
  // Press taps twice, and the second tap falls into the waiting time, so one entry is all there
  // may be. The hint below shows what is left of the wait.
  Press("guild_war_panel", "Send");
  EXPECT_EQ(Ask<int>("#Player.maps.war.sent"), 1) << "once is enough";
  EXPECT_EQ(Ask<std::string>(R"(Game.Common.GameUIManager.GetInstance():GetPanel("guild_war_panel").object.transform
    :Find("lower_right/Send/hint").object:GetComponent(Engine.UI.Label).text)"),
            "The next ones in 40 s");
  EXPECT_GT(war->actorCount(), 0u) << "others march on";
  // The last sending now seems to lie 600 s ahead. Taken at its word it would block Send for
  // longer than any wait, so it must not count.
  Run("Player.maps.war.sent[1].time = GuildWar.clock.LiveTime + 600 GuildWar.target = { 2, 3 }");
  Press("guild_war_panel", "Send");
  EXPECT_EQ(Ask<int>("#Player.maps.war.sent"), 2) << "the clock was put back";
  // A jump back from 100 to the beginning must clear away those who march, as they belong to a
  // later time.
  Run("GuildWar.last = 100 GuildWar.Seek(0)");
  EXPECT_EQ(war->actorCount(), 0u) << "nobody was there then";
  Press("guild_war_panel", "Leave");
  FramesUntil([] { return Ask("GuildWar.clock == nil") && IsOpen("menu_panel"); });
  EXPECT_EQ(log.Count("Error"), 0);
}

TEST_F(Exploring, IsPaidOnceForBroomsInAWarThatIsWon) {
  // Three corners with four points make 12 brooms, which pay in war 1. None sent, or a single one
  // in war 3, pays nothing. Wars are numbered by the hour, so os.time() // 3600 + 1 is still to
  // come, and without a number there is no war to settle. Settling twice must leave the gems as
  // after the first time.
  Run(R"(
    require("GameLogic/Common/GuildWar")
    local brooms = {}
    for corner = 2, 4 do
      for point = 1, 4 do brooms[#brooms + 1] = { time = 1, camp = 1, from = { 1, 0 }, to = { corner, point }, wins = true } end
    end
    for i, case in ipairs {  -- a war, who was sent there, and what it pays
      { 1, brooms, GuildWar.gems }, { 1, {}, 0 }, { 3, { brooms[1] }, 0 }, { os.time() // 3600 + 1, brooms, 0 }, { nil, brooms, 0 },
    } do
      local number, sent, gems = case[1], case[2], case[3]
      Player.gems, Player.maps.war = 0, { number = number, sent = sent }
      for _ = 1, 2 do GuildWar.Settle() end
      assert(Player.gems == gems, i .. ": " .. Player.gems)
    end)");
}

TEST_F(Exploring, FindsAnotherGateBehindEachGate) {
  Run(R"(Game.State.GameStateManager.GetInstance():TranslateTo("StateMain"))");
  FramesUntil([] { return IsOpen("menu_panel") && !IsOpen("loading_animation_panel"); });
  Run(R"(require("GameLogic/Common/EndlessRaid")
    Game.Common.GameUIManager.GetInstance():ShowPanel("endless_raid_panel", true))");
  // Gives the actor on a piece of the stage, or null as long as the stage, the piece or the actor
  // is not there or not ready. So it serves both for waiting and for checking that a piece is
  // empty.
  const auto who = [](std::size_t piece) {
    const auto* const stage = engine::Scene::FindComponent<Logic::UnlimitedRaid::UnlimitedRaidAvatarScene>();
    const auto* const actor = stage && piece < stage->Chunks.size() ? stage->Chunks[piece]->actor() : nullptr;
    return actor && actor->IsReady() ? actor : nullptr;
  };
  FramesUntil([&] { return who(0) != nullptr; });
  EXPECT_EQ(Ask<int>("EndlessRaid.Gate()"), 1);
  EXPECT_EQ(who(1), nullptr);
  Press("endless_raid_panel", "Fight");
  // Waiting and acting in one: while the result is open, Press closes it and returns true, so the
  // waiting goes on. It ends when the raid panel is back and the next foe is ready.
  FramesUntil([&] { return !Press("result_panel", "Leave") && IsOpen("endless_raid_panel") && who(1); });
  EXPECT_EQ(Ask<int>("EndlessRaid.Gate()"), 2);
  // The foes take turns on the pieces: gate 1 had piece 0, gate 2 has piece 1, and the piece left
  // behind must be empty.
  EXPECT_EQ(who(0), nullptr);
  // Looked up after the fight and used until the end, also after the panel has been closed and
  // opened, so the stage has to outlive its panel.
  const auto* const eye = engine::Scene::FindComponent<Logic::UnlimitedRaid::UnlimitedRaidAvatarScene>();
  FramesUntil([&] { return !eye->camAnimation->isPlaying(); });
  Press("endless_raid_panel", "Leave");

  const std::string open = "Game.Common.GameUIManager.GetInstance():ShowPanel('endless_raid_panel', true)";
  // Heroes of level 50 are far above gate 2. Opening the panel must move on to a gate of level 43,
  // seven below them, without paying for those passed over.
  Run("for _, hero in ipairs(Player.heroes) do hero.level = 50 end before = Player.coins " + open);
  EXPECT_EQ(Ask<int>("EndlessRaid.Level(EndlessRaid.Gate())"), 43) << "nobody waits who strikes back";
  EXPECT_EQ(Ask<int>("Player.coins - before"), 0);
  // Leaving has to fall into the flight, so its beginning is awaited first.
  FramesUntil([&] { return eye->camAnimation->isPlaying(); });
  Press("endless_raid_panel", "Leave");  // in the middle of the flight
  Run(open);
  FramesUntil([&] { return who(0) && !eye->camAnimation->isPlaying(); });
  // The broken-off flight must not leave the camera astray: it has to end up at a smaller z than
  // the foe on piece 0, so that the foe is in view.
  EXPECT_LT(eye->cameraTransform->position().z, who(0)->transform().position().z) << "nobody is to be seen";
  Press("endless_raid_panel", "Leave");
  FramesUntil([] { return IsOpen("menu_panel"); });
  EXPECT_EQ(log.Count("Error"), 0);
}

}  // namespace
}  // namespace Game::Common
