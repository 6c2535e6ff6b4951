/*
 * Changes the size of the screen, clicks tabs and switches backdrops, then checks what the
 * interface makes of it. Screen, letterbox and the adapt controller are shared by the whole
 * process, so a test sets the screen first and lets the controller or a few frames work it out
 * afterwards. The tab tests have a row of three tabs under one group, which keeps the selection
 * and reports it through onClick.
 */
#include "engine/device/screen.h"
#include "common/events/client_event_manager.h"
#include "engine/graphics/camera.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/root.h"
#include "engine/ui/sprite.h"
#include "engine/ui/texture_widget.h"
#include "tests/support/interpreter.h"
#include "ui/adapt_controller.h"
#include "ui/game_view_listener.h"
#include "ui/main_mask_panel.h"
#include "ui/main_navigation_adjust.h"
#include "ui/safe_area_adapter_config.h"
#include "ui/ui_tab.h"

/// What adapts to screens, and parts of panels.
namespace Game::Common {
namespace {

struct Screens : support::Interpreter {
  // The letterbox is static, and the bars of the last case would otherwise reach the next test.
  ~Screens() override { engine::UI::Root::letterbox = {}; }
};

// The bars are the pixels beyond 4:3 or 21:9, both sides together: 1024 - 256 = 768 is 4:3, and
// 2560 - 40 = 2520 is 21:9 of 1080. The inset is the notch in units of a height of 720: 90 * 720 /
// 1080 = 60. Half the bars come off first, so (90 - 20) * 2 / 3 gives 46, and a notch of 600 stops
// at 85.
TEST_F(Screens, BarsAndInsetsFollowFromSizeAndNotch) {
  struct Case {
    int width, height;
    float notch;  // pixels on the left
    engine::Vector2 bars;
    int inset;
  };
  const Case cases[] = {
      {1280, 720, 0, {}, 0},        {2400, 1080, 90, {}, 60},  {2560, 1080, 90, {40, 0}, 46},
      {1024, 1024, 0, {0, 256}, 0}, {2400, 1080, 600, {}, 85}, {1600, 1200, 0, {}, 0},
  };
  engine::UI::Root::Make();
  for (const Case& each : cases) {
    engine::Screen::SetResolution(each.width, each.height, false);
    engine::Screen::safe =
        engine::Rect{each.notch, 0, static_cast<float>(each.width) - each.notch, static_cast<float>(each.height)};
    Adapt::AdaptController::GetInstance().InitAdapt();
    EXPECT_NEAR(engine::UI::Root::letterbox.x, each.bars.x, 0.01f) << each.width;
    EXPECT_NEAR(engine::UI::Root::letterbox.y, each.bars.y, 0.01f) << each.width;
    EXPECT_EQ(Adapt::SafeAreaAdapterConfig::SafeAreaX(), each.inset) << each.width;
  }
}

TEST_F(Screens, AnotherSizeIsToldOnceAndTheBarSpreads) {
  engine::UI::Root& root = engine::UI::Root::Make();
  root.object().Add<GameViewListener>();
  int told = 0;
  ClientEventManager::GetInstance().RegisterEvent(GEOnGameViewChanged, [&](const ClientEvent&) { ++told; });
  engine::SceneObject& bar = root.object().AddChild("bar");
  auto& reference = bar.Add<engine::UI::Widget>();
  reference.SetWidth(1280);
  std::vector<engine::UI::Widget*> buttons;
  const auto original = engine::SceneObject::MakeTemplate("navigation");
  for (int i = 0; i < 2; ++i) buttons.push_back(&bar.AddChild("button").Add<engine::UI::Widget>());
  auto& adjust = bar.Add<MainNavigationAdjust>();
  // The widths 320 and 960 belong to a reference of 1280. At 1600 they grow by 1.25 to 400 and
  // 1200, and the second centre moves from -640 + 320 + 480 = 160 to -800 + 400 + 600 = 200.
  adjust.m_Items = {{buttons[0], {}, 320}, {buttons[1], {}, 960}};
  adjust.m_Ref = &reference;
  Frames(2);
  EXPECT_EQ(buttons[1]->transform().localPosition.x, 160);
  reference.SetWidth(1600);
  engine::Screen::SetResolution(1600, 720, false);
  Frames(4);
  EXPECT_EQ(told, 1);
  EXPECT_EQ(buttons[0]->width(), 400);
  EXPECT_EQ(buttons[1]->width(), 1200);
  EXPECT_EQ(buttons[1]->transform().localPosition.x, 200);
}

struct Tabs : support::World {
  Tabs() {
    for (int i = 0; i < 3; ++i) tabs.push_back(&row.AddChild("tab").Add<UITab>());
    group().onClick = [this](int index) { told.push_back(index); };
    Frames(1);
  }
  UITabGroup& group() { return *row.Get<UITabGroup>(); }  // the tabs have made it

  engine::SceneObject& row = engine::Scene::Create("row");
  std::vector<UITab*> tabs;
  std::vector<int> told;
};

TEST_F(Tabs, OneIsSelected) {
  tabs[1]->OnClick();
  tabs[1]->OnClick();  // nothing new
  tabs[2]->OnClick();
  EXPECT_EQ(told, (std::vector{1, 2}));
  EXPECT_EQ(group().selectIndex(), 2);
  tabs[2]->repeatable = true;
  tabs[2]->OnClick();
  EXPECT_EQ(told.size(), 3u);
  // A negative index is ignored and keeps the selection, while one past the last tab clears it.
  group().SetActiveTab(-1);
  EXPECT_EQ(group().selectIndex(), 2);
  group().SetActiveTab(7);
  EXPECT_EQ(group().selectIndex(), -1);
  group().ClearAllTab();
  tabs[0]->OnClick();
  EXPECT_TRUE(group().tabs().empty());
  group().AddTab(tabs[1]);
  tabs[1]->OnClick();
  // This tab was not added back to the group, yet its click still takes the selection from
  // tabs[1].
  tabs[2]->OnClick();
  EXPECT_FALSE(tabs[1]->selected());
}

TEST_F(Tabs, WhoHearsOfOneMayChooseAnother) {
  tabs[2]->OnClick();
  // The handler selects again while a selection is still being reported. A click on 1 leads to 0
  // and from there to 2, where it stops; the outer calls must not put their own index back when
  // they return.
  group().onClick = [this](int index) {
    if (index < 2) group().SetActiveTab(index == 0 ? 2 : 0);  // back, or on to the first and from there back
  };
  tabs[0]->OnClick();
  EXPECT_EQ(group().selectIndex(), 2);
  group().SetActiveTab(0);
  EXPECT_EQ(group().selectIndex(), 2);
  tabs[1]->OnClick();
  EXPECT_EQ(group().selectIndex(), 2);
}

TEST_F(Tabs, ALockedOneStaysAsItIs) {
  int asked = 0;
  tabs[0]->OnGetFuncOpenHandler = [&] { return ++asked, false; };
  tabs[0]->OnClick();
  // One click asks the handler twice, so it should have no side effects that count.
  EXPECT_EQ(asked, 2);
  tabs[1]->OnClick();
  group().SetActiveTab(0);  // as a script may
  tabs[0]->SetSelected(true);
  EXPECT_EQ(group().selectIndex(), 1);
  tabs[0]->OnGetFuncOpenHandler = nullptr;
  tabs[0]->activeObj = &tabs[0]->object().AddChild("light");
  tabs[0]->OnClick();
  EXPECT_EQ(group().selectIndex(), 0);

  // A lock keeps a tab from being selected, but must not keep a selected one from being left and
  // its light from going out.
  tabs[0]->OnGetFuncOpenHandler = [] { return false; };  // while one looks at it
  tabs[1]->OnClick();
  EXPECT_FALSE(tabs[0]->selected() || tabs[0]->activeObj->activeSelf());
}

TEST_F(Screens, ABackdropWithAPictureHidesTheScene) {
  using engine::UI::TextureWidget;
  engine::Texture picture(16, 9);
  auto& mask = engine::Scene::Create("main_mask").Add<CMainMaskPanel>();
  auto &back = mask.object().AddChild("back").Add<TextureWidget>(),
       &painted = mask.object().AddChild("painted").Add<TextureWidget>();
  painted.SetMainTexture(&picture);
  // Only fields of this exact type can take a texture widget, so the others are skipped at compile
  // time.
  CMainMaskPanel::Fields(mask, [&]<class F>(std::string_view name, F& value) {
    if constexpr (std::is_same_v<F, engine::Ptr<TextureWidget>>) value = name == "m_Back" ? &back : &painted;
  });
  mask.SetMaskPanel("bag", UIMainMaskType::Screenshot);
  EXPECT_EQ(engine::Camera::cover.get(), &back);
  mask.SetMaskPanel("shop", UIMainMaskType::Color);
  EXPECT_FALSE(engine::Camera::cover);
  mask.SetMaskPanel("bag", UIMainMaskType::Screenshot);
  Frames(1);
  mask.Hide();
  EXPECT_FALSE(engine::Camera::cover);
}

}  // namespace
}  // namespace Game::Common
