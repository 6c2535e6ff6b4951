/*
 * Opens the panels of the sample game and measures on the screen whether their texts fit. Enter
 * brings the game to its main state, Speak changes the language, and then each test shows a panel,
 * waits until it exists and lets a few frames settle the layout. The PlaceOf functions turn a
 * widget's own rectangle into screen pixels through OnScreen, and the results are compared as
 * Parts. The panels stay registered in a shared manager, so tests close what they opened.
 */
#include "common/events/notices.h"
#include "common/state/game_state_manager.h"
#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/ui/label.h"
#include "engine/ui/root.h"
#include "engine/ui/sprite.h"
#include "engine/ui/touch_camera.h"
#include "tests/support/client.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"
#include "world/scene/map_manager.h"

namespace Game::Common {
namespace {

using engine::UI::Label;
using engine::UI::Sprite;

/// A part of the screen, in pixels.
struct Part {
  float left, low, right, high;
  float area() const { return (right - left) * (high - low); }
  /// Sides are rounded to pixels.
  bool Holds(const Part& other) const {
    return other.left > left - 1 && other.right < right + 1 && other.low > low - 1 && other.high < high + 1;
  }
};

// Projects just two opposite corners, which describes the rectangle as long as the widget is not
// rotated on the screen.
Part OnScreen(const engine::UI::Widget& widget, engine::Vector2 low, engine::Vector2 high) {
  const engine::Camera& camera = *engine::UI::TouchCamera::camera();
  const auto at = [&](engine::Vector2 point) {
    return camera.WorldToScreen(widget.transform().ToWorld({point.x, point.y, 0}));
  };
  return {at(low).x, at(low).y, at(high).x, at(high).y};
}
Part PlaceOf(const engine::UI::Widget& widget) {
  const engine::Vector4 sides = widget.sides();
  return OnScreen(widget, {sides.x, sides.y}, {sides.z, sides.w});
}
/// Of its letters, which lie in its rectangle as its pivot does.
Part PlaceOf(const Label& label) {
  const engine::Vector4 sides = label.sides();
  const engine::Vector2 size = label.printedSize(), pivot = label.pivotOffset();
  // The space the letters leave free is shared out by the pivot. In a rectangle from 0 to 200,
  // letters 100 wide with a pivot of 0.5 start at 0 + (200 - 0 - 100) * 0.5 = 50 and end at 150.
  const engine::Vector2 low{sides.x + (sides.z - sides.x - size.x) * pivot.x,
                            sides.y + (sides.w - sides.y - size.y) * pivot.y};
  return OnScreen(label, low, low + size);
}

/// What players read in the sample game.
class Words : public support::Client {
 protected:
  void Enter() {
    Start();
    GameStateManager::GetInstance().TranslateTo(GameStateName::STATE_MAIN);
    // The menu alone is not enough: a map still loading could change the screen under the
    // measurements.
    FramesUntil([&] { return panels.IsHavePanel("menu_panel") && !MapManager::GetInstance().isLoading(); });
  }
  static void Speak(const std::string& language) {
    // The preference is set before the notice goes out, so that listeners which read it find the
    // new language. The name is pasted between single quotes and must not contain one.
    Run("PlayerPrefsEx.language = '" + language + "'");
    LanguageChanged.Push(language, 1);
  }

  // A label's plate is the smallest drawn sprite with a lower depth that contains the middle of
  // its words. The words must fit the plate in width and the screen in both directions; their
  // height is not compared with the plate.
  static void ExpectWordsOnTheirPlates(const engine::SceneObject& panel) {
    const Part screen{0, 0, static_cast<float>(engine::Screen::width), static_cast<float>(engine::Screen::height)};
    const std::vector<Sprite*> sprites = panel.GetAllBelow<Sprite>(false);
    for (const Label* const label : panel.GetAllBelow<Label>(false)) {
      // A label without a draw call is not on the screen, so its place says nothing.
      if (!label->drawCall() || label->text().empty()) continue;
      const Part words = PlaceOf(*label);
      const float x = (words.left + words.right) / 2, y = (words.low + words.high) / 2;
      // Starting with the whole screen means that words with no sprite behind them only have to
      // stay on the screen. Of two plates with 40000 and 10000 square pixels the second is taken.
      Part plate = screen;  // the smallest one behind its middle
      for (const Sprite* const sprite : sprites) {
        const Part place = PlaceOf(*sprite);
        // The middle is passed as a Part without any extent, so Holds serves as a test for a
        // point.
        const bool isBehind = sprite->drawCall() && sprite->depth() < label->depth() && place.Holds({x, y, x, y});
        if (isBehind && place.area() < plate.area()) plate = place;
      }
      EXPECT_TRUE(words.left > plate.left - 1 && words.right < plate.right + 1 && screen.Holds(words)) << label->text();
      EXPECT_GE(label->finalFontSize(), 20) << label->text() << ": who can read that on a phone?";
    }
  }

  GameUIManager& panels = GameUIManager::GetInstance();
};

TEST_F(Words, LieOnTheirPlatesInAllLanguagesAndOnAllScreens) {
  Enter();
  // The name mixes Latin letters, an emoji and Hebrew, which runs from right to left. The loop
  // gives levels 1 and 2 three lamps and level 3 two.
  Run(R"(
    Player.name = "Noa 😀 נועה"
    for level = 1, 3 do Player.fair.levels["Crowd" .. level] = { points = 29, lamps = level < 3 and 3 or 2 } end
    Player.Receive(0))");
  for (const char* const language : {"cn", "en"}) {
    Speak(language);
    // Wide, upright, nearly square and very wide: 2 languages, 4 sizes and 21 panels make 168
    // measurements.
    for (const auto& [width, height] : {std::pair{1280, 720}, {540, 960}, {1024, 768}, {1600, 720}}) {
      engine::Screen::SetResolution(width, height, false);
      for (const char* const name : {"menu_panel",
                                     "heroes_panel",
                                     "hero_panel",
                                     "formation_panel",
                                     "greeting_panel",
                                     "settings_panel",
                                     "explore_panel",
                                     "chat_panel",
                                     "hero_show_panel",
                                     "hero_summon_race_panel",
                                     "hero_formation_panel",
                                     "peak_arena_panel",
                                     "anniversary_main_panel",
                                     "world_map_panel",
                                     "treasure_bay_panel",
                                     "guild_raid_panel",
                                     "guild_raid_rank_panel",
                                     "tip_raid_difficulty_choose",
                                     "cellar_panel",
                                     "fair_panel",
                                     "endless_raid_panel"}) {
        SCOPED_TRACE(std::string(language) + ", " + std::to_string(width) + ", " + name);
        // Remembers what was visible before, such as the menu, so that only panels opened here are
        // closed again and later rounds find the same screen.
        const bool isOpen = panels.IsPanelVisible(name);
        panels.ShowPanel(name, true);
        FramesUntil([&] { return panels.IsHavePanel(name); });
        Frames(5);
        ExpectWordsOnTheirPlates(panels.GetPanel(name)->object());
        if (!isOpen) panels.ShowPanel(name, false);
        Frames(2);
      }
    }
  }
}

TEST_F(Words, LieOnTheirPlatesWhateverIsChosen) {
  Enter();
  // Only heroes not yet met are added, so all 11 from 1001 to 1011 are there and the choices 1 to
  // 11 below each have a hero.
  Run(R"(
    require("GameLogic/Common/Voices")
    for id = 1001, 1011 do if not Player.Find(id) then Player.Meet(id) end end)");
  // `choose` is a piece of script that runs with `i` and `panel` defined. For the heroes it also
  // fills the remark with the answer of 1000 + i, so i = 3 shows the words of 1003.
  const struct {
    const char* panel;
    int count;
    const char* choose;
  } cases[] = {{"fair_panel", 11, "panel:CallFunctionWithParams('Choose', { ConfFairGame.keys[i] })"},
               {"world_map_panel", 10, "panel:CallFunctionWithParams('Choose', { i })"},
               {"hero_show_panel", 11, R"(
                 panel:CallFunctionWithParams('ShowHero', { i })
                 Util.Part(panel, 'remark', Engine.UI.Label).text = Voices.Answer(1000 + i))"}};
  for (const char* const language : {"cn", "en"}) {
    Speak(language);
    for (const auto& each : cases) {
      panels.ShowPanel(each.panel, true);
      FramesUntil([&] { return panels.IsHavePanel(each.panel); });
      Frames(5);
      // The panel stays open through all choices, so this also covers texts that are replaced in
      // place.
      for (int i = 1; i <= each.count; ++i) {
        SCOPED_TRACE(std::string(language) + ", " + each.panel + ", " + std::to_string(i));
        Run("local i, panels = " + std::to_string(i) +
            ", Game.Common.GameUIManager.GetInstance() local panel = panels:GetPanel('" + each.panel +
            "').object:GetComponent(LuaBehaviour) " + each.choose);
        Frames(2);
        ExpectWordsOnTheirPlates(panels.GetPanel(each.panel)->object());
      }
      panels.ShowPanel(each.panel, false);
      Frames(2);
    }
  }
}

TEST_F(Words, AboutSkillsHaveRoomForEveryHeroInAllLanguages) {
  Enter();
  Run("for id = 1001, 1011 do if not Player.Find(id) then Player.Meet(id) end end");
  for (const char* const language : {"cn", "en"}) {
    Speak(language);
    for (int hero = 1; hero <= 11; ++hero) {
      SCOPED_TRACE(std::string(language) + ", " + std::to_string(hero));
      // The choice is made before the panel opens, and the panel is closed after each hero so that
      // it is shown afresh for the next.
      Run("Player.chosen = " + std::to_string(hero));
      panels.ShowPanel("hero_panel", true);
      FramesUntil([&] { return panels.IsHavePanel("hero_panel"); });
      Frames(5);
      // Asks for a Widget, so the overload for the whole rectangle is used even if the object is a
      // label. The path must exist, as the result is dereferenced.
      const auto placeOf = [&](const char* path) {
        return PlaceOf(*panels.GetPanel("hero_panel")->transform().Find(path)->object().Get<engine::UI::Widget>());
      };
      // Heights grow upwards here: the words of the first skill must end above the icon of the
      // second, and those of the second above the lower edge of the paper.
      EXPECT_GT(placeOf("window/skills/skill1/words").low, placeOf("window/skills/skill2/icon").high - 1);
      EXPECT_GT(placeOf("window/skills/skill2/words").low, placeOf("window/paper").low);
      panels.ShowPanel("hero_panel", false);
      Frames(2);
    }
  }
}

}  // namespace
}  // namespace Game::Common
