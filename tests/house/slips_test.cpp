/*
 * Copies the sample game to a temporary folder, damages several texts in the copy and compares the
 * message of the failed build with the lines expected for them. The tests are tables of slips;
 * ExpectSaid makes the edits in the order given, works out where each must be reported, builds
 * once and searches the thrown text. Since the slips of a test share one build, they also show
 * that the build goes on after a fault and collects the rest. Slips in the same file see each
 * other's edits, so their order in a table matters.
 */
#include <fstream>

#include "engine/files/file.h"
#include "resources/package_builder.h"
#include "tests/support/world.h"

/// What people mistype in the sample game's texts ends the build, which says where it is and what may be meant.
namespace {

struct Slip {
  // The file is relative to the game folder. The first occurrence of right is the one replaced, so
  // it must be long enough to hit the intended row. An empty wrong deletes the text, as with
  // "login_panel" in ConfUIPanel.lua.
  std::string file, right, wrong;
  std::string said;  // behind file and line, when it begins with a colon
};

/// What the build says when all of them are made.
void ExpectSaid(const std::vector<Slip>& slips) {
  const support::TemporaryFolder folder;
  // The edits go to a copy, which leaves GAME_FOLDER as it is for the other tests.
  std::filesystem::copy(GAME_FOLDER, folder / "game", std::filesystem::copy_options::recursive);
  std::vector<std::string> wanted;
  for (const Slip& slip : slips) {
    const std::string path = folder / "game/" + slip.file;
    // Reading the file again for each slip keeps the earlier edits of the same file.
    std::string text = engine::ReadFile(path).value();
    const std::size_t at = text.find(slip.right);
    // A slip that no longer fits the sample game ends ExpectSaid before the build. ASSERT_NE
    // returns from the function it stands in, which is why this one must return void.
    ASSERT_NE(at, text.npos) << slip.file << " has no " << slip.right;
    const auto line = 1 + std::count(text.begin(), text.begin() + static_cast<std::ptrdiff_t>(at), '\n');
    // The line break at the end ties the match to the end of the message, so an unexpected "did
    // you mean" behind it fails. Without a leading colon, whatever the build writes before these
    // words is left unchecked.
    wanted.push_back((slip.said[0] == ':' ? path + ":" + std::to_string(line) : "") + slip.said + "\n");
    // The stream is a temporary and closes with this statement, so the text is on disk before the
    // next slip or the build reads it.
    std::ofstream(path) << text.replace(at, slip.right.size(), slip.wrong);
  }
  // It stays empty when the build succeeds, and then no expected line is found.
  std::string said;
  try {
    Game::Common::BuildPackage(folder / "game", folder / "package");
  } catch (const std::runtime_error& failure) {
    said = failure.what();
  }
  for (const std::string& line : wanted) EXPECT_TRUE(said.find(line) != said.npos) << line;
  // This also needs each message to take one line: the 15 slips in the sheets must give exactly 15
  // line breaks.
  EXPECT_EQ(std::ranges::count(said, '\n'), std::ssize(slips)) << said;  // and nothing that merely follows from them
}

// Some slips show up far from where they are made. A part renamed to "skil" in ulm.lua is a valid
// name there; the fault is found in row 100302, which still asks for "skill", and the misspelt
// word becomes the suggestion. Such entries leave out the colon, as the line of the edit is not
// the line reported.
TEST(Slips, InSheetsAreNamed) {
  const std::string sheets = "script/GameConfig/Data/";
  ExpectSaid({
      {sheets + "ConfAction.lua", "damage_act1 = 1,", "damage_akt1 = 1,",
       ": [1]: expected a column of ConfAction, found \"damage_akt1\"; did you mean \"damage_act1\"?"},
      {sheets + "ConfHero.lua", "race = 1", "race = \"elf\"",
       ": [1001]: expected race to be a whole number up to 2147483647, found \"elf\""},
      {sheets + "ConfHero.lua", "max_stage = 6", "max_stage = 3000000000",
       ": [1001]: expected max_stage to be a whole number up to 2147483647, found 3000000000"},
      {sheets + "ConfModel.lua", "model_path = \"figure/wolf\"", "model_pth = \"figure/wolf\"",
       ": [104]: expected a column of ConfModel, found \"model_pth\"; did you mean \"model_path\"?"},
      {sheets + "ConfSkillAnimation.lua", "skill_action = \"attack\"", "skill_action = \"atack\"",
       ": [100101]: expected skill_action to be an animation of figure/brannor, found \"atack\"; did you mean "
       "\"attack\"?"},
      {sheets + "ConfSkillAnimation.lua", "effect = {\"guard\"}", "effect = {\"gard\"}",
       ": [100102]: expected effect to be the id of a ConfEffect, found \"gard\"; did you mean \"guard\"?"},
      {sheets + "ConfUIPanel.lua", "\"login_panel\", ", "", "login_panel: it is missing in keys"},
      {sheets + "ConfBuff.lua", "keys = {1,", "keys = {1, 1,", ": keys: [1] stands there twice"},
      {sheets + "ConfAction.lua", "  [3] = {", "  [8] = {},\n  [3] = {", ": [8]: another row has the same id"},
      {sheets + "ConfScene.lua", "resource_name = \"fruit\"", "resource_name = \"fruits\"",
       "[37]: there is no asset scenes/levelexport/fruits"},
      {sheets + "ConfSoundInfo.lua", "path = \"music\"", "path = \"musik\"",
       ": login: there is no asset audio/musik/login"},
      {"assets/Effect/bite_lod1.lua", "(use \"Effect/skills\").bite(\"bite\", 1)", "{}",
       "bite: there is no asset effect/bite_lod1"},
      {sheets + "ConfAction.lua", "buffid = \"1\"", "buffid = \"99\"",
       ": [2]: expected buffid to be the id of a ConfBuff, found 99"},
      {sheets + "ConfFairGame.lua", "picture = \"rope\"", "picture = \"rop\"",
       ": Rope: expected picture to be a picture in UI/Atlas/fair.atlas/, found \"rop\"; did you mean \"rope\"?"},
      {"assets/figure/ulm.lua", "  skill = {", "  skil = {",
       "[100302]: expected skill_action to be an animation of figure/ulm, found \"skill\"; did you mean \"skil\"?"},
  });
}

// A name in braces is looked up in the row it points to, so {kep_time} in row 5 of ConfBuffPerform
// is sought in ConfBuff.5. A translation has to keep the braces of the English text, and two
// English texts may not share a translation: "Rewards" here takes one that is already in use.
TEST(Slips, InWordsAreNamed) {
  const std::string sheets = "script/GameConfig/Data/";
  ExpectSaid({
      {sheets + "ConfSkill.lua", "{ConfAction.3.damage_act1%}", "{ConfAction.3.damage_akt1%}",
       ": [100201]: expected something that ConfAction.3 has, found \"damage_akt1\"; did you mean \"damage_act1\"?"},
      {sheets + "ConfBuffPerform.lua", "Burns for {keep_time}", "Burns for {kep_time}",
       ": [5]: expected something that ConfBuff.5 has, found \"kep_time\"; did you mean \"keep_time\"?"},
      {"script/Texts/cn.lua", "伤害，再跳到", "伤害{ConfBuf.3}，再跳到",
       ": expected what the English text has in braces, found \"ConfBuf.3\""},
      {"script/Texts/cn.lua", "[\"Heroes\"] = \"英雄\"", "[\"Heroes\"] = 5", ": expected a text, found 5"},
      {"script/Texts/cn.lua", "[\"Name\"] = \"名字\"", "\"名字\"",
       ": expected an English text for each translation, found \"名字\""},
      {"script/Texts/cn.lua", "[\"Rewards\"] = \"奖励\"", "[\"Rewards\"] = \"阵容\"",
       "expected a text that no other has, found \"阵容\""},
  });
}

// The expected lines name the part, component and field as well as the file, because one asset
// holds many of them. Removing the LuaUIPanel line breaks a button that is itself untouched: its
// onClick needs a UIPanelBase on its own object or above it.
TEST(Slips, InAssetsAreNamed) {
  ExpectSaid({
      {"assets/UI/Panel/menu_panel.lua", "spriteName = \"badge\"", "spriteName = \"batge\"",
       ": Sprite: spriteName: expected a picture of its atlas, found \"batge\"; did you mean \"badge\"?"},
      {"assets/UI/Panel/hero_panel.lua", "page.ink,", "page.inkk,", ": UI/page has no inkk"},
      {"assets/UI/Panel/formation_panel.lua", "  LuaUIPanel {},\n", "",
       "Button: onClick: \"OnCloseClick\" needs a UIPanelBase here or above (for UI/Panel/formation_panel.lua)"},
      {"assets/UI/Panel/greeting_panel.lua", ", layer = \"Avatar\"", "",
       ": Instance: of: a panel does not draw this; greeting_panel.lua shows how a figure gets into a panel"},
      {"assets/UI/Panel/greeting_panel.lua", "words:Label", "words:Lable",
       "LuaBehaviour: regObj: expected a component of words, found \"Lable\"; did you mean \"Label\"?"},
      {"assets/UI/Panel/guild_hall_panel.lua", "AvatarScene/guild_hall", "AvatarScene/guild_hal",
       ": CommonSceneAvator: avatarScenePrefabPath: expected the path of an asset, found "
       "\"Prefab/AvatarScene/guild_hal\"; did you mean \"prefab/avatarscene/guild_hall\"?"},
      {"assets/scene/present_hops.lua", "position.y", "positon.y",
       "AnimationClip: curves: expected a value that clips can move, found \"positon.y\"; did you mean "
       "\"position.y\"?"},
      {"assets/scene/flicker.lua", "Light.intensity", "Light.intensty",
       "AnimationClip: curves: expected a number of a component, found \"Light.intensty\""},
      {"assets/figure/brannor.lua", "door = {", "dor = {", "figure/brannor.lua: attack: there is no part dor"},
      {"assets/figure/rusty_squire.lua", "\"ball\"", "\"bal\"", "there is no shape bal"},
      {"assets/figure/sirelle.lua", "{0.42, 0.84, 0.34}, ", "",
       "figure/sirelle.lua: chest: expected a shape, its size, its place and its colour"},
      {"assets/UI/Panel/fruit_panel.lua", "\"FruitPanel\"", "\"FruitPanl\"",
       "scriptShortPath: there is no script GameLogic/Panel/FruitPanl (for UI/Panel/fruit_panel.lua)"},
      {"script/GameLogic/Panel/SettingsPanel.lua", "\nreturn SettingsPanel", "",
       "LuaBehaviour: scriptShortPath: GameLogic/Panel/SettingsPanel must end with `return` and its class"},
  });
}

}  // namespace
