/*
 * Runs configuration tables written in Lua through the C++ side that reads them: typed rows,
 * handles on modules and the check of whole sheets. A module's text is put under its path in the
 * fixture's map, a request to the data manager loads it, and the row or handle that comes back
 * reads the Lua table when asked. Tests therefore set the text first, then load, then change or
 * release the table to see what was kept. Those for the checker also put files into a temporary
 * folder.
 */
#include <fstream>

#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/sheet_check.h"
#include "script/config/sheet_types.h"
#include "script/host/time_limit.h"
#include "tests/support/interpreter.h"

namespace {

using namespace Game::Config;
using script::DataHandle;
using script::LuaDataInfo;
using script::LuaDataManager;
using script::RowType;

class Config : public support::Interpreter {
 protected:
  static LuaDataManager& data() { return LuaDataManager::GetInstance(); }
  void Module(const std::string& name, const std::string& table) {
    // Each run of the text adds one to the global loads, which starts as nil, hence the "or 0".
    // The name becomes a Lua global, so it must be a valid identifier.
    modules->texts["GameConfig/Data/" + name] = "loads = (loads or 0) + 1  " + name + " = " + table;
  }
  int Loads() {
    state().GetGlobal("loads");
    const int loads = state().ToInteger(-1);
    state().Pop(1);
    return loads;
  }
};

TEST_F(Config, ReadsRowsOnceAndSharesThem) {
  Module("ConfCacheInfo", R"({keys = {1, 2},
      [1] = {id = 1, life_time = 30.9, quality_infos = {{min_count = 1, max_count = 5}, 7, {max_count = 9}}},
      [2] = {id = 2}})");
  const auto row = data().GetEntitySheetById<ConfCacheInfo>(1);
  ASSERT_TRUE(row);
  EXPECT_EQ(row, data().GetEntitySheetById<ConfCacheInfo>(1));
  EXPECT_EQ(row->id(), 1);
  // An int column drops the fraction: 30.9 is read as 30.
  EXPECT_EQ(row->life_time(), 30);
  const auto& infos = row->quality_infos();
  ASSERT_EQ(infos.size(), 3u);
  EXPECT_EQ(infos[0]->max_count(), 5);
  // The 7 is no table, so its element is null, yet it keeps its place: the third entry is still
  // infos[2].
  EXPECT_FALSE(infos[1]);
  EXPECT_TRUE(log.Has("7"));
  EXPECT_EQ(infos[2]->min_count(), 0);
  EXPECT_EQ(&infos, &row->quality_infos());

  // A column that was read is kept, absent ones too.
  const auto empty = data().GetEntitySheetById<ConfCacheInfo>(2);
  // Reading the absent column before the script sets it to 99 is what fixes it at 0.
  EXPECT_EQ(empty->life_time(), 0);
  Run("ConfCacheInfo[1].life_time = 99  ConfCacheInfo[2].life_time = 99");
  EXPECT_EQ(row->life_time(), 30);
  EXPECT_EQ(empty->life_time(), 0);
  // The row leaves the cache, but the pointer held here keeps its values; the next request makes a
  // new row, which reads the 99.
  data().Dispose(row);
  EXPECT_EQ(row->life_time(), 30);
  EXPECT_EQ(data().GetEntitySheetById<ConfCacheInfo>(1)->life_time(), 99);
  EXPECT_EQ(state().GetTop(), 0);
}

TEST_F(Config, ARecordIsAWholeModule) {
  modules->texts["GameConfig/XMLData/DBConfHardWareConfig"] =
      "DBConfHardWareConfig = {name = 'devices', CPUHardWare = {{cpu_name = 'fast', level = 3}}}";
  // The module is found through the class, with DB put before its name; the word "any" appears
  // nowhere in the script.
  const auto record = data().GetEntityXmlByName<ConfHardWareConfig>("any");
  EXPECT_EQ(record->name(), "devices");
  EXPECT_EQ(record->CPUHardWare().at(0)->level(), 3);
  EXPECT_EQ(record, data().GetEntityXmlByName<ConfHardWareConfig>("any"));
}

TEST_F(Config, TextIdsAndMissingRows) {
  Module("ConfAtlasGroup", "{keys = {'icons'}, icons = {id = 'icons', atlas_width = 512}}");
  Module("ConfCommonParam", "{}");
  EXPECT_EQ(data().GetEntitySheetById<ConfAtlasGroup>("icons")->id(), "icons");
  EXPECT_EQ(data().GetEntitySheetById<ConfAtlasGroup>("icons")->atlas_width(), 512);

  // The quiet request has to come first, since the log would already hold the message after the
  // other one.
  EXPECT_FALSE(data().GetEntitySheetById<ConfCommonParam>(5, false));
  EXPECT_FALSE(log.Has("not found"));
  EXPECT_FALSE(data().GetEntitySheetById<ConfCommonParam>(5));
  EXPECT_TRUE(log.Has("Data not found.id = 5,type = Game.Config.ConfCommonParam"));
  EXPECT_FALSE(data().GetEntitySheetById<ConfAtlasGroup>("x"));
  EXPECT_TRUE(log.Has("Data not found.id = x, type = Game.Config.ConfAtlasGroup "));
  EXPECT_THROW(data().GetEntitySheetById<ConfCacheInfo>(1), script::ScriptError);  // no such module
}

TEST_F(Config, RowsOutliveTheirSheetTheirModuleAndTheirInterpreter) {
  Module("ConfCommonParam", "{[1] = {param1 = 'one', param2 = 'two'}}");
  const auto row = data().GetEntitySheetById<ConfCommonParam>(1);
  EXPECT_EQ(row->param1(), "one");

  // An automatic release of the module leaves cached rows alone.
  data().LoadLuaData("GameConfig/Data/ConfCommonParam");
  // Thirteen seconds go past the age at which modules are released. param2 is first read after
  // that, so the row must still reach its table.
  for (int i = 0; i < 13; ++i) {
    Frames(1, 1);
    data().UpdateFrame(1);
  }
  EXPECT_EQ(row->param2(), "two");

  data().DisposeEntitySheet<ConfCommonParam>();
  EXPECT_EQ(row->param1(), "one");
  EXPECT_EQ(row->param3(), "");
  const auto anew = data().GetEntitySheetById<ConfCommonParam>(1);
  EXPECT_NE(row, anew);

  // Init replaces the interpreter. anew has not read param1 yet, so it has no table left to take
  // it from, and a new table of the same name must not revive it.
  script::LuaInstance::Instance().Init("/nowhere/");
  EXPECT_EQ(anew->param1(), "");
  Run("other = {}  ConfCommonParam = {[1] = {param1 = 'new'}}");
  EXPECT_EQ(anew->param1(), "");
  // The global set by Run is used as it is; had the module's text been run again, this would be
  // "one".
  EXPECT_EQ(data().GetEntitySheetById<ConfCommonParam>(1)->param1(), "new");
}

TEST_F(Config, ASheetMayBeDroppedByTheScriptThatMakesItsRows) {
  state().PushCSFunction([](lua_State*) {
    data().DisposeEntitySheet<ConfCommonParam>();
    EXPECT_FALSE(data().GetEntitySheetById<ConfCacheInfo>(1, false));  // takes the place that has become free
    return 0;
  });
  state().SetGlobal("drop");
  Module("ConfCacheInfo", "{}");
  // The table is empty, so looking up row 1 runs the __index function, which drops the sheet in
  // the middle of that very lookup.
  Module("ConfCommonParam", "setmetatable({}, {__index = function() drop() return {param1 = 'made'} end})");
  EXPECT_EQ(data().GetEntitySheetById<ConfCommonParam>(1)->param1(), "made");
  // The row made for ConfCommonParam must not have ended up in the sheet that took its place.
  EXPECT_FALSE(data().GetEntitySheetById<ConfCacheInfo>(1, false));
}

TEST_F(Config, ModulesAreReleasedTwentyAtATime) {
  for (int i = 0; i < 25; ++i) {
    const std::string name = "Module" + std::to_string(i);
    Module(name, "{}");
    data().LoadLuaData("GameConfig/Data/" + name);
  }
  // The false keeps Module0 out of the automatic release, which leaves 24 of the 25 modules for
  // it.
  const DataHandle kept = data().LoadLuaData("GameConfig/Data/Module0", false);
  const DataHandle last = data().LoadLuaData("GameConfig/Data/Module24");
  const auto pass = [&](float seconds) {
    Frames(1, seconds);
    data().UpdateFrame(seconds);
  };
  // After 9 seconds nothing is due; at 12 the first 20 of the 24 go, and at 15 Module24, one of
  // the 4 left, goes too.
  pass(9);
  EXPECT_TRUE(last->IsValid());
  pass(3);
  EXPECT_EQ(log.Count("disposeNum:20"), 1);
  EXPECT_TRUE(last->IsValid());  // the newest
  pass(3);
  EXPECT_FALSE(last->IsValid());
  EXPECT_TRUE(kept->IsValid());

  EXPECT_EQ(Loads(), 25);
  EXPECT_TRUE(data().LoadLuaData("GameConfig/Data/Module24")->IsValid());
  EXPECT_EQ(Loads(), 25);  // the module's global was still there
}

TEST_F(Config, HandlesReadByKeyAndIndex) {
  Module("Table", R"({keys = {3, 'a', 1.5, 'b'}, name = 'n', number = 3, flag = true, inner = {10, 20, x = 1},
      derived = setmetatable({}, {__index = {level = 8}})})");
  const DataHandle table = data().LoadLuaData("GameConfig/Data/Table");
  // Numbers and texts are told apart, each in their order, and 1.5 is cut to 1.
  EXPECT_EQ(table->GetIntKeys(), (std::vector<int>{3, 1}));
  EXPECT_EQ(table->GetStringKeys(), (std::vector<std::string>{"a", "b"}));
  EXPECT_EQ(table->GetValue<int>("number"), 3);
  EXPECT_EQ(table->GetValue<float>("number"), 3);
  // Only the metatable of derived has a level, so Table itself gives 0. An absent value is no
  // error, while one of the wrong type throws, as below.
  EXPECT_EQ(table->GetValue<int>("level"), 0);
  EXPECT_TRUE(table->GetValue<bool>("flag"));

  const DataHandle inner = table->GetValue<LuaDataInfo>("inner");
  EXPECT_EQ(inner, table->GetValue<LuaDataInfo>("inner"));
  EXPECT_EQ(inner->GetCount(), 2);
  EXPECT_EQ(inner->GetValue<int>(2), 20);
  EXPECT_EQ(inner->GetValue<int>("x"), 1);
  Run("setmetatable(Table.inner, {__index = {y = 2}})");
  EXPECT_EQ(inner->GetValue<int>("y"), 2);
  EXPECT_EQ(table->GetValue<LuaDataInfo>("derived")->GetValue<int>("level"), 8);
  // A number asked for as a table gives a null handle and a log line with the value, not an
  // exception.
  EXPECT_FALSE(table->GetValue<LuaDataInfo>("number"));
  EXPECT_EQ(log.lines.back().text, "3");

  EXPECT_THROW(table->GetValue<int>("name"), core::BadValue);
  EXPECT_TRUE(log.Has("==============Not match key = name , targetType = int     string"));
  EXPECT_THROW(table->GetValue<std::string>("number"), core::BadValue);

  // Unloading the module also invalidates handles on its inner tables: inner[1] was 10 and now
  // reads as 0.
  data().UnloadLuaData("GameConfig/Data/Table");
  EXPECT_FALSE(inner->IsValid());
  EXPECT_EQ(inner->GetValue<int>(1), 0);
  EXPECT_EQ(state().GetTop(), 0);
}

TEST_F(Config, OfASheetThatCannotBeReadNothingMoreIsSaid) {
  const support::TemporaryFolder folder;
  std::filesystem::create_directories(folder / "GameConfig/Data");
  const auto check = [&](const std::string& sheet, const std::string& table) {
    // The content comes from the module text; the file in the folder stays empty and just makes
    // the sheet known to the checker. Both remain for the next call.
    Module(sheet, table);
    std::ofstream(folder / ("GameConfig/Data/" + sheet + ".lua"));
    return script::CheckSheets(folder.path(), [](const auto&) { return std::vector<std::string>(); });
  };
  const std::string data = folder / "GameConfig/Data/";
  EXPECT_EQ(check("ConfHalo", "{keys = {1}, {id = 1, buff_id = {7}}}"),
            data + "ConfHalo.lua:1: [1]: expected buff_id to be the id of a ConfBuff, found 7\n");
  // ConfHalo is still in the folder with its buff 7, but as ConfBuff cannot be read, that
  // reference is not reported again.
  EXPECT_EQ(check("ConfBuff", "nil"), data + "ConfBuff.lua: it makes no table ConfBuff\n");

  // One second keeps the endless loop below short. The usual limit is put back before the result
  // is looked at.
  const unsigned usual = std::exchange(script::TimeLimit::seconds, 1);
  const std::string said = check("ConfBuff", "{} while true do end");
  script::TimeLimit::seconds = usual;
  EXPECT_TRUE(said.starts_with(data + "ConfBuff.lua: interrupted\n")) << said;
}

TEST_F(Config, OtherTablesBesideASheetMayHaveTheSameIds) {
  const support::TemporaryFolder folder;
  std::filesystem::create_directories(folder / "GameConfig/Data");
  const auto check = [&](const std::string& column) {
    const std::string sheet = "ConfBuff = {\n  keys = {1},\n\n  [1] = {" + column + " = seconds[1]},\n}\n";
    const std::string text = "local seconds = {\n  [1] = 8,\n}\n" + sheet;
    std::ofstream(folder / "GameConfig/Data/ConfBuff.lua") << (modules->texts["GameConfig/Data/ConfBuff"] = text);
    return script::CheckSheets(folder.path(), [](const auto&) { return std::vector<std::string>(); });
  };
  EXPECT_EQ(check("keep_time"), "");
  EXPECT_THAT(check("kep_time"), testing::HasSubstr("ConfBuff.lua:7: [1]: expected a column of ConfBuff"));
}

TEST_F(Config, WhatACopiedRowStillLacksEndsTheBuild) {
  const support::TemporaryFolder folder;
  std::filesystem::create_directories(folder / "GameConfig/Data");
  const auto check = [&](const std::string& sheet, const std::string& rows) {
    std::ofstream(folder / ("GameConfig/Data/" + sheet + ".lua"))
        << (modules->texts["GameConfig/Data/" + sheet] = sheet + " = {\n  keys = {1, 2},\n" + rows + "}\n");
    return script::CheckSheets(folder.path(), [](const auto&) { return std::vector<std::string>(); });
  };
  EXPECT_THAT(check("ConfModel", "  [1] = {id = 1},\n  [2] = {ui_scale = 2},\n"),
              testing::HasSubstr("ConfModel.lua:4: [2]: it has no id"));
  EXPECT_EQ(check("ConfModel", "  [1] = {id = 1},\n  [2] = {id = 2, model_path = 'figure/pip', stand = 'stand'},\n"),
            "");
  // Row 2 of ConfModel passed on its own; a hero that uses it makes its animations necessary. The
  // complaint therefore names ConfModel, though ConfHero is the sheet just added.
  EXPECT_THAT(check("ConfHero", "  [1] = {id = 1},\n  [2] = {id = 2, model_id = 2},\n"),
              testing::HasSubstr("ConfModel.lua:4: [2]: there is no figure/pip/animationclip/pip@..."));
  EXPECT_THAT(check("ConfBuffPerform", "  [1] = {id = 1},\n  [2] = {id = 2,\n    effect = {'shiled'}},\n"),
              testing::HasSubstr("ConfBuffPerform.lua:5: [2]: expected effect to be the id of a ConfEffect"));
  EXPECT_THAT(check("ConfSite", "  [1] = {id = 1, next_id = 2},\n  [2] = {id = 2,\n    next_id = 3},\n"),
              testing::HasSubstr("ConfSite.lua:5: [2]: expected next_id to be the id of a ConfSite, found 3"));
}

TEST_F(Config, ALanguageMayBeginWithoutWordsButNotWithoutATable) {
  const support::TemporaryFolder folder;
  for (const char* name : {"GameConfig/Data", "Texts"}) std::filesystem::create_directories(folder / name);
  std::ofstream(folder / "Texts/fr.lua") << (modules->texts["Texts/fr"] = "return {}");
  std::ofstream(folder / "Texts/.fr.lua.swp") << "an editor's";
  // Names that begin with a dot must be passed over. These links point at no existing file, so
  // opening one would fail.
  for (const char* name : {"GameConfig/Data/.#ConfBuff.lua", "Texts/.#fr.lua"}) {  // another one's
    std::filesystem::create_symlink("anna@home.1234", folder / name);
  }
  const auto check = [&] {
    return script::CheckSheets(folder.path(), [](const auto&) { return std::vector<std::string>(); });
  };
  EXPECT_EQ(check(), "");
  modules->texts["Texts/fr"] = "words = {}";
  EXPECT_EQ(check(), folder / "Texts/fr.lua" + ": it must return a table with a translation for each English text\n");
  // Level 0 keeps Lua from putting a position before the message.
  modules->texts["Texts/fr"] = "error('no', 0)";
  EXPECT_TRUE(check().starts_with(folder / "Texts/fr.lua" + ": no\n")) << check();
}

struct Sample {
  std::string text;     // as scripts write it
  core::Value value;    // as the column reads it
  core::Value missing;  // what it reads when there is nothing
};

// Declared ahead because the two overloads call each other: a column with a nested type needs a
// sample of that type, which needs its columns.
Sample SampleOf(const RowType& type, int seed);

Sample SampleOf(const RowType::Entry& column, int seed) {
  const std::string number = std::to_string(seed);
  const auto is = [&](const std::type_info& type) { return *column.type == type; };
  if (is(typeid(int))) return {number, seed, 0};
  if (is(typeid(float))) return {number + ".5", seed + 0.5f, 0.0f};
  if (is(typeid(bool))) return {"true", true, false};
  if (is(typeid(std::string))) return {"'t" + number + "'", "t" + number, {}};
  if (is(typeid(std::vector<int>))) return {"{" + number + ", 2}", core::List{seed, 2}, core::List()};
  if (is(typeid(std::vector<float>))) return {"{" + number + ", 0.5}", core::List{float(seed), 0.5f}, core::List()};
  if (is(typeid(std::vector<std::string>))) return {"{'', 't'}", core::List{"", "t"}, core::List()};
  if (is(typeid(engine::Vector3))) {
    return {"{x = 1, y = 2, z = 3.5}", core::ToValue(engine::Vector3{1, 2, 3.5f}), core::ToValue(engine::Vector3())};
  }
  // What matches no type above must have an element, which is dereferenced without a test, so a
  // new plain column type needs its own case above. A row class that contained itself would make
  // this recursion endless.
  const Sample element = SampleOf(*column.element, seed);
  if (!column.isList) return {element.text, element.value, {}};
  return {"{" + element.text + ", " + element.text + "}", core::List{element.value, element.value}, core::List()};
}

Sample SampleOf(const RowType& type, int seed) {
  std::string text;
  core::Map values, missing;
  for (const RowType::Entry& column : type.Columns()) {
    // Counting up gives neighbouring columns different numbers, so that reading the wrong field
    // shows: columns of int, int and float from seed 1 get 2, 3 and 4.5. Bools are all true and
    // cannot be told apart this way.
    Sample sample = SampleOf(column, ++seed);
    if (!values.Insert(column.name, sample.value)) continue;  // a sheet's own id hides the one of its base
    text += std::string(column.name) + " = " + sample.text + ", ";
    missing.Insert(column.name, sample.missing);
  }
  return {"{" + text + "}", values, missing};
}

TEST_F(Config, EveryColumnOfEveryClassReadsItsField) {
  for (const RowType* type : RowTypes()) {
    SCOPED_TRACE(type->name);
    EXPECT_EQ(FindRowType(type->name), type);
    const Sample sample = SampleOf(*type, 1);
    Run("row = " + sample.text + "  empty = {}");
    const auto describe = [&](const char* global) {
      state().GetGlobal(global);
      // InitData gets the table from the top of the stack, and Pop comes before Describe, so the
      // row must hold on to the table by itself and not by its place on the stack.
      const std::shared_ptr<script::LuaRow> row = type->make();
      row->InitData(LuaDataInfo(state()));
      state().Pop(1);
      return type->Describe(*row);
    };
    const core::Value filled = describe("row"), empty = describe("empty");
    EXPECT_EQ(filled, sample.value) << filled.ToString() << " but expected " << sample.value.ToString();
    EXPECT_EQ(empty, sample.missing) << empty.ToString();
  }
  EXPECT_FALSE(FindRowType("ConfNone"));
}

}  // namespace
