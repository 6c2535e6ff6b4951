/*
 * Feeds good and broken bytes to the UTF-8 helpers and checks that whatever counts as composed
 * already comes out of composing unchanged. Two cases use inputs of a megabyte or more, where work
 * that grows with the square of the length would show as a run that hardly ends.
 */
#include "core/utf8.h"

#include <gtest/gtest.h>

#include <random>

#include "core/normal_form.h"

namespace core {
namespace {

TEST(Utf8, StopsAtTheFirstByteThatIsNotStrict) {
  const std::string good = "plain ascii, é, ж, €, 好, \xed\x9f\xbf, 😀, \xf4\x8f\xbf\xbf";
  EXPECT_EQ(ValidUtf8(good), good.size());
  // In order: a lone continuation byte, overlong forms, a surrogate, values above U+10FFFF, a byte
  // that starts nothing, and sequences cut short.
  for (const char* bad : {"\x80", "\xc0\x80", "\xc1\xbf", "\xe0\x9f\xbf", "\xed\xa0\x80", "\xf0\x8f\xbf\xbf",
                          "\xf4\x90\x80\x80", "\xf5\x80\x80\x80", "\xff", "\xe5\xa5", "\xf0\x9f\x98", "\xc3"}) {
    EXPECT_EQ(ValidUtf8(good + bad), good.size());
    EXPECT_EQ(ValidUtf8(good + bad + "more"), good.size());
  }
}

TEST(Utf8, RepairsEachBrokenPartWithOneReplacement) {
  // The three bytes of the surrogate give one mark, but the two bytes of the cut-off character
  // give two.
  EXPECT_EQ(RepairUtf8("a\xff"
                       "b\xed\xa0\x80"
                       "c\xe5\xa5"),
            "a\uFFFDb\uFFFDc\uFFFD\uFFFD");
}

TEST(Utf8, RepairingOnlyBrokenPartsTakesNoTime) {
  EXPECT_EQ(RepairUtf8(std::string(8 << 20, '\xff')).size(), 24u << 20);
}

TEST(Utf8, CharactersGoInAndComeBack) {
  // 0xD800 goes through as well, although ValidUtf8 stops at its bytes.
  for (const char32_t character : {0x41, 0xE9, 0x20AC, 0xD800, 0xFFFF, 0x1F600, 0x10FFFF}) {
    std::string text;
    AppendUtf8(text, character);
    std::string_view rest = text;
    EXPECT_EQ(TakeCharacter(rest), character);
    EXPECT_TRUE(rest.empty());
  }
}

TEST(Utf8, LowerCaseKnowsAllLetters) {
  EXPECT_EQ(LowerCase("UI/Panel_1 ÄZ ЖА 好"), "ui/panel_1 äz жа 好");
}

TEST(NormalForm, WhatCountsAsComposedStaysAsItIs) {
  std::mt19937 random(1);
  for (int round = 0; round < 200'000; ++round) {
    std::string text;
    for (int i = 0; i < 4; ++i) AppendUtf8(text, random() % (random() % 2 ? 0x3200 : 0x30000));
    // Surrogates can be drawn too, so IsUtf8 has to sort them out first.
    if (!IsUtf8(text) || !IsComposed(text)) continue;
    ASSERT_EQ(Compose(text), text);
  }
}

TEST(NormalForm, AMillionMarksOnOneLetterTakeNoTime) {
  std::string text = "e";
  for (const char* mark : {"\xcc\x81", "\xcc\x96"}) {
    for (int i = 0; i < 500'000; ++i) text += mark;
  }
  // The lower mark has the smaller combining class and moves ahead of the acutes, yet does not
  // keep the first acute from joining the e.
  EXPECT_EQ(Compose(text).substr(0, 4), "é\xcc\x96");
  // U+11A7 lies just before the first trailing consonant of Hangul, so it must not be merged into
  // the syllable.
  EXPECT_EQ(Compose("\uBB50\u11A7x"), "\uBB50\u11A7x");
}

}  // namespace
}  // namespace core
