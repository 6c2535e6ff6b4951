#include "engine/device/screen.h"
#include "engine/ui/label.h"
#include "engine/ui/widget.h"
#include "tests/support/client.h"
#include "tests/support/player.h"
#include "ui/escape_manager.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"

/// The sample game's own panels, opened by its scripts and used by a player.
namespace Game::Common {
namespace {

struct Lamplighters : support::Client {
  Lamplighters() {
    engine::Screen::SetResolution(1280, 720, false);
    player.emplace();
    Start();
    Escape::EscapeManager::GetInstance().Enable = true;
    Run("Util = Util or {} Util.OpenEscapeConfirmBox = function() asked = (asked or 0) + 1 end");
    panels().PreLoadPanel("main_mask", nullptr);
    Show("menu_panel");
  }
  ~Lamplighters() override {
    player.reset();
    engine::Screen::SetResolution(1920, 1080, false);
  }

  static GameUIManager& panels() { return GameUIManager::GetInstance(); }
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
    player->Click(x, 720 - y);
    Frames(4);
  }
  void PressBack() {
    player->Key(SDLK_ESCAPE, true);
    player->Key(SDLK_ESCAPE, false);
    Frames(4);
  }
  static std::string Text(const std::string& panel, std::string_view path) {
    const engine::Transform* const part = panels().GetPanel(panel)->transform().Find(path);
    return part ? part->object().Get<engine::UI::Label>()->text() : "nothing at " + std::string(path);
  }

  std::optional<support::Player> player;
};

TEST_F(Lamplighters, EveryPanelOpensByAClickAndClosesByItsButtonAndTheBackKey) {
  struct Case {
    const char* panel;
    engine::Vector2 button, close;
  };
  for (const Case& each : {Case{"hero_panel", {80, 640}, {1098, 80}}, Case{"settings_panel", {1214, 62}, {948, 100}},
                           Case{"result_panel", {1088, 640}, {1040, 614}}}) {
    SCOPED_TRACE(each.panel);
    for (const bool byKey : {false, true}) {
      Click(each.button.x, each.button.y);
      FramesUntil([&] { return IsSeen(each.panel); });
      Frames(3);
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
  PressBack();  // nothing is left to close
  Run("assert(asked == 1, asked)");
}

TEST_F(Lamplighters, AHeroLearnsForCoinsAndANoticeSaysSo) {
  Click(80, 640);
  FramesUntil([&] { return IsSeen("hero_panel"); });
  Frames(3);
  EXPECT_EQ(Text("hero_panel", "window/card/title"), "Mother Ulm");
  EXPECT_EQ(Text("hero_panel", "window/level"), "Level 24");
  Click(924, 591);
  EXPECT_EQ(Text("hero_panel", "window/level"), "Level 25");
  EXPECT_EQ(Text("menu_panel", "upper_right/coins"), "11,840");
  FramesUntil([&] { return IsSeen("message_panel"); });
  Frames(6);
  EXPECT_EQ(Text("message_panel", "notices/notice (copy)/line/words"), "Ulm is level 25 now");
}

}  // namespace
}  // namespace Game::Common
