/*
 * Writes small Lua sheets with one wrong level each, runs the sheet check over them and looks for
 * the complaint that a builder should read. Check puts the sheet into a temporary folder, lets the
 * script modules read from there and returns what the check said, which is empty for a good sheet.
 * Expect goes through Check and wants both the place and the complaint in the answer. The Lua
 * state is shared by the process, so Check starts it anew before it returns.
 */
#include <filesystem>
#include <fstream>

#include "assets/class.h"
#include "script/config/sheet_check.h"
#include "tests/support/interpreter.h"

/// What people get wrong in the levels of the fair ends the build, which names file and line.
namespace {

class Levels : public support::Interpreter {
 protected:
  Levels() { assets::Classes::Named("Camera"); }  // the first question lets all folders say what they check

  /// What the build says of a sheet with one row, in its second line.
  std::string Check(const std::string& sheet, const std::string& row) {
    const std::string path = "GameConfig/Data/" + sheet;
    const std::string text = sheet + " = { keys = {1},\n  [1] = {" + row + "} }";
    std::filesystem::create_directories(folder / "GameConfig/Data");
    // The stream is a temporary, so the file is written out and closed at the end of this
    // statement, before the check reads it.
    std::ofstream(folder / (path + ".lua")) << text;
    script::ModuleSource::Use(std::make_unique<script::FolderModules>(folder.path()));
    std::string said = script::CheckSheets(folder.path(), [](const auto&) { return std::vector<std::string>(); });
    std::filesystem::remove(folder / (path + ".lua"));
    // Ends the Lua state that has read this sheet, so that nothing loaded from it can answer for
    // the next one.
    script::LuaInstance::Instance().Dispose();
    script::LuaInstance::Instance().Init("/nowhere/");
    return said;
  }
  void Expect(const std::string& sheet, const std::string& row, const std::string& complaint) {
    const std::string said = Check(sheet, row), place = sheet + ".lua:2: [1]: ";
    EXPECT_NE(said.find(place), said.npos) << said;
    EXPECT_NE(said.find(complaint), said.npos) << said;
  }

  support::TemporaryFolder folder;
};

TEST_F(Levels, OfPinballNameWhoStandsThere) {
  const std::string good = R"(id = 1, monsters = "mt", balls = 3, rows = {". m .", "t . ."})";
  EXPECT_EQ(Check("ConfPinballLayout", good), "");
  const std::string head = R"(id = 1, monsters = "mt", balls = )";
  // Both rows have three cells, so the letter x is the one thing wrong here.
  Expect("ConfPinballLayout", head + R"(3, rows = {". m .", "x . ."})",
         "row 2 has somebody that monsters does not list: x");
  Expect("ConfPinballLayout", head + R"(3, rows = {". m .", ". ."})", "row 2 is not as long as the first");
  Expect("ConfPinballLayout", head + R"(3, rows = {". .", ". ."})", "nobody stands there");
  Expect("ConfPinballLayout", head + R"(0, rows = {"m"})", "balls: there are from 1 to 99");
}

TEST_F(Levels, OfChestnutsHaveOnePrizeInEachBasket) {
  EXPECT_EQ(Check("ConfPachinkoLevel", "id = 1, nuts = 9, golden = {4}, purple = {2, 3, 6}, blue = {1, 5, 7}"), "");
  Expect("ConfPachinkoLevel", "id = 1, nuts = 9, golden = {4}, purple = {4, 3, 6}, blue = {1, 5, 8}",
         "basket 4 has a prize already");
  // The row from above with basket 4 taken out of purple, which leaves the 8 as its single
  // mistake.
  Expect("ConfPachinkoLevel", "id = 1, nuts = 9, golden = {4}, purple = {2, 3, 6}, blue = {1, 5, 8}",
         "there is no basket 8");
}

TEST_F(Levels, OfBridgesNameBeamsThatCanBeBuilt) {
  EXPECT_EQ(Check("ConfBridgeLevel", R"(id = 1, coins = 9, bridge = {"plank -3 0 -1 0"})"), "");
  // A beam is a kind and two cells, hence four numbers: the first row has three of them and the
  // second has five.
  for (const auto& [beam, complaint] : {std::pair{"plank -3 0 -1", "is no kind with two cells"},
                                        {"plank -3 0 -1 0 7", "is no kind with two cells"},
                                        {"straw -3 0 -1 0", "is of no kind"},
                                        {"rope 2 1 2 1", "ends where it begins"},
                                        {"rope 2 1 99999 1", "leads too far away"}}) {
    Expect("ConfBridgeLevel", "id = 1, coins = 9, bridge = {\"" + std::string(beam) + "\"}", complaint);
  }
  Expect("ConfBridgeLevel", "id = 1, coins = 0, bridge = {}", "nobody can build without any");
}

TEST_F(Levels, OfTheParadeHaveSomethingToRunTo) {
  Expect("ConfRoom", "id = 1, checkpoint_list = {{door = 1}}", "a run has at least two");
}

}  // namespace
