/*
 * Plays the sample game through its window: tests click at design coordinates, step frames and
 * read what labels say, while Lua run by Run prepares or checks the state behind them. The fixture
 * brings each test to the menu on the road. Waits have two forms: FramesUntil for loading and
 * panels, whose time is not known, and a fixed number of frames for animations and for the pauses
 * that buttons keep between clicks. The numbers in Click are places in a 1280 x 720 layout, so
 * they change with the panels' design.
 */
#include "common/events/client_event_manager.h"
#include "common/settings/layer_define.h"
#include "common/state/game_state_manager.h"
#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/collider.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_bar.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/touch_camera.h"
#include "engine/ui/widget.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "script/host/call.h"
#include "tests/support/client.h"
#include "tests/support/player.h"
#include "ui/game_ui_manager.h"
#include "ui/lists/lua_ui_list_view.h"
#include "ui/richtext/bracket/ex_ui_rich_label.h"
#include "ui/richtext/bracket/ex_ui_rich_style.h"
#include "ui/richtext/label/new_ui_rich_label.h"
#include "ui/ui_panel_base.h"
#include "ui/widgets/msg_panel_manager.h"
#include "world/scene/map_manager.h"
#include "world/scene/scene_cameras.h"

/// The sample game's own panels, opened by its scripts and used by a player, who begins on the road.
namespace Game::Common {
namespace {

struct Lamplighters : support::Client {
  Lamplighters() {
    // Before the start, so that panels are laid out for the size that Click reckons with.
    engine::Screen::SetResolution(1280, 720, false);
    Start();
    GameStateManager::GetInstance().TranslateTo(GameStateName::STATE_MAIN);
    FramesUntil([] { return IsSeen("menu_panel") && IsOnRoad(); });
    RestEyes();
    player.emplace();  // a window, which is drawn from now on
    Frames(2);
  }

  /// Maps are not drawn from now on: that is what takes time.
  static void RestEyes() { Run("TPCamera.GetInstance():SetActive(false)"); }
  // The road may be there while the screen is still dark from the change of maps, so both are
  // asked.
  static bool IsOnRoad() { return MapManager::GetInstance().IsHangUpScene() && !IsDark(); }
  static GameUIManager& panels() { return GameUIManager::GetInstance(); }
  // Covers a panel that does not exist yet as well as one that exists but is hidden.
  static bool IsSeen(const std::string& name) {
    const UIPanelBase* const panel = panels().GetPanel(name);
    return panel && panel->object().active();
  }
  static void Show(const std::string& name) {
    panels().ShowPanel(name, true);
    FramesUntil([&] { return IsSeen(name); });
    Frames(2);
  }
  /// Where the design has it: from the upper left corner.
  void Click(float x, float y) {
    // The player counts from the bottom: a click at 62 from the top goes to 658. The 4 frames
    // after it are 0.2 s, which tests of hasty clicks rely on.
    player->Click(x, 720 - y);
    Frames(4);
  }
  void PressBack() {
    player->Key(SDLK_ESCAPE, true);
    player->Key(SDLK_ESCAPE, false);
    Frames(4);
  }
  // The panel has to exist. A wrong path gives a text that names it, so a failed comparison shows
  // what was not found.
  static std::string Text(const std::string& panel, std::string_view path) {
    const engine::Transform* const part = panels().GetPanel(panel)->transform().Find(path);
    return part ? part->object().Get<engine::UI::Label>()->text() : "nothing at " + std::string(path);
  }

  // Optional, since the window may only come after the start, and one test closes it early.
  std::optional<support::Player> player;
};

TEST_F(Lamplighters, TheRoadLeadsBackToTheDoor) {
  Click(1214, 62);
  FramesUntil([] { return IsSeen("settings_panel"); });
  Frames(3);
  Click(804, 588);
  // The panel alone does not tell that the road has been left, so the scene is asked, too.
  FramesUntil([] { return IsSeen("login_panel") && MapManager::GetInstance().sceneId() == 9999; });
  EXPECT_FALSE(IsSeen("menu_panel"));
  FramesUntil([] { return !IsDark(); });
  Frames(4);
  // The button names the language that one would change to. The first click leads to Chinese, the
  // second back to English, in which the greeting below is read.
  for (const auto& [other, greeting] : {std::pair("English", "晚上好"), {"中文", "Good evening"}}) {
    Click(1128, 156);
    EXPECT_EQ(Text("login_panel", "window/Speak/label"), other);
    EXPECT_EQ(Text("login_panel", "window/card/title"), greeting);
  }
  Click(1012, 514);
  FramesUntil([] { return IsSeen("menu_panel") && IsOnRoad(); });

  // Whoever sets out for the first time is told where they are, once.
  FramesUntil([] { return IsSeen("greeting_panel"); });
  // Each click turns to the next words, and the fourth closes the panel. Only beginnings are
  // compared.
  for (const char* const words : {"Somebody has lit", "We walk", "Eight lamps", "Dally waits 4 miles on"}) {
    Frames(10);
    EXPECT_TRUE(Text("greeting_panel", "words").starts_with(words)) << Text("greeting_panel", "words");
    Click(800, 512);
  }
  EXPECT_FALSE(IsSeen("greeting_panel"));
  // Loads what was saved, so this fails if being greeted was noted in memory only.
  Run("Player.Load() assert(not Player.isNew)");
}

TEST_F(Lamplighters, WhoeverIsNewMayChooseTheirLanguageBeforeTheyAreGreeted) {
  Run("StateLogin.isFirst = true");
  Click(1214, 62);
  FramesUntil([] { return IsSeen("settings_panel"); });
  // Time enough for a greeting to appear too early, behind or above the settings.
  Frames(10);
  EXPECT_FALSE(IsSeen("greeting_panel"));
  PressBack();
  Click(80, 640);
  FramesUntil([] { return IsSeen("greeting_panel"); });
  // Speaking another language keeps the greeting due for a newcomer. With isFirst unset and a
  // renown of 20, the same call must not make it due again.
  Run(R"(
    local settings = require("GameLogic/Panel/SettingsPanel")
    settings:Speak(2)
    assert(StateLogin.isFirst, "they have not understood a word")
    StateLogin.isFirst, Player.renown = false, 20
    settings:Speak(1)
    assert(not StateLogin.isFirst, "whom they are told of may have joined long ago"))");
}

TEST_F(Lamplighters, NewcomersStandFirstAmongTheHeroesAndWhoComesNextIsInSight) {
  // These four join the five of the start. The latest comes first, so 1009 is at place 0, 1006 at
  // 3, and the older five follow from 4 to 8.
  Run("for id = 1006, 1009 do Player.Meet(id) end");
  Show("heroes_panel");
  const std::string cards = "window/list/cards/";
  for (const auto& [place, name] : {std::pair("0", "Velvet"), {"3", "Dally"}, {"4", "Ulm"}, {"8", "Wolf"}}) {
    EXPECT_EQ(Text("heroes_panel", cards + place + "/hero/name"), name) << place;
  }
  EXPECT_EQ(Text("heroes_panel", "window/next/words"), "Next: mile 100");
  // Opened a second time, because the scroll bar has to show on each opening and not just on the
  // first.
  PressBack();
  Show("heroes_panel");
  Frames(3);
  const engine::Transform& bar = *panels().GetPanel("heroes_panel")->transform().Find("window/bar");
  EXPECT_GT(bar.object().Get<engine::UI::ScrollBar>()->alpha(), 0) << "nobody would look for the wolf below";
}

TEST_F(Lamplighters, EveryPanelOpensByAClickAndClosesByItsButtonAndTheBackKey) {
  struct Case {
    const char* panel;
    engine::Vector2 button, close;
  };
  for (const Case& each :
       {Case{"heroes_panel", {80, 640}, {1228, 60}}, Case{"formation_panel", {204, 640}, {1228, 60}},
        Case{"hero_summon_race_panel", {162, 158}, {1228, 60}}, Case{"settings_panel", {1214, 62}, {948, 100}}}) {
    SCOPED_TRACE(each.panel);
    // Each panel is opened twice: closed once by its button, once by the key.
    for (const bool byKey : {false, true}) {
      Click(each.button.x, each.button.y);
      FramesUntil([&] { return IsSeen(each.panel); });
      Frames(3);
      // The stack decides what the Back key closes, so it must name this panel now and the menu
      // afterwards.
      EXPECT_EQ(panels().PeekStackPaneName(), each.panel);
      if (byKey) {
        PressBack();
      } else {
        Click(each.close.x, each.close.y);
      }
      EXPECT_FALSE(IsSeen(each.panel));
      EXPECT_EQ(panels().PeekStackPaneName(), "menu_panel");
    }
  }
  PressBack();  // nothing is left to close: does the player want to leave?
  FramesUntil([] { return IsSeen("tip_prompt_panel"); });
  Frames(3);
  // Back answers the question with no: it closes only the question.
  PressBack();
  EXPECT_FALSE(IsSeen("tip_prompt_panel"));
  EXPECT_TRUE(IsSeen("menu_panel"));
}

TEST_F(Lamplighters, TheBackKeyLeavesATextBeforeItsPanel) {
  Show("chat_panel");
  Frames(8);
  Click(200, 640);
  // Typing needs the focus that the click gave to the field. The first press of Back is spent on
  // leaving it, the second closes the panel.
  player->Type("hello");
  PressBack();
  EXPECT_TRUE(IsSeen("chat_panel"));
  PressBack();
  EXPECT_FALSE(IsSeen("chat_panel"));
}

TEST_F(Lamplighters, HeroesSitAtTheFireUntilSomebodyElseIsThere) {
  Show("chat_panel");
  // Said and HasTabs are global, so that later calls of Run can use them; they keep the local
  // panel.
  Run(R"(
    local panel = Game.Common.GameUIManager.GetInstance():GetPanel("chat_panel").object
    function Said() return #panel:GetComponentsBelow(NewUIRichLabel, false) end
    function HasTabs() return panel:GetComponentsBelow(Game.Common.UITabGroup, false)[1] ~= nil end
    assert(Said() == 5 and not HasTabs()))");
  // The flag is set before the callback, which would otherwise see the old state.
  Run("Talk.isThere = true Talk.onChange.chat()");
  Frames(2);
  Run("assert(Said() == 0 and HasTabs())");
}

TEST_F(Lamplighters, AnEmoticonComesWholeOrNotAtAll) {
  Show("chat_panel");
  // Choose fills the field and opens the faces; Written picks one and returns what the field holds
  // then. Both share the local field.
  Run(R"(
    local function Panel(name) return Game.Common.GameUIManager.GetInstance():GetPanel(name).object end
    local written = Panel("chat_panel"):GetComponentsBelow(Engine.UI.InputField, true)[1]
    function Choose(words)
      written.value = words
      Panel("chat_panel"):GetComponent(LuaBehaviour):CallFunction("OnClickFaces")
    end
    function Written()
      Panel("chat_faces_panel"):GetComponent(LuaBehaviour):CallFunction("OnClick12")
      return written.value
    end)");
  // The mark "#12#" takes 4 characters: 76 + 4 = 80 fits, 77 + 4 = 81 does not, and then none of
  // the mark may be left behind.
  for (const auto& [words, written] :
       {std::pair(std::string(76, 'a'), std::string(76, 'a') + "#12#"), {std::string(77, 'a'), std::string(77, 'a')}}) {
    Run("Choose('" + words + "')");
    FramesUntil([] { return IsSeen("chat_faces_panel"); });
    Frames(3);
    EXPECT_EQ(script::Call<std::string>("Written"), written);
  }
}

TEST_F(Lamplighters, AHeroLearnsForCoinsAsLongAsTheButtonIsHeld) {
  Run("Player.Receive(10000)");
  Click(80, 640);
  FramesUntil([&] { return IsSeen("heroes_panel"); });
  Frames(3);
  Click(838, 607);  // what she can do
  FramesUntil([&] { return IsSeen("hero_panel"); });
  Frames(3);
  EXPECT_EQ(Text("hero_panel", "window/card/title"), "Mother Ulm");
  EXPECT_EQ(Text("hero_panel", "window/level"), "Level 24");
  for (int click = 0; click < 2; ++click) Click(924, 591);  // the second one in haste costs nothing
  EXPECT_EQ(Text("hero_panel", "window/level"), "Level 25");
  // 2,480 from the start and 10,000 received make 12,480; one level at 920 leaves 11,560. A second
  // one would have cost more.
  EXPECT_EQ(Text("menu_panel", "upper_right/coins"), "11,560");
  // A click is 4 frames of 0.05 s, and 2 of 0.06 s follow: 0.32 s from tap to tap. All four count,
  // while the click after 0.2 s above did not.
  for (int tap = 0; tap < 4; ++tap) {  // three in a second
    Click(924, 591);
    Frames(2, 0.06f);
  }
  EXPECT_EQ(Text("hero_panel", "window/level"), "Level 29");

  Run("Player.Receive(90000)");
  // Press and Release take the player's coordinates, so the height is turned over here.
  player->Press(924, 720 - 591);
  Frames(40, 0.1f);
  player->Release(924, 720 - 591);
  Frames(2);
  const std::string reached = Text("hero_panel", "window/level");
  // Compared as text, which agrees with the numbers while both have two digits.
  EXPECT_GT(reached, "Level 45");
  // 2 more seconds without a finger: learning must have stopped with the release.
  Frames(20, 0.1f);
  EXPECT_EQ(Text("hero_panel", "window/level"), reached);
}

TEST_F(Lamplighters, ANoticeServesAgainForOneThatStaysLowerDown) {
  Run("Util.Notice('{0} lamps', 3)");
  FramesUntil([&] { return IsSeen("message_panel"); });
  Frames(6);
  EXPECT_EQ(Text("message_panel", "notices/notice (copy)/line/words"), "3 lamps");
  const engine::Transform& all = panels().GetPanel("message_panel")->transform();
  const engine::Transform& notice = *all.Find("notices/notice (copy)");
  // The notice is hidden and not destroyed, so the reference stays good, and the next message has
  // to wake this same object.
  FramesUntil([&] { return !notice.object().active(); });
  MsgPanelManager::GetInstance().ShowMsgPanel(TMsgType::MsgString, "Well done", EMsgShowMode::StayCenter);
  FramesUntil([&] { return notice.object().active(); });
  EXPECT_NEAR(all.ToLocal(notice.Find("centre")->position()).y, -120, 0.1f);
}

TEST_F(Lamplighters, WhoLivesByTheRoadJoinsOnceTheirMileIsBehind) {
  // One home at the current mile and one ahead: neither is behind yet. Receiving 0 coins changes
  // nothing but makes the menu look at the state again.
  Run("Wayside.homes, Player.mile = { { mile = 40, hero = 1009 }, { mile = 52, hero = 1010 } }, 40 Player.Receive(0)");
  const engine::SceneObject& badge = panels().GetPanel("menu_panel")->transform().Find("lower_left/waiting")->object();
  EXPECT_FALSE(badge.active());
  // At mile 41 the home at 40 is behind, the one at 52 is not, so one guest waits.
  Run("Player.mile = 41 Player.Receive(0)");
  EXPECT_TRUE(badge.active());
  Click(204, 640);  // whoever looks for them in the line-up is welcomed there
  FramesUntil([] { return IsSeen("hero_summon_panel"); });
  Frames(30);
  EXPECT_EQ(Text("hero_summon_panel", "who/name"), "Lady Velvet");
  Click(1120, 652);
  FramesUntil([] { return IsSeen("tip_prompt_panel"); });
  Frames(10);
  EXPECT_EQ(Text("tip_prompt_panel", "card/title"), "Velvet wants to come along");
  PressBack();  // not yet
  // Declining leaves the line-up alone, with 1004 in the second seat, but the guest belongs to the
  // player already: five heroes have become six.
  Run("assert(#Player.heroes == 6 and Player.Find(1009).level == 9 and Player.formation[2] == 1004)");
  Frames(10);
  Click(146, 520);  // their card comes first, and the wolf is far behind; everybody else stays where they are
  // The guest gets the seat of 1004, the wolf, and the other four keep theirs.
  Run("assert(table.concat(Player.formation, ' ') == '1001 1009 1005 1003 1002')");
  EXPECT_EQ(Text("formation_panel", "window/remark"), "Wolf stays at home.");
  PressBack();
  FramesUntil(IsOnRoad);  // which is another one since mile 41
  EXPECT_FALSE(badge.active());
  Click(80, 640);
  FramesUntil([] { return IsSeen("heroes_panel"); });
  Frames(10);
  // The same button would have led to the greeting while the guest was waiting.
  EXPECT_FALSE(IsSeen("hero_summon_panel")) << "they are greeted once";
}

TEST_F(Lamplighters, WhoJoinsByTheRoadTakesAFreeSeatAndWalksAlong) {
  // Leaves the second seat empty and puts one home just behind the player. The button chooses the
  // way in: 204 is the line-up, 80 the heroes.
  const auto join = [this](int hero, float button) {
    Run("Wayside.homes, Player.mile = { { mile = 40, hero = " + std::to_string(hero) +
        " } }, 41 Player.formation[2] = false");
    Run("IdleBattle.Start()");
    FramesUntil(IsOnRoad);
    Click(button, 640);
    FramesUntil([] { return IsSeen("hero_summon_panel"); });
    Frames(30);
    Click(1120, 652);
    // With a free seat there is nobody to replace, so the guest sits down without the question
    // that a full line-up brings.
    FramesUntil([] { return !IsSeen("hero_summon_panel"); });
    Frames(10);
    Run("assert(Player.formation[2] == " + std::to_string(hero) + ")");
  };
  join(1009, 204);
  EXPECT_EQ(Text("formation_panel", "window/remark"), "Those at home learn, too.");
  PressBack();
  join(1010, 80);
  PressBack();
  // The line-up is only data; this waits until the hero is really among the walkers.
  FramesUntil([] {
    return std::ranges::any_of(Logic::Entity::EntityManager::GetInstance().characters(),
                               [](const auto* walker) { return walker->templateId() == 1010; });
  });
}

TEST_F(Lamplighters, WhoHasJoinedByTheRoadComesAlongAtOnce) {
  Run("Wayside.homes, Player.mile = { { mile = 40, hero = 1009 } }, 41");
  Click(80, 640);
  FramesUntil([] { return IsSeen("hero_summon_panel"); });
  Frames(30);
  Click(640, 320);  // a touch on the guest does the same as the button
  FramesUntil([] { return IsSeen("tip_prompt_panel"); });
  Frames(10);
  // The answer yes. All seats are taken, so the question came first, and the guest now has the
  // second one.
  Click(789, 451);
  FramesUntil([] { return !IsSeen("heroes_panel"); });
  Run("assert(Player.formation[2] == 1009 and not Player.isInTown)");
}

TEST_F(Lamplighters, LinksInTheWordsOfASkillExplainThemselves) {
  Click(80, 640);
  FramesUntil([&] { return IsSeen("heroes_panel"); });
  Frames(3);
  Click(838, 607);
  FramesUntil([&] { return IsSeen("hero_panel"); });
  Frames(3);
  const engine::Transform& window = *panels().GetPanel("hero_panel")->transform().Find("window");
  const auto& words = *window.Find("skills/skill2/words")->object().Get<NewUIRichLabel>();
  EXPECT_NE(words.text().find("[B8430F]200%[-] of the attack"), std::string::npos) << words.text();
  const engine::Vector4 sides = words.sides();
  // Searches the label in steps of 4 from its upper left corner, for one point on a link and one
  // off it. Later finds replace earlier ones, and any point of each kind will do.
  std::optional<engine::Vector2> link, beside;
  for (float y = sides.w - 2; y > sides.y; y -= 4) {
    for (float x = sides.x + 2; x < sides.z; x += 4) {
      (words.GetEventAtPosition(engine::Vector2{x, y}).empty() ? beside : link) = {x, y};
    }
  }
  ASSERT_TRUE(link && beside);
  const engine::SceneObject& note = window.Find("note")->object();
  // From the label's own space through the world to the screen. That already counts from the
  // bottom, so the player is called directly and not the fixture's Click.
  const auto click = [&](engine::Vector2 at) {
    const engine::Vector3 world = words.transform().ToWorld({at.x, at.y, 0});
    const engine::Vector3 point = engine::UI::TouchCamera::camera()->WorldToScreen(world);
    player->Click(point.x, point.y);
    Frames(4);
  };
  click(*beside);
  EXPECT_FALSE(note.active());
  click(*link);
  EXPECT_TRUE(note.active());
  EXPECT_EQ(Text("hero_panel", "window/note/title"), "Warm Soup");
  Frames(8);
  click(*link);  // anywhere
  EXPECT_FALSE(note.active());
}

TEST_F(Lamplighters, MarkedTextsFindTheGamesStylesAndEmoticons) {
  auto& label = panels().GetPanel("menu_panel")->object().AddChild("text").Add<ExUIRichLabel>();
  label.SetText("[S=Guild]us[/S][I=1,30,30]5[/I]");
  // One piece for the styled word and one for the emoticon.
  ASSERT_EQ(label.pieces().size(), 2u);
  const auto& text = *label.pieces()[0]->object().Get<engine::UI::Label>();
  EXPECT_TRUE(text.font());
  // Green tells the style's colour from a default: 0x7A is 122, and 122 / 255 is about 0.48.
  EXPECT_NEAR(text.color().g, 0x7A / 255.0f, 0.01f);
  EXPECT_EQ(label.pieces()[1]->object().Get<UIExFrameASprite>()->mSprites.size(), 3u);

  // A style need not name a font, and one that is missing is reported once.
  log.lines.clear();
  ExUIRichStyle::ParserAllFontInfo(R"(<Styles><A Name="Red"><Frame><Fore Color="#FF0000"/></Frame></A>
      <B Name="Lost"><Frame><Fore Font="UI/Font/lost"/></Frame></B></Styles>)");
  for (const char* words : {"[S=Red]a[/S]", "[S=Lost]b[/S]", "[S=Lost]c[/S]"}) label.SetText(words);
  EXPECT_LE(std::ranges::count(log.lines, engine::LogKind::Error, &support::LogCapture::Line::kind), 1);
}

TEST_F(Lamplighters, TenThousandHeroesScrollUnderAFinger) {
  // Repeats the five heroes of the start: 6 takes the id of the second, 10 that of the first.
  // Levels differ, so that cards can be told apart.
  Run(R"(for i = 6, 10000 do
    Player.heroes[i] = { id = Player.heroes[i % 5 + 1].id, level = i, experience = 0.5 }
  end
  Player.chosen = 10000)");  // stands first
  Show("heroes_panel");
  const engine::Transform& window = *panels().GetPanel("heroes_panel")->transform().Find("window");
  const LuaUIListView& list = *window.Find("list")->object().Get<LuaUIListView>();
  // The list makes only as many cards as it needs for its window and uses them again, so the
  // number must be the same after scrolling.
  const int cards = list.GetChildInstanceCount();
  EXPECT_LE(cards, 20);
  // Each stroke moves the finger up from 120 to 500 in 16 ms frames, quickly enough to be a fling.
  for (int stroke = 0; stroke < 4; ++stroke) {
    player->Finger(SDL_FINGERDOWN, 1, 300, 120);
    for (float y = 200; y <= 500; y += 100) {
      player->Finger(SDL_FINGERMOTION, 1, 300, y);
      Frames(1, 0.016f);
    }
    player->Finger(SDL_FINGERUP, 1, 300, 500);
    Frames(2, 0.016f);
  }
  // 3 seconds for the list to come to rest before it is touched.
  Frames(15, 0.2f);
  EXPECT_EQ(list.GetChildInstanceCount(), cards);
  EXPECT_GT(list.GetMinInstanceIndex(), 12);
  Click(310, 400);
  const std::string level = Text("heroes_panel", "window/LevelUp/price");
  EXPECT_NE(level, "640") << "the price of the hero that was touched";
  EXPECT_EQ(Text("heroes_panel", "window/who/title").empty(), false);
}

TEST_F(Lamplighters, ClaimedCoinsFlyToTheirCounter) {
  // Nothing earned on the road may mix with the rewards counted below.
  Run("IdleBattle.coins = 0");
  const std::string before = Text("menu_panel", "upper_right/coins");
  Run("Player.rewards = 19");
  Click(328, 640);
  const engine::Transform* layer = nullptr;
  // The assignment is meant: the wait ends when Find gives something, and the layer is kept.
  FramesUntil([&] { return layer = panels().GetPanel("menu_panel")->transform().Find("ClaimRewardAnimationPanel"); });
  const auto flights = [&] { return layer->Find("ItemRoot")->childCount(); };
  EXPECT_EQ(flights(), 12u);
  // The player owns 2480 + 19 * 250 = 7230 at once, but the counter shows the old sum until coins
  // arrive.
  EXPECT_EQ(Text("menu_panel", "upper_right/coins"), before);
  Run("assert(Player.rewards == 0 and Player.coins == 2480 + 19 * 250)");
  const engine::Transform& coin = *panels().GetPanel("menu_panel")->transform().Find("upper_right/coin");
  float largest = 0;
  // Notes the scale in every frame before it asks for the end, since the bounce is over by then.
  FramesUntil([&] { return largest = std::max(largest, coin.localScale.x), flights() == 0; });
  EXPECT_GT(largest, 1.1f);  // it has bounced
  EXPECT_NE(Text("menu_panel", "upper_right/coins"), before) << "they are counted where they arrive";
  EXPECT_FALSE(layer->Find("bag")->object().activeSelf());

  Run("Player.rewards = 1");
  Click(328, 640);
  FramesUntil([&] { return coin.localScale.x > 1.1f; });
  // Hidden in the middle of a bounce, the coin must not keep its larger size.
  panels().GetPanel("menu_panel")->object().SetActive(false);
  EXPECT_EQ(coin.localScale, engine::kOne);
}

TEST_F(Lamplighters, WhoIsTouchedLeavesTheLineAndJoinsItAgain) {
  Click(204, 640);
  FramesUntil([&] { return IsSeen("formation_panel"); });
  Frames(3);
  const std::string all = Text("formation_panel", "window/health/value");
  // The second click comes 0.2 s after the first and is ignored; were it counted, the hero would
  // be back and the health the same as at first.
  for (int click = 0; click < 2; ++click) {  // the second one in haste changes nothing
    Click(146, 520);
    EXPECT_NE(Text("formation_panel", "window/health/value"), all);
    EXPECT_EQ(Text("formation_panel", "window/remark"), "There is room for more.");
  }
  // Half a second lets that pause run out, so the next click counts.
  Frames(10);
  Click(146, 520);
  EXPECT_EQ(Text("formation_panel", "window/health/value"), all);
}

TEST_F(Lamplighters, HeroesArePulledFromTheirCardsToTheSeatsAndBack) {
  // Takes design coordinates. The finger goes down at the first point, rests a frame at each and
  // is lifted at the last.
  const auto pull = [&](std::initializer_list<engine::Vector2> way) {
    const engine::Vector2 first = *way.begin(), last = *(way.end() - 1);
    player->Finger(SDL_FINGERDOWN, 1, first.x, 720 - first.y);
    for (const engine::Vector2 point : way) {
      player->Finger(SDL_FINGERMOTION, 1, point.x, 720 - point.y);
      Frames(1);
    }
    player->Finger(SDL_FINGERUP, 1, last.x, 720 - last.y);
    Frames(3);
  };
  // The line is also the message of the assertion, so a failure shows the real order. It works for
  // full line-ups only, as concat cannot join an empty seat, which is false.
  const auto expect = [](const std::string& line) {
    Run("local line = table.concat(Player.formation, ' ') assert(line == '" + line + "', line)");
  };
  Run("Player.Meet(1006)");
  Click(204, 640);
  FramesUntil([&] { return IsSeen("formation_panel"); });
  Frames(3);
  // From the first card to the third seat, whose hero 1005 goes home.
  pull({{146, 520}, {146, 460}, {300, 400}, {468, 260}});  // who stays at home comes first
  expect("1001 1004 1006 1003 1002");
  // From the third seat to the first: 1006 and 1001 change places.
  pull({{468, 260}, {600, 260}, {800, 270}});  // they change seats
  expect("1006 1004 1001 1003 1002");
  pull({{800, 270}, {880, 420}, {1100, 380}});  // neither a seat nor a card
  expect("1006 1004 1001 1003 1002");
  // Down to the cards: 1006 leaves the first seat empty, and the others do not move up.
  pull({{800, 270}, {700, 400}, {500, 560}});
  Run("assert(not Player.formation[1] and Player.formation[3] == 1001)");
}

TEST_F(Lamplighters, TheBossFallsWhileOnePlays) {
  Click(1088, 640);
  // IsSeen is asked first, because Text needs a panel that exists.
  FramesUntil([] { return IsSeen("battle_panel") && Text("battle_panel", "all/enemies/name") == "Toll Master"; });
  RestEyes();
  Frames(3);
  PressBack();  // the fight waits for the answer
  FramesUntil([] { return IsSeen("tip_prompt_panel"); });
  const std::string health = Text("battle_panel", "all/enemies/share");
  // 2 seconds in which the enemies' health must not change while the question is open.
  Frames(40);
  EXPECT_EQ(Text("battle_panel", "all/enemies/share"), health);
  PressBack();
  Click(1142, 54);
  EXPECT_EQ(Text("battle_panel", "all/upper_right/Speed/label"), "2×");
  Click(1050, 54);  // "Skip"
  // At most 300 frames of 0.3 s, 90 seconds of play; a fight that does not end fails at the next
  // line.
  for (int i = 0; i < 300 && !IsSeen("result_panel"); ++i) Frames(1, 0.3f);
  ASSERT_TRUE(IsSeen("result_panel"));
  Frames(20);  // an earlier click would be meant for the fight
  EXPECT_EQ(Text("result_panel", "window/card/title"), "The road is clear");
  EXPECT_EQ(Text("result_panel", "window/Onward/hint"), "Level 19 against 20");
  Click(278, 600);  // the way to whoever needs a level most
  FramesUntil([] { return IsOnRoad() && IsSeen("heroes_panel"); });
  Frames(3);
  EXPECT_FALSE(IsSeen("result_panel"));
  EXPECT_EQ(Text("heroes_panel", "window/who/title"), "Ember Wolf");
  PressBack();
  // The result is not below the heroes on the stack, so Back leads to the menu.
  EXPECT_EQ(panels().PeekStackPaneName(), "menu_panel");
  EXPECT_EQ(Text("menu_panel", "road/place"), "Toll bridge, mile 37");
  EXPECT_EQ(Text("menu_panel", "lower_right/Boss/hint"), "Level 19 against 20");
}

TEST_F(Lamplighters, EachPlaceHasARoadOfItsOwnToWhichTheFairLeadsBack) {
  std::string before = "river_road";
  // The last two lie on both sides of a border: 100 still has the star road, 101 the next.
  // Neighbours in this list differ, so the road before can be told to be gone.
  for (const auto& [mile, road] :
       {std::pair("30", "long_road"), {"41", "harvest_road"}, {"100", "star_road"}, {"101", "river_road"}}) {
    SCOPED_TRACE(road);
    Run(std::string("Player.mile = ") + mile + " IdleBattle.Start()");
    FramesUntil([&] { return IsOnRoad() && engine::Scene::Find(road); });
    EXPECT_FALSE(engine::Scene::Find(before)) << "nothing is kept of the road that was left";
    Run("Fair.Open()");
    // The fair replaces the road's map, so after leaving it the same road has to be loaded anew.
    FramesUntil([] { return IsSeen("fair_panel") && !IsDark(); });
    Run("Fair.Leave()");
    FramesUntil([&] { return IsOnRoad() && engine::Scene::Find(road); });
    before = road;
  }
}

TEST_F(Lamplighters, AHeroWhomNoSheetKnowsFightsWithoutACard) {
  Click(1088, 640);
  FramesUntil([] { return IsSeen("battle_panel") && Text("battle_panel", "all/enemies/name") == "Toll Master"; });
  RestEyes();
  // Counts the objects that are switched on; unused cards stay in the panel, switched off.
  const auto cards = [] {
    const engine::Transform& heroes = *panels().GetPanel("battle_panel")->transform().Find("all/heroes");
    int shown = 0;
    for (std::size_t i = 0; i < heroes.childCount(); ++i) shown += heroes.child(i).object().activeSelf();
    return shown;
  };
  const int before = cards();
  ASSERT_GT(before, 1);
  // Lua evaluates the right side first, so known gets the entry before it is removed. It is global
  // for the sake of the next Run.
  Run("known, ConfHero[1003] = ConfHero[1003], nil");
  // Announces the fight again, so that the panel fills its cards without the entry.
  ClientEventManager::GetInstance().PushEvent(GEFightStarted, true, 0, {});
  Frames(3);
  // Put back before the checks, so that nothing later in the game misses it.
  Run("ConfHero[1003] = known");
  EXPECT_EQ(cards(), before - 1);
  EXPECT_FALSE(log.Has("lua Error"));
}

TEST_F(Lamplighters, APictureForTheTalkShowsTheSceneThatTheTalkCovers) {
  // Takes back what the fixture switched off; otherwise the zeros below would prove nothing.
  Run("TPCamera.GetInstance():SetActive(true)");
  Show("chat_panel");
  // SendFile does nothing here: only the taking of the picture is of interest.
  Run("Talk.isThere, Talk.SendFile = true, function() end");
  int drawn = 0;
  FindSceneCamera()->beforeRender.Add([&](engine::Camera&) { ++drawn; });
  Frames(2);
  // The panel covers the scene, which therefore is not drawn.
  EXPECT_EQ(drawn, 0);
  Click(392, 640);
  // Reads the count and sets it to 0, so that the next check sees only the frames after the
  // picture.
  EXPECT_GT(std::exchange(drawn, 0), 0);
  Frames(2);
  EXPECT_EQ(drawn, 0);
}

TEST_F(Lamplighters, EveryButtonCanBeReachedOnEveryScreen) {
  // The window goes first, as the sizes below are set without it.
  player.reset();
  struct Case {
    int width, height;
    float notch;
  };
  for (const Case& each : {Case{1280, 720, 0}, Case{1024, 768, 0}, Case{2340, 1080, 90}}) {
    const auto width = static_cast<float>(each.width), height = static_cast<float>(each.height);
    engine::Screen::SetResolution(each.width, each.height, false);
    engine::Screen::safe = engine::Rect{each.notch, 0, width - each.notch, height};
    Frames(3);
    for (const char* name : {"menu_panel", "heroes_panel", "hero_panel", "formation_panel", "settings_panel",
                             "chat_panel", "endless_raid_panel", "battle_panel", "result_panel"}) {
      SCOPED_TRACE(name + (" on " + std::to_string(each.width)));
      // Opened by script, since the result panel needs a Lua table as its argument; the others get
      // nil.
      Run("Game.Common.GameUIManager.GetInstance():ShowPanel('" + std::string(name) + "', true, '', '', " +
          (name == std::string("result_panel") ? "require('GameLogic/Common/FightResult').Of('Boss', true)" : "nil") +
          ")");
      FramesUntil([&] { return IsSeen(name); });
      if (name == std::string("battle_panel")) {  // else it waits for a fight
        panels().GetPanel(name)->transform().Find("all")->object().SetActive(true);
      }
      Frames(5);
      const auto& camera = *engine::UI::TouchCamera::ForLayer(LayerDefine::UILayer)->object().Get<engine::Camera>();
      for (const auto* const button : panels().GetPanel(name)->object().GetAllBelow<engine::UI::Button>(false)) {
        // What scrolls may lie outside the screen and can still be reached.
        if (button->object().GetInParents<engine::UI::ScrollView>()) continue;
        const engine::Bounds bounds = engine::UI::ColliderBounds(*button->object().Get<engine::BoxCollider>());
        const engine::Vector3 low = camera.WorldToScreen(bounds.min()), high = camera.WorldToScreen(bounds.max());
        // The notch is kept free on both sides: at a width of 2340 buttons must lie between 90 and
        // 2250.
        EXPECT_TRUE(low.x >= each.notch && high.x <= width - each.notch && low.y >= 0 && high.y <= height)
            << button->object().name << ": " << low.x << ", " << low.y << " to " << high.x << ", " << high.y;
      }
      // The menu stays open below the others, as it does in play.
      if (name != std::string("menu_panel")) panels().ShowPanel(name, false);
    }
  }
}

}  // namespace
}  // namespace Game::Common
