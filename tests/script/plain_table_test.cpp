#include "script/host/plain_table.h"

#include <gtest/gtest.h>

#include <lua.hpp>

#include "tests/support/mutate.h"

namespace {

/// Runs texts with and without a compiler.
class PlainTables : public testing::Test {
 protected:
  PlainTables() {
    luaL_openlibs(lua());
    luaL_dostring(lua(), R"(
      function Show(value)
        if type(value) ~= "table" then return string.format("%q", value) end
        local entries = {}
        for key, each in pairs(value) do entries[#entries + 1] = Show(key) .. "=" .. Show(each) end
        table.sort(entries)
        return #value .. "{" .. table.concat(entries, ",") .. "}"
      end)");
  }
  lua_State* lua() const { return lua_.get(); }

  /// What the function on top returns, or gives the global Sheet.
  std::string Run() {
    lua_call(lua(), 0, 1);
    lua_getglobal(lua(), "Show");
    lua_insert(lua(), -2);
    if (lua_isnil(lua(), -1)) {
      lua_pop(lua(), 1);
      lua_getglobal(lua(), "Sheet");
    }
    lua_call(lua(), 1, 1);
    const std::string shown = lua_tostring(lua(), -1);
    lua_pop(lua(), 1);
    lua_pushnil(lua());
    lua_setglobal(lua(), "Sheet");
    return shown;
  }
  std::string Compiled(std::string_view text) {
    if (luaL_loadbufferx(lua(), text.data(), text.size(), "text", "t") == LUA_OK) return Run();
    const std::string fault = lua_tostring(lua(), -1);
    lua_pop(lua(), 1);
    return fault;
  }
  /// Empty when it was left to the compiler.
  std::string Plain(std::string_view text) {
    const bool plain = script::PushPlainTable(lua(), text);
    EXPECT_EQ(lua_gettop(lua()), plain);
    return plain ? Run() : "";
  }

 private:
  const std::unique_ptr<lua_State, decltype(&lua_close)> lua_{luaL_newstate(), lua_close};
};

const std::vector<std::string> kPlain = {
    "-- Peoples\nSheet = {\n  keys = {1, 2},  -- all of them\n  [1] = {id = 1, name = 'Folk', far = -0.5, _a1 = "
    "true},\n"
    "  [2] = {id = 2; name = \"Gr\\\"im\\n\\\\\"; old = false;}\n}\n--",
    "return {1, -2, 3.0, .5, 7., 1e3, -1E-2, -0.0, 08, 9223372036854775807, 9223372036854775808, -9223372036854775808}",
    "return {['a b'] = {{}, {{'x'}}}, [true] = 1, [2.0] = 2, [3] = 3, [4] = 4, [4] = 5}",
    "return{true,false,''}",
};

TEST_F(PlainTables, AreWhatTheCompilerMakesOfThem) {
  for (const std::string& text : kPlain) EXPECT_EQ(Plain(text), Compiled(text)) << text;
}

TEST_F(PlainTables, LeaveAllElseToTheCompiler) {
  for (const char* const text : {"",
                                 "return",
                                 "return 1",
                                 "local Sheet = {}",
                                 "Sheet = {} Other = {}",
                                 "Sheet = {1, [1] = 2}",
                                 "Sheet = {a = b}",
                                 "Sheet = {1 + 2}",
                                 "Sheet = {1, 2",
                                 "Sheet = {1 2}",
                                 "Sheet = {end = 1}",
                                 "Sheet = {a = nil}",
                                 "Sheet = {0x10}",
                                 "Sheet = {1..2}",
                                 "Sheet = {-inf}",
                                 "Sheet = {1e999}",
                                 "Sheet = {'a\nb'}",
                                 "Sheet = {'\\65'}",
                                 "Sheet = {'a}",
                                 "Sheet = {[{}] = 1}",
                                 "Sheet = {--[[ 1 ]] 2}",
                                 "while = {}",
                                 "Sheet.a = {}",
                                 "Sheet = {f()}",
                                 "Sheet = {'a', }.b"}) {
    EXPECT_EQ(Plain(text), "") << text;
  }
  EXPECT_EQ(Plain("return " + std::string(50, '{') + std::string(50, '}')), "");
}

TEST_F(PlainTables, DamagedTextsMeanTheSameToBoth) {
  support::Mutate(kPlain, [&](std::string_view text) {
    const std::string plain = Plain(text);
    if (plain.empty()) return;
    EXPECT_EQ(plain, Compiled(text)) << text;
  });
}

}  // namespace
