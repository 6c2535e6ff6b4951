#include "script/host/lua_state.h"

#include <fstream>

#include "resources/file_system.h"
#include "resources/updates/version_manager.h"
#include "script/host/binding.h"
#include "script/host/call.h"
#include "script/host/script_calls.h"
#include "tests/support/interpreter.h"

namespace {

using script::LuaInstance;
using script::LuaState;
using script::ScriptError;

class State : public support::Interpreter {
 protected:
  static std::string Global(const char* name) {
    state().GetGlobal(name);
    const std::string text = state().ToString(-1);
    state().Pop(1);
    return text;
  }
};

TEST_F(State, RequireAsksForAliasesFirst) {
  modules->texts = {{"Text/Plain", "made = 'plain'"},
                    {"Text/En", "made = 'en'  return debug.getinfo(1).source"},
                    {"Text/De", "made = 'de'"}};
  LuaInstance& instance = LuaInstance::Instance();
  const auto load = [&](int index) {
    instance.InitAliasIndex(index);
    instance.AddAliasConfig("Text/Plain", {"Text/En", "Text/De"});
    Run("package.loaded['Text/Plain'] = nil  made = nil  name = require 'Text/Plain'");
    return Global("made");
  };
  EXPECT_EQ(load(-1), "plain");  // no aliases are kept without an index
  EXPECT_EQ(load(1), "de");
  EXPECT_EQ(load(2), "plain");
  EXPECT_EQ(load(0), "en");
  EXPECT_EQ(Global("name"), "Text/Plain");
  instance.AddAliasConfig("Text/Plain", {"Text/De"});
  EXPECT_TRUE(log.Has("duplicated Text/Plain"));
  EXPECT_EQ(instance.GetAliasFilePath("Text/Plain"), "Text/En");
  instance.InitAliasIndex(0);
  EXPECT_EQ(instance.GetAliasFilePath("Text/Plain"), "Text/Plain");
}

TEST_F(State, CompatibleModulesComeFirstWhenThePackageHasThem) {
  modules->compatible = true;
  modules->listed = {"Compatible/A", "Compatible/B"};
  modules->texts = {{"Compatible/A", "a = 'compatible'"}, {"A", "a = 'plain'"}, {"B", "b = 'plain'"}};
  Run("require 'A'  require 'B'");
  EXPECT_EQ(Global("a"), "compatible");
  EXPECT_EQ(Global("b"), "plain");
  EXPECT_TRUE(log.Has(std::string(38, 'x') + "scriptPath=Compatible/B"));
}

TEST_F(State, StoresAreAskedOneAndReadAnother) {
  using namespace Game::Common;
  const support::TemporaryFolder folder;
  for (const auto type : {EFileSysType::SCRIPT, EFileSysType::UPDATE}) {
    ASSERT_EQ(FileSystem::Init(folder / std::to_string(static_cast<int>(type)) + "/", type), 0);
    FileSystem::PutData(FileSystem::GetHashCode("A"), type == EFileSysType::SCRIPT ? "a = 'script'" : "a = 'update'",
                        type);
  }
  FileSystem::PutData(FileSystem::GetHashCode("Compatible/A"), "a = 'compatible'", EFileSysType::UPDATE);
  VersionManager::GetInstance().resCompatibleOn = VersionManager::GetInstance().clientVersion = 1;
  script::ModuleSource::Use(std::make_unique<script::StoreModules>([](const std::string&) { return true; }));
  const auto load = [] {
    Run("package.loaded.A = nil  require 'A'");
    return Global("a");
  };
  EXPECT_EQ(load(), "script");
  FileSystem::FileSysType = EFileSysType::UPDATE;
  EXPECT_EQ(load(), "update");  // the script store has no variant, so the plain name is read
  FileSystem::PutData(FileSystem::GetHashCode("Compatible/A"), "", EFileSysType::SCRIPT);
  EXPECT_EQ(load(), "compatible");
  FileSystem::FileSysType = EFileSysType::SCRIPT;
  FileSystem::CloseAll();
}

TEST_F(State, ModulesThatRequireEachOtherAreNamed) {
  modules->texts = {{"Egg", "\nrequire 'Hen'"},
                    {"Hen", "require 'Egg'"},
                    {"Once", "if not rounds then rounds = 1  require 'Once' end  rounds = rounds + 1"}};
  Run("_, problem = pcall(require, 'Egg')  require 'Once'");
  EXPECT_EQ(Global("problem"), "[string \"Hen\"]:1: module 'Egg' requires itself, maybe through others");
  EXPECT_EQ(Global("rounds"), "3");
}

TEST_F(State, ModulesAreSourceTextFromThePackageOrFromLooseFiles) {
  const support::TemporaryFolder folder;
  engine::Application::SetDataPath(folder.path());
  std::ofstream(folder / "Loose.txt") << "loose = 'yes'";
  LuaInstance::Instance().Init(folder.path() + "/");
  modules->texts["Broken"] = "x = = 1";
  Run("require 'Loose'");
  EXPECT_EQ(Global("loose"), "yes");
  EXPECT_THROW(state().Require("Missing"), ScriptError);
  EXPECT_THROW(state().Require("Broken"), ScriptError);
  EXPECT_THROW(state().Require("x\" os.exit(1) --"), ScriptError);

  Run(R"(compiled = string.dump(function() return 1 end)
         assert(not load(compiled))
         assert(not load(compiled, 'c', 'b'))
         assert(load('return v', 'c', 't', {v = 5})() == 5)
         assert(not package.loadlib))");
  modules->texts["Compiled"] = Global("compiled");
  std::ofstream(folder / "Compiled2.txt", std::ios::binary) << Global("compiled");
  EXPECT_THROW(state().Require("Compiled"), ScriptError);
  EXPECT_THROW(state().Require("Compiled2"), ScriptError);
  EXPECT_EQ(state().GetTop(), 0);
}

TEST(FolderModules, ReadsBelowItsFolderOnly) {
  const support::TemporaryFolder folder;
  std::filesystem::create_directories(folder / "in/State");
  std::ofstream(folder / "secret.lua") << "1";
  std::ofstream(folder / "in/State/Login.lua") << "2";
  script::FolderModules modules(folder / "in");
  EXPECT_EQ(modules.Read("State/Login"), "2");
  for (const std::string& path :
       std::vector{folder / "secret", std::string("../secret"), std::string("a/../../secret"), std::string()}) {
    EXPECT_FALSE(modules.Read(path)) << path;
  }
}

TEST_F(State, AFailedCallIsLoggedOnceAndReported) {
  Run("function fail() error('oh', 0) end  function three() return 1, 'two', true end");
  const int handler = state().AddErrorRef();
  state().GetGlobal("fail");
  EXPECT_EQ(state().PCall(0, 0, handler), 2);
  state().SetTop(handler - 1);
  ASSERT_EQ(log.Count("lua Error stack: oh"), 1);
  EXPECT_TRUE(log.lines.back().text.ends_with("\n\nStackInfo:\n"));
  EXPECT_EQ(log.lines.back().kind, engine::LogKind::Error);

  state().GetGlobal("fail");
  EXPECT_EQ(state().PCall(0, 0, 0), 2);
  EXPECT_EQ(log.lines.back().text, "lua Error stack: oh\n\nStackInfo:\n");
  EXPECT_EQ(state().ToString(-1), "oh");
  state().Pop(1);

  state().GetGlobal("three");
  EXPECT_EQ(state().PCall(0, 3, 0), 0);
  EXPECT_EQ(state().ToInteger(-3), 1);
  EXPECT_EQ(state().ToString(-2), "two");
  EXPECT_TRUE(state().ToBoolean(-1));
  state().Pop(3);
  EXPECT_THROW(Run("x = = 1"), ScriptError);
  EXPECT_EQ(state().GetTop(), 0);
}

TEST_F(State, ReadingNeverRaises) {
  Run(R"(t = setmetatable({a = 1}, {__index = function(_, k) if k == 'b' then return 2 end error('no ' .. k) end,
                                   __newindex = function() error('closed') end})
         setmetatable(_G, {__index = function(_, k) error('undeclared ' .. k) end}))");
  state().GetGlobal("missing");
  EXPECT_TRUE(state().IsNil(-1));
  state().GetField(-1, "field");  // of nil
  EXPECT_TRUE(state().IsNil(-1));
  state().GetGlobal("t");
  const auto field = [&](const char* name) {
    state().GetField(3, name);
    const std::string text = state().ToString(-1);
    state().Pop(1);
    return text;
  };
  EXPECT_EQ(field("a"), "1");
  EXPECT_EQ(field("b"), "2");
  EXPECT_EQ(field("c"), "");
  state().PushString("c");
  state().GetTable(3);
  EXPECT_NE(state().ToString(-1).find("no c"), std::string::npos);
  state().SetField(3, "new");
  EXPECT_TRUE(log.Has("closed"));
  EXPECT_EQ(state().GetTop(), 3);
  state().SetTop(0);

  EXPECT_TRUE(state().IsNone(-1) && state().ToString(-1).empty() && !state().ToBoolean(-2));
  state().PushNil();
  EXPECT_THROW(state().RawGetI(1, 1), core::BadValue);
  EXPECT_THROW(state().Next(1), core::BadValue);

  // A script that fills the stack meets a limit.
  EXPECT_THROW(
      {
        for (;;) state().PushNil();
      },
      core::BadValue);
  state().SetTop(0);
}

TEST_F(State, ListsAndNumbers) {
  const std::vector<int> numbers{1, 2, 3};
  state().PushIntList(&numbers);
  EXPECT_EQ(state().ToIntArray(1), numbers);
  EXPECT_EQ(state().ToStringArray(1), (std::vector<std::string>{"1", "2", "3"}));
  state().RawGetI(1, 2);
  EXPECT_TRUE(state().Type(-1) == 3 && !state().IsString(-1));  // reading it as a text left it a number
  state().PushIntList(nullptr);
  EXPECT_EQ(state().RawLen(-1), 0);
  EXPECT_EQ(log.lines.back().text, "List is null!");

  state().PushNumber(-1.9);
  EXPECT_EQ(state().ToInteger(-1), -1);
  EXPECT_EQ(state().ToUInt(-1), 0xFFFFFFFFu);
  state().PushNumber(1e300);
  EXPECT_EQ(state().ToInt64(-1), INT64_MAX);
  state().PushString("text");
  EXPECT_EQ(state().ToInteger(-1), 0);

  int reference = -1;
  state().L_Unref(reference);
  state().PushNil();
  EXPECT_EQ(state().L_Ref(), -1);
  state().PushString("kept");
  reference = state().L_Ref();
  state().PushReference(reference);
  EXPECT_EQ(state().ToString(-1), "kept");
  state().L_Unref(reference);
  EXPECT_EQ(reference, -1);
}

TEST_F(State, BytesAreCopiedOnlyFromWhereTheyLie) {
  const std::string bytes = "0123456789";
  {
    const LuaState::Pinned pinned = state().NewUnManageUserData(bytes);
    EXPECT_EQ(state().CopyBytesFromUnManaged(1, 4), "0123");
    EXPECT_EQ(state().CopyBytesFromUnManaged(1, 0), "");
    EXPECT_THROW(state().CopyBytesFromUnManaged(1, 11), core::BadValue);
    EXPECT_THROW(state().CopyBytesFromUnManaged(1, -1), core::BadValue);
    state().PushLightUserData(const_cast<char*>(bytes.data()) + 8);
    EXPECT_EQ(state().CopyBytesFromUnManaged(2, 2), "89");
    EXPECT_THROW(state().CopyBytesFromUnManaged(2, 3), core::BadValue);
  }
  EXPECT_THROW(state().CopyBytesFromUnManaged(1, 1), core::BadValue);  // not pinned any more
  const LuaState::Pinned empty = state().NewUnManageMem("");
  EXPECT_EQ(state().CopyBytesFromUnManaged(-1, 0), "");
  state().PushString("text");
  EXPECT_EQ(state().CopyBytesFromUnManaged(-1, 2), "te");
  state().PushNil();
  EXPECT_EQ(state().CopyBytesFromUnManaged(-1, 5), std::nullopt);
}

TEST_F(State, ClosingWaitsForTheScriptThatAsks) {
  const auto expose = [] {
    state().PushCSFunction([](lua_State*) {
      LuaInstance::Instance().Init("/second/");
      return 0;
    });
    state().SetGlobal("restart");
  };
  expose();
  const LuaState* first = &state();
  script::Reference kept;
  Run("t = {}  restart()  after = 'still here'");
  EXPECT_EQ(&state(), first);
  EXPECT_EQ(Global("after"), "still here");
  state().GetGlobal("t");
  kept = script::Reference(state().L(), -1);
  state().Pop(1);

  LuaInstance::Instance().Update();
  EXPECT_EQ(Global("after"), "");
  EXPECT_FALSE(kept.state());

  LuaInstance::Instance().Dispose();
  EXPECT_FALSE(LuaInstance::HasInstance());
  EXPECT_FALSE(LuaInstance::Instance().Get());
}

TEST_F(State, HostFunctionsRaiseScriptErrors) {
  state().PushCSFunction([](lua_State* lua) {
    LuaState& state = LuaState::Of(lua);
    if (state.GetTop() == 0) throw std::runtime_error("nothing given");
    return 1;
  });
  state().SetGlobal("f");
  Run("assert(f(5) == 5)  local ok, e = pcall(f)  assert(not ok and e:find('nothing given'))");
}

TEST_F(State, StackDumpNamesEachValue) {
  state().PushString("s");
  state().PushNumber(1.5);
  state().PushBoolean(true);
  state().CreateTable(0, 0);
  log.lines.clear();
  LuaInstance::Instance().StackDump();
  std::vector<std::string> lines;
  for (const auto& line : log.lines) lines.push_back(line.text);
  EXPECT_EQ(lines, (std::vector<std::string>{"\nbegin dump lua stack\n", "'s' ", "1.5 ", "true ", "'LUA_TTABLE' ",
                                             "\nend dump lua stack\n"}));
}

}  // namespace
