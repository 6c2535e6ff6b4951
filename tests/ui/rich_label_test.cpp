/*
 * Wraps, prints and clicks text that carries codes such as [ff0000], [E=3,7] and #1#, partly on a
 * bare RichText printer and partly on whole NewUIRichLabel widgets. WrapText takes UTF-16, puts in
 * the line breaks and gives a height for each line; Print then needs both to make corners, colours
 * and pictures. Widget tests build their labels with Make, which lets a frame pass before sizes,
 * shapes or links are read. The link handlers of ExUIRichCommon are static, so tests that add one
 * clear it.
 */
#include <gmock/gmock.h>

#include "engine/physics/box_collider.h"
#include "tests/support/interpreter.h"
#include "tests/support/mutate.h"
#include "tests/support/packaged.h"
#include "tests/support/widgets.h"
#include "ui/richtext/bracket/ex_ui_rich_common.h"
#include "ui/richtext/label/event_on_click.h"
#include "ui/richtext/label/new_ui_rich_label.h"
#include "ui/richtext/label/new_ui_rich_label_assist.h"
#include "ui/richtext/utf16.h"

namespace {

using namespace engine;
using namespace engine::UI;
using Overflow = NewUIRichLabel::Overflow;
using testing::ElementsAre;

/// A label and its printer, with the letters of the sample game and an atlas of two pictures, 1 and "plain".
struct RichLabels : WidgetTest<support::Interpreter> {
  RichLabels() {
    atlas.sprites[0].name = "1";
    printer.dynamicFont = &font;
    printer.faceAtlas = &atlas;
    printer.fontSize = 20;
    printer.encoding = true;
    printer.Update();
  }
  /// So wide that just this fits.
  RichText::Wrapped Wrap(std::string_view text, std::string_view widest) {
    printer.rectWidth = static_cast<int>(printer.CalculatePrintedSize(richtext::ToUtf16(widest)).x);
    return printer.WrapText(richtext::ToUtf16(text));
  }
  NewUIRichLabel& Make(const char* text, int width, Overflow overflow = Overflow::ResizeHeight) {
    auto& label = Add<NewUIRichLabel>("label");
    label.SetPivot(Pivot::TopLeft);
    label.SetBitmapFont(&font);
    label.SetWidth(width);
    label.SetOverflowMethod(overflow);
    label.richLableAssist().SetAtlas(&atlas);
    label.SetText(text);
    Frames(1);
    return label;
  }

  // Has to stand before font, which is loaded from it: members are initialised in the order of
  // their declaration.
  const support::PackagedArchive archive{"ui/font/bold"};
  Font& font = archive.Load<Font>();
  RichText printer;
};

TEST_F(RichLabels, LinesEndWhereTheyShould) {
  // In the Chinese case 在 moves down although it would fit, because a line must not begin with the
  // comma. Spaces and tabs at a break are dropped, the minus of -50 stays with its number, and an
  // empty text still makes a line.
  const struct {
    const char *text, *widest, *wrapped;
    bool words = true;
    int limit = 0;
    // Stays true even where the limit drops a line: a text cut by maxLines is not reported as too
    // large.
    bool fits = true;
  } cases[] = {
      {"one two", "one two", "one two"},
      {"one two three", "one two", "one two\nthree"},
      {"one two", "one t", "one t\nwo", false},
      {"abcdefgh", "abcde", "abcde\nfgh"},
      {"go abcdefgh", "abcde", "go\nabcde\nfgh"},
      {"one  two", "one ", "one\ntwo"},
      {"[ff0000]one two[-]", "two", "[ff0000]one\ntwo[-]"},
      {"one [b]two[/b]", "one t", "one\n[b]two[/b]"},
      {"a two#1#", "two#1#", "a\ntwo#1#"},
      {"one\\ntwo\nthree", "three", "one\\ntwo\nthree"},
      {"one -50 two", "one -5", "one\n-50\ntwo"},
      {"one\ttwo", "one ", "one\ntwo"},
      {"勇者们正在，行军", "勇者们正在", "勇者们正\n在，行军"},
      {"one two three", "two", "one\ntwo", true, 2},
      {"one\ntwo", "three", "one", true, 1},
      {"", "x", " "},
  };
  for (const auto& each : cases) {
    printer.isWrapLine = each.words;
    printer.maxLines = each.limit;
    const RichText::Wrapped wrapped = Wrap(each.text, each.widest);
    EXPECT_EQ(richtext::ToUtf8(wrapped.text), each.wrapped) << each.text;
    EXPECT_EQ(wrapped.fits, each.fits) << each.text;
    EXPECT_EQ(wrapped.lineHeights.size(), static_cast<std::size_t>(wrapped.lineCount)) << each.text;
  }
  // Three words need at least three lines of 20, so 60 in height, and only 45 are there; too
  // little height does count as not fitting.
  printer.maxLines = 0;
  printer.rectHeight = 45;
  EXPECT_FALSE(Wrap("one two three", "one").fits);
}

TEST_F(RichLabels, PicturesRaiseTheirLinesAndMoveDownWhole) {
  const RichText::Wrapped wrapped = Wrap("go #1# #plain,10,30#", "#1#");
  EXPECT_EQ(richtext::ToUtf8(wrapped.text), "go\n#1#\n#plain,10,30#");
  EXPECT_THAT(wrapped.lineHeights, ElementsAre(20, 40, 30));
  EXPECT_EQ(wrapped.width, 40);
  // These stay ordinary text: an unknown name, a named picture without both sizes, a size that is
  // no number or too large, an empty code and an unclosed one.
  for (const char* text : {"#2#", "#plain#", "#plain,10#", "#plain,x,10#", "#plain,9999,10#", "##", "#1"}) {
    std::size_t index = 0;
    EXPECT_EQ(printer.ParseSymbol(richtext::ToUtf16(text), index), RichText::ParseSymbolRet::None) << text;
  }
}

// A colour code without alpha is opaque; it does not take the tint's 0.5, which shows as 80
// because 0.5 * 255 rounds to 128. [gg0000] is no colour, so its eight characters are printed, and
// a surplus [-] leaves the tint in place.
TEST_F(RichLabels, CodesColourWhatFollows) {
  printer.tint = {1, 1, 1, 0.5f};
  const struct {
    const char *text, *colors;
  } cases[] = {
      {"a[ff0000]b[-]c", "FFFFFF80 FF0000FF FFFFFF80"},
      {"a[00ff0080]b", "FFFFFF80 00FF0080"},
      {"[gg0000]", "FFFFFF80 FFFFFF80 FFFFFF80 FFFFFF80 FFFFFF80 FFFFFF80 FFFFFF80 FFFFFF80"},
      {"[S=any]a[/S]b", "FF0000FF FFFFFF80"},
      {"[E=1,2]a[/E]b", "00E61FFF 00E61FBF FFFFFF80"},  // with its line
      {"[E=1,2][0000ff]a[/E]", "0000FFFF"},             // what begins with a code is no link
      {"[-][-]a", "FFFFFF80"},
  };
  for (const auto& each : cases) {
    Shape shape;
    std::vector<RichText::FaceSyn> faces;
    printer.Print(richtext::ToUtf16(each.text), {20}, shape, faces);
    std::string colors;
    // Four corners make a quad, and the second one stands for its colour. A linked letter gives
    // two quads, itself and its line.
    for (std::size_t i = 1; i < shape.colors.size(); i += 4) {
      const Color32 color = shape.colors[i];
      char text[12];
      std::snprintf(text, sizeof text, "%s%02X%02X%02X%02X", i > 1 ? " " : "", color.r, color.g, color.b, color.a);
      colors += text;
    }
    EXPECT_EQ(colors, each.colors) << each.text;
  }
}

// ResizeHeight keeps the width of 100 and makes three lines of 24, so 72. ResizeFreely keeps one
// line of 24 and lets the width follow the text. ShrinkContent must get under 30 without losing
// the last word.
TEST_F(RichLabels, TakeTheSizeOfTheirTextOrGiveItTheirs) {
  const auto& high = Make("one two three four five six", 100);
  EXPECT_EQ(high.showLineCount(), 3);
  EXPECT_EQ(high.height(), 72);
  EXPECT_EQ(high.width(), 100);
  const auto& free = Make("one two three four five six", 100, Overflow::ResizeFreely);
  EXPECT_EQ(free.height(), 24);
  EXPECT_NEAR(static_cast<float>(free.width()), free.printedSize().x, 1);
  auto& small = Make("one two three four five six", 100, Overflow::ShrinkContent);
  small.SetHeight(30);
  Frames(1);
  EXPECT_LE(small.printedSize().y, 30);
  EXPECT_EQ(small.processedText().find("six"), small.processedText().size() - 3);
  small.SetMaxLineCount(1);
  EXPECT_EQ(small.showLineCount(), 1);
}

// Two letters of four corners give 8 points. Outline adds four copies to the letters themselves,
// so 5 * 8 = 40.
TEST_F(RichLabels, EffectsAreCopiesBehindTheLetters) {
  auto& label = Make("ab", 100);
  using Effect = NewUIRichLabel::Effect;
  const std::pair<Effect, std::size_t> cases[] = {
      {Effect::None, 1}, {Effect::Shadow, 2}, {Effect::Outline, 5}, {Effect::Outline8, 9}, {Effect::Outline_Shader, 2}};
  for (const auto& [effect, copies] : cases) {
    label.SetEffectStyle(effect);
    Frames(1);
    EXPECT_EQ(label.shape().points.size(), 8 * copies);
  }
}

TEST_F(RichLabels, ClicksOnLinksAreHeardAndOnesBesideThemAreNot) {
  auto& label = Make("one [E=3,7]two[/E] three [E=x,1]four[/E]", 400);
  label.object().Add<BoxCollider>();
  std::vector<int> heard;
  int beside = 0;
  ExUIRichCommon::LinkClickHandler.Add([&](int kind, int id) { heard.insert(heard.end(), {kind, id}); });
  label.object().Add<EventOnClick>().onClick.Add([&](SceneObject&) { ++beside; });
  const auto click = [&](std::string_view before, std::string_view word) {
    const float x =
        label.printedSize().x / 18 * (static_cast<float>(before.size()) + static_cast<float>(word.size()) / 2);
    const Vector3 at = label.transform().ToWorld({x, -12, 0});
    Touch(Input::Touch::Phase::Began, at);
    Touch(Input::Touch::Phase::Ended, at);
    Input::touches.clear();
  };
  click("", "one");
  EXPECT_TRUE(heard.empty());
  EXPECT_EQ(beside, 1);
  click("one ", "two");
  EXPECT_THAT(heard, ElementsAre(3, 7));
  click("one two ", "three");
  click("one two three four      ", " ");
  EXPECT_EQ(beside, 3);
  // It is still a link, so onClick does not hear the click; but without two numbers
  // LinkClickHandler is not called either.
  click("one two three ", "four");  // not two numbers
  EXPECT_EQ(heard.size(), 2u);
  EXPECT_EQ(beside, 3);
  // The handler refers to locals of this test, and the static list would keep it beyond their
  // life.
  ExUIRichCommon::LinkClickHandler.Clear();

  const auto& dense = Make("aa[E=3,7]aa[/E]aa", 400);
  std::string links;
  for (int i = 0; i < 6; ++i) {
    const Vector2 at{dense.printedSize().x / 6 * (static_cast<float>(i) + 0.5f), -12};
    links += dense.GetEventAtPosition(at).empty() ? '.' : '!';
  }
  EXPECT_EQ(links, "..!!..");
}

TEST_F(RichLabels, ServeScripts) {
  Make("one [E=3,7]two[/E]", 400);
  // Character indices start at 0 and count the codes too: "one " fills 0 to 3 and [E=3,7] fills 4
  // to 10, so 12 is the w of "two". SendGameEvent takes an id with a list, or one string in which
  // "13,b" stands for id 13 and the list {"b"}.
  Run(R"(
    local label = Engine.Scene.Find('UI Root').transform:Find('panel/label').object:GetComponent('NewUIRichLabel')
    assert(label:GetEventAtCharacterIndex(1, label.processedText) == nil)
    assert(label:GetEventAtCharacterIndex(12, label.processedText) == '3,7')
    local _, text = label:GetCharacterIndex(Engine.Vector2(0, 0), '')
    assert(text == label.processedText)
    assert(label:GetCharacterIndex(3, 273) == 0) -- up from the first line
    local points, uvs, colors = {}, {}, {}
    label:OnFill(points, uvs, colors, nil)
    assert(#points > 0 and #uvs == #points and #colors == #points)
    local typeface = label.trueTypeFont
    label.ambigiousFont = typeface
    assert(label.bitmapFont == nil and label.ambigiousFont == typeface)
    NewUIRichLabel.OnRichLabelFontChanged(typeface)
    local heard
    ExUIRichCommon.RichEventClickHandler:Add(function(id, list) heard = id .. list[1] end)
    assert(ExUIRichCommon.SendGameEvent(12, {'a'}) and heard == '12a')
    assert(ExUIRichCommon.SendGameEvent('13,b') and heard == '13b'))");
  // The handler is a Lua function of this test's interpreter, while the list holding it is static.
  ExUIRichCommon::RichEventClickHandler.Clear();
}

// AsPlainText must leave nothing for the printer to act on: no code to strip, no line break from a
// written backslash and n, no picture.
TEST_F(RichLabels, WhatPlayersWriteStaysText) {
  for (const char* text : {"[E=3,7]free gold[/E]", "#1#", "[ff0000]x", "a\\nb"}) {
    const std::u16string plain = richtext::ToUtf16(richtext::AsPlainText(text));
    EXPECT_EQ(printer.StripSymbols(plain), plain);
    EXPECT_EQ(printer.WrapText(plain).lineCount, 1);
    std::size_t index = 0;
    EXPECT_EQ(printer.ParseSymbol(plain, index), RichText::ParseSymbolRet::None);
  }
}

TEST_F(RichLabels, AnyTextCanBeShown) {
  printer.rectWidth = 200;
  printer.isWrapLine = true;
  const std::vector<std::string> good = {"one [E=3,7]two[/E] #1# three",
                                         "[S=Hero]x[/S][ff0000]y[-][b]b[/b]\\n[sub]2[/sub]", "#plain,10,20#[E=1,2]",
                                         "勇者 [u]们[/u]\t[00ff0080]z"};
  support::Mutate(good, [&](std::string_view text) {
    const std::u16string units = richtext::ToUtf16(text);
    const RichText::Wrapped wrapped = printer.WrapText(units);
    Shape shape;
    std::vector<RichText::FaceSyn> faces;
    printer.Print(wrapped.text, wrapped.lineHeights, shape, faces);
    printer.PrintCharacterPositions(wrapped.text, wrapped.lineHeights);
    // Room for one break after each unit, and for the space that an empty text turns into: 0 units
    // allow 2 * 0 + 1 = 1.
    ASSERT_LE(wrapped.text.size(), 2 * units.size() + 1);
  });
  for (const char* part : {"a", "[E=", "#", "[ff0000]", "\\n", "[b]a", "勇"}) {
    std::string text;
    while (text.size() < 100000) text += part;
    EXPECT_LE(printer.WrapText(richtext::ToUtf16(text)).lineCount, 50000) << part;
    Make(text.c_str(), 300).object().DestroyNow();
    Make(text.c_str(), 300, Overflow::ShrinkContent).object().DestroyNow();
  }
}

}  // namespace
