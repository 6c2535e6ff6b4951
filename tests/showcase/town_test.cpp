/*
 * Plays the sample game as somebody at the screen would, with fingers and bits of Lua, and checks
 * what panels, stages, lights and the player's goods have become. The fixture starts a client,
 * brings it to the main screen and forgets the log up to there; a test then opens panels, taps and
 * asks. Panels and stages arrive some frames after they are called, so the helpers let frames pass
 * before anything is checked. Input and the managers are shared by the whole process, which is why
 * the fixture clears the input at its end. It also fails a test whose log holds errors, even if
 * its own checks hold.
 */
#include "assets/packaged.h"
#include "common/events/notices.h"
#include "common/settings/layer_define.h"
#include "common/state/game_state_manager.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/light.h"
#include "engine/graphics/particle_system.h"
#include "engine/graphics/render_settings.h"
#include "engine/graphics/renderer.h"
#include "engine/physics/physics.h"
#include "engine/random.h"
#include "engine/ui/label.h"
#include "engine/ui/touch_camera.h"
#include "entity/actor_instance.h"
#include "idle/offline_battle_logic.h"
#include "net/net_manager.h"
#include "net/proto/common_messages.h"
#include "net/proto/message_ids.h"
#include "render/effects/line_wave.h"
#include "render/effects/particle_instance.h"
#include "render/sound/sound_manager.h"
#include "showcase/anniversary_avatar_scene.h"
#include "showcase/avatar_scene.h"
#include "showcase/avatar_scene_manager.h"
#include "showcase/formation/hero_formation_avatar.h"
#include "showcase/raid/guild_raid_scene.h"
#include "tests/support/client.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"
#include "world/scene/map_manager.h"
#include "world/scene/scene_cameras.h"

/// The sample game's panels that have a stage behind them, under the fingers of a player.
namespace Game::Common {
namespace {

// Three tests walk through this list: closing before arrival, random fingers, and what is left
// behind. A new panel with a stage belongs here to be covered by them. The main screen,
// "menu_panel", is left out because the tests use it as the place to return to.
constexpr const char* kPanels[] = {
    "hero_show_panel", "hero_summon_race_panel", "hero_formation_panel", "peak_arena_panel", "anniversary_main_panel",
    "world_map_panel", "treasure_bay_panel",     "guild_raid_panel",     "guild_hall_panel", "cellar_panel",
    "hero_panel"};

// Stands between the tests and the client: it turns points of the design into touches, waits for
// panels, and reads Lua values as text. The helpers are static, so plain lambdas without captures
// can call them.
class Town : public support::Client {
 protected:
  using Phase = engine::Input::Touch::Phase;

  // The size has to be 1280 x 720, as the touch helpers count from a height of 720. The log is
  // emptied last: whatever starting up has written is not held against the test.
  Town() {
    engine::Screen::SetResolution(1280, 720, false);
    engine::Scene::Clone(application_.Load<engine::SceneObject>());  // with the mixer of all sounds
    Start();
    GoToRoad();
    log.lines.clear();
  }
  // Touches are static and would still lie on the screen of the next test if a test ended with a
  // finger down. Errors and exceptions in the log fail the test here, which is the main check for
  // tests that only poke about.
  ~Town() override {
    engine::Input::Clear();
    for (const auto& line : log.lines) {
      const bool isBad = line.kind == engine::LogKind::Error || line.kind == engine::LogKind::Exception;
      EXPECT_FALSE(isBad) << line.text;
    }
  }

  // The menu may be there while the screen is still dark, so both are waited for. The few frames
  // after that let the screen settle before the first touch.
  static void GoToRoad() {
    GameStateManager::GetInstance().TranslateTo(GameStateName::STATE_MAIN);
    FramesUntil([] { return IsSeen("menu_panel") && !IsDark(); });
    Frames(3);
  }
  static GameUIManager& panels() { return GameUIManager::GetInstance(); }
  // A panel that the manager does not have counts as not seen, so this may be asked before a panel
  // was ever opened and after it was destroyed.
  static bool IsSeen(const std::string& name) {
    const UIPanelBase* const panel = panels().GetPanel(name);
    return panel && panel->object().active();
  }
  // Waits until the panel is there and then 20 frames more, so that a tap right after this meets a
  // panel at rest.
  static void Open(const std::string& name) {
    panels().ShowPanel(name, true);
    FramesUntil([&] { return IsSeen(name); });
    Frames(20);
  }
  // Does not wait for the panel to be gone: it asks for that and gives it two frames. Whoever
  // needs more has to run frames themselves.
  static void Close(const std::string& name) {
    panels().ShowPanel(name, false);
    Frames(2);
  }
  // An empty stack gives an empty string, which CloseAll takes as a sign to go back to the road.
  static std::string Top() { return panels().PeekStackPaneName().value_or(""); }
  /// Whatever it takes until the main screen is the top.
  static void CloseAll() {
    FramesUntil([] { return !MapManager::GetInstance().isLoading(); });  // a fight may have begun
    // Closing one panel may uncover another, so the top is asked anew each time. A fight, or
    // nothing at all on the stack, is left by changing the state instead. The limit of 2000 turns
    // a panel that never closes into a failed check, not an endless loop.
    for (int i = 0; i < 2000 && Top() != "menu_panel"; ++i) {
      if (Top() == "battle_panel" || Top().empty()) {
        GoToRoad();
      } else {
        Close(Top());
      }
    }
    // A failed ASSERT leaves only this helper; the calling test goes on.
    ASSERT_EQ(Top(), "menu_panel");
  }
  // Takes the short name and puts the folder of the stages before it. Tests that cannot count on
  // the stage being there compare the result with null first.
  static AvatarScene* StageOf(const std::string& name) {
    return AvatarSceneManager::GetInstance().GetAvatarScene("Prefab/AvatarScene/" + name);
  }
  /// The road behind a stage begins anew, and whoever looks at the stage sees nothing of that.
  static void BeginRoadAnew() {
    // The client gets the message as if the server had answered. The checks within the wait run
    // each time the condition is asked, so a loading screen or a lost stage is noticed even if it
    // lasts for a moment only.
    Net::NetManager::GetInstance().SendToClient(PBProto::ID_FIGHT_CHANGE_SITE_REQUEST, PBProto::EmptyMsg());
    EXPECT_TRUE(MapManager::GetInstance().isLoading());
    FramesUntil([] {
      EXPECT_TRUE(AvatarSceneManager::GetInstance().currentAvatarScene() && !IsSeen("loading_animation_panel"));
      return !MapManager::GetInstance().isLoading();
    });
  }

  // Points are those of the design: from the upper left corner.
  static void Touch(Phase phase, float x, float y) {
    // The engine counts y from the bottom, the design from the top: a design point at y 158
    // becomes 562. The mouse is set along with the finger, so code that reads either sees the same
    // place. After the frame in which a finger is lifted the list is emptied, or the lifting would
    // be seen again in the next frame.
    engine::Input::touches = {{0, {x, 720 - y}, phase}};
    engine::Input::mousePosition = {x, 720 - y, 0};
    Frames(1);
    if (phase == Phase::Ended) engine::Input::touches.clear();
  }
  // Pressing and lifting need a frame each. With the three that follow, a click takes five frames,
  // which matters where a test counts how soon something happens.
  static void Click(float x, float y) {
    Touch(Phase::Began, x, y);
    Touch(Phase::Ended, x, y);
    Frames(3);
  }
  /// What stands there on a stage.
  static void Tap(const AvatarScene& stage, engine::Vector3 place) {
    // The camera gives y from the bottom, while Click wants it from the top and turns it round
    // again: 500 becomes 220 here and 500 once more in Touch.
    const engine::Vector3 point = stage.avatarCamera()->WorldToScreen(place);
    Click(point.x, 720 - point.y);
  }
  // Each point gets two frames of moving, the first point included, so three points make one frame
  // of pressing, six of moving and one of lifting. The way must hold at least one point. The
  // finger is lifted where the way ends.
  static void Drag(std::initializer_list<engine::Vector2> way) {
    Touch(Phase::Began, way.begin()->x, way.begin()->y);
    for (const engine::Vector2 point : way) {
      for (int i = 0; i < 2; ++i) Touch(Phase::Moved, point.x, point.y);
    }
    Touch(Phase::Ended, (way.end() - 1)->x, (way.end() - 1)->y);
    Frames(3);
  }
  // Since tostring is applied first, nil and booleans arrive as "nil" and "false" and can be
  // compared like other text. The expression sees Lua globals but not the locals of earlier
  // chunks, which is why tests put what they want to read into globals.
  static std::string Ask(const std::string& expression) {
    return std::string(
        script::LuaInstance::Instance().Get()->DoString("return tostring(" + expression + ")")[0].text());
  }

 private:
  // A member, so it is open before the constructor's body loads from it and stays open until after
  // the destructor's body.
  const assets::PackagedArchive application_{"scene/application"};
};

TEST_F(Town, IsTheMenuOfThoseWhoWantIt) {
  using Logic::OfflineBattle::OfflineBattleLogic;
  EXPECT_FALSE(OfflineBattleLogic::IsHidden());
  // This button leads from the main screen into the town; many tests below begin with it.
  Click(66, 158);
  const AvatarScene* const town = StageOf("main_city");
  ASSERT_TRUE(town && town->object().active() && IsSeen("menu_panel"));
  EXPECT_TRUE(OfflineBattleLogic::IsHidden()) << "no fight is heard in the town";
  // Imitates the end of a scene load, since the road may finish loading when the player is already
  // in the town. That must not bring the fight back to the ear.
  SceneLoadEnded.Push(presentMap.sceneId, presentMap.sceneId);
  EXPECT_TRUE(OfflineBattleLogic::IsHidden()) << "also when the road arrives after it";
  const std::pair<const char*, const char*> kHouses[] = {{"Inn", "hero_show_panel"},
                                                         {"Beacon", "hero_summon_race_panel"},
                                                         {"Guild", "guild_hall_panel"},
                                                         {"Market", "anniversary_main_panel"},
                                                         {"Smithy", "cellar_panel"}};
  for (const auto& [house, panel] : kHouses) {
    // Searched anew for each house, because the stage has been hidden and shown again since the
    // last one.
    const engine::Transform* found = nullptr;
    for (const engine::Collider* const collider : town->object().GetAllBelow<engine::Collider>(false)) {
      if (collider->object().name == house) found = &collider->transform();
    }
    ASSERT_TRUE(found) << house;
    const engine::Collider& collider = *found->object().Get<engine::Collider>();
    Tap(*town, collider.bounds().center);
    // The capture with an initializer gives the lambda a plain variable of its own in place of the
    // structured binding.
    FramesUntil([panel = panel] { return IsSeen(panel); });
    Frames(1);
    // A panel with its own stage takes the town's place; after closing, the town has to be back
    // without another click on its button.
    EXPECT_FALSE(town->object().active()) << panel << " is seen over it";
    Close(panel);
    EXPECT_TRUE(IsSeen("menu_panel") && town->object().active()) << panel;
  }
}

TEST_F(Town, CountsWhatStillWaitsBehindItsDoorsToday) {
  const engine::Transform& menu = panels().GetPanel("menu_panel")->transform();
  const engine::SceneObject& oil = menu.Find("upper_left/oil")->object();
  EXPECT_TRUE(Ask("Town.Waiting()") == "0" && !oil.active()) << "somebody new has not heard of it";
  // The count changes with the mile: at 42 twelve things wait, and ten of them are taken below.
  Run("Player.mile = 42 Player.Receive(0)");
  EXPECT_TRUE(Ask("Town.Waiting()") == "12" && oil.active());
  // Calls the panel's Lua function directly instead of tapping, as only the counting is tested
  // here. The panel must be open, since the call goes through its object.
  const auto take = [](const std::string& panel, std::initializer_list<const char*> treats) {
    Open(panel);
    for (const std::string treat : treats) {
      Run("Game.Common.GameUIManager.GetInstance():GetPanel('" + panel +
          "').object:GetComponent(LuaBehaviour):CallFunctionWithParams('Take', { '" + treat + "' })");
    }
    Close(panel);
  };
  take("anniversary_main_panel", {"cake", "presents", "wheel"});
  take("cellar_panel", {"altar", "awaken", "union", "crystal", "artifact"});
  Run(R"(
    local hall, place = require("GameLogic/Scene/GuildHall"), {}
    function place:GetComponent() return { Play = function() end } end
    hall:OnClickKettle(place)
    hall:OnClickShop(place))");
  // Four numbers joined to one text: Market 0, Smithy 1, Guild 0 and 2 in all. Twelve less three,
  // five and two leaves two; one is in the Smithy and the other in none of the three houses.
  EXPECT_EQ(Ask("Town.Waiting('Market') .. Town.Waiting('Smithy') .. Town.Waiting('Guild') .. Town.Waiting()"), "0102")
      << "the board game and the bay";
  EXPECT_EQ(menu.Find("upper_left/treats/count")->object().Get<engine::UI::Label>()->text(), "1");
}

TEST_F(Town, MeetsWhoHasJoinedOnTheWayInWhatTheyWear) {
  // Opens the hall afresh for each question, so the guests are set out by what the player has at
  // that moment. Both looks must exist below the guest, as the result of Find is used at once;
  // whether it is active tells which one is worn.
  const auto isThere = [](const char* look) {
    Open("guild_hall_panel");
    const bool is = StageOf("guild_hall")->transform().Find("guests/dally/" + std::string(look))->object().active();
    Close("guild_hall_panel");
    return is;
  };
  EXPECT_FALSE(isThere("dally"));
  Run("Player.Meet(1006)");
  EXPECT_TRUE(isThere("dally"));
  Run("Outfits.Bring(2)");
  EXPECT_TRUE(isThere("dally_rain") && !isThere("dally"));
}

TEST_F(Town, HeroesAnswerWhoeverTouchesThemAndNothingBehindThemDoes) {
  const auto touch = [](const AvatarScene& stage, const char* hero) {
    // Replaces the function that shows words with one that keeps them in a global, where Ask finds
    // them. It stays replaced for the rest of the test.
    Run("Util.Tell = function(words) heard = words end");
    Tap(stage, stage.transform().Find(hero)->object().Get<engine::Collider>()->bounds().center);
    return Ask("heard");
  };
  Click(66, 158);
  Frames(20);
  EXPECT_EQ(touch(*StageOf("main_city"), "town/guests/wolf"), "Grrr.");
  Open("guild_hall_panel");
  EXPECT_EQ(touch(*StageOf("guild_hall"), "guests/brannor"), "You knock on my door. Rude.");  // before the soup
  // A treat still untaken shows that the tap ended at the guest and did not go on to what is
  // behind.
  EXPECT_EQ(Ask("Player.treats.soup"), "nil");
}

TEST_F(Town, AFingerMeetsEverySignAllOver) {
  const auto check = [](const AvatarScene& stage) {
    int signs = 0;
    for (const engine::Collider* const place : stage.object().GetAllBelow<engine::Collider>(false)) {
      const engine::Transform* const sign = place->transform().Find("sign");
      if (!sign) continue;
      const engine::Bounds board = sign->object().GetBelow<engine::Renderer>(false)->bounds();
      // Six points for each sign, kept a little inside its edges. For a board with its centre at x
      // 10 and an extent of 2 these lie at 8.2, 10 and 11.8, so a collider narrower or lower than
      // its sign is found out.
      for (const float x : {-0.9f, 0.0f, 0.9f}) {
        for (const float y : {-0.8f, 0.8f}) {
          const engine::Vector3 point = board.center + engine::Vector3{x * board.extents.x, y * board.extents.y, 0};
          const engine::Vector3 seen = stage.avatarCamera()->WorldToScreen(point);
          if (seen.x < 0 || seen.x > 1280) continue;  // a finger has to pull it here first
          // This point goes back to the same camera that gave it, so its y is not turned round as
          // it would be for Click.
          const engine::Ray ray = stage.avatarCamera()->ScreenToRay({seen.x, seen.y});
          const auto hits = engine::Physics::CastAll(ray.origin, ray.direction);
          // Any hit along the ray will do, not only the nearest: the check is that the collider
          // reaches as far as its sign, and something else may stand before it.
          const bool isMet = std::ranges::any_of(hits, [&](const auto& hit) { return hit.collider.get() == place; });
          EXPECT_TRUE(isMet) << place->object().name << " at " << x << ", " << y;
          ++signs;
        }
      }
    }
    // Counts points, not signs. Without this the test would also pass on a stage without signs, or
    // with all of them off the screen.
    EXPECT_GT(signs, 0);
  };
  // The first click comes from the road, the second from within the town and turns to its other
  // part.
  for (int part = 0; part < 2; ++part) {  // the town and what lies around it
    Click(66, 158);
    Frames(20);
    check(*StageOf("main_city"));
  }
  Open("guild_hall_panel");
  check(*StageOf("guild_hall"));
}

// The first panel is a window over the town, the second brings a stage that covers town and
// window. After closing the second, the window must be there and the town behind it again, with
// its own camera as the scene's camera.
TEST_F(Town, IsStillBehindAWindowWhenAStageHasCoveredBoth) {
  Click(66, 158);
  const AvatarScene* const town = StageOf("main_city");
  Open("hero_panel");
  Open("hero_show_panel");
  EXPECT_FALSE(town->object().active());
  Close("hero_show_panel");
  EXPECT_TRUE(IsSeen("hero_panel"));
  EXPECT_EQ(FindSceneCamera(), town->avatarCamera()) << "the window is before something else";
}

TEST_F(Town, LiesBehindThoseWhoSetOut) {
  const std::pair<std::vector<std::string>, engine::Vector2> kWays[] = {{{"world_map_panel"}, {1110, 646}},
                                                                        {{"formation_panel"}, {1060, 560}}};
  for (const auto& [way, button] : kWays) {
    Click(66, 158);
    ASSERT_TRUE(StageOf("main_city")->object().active()) << way.back();
    // Opens the panels of a way in their order, so a way may have several; the last one holds the
    // button that is clicked.
    std::ranges::for_each(way, Open);
    Click(button.x, button.y);
    FramesUntil([] { return IsSeen("menu_panel") && !IsDark(); });
    // Either the stage is gone altogether or it is hidden; both are fine for somebody on the road.
    // The next round then begins from the main screen again.
    EXPECT_FALSE(StageOf("main_city") && StageOf("main_city")->object().active()) << way.back();
  }
}

TEST_F(Town, HasATableThatLeadsIntoTheFight) {
  Click(66, 158);
  for (const char* const panel : {"peak_arena_panel", "hero_formation_panel"}) Open(panel);
  Click(1094, 660);
  FramesUntil([] { return IsSeen("battle_panel"); });
  EXPECT_FALSE(IsSeen("peak_arena_panel"));
}

TEST_F(Town, HasAMapThatLeadsPastNoBoss) {
  Open("world_map_panel");
  const AvatarScene& map = *StageOf("world_map");
  Tap(map, map.transform().Find("items/5")->position());
  EXPECT_GT(Sound::SoundManager::GetInstance().GetSoundLength("button"), 0) << "a place sounds like a button";
  // Tries to set out for a place beyond the boss and gives it 200 frames. The map must still be on
  // top and the mile unchanged, so a delayed departure is noticed too.
  Click(1110, 646);
  Frames(200);
  EXPECT_EQ(Top(), "world_map_panel");
  EXPECT_EQ(Ask("Player.mile"), "36");
}

TEST_F(Town, HasAnAirOfItsOwnAlsoForThoseWhoComeFromTheDoor) {
  // Kept as a measure: a panel that shows a hero may change the light for its picture, and has to
  // put it back when it closes.
  const engine::Color road = engine::RenderSettings::current().ambientLight;
  Open("hero_panel");
  Close("hero_panel");
  EXPECT_EQ(engine::RenderSettings::current().ambientLight, road) << "and not that of a picture";
  Click(66, 158);
  const float fog = engine::RenderSettings::current().fogDensity;
  // Goes out to the login and in again. The town must be shown at once, and with the same fog,
  // although nobody has clicked its button.
  Run("IdleBattle.Leave()");
  FramesUntil([] { return IsSeen("login_panel"); });
  GoToRoad();
  EXPECT_TRUE(StageOf("main_city")->object().active());
  EXPECT_EQ(engine::RenderSettings::current().fogDensity, fog);
}

TEST_F(Town, HeroesInPanelsAreLitAlsoByNight) {
  auto* const road = engine::Scene::Find("river_road/day/SceneLight/sun")->Get<engine::Light>();
  for (const char* panel : {"hero_panel", "greeting_panel"}) {
    Open(panel);
    // Takes the road's sun away while the panel is open. The globals are then set for the avatar
    // layer alone, as a mask with a single bit, and the sun they carry has to be a bright one all
    // the same.
    road->color = {};
    engine::Light::SetGlobals({}, 1u << LayerDefine::AvatarLayer);
    EXPECT_GT(engine::Shader::globals.Get<engine::Vector4>("_SunColor").x, 0.8f) << panel;
    Close(panel);
  }
}

TEST_F(Town, PanelsKeepToTheCornersOfAnyScreen) {
  for (const auto& [width, height] : {std::pair{1024, 768}, {1600, 720}}) {
    engine::Screen::SetResolution(width, height, false);
    Frames(3);
    for (const char* const panel : {"hero_summon_race_panel", "peak_arena_panel", "world_map_panel", "cellar_panel"}) {
      Open(panel);
      const auto* const cross = panels().GetPanel(panel)->object().transform().Find("upper_right/close");
      // Only places are compared here and nothing is tapped, because Touch counts from a height of
      // 720. The camera's y grows upwards, so at 1024 x 768 the cross must lie beyond 921.6 and
      // 691.2, which is the upper right corner.
      const engine::Vector3 point = engine::UI::TouchCamera::camera()->WorldToScreen(cross->position());
      EXPECT_GT(point.x, 0.9f * static_cast<float>(width)) << panel;
      EXPECT_GT(point.y, 0.9f * static_cast<float>(height)) << panel;
      Close(panel);
    }
  }
}

TEST_F(Town, AsksWhoeverWaitsForAFriendBeforeAFight) {
  Open("peak_arena_panel");
  Click(764, 650);   // with a friend
  Click(1076, 646);  // somebody better
  Frames(20);
  // The question has come and the panel is still there, so the fight has not begun on its own.
  EXPECT_TRUE(IsSeen("tip_prompt_panel"));
  EXPECT_TRUE(IsSeen("peak_arena_panel"));
  Close("tip_prompt_panel");
  Close("peak_arena_panel");
  Click(1088, 642);  // also on the main screen
  Frames(20);
  EXPECT_TRUE(IsSeen("tip_prompt_panel"));
  EXPECT_TRUE(IsSeen("menu_panel"));
}

TEST_F(Town, TheLampSeesTheLandThatIsTapped) {
  Open("hero_summon_race_panel");
  const auto& panel = panels().GetPanel("hero_summon_race_panel")->transform();
  const auto* const land = panel.Find("land/title")->object().Get<engine::UI::Label>();
  EXPECT_EQ(land->text(), "The forest") << "somebody lives there who has yet to come";
  // The order matters, as each tap starts from the land the last one has led to: from the forest
  // to the wild, back again, by the left arrow to the road and by the right one to the forest.
  const std::tuple<float, float, const char*> kTaps[] = {
      {850, 340, "The wild"}, {400, 340, "The forest"}, {66, 346, "The road"}, {1214, 346, "The forest"}};
  for (const auto& [x, y, name] : kTaps) {  // the last two are arrows
    Click(x, y);
    Frames(20);
    EXPECT_EQ(land->text(), name) << x;
  }
  // Lights the lamp and pulls at the land while it shines. The name must not change, or the guest
  // would come from another land than the one shown.
  Click(900, 650);
  Drag({{800, 320}, {640, 320}, {480, 320}});
  EXPECT_EQ(land->text(), "The forest") << "it shines on another land than the one that it sees";
}

TEST_F(Town, TheLampCountsWhatTheRoadBringsMeanwhile) {
  Run("Player.oil = 9");
  Open("hero_summon_race_panel");
  // The oil grows from nine to ten while the panel is open, so the button for many has to appear
  // without the panel being opened again.
  Run("Player.oil = 10 Player.Receive(22)");
  EXPECT_TRUE(panels().GetPanel("hero_summon_race_panel")->transform().Find("lower_right/many")->object().active());
}

TEST_F(Town, StaysWhenAPanelIsClosedBeforeItArrives) {
  Click(66, 158);
  const AvatarScene* const town = StageOf("main_city");
  for (const char* const panel : kPanels) {
    // No frame passes between the two calls, so the panel is closed while it may still be loading.
    // The 20 frames after that give a late arrival the time to hide the town by mistake.
    panels().ShowPanel(panel, true);
    panels().ShowPanel(panel, false);
    Frames(20);
    EXPECT_TRUE(town && town->object().active()) << panel;
  }
}

TEST_F(Town, FingersLayOutTheLineUp) {
  Open("hero_formation_panel");
  // The remark is read in the same chunk that causes it, before a frame can change it, and kept in
  // a global for Ask.
  Run(R"(local panel = Game.Common.GameUIManager.GetInstance():GetPanel("hero_formation_panel").object
    panel:GetComponent(LuaBehaviour):CallFunctionWithParams("Toggle", { { id = 2001 } })
    remark = panel.transform:Find("Anchor_Center/Window/remark").object:GetComponent(Engine.UI.Label).text)");
  EXPECT_EQ(Ask("remark"), "Five fit on a cart. Not more.");
  const std::string before = Ask("Board.Load()[7]");
  // A y of -200 becomes 920, above the upper edge of the screen. Dropping somebody there must end
  // the pull and leave the board as it was.
  Drag({{545, 355}, {500, 200}, {500, -200}});  // out of the window
  EXPECT_FALSE(AvatarSceneManager::GetInstance().passThroughUI) << "somebody still hangs in the air";
  EXPECT_EQ(Ask("Board.Load()[7]"), before);
  Drag({{545, 355}, {500, 400}, {225, 440}});
  Frames(200);
  std::size_t aims = 0;
  for (const auto& root : engine::Scene::roots()) {
    // Objects below "Pool_Root" are skipped, as they are kept there for later use and are not on
    // the board.
    if (root->name != "Pool_Root") aims += root->GetAllBelow<LineWave>(false).size();
  }
  EXPECT_EQ(aims, 1u) << "only the boss still aims";
  // Presses on a card and pulls it up, but does not lift the finger; the caller decides how that
  // ends. The height of 630 tells the first point, which is the press, from the moves.
  const auto pull = [] {
    for (const engine::Vector2 point : {engine::Vector2{92, 630}, {92, 600}, {100, 560}}) {
      Touch(point.y == 630 ? Phase::Began : Phase::Moved, point.x, point.y);
    }
  };
  pull();
  for (const Phase phase : {Phase::Began, Phase::Ended}) {  // another finger, on the same card
    // These are written straight into the input and so count from the bottom: 160 is the design's
    // 560, where the first finger rests, and 90 is 630, where the card lies.
    engine::Input::touches = {{0, {100, 160}, Phase::Stationary}, {1, {92, 90}, phase}};
    Frames(1);
  }
  Touch(Phase::Ended, 100, 560);
  EXPECT_FALSE(AvatarSceneManager::GetInstance().passThroughUI) << "somebody still hangs in the air";
  pull();
  // The panel closes with a card still held, and the finger is lifted when it is gone. Opening it
  // again has to give a board that can be used as before.
  Close("hero_formation_panel");
  Touch(Phase::Ended, 100, 560);
  Open("hero_formation_panel");
  Drag({{92, 630}, {92, 600}, {100, 560}, {325, 440}});
  EXPECT_GT(Sound::SoundManager::GetInstance().GetSoundLength("ui_card_recover"), 0) << "nobody hears it";
  Drag({{545, 260}, {560, 400}, {500, 640}});  // back into the row
  EXPECT_EQ(Ask("Board.Load()[2]"), "false");
  // The board is read after this button has closed the panel. Place 7 now differs from the start,
  // while the pull out of the window above had left it alone.
  Click(1100, 650);
  FramesUntil([] { return !IsSeen("hero_formation_panel"); });
  EXPECT_EQ(Ask("Board.Load()[12]"), "1003");
  EXPECT_NE(Ask("Board.Load()[7]"), before);
}

TEST_F(Town, AFingerMeansWhomItMeetsOnTheBoardAlsoBehindOthers) {
  // Lua works out the right side before it assigns, so whoever stood on place 10 now stands on
  // place 1, and place 10 is empty.
  Run("local places = Board.Load() places[1], places[10] = places[10], false Board.Save(places)");  // behind Brannor
  Open("hero_formation_panel");
  const engine::Transform& panel = panels().GetPanel("hero_formation_panel")->transform();
  const auto& board = *panel.object().GetBelow<HeroFormationAvatar>(true);
  const engine::UI::Label& remark = *panel.Find("Anchor_Center/Window/remark")->object().Get<engine::UI::Label>();
  // The lowest and highest points at which a finger must still mean this hero. Sirelle starts at
  // 2.6 because she stands behind Brannor and is hidden further down.
  const struct {
    int place;
    const char* name;
    float low, high;  // metres that are seen of them
  } cases[] = {{1, "Sirelle", 2.6f, 4}, {2, "Brannor", 0.2f, 3.4f}, {3, "Wolf", 0.2f, 1.8f}, {7, "Ulm", 0.2f, 3.4f}};
  for (const auto& each : cases) {
    // Places count from 1 in Lua and from 0 on the board.
    const engine::Vector3 foot = board.GetHeroTransformByPos(each.place - 1, false)->position();
    for (const float height : {each.low, each.high}) {
      Tap(*StageOf("hero_formation"), foot + engine::kUp * height);
      EXPECT_TRUE(remark.text().starts_with(each.name + std::string(" goes for")))
          << each.name << " at " << height << ": " << remark.text();
      Frames(3);
    }
  }
}

TEST_F(Town, ABossShowsItsSkillsOnTheBoard) {
  Open("hero_formation_panel");
  panels().GetPanel("hero_formation_panel")->object().GetBelow<HeroFormationAvatar>(true)->ShowBossAvator(206, 0, 1, 1);
  const engine::SceneObject* const boss = engine::Scene::Find("boss");
  ASSERT_TRUE(boss);
  // The skill may begin some frames after the boss is set up, so it is waited for rather than
  // checked at once.
  FramesUntil([&] { return boss->Get<Logic::Entity::ActorInstance>()->IsPlaying("skill"); });
}

TEST_F(Town, HeroesTurnUnderAFinger) {
  // Looks at what is in the scene instead of asking the panel, so a hero left over from the one
  // before would be counted. Two actors with the same model make a single entry.
  const auto shown = [] {
    std::map<int, const Logic::Entity::ActorInstance*> heroes;  // by model
    for (const auto& root : engine::Scene::roots()) {
      if (root->name == "Pool_Root") continue;
      for (const auto* const actor : root->GetAllBelow<Logic::Entity::ActorInstance>(false)) {
        if (actor->object().name == "avatar") heroes[actor->templateId()] = actor;
      }
    }
    return heroes;
  };
  Open("hero_show_panel");
  ASSERT_EQ(shown().size(), 1u);
  const auto [model, hero] = *shown().begin();
  const float turn = hero->transform().eulerAngles().y;
  Drag({{300, 360}, {340, 360}, {400, 360}});
  // The remainder brings the difference into the range from -180 to 180: turning from 350 to 20
  // degrees counts as 30 and not as 330.
  EXPECT_GT(std::abs(std::remainder(hero->transform().eulerAngles().y - turn, 360.0f)), 20);
  Click(690, 326);  // the next one
  // During the change there may be nobody or two heroes, so the wait is for exactly one with
  // another model.
  FramesUntil([&, model = model] { return shown().size() == 1 && !shown().contains(model); });

  constexpr int kForTheWood = 112;  // what the one after that has to wear
  Click(690, 326);
  Click(80, 642);
  FramesUntil([&] { return shown().size() == 1 && shown().contains(kForTheWood); });
  Frames(60);
  Click(420, 360);
  // The index would add an empty entry and return null if the model were missing; the wait above
  // makes sure that it is there.
  EXPECT_TRUE(shown()[kForTheWood]->IsPlaying("cast"));
  Frames(90);
  EXPECT_TRUE(shown()[kForTheWood]->IsPlaying("stand")) << "a tap has turned her to stone";
}

/// Stages lie in few places: the town's may be that of a closed panel.
TEST_F(Town, NobodyStaysOnTheStageOfAClosedPanel) {
  // Counts active actors below a height of -50, where the stages are, which leaves out those on
  // the road. Inactive ones are visited too and then dropped by the condition.
  const auto shown = [] {
    int count = 0;
    for (const auto& root : engine::Scene::roots()) {
      for (const auto* const actor : root->GetAllBelow<Logic::Entity::ActorInstance>(true)) {
        count += actor->activeAndEnabled() && actor->transform().position().y < -50;
      }
    }
    return count;
  };
  // The second round shows that a panel opened again gets its hero back and that nobody remains
  // from the first.
  for (int i = 0; i < 2; ++i) {
    Open("hero_panel");
    EXPECT_EQ(shown(), 1);
    EXPECT_GT(StageOf("render_slots")->transform().position().x, 300) << "a hero's picture shows what is behind it";
    Close("hero_panel");
    EXPECT_EQ(shown(), 0);
  }
}

TEST_F(Town, ATapOnAPostTellsWhoSitsThere) {
  Open("guild_raid_panel");
  const auto* const raid = dynamic_cast<const RaidScene*>(StageOf("guild_raid"));
  ASSERT_TRUE(raid);
  const RaidNode* next = nullptr;
  // Takes the first post that is being fought for, as which one that is depends on the player's
  // progress. Numbers without a post are passed over.
  for (int site = 1; site < 30 && !next; ++site) {
    const RaidNode* const node = raid->GetRaideNode(site);
    if (node && node->state() == RaidNode::ERaideNodeState::InBattle) next = node;
  }
  ASSERT_TRUE(next);
  Tap(*raid, next->transform().position());
  FramesUntil([] { return IsSeen("tip_raid_battle_normal"); });
  Close("tip_raid_battle_normal");
  // The post before it has been won already. The raid must be beyond its first post here, since
  // the result is used without asking.
  Tap(*raid, raid->GetRaideNode(next->siteId() - 1)->transform().position());
  EXPECT_FALSE(IsSeen("tip_raid_battle_normal")) << "nobody sits there any more";
}

TEST_F(Town, TheRaidKeepsItsWaysWhenTheRoadBehindItBeginsAnew) {
  Open("guild_raid_panel");
  const auto effects = [] { return StageOf("guild_raid")->object().GetAllBelow<ParticleInstance>(false).size(); };
  const std::size_t before = effects();
  // With no effects at the start, the comparison after the new beginning would hold without
  // proving anything.
  ASSERT_GT(before, 0);
  BeginRoadAnew();
  FramesUntil([&] { return effects() == before; });
  Close("guild_raid_panel");
  Click(66, 158);
  // Here the checks within the helper are the test: the town has to stay on the screen for as long
  // as the road loads.
  BeginRoadAnew();  // behind the town
}

TEST_F(Town, BearsWhateverFingersDo) {
  // A fixed seed gives the same fingers in each run, so a failure can be repeated. There are no
  // expectations about single panels; what counts is that the log stays free of errors and that
  // CloseAll finds its way back.
  engine::Random::Seed(27);
  const auto somewhere = [] {
    return engine::Vector2{engine::Random::Range(0.0f, 1280.0f), engine::Random::Range(0.0f, 720.0f)};
  };
  for (const char* const panel : kPanels) {
    SCOPED_TRACE(panel);
    Open(panel);
    for (int i = 0; i < 100 && Top() != "menu_panel"; ++i) {
      const engine::Vector2 at = somewhere();
      // One gesture in four is a pull, the others are clicks. Points within braces are worked out
      // from left to right, so the random numbers are used in a fixed order.
      engine::Random::Range(0, 4) == 0 ? Drag({at, somewhere(), somewhere()}) : Click(at.x, at.y);
    }
    CloseAll();
  }
}

TEST_F(Town, WhoeverClicksTwicePaysOnceAndMayTurnBack) {
  const auto twice = [](float x, float y) { Click(x, y), Click(x, y); };
  // Clicks the cross twice, where the second click may reach what lies behind, and then destroys
  // the panel. The 60 frames let anything still under way in it run out, and the menu must be on
  // top after that.
  const auto leave = [&](const char* panel) {
    twice(1215, 60);
    panels().DestroyPanel(panel);
    Frames(60);
    EXPECT_EQ(Top(), "menu_panel") << panel;
  };
  Run("for _, hero in ipairs(Player.heroes) do hero.experience = 0 end");
  Open("hero_summon_race_panel");
  Click(66, 346);  // to the road
  Frames(20);
  twice(886, 650);
  EXPECT_EQ(Ask("Player.oil"), "11");
  FramesUntil([] { return IsSeen("hero_summon_panel"); });
  Frames(1);
  EXPECT_EQ(StageOf("hero_summon")->transform().Find("sce_summon_bg")->childCount(), 1u) << "houses stand behind them";
  EXPECT_EQ(Ask("Game.Common.GameUIManager.GetInstance():GetPanel('hero_summon_panel').transform:Find('who/new/text')"
                ".object:GetComponent(Engine.UI.Label).text"),
            Ask("Say('Level {0}', Player.Find(1004).level)"))
      << "old friends from the road teach the wolf something";
  Frames(29);
  twice(144, 656);  // once more
  // Two clicks take the oil from 11 to 10, so only one of them was paid for.
  EXPECT_EQ(Ask("Player.oil"), "10");
  Frames(30);
  // The first click leaves the guests, and the second falls on the lamp's button at the same
  // place. The oil has to stay at 10 there, also for the single click some frames later.
  twice(1120, 652);  // the lamp's own button lies behind that
  Frames(8);
  Click(1120, 652);  // also for whoever has clicked from guest to guest
  EXPECT_EQ(Top(), "hero_summon_race_panel");
  EXPECT_EQ(Ask("Player.oil"), "10");
  Frames(20);
  Click(886, 650);
  // Leaving is refused once the oil is paid and the lamp shines, so the guest is shown first.
  Click(1215, 60);  // while it shines
  EXPECT_EQ(Top(), "hero_summon_panel") << "nobody sees who has come";
  Frames(30);
  Click(1120, 652);
  leave("hero_summon_race_panel");

  Open("guild_raid_panel");
  twice(1110, 646);
  EXPECT_EQ(Ask("Player.raidTries"), "1");
  leave("guild_raid_panel");

  // Setting out is replaced by a function that sets the mile to 0, so the mile tells whether it
  // was called, and no fight begins.
  Run("Player.mile, Town.SetOut = 41, function() Player.mile = 0 end");  // the way to the mill is drawn
  Open("world_map_panel");
  Click(1110, 646);
  // Turns back while the way is still being drawn. After 200 frames the mile is still 41: closing
  // the map has called the departure off.
  Click(1215, 60);
  Frames(200);
  EXPECT_EQ(Ask("Player.mile"), "41");
  // The first time the drawing of the way needs its frames; the second time it is there already,
  // and two frames more are enough.
  for (const int frames : {200, 2}) {  // they walk it, and the next time it is there
    Run("Player.mile = 41");
    Open("world_map_panel");
    Click(1110, 646);
    Frames(frames);
    EXPECT_EQ(Ask("Player.mile"), "0") << frames;
    Run("Player.mile = 41");
    Click(1215, 60);
  }

  // Here the treat is a plain true, while a newer game keeps a table of crosses, as the test about
  // midnight does. The panel must open with both.
  Run("Player.dug, Player.treats.bay = 3, true");  // of an older game
  Open("treasure_bay_panel");
  Run("Player.dug, before = 2, Player.coins");
  twice(1110, 646);  // one hole, at the pier
  Click(1215, 60);
  Open("treasure_bay_panel");
  EXPECT_EQ(Ask("Game.Common.GameUIManager.GetInstance():GetPanel('treasure_bay_panel').transform:Find('place/words')"
                ".object:GetComponent(Engine.UI.Label).text"),
            "The parrot says: the next cross");
  Drag({{1100, 420}, {430, 420}});
  EXPECT_EQ(Ask("Game.Common.GameUIManager.GetInstance():GetPanel('treasure_bay_panel').transform:Find('place/name')"
                ".object:GetComponent(Engine.UI.Label).text"),
            "Nut island")
      << "whoever pulls the chart means what they see";
  const AvatarScene& bay = *StageOf("treasure_bay_map");
  Tap(bay, bay.transform().Find("items/2")->position());
  twice(1110, 646);
  // Whole division drops what the road has paid in the meantime: one reward and a little more
  // gives 1, while a reward paid twice would give 2.
  EXPECT_EQ(Ask("(Player.coins - before) // Player.Worth(2700)"), "1") << "the road pays a little meanwhile";
  Click(1215, 60);

  Open("cellar_panel");
  Click(328, 660);  // somebody wakes up
  twice(1160, 562);
  leave("cellar_panel");

  twice(66, 158);  // the town, and not what lies behind it
  // A second click taken as one more turn would leave the town at its other part. The expression
  // gives the part only if the player is in the town.
  EXPECT_EQ(Ask("Player.isInTown and Town.part"), "0");
}

TEST_F(Town, HasClothesForCoinsAndThenForGems) {
  // The answer joins the thousands of coins spent since the start, the gems left and the outfit
  // worn by hero 1003. The first purchase gives "4 70 6", paid in coins; the second gives "4 0
  // 20", which costs all 70 gems and no coins.
  const auto buy = [] {
    Click(80, 522);
    Click(790, 454);
    return Ask("(before - Player.coins) // 1000 .. ' ' .. Player.gems .. ' ' .. tostring(Player.Find(1003).outfit)");
  };
  Run("before, Player.coins, Player.gems = 9000, 9000, 70");
  Open("hero_show_panel");
  EXPECT_EQ(buy(), "4 70 6");
  EXPECT_EQ(buy(), "4 0 20");
  EXPECT_EQ(buy(), "4 0 20") << "there is no more";
  Click(700, 326);  // the next hero
  // The text still speaks of hero 1003, so for the next hero it is the unchanged coins and gems
  // that show that nothing was bought.
  EXPECT_EQ(buy(), "4 0 20") << "and too little for others";
  EXPECT_EQ(Top(), "hero_show_panel");
}

TEST_F(Town, TheCellarIsGoodForSomethingOnceADay) {
  // Each room by the place of its button and by what it gives. Level and experience are joined to
  // one number, so a gain shows even without a new level: level 3 with an experience of 0.25 gives
  // 325.
  const std::pair<float, const char*> kRooms[] = {
      {120, "Player.Find(1001).level * 100 + Player.Find(1001).experience * 100 // 1"},
      {744, "Player.gems"},
      {952, "Player.oil"}};
  Open("cellar_panel");
  for (const auto& [x, has] : kRooms) {
    Click(x, 660);
    const std::string before = Ask(has);
    Click(1160, 562);
    const std::string after = Ask(has);
    EXPECT_NE(after, before) << has;
    Frames(40);
    // The same button once more on the same day; the value has to stay what the first click has
    // made of it.
    Click(1160, 562);
    EXPECT_EQ(Ask(has), after) << has;
  }
  Click(1160, 660);
  Run("function Util.Tell(words) told = words end");
  for (int i = 0; i < 3; ++i) {
    // Cleared before each throw, or the words of the last one would end the wait at once.
    Run("told = nil");
    Click(1160, 562);
    FramesUntil([] { return Ask("told") != "nil"; });
    const engine::Transform& board = StageOf("board_game")->transform();
    const auto& piece = *board.Find("fields/piece");
    // Fields are named with two digits, so field 7 is looked up as "Field07".
    const auto& field = *board.Find("fields/" + Ask("('Field%02d'):format(Player.treats.field)"));
    EXPECT_EQ(piece.localPosition.x, field.localPosition.x);
    Frames(40);
  }
  Click(1160, 562);
  // Three throws are used up: the fourth gives the words for tomorrow, joined here with the 0 that
  // are left.
  EXPECT_EQ(Ask("told .. BoardGame.Left()"), "Tomorrow again0");
}

TEST_F(Town, HasNewsForWhoeverIsUpAtMidnight) {
  // The clock is replaced by a global that the test can move on. Today is called right after that,
  // so the player's day is the invented one before anything is marked as taken.
  Run("day = '9999-01-01' function os.date() return day end Player.Today()");
  Run("Player.dug, Player.treats.bay = 3, { [3] = true }");
  Open("treasure_bay_panel");
  const auto text = [](const char* panel, const char* path) {
    return panels().GetPanel(panel)->transform().Find(path)->object().Get<engine::UI::Label>()->text();
  };
  EXPECT_EQ(text("treasure_bay_panel", "lower_right/Dig/hint"), "Tomorrow again");
  // Only the date changes, and the panel stays open. It has to notice by itself, within two
  // frames, that it may be dug again.
  Run("day = '9999-01-02'");
  Frames(2);
  EXPECT_EQ(text("treasure_bay_panel", "lower_right/Dig/hint"), "3,600 coins, if it is right")
      << "whoever digs now has yesterday's note";
  Open("peak_arena_panel");
  EXPECT_EQ(text("peak_arena_panel", "upper_right/gems"), "4 gems today");
}

TEST_F(Town, TheWheelStandsStillBeforeItPays) {
  Open("anniversary_main_panel");
  Run("function Util.Tell(words) told = words end");
  Click(150, 644);
  const auto& square = *engine::Scene::FindComponent<Logic::Anniversary::AnniversaryAvatarScene>();
  const auto& wheel = *square.transform().Find("Wheel/rim")->object().Get<engine::Animation>();
  EXPECT_TRUE(wheel.isPlaying());
  // The wait ends as soon as the words about the prize are there, and the wheel is looked at
  // before another frame runs. A prize paid during the turning would find it still playing.
  FramesUntil([] { return Ask("told") != "nil"; });
  EXPECT_FALSE(wheel.isPlaying());
}

TEST_F(Town, AFingerThatSlidesOffAButtonPullsFromThereOn) {
  for (const auto& [panel, stage] : {std::pair{"guild_hall_panel", "guild_hall"},
                                     {"guild_raid_panel", "guild_raid"},
                                     {"world_map_panel", "world_map"},
                                     {"treasure_bay_panel", "treasure_bay_map"}}) {
    Open(panel);
    Drag({{800, 300}, {600, 300}, {1215, 60}});  // and is lifted over the button
    const engine::Transform& eye = StageOf(stage)->avatarCamera()->transform();
    // Taken after the first pull. That one has ended over the closing button without closing the
    // panel, or the stage could not be used further.
    const engine::Vector3 before = eye.position();
    Drag({{1215, 60}, {900, 300}, {1215, 60}});
    EXPECT_EQ(eye.position(), before) << stage;
    Drag({{1215, 60}, {600, 300}});
    EXPECT_EQ(eye.position(), before) << stage;

    Touch(Phase::Began, 800, 300);
    // The first finger is lifted while the second rests 300 to the left of it. In the next frame
    // only the second is there; taking its place for a move of the first would make the view jump.
    engine::Input::touches = {{0, {800, 420}, Phase::Ended}, {1, {500, 420}, Phase::Stationary}};
    Frames(1);
    engine::Input::touches = {{1, {500, 420}, Phase::Moved}};
    Frames(1);
    EXPECT_EQ(eye.position(), before) << stage << ": the other finger stays";
    Touch(Phase::Ended, 500, 300);
    Close(panel);
  }
}

TEST_F(Town, StagesDoNotPlayTheEffectsOfTheLastVisit) {
  Open("cellar_panel");
  const std::tuple<float, const char*, engine::Vector2> kRooms[] = {
      {328, "hero_awaken", {1160, 562}}, {656, "crystal", {1160, 562}}, {656, "crystal", {640, 380}}};
  for (const auto& [x, name, touched] : kRooms) {  // the last one is the crystal itself
    Click(x, 660);
    // The stage is looked up after the click on its room. Effects that loop are left out, as they
    // may run at any time; a burst with living particles is what a touch has caused.
    const auto isPlaying = [stage = StageOf(name)] {
      const auto parts = stage->object().GetAllBelow<engine::ParticleSystem>(false);
      return std::ranges::any_of(parts, [](const auto* part) { return !part->loop && !part->particles().empty(); });
    };
    Click(touched.x, touched.y);
    FramesUntil(isPlaying);
    Frames(60);
    // Goes to another room and straight back. What is left of the burst must not go on when the
    // stage is shown again.
    Click(164, 660);
    Click(x, 660);
    EXPECT_FALSE(isPlaying()) << name;
  }
}

/// In any order, and faster than their heroes come.
TEST_F(Town, PanelsWithStagesLeaveNothingBehind) {
  constexpr int kSheep = 990003;  // ConfModel; one on the road may have the view, and the name, of who stood on a stage
  // Stages, and who stood on them.
  const auto remaining = [] {
    std::multiset<std::string> names;
    for (const auto& root : engine::Scene::roots()) {
      const bool isStage = root->Get<AvatarScene>() || root->Get<Logic::Anniversary::AnniversaryAvatarScene>();
      if (isStage) names.insert(root->name);
      if (root->name == "Pool_Root") continue;
      for (const auto* const actor : root->GetAllBelow<Logic::Entity::ActorInstance>(false)) {
        const bool isOfStage = actor->object().name.starts_with("avatar") && actor->templateId() != kSheep;
        if (isOfStage) names.insert(actor->object().name);
      }
    }
    return names;
  };
  // Opens every panel once before destroying them all, so that no load is still under way when the
  // stages are cleared. The same steps run before and after the random part, which makes the two
  // results comparable.
  const auto rest = [&] {
    CloseAll();
    for (const char* const panel : kPanels) Open(panel), Close(panel);  // none is still on its way
    for (const char* const panel : kPanels) panels().DestroyPanel(panel);
    AvatarSceneManager::GetInstance().ClearAllScenes();
    Frames(10);
    return remaining();
  };
  const auto before = rest();
  engine::Random::Seed(27);
  for (int i = 0; i < 1000; ++i) {
    const std::string top = Top();
    // Two steps in three open some panel, even one that is open already; the others close the top
    // one, and one in four of those also destroys it.
    if (engine::Random::Range(0, 3) > 0) {
      panels().ShowPanel(kPanels[engine::Random::Range(0, static_cast<int>(std::size(kPanels)))], true);
    } else if (top != "menu_panel") {
      panels().ShowPanel(top, false);
      if (engine::Random::Range(0, 4) == 0) panels().DestroyPanel(top);
    }
    // Zero to two frames, so several of these calls may fall into one frame and overtake what is
    // still loading.
    Frames(engine::Random::Range(0, 3));
  }
  EXPECT_EQ(rest(), before);
}

}  // namespace
}  // namespace Game::Common
