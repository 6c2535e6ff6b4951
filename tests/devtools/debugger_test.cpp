/*
 * Uses the debugger window and the game console as a person would, by pressing captions and
 * reading the labels. The fixture runs frames before it looks, because the windows show a change
 * only after that. The tests cover the log with its pages and filters, the speed of the game,
 * typed commands, and commands put together from Lua sheets. Debug shapes are checked twice, once
 * as computed outlines and once as line renderers that appear and vanish.
 */
#include "devtools/debugger.h"

#include <gmock/gmock.h>

#include "devtools/debug_draw_manager.h"
#include "devtools/game_console.h"
#include "devtools/gm_command.h"
#include "engine/graphics/ribbon.h"
#include "engine/ui/label.h"
#include "tests/support/interpreter.h"
#include "tests/support/widgets.h"

namespace Game::Utility {
namespace {

using engine::Vector3;
using testing::HasSubstr;

/// A tester with a finger.
class Debugging : public engine::UI::WidgetTest<support::Interpreter> {
 protected:
  Debugging() {
    // Comes before the first frame, so that whatever the tools store goes to the temporary folder.
    engine::Application::SetDataPath(folder.path());
    Frames(1);
  }

  /// What the window says, from the first control to the last.
  std::string Read() {
    Frames(2);
    std::string text;
    for (const auto* label : Windows().GetAllBelow<engine::UI::Label>(false)) text += label->text() + "\n";
    return text;
  }
  // Presses the first label whose text is exactly the caption, so of two equal captions only the
  // first can be reached. A counter in a caption, as in "Warning [1]", must be right as well.
  void Press(const std::string& caption) {
    Frames(2);
    for (const auto* label : Windows().GetAllBelow<engine::UI::Label>(false)) {
      if (label->text() == caption) return Click(label->object());
    }
    ADD_FAILURE() << "there is no " << caption;
  }
  // Expects an object named Tools below the root; the frame run in the constructor comes before
  // the first use.
  engine::SceneObject& Windows() { return root.transform().Find("Tools")->object(); }

  support::TemporaryFolder folder;
  Debugger& debugger = Debugger::GetInstance();
};

TEST_F(Debugging, CollectsWhatIsLogged) {
  engine::Log::Write(engine::LogKind::Assert, "broken");
  // An assert alone leaves the colour white; a warning turns it yellow and an exception red.
  EXPECT_EQ(debugger.fpsColor(), Gui::kWhite);
  engine::Log::Warning("careful");
  EXPECT_EQ(debugger.fpsColor(), Gui::kYellow);
  engine::Log::Write(engine::LogKind::Exception, "wrong");
  EXPECT_EQ(debugger.fpsColor(), Gui::kRed);
  EXPECT_EQ(debugger.CountOf("Error"), 1);
  // The newest entry stands first.
  EXPECT_EQ(debugger.logs().front().message, "wrong");

  Press("FPS:" + std::to_string(debugger.fps()));
  EXPECT_TRUE(debugger.isExpanded());
  // Warnings are hidden until their button is pressed, while asserts and exceptions show from the
  // start.
  EXPECT_THAT(Read(), AllOf(HasSubstr("wrong"), HasSubstr("broken"), Not(HasSubstr("careful"))));
  Press("Warning [1]");
  EXPECT_THAT(Read(), HasSubstr("careful"));
  Press("");  // the mark of the first place, whose line is read below the list
  engine::Log::Error("newer");
  // The choice belongs to the place and not to the entry: the new line moves into first place, and
  // so its text is now read below the list.
  EXPECT_THAT(Read(), HasSubstr("newer\r\n"));
  Press("STOP ADD");
  engine::Log::Error("unheard");
  // While adding is stopped, lines are still counted but not listed. After the first one, "newer"
  // and "unheard" bring the count to 3.
  EXPECT_THAT(Read(), AllOf(HasSubstr("Error [3]"), Not(HasSubstr("unheard"))));
  Press("Clear");
  EXPECT_TRUE(debugger.logs().empty());
  EXPECT_EQ(debugger.fpsColor(), Gui::kWhite);
}

TEST_F(Debugging, TurnsPages) {
  for (int i = 0; i < 2500; ++i) engine::Log::Error("line " + std::to_string(i));
  debugger.Expand(true);
  Press("Next 1000");
  Press("Next 1000");
  EXPECT_THAT(Read(), AllOf(HasSubstr("2000/250"), HasSubstr("line 499"), Not(HasSubstr("line 501"))));
}

TEST_F(Debugging, ChangesHowTheGameRuns) {
  debugger.Expand(true);
  Press("Environment");
  Press("+");
  EXPECT_EQ(engine::Clock::timeScale, 2);
  Press("-");
  Press("-");
  Press("-");
  // Three presses down from 2 end at 0; the scale does not turn negative.
  EXPECT_EQ(engine::Clock::timeScale, 0);
  // The scale is static and would go on to hold the clock for whatever runs next.
  engine::Clock::timeScale = 1;
}

TEST_F(Debugging, SendsWhatIsTyped) {
  Run(R"(
    heard = ""
    ClientLuaCmd = {CheckCmd = function(key, rest) heard = heard .. key .. rest .. ";" end})");
  for (const char* key : {"win", "lose"}) GMClientCommand::GetInstance().AddCmd(key);
  // Gives one frame of input and then clears it, as the next frame would otherwise read the same
  // text or key again. Key 0 means that none is pressed.
  const auto type = [](const std::string& text, int key) {
    engine::Input::typed = text;
    if (key) engine::Input::pressed = {key};
    Frames(1);
    engine::Input::typed.clear();
    engine::Input::pressed.clear();
  };
  debugger.Expand(true);
  Press("GM");
  Frames(1);
  type("win 1", 0);
  type("", engine::Input::kReturn);
  // The first Enter has sent the text and emptied the box, so this one must send nothing. The
  // handler would otherwise be heard a second time.
  type("", engine::Input::kReturn);
  type("lose", 0);
  Press("执行");
  Run("assert(heard == 'win1;lose;', heard)");
  debugger.Expand(false);

  GameConsole::GetInstance().SetEnable(true);
  Press("GM命令");
  Frames(1);
  // The box has to be clicked first, so that the typed text goes to it.
  Click(Windows().transform().Find("Box/Words")->object());
  type("level 9", 0);
  type("", engine::Input::kReturn);
  EXPECT_EQ(GMCommand::GetInstance().CurCmdId(), 101);
  EXPECT_THAT(Read(), HasSubstr("level\n"));
}

TEST_F(Debugging, WritesCommandsFromSheets) {
  // A button belongs to the label whose label_order equals its label_id, not to the one with that
  // key: 7 leads to "Other", which has key 2. The parameters fill {0} and {1} in their order. The
  // first one offers the rows of ConfThing, whose name differs from source_locat in its first
  // letter.
  Run(R"(
    ConfGMToolLabel = {keys = {1, 2}, [1] = {label = "First", label_order = 0}, [2] = {label = "Other", label_order = 7}}
    ConfGMTool = {keys = {1, 2},
      [1] = {button_id = "Give", label_id = 0, command = "additem {0} {1}", parameter_list = {
        {parameter_name = "Item", original_value = 3, source_locat = "confThing", source_name = "name",
         source_name2 = "price", source_begin = 100, source_end = 200},
        {parameter_name = "Count", original_value = 5}}},
      [2] = {button_id = "Win", label_id = 7, command = "win {0}",
             parameter_list = {{original_value = 1}, {original_value = 2}, {original_value = 3}, {original_value = 4}}}}
    ConfThing = {keys = {50, 150, 250}, [50] = {name = "A", price = 1}, [150] = {name = "Gold", price = 2},
                 [250] = {name = "C", price = 3}})");
  debugger.Expand(true);
  debugger.Select(Debugger::DebugType::GM);
  Press("Give");
  EXPECT_THAT(Read(), HasSubstr("additem 3 5"));
  Press("V");
  // Only keys from 100 to 200 are offered, so 150 stays while 50 is left out. A choice shows the
  // key followed by the two named columns, here "150 Gold 2".
  EXPECT_THAT(Read(), Not(HasSubstr("50 A")));
  EXPECT_EQ(debugger.CountOf("Error"), 0);
  Press("150 Gold 2");
  Press("Give");
  // The chosen row puts its key into the command, and the other parameter keeps its default of 5.
  EXPECT_THAT(Read(), HasSubstr("additem 150 5"));
  Press("Other");
  Press("Win");
  // With four parameters the place in the command is expected to stay unfilled.
  EXPECT_THAT(Read(), HasSubstr("win {0}"));
}

TEST(DebugDraw, OutlinesAreWhereTheShapesAre) {
  // Writes x and z in rounded tenths, so that outlines can be compared as text without tiny float
  // errors.
  const auto outline = [](EDebugDrawType type, DrawParams params) {
    std::string text;
    for (const Vector3 point : OutlineOf(type, params)) {
      text += std::to_string(std::lround(point.x * 10)) + "," + std::to_string(std::lround(point.z * 10)) + " ";
    }
    return text;
  };
  using enum EDebugDrawType;
  EXPECT_EQ(OutlineOf(Circle, {.radius = 0.5f}).size(), 18u);
  // A circle as small as this has no outline at all, so callers must cope with an empty list.
  EXPECT_EQ(OutlineOf(Circle, {.radius = 0.02f}).size(), 0u);
  EXPECT_EQ(OutlineOf(Cube, {.size = {1, 1, 1}}).size(), 16u);
  // The arc runs from -30 to 30 degrees around the forward direction in steps of 10, and starts
  // and ends at the centre. At -30 degrees, x is 0.87 and z is -0.5, written as "9,-5".
  EXPECT_EQ(outline(Sector, {.forward = {1, 0, 0}, .radius = 1, .angle = 60}),
            "0,0 9,-5 9,-3 10,-2 10,0 10,2 9,3 9,5 0,0 ");
  // The position is the middle of the near edge. From (1, 1) the shape reaches 3 forward along x,
  // to 4, and 1 to either side, so z runs from 0 to 2.
  EXPECT_EQ(outline(Rectangle, {.position = {1, 0, 1}, .size = {2, 0, 3}, .forward = {1, 0, 0}}),
            "10,20 40,20 40,0 10,0 10,20 ");
}

TEST_F(Debugging, ShowsShapesForAWhile) {
  DebugDrawManager& shapes = DebugDrawManager::GetInstance();
  const auto seen = [] {
    // A frame has to run first, because the renderers follow the list of shapes only then.
    support::World::Frames(1);
    std::size_t count = 0;
    for (const auto* each : engine::Renderer::all())
      count += dynamic_cast<const engine::LineRenderer*>(each) != nullptr;
    return count;
  };
  shapes.AddDebugDrawLine(DebugDrawManager::kForever, {}, {1, 0, 0});
  shapes.AddDebugDrawCube(1, {}, {1, 1, 1});
  // Shapes are kept while drawing is off. Both switches must be on before they are seen, and then
  // the earlier ones appear.
  EXPECT_EQ(seen(), 0u);
  shapes.SetActionBoundsEnable(true);
  EXPECT_EQ(seen(), 0u);
  shapes.SetEnable(true);
  EXPECT_EQ(seen(), 2u);
  Frames(21);
  // The cube's second is over, while the line was added to last.
  EXPECT_EQ(seen(), 1u);
  // Taken out by the handle that adding returned, before a frame has shown it.
  shapes.RemoveDebugDraw(shapes.AddDebugDraw({EDebugDrawType::Cube, DebugDrawManager::kForever, Gui::kRed, {}}));
  EXPECT_EQ(seen(), 1u);
  shapes.Clear();
  EXPECT_EQ(seen(), 0u);
}

}  // namespace
}  // namespace Game::Utility
