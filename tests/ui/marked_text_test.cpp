/*
 * Tests marked text on its way from a string to widgets on the screen: two parsers, one for square
 * and one for angle brackets, then labels that lay the nodes out as pieces, take touches, scroll
 * and reuse pieces, and finally the events and custom tags behind links. Parser results are turned
 * into short strings and compared with tables. The label tests share one fixture, whose
 * constructor sets static hooks for fonts, pictures and styles and whose destructor clears them,
 * so that a test may replace a hook or switch on the pool without changing the next one. Many go
 * through Make, which runs a frame before the pieces are looked at.
 */
#include <gmock/gmock.h>

#include "common/events/client_event_manager.h"
#include "engine/ui/lumo_ex_tools.h"
#include "engine/ui/ui_particle_adapter_resolution.h"
#include "tests/support/mutate.h"
#include "tests/support/packaged.h"
#include "tests/support/widgets.h"
#include "ui/richtext/bracket/custom_label_manager.h"
#include "ui/richtext/bracket/ex_ui_draggable_panel.h"
#include "ui/richtext/bracket/ex_ui_rich_common.h"
#include "ui/richtext/bracket/ex_ui_rich_label.h"
#include "ui/richtext/bracket/ex_ui_rich_parser.h"
#include "ui/richtext/bracket/ex_ui_rich_raw_text.h"
#include "ui/richtext/bracket/ex_ui_rich_split.h"
#include "ui/richtext/bracket/ex_ui_rich_style.h"
#include "ui/richtext/bracket/ui_rich_parser.h"
#include "ui/richtext/label/rich_text.h"
#include "ui/richtext/utf16.h"
#include "ui/widgets/ui_label_on_click_event.h"

namespace {

using namespace engine;
using namespace engine::UI;
using testing::ElementsAre;

/// Each node in a few letters: text as it is, |picture width x height|, / for a line end; behind it what its tags say.
std::string Describe(const ExUIRichParser& parser) {
  std::ostringstream text;
  for (int i = 0; i < parser.GetNodeCount(); ++i) {
    const ExUIRichTextNodeEx& node = *parser.GetRichTextNode(i);
    if (i > 0) text << " ";
    if (node.mRichType == ExUIRichTypeNewLine) text << "/";
    if (node.mRichType == ExUIRichTypeText) text << richtext::ToUtf8(node.mText);
    if (node.mRichType == ExUIRichTypeImage) {
      text << "|" << richtext::ToUtf8(node.mImageSmybol) << " " << node.mWidth << "x" << node.mHeight << "|";
    }
    if (node.mFontInfo) text << "{" << RichText::EncodeColor(node.mFontInfo->color) << "}";
    if (node.mEventInfo) text << "{" << node.mEventInfo->mEventID;
    // The conditional yields a vector by value, which the loop keeps alive while it runs. A node
    // without an event gets an empty one, so nothing is dereferenced.
    for (const std::string& each : node.mEventInfo ? node.mEventInfo->mAcParam : std::vector<std::string>()) {
      text << "," << each;
    }
    if (node.mEventInfo) text << "}";
    if (node.mAlgin != ExUIAlign_AtDefault) text << "{align " << node.mAlgin << "}";
  }
  return text.str();
}

TEST(MarkedText, IsCutIntoRunsPicturesAndLineEnds) {
  // Text on the left, the nodes as Describe prints them on the right. A tag without its end stays
  // as text. Colour parts are clamped, so 999 becomes FF, and missing ones are 0; picture sizes
  // are held between 0 and 4096, and empty ones become 16. An empty event parameter is dropped:
  // "101,a,,b" leaves a and b. Where colours nest, the inner one wins for all of the outer run.
  const std::pair<const char*, const char*> cases[] = {
      {"abc", "abc"},
      {"a\nb\\nc", "a / b / c"},
      {"[F=255,0,0]red[/F] x", "red{FF0000}  x"},
      {"[F=255,0,0]red", "[F=255,0,0]red"},
      {"[F=1,2,3]a\nb", "[F=1,2,3]a"},
      {"[F=255,0,0]a[F=0,255,0]b[/F]c[/F]", "a{00FF00} b{00FF00} c{00FF00}"},
      {"[F=255,x,0]t[/F][F=999]u[/F]", "t{000000} u{FF0000}"},
      {"[I=]icon[/I][I=2,24,24]a[/I][I=2,,]b[/I]", "|icon 0x0| |a 24x24| |b 16x16|"},
      {"[I=2,-5,99999999]a[/I]", "|a 0x4096|"},
      {"[E=101,a,,b]go[/E][E=x]y[/E]", "go{101,a,b} y{16777215}"},
      {"a[E=,1]x[/E]tail", "a"},
      {"[S=a][/S]", ""},
      {"ab[c[F=1,2,3]x[/F]", "ab[c[F=1,2,3]x[/F]"},
      {"[L=x]y[/L]", "[L=x]y[/L]"},
      {"[A=1]t[/A]u", "t{align 1} u"},
      {"[F=1]a[S=x]b[/F]c[/S]", "a{010000} [S=x]b c[/S]"},
      {"勇[F=0,0,255]者[/F]们", "勇 者{0000FF} 们"},
  };
  // One parser serves all rows, so each parse has to drop the nodes of the one before.
  ExUIRichParser parser;
  for (const auto& [text, nodes] : cases) {
    // True means that there was text to read, not that nodes came of it: "[S=a][/S]" passes here
    // and yields none.
    EXPECT_TRUE(parser.ParseRichText(richtext::ToUtf16(text)));
    EXPECT_EQ(Describe(parser), nodes) << text;
  }
  EXPECT_FALSE(parser.ParseRichText(u""));
  EXPECT_EQ(parser.GetNodeCount(), 0);

  // Three nodes: x, y and z. The style tag opens at 1 and its end tag closes at 20, which makes 20
  // units. The z stands behind "[A=1]", at 12, and is one unit long. The node of z thus reports
  // the range of the style tag but the value of its own text.
  const std::u16string nested = u"x[S=a]y[A=1]z[/A][/S]";
  parser.ParseRichText(nested);
  const ExUIRichRawInfo& raw = parser.GetRichTextNode(2)->mRichRawInfo;  // an align tag keeps the one around it
  EXPECT_THAT((std::vector<int>{raw.mTagStart, raw.mTagLength, raw.mValueStart, raw.mValueLength}),
              ElementsAre(1, 20, 12, 1));
  EXPECT_FALSE(parser.IsSingleTextNode());
}

TEST(MarkedText, NoTextHarmsTheParser) {
  ExUIRichParser parser;
  const std::vector<std::string> good = {"[F=255,0,0]a[S=b]c\n[/S][/F]", "[E=101,a]go[I=1,24,24]x[/I][/E]\\n[A=2]z[/A]",
                                         "[S=[S=a]]b[/S][/S]", "<F=1>勇</F>[F=1,2,3][/F]"};
  // Runs both parsers over texts derived from the good ones. There is no expected result, only
  // rules that must hold for whatever comes in.
  support::Mutate(good, [&](std::string_view text) {
    const std::u16string units = richtext::ToUtf16(text);
    parser.ParseRichText(units);
    for (const ExUIRichTextNodeEx& node : parser.nodes()) {
      // The ranges count UTF-16 units, so they are held against the converted text and not against
      // the UTF-8 one. Whoever cuts the source by a range that ends behind it would read past its
      // end. A failed ASSERT leaves just this lambda.
      ASSERT_LE(node.mRichRawInfo.mValueStart + node.mRichRawInfo.mValueLength, static_cast<int>(units.size()));
    }
    // This parser reports bad numbers by throwing. The two types caught below are accepted
    // outcomes; another type is not caught here.
    UiRichParser angles;
    try {
      angles.ParseRichText(text);
    } catch (const std::invalid_argument&) {
    } catch (const std::overflow_error&) {
    }
  });
  // Each part is repeated up to at least 100000 bytes, which gives long plain runs, deep nesting
  // and lone begin or end tags. A parser that recursed for each tag or searched the rest again for
  // each bracket would show it here.
  for (const char* part : {"a", "[F=1]", "[", "\n", "[F=1]a[/F]", "[S=a][E=1][F=1]", "[/F]", "[I=1]a[/I]", "\\"}) {
    std::string text;
    while (text.size() < 100000) text += part;
    // Taken before the end tags are added, because the text grows in the loop. For "[F=1]" it is
    // 100000, so 20000 begin tags get 20000 end tags and the nesting is complete.
    const std::size_t half = text.size();
    if (std::string_view(part) == "[F=1]") {
      for (std::size_t i = 0; i < half / 5; ++i) text += "[/F]";
    }
    parser.ParseRichText(richtext::ToUtf16(text));
    EXPECT_LE(static_cast<std::size_t>(parser.GetNodeCount()), ExUIRichParser::kMostNodes) << part;
  }
}

TEST(MarkedText, IsKeptInSegments) {
  ExUIRichRawLineList list;
  const auto first = list.AddRawText(u"first"), last = list.AddRawText(u"last");
  // The last call passes a node that the list already holds. Its text then appears a second time,
  // before "last", and the first place is kept.
  EXPECT_TRUE(list.InsertHead(u"head") && list.InsertAfter(first, u"after") && list.InsertBefore(last, first));
  const ExUIRichRawLineList::Node other = std::make_shared<ExUIRichRawTextNode>(u"other");
  // Refused are an empty text, a neighbour that is not in the list and a null neighbour. The chain
  // of || reaches each call only because the one before returned false.
  EXPECT_FALSE(list.AddRawText(u"") || list.InsertBefore(other, last) || list.InsertAfter(nullptr, other));
  std::u16string all;
  for (int i = 0; i < list.GetCount(); ++i) all += list.GetRawTextNode(i)->GetText() + u" ";
  EXPECT_EQ(all, u"head first after first last ");
  // Inserting at 5, the end of "first", is allowed and gives "first!"; deleting 2 from 3 leaves
  // "fir!". With 4 letters left, 5 lies behind the end and is refused, and so is deleting from 4,
  // where no letter follows.
  EXPECT_TRUE(first->Insert(5, u"!") && first->DeleteText(3, 2));
  EXPECT_FALSE(first->Insert(5, u"!") || first->DeleteText(4, 1));
  EXPECT_EQ(first->GetText(), u"fir!");
}

TEST(MarkedText, InAngleBracketsIsReadAsWell) {
  // Colours become the label's own markup here. Their parts are cut to a byte and not clamped: 300
  // is 0x12C, of which 2C stays. A picture needs four numbers; with three, the whole text stays as
  // it is, including the well-formed colour tag behind it. A stray "<" has the same effect.
  const std::pair<const char*, const char*> cases[] = {
      {"<", "<"},
      {"a<F=255,0,300>b</F>c", "a [FF002C]b[-] c"},
      {"<I=1,2,3>x</I><F=1,2,3>y</F>", "<I=1,2,3>x</I><F=1,2,3>y</F>"},
      {"<I=1,2,3,4>x</I>y", "image x 2x3 y"},
      {"<E=7,a,b>go</E>", "7 a,b <go>"},
      {"a<b<F=1,2,3>c</F>", "a<b<F=1,2,3>c</F>"},
  };
  for (const auto& [text, nodes] : cases) {
    UiRichParser parser;
    parser.ParseRichText(text);
    std::string found;
    for (const auto& node : parser.richedList()) {
      if (!found.empty()) found += " ";
      // Pictures and events are told apart by their type. Whatever is neither is printed by its
      // text.
      if (const auto* const image = dynamic_cast<const RichNodeImage*>(node.get())) {
        found += "image " + image->symbol + " " + std::to_string(image->width) + "x" + std::to_string(image->height);
      } else if (const auto* const event = dynamic_cast<const RichNodeEvent*>(node.get())) {
        found += std::to_string(event->eventID) + " " + event->eventParam + " " + event->labelText;
      } else {
        found += node->text;
      }
    }
    EXPECT_EQ(found, nodes) << text;
  }
  // An event needs a parameter behind its number; without one the parser throws instead of leaving
  // the text as it is.
  EXPECT_THROW(UiRichParser().ParseRichText("<E=7>go</E>"), std::invalid_argument);
}

/// A label with the letters of the sample game, its emoticons and a few styles.
struct MarkedLabels : WidgetTest<> {
  MarkedLabels() {
    // Knows a single font name and returns null for others, so styles that name no font or a
    // different one are covered too. The hook is static and captures the fixture, which is why the
    // destructor has to take it back.
    ExUIRichCommon::GetFont = [this](const std::string& name) { return name == "bold" ? &font : nullptr; };
    // Reads the symbol as the number of frames: "2" gives "framed", then "plain". A test thus
    // chooses a still or a moving picture by its text alone. A symbol that is no number would make
    // stoi throw.
    ExUIRSImage::GetSpriteHandler = [this](const std::string& symbol, ExUIRSImage::Frames& frames, UIExFrameASprite&,
                                           const std::function<void()>&) {
      frames.clear();
      for (int i = 0; i < std::stoi(symbol); ++i) frames.push_back({&atlas, i % 2 ? "plain" : "framed"});
    };
    // Also holds entries that are easy to get wrong: a second "Large" with an empty frame, which
    // must not replace the first, an entry without a name and one without frames.
    ExUIRichStyle::ParserAllFontInfo(R"(<Styles>
      <A Name="DefaultEventStyle"><Frame><Fore Font="bold" Color="#0000FF"/><Press Color="#FF0000"/></Frame></A>
      <B Name="Large"><Frame><Fore Font="bold" Color="#00FF00" Size="48" Under_Line="1"/></Frame></B>
      <C Name="Blinks" Frame_Interval="1"><Frame><Fore Color="#00FF00"/></Frame><Frame><Fore Color="#FF00FF"/></Frame></C>
      <D Name="Large"><Frame/></D> <E><Frame/></E> <F Name="Empty"/>
    </Styles>)");
  }
  // The hooks, the styles and the pool switch are static and outlive the fixture. Left in place,
  // the lambdas would point to a destroyed object when the next test runs.
  ~MarkedLabels() override {
    ExUIRichStyle::ParserAllFontInfo("<Styles/>");
    ExUIRichCommon::GetFont = nullptr;
    ExUIRSImage::GetSpriteHandler = nullptr;
    ExUIRichCommon::RichEventClickHandler.Clear();
    RichLabelNodePool::UseRichNodePool = false;
  }
  // Width 0 means a single line, as multi-line is set only for a positive width. Each call adds
  // another label and leaves the earlier ones, so a test can compare two of them.
  ExUIRichLabel& Make(const char* text, int width = 0, int height = 0) {
    auto& label = Add<ExUIRichLabel>("label");
    label.SetFont(&font);
    label.SetMaxWidth(width);
    label.SetMaxHeight(height);
    label.SetMultiLine(width > 0);
    label.SetText(text);
    Frames(1);
    return label;
  }
  /// Where each piece is, and what it shows: "go 0,0" or "|2 10,-5|".
  static std::string Pieces(const ExUIRichLabel& label) {
    std::ostringstream text;
    for (const auto& piece : label.pieces()) {
      const ExUIRichTextNode& node = *piece->richNode();
      const bool isText = node.mRichType == ExUIRichTypeText;
      text << (text.tellp() > 0 ? " " : "") << (isText ? "" : "|")
           << richtext::ToUtf8(isText ? node.mText : node.mImageSmybol) << " " << node.mOffsetX << ","
           << std::lround(piece->transform().localPosition.y) << (isText ? "" : "|");
    }
    return text.str();
  }
  // Measures with the labels' own font, so that tests can ask for "room for four letters" without
  // writing down pixel counts that depend on the font.
  int WidthOf(std::string_view text) {
    const std::u16string units = richtext::ToUtf16(text);
    return ExUIRichCommon::GetStringWidth(units, static_cast<int>(units.size()), &font);
  }
  // Uses at(), so a missing piece throws and fails the test instead of reading behind the list.
  static Color ColorOf(const ExUIRichLabel& label, std::size_t piece) {
    return label.pieces().at(piece)->object().Get<Label>()->color();
  }

  // Has to stand before the font, which is loaded from it: members are built in this order and
  // destroyed in reverse.
  const support::PackagedArchive archive{"ui/font/bold"};
  Font& font = archive.Load<Font>();
};

TEST_F(MarkedLabels, PutTheirTextOnLines) {
  const int four = WidthOf("aaaa");
  // Room for four letters and a pixel: "aaaa", then "aa" with the picture, then "b" after the line
  // end. That makes three lines and four pieces, and the wider of the first two lines gives the
  // shown width.
  const ExUIRichLabel& wrapped = Make("aaaaaa[I=1,20,20]1[/I]\nb", four + 1);
  EXPECT_EQ(wrapped.GetRichLineList().GetLineCount(), 3);
  EXPECT_EQ(wrapped.GetShowWidth(), std::max(four, WidthOf("aa") + 20));
  EXPECT_EQ(wrapped.pieces().size(), 4u);
  EXPECT_EQ(Make("[I=1,50,20]1[/I]x", 50).pieces().size(), 1u);  // a picture needs a pixel more
  EXPECT_EQ(Make("\n\n", 50).GetShowHeight(), 4);
  EXPECT_EQ(Make("W", 5).GetRichLineList().GetLineCount(), 1);  // which stays empty: no letter has room
  const ExUIRichLabel& clipped = Make("a\nb\nc", 100, 30);
  EXPECT_EQ(clipped.GetShowHeight(), 30);
  const Panel& window = *clipped.transform().Find("Nodes")->object().Get<Panel>();
  // The region is a centre and a size: 100 by 30 hanging down from the origin has its centre at
  // 50, -15. The third line lies below it; its piece exists but its widget is not visible.
  EXPECT_EQ(window.baseClipRegion(), (Vector4{50, -15, 100, 30}));
  EXPECT_TRUE(clipped.pieces()[0]->object().Get<Label>()->visible());
  EXPECT_FALSE(clipped.pieces()[2]->object().Get<Label>()->visible());
}

TEST_F(MarkedLabels, KnowTheirSizeBeforeTheyAreShown) {
  SceneObject& hidden = panel.object().AddChild("hidden");
  hidden.SetActive(false);
  auto& label = hidden.Add<ExUIRichLabel>();
  label.SetFont(&font);
  // No frame runs here and the object is inactive, so the size has to come from setting the text
  // itself.
  label.SetText("hello");
  EXPECT_EQ(label.GetShowWidth(), WidthOf("hello"));
}

TEST_F(MarkedLabels, GrowAtTheirEnd) {
  ExUIRichLabel& label = Make("", 300);
  label.AddText("one ");
  const auto first = label.pieces()[0];
  // Angle brackets are accepted as input, but the label stores the text with square ones, as the
  // check of text() shows.
  label.AddText("<F=255,0,0>two</F>");
  label.AddText("\nthree");
  const std::string grown = Pieces(label);
  EXPECT_TRUE(first == label.pieces()[0]);
  EXPECT_EQ(label.text(), "one [F=255,0,0]two[/F]\nthree");
  // The label is multi-line already. Setting it again must leave each piece where growing put it,
  // or a text would move depending on how it came about.
  label.SetMultiLine(true);
  EXPECT_EQ(Pieces(label), grown);

  // A single line lies around its object, also after it has grown.
  ExUIRichLabel& single = Make("one");
  single.SetPivot(Pivot::Center);
  single.AddText(" two");
  EXPECT_EQ(single.pieces().size(), 2u);
  const float left = single.pieces()[0]->transform().localPosition.x;
  // With its pivot in the centre a line begins half its width to the left of the object. The width
  // may be odd, hence the tolerance of one.
  EXPECT_NEAR(left, static_cast<float>(-single.GetShowWidth()) / 2, 1);
  const float height = single.pieces()[0]->transform().localPosition.y;
  single.SetMultiLine(false);
  EXPECT_EQ(single.pieces()[0]->transform().localPosition, (Vector3{left, height, -1}));
}

TEST_F(MarkedLabels, PiecesLookAsTheirStylesSay) {
  // Five pieces: a style with its own size and colour, a style that does not exist, a colour tag,
  // plain text and a style with two frames. The unknown style and the plain text take the label's
  // colour.
  ExUIRichLabel& label = Make("[S=Large]a[u][/S][S=None]b[/S][F=255,255,255]c[/F]d[S=Blinks]e[/S]", 600);
  label.SetColor({1, 0, 0, 1});
  const auto widget = [&](std::size_t i) { return label.pieces().at(i)->object().Get<Label>(); };
  EXPECT_EQ(widget(0)->fontSize(), 48);
  // The outer pair comes from the style's underline. The "[u]" typed by the user gets a zero-width
  // space behind its bracket, so that the widget shows it as letters and does not take it as
  // markup.
  EXPECT_EQ(widget(0)->text(), "[u]a[\u200Bu][/u]");
  EXPECT_EQ(label.GetRichLineList().GetHeight(), 50);
  const Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, white{1, 1, 1, 1}, violet{1, 0, 1, 1};
  const Color wanted[] = {green, red, white, red, green};
  for (std::size_t i = 0; i < std::size(wanted); ++i) EXPECT_EQ(ColorOf(label, i), wanted[i]) << i;
  Frames(1, 2 * Clock::kFixedStep);
  EXPECT_EQ(ColorOf(label, 4), violet);
  // The alpha set here wins over the one in a colour: the 0.2 given below leaves the piece at 0.5.
  label.SetAlpha(0.5f);
  EXPECT_EQ(ColorOf(label, 3).a, 0.5f);
  label.SetColor({1, 0, 0, 0.2f});  // lays it out anew
  EXPECT_EQ(ColorOf(label, 3).a, 0.5f);
  label.SetAlpha(1);
  // Disabling changes the colour that is shown but not the one that is kept, so enabling brings
  // back the red.
  label.SetDisable(true);
  EXPECT_NEAR(ColorOf(label, 3).r, 0.11f, 0.001f);
  EXPECT_EQ(ColorOf(label, 2), white);
  label.SetDisable(false);
  EXPECT_EQ(ColorOf(label, 3), red);
}

TEST_F(MarkedLabels, StylesPlayTheirFramesAsOftenAsTheySay) {
  const auto play = [](int cycles) {
    ExUIRichTextNode node;
    node.mStyleInfo = std::make_shared<ExUIRichStyle>("Blinks");  // an interval of 1: each frame lasts two steps
    node.mStyleInfo->SetCyclePlayTimes(cycles);
    std::string frames;
    for (int i = 0; i < 9; ++i) {
      node.Activate();
      frames += std::to_string(node.frameIndex());
    }
    return frames;
  };
  // The index is noted after each step, so the first frame appears once and later ones twice. With
  // 0 the last frame stays after one pass; 1 adds one more pass, "0110011", and then stays; -1
  // goes on without end.
  EXPECT_EQ(play(0), "011111111");
  EXPECT_EQ(play(1), "011001111");
  EXPECT_EQ(play(-1), "011001100");
  EXPECT_FALSE(ExUIRichStyle("unknown").GetHead());
}

TEST_F(MarkedLabels, AnEffectDrawsEyesToTheirPicture) {
  ExUIRichLabel& label = Make("");
  label.EnableEmphasize();  // there is none to copy yet
  auto& effect = Add<UIParticleSystem>("effect");
  effect.SetWidth(100);
  effect.SetHeight(100);
  ExUIWidget::InitBreathEffect(&effect.object());
  // Now there is an effect but no sprite to fit it to, so no child may appear.
  label.EnableEmphasize();  // and no picture
  EXPECT_FALSE(label.transform().Find("label_emEffect"));
  Sprite& sprite = Add<Sprite>("picture", {5, 0, 0}, &label.object());
  sprite.SetWidth(200);
  sprite.SetHeight(100);
  label.EnableEmphasize();
  const Transform* const copy = label.transform().Find("label_emEffect");
  ASSERT_TRUE(copy);
  // The copy is stretched to the sprite: 200 over 100 across and 100 over 100 down, which gives 2
  // and 1. It also takes the sprite's position.
  EXPECT_EQ(copy->localScale, (Vector3{2, 1, 1}));
  EXPECT_EQ(copy->localPosition, (Vector3{5, 0, 0}));
  EXPECT_TRUE(copy->object().active());
  // Only switches the copy off. The object stays, which is why the pointer may still be used on
  // the next line.
  label.CancelEmphasize();
  EXPECT_FALSE(copy->object().active());
}

TEST_F(MarkedLabels, PicturesMove) {
  ExUIRichLabel& label = Make("[I=1,20,20]2[/I]", 100);
  const auto& sprite = *label.pieces()[0]->object().Get<UIExFrameASprite>();
  std::string seen;
  for (int i = 0; i < 5; ++i) {
    // Notes the first letter of the sprite's name, f for "framed" and p for "plain". At 0.2
    // seconds a look, each frame is seen twice before the next, and the second is followed by the
    // first again.
    seen += sprite.spriteName()[0];
    Frames(1, 0.2f);
  }
  EXPECT_EQ(seen, "ffppf");
  label.SetImageClipCircle();
  label.ImageClipCircle();
  Frames(1);
  EXPECT_EQ(sprite.shape().points.size(), 72u);
  label.SetColor({1, 0, 0, 1});
  // The round outline belongs to the label, not to single pictures: it has to survive the new
  // colour and reach a picture that is added later.
  label.AddText("[I=1,20,20]1[/I]");
  Frames(1);
  for (const auto& piece : label.pieces()) {
    EXPECT_EQ(piece->object().Get<UIExFrameASprite>()->shape().points.size(), 72u);
  }
}

TEST_F(MarkedLabels, PicturesWaitForOneAtlasAfterTheOther) {
  int here = 0;
  std::function<void()> come;
  // Gives no frames on the first two requests and keeps the callback instead, as if an atlas were
  // still loading. The third request is answered.
  ExUIRSImage::GetSpriteHandler = [&](const std::string&, ExUIRSImage::Frames& frames, UIExFrameASprite&,
                                      std::function<void()> complete) {
    if (here == 2) frames = {{&atlas, "plain"}};
    if (here < 2) come = std::move(complete);
  };
  const ExUIRichLabel& label = Make("[I=1,20,20]1[/I]", 100);
  // The callback is moved out before it is called, because the call asks for the picture again and
  // may store a new one in come. Clearing it afterwards would lose that one. The loop runs twice:
  // here becomes 1, then 2, and then nothing is left to wait for.
  for (; come; std::exchange(come, nullptr)()) ++here;
  EXPECT_EQ(label.pieces()[0]->object().Get<UIExFrameASprite>()->spriteName(), "plain");
}

TEST_F(MarkedLabels, ClicksOnLinksAreHeard) {
  std::string heard;
  ExUIRichCommon::RichEventClickHandler.Add([&](int id, const std::vector<std::string>& list) {
    heard += std::to_string(id) + (list.empty() ? "" : list[0]) + " ";
  });
  // The width breaks the link after three letters: "aaaa", "bbb", "bbb" and "cc". Pieces 1 and 2
  // are one link on two lines.
  ExUIRichLabel& label = Make("aaaa[E=7,x]bbbbbb[/E]cc", WidthOf("aaaabbb"), 100);
  ASSERT_EQ(label.pieces().size(), 4u);
  const auto at = [&](std::size_t i) {
    return label.pieces()[i]->object().Get<Label>()->transform().ToWorld({10, -10, 0});
  };
  const int depth = label.pieces()[1]->object().Get<Label>()->depth();
  Touch(Input::Touch::Phase::Began, at(1));
  const Color red{1, 0, 0, 1}, blue{0, 0, 1, 1};
  EXPECT_EQ(ColorOf(label, 2), red);  // all of the link is pressed
  Touch(Input::Touch::Phase::Ended, at(1));
  EXPECT_EQ(ColorOf(label, 2), blue);
  EXPECT_EQ(heard, "7x ");
  for (const std::size_t beside : {0u, 3u}) {
    Touch(Input::Touch::Phase::Began, at(beside));
    Touch(Input::Touch::Phase::Ended, at(beside));
  }
  EXPECT_EQ(heard, "7x ");
  // Laying the same text out again and again must not push its pieces further up.
  for (int i = 0; i < 3; ++i) label.SetMultiLine(true);
  EXPECT_EQ(label.pieces()[1]->object().Get<Label>()->depth(), depth);
  EXPECT_EQ(label.pieces()[0]->object().Get<Label>()->depth(), 2);
  // The link may change the text that it is in.
  ExUIRichCommon::RichEventClickHandler.Add([&](int, const std::vector<std::string>&) { label.SetText("gone"); });
  Frames(1);
  // The text changes while the end of the touch is handled. Its position has been worked out
  // before that, from a piece that the new text may take away.
  Touch(Input::Touch::Phase::Began, at(1));
  Touch(Input::Touch::Phase::Ended, at(1));
  EXPECT_EQ(label.pieces().size(), 1u);
}

TEST_F(MarkedLabels, ReuseTheirPiecesAlsoThoseOfOthers) {
  const auto count = [&](const ExUIRichLabel& label) { return label.transform().Find("Nodes")->childCount(); };
  ExUIRichLabel& label = Make("a[I=1,20,20]1[/I]b", 100);
  label.SetText("c");
  label.SetText("d[I=1,20,20]2[/I]e");
  // Two texts and a picture, as at the start: the pieces of the first text are used again and none
  // are added to them.
  EXPECT_EQ(count(label), 3u);
  RichLabelNodePool::UseRichNodePool = true;
  RichLabelNodePool& pool = RichLabelNodePool::instance();
  ExUIRichLabel& other = Make("a[I=1,20,20]1[/I]b", 100);
  // Counts the labels that are free. Two are in use here; "c" needs one and gives the other back,
  // so 19 are free and a single child remains.
  EXPECT_EQ(pool.labelCount(), 18u);
  other.SetText("c");
  EXPECT_EQ(pool.labelCount(), 19u);
  EXPECT_EQ(count(other), 1u);
  // Sets the stock to this number, here by shrinking it from 19 to 5. The destroyed label then
  // returns its one piece, which makes 6.
  pool.PreloadNode(5);
  EXPECT_EQ(pool.labelCount(), 5u);
  EXPECT_EQ(pool.spriteCount(), 5u);
  other.object().DestroyNow();
  EXPECT_EQ(pool.labelCount(), 6u);
}

TEST_F(MarkedLabels, WhateverHappensToTheirPiecesTheyShowTheLatestText) {
  ExUIRichLabel& label = Make("one");
  SceneObject& piece = label.pieces().at(0)->object();
  // Takes the widget away behind the label's back. The next text must not write to it.
  piece.Destroy(*piece.Get<Label>());
  Frames(1);
  label.SetText("two");
  EXPECT_EQ(label.pieces().at(0)->object().Get<Label>()->text(), "two");
  // Changes the text from within SetText. The inner call is the later one, so "four" has to remain
  // when the outer one returns. Further below a piece even destroys itself at this point.
  piece.Add<support::OnHidden>().act = [&] { label.SetText("four"); };
  label.SetText("three");
  EXPECT_EQ(Pieces(label), Pieces(Make("four")));
  SceneObject& last = label.pieces().at(0)->object();
  last.Add<support::OnHidden>().act = [&] { last.DestroyNow(); };
  label.SetText("five");
  EXPECT_EQ(Pieces(label), Pieces(Make("five")));
}

TEST_F(MarkedLabels, TwoOnOneObjectKeepTheirPieces) {
  const ExUIRichLabel& label = Make("a", 100);
  // Both labels sit on the same object, so finding pieces by the object alone would let the second
  // take those of the first.
  ExUIRichLabel& other = label.object().Add<ExUIRichLabel>();
  other.SetFont(&font);
  other.SetText("b");
  Frames(1);
  EXPECT_TRUE(label.pieces()[0] && other.pieces()[0]);
  const SceneObject& copy = Scene::Clone(label.object(), &panel.object());
  EXPECT_EQ(copy.transform().childCount(), 2u) << "what the original showed is still there";
}

TEST_F(MarkedLabels, KnowWhatLiesWhere) {
  // Six letters fit on a line, which gives letters 0 to 5, letters 6 to 11 with the line end at
  // 12, and "b" at 13 with the link at 14.
  const ExUIRichLabel& label = Make("aaaaaaaaaaaa\nb[E=1]link[/E]", WidthOf("aaaaaa"));
  const ExUIRichLineList& lines = label.GetRichLineList();
  EXPECT_EQ(lines.GetShowLine(6).lineIndex, 1);   // the end of a wrapped line is the begin of the next
  EXPECT_EQ(lines.GetShowLine(12).lineIndex, 1);  // that of another one is its own
  EXPECT_EQ(lines.GetShowLine(12).charIndex, 6);
  EXPECT_EQ(lines.GetShowLine(99).line, nullptr);
  EXPECT_EQ(lines.GetCharLength(), 15);  // a line end and a link are one each
  EXPECT_EQ(lines.GetRawIndexAtCharIndex(5), 5);
  EXPECT_EQ(lines.GetCharIndexAtRawIndex(5), 5);
  EXPECT_EQ(lines.GetRichNodeAtCharIndex(14)->mText, u"link");
  EXPECT_EQ(lines.GetShowNode(13)->mText, u"b");
  EXPECT_EQ(lines.GetLineIndex(13), 2);
  EXPECT_EQ(lines.GetLineIndex(99), -1);
  const ExUIRichLineNode& first = *lines.GetLineNode(0);
  const int wide = first.GetCharWidth(0, 1);
  // The middle of a letter decides: up to half its width the place before it is meant, a pixel
  // further the one behind it.
  EXPECT_EQ(first.GetCharIndexByX(wide / 2), 0);
  EXPECT_EQ(first.GetCharIndexByX(wide / 2 + 1), 1);
  ExUIRichLineList selected;
  auto node = std::make_shared<ExUIRichTextNode>();
  node->mRichType = ExUIRichTypeText;
  node->mOtherFont = &font;
  node->SetText(u"aaaaa");
  selected.AddLine().AddRichNode(node);
  // Ten are asked for from 2 on, but only three of the five letters are left; the result is the
  // number really selected. The marking begins behind the two letters before it.
  EXPECT_EQ(selected.SetSelect(2, 10), 3);
  EXPECT_EQ(node->selection().offsetX, WidthOf("aa"));
}

TEST_F(MarkedLabels, ScrollInTheirWindow) {
  std::string text = "0";
  for (int i = 1; i < 20; ++i) text += "\n" + std::to_string(i);
  auto& label = Add<ExUIRichLabel>("label");
  label.SetFont(&font);
  label.SetAllowTurn(true);
  label.SetMaxWidth(200);
  label.SetMaxHeight(100);
  label.SetMultiLine(true);
  label.SetText(text);
  Frames(1);
  ASSERT_TRUE(label.draggablePanel());
  const auto seen = [&] {
    std::string lines;
    for (const auto& piece : label.pieces()) {
      if (piece->object().Get<Label>()->visible()) lines += richtext::ToUtf8(piece->richNode()->mText) + " ";
    }
    return lines;
  };
  EXPECT_EQ(seen(), "0 1 2 3 ");
  label.MoveToBottom();
  Frames(1);
  EXPECT_EQ(seen(), "16 17 18 19 ");
  const SceneObject& window = label.transform().Find("Nodes")->object();
  // Plays one finger in four even steps. The touches are cleared at the end, so that the frames
  // run later do not see it any more. A negative way pulls the text down, towards its begin.
  const auto drag = [&](float way) {
    const Vector3 from = label.transform().ToWorld({100, -50, 0}), to = label.transform().ToWorld({100, -50 + way, 0});
    Touch(Input::Touch::Phase::Began, from);
    for (int i = 1; i <= 4; ++i) Touch(Input::Touch::Phase::Moved, Lerp(from, to, static_cast<float>(i) / 4));
    Touch(Input::Touch::Phase::Ended, to);
    Input::touches.clear();
  };
  const float bottom = window.transform().localPosition.y;
  drag(-60);
  EXPECT_LT(window.transform().localPosition.y, bottom - 50);
  label.draggablePanel()->MoveToTop();
  drag(-60);  // beyond the top: it comes back
  Frames(60);
  EXPECT_EQ(seen(), "0 1 2 3 ");
  const Vector3 finger = label.transform().ToWorld({100, -50, 0});  // under which its panel closes
  Touch(Input::Touch::Phase::Began, finger);
  for (int i = 0; i < 60; ++i) Touch(Input::Touch::Phase::Moved, label.transform().ToWorld({100, -90, 0}));
  // The panel goes off between the moves and the end of the touch. The text was pulled beyond its
  // top and still has to find its way back once the panel is on again.
  panel.object().SetActive(false);
  Touch(Input::Touch::Phase::Ended, finger);
  Input::touches.clear();
  panel.object().SetActive(true);
  Frames(60);
  EXPECT_EQ(seen(), "0 1 2 3 ");
  // An odd height puts the centre of the window at half a pixel, -50.5. Twenty rounds of dragging
  // and returning would let a rounding error add up; the window has to be exactly where it was.
  label.SetMaxHeight(101);
  for (int i = 0; i < 20; ++i) {
    drag(-30);
    label.MoveToBottom();
  }
  EXPECT_EQ(window.transform().localPosition.y + window.Get<Panel>()->finalClipRegion().y, -50.5f);
  label.SetMaxHeight(0);  // all of it is seen, from its begin
  EXPECT_EQ(window.transform().localPosition, Vector3());
  label.SetMaxHeight(100);
  label.SetIsDraggable(true);
  label.MoveToBottom();
  label.SetIsDraggable(false);
  label.SetText("new");
  EXPECT_EQ(window.transform().localPosition, Vector3());
}

TEST_F(MarkedLabels, LongTextsAreShownInTime) {
  for (const char* part : {"a", "勇", "\n", "[F=1]a[/F]", "[I=1,9,9]1[/I]"}) {
    std::string text;
    while (text.size() < 100000) text += part;
    ExUIRichLabel& label = Make(text.c_str(), 300, 200);
    EXPECT_LE(label.pieces().size(), ExUIRichParser::kMostNodes);
    // Removed before the next round, so that no frame has to carry the pieces of the earlier
    // texts.
    label.object().DestroyNow();
  }
}

TEST_F(MarkedLabels, AnyNumberMayBeSet) {
  ExUIRichLabel& label = Make("a\nb", 300, 200);
  // The smallest and the largest int overflow as soon as something is added to them or their sign
  // is turned. Only the largest makes the label multi-line. The values are also cast to enums that
  // have no such entry.
  for (const int number : {std::numeric_limits<int>::min(), std::numeric_limits<int>::max(), -1}) {
    label.SetPivot(static_cast<Pivot>(number));
    label.SetMultiLine(number > 0);
    label.SetMaxWidth(number);
    label.SetMaxHeight(number);
    label.SetLineInterval(number);
    label.SetDepth(number);
    label.MoveAtLineIndex(number);
    label.upturnLine();
    label.SetAlign(static_cast<ExUIAlign>(number));
    label.SetText("[A=" + std::to_string(number) + "]c\nd[/A]");
    label.GetOffsetY();
    label.DeleteChars(number, number);
    Frames(1);
  }
  SUCCEED();
}

TEST_F(MarkedLabels, TextsAreCutWhereTheyStopFitting) {
  const auto cut = [&](const char* text, std::string_view room) {
    // Tags take no room, and those still open at the cut get their end tags: three letters of room
    // keep "a" and two coloured ones. A picture that does not fit ends the text, even if the
    // letter behind it would fit, and so does a line end. Without a font the text comes back as it
    // is.
    return GetRichSplitAtLength(text, &font, WidthOf(room));
  };
  EXPECT_EQ(cut("aaaa", "aaa"), "aaa");
  EXPECT_EQ(cut("a[F=255,0,0]aaa[/F]a", "aaa"), "a[F=255,0,0]aa[/F]");
  EXPECT_EQ(cut("[S=x]a[E=1]aaa[/E][/S]", "aa"), "[S=x]a[E=1]a[/E][/S]");
  EXPECT_EQ(cut("a[I=1,900,9]x[/I]a", "aaaa"), "a");
  EXPECT_EQ(cut("a\na", "aaaa"), "a");
  EXPECT_EQ(cut("[F=1]a", "aaaaaaaa"), "[F=1]a");
  EXPECT_EQ(GetRichSplitAtLength("[S=x]", nullptr, 5), "[S=x]");
}

struct LabelLinks : support::World {};

TEST_F(LabelLinks, AreClientEvents) {
  using Game::Common::ClientEventManager;
  auto& manager = Game::Common::CustomLabelManager::GetInstance();
  std::string heard;
  ClientEventManager::GetInstance().RegisterEvent(1203, [&](const Game::Common::ClientEvent& event) {
    heard += event.GetParameter<std::string>(0) + "," + event.GetParameter<std::string>(1) + " ";
  });
  UILabelOnClickEvent::EventHandler(1203, {"1203", "abc"});
  // The listener is registered for 1203 alone, so this click must leave no trace in what was
  // heard.
  UILabelOnClickEvent::EventHandler(0, {"0", "abc"});
  EXPECT_EQ(heard, "1203,abc ");
  // A tag is replaced by what it encloses, in both kinds of brackets and several times in a text.
  // One with the single letter k stays as it is, and so does one whose end tag stands inside its
  // begin tag.
  const std::pair<const char*, const char*> cases[] = {{"a[S=key]b[/S]c", "abc"},
                                                       {"<S=key>b</S><S=two>c</S>", "bc"},
                                                       {"[S=k]b[/S]", "[S=k]b[/S]"},
                                                       {"[S=key[/S]]b", "[S=key[/S]]b"},
                                                       {"", ""}};
  for (const auto& [text, plain] : cases) EXPECT_EQ(manager.OnCustomModifier(text), plain) << text;
}

}  // namespace
