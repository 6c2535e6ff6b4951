#include "script/host/plain_table.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <lua.hpp>
#include <string>

namespace script {
namespace {

constexpr int kMostNested = 20;  // tables in each other
constexpr int kNames = 128;      // that are remembered
constexpr int kStep = 32;        // fields of a table for which the stack gets room at once

constexpr std::string_view kReserved[] = {"and",      "break",  "do",   "else", "elseif", "end",  "false", "for",
                                          "function", "goto",   "if",   "in",   "local",  "nil",  "not",   "or",
                                          "repeat",   "return", "then", "true", "until",  "while"};

enum Kind : std::uint8_t { kOther, kSpace, kDigit, kLetter };
constexpr std::array<Kind, 256> kKinds = [] {
  std::array<Kind, 256> kinds{};
  for (int c = '0'; c <= '9'; ++c) kinds[c] = kDigit;
  for (int c = 'a'; c <= 'z'; ++c) kinds[c] = kinds[c - 'a' + 'A'] = kLetter;
  kinds['_'] = kLetter;
  for (const char c : {' ', '\t', '\n', '\r'}) kinds[c] = kSpace;
  return kinds;
}();
constexpr Kind KindOf(char c) {
  return kKinds[static_cast<unsigned char>(c)];
}

/// Reads as the interpreter does, and gives up at whatever is not plain.
class Reader {
 public:
  /// The text has a '}', the last one at `end`.
  Reader(lua_State* lua, std::string_view text, std::size_t end)
      : lua_(lua), next_(text.data()), end_(next_ + end), rest_(text.substr(end + 1)), names_(lua_gettop(lua) + 1) {
    lua_settop(lua, lua_gettop(lua) + kNames);
  }

  /// Pushes the table. `name` stays empty when the text returns it.
  bool Chunk(std::string_view& name) {
    Skip();
    name = Word();
    if (name == "return") {
      name = {};
    } else if (name.empty() || IsReserved(name) || !Take('=')) {
      return false;
    }
    return Take('{') && Table(0) && next_ == end_ && !isOpen_ && Ends();
  }

 private:
  /// Whether nothing but spaces and comments follows behind the last '}'.
  bool Ends() {
    const std::string rest = std::string(rest_) + "\n}";
    next_ = rest.data();
    end_ = &rest.back();
    Skip();
    return next_ == end_;
  }
  char Now(int ahead = 0) const { return next_[ahead]; }
  Kind NowKind() const { return KindOf(Now()); }
  /// Goes on to the first character that is `wanted`, or to the end, and returns what lies before.
  std::string_view Until(auto wanted) {
    const char* const start = next_;
    const char* at = start;
    while (at < end_ && !wanted(*at)) ++at;
    next_ = at;
    return {start, at};
  }
  /// Goes on behind spaces and comments of one line.
  void Skip() {
    for (;;) {
      while (NowKind() == kSpace) ++next_;
      if (Now() != '-' || Now(1) != '-' || Now(2) == '[') return;
      Until([](char c) { return c == '\n' || c == '\r'; });
      isOpen_ |= next_ == end_;
    }
  }
  /// Goes on behind the character and what Skip leaves out, if it is there.
  bool Take(char wanted) {
    if (Now() != wanted) return false;
    ++next_;
    Skip();
    return true;
  }
  /// Empty when there is none.
  std::string_view Word() {
    if (NowKind() != kLetter) return {};
    const char* const start = next_;
    while (NowKind() >= kDigit) ++next_;
    const std::string_view word(start, next_);
    Skip();
    return word;
  }
  static bool IsReserved(std::string_view word) { return std::ranges::binary_search(kReserved, word); }
  /// Pushes the name, behind which the value begins now. Finding it among all texts of the interpreter again would cost
  /// more than reading it.
  bool Name(std::string_view word) {
    std::size_t place = static_cast<std::size_t>(word.front() + 3 * word.back()) + 5 * word.size();
    for (int i = 0; i < 8 && known_[place % kNames].text != word && !known_[place % kNames].text.empty(); ++i) ++place;
    place %= kNames;
    if (known_[place].text != word) {
      if (IsReserved(word)) return false;
      Push(word);
      lua_replace(lua_, names_ + static_cast<int>(place));
      known_[place].text = word;
    }
    known_[place].lead = {word.data(), next_};
    last_ = known_[last_].next = static_cast<int>(place);
    lua_pushvalue(lua_, names_ + last_);
    return true;
  }
  /// Rows have the same columns, mostly in the same order: pushes the name that came next the last time if it does so
  /// again, and goes on to its value.
  bool NameAsBefore() {
    const int next = known_[last_].next;
    const std::string_view lead = known_[next].lead;
    if (!std::string_view(next_, end_).starts_with(lead)) return false;
    next_ += lead.size();
    Skip();
    last_ = next;
    lua_pushvalue(lua_, names_ + next);
    return true;
  }
  void Push(std::string_view text) { lua_pushlstring(lua_, text.data(), text.size()); }

  /// Keys and values wait on the stack until it is known how many there are: then the table looks inside as the
  /// compiler's, and so do its length and its order.
  bool Table(int depth) {
    if (depth == kMostNested) return false;
    lua_pushnil(lua_);
    const int place = lua_gettop(lua_);
    int items = 0, fields = 0;
    bool hasKeys = false;
    while (Now() != '}') {
      if ((items + fields) % kStep == 0 && !lua_checkstack(lua_, 2 * kStep + 4)) return false;
      if (NameAsBefore()) {
        ++fields;
        if (!Value(depth)) return false;
      } else if (const std::string_view word = Word(); !word.empty() && Take('=')) {
        ++fields;
        if (!Name(word) || !Value(depth)) return false;
      } else if (word.empty() && Take('[')) {
        ++fields;
        hasKeys = true;
        if (!Value(depth) || lua_istable(lua_, -1) || !Take(']') || !Take('=') || !Value(depth)) return false;
      } else {
        lua_pushinteger(lua_, ++items);
        if (!(word.empty() ? Value(depth) : Truth(word))) return false;
      }
      if (!Take(',') && !Take(';') && Now() != '}') return false;
    }
    if (hasKeys && items > 0) return false;  // one of them could replace another
    lua_createtable(lua_, items, fields);
    for (int key = place + 1; key < place + 2 * (items + fields); key += 2) {
      lua_pushvalue(lua_, key);
      lua_pushvalue(lua_, key + 1);
      lua_rawset(lua_, -3);
    }
    lua_replace(lua_, place);
    lua_settop(lua_, place);
    return true;
  }

  bool Value(int depth) {
    if (NowKind() == kLetter) return Truth(Word());
    if (Now() == '"' || Now() == '\'') return Text();
    return Take('{') ? Table(depth + 1) && next_ != end_ && Take('}') : Number();
  }
  bool Truth(std::string_view word) {
    lua_pushboolean(lua_, word == "true");
    return word == "true" || word == "false";
  }
  bool Number() {
    const char first = Now(Now() == '-');
    if (first != '.' && KindOf(first) != kDigit) return false;
    lua_Integer whole = 0;
    lua_Number fraction = 0;
    const auto [end, error] = std::from_chars(next_, end_, whole);
    const char after = end < end_ ? *end : '\0';
    if (error == std::errc() && whole != LUA_MININTEGER && after != '.' && after != 'e' && after != 'E') {
      next_ = end;
      lua_pushinteger(lua_, whole);
    } else {
      const auto [last, fault] = std::from_chars(next_, end_, fraction);
      if (fault != std::errc() || NowKind() == kLetter) return false;
      next_ = last;
      lua_pushnumber(lua_, fraction);
    }
    const bool ends = NowKind() < kDigit && Now() != '.';
    Skip();
    return ends;
  }
  [[gnu::noinline]] bool Text() {  // as a part of Value it would make numbers wait
    static constexpr std::string_view kEscapes = "ntr\\\"'", kMeanings = "\n\t\r\\\"'";
    const char quote = *next_++;
    std::string before;  // when there is something to replace
    for (;; next_ += 2) {
      const std::string_view part =
          Until([quote](char c) { return c == quote || c == '\\' || c == '\n' || c == '\r'; });
      if (Now() == quote) {
        Push(before.empty() ? part : before.append(part));
        ++next_;
        Skip();
        return true;
      }
      const std::size_t escape = Now() == '\\' ? kEscapes.find(Now(1)) : kEscapes.npos;
      if (escape == kEscapes.npos) return false;
      before.append(part) += kMeanings[escape];
    }
  }

  struct Known {
    std::string_view text;
    std::string_view lead = "}";  // from the name to its value, as it was written last; nothing that begins a field
    int next = 0;                 // the place of the name that came after it
  };

  lua_State* const lua_;
  const char* next_;
  const char* end_;  // the last '}': there all but texts and comments stop by themselves
  const std::string_view rest_;
  bool isOpen_ = false;  // whether the last '}' belongs to a comment
  const int names_;      // from here on they are on the stack
  std::array<Known, kNames> known_;
  int last_ = 0;  // the place of the name that was read last
};

/// Its upvalues are the table, and the name that it gets; nil where it is returned.
int Run(lua_State* lua) {
  if (lua_isnil(lua, lua_upvalueindex(2))) {
    lua_pushvalue(lua, lua_upvalueindex(1));
    return 1;
  }
  lua_rawgeti(lua, LUA_REGISTRYINDEX, LUA_RIDX_GLOBALS);
  lua_pushvalue(lua, lua_upvalueindex(2));
  lua_pushvalue(lua, lua_upvalueindex(1));
  lua_settable(lua, -3);
  return 0;
}

/// All that is made here is kept, so looking for garbage meanwhile finds nothing. After a stop the search goes on at
/// once, due or not, which costs more than a small text saves.
struct NoCollection {
  static constexpr std::size_t kLarge = 100'000;  // bytes

  NoCollection(lua_State* lua, std::string_view text)
      : lua(text.size() > kLarge && lua_gc(lua, LUA_GCISRUNNING) ? lua : nullptr) {
    if (this->lua) lua_gc(lua, LUA_GCSTOP);
  }
  NoCollection(const NoCollection&) = delete;
  ~NoCollection() {
    if (lua) lua_gc(lua, LUA_GCRESTART);
  }
  lua_State* const lua;  // null when it stays as it is
};

}  // namespace

bool PushPlainTable(lua_State* lua, std::string_view text) {
  if (!lua_checkstack(lua, kNames + 4)) return false;
  const NoCollection pause(lua, text);
  const int top = lua_gettop(lua);
  std::string_view name;
  const std::size_t end = text.rfind('}');
  const bool plain = end != text.npos && Reader(lua, text, end).Chunk(name);
  if (plain) {
    lua_replace(lua, top + 1);
    lua_settop(lua, top + 1);
    name.empty() ? lua_pushnil(lua) : void(lua_pushlstring(lua, name.data(), name.size()));
    lua_pushcclosure(lua, Run, 2);
  }
  lua_settop(lua, top + plain);
  return plain;
}

}  // namespace script
