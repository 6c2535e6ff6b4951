#pragma once

#include <lua.hpp>

#include <array>
#include <cstddef>
#include <string_view>

namespace script {

/// Looks for a pattern in a text by the rules of the interpreter's own library. That one cannot be interrupted, and
/// some patterns take it years. Throws script errors.
class TextSearch {
 public:
  static constexpr std::size_t npos = std::string_view::npos;

  TextSearch(lua_State* lua, std::string_view text, std::string_view pattern)
      : lua_(lua), text_(text), pattern_(pattern) {}

  /// Returns where the match ends that begins at `begin`; npos when there is none.
  std::size_t Match(std::size_t begin);

  // Of the last match.
  /// Pushes what was found for the pair of parentheses; for 0 all of it, when the pattern has none.
  void PushCapture(int index);
  /// Pushes all, and returns how many they are.
  int PushCaptures(bool orWhole = true);

 private:
  static constexpr int kMostCaptures = 32, kDeepest = 200;
  static constexpr std::size_t kOpen = npos - 1, kPosition = npos - 2;

  struct Capture {
    std::size_t begin, length;  // the latter may be kOpen or kPosition
  };

  // Each goes on with the rest of the pattern, which begins at `rule` or `next`, and returns where all ends.
  std::size_t MatchRest(std::size_t at, std::size_t rule);
  std::size_t MatchRules(std::size_t at, std::size_t rule);
  std::size_t MatchLongest(std::size_t at, std::size_t rule, std::size_t next);
  std::size_t MatchShortest(std::size_t at, std::size_t rule, std::size_t next);
  std::size_t MatchOpening(std::size_t at, std::size_t next, std::size_t length);
  std::size_t MatchClosing(std::size_t at, std::size_t next);

  // These return where their own part ends.
  std::size_t SkipBalanced(std::size_t at, std::size_t pair);
  std::size_t SkipBorder(std::size_t at, std::size_t set);  // an empty one
  std::size_t SkipCapture(std::size_t at, char digit);
  std::size_t SkipRule(std::size_t rule);

  /// Whether the rule, which ends before `next`, means the character there.
  bool Fits(std::size_t at, std::size_t rule, std::size_t next);
  bool IsInSet(unsigned char character, std::size_t set, std::size_t next) const;
  bool Says(std::size_t rule, char character) const { return rule < pattern_.size() && pattern_[rule] == character; }
  void CountStep();

  lua_State* const lua_;
  const std::string_view text_, pattern_;
  std::size_t begin_ = 0, end_ = 0;
  std::array<Capture, kMostCaptures> captures_;
  int count_ = 0, depth_ = 0;
  unsigned steps_ = 0;
};

/// Puts string.find, match, gmatch and gsub that search this way in place of the library's.
void InstallTextSearch(lua_State* lua);

}  // namespace script
