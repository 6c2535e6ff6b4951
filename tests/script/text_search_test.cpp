/*
 * Two Lua interpreters, the game's own and a plain one from luaL_newstate, get the same searches
 * and must give the same answers. Both load one helper script, which squeezes the results of find,
 * match, gmatch and gsub into a single string, so one comparison covers them together. Fixed cases
 * come first, then random ones. A last test checks that a signal can stop a search that would take
 * far too long.
 */
#include <unistd.h>

#include <csignal>
#include <lua.hpp>
#include <random>

#include "script/host/lua_state.h"
#include "tests/support/interpreter.h"

namespace {

/// Texts and patterns, tried by the game's interpreter and by one as it comes.
class TextSearches : public support::Interpreter {
 protected:
  TextSearches() : plain_(luaL_newstate()) {
    luaL_openlibs(plain_);
    for (lua_State* lua : {plain_, state().L()}) {
      // pcall turns an error into text, so that messages are compared as well as matches. In the
      // gsub with a table, start serves as the largest number of replacements, and zero or less
      // replaces nothing. The gmatch loop is cut off after 51 matches.
      EXPECT_EQ(luaL_dostring(lua, R"(
        local function list(...)
          local values = {...}
          for i = 1, select("#", ...) do values[i] = tostring(values[i]) end
          return table.concat(values, ",")
        end
        local function try(call, ...) return list(pcall(call, ...)) end
        function tryAll(text, pattern, start)
          local each = {}
          local done, message = pcall(function()
            for a, b in text:gmatch(pattern, start) do
              each[#each + 1] = list(a, b)
              if #each > 50 then break end
            end
          end)
          return table.concat({try(string.find, text, pattern, start), try(string.find, text, pattern, start, true),
            try(string.match, text, pattern, start), table.concat(each, ";"), tostring(message),
            try(string.gsub, text, pattern, "<%0%1%%>"), try(string.gsub, text, pattern, {a = "b", b = false}, start),
            try(string.gsub, text, pattern, function(...) return list(...) end)}, "\n")
        end)"),
                LUA_OK);
    }
  }
  ~TextSearches() override { lua_close(plain_); }

  static std::string Try(lua_State* lua, const std::string& text, const std::string& pattern, int start) {
    lua_getglobal(lua, "tryAll");
    lua_pushlstring(lua, text.data(), text.size());
    lua_pushlstring(lua, pattern.data(), pattern.size());
    lua_pushinteger(lua, start);
    EXPECT_EQ(lua_pcall(lua, 3, 1, 0), LUA_OK);
    std::size_t size;
    const char* const told = lua_tolstring(lua, -1, &size);
    // The bytes belong to Lua, so they are copied before the pop lets go of the value.
    std::string result(told, size);
    lua_pop(lua, 1);
    return result;
  }
  void ExpectSame(const std::string& text, const std::string& pattern, int start = 1) {
    EXPECT_EQ(Try(state().L(), text, pattern, start), Try(plain_, text, pattern, start))
        << "'" << pattern << "' in '" << text << "' from " << start;
  }

 private:
  lua_State* const plain_;
};

TEST_F(TextSearches, FindWhatTheLibraryFinds) {
  const std::pair<const char*, const char*> cases[] = {
      {"THE (quick) fox", "%((%a+)%)"},
      {"THE (quick) fox", "%f[%a]%a+%f[%A]"},
      {"f(a(b)c)d", "%b()"},
      {"key = value", "^(%w+)%s*=%s*()"},
      {"say 'it' and \"it\"", "(['\"])(.-)%1"},
      {"2026-12-24", "(%d+)-(%d+)-(%d+)"},
      {"size", "%z*%Z"},
      {"a]b-c^d", "[]^%-]"},
      {"a]b-c^d", "[^]a-c]+"},
      {"", ".*"},
      {"aaa", "a-$"},
      {"x", "%"},
      {"x", "["},
      {"x", "(x"},
      {"x", "x)"},
      {"x", "%1"},
      {"x", "%b"},
      {"x", "%fx"},
      {"x", "[%"},
  };
  for (const auto& [text, pattern] : cases) ExpectSame(text, pattern);

  std::mt19937 random{5};
  const auto make = [&](std::string_view letters, unsigned most) {
    std::string made(random() % (most + 1), ' ');
    for (char& letter : made) letter = letters[random() % letters.size()];
    return made;
  };
  // The seed is fixed, so a failure comes back on the next run, and the first one ends the loop.
  // Texts have 0 to 9 letters and starts run from -5 to 8, which covers counting from the end,
  // zero, and places past the end.
  for (int i = 0; i < 30000 && !HasFailure(); ++i) {
    const std::string pattern = make("aabb1.%%[]()^$*+-?-wAdfb", 9);
    ExpectSame(make("aabb1( )A-\xE4", 9), pattern, static_cast<int>(random() % 14) - 5);
  }
}

TEST_F(TextSearches, CanBeInterrupted) {
  std::signal(SIGALRM, [](int) { script::LuaState::Interrupt(); });
  // Four lazy runs and a missing b make the matcher try every way to split 500 letters, some 2.7
  // thousand million from the first letter alone. That happens inside one library call, so the
  // interruption has to be noticed there. The alarm goes off after 10 milliseconds.
  for (const char* search : {"find(pattern)", "gsub(pattern, '')", "gmatch(pattern)()"}) {  // each for many seconds
    ualarm(10'000, 0);
    EXPECT_THROW(Run("local pattern = 'a-a-a-a-b' return ('a'):rep(500):" + std::string(search)), script::ScriptError);
    script::LuaState::Resume();
  }
  std::signal(SIGALRM, SIG_DFL);
}

}  // namespace
