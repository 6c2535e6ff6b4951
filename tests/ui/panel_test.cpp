/*
 * Drives the panel manager through opening, loading, covering, closing and destroying, and
 * compares what panels are told, and in which order, with what is visible afterwards. Sheet gives
 * the panels' rows, Open and Close make requests, and Load completes the loading, so a test can
 * put other requests in between. Heard returns the record since it was last called and empties it.
 * Groups decide who hides whom; the stack decides who may close and who returns. The last tests
 * put Lua scripts behind the panels and check that nothing stays held.
 */
#include "engine/device/screen.h"
#include "engine/scene/scene.h"
#include "engine/ui/root.h"
#include "engine/ui/texture_widget.h"
#include "script/behaviour/lua_behaviour.h"
#include "tests/ui/panel_world.h"
#include "ui/lua_ui_panel.h"
#include "ui/main_mask_panel.h"

namespace Game::Common {
namespace {

using support::Panels, support::RecordingPanel;

// On the first show the entry +bag comes before bag.show7; when an existing panel is shown again
// the order is bag.show, then +bag. Code in either hook cannot count on the other having run.
TEST_F(Panels, TheFirstShowIsToldBeforeItsHooksLaterOnesAfter) {
  Sheet("bag = {groupid = 1}");
  Open("bag", {7});
  // Visible means requested and not closed since: it is true before there is an object.
  // IsHavePanel turns true only with the load.
  EXPECT_TRUE(manager().IsPanelVisible("bag"));
  EXPECT_FALSE(manager().IsHavePanel("bag"));
  Load({"bag"});
  EXPECT_EQ(Heard(), "+bag bag.show7");
  EXPECT_EQ(manager().GetPanelDepth("bag"), 10);
  Open("bag", {8});  // only the arguments change
  EXPECT_EQ(manager().GetPanel("bag")->panelParams->Get(0).To<int>(), 8);
  EXPECT_EQ(Heard(), "");
  Close("bag");
  EXPECT_EQ(Heard(), "bag.close -bag");
  Open("bag");
  EXPECT_EQ(Heard(), "bag.show +bag");
  // Destroying an open panel closes it first, so close is heard before remove.
  manager().DestroyPanel("bag");
  EXPECT_EQ(Heard(), "bag.close bag.remove");
  EXPECT_TRUE(manager().IsDestroy("bag"));
}

TEST_F(Panels, OneClosedWhileItLoadsIsMadeHidden) {
  Sheet("bag = {groupid = 1}");
  Open("bag");
  // Closing does not call off the load. The panel is still made, but hidden, and is never told to
  // show.
  Close("bag");
  Load({"bag"});
  EXPECT_EQ(Heard(), "-bag");
  Load({"bag"});  // another load that ends makes no second one
  EXPECT_EQ(Heard(), "");
}

TEST_F(Panels, StackedOnesCloseFromTheTop) {
  Sheet(
      "city = {groupid = 2, stack = 1}, bag = {groupid = 2, stack = 1}, shop = {groupid = 2, stack = 2, "
      "stack_exclusion = 'bag'}");
  Open("city", {1});
  Load({"city"});
  Open("bag");
  // The request counts at once, but the city's object stays active until the bag is loaded, so the
  // screen is not empty in between.
  EXPECT_FALSE(manager().IsPanelVisible("city"));  // excluded, and seen until the new one is there
  EXPECT_TRUE(manager().GetPanel("city")->object().active());
  Load({"bag"});
  EXPECT_EQ(Heard(), "+city city.show1 city.close -city +bag bag.show");
  // Only the top of the stack may close. The bag lies above, so this request changes nothing and
  // nothing is heard.
  Close("city");
  EXPECT_EQ(Heard(), "");
  manager().SetPanelArgs("city", {2});  // not the top: waits for the object's next show only
  Close("bag");
  // The city comes back with the 1 it was opened with, not with the 2 set while it was covered.
  EXPECT_EQ(Heard(), "bag.close -bag city.back city.show1 +city");

  Open("bag");
  Open("shop");  // takes the place of the bag
  Load({"shop"});
  // stack_exclusion takes the bag off the stack altogether, not just out of sight. That is why
  // closing the shop brings back the city and not the bag.
  EXPECT_EQ(manager().GetInStackCount("bag"), 0);
  EXPECT_FALSE(manager().GetPanel("bag")->object().active());
  // Called only to empty the record, so that the next comparison starts with the closing of the
  // shop.
  Heard();
  Close("shop");
  EXPECT_EQ(Heard(), "shop.close -shop city.back city.show1 +city");
}

// Both are in group 1, so the group alone would let the city stay. It goes because the bag's row
// names it in stack_exclusion, and again not before the bag is there.
TEST_F(Panels, OneThatIsReplacedGoesAlsoWhenItsGroupMayStay) {
  Sheet("city = {groupid = 1, stack = 1}, bag = {groupid = 1, stack = 1, stack_exclusion = 'city'}");
  Open("city");
  Load({"city"});
  Open("bag");
  EXPECT_TRUE(manager().GetPanel("city")->object().active());  // until the new one is there
  Load({"bag"});
  EXPECT_FALSE(manager().GetPanel("city")->object().active());
}

TEST_F(Panels, OneThatHasMadeRoomGoesAlsoWhenTheNewOneEndsWithItsOpenerWhileItLoads) {
  Sheet("map = {groupid = 1}, bag = {groupid = 2}, shop = {groupid = 2}");
  Open("map");
  Open("bag");
  Load({"map", "bag"});
  // The third argument names the opener: when the map closes, the shop goes with it, here before
  // it has loaded. The bag had already given way to the shop and has no stack entry to bring it
  // back, so its object must not stay active.
  manager().OpenPanel("shop", true, "map");
  Close("map");
  EXPECT_FALSE(manager().GetPanel("bag")->object().active());
}

TEST_F(Panels, AStackedOneThatGoesWithItsOpenerLeavesTheStack) {
  Sheet(
      "city = {groupid = 1, stack = 1}, map = {groupid = 1}, bag = {groupid = 2, stack = 1}, "
      "money = {groupid = 2}, tip = {groupid = 1, stack = 1}");
  Open("city");
  Open("map");
  manager().OpenPanel("bag", true, "map");
  Open("tip");
  Load({"city", "map", "bag", "tip"});
  // With the tip gone the bag is on top again. Closing the map must then take the bag off the
  // stack too; an entry left behind would lie above the city and make Close("city") a request that
  // is ignored.
  Close("tip");  // it had covered the bag, which still goes with the map
  Close("map");
  EXPECT_FALSE(manager().GetPanel("bag")->object().active());
  EXPECT_EQ(manager().PeekStackPaneName(), "city");
  Close("city");
  EXPECT_FALSE(manager().IsPanelVisible("city"));

  for (const char* name : {"bag", "map"}) Open(name);
  // Money is not stacked but shares group 2 with the bag and hides it. When the map closes, money
  // goes along, and the bag, opened this time without an opener, returns.
  manager().OpenPanel("money", true, "map");  // hides the bag
  Load({"money"});
  Close("map");
  EXPECT_TRUE(manager().GetPanel("bag")->object().active());
}

TEST_F(Panels, AFailedLoadLeavesNothingBehind) {
  Sheet(
      "city = {groupid = 1, stack = 1}, map = {groupid = 2}, bag = {groupid = 2, stack = 1}, "
      "shop = {groupid = 1, stack = 1}");
  Open("city");
  Open("map");
  Load({"city", "map"});
  Open("bag");
  Open("shop");
  // A null template reports a failed load. The bag lies between city and shop, so its entry has to
  // be taken out without disturbing either neighbour.
  manager().OnPanelLoaded("bag", nullptr);  // from the middle of the stack
  EXPECT_FALSE(manager().IsPanelVisible("bag"));
  EXPECT_FALSE(manager().GetPanel("map")->object().active());  // it had made room for the bag
  // The second failure takes the top entry away, which must uncover the city again just as a
  // normal close would.
  manager().OnPanelLoaded("shop", nullptr);
  EXPECT_EQ(manager().PeekStackPaneName(), "city");
  EXPECT_TRUE(manager().IsPanelVisible("city"));
}

TEST_F(Panels, AssociatesComeAndGoWithTheirPanel) {
  Sheet(
      "city = {groupid = 1, associate = {'map', 'money'}}, map = {groupid = 1, associate = {'city'}}, "
      "money = {groupid = 1}");
  Open("city");
  Load({"city", "map", "money"});
  EXPECT_EQ(manager().GetInStackCount("map"), 0);
  // The tie to the city has to survive both a close and a destroy of money. Otherwise money would
  // count as opened on its own and stay when the city closes.
  Close("money");
  Open("money");  // away for a moment, it still belongs to the city
  EXPECT_TRUE(manager().IsPanelVisible("money"));
  manager().DestroyPanel("money");  // nor does it forget that
  Open("money");
  Load({"money"});
  Heard();
  Close("city");  // the map and the city name each other: neither keeps the other open
  EXPECT_FALSE(manager().IsPanelVisible("money"));
  EXPECT_FALSE(manager().IsPanelVisible("map"));
  EXPECT_FALSE(manager().IsPanelVisible("city"));
}

TEST_F(Panels, AnotherDepthLeavesWhoOpenedItAndItsArguments) {
  Sheet("city = {groupid = 1}, bag = {groupid = 1}");
  Open("city");
  manager().OpenPanel("bag", true, "city", "", {7});
  // Set once while the bag is loading and once when it is there. Both times the opener and the
  // argument 7 must be kept: the first shows in bag.show7, the second in the bag closing with the
  // city.
  manager().SetPanelDepth("bag", 50);
  Load({"city", "bag"});
  EXPECT_EQ(Heard(), "+city +bag city.show bag.show7");
  manager().SetPanelDepth("bag", 50);
  EXPECT_EQ(manager().GetPanelDepth("bag"), 50);
  Close("city");
  EXPECT_FALSE(manager().IsPanelVisible("bag"));
}

// No stack is involved here: the film of group 3 hides the bag of group 2 and the city of group 1
// by group number alone.
TEST_F(Panels, AGroupExcludesAllButTheLowest) {
  Sheet("city = {groupid = 1}, bag = {groupid = 2}, film = {groupid = 3}");
  for (const char* name : {"city", "bag"}) Open(name);
  Load({"city", "bag"});
  Open("film");
  Load({"film"});
  // -1 means every group, also the first one, which only its own number spares.
  EXPECT_FALSE(manager().IsPanelVisible("bag"));
  EXPECT_FALSE(manager().IsPanelVisible("city"));
}

TEST_F(Panels, OneThatClosesForAnotherStaysWhileThatIsCovered) {
  Sheet("bag = {groupid = 2, stack = 1}, shop = {groupid = 2, stack = 1}, tip = {groupid = 1}");
  Open("bag");
  Load({"bag"});
  // The fourth argument ties the tip to the bag. It stays while the shop covers the bag and goes
  // when the bag comes back into view, which closing the shop brings about.
  manager().OpenPanel("tip", true, "", "bag");
  Load({"tip"});
  Open("shop");
  Load({"shop"});
  EXPECT_TRUE(manager().IsPanelVisible("tip"));
  Close("shop");
  EXPECT_FALSE(manager().IsPanelVisible("tip"));
}

/// What a hook asks for last is what holds, however deep in other requests it asks.
TEST_F(Panels, HooksOpenAndCloseOthers) {
  // One entry of the record, the request made from inside that hook, and the panels that must be
  // active once all is settled, in the order city, bag, shop.
  struct Case {
    const char* when;
    std::function<void()> then;
    const char* visible;  // in the end
  };
  // The inner lambdas run long after these return, so they copy the pointer to the name. That is
  // enough because the names are string literals.
  const auto open = [this](const char* name) { return [=, this] { Open(name); }; };
  const auto close = [](const char* name) { return [=] { Close(name); }; };
  // In the fourth case the bag is loaded, the city is told to go, and its hook closes the bag. The
  // bag is then no longer wanted and the city has to come back although it was just being hidden.
  const Case cases[] = {
      {"bag.show", close("bag"), "city "},    // it does not want to be seen
      {"city.close", open("city"), "city "},  // excluded by what is being shown: the request that came later holds
      {"+bag", open("shop"), "shop "},        // another one takes its place at once
      {"-city", close("bag"), "city "},       // gone before it was seen
      {"bag.show", open("shop"), "shop "},    //
  };
  Sheet("city = {groupid = 2, stack = 1}, bag = {groupid = 2, stack = 1}, shop = {groupid = 2, stack = 1}");
  for (const Case& each : cases) {
    SCOPED_TRACE(each.when);
    manager().Clear();
    Open("city");
    Load({"city"});
    // Set after the city has loaded, so that the city's own opening cannot set it off.
    RecordingPanel::reactions = {{each.when, each.then}};
    Open("bag");
    Load({"bag"});
    // Only some hooks ask for the shop; it is loaded only where it was requested.
    if (manager().IsPanelVisible("shop")) Load({"shop"});
    std::string visible;
    for (const char* name : {"city", "bag", "shop"}) {
      const UIPanelBase* const panel = manager().GetPanel(name);
      const bool isSeen = panel && panel->object().active();
      // Once nothing is loading, the request and the object must agree: a panel counts as visible
      // exactly when its object is active.
      EXPECT_EQ(isSeen, manager().IsPanelVisible(name)) << name;
      if (isSeen) visible += std::string(name) + " ";
    }
    EXPECT_EQ(visible, each.visible);
  }
}

TEST_F(Panels, TheLastRequestHoldsInWhateverOrderPanelsLoad) {
  Sheet("city = {groupid = 2, stack = 1}, bag = {groupid = 2, stack = 1}");
  for (const auto& order : {std::array{"city", "bag"}, std::array{"bag", "city"}}) {
    manager().Clear();
    // The second request for the city puts it above the bag. Whichever of the two loads first, the
    // city is seen, and closing it uncovers the bag.
    for (const char* name : {"city", "bag", "city"}) Open(name);
    for (const char* name : order) Load({name});
    EXPECT_TRUE(manager().GetPanel("city")->object().active());
    EXPECT_FALSE(manager().GetPanel("bag")->object().active());
    Close("city");
    EXPECT_TRUE(manager().GetPanel("bag")->object().active());
  }
}

TEST_F(Panels, AStackedOneReturnsWhenWhatHidItCloses) {
  Sheet("city = {groupid = 1, stack = 1}, film = {groupid = 3}, news = {groupid = 3}, tip = {groupid = 1}");
  for (const char* name : {"city", "film", "news", "tip"}) {
    Open(name);
    Load({name});
  }
  // The city is hidden by the news, not by the tip, so closing the tip must not bring it back.
  Close("tip");
  EXPECT_FALSE(manager().IsPanelVisible("city"));
  // The film is not stacked and does not return, so nothing hides the city any longer.
  Close("news");  // in front of the film, which has gone
  EXPECT_TRUE(manager().GetPanel("city")->object().active());
  Open("news");
  // Destroying the hidden city does not make the manager forget that it should return. Once it is
  // loaded anew, closing the news shows it.
  manager().DestroyPanel("city");
  manager().PreLoadPanel("city", nullptr);
  Load({"city"});
  Close("news");
  EXPECT_TRUE(manager().GetPanel("city")->object().active());
  Close("city");
  EXPECT_FALSE(manager().IsPanelVisible("city"));
}

TEST_F(Panels, ADestroyedOneStaysAwayWhenAnotherCloses) {
  Sheet("city = {groupid = 1, stack = 1}, tip = {groupid = 1}");
  for (const char* name : {"city", "tip"}) Open(name);
  Load({"city", "tip"});
  // The tip is in group 1 like the city and had not hidden it, so closing the tip owes the city no
  // return.
  manager().DestroyPanel("city");
  Close("tip");
  EXPECT_FALSE(manager().IsPanelVisible("city"));
}

TEST_F(Panels, AResetAlsoEndsWhatHooksOpenMeanwhile) {
  Sheet("city = {groupid = 1, stack = 1}, bag = {groupid = 1, stack = 1}");
  Open("city");
  Load({"city"});
  // The hook opens the bag and completes its load while Clear is still running. Clear has to deal
  // with panels that appear during its own work, or the bag would outlive it.
  RecordingPanel::reactions = {{"city.close", [&] { Open("bag"), manager().OnPanelLoaded("bag", template_.get()); }}};
  manager().Clear();
  EXPECT_EQ(manager().PeekStackPaneName(), std::nullopt);
  EXPECT_FALSE(manager().IsHavePanel("bag"));

  for (const char* name : {"city", "bag"}) Open(name);
  Load({"city", "bag"});
  // Closed but already loaded, so the hook can bring the bag back at once, without a load, in the
  // middle of CloseAll.
  Close("bag");
  RecordingPanel::reactions = {{"city.close", [&] { Open("bag"); }}};
  manager().CloseAll();
  EXPECT_FALSE(manager().IsPanelVisible("bag"));
  EXPECT_EQ(manager().PeekStackPaneName(), std::nullopt);
}

TEST_F(Panels, GoingHomeEndsWhateverIsHidden) {
  Sheet("menu_panel = {groupid = 1, stack = 1}, bag = {groupid = 2, stack = 1}, film = {groupid = 2}");
  Open("menu_panel");
  Open("bag");
  Load({"menu_panel", "bag"});
  Open("film");  // hides the bag, which stays on the stack and cannot close
  Load({"film"});
  manager().ReturnMainUIScene();
  EXPECT_EQ(manager().PeekStackPaneName(), "menu_panel");
  // The menu must be uncovered, not opened a second time: another entry would have to be closed
  // twice.
  EXPECT_EQ(manager().GetInStackCount("menu_panel"), 1);
  EXPECT_TRUE(manager().GetPanel("menu_panel")->object().active());
}

TEST_F(Panels, HiddenOnesAreRemovedInTime) {
  Sheet(
      "bag = {groupid = 1, autoremove = true, deletetime = 30}, fps = {groupid = 1}, "
      "city = {groupid = 1, stack = 1, autoremove = true}, shop = {groupid = 2, stack = 1}");
  // Lets the given number of seconds pass in steps of one, then has the manager look for panels
  // whose time is up.
  const auto wait = [this](int seconds) {
    Frames(seconds, 1);
    manager().UpdateFrame(0);
  };
  for (const char* name : {"bag", "fps", "city", "shop"}) Open(name);
  Load({"bag", "fps", "city", "shop"});
  // Hidden but still on the stack, below the shop. Such a panel must be kept in spite of
  // autoremove, because it has to return when the shop closes.
  manager().GetPanel("city")->object().SetActive(false);  // below another one
  Close("bag");
  Close("fps");
  wait(29);
  EXPECT_TRUE(manager().IsHavePanel("bag"));
  // Now 40 seconds have passed, more than the 30 of deletetime. The fps row does not ask for
  // removal, so that panel stays however long it is hidden.
  wait(11);
  EXPECT_FALSE(manager().IsHavePanel("bag"));
  EXPECT_TRUE(manager().IsHavePanel("fps"));
  EXPECT_TRUE(manager().IsHavePanel("city"));
}

TEST_F(Panels, TheBackdropFitsTheScreenAndIsNeverThrownAway) {
  Sheet("main_mask = {groupid = 1}, bag = {groupid = 1, mask_type = 1}");
  engine::Texture picture(1920, 1080);
  auto& original = engine::Scene::Create("main_mask");
  auto &back = original.AddChild("back").Add<engine::UI::TextureWidget>(),
       &usual = original.AddChild("usual").Add<engine::UI::TextureWidget>();
  usual.SetMainTexture(&picture);
  // Fields visits the members by name. The type check is made at compile time, so the assignment
  // is compiled only for the texture widget pointers.
  CMainMaskPanel::Fields(original.Add<CMainMaskPanel>(), [&]<class F>(std::string_view name, F& value) {
    if constexpr (std::is_same_v<F, engine::Ptr<engine::UI::TextureWidget>>) value = name == "m_Back" ? &back : &usual;
  });
  manager().OnPanelLoaded("main_mask", &original);
  engine::Screen::SetResolution(1600, 1200, false);
  Open("bag");
  Load({"bag"});
  auto* const mask = UIMainMaskManager::GetInstance().GetMainMaskPanel();
  const auto& shown = *mask->transform().Find("back")->object().Get<engine::UI::TextureWidget>();
  // The picture fills the height and is cut at the sides: 4:3 needs 1080 * 4 / 3 = 1440 of its
  // 1920 columns, a share of 0.75, and half of the rest, 0.125, is left out on either side.
  EXPECT_EQ(shown.uvRect(), (engine::Vector4{0.125f, 0, 0.75f, 1}));
  engine::Screen::SetResolution(1920, 1080, false);
  // The backdrop is fitted again on this event; the new resolution has to be set before it is
  // pushed.
  ClientEventManager::GetInstance().PushEvent(GEOnGameViewChanged);
  EXPECT_EQ(shown.uvRect(), (engine::Vector4{0, 0, 1, 1}));
  engine::Screen::SetResolution(1920, 2160, false);
  engine::UI::Root::letterbox = {0, 540};  // bars above and below
  ClientEventManager::GetInstance().PushEvent(GEOnGameViewChanged);
  // The picture is scaled by 2160 / 1080 = 2 to cover the whole screen. The part between the bars
  // is 1920 by 2160 - 540 = 1620, which is 960 by 810 of the picture: 0.5 of its width and 0.75 of
  // its height, taken from the middle.
  EXPECT_EQ(shown.uvRect(), (engine::Vector4{0.25f, 0.125f, 0.5f, 0.75f}));
  engine::Screen::SetResolution(1920, 1080, false);
  // The letterbox is static and would carry over into later tests. Setting it back also shows that
  // the cut can be undone.
  engine::UI::Root::letterbox = {};
  ClientEventManager::GetInstance().PushEvent(GEOnGameViewChanged);
  EXPECT_EQ(shown.uvRect(), (engine::Vector4{0, 0, 1, 1}));
  Close("bag");
  manager().DestroyAllHidePanel(true);
  EXPECT_FALSE(manager().IsHavePanel("bag"));
  EXPECT_TRUE(manager().IsHavePanel("main_mask"));
}

/// Many panels with scripts that listen to events.
struct ScriptedPanels : Panels {
  // Gives the template a script that notes each call in heard. The table alive has weak keys, so
  // it lists the script objects without keeping them. Event_Always and Event_Show listen to the
  // same event, 9001, to show how long each kind stays registered.
  ScriptedPanels() {
    modules->texts["Bag"] = R"(
      alive, heard = setmetatable({}, {__mode = "k"}), ""
      local Bag = {}
      Bag.__index = Bag
      local function Hear(...) heard = heard .. table.concat({...}, " ") .. "; " end
      function Bag:OnStart() alive[self] = true end
      function Bag:OnRegisterEvent()
        self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Always, 9001, function() Hear("always") end)
        self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, 9001, function() Hear("shown") end)
      end
      function Bag:OnShow(...) Hear("show", ...) end
      function Bag:OnClose(params) Hear("close", tostring(params)) end
      function Bag:OnRefresh(params) Hear("refresh", params.Length, params:Get(1)) end
      function Bag:OnCloseClick() Hear("click") end
      return Bag)";
    auto& behaviour = original->Add<script::LuaBehaviour>();
    behaviour.scriptShortPath = "Bag";
    behaviour.luaVals.push_back({"panel", original.get(), &original->Add<LuaUIPanel>()});
  }
  // Completes the load with this fixture's scripted template in place of the plain one that Load
  // would use.
  void Make(const std::string& name) {
    Open(name, {1, "x"});
    manager().OnPanelLoaded(name, original.get());
  }
  // Counts the handlers that answer one event. Each writes one semicolon, and gsub returns the
  // number of replacements as its second result. The guard takes the value read from Lua off the
  // stack again.
  static int Handlers() {
    Run("heard = ''");
    ClientEventManager::GetInstance().PushEvent(9001);
    Run("count = select(2, heard:gsub(';', ''))");
    const script::StackGuard guard(state());
    state().GetGlobal("count");
    return state().ToInteger(-1);
  }

  // Initialised before the constructor body, which needs it, and destroyed before the members of
  // Panels.
  const std::unique_ptr<engine::SceneObject> original = engine::SceneObject::MakeTemplate("bag");
};

TEST_F(ScriptedPanels, ScriptsHearWhatHappens) {
  Sheet("bag = {groupid = 1}");
  Make("bag");
  Frames(1);
  manager().GetPanel("bag")->Refresh();
  ClientEventManager::GetInstance().PushEvent(9001);
  manager().GetPanel("bag")->OnCloseClick();
  ClientEventManager::GetInstance().PushEvent(9001);
  // Refresh passes both arguments, and Get counts from 0, so Get(1) is x. The click closes the
  // panel before the script hears of it. The second event then reaches only the handler registered
  // as Event_Always.
  Run("assert(heard == 'show 1 x; refresh 2 x; always; shown; close nil; click; always; ', heard)");
  Run(R"(
    local panels = Game.Common.GameUIManager.GetInstance()
    panels:OpenPanel('bag', true)
    assert(panels:CheckOnlyThesePanelOnShow('bag') and panels:CheckOnlyThesePanelOnShow({'bag'}))
    assert(not panels:CheckOnlyThesePanelOnShow('bag', 'shop')))");
}

TEST_F(ScriptedPanels, NothingClosesBelowOneThatIsJustOpening) {
  Sheet("bag = {groupid = 1, stack = 1}, shop = {groupid = 1, stack = 1}");
  Make("bag");
  Open("shop");
  // The shop is on top of the stack from its request on, even before it loads. The click on the
  // bag, which is still seen, must be ignored quietly and not logged as a stack error.
  manager().GetPanel("bag")->OnCloseClick();
  EXPECT_TRUE(manager().IsPanelVisible("bag") && manager().IsPanelVisible("shop"));
  EXPECT_FALSE(log.Has("panel stack error"));
}

TEST_F(ScriptedPanels, ThousandsOfShowsLeaveNothingBehind) {
  // 1000 rounds with 250 to a life make four lives. The first round of each makes the 200 panels,
  // the rounds after it only open and close them, and the last one destroys them.
  constexpr int kPanels = 200, kRounds = 1000, kPerLife = 250;
  std::string rows;
  for (int i = 0; i < kPanels; ++i) rows += "p" + std::to_string(i) + " = {groupid = 1, autoremove = true}, ";
  Sheet(rows);
  const auto objects = [] {
    std::size_t count = 0;
    for (const auto& root : engine::Scene::roots()) count += root->GetAllBelow<engine::Component>(true).size();
    return count;
  };
  const std::size_t before = objects();
  engine::Texture picture(2, 2);
  original->Add<engine::UI::TextureWidget>().SetMainTexture(&picture);
  // Taken after the template has its picture, so the template's own use is part of the count to
  // return to.
  const std::uint32_t uses = picture.uses();
  for (int round = 0; round < kRounds; ++round) {
    for (int i = 0; i < kPanels; ++i) {
      const std::string name = "p" + std::to_string(i);
      if (round % kPerLife == 0) {
        Make(name);
      } else {
        Open(name);
      }
      if (round % kPerLife > 0) Close(name);
    }
    if (round % kPerLife == 0) {
      Frames(1);
      // All 200 are open at this point, each with its Event_Always and its Event_Show handler, so
      // one event is heard 400 times.
      EXPECT_EQ(Handlers(), 2 * kPanels);
      for (int i = 0; i < kPanels; ++i) Close("p" + std::to_string(i));
    }
    if (round % kPerLife == kPerLife - 1) manager().DestroyAllHidePanel(false);
    // Each show and close adds to the string heard; without this it would grow through all the
    // rounds.
    if (round % 50 == 0) Run("heard = ''");
  }
  Frames(1);
  EXPECT_EQ(Handlers(), 0);
  EXPECT_EQ(objects(), before);
  EXPECT_EQ(picture.uses(), uses);
  // Weak keys vanish only if nothing else holds the script objects. The second collection is for
  // objects with finalizers, which Lua frees in the cycle after the one that finalized them.
  Run("collectgarbage() collectgarbage() assert(next(alive) == nil, 'scripts are still held')");
}

}  // namespace
}  // namespace Game::Common
