/*
 * Replaces find, match, gmatch and gsub of Lua's string library with a backtracking matcher that
 * can be interrupted. The script functions at the end read the arguments and call
 * TextSearch::Match for one starting place after another; PushCapture and PushCaptures then read
 * the captures and the range that the last successful Match left in the object. Inside, MatchRules
 * walks the pattern and calls MatchRest wherever it may have to come back and try something else.
 * Places count from 0 here and from 1 in scripts, and npos means no match.
 */
#include "script/libs/text_search.h"

#include <cctype>
#include <cstring>

#include "script/host/lua_state.h"

namespace script {
namespace {

template <class... Arguments>
[[noreturn]] void Fail(lua_State* lua, const char* message, Arguments... arguments) {
  luaL_error(lua, message, arguments...);
  std::abort();  // it never returns
}

/// Whether "%<kind>" means the character. "%A" is what "%a" is not.
bool IsOfKind(int character, char kind) {
  const auto letter = static_cast<unsigned char>(kind);
  // An upper case letter turns the answer round: for "%D" and '7' both sides are true, so the
  // result is false.
  const auto tell = [letter](int is) { return (is != 0) != (std::isupper(letter) != 0); };
  switch (std::tolower(letter)) {
    case 'a':
      return tell(std::isalpha(character));
    case 'c':
      return tell(std::iscntrl(character));
    case 'd':
      return tell(std::isdigit(character));
    case 'g':
      return tell(std::isgraph(character));
    case 'l':
      return tell(std::islower(character));
    case 'p':
      return tell(std::ispunct(character));
    case 's':
      return tell(std::isspace(character));
    case 'u':
      return tell(std::isupper(character));
    case 'w':
      return tell(std::isalnum(character));
    case 'x':
      return tell(std::isxdigit(character));
    case 'z':  // from before patterns could hold a zero themselves
      return tell(character == 0);
    default:
      // Any other character after "%" stands for itself, as in "%.".
      return letter == character;
  }
}

}  // namespace

// A pattern can backtrack for very long without running any Lua code, so the search itself looks
// for an interruption, once in 65536 steps to keep it cheap.
void TextSearch::CountStep() {
  if ((++steps_ & 0xFFFF) == 0 && LuaState::isInterrupted()) Fail(lua_, "interrupted");
}

// Clears the captures of the previous try, since one search serves many starting places. The range
// is kept because PushCapture needs it for the whole match.
std::size_t TextSearch::Match(std::size_t begin) {
  count_ = depth_ = 0;
  begin_ = begin;
  return end_ = MatchRest(begin, 0);
}

// Limits how deep the recursion goes, as each level uses native stack. The depth goes down again
// after failures too, so that it counts only the levels still open.
std::size_t TextSearch::MatchRest(std::size_t at, std::size_t rule) {
  if (++depth_ > kDeepest) Fail(lua_, "pattern too complex");
  const std::size_t end = MatchRules(at, rule);
  --depth_;
  return end;
}

// Gives the end of the match from this place on, or npos. Plain characters are taken in the loop;
// only captures and repetitions recurse, because they have something to undo or to retry.
std::size_t TextSearch::MatchRules(std::size_t at, std::size_t rule) {
  while (rule < pattern_.size()) {
    const char first = pattern_[rule], second = rule + 1 < pattern_.size() ? pattern_[rule + 1] : '\0';
    if (first == '(') return second == ')' ? MatchOpening(at, rule + 2, kPosition) : MatchOpening(at, rule + 1, kOpen);
    if (first == ')') return MatchClosing(at, rule + 1);
    // Only a "$" at the very end is an anchor; elsewhere it falls through to Fits and stands for
    // itself.
    if (first == '$' && rule + 1 == pattern_.size()) return at == text_.size() ? at : npos;
    // These take no repetition sign: what follows them is read as the next rule.
    if (first == '%' && (second == 'b' || second == 'f' || std::isdigit(static_cast<unsigned char>(second)))) {
      rule += 2;
      if (second == 'b') {
        at = SkipBalanced(at, rule);
        rule += 2;
      } else if (second == 'f') {
        at = SkipBorder(at, rule);
        rule = SkipRule(rule);
      } else {
        at = SkipCapture(at, second);
      }
      if (at == npos) return npos;
      continue;
    }
    const std::size_t next = SkipRule(rule);
    const bool fits = Fits(at, rule, next);
    const char times = next < pattern_.size() ? pattern_[next] : '\0';
    // Zero times is enough for these three, also at the end of the text, where Fits is always
    // false.
    if (!fits && (times == '*' || times == '?' || times == '-')) {
      rule = next + 1;
      continue;
    }
    if (!fits) return npos;
    // For "+" the first character has just been matched, so the shortest run begins behind it.
    if (times == '*' || times == '+') return MatchLongest(times == '+' ? at + 1 : at, rule, next);
    if (times == '-') return MatchShortest(at, rule, next);
    if (times == '?') {
      // Tries with the character first, then without. For "a?ab" on "ab" the rest "ab" fails at
      // 'b', so the loop goes on at 'a' and succeeds.
      const std::size_t end = MatchRest(at + 1, next + 1);
      if (end != npos) return end;
      rule = next + 1;
      continue;
    }
    ++at;
    rule = next;
  }
  return at;
}

// Takes as many as fit, then gives them back one at a time until the rest matches. For "a*ab" on
// "aaab" it reaches 3, where "ab" fails; from 2 it matches and ends at 4.
std::size_t TextSearch::MatchLongest(std::size_t at, std::size_t rule, std::size_t next) {
  std::size_t last = at;
  while (Fits(last, rule, next)) ++last;
  for (;; --last) {
    const std::size_t end = MatchRest(last, next + 1);
    if (end != npos || last == at) return end;
  }
}

// Tries the rest first and takes one more character only when that fails. "<.->" on "<a><b>" ends
// at 3, while "<.*>" would end at 6.
std::size_t TextSearch::MatchShortest(std::size_t at, std::size_t rule, std::size_t next) {
  for (;; ++at) {
    const std::size_t end = MatchRest(at, next + 1);
    if (end != npos || !Fits(at, rule, next)) return end;
  }
}

std::size_t TextSearch::MatchOpening(std::size_t at, std::size_t next, std::size_t length) {
  if (count_ == kMostCaptures) Fail(lua_, "too many captures");
  captures_[static_cast<std::size_t>(count_++)] = {at, length};
  const std::size_t end = MatchRest(at, next);
  // Drops the capture again, so that another way through the pattern does not find it.
  if (end == npos) --count_;
  return end;
}

// Closes the innermost open capture: in "((a)b)" the first ")" ends capture 2, the second capture
// 1. If the rest fails it is opened again, since another try may close it elsewhere.
std::size_t TextSearch::MatchClosing(std::size_t at, std::size_t next) {
  int last = count_ - 1;
  while (last >= 0 && captures_[static_cast<std::size_t>(last)].length != kOpen) --last;
  if (last < 0) Fail(lua_, "invalid pattern capture");
  Capture& capture = captures_[static_cast<std::size_t>(last)];
  capture.length = at - capture.begin;
  const std::size_t end = MatchRest(at, next);
  if (end == npos) capture.length = kOpen;
  return end;
}

std::size_t TextSearch::SkipBalanced(std::size_t at, std::size_t pair) {
  if (pair + 1 >= pattern_.size()) Fail(lua_, "malformed pattern (missing arguments to '%%b')");
  const char opening = pattern_[pair], closing = pattern_[pair + 1];
  if (at >= text_.size() || text_[at] != opening) return npos;
  for (int open = 1; ++at < text_.size();) {
    CountStep();
    // The closing character is tested first, so a pair of equal characters ends at the next one.
    // For "%b()" on "(a(b)c)d" the count goes 1, 2, 1, 0 and the result is 7.
    if (text_[at] == closing) {
      if (--open == 0) return at + 1;
    } else if (text_[at] == opening) {
      ++open;
    }
  }
  return npos;
}

std::size_t TextSearch::SkipBorder(std::size_t at, std::size_t set) {
  if (!Says(set, '[')) Fail(lua_, "missing '[' after '%%f' in pattern");
  const std::size_t next = SkipRule(set);
  const auto character = [&](std::size_t place) {  // around the text are zeros
    return place < text_.size() ? static_cast<unsigned char>(text_[place]) : '\0';
  };
  // Takes no character. At place 0, `at - 1` wraps to a huge number and so reads as zero: "%f[%w]"
  // matches at the start of "hi".
  return !IsInSet(character(at - 1), set, next) && IsInSet(character(at), set, next) ? at : npos;
}

std::size_t TextSearch::SkipCapture(std::size_t at, char digit) {
  const int index = digit - '1';
  if (index < 0 || index >= count_ || captures_[static_cast<std::size_t>(index)].length == kOpen) {
    Fail(lua_, "invalid capture index %%%d", index + 1);
  }
  const auto [begin, length] = captures_[static_cast<std::size_t>(index)];
  CountStep();
  // A position capture has no text to compare, and its length is only a mark, so it is sorted out
  // first.
  if (length == kPosition || text_.size() - at < length) return npos;
  return text_.substr(at, length) == text_.substr(begin, length) ? at + length : npos;
}

// Gives the place behind one single-character rule, where a repetition sign may stand. It also
// refuses cut-off rules, so Fits and IsInSet can read the character after "%".
std::size_t TextSearch::SkipRule(std::size_t rule) {
  const char first = pattern_[rule++];
  if (first == '%') {
    if (rule == pattern_.size()) Fail(lua_, "malformed pattern (ends with '%%')");
    return rule + 1;
  }
  if (first != '[') return rule;
  if (Says(rule, '^')) ++rule;
  do {  // a "]" right at the beginning is one of the set
    if (rule >= pattern_.size()) Fail(lua_, "malformed pattern (missing ']')");
    // "%" takes its next character along, so "%]" does not end the set.
    rule += pattern_[rule] == '%' ? 2 : 1;
  } while (!Says(rule, ']'));
  return rule + 1;
}

bool TextSearch::Fits(std::size_t at, std::size_t rule, std::size_t next) {
  CountStep();
  if (at >= text_.size()) return false;
  const auto character = static_cast<unsigned char>(text_[at]);
  switch (pattern_[rule]) {
    case '.':
      return true;
    case '%':
      return IsOfKind(character, pattern_[rule + 1]);
    case '[':
      return IsInSet(character, rule, next);
    default:
      return static_cast<unsigned char>(pattern_[rule]) == character;
  }
}

// `set` is the place of the "[" and `next` the one behind the "]". The first hit decides; with "^"
// a hit means false and no hit true.
bool TextSearch::IsInSet(unsigned char character, std::size_t set, std::size_t next) const {
  const std::size_t last = next - 1;  // the "]"
  const bool isOther = Says(++set, '^');
  if (isOther) ++set;
  for (; set < last; ++set) {
    if (pattern_[set] == '%') {
      if (IsOfKind(character, pattern_[++set])) return !isOther;
      continue;
    }
    const auto low = static_cast<unsigned char>(pattern_[set]);
    // A "-" makes a range only with an end before the "]": "[a-z]" is one, while "[a-]" holds 'a'
    // and '-'.
    const bool isRange = Says(set + 1, '-') && set + 2 < last;
    if (isRange) set += 2;
    if (low <= character && character <= static_cast<unsigned char>(pattern_[set])) return !isOther;
  }
  return isOther;
}

// Without captures, index 0 stands for the whole match, so "%1" and table lookups in gsub also
// work for patterns without brackets.
void TextSearch::PushCapture(int index) {
  if (index >= count_) {
    if (index > 0) Fail(lua_, "invalid capture index %%%d", index + 1);
    lua_pushlstring(lua_, text_.data() + begin_, end_ - begin_);
    return;
  }
  const auto [begin, length] = captures_[static_cast<std::size_t>(index)];
  if (length == kOpen) Fail(lua_, "unfinished capture");
  if (length == kPosition) {
    lua_pushinteger(lua_, static_cast<lua_Integer>(begin) + 1);
  } else {
    lua_pushlstring(lua_, text_.data() + begin, length);
  }
}

// `orWhole` asks for the whole match when there are no captures. find passes false, as it has
// pushed the two places already.
int TextSearch::PushCaptures(bool orWhole) {
  const int count = count_ == 0 && orWhole ? 1 : count_;
  luaL_checkstack(lua_, count, "too many captures");
  for (int i = 0; i < count; ++i) PushCapture(i);
  return count;
}

// --- What scripts call ----------------------------------------------------------------------------------------------

namespace {

std::string_view TextArgument(lua_State* lua, int index) {
  std::size_t size;
  const char* const text = luaL_checklstring(lua, index, &size);
  return {text, size};
}

/// Where to begin, counted from 0; perhaps behind the text.
std::size_t BeginArgument(lua_State* lua, std::string_view text) {
  const lua_Integer place = luaL_optinteger(lua, 3, 1), size = static_cast<lua_Integer>(text.size());
  if (place > 0) return static_cast<std::size_t>(place) - 1;
  // Negative places count from the end: -2 in a text of 5 gives 3. Zero and places before the text
  // give 0.
  return place == 0 || place < -size ? 0 : static_cast<std::size_t>(size + place);
}

/// Takes the "^" off the pattern that has one.
bool TakeAnchor(std::string_view& pattern) {
  const bool has = pattern.starts_with('^');
  if (has) pattern.remove_prefix(1);
  return has;
}

template <bool find>
int Find(lua_State* lua) {
  const std::string_view text = TextArgument(lua, 1);
  std::string_view pattern = TextArgument(lua, 2);
  std::size_t begin = BeginArgument(lua, text);
  // The end behind the match, counted from 0, equals its last place counted from 1: "ll" in
  // "hello" is 2 to 4 here and 3, 4 for the script.
  const auto pushPlace = [&](std::size_t end) {
    lua_pushinteger(lua, static_cast<lua_Integer>(begin) + 1);
    lua_pushinteger(lua, static_cast<lua_Integer>(end));
    return 2;
  };
  // A beginning right at the end is still allowed, since an empty pattern matches there.
  if (begin > text.size()) return luaL_pushfail(lua), 1;
  // With a true argument 4, or without special characters, a plain search is enough. memmem takes
  // sizes, so zeros in the text do not end it.
  if (find && (lua_toboolean(lua, 4) || pattern.find_first_of("^$*+?.([%-") == pattern.npos)) {
    const void* const found = memmem(text.data() + begin, text.size() - begin, pattern.data(), pattern.size());
    if (!found) return luaL_pushfail(lua), 1;
    begin = static_cast<std::size_t>(static_cast<const char*>(found) - text.data());
    return pushPlace(begin + pattern.size());
  }
  const bool isAnchored = TakeAnchor(pattern);
  TextSearch search(lua, text, pattern);
  for (; begin <= text.size(); ++begin) {
    const std::size_t end = search.Match(begin);
    if (end != search.npos) return find ? pushPlace(end) + search.PushCaptures(false) : search.PushCaptures();
    if (isAnchored) break;
  }
  return luaL_pushfail(lua), 1;
}

/// The function that gmatch returns. It carries text, pattern, where to begin, and where the last match ended.
int FindNext(lua_State* lua) {
  // The "^" is not taken off here, so in gmatch it stands for itself.
  TextSearch search(lua, TextArgument(lua, lua_upvalueindex(1)), TextArgument(lua, lua_upvalueindex(2)));
  const std::size_t size = lua_rawlen(lua, lua_upvalueindex(1));
  const auto last = static_cast<std::size_t>(lua_tointeger(lua, lua_upvalueindex(4)));
  for (auto begin = static_cast<std::size_t>(lua_tointeger(lua, lua_upvalueindex(3))); begin <= size; ++begin) {
    const std::size_t end = search.Match(begin);
    // Skips an empty match where the last one ended. "%a*" on "abc" gives "abc" once, not another
    // empty text at 3.
    if (end == search.npos || end == last) continue;
    for (const int place : {3, 4}) {
      lua_pushinteger(lua, static_cast<lua_Integer>(end));
      lua_replace(lua, lua_upvalueindex(place));
    }
    return search.PushCaptures();
  }
  return 0;
}

int FindEach(lua_State* lua) {
  const std::size_t begin = BeginArgument(lua, TextArgument(lua, 1));
  // Only checks the pattern, so that a wrong one fails in the call to gmatch and not later in the
  // loop.
  TextArgument(lua, 2);
  lua_settop(lua, 2);
  lua_pushinteger(lua, static_cast<lua_Integer>(begin));
  // No match ends at -1, so the first one is not skipped even if it is empty.
  lua_pushinteger(lua, -1);
  lua_pushcclosure(lua, FindNext, 4);
  return 1;
}

/// Adds the replacement text, in which "%1" means the first capture.
void AddText(lua_State* lua, luaL_Buffer& buffer, TextSearch& search, std::string_view match) {
  std::string_view text = TextArgument(lua, 3);
  // Each round copies the text before a "%" and drops that together with the "%" and its
  // character. With captures "a" and "b", "%2=%1" gives "b=a".
  for (std::size_t percent; (percent = text.find('%')) != text.npos; text.remove_prefix(percent + 2)) {
    luaL_addlstring(&buffer, text.data(), percent);
    const char next = percent + 1 < text.size() ? text[percent + 1] : '\0';
    if (next == '%') {
      luaL_addchar(&buffer, '%');
    } else if (next == '0') {
      luaL_addlstring(&buffer, match.data(), match.size());
    } else if (std::isdigit(static_cast<unsigned char>(next))) {
      search.PushCapture(next - '1');
      luaL_addvalue(&buffer);
    } else {
      Fail(lua, "invalid use of '%c' in replacement string", '%');
    }
  }
  luaL_addlstring(&buffer, text.data(), text.size());
}

/// Adds what argument 3 has in place of the match. False when it leaves it as it is.
bool AddReplacement(lua_State* lua, luaL_Buffer& buffer, TextSearch& search, std::string_view match) {
  switch (lua_type(lua, 3)) {
    case LUA_TFUNCTION:
      lua_pushvalue(lua, 3);
      // The function gets the captures, or the whole match when there are none, and one result is
      // kept.
      lua_call(lua, search.PushCaptures(), 1);
      break;
    case LUA_TTABLE:
      search.PushCapture(0);
      lua_gettable(lua, 3);
      break;
    default:
      AddText(lua, buffer, search, match);
      return true;
  }
  // Nil and false keep the match as it was.
  if (!lua_toboolean(lua, -1)) {
    lua_pop(lua, 1);
    luaL_addlstring(&buffer, match.data(), match.size());
    return false;
  }
  // lua_isstring accepts numbers too, and luaL_addvalue adds them as text.
  if (!lua_isstring(lua, -1)) Fail(lua, "invalid replacement value (a %s)", luaL_typename(lua, -1));
  luaL_addvalue(&buffer);
  return true;
}

int Replace(lua_State* lua) {
  const std::string_view text = TextArgument(lua, 1);
  std::string_view pattern = TextArgument(lua, 2);
  const int type = lua_type(lua, 3);
  luaL_argexpected(lua, type == LUA_TNUMBER || type == LUA_TSTRING || type == LUA_TFUNCTION || type == LUA_TTABLE, 3,
                   "string/function/table");
  // One more than the size is the most there can be: an empty pattern matches before each
  // character and at the end.
  const lua_Integer most = luaL_optinteger(lua, 4, static_cast<lua_Integer>(text.size()) + 1);
  const bool isAnchored = TakeAnchor(pattern);
  TextSearch search(lua, text, pattern);
  luaL_Buffer buffer;
  luaL_buffinit(lua, &buffer);
  lua_Integer count = 0;
  bool isChanged = false;
  std::size_t at = 0;
  for (std::size_t last = search.npos; count < most;) {
    const std::size_t end = search.Match(at);
    // An empty match where the last one ended does not count; one character is copied instead. An
    // empty pattern and "-" on "ab" give "-a-b-" and 3.
    if (end != search.npos && end != last) {
      ++count;
      isChanged |= AddReplacement(lua, buffer, search, text.substr(at, end - at));
      at = last = end;
    } else if (at < text.size()) {
      luaL_addchar(&buffer, text[at]);
      ++at;
    } else {
      break;
    }
    if (isAnchored) break;
  }
  // Copies what is left after the limit or an anchored try stopped the loop.
  luaL_addlstring(&buffer, text.data() + at, text.size() - at);
  luaL_pushresult(&buffer);
  // Pushes the original text over the equal copy; only the top two values are returned.
  if (!isChanged) lua_pushvalue(lua, 1);
  lua_pushinteger(lua, count);
  return 2;
}

}  // namespace

// Needs the string library to be open already. Strings find their methods in this same table, so
// `text:find()` changes as well.
void InstallTextSearch(lua_State* lua) {
  constexpr luaL_Reg kFunctions[] = {
      {"find", Find<true>}, {"match", Find<false>}, {"gmatch", FindEach}, {"gsub", Replace}, {nullptr, nullptr}};
  lua_getglobal(lua, "string");
  luaL_setfuncs(lua, kFunctions, 0);
  lua_pop(lua, 1);
}

}  // namespace script
