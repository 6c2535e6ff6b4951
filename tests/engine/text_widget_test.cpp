/*
 * Checks how text is measured, broken into lines, shown by labels and edited in input fields,
 * along with the drop-down list. Texts adds a packaged font to the widget fixture, and AddLabel
 * builds the labels that the later tests use directly or turn into fields. Expected widths come
 * from laying out a part of the same text, so they follow the font instead of being fixed numbers.
 * Fields are driven either through the static Input state and a frame, or by calling OnInput and
 * OnKey directly.
 */
#include "core/utf8.h"
#include "engine/physics/box_collider.h"
#include "engine/ui/event_listener.h"
#include "engine/ui/input_field.h"
#include "engine/ui/lumo_ex_tools.h"
#include "engine/ui/popup_list.h"
#include "tests/support/packaged.h"
#include "tests/support/widgets.h"

namespace engine::UI {
namespace {

using Widgets = WidgetTest<>;

TEST_F(Widgets, ACopyOfAnOpenListChoosesForItself) {
  const support::PackagedArchive archive{"ui/font/bold"};
  Widget& field = Add<Widget>("field");
  PopupList& list = field.object().Add<PopupList>();
  list.font = &archive.Load<Font>();
  list.items = {"a", "b"};
  list.Show();
  // The clone is made while the list is open, so its rows are copied too. Pressing the copied "b"
  // must not reach the original, whose value stays empty.
  SceneObject& copy = Scene::Clone(field.object(), &panel.object());
  EventListener::Get(copy.transform().Find("Drop-down List/b")->object()).OnPress(true);
  EXPECT_EQ(list.value(), "");
  Frames(1);
  EXPECT_EQ(copy.transform().childCount(), 0u);  // it begins closed

  SceneObject& row = list.transform().Find("Drop-down List/a")->object();
  // The original list is still open. Its row loses the sprite that a hover would colour, and the
  // frame lets the removal take effect.
  row.Destroy(*row.Get<Sprite>());
  Frames(1);
  EventListener::Get(row).OnHover(true);  // there is nothing left to highlight
}

struct Texts : Widgets {
  Label& AddLabel(std::string text, Label::Overflow overflow, int width, int height) {
    Label& label = Add<Label>("label");
    label.SetFont(&font);
    label.SetFontSize(20);
    label.SetOverflow(overflow);
    label.SetWidth(width);
    label.SetHeight(height);
    label.SetText(std::move(text));
    return label;
  }
  // Must stay above font, whose initializer loads from it; members are initialized in the order of
  // their declaration.
  const support::PackagedArchive archive{"ui/font/bold"};
  Font& font = archive.Load<Font>();
};

TEST_F(Texts, HaveABoxForEachLetterThatNoTypefaceHas) {
  // Compares advance and box but not the place in the texture. A letter that agrees with □ in all
  // five counts as shown by the box.
  const auto look = [&](char32_t letter) {
    const Font::Glyph glyph = font.Find(letter, 20);
    return std::tuple(font.Advance(letter), glyph.left, glyph.bottom, glyph.width, glyph.height);
  };
  const auto count = [&](std::u32string_view text) {
    return std::ranges::count_if(text, [&](char32_t letter) { return look(letter) == look(U'□'); });
  };
  // The string has 16 letters, so every one of them must fall back to the box, and in the next
  // string none.
  EXPECT_EQ(count(U"😀🎉❤שสნក⏰♻⬆ə₽♫〜℃‾"), 16);
  EXPECT_EQ(count(U"★ñЖ♥한ảế♀♪←șţ฿€"), 0);
  for (const auto& [letter, plain] : {std::pair{U'ț', U't'}, {U'ǎ', U'a'}, {U'𝓜', U'M'}}) {
    EXPECT_EQ(look(letter), look(plain)) << "a plainer one can still be read";
  }
  EXPECT_EQ(font.Advance(0x200D), 0) << "what joins emoji is not seen";
}

TEST_F(Texts, BreakBetweenWordsAndWithinChinese) {
  // Writes each line followed by "|", and "!" at the end if the layout is not complete. A width of
  // 0 sets no limit, so then only line ends break the text.
  const auto lines = [&](std::string_view text, float width, int most = 0) {
    const TextLayout layout(text, {&font, 20, {}, width, most, true, true});
    std::string found;
    for (const TextLayout::Line& line : layout.lines()) {
      for (std::size_t i = line.begin; i < line.end; ++i) core::AppendUtf8(found, layout.letters()[i].character);
      found += "|";
    }
    return found + (layout.complete() ? "" : "!");
  };
  const auto width = [&](std::string_view text) {
    return TextLayout(text, {&font, 20, {}, 0, 0, true, true}).size().x;
  };
  // The space stays at the end of the first line although the width has room just for "the quick"
  // and 1 more.
  EXPECT_EQ(lines("the quick fox", width("the quick") + 1), "the quick |fox|");
  EXPECT_EQ(lines("the\nquick", 0), "the|quick|");
  // The minus sign would still fit on the first line, but it must not be parted from its number.
  EXPECT_EQ(lines("rage -50", width("rage -") + 1), "rage |-50|");
  // A word wider than a whole line is split, and the layout then counts as incomplete.
  EXPECT_EQ(lines("unbreakable", width("unbreak") + 1), "unbreak|able|!");
  // The long word first moves to a line of its own and is split there. "W" needs more room than
  // the "i " that was left behind, so it goes on to the third line.
  EXPECT_EQ(lines("i unbreakWable", width("i unbreak") + 1), "i |unbreak|Wable|!");
  EXPECT_EQ(lines("the quick brown fox", width("the quick") + 1, 1), "the quick |!");
  EXPECT_EQ(lines("英雄联盟，开始", width("英雄联") + 1), "英雄联|盟，开|始|");
  // A closing mark may not begin a line, so 联 moves down with it although it would fit. In the
  // next case an opening mark may not end one.
  EXPECT_EQ(lines("英雄联”盟", width("英雄联") + 1), "英雄|联”盟|");
  EXPECT_EQ(lines("英雄（联盟", width("英雄（") + 1), "英雄|（联盟|");
  EXPECT_EQ(lines("[ff0000]a[-]b[b]c[/b][x]", 0), "abc[x]|");

  // GetSplitAtLength is given no size, so the default must equal the 20 that width() measures
  // with.
  font.defaultSize = 20;  // a tag takes no room, and what only looks like one does
  EXPECT_EQ(LumoExTools::GetSplitAtLength("[ff0000]中[-]文", &font, 25), "[ff0000]中");
  // The cast drops the fraction, which is less than 1, so adding 2 still leaves some room to
  // spare.
  EXPECT_EQ(LumoExTools::GetSplitAtLength("[中文]a", &font, static_cast<int>(width("[中")) + 2), "[中");
}

TEST_F(Texts, OverflowAsTheLabelSays) {
  const std::string text = "Many words that need several lines in a small label";
  const Label& shrunk = AddLabel(text, Label::Overflow::ShrinkContent, 120, 40);
  EXPECT_LT(shrunk.finalFontSize(), 20);
  EXPECT_LE(shrunk.printedSize().y, 40.5f);
  const Label& clamped = AddLabel(text, Label::Overflow::ClampContent, 120, 50);
  EXPECT_EQ(clamped.finalFontSize(), 20);
  EXPECT_LE(clamped.printedSize().y, 50);
  const Label& high = AddLabel(text, Label::Overflow::ResizeHeight, 120, 10);
  EXPECT_GT(high.height(), 80);
  EXPECT_EQ(high.width(), 120);
  const Label& free = AddLabel(text, Label::Overflow::ResizeFreely, 10, 10);
  EXPECT_EQ(free.width(), static_cast<int>(std::ceil(free.printedSize().x)));
  Label& notice = AddLabel(text, Label::Overflow::ResizeFreely, 10, 10);
  notice.SetMaxWidth(120);
  EXPECT_LE(notice.width(), 120);
  // Wrapped at the same 120, both labels break into the same lines and so get the same height.
  EXPECT_EQ(notice.height(), high.height());
}

TEST_F(Texts, HiddenOnesFollowLettersThatMove) {
  const Label& seen = AddLabel("2", Label::Overflow::ResizeFreely, 10, 10);
  Label& hidden = AddLabel("2", Label::Overflow::ResizeFreely, 10, 10);
  Frames(1);
  hidden.object().SetActive(false);
  // A copy, because the next frames rewrite the label's shape.
  const auto before = seen.shape().uvs;
  const int side = font.texture().width();
  // Each size adds another glyph until the texture has to grow. The letters then have other
  // coordinates in it, which a label that is off at that moment must catch up with later.
  for (int size = 30; font.texture().width() == side; ++size) font.Find(U'A', size);
  Frames(1);
  EXPECT_NE(seen.shape().uvs, before);
  hidden.object().SetActive(true);
  Frames(1);
  EXPECT_EQ(hidden.shape().uvs, seen.shape().uvs);
  EXPECT_EQ(font.Find(U'.', 2 * Texture::kLargest).width, 0);  // no texture has room for letters of that size
}

TEST_F(Texts, LinksAreFoundUnderAPoint) {
  Label& label = AddLabel("see [url=12,shop]here[/url] now", Label::Overflow::ResizeFreely, 10, 10);
  Frames(1);
  const Vector4 at = label.sides();
  // Turns a share of the label's width into a world point: 0 is the left side, 1 the right. A
  // tenth lies in "see", the middle in "here".
  const auto url = [&](float share) { return label.UrlAt(label.transform().ToWorld({Lerp(at.x, at.z, share), 0, 0})); };
  EXPECT_EQ(url(0.1f), "");
  EXPECT_EQ(url(0.5f), "12,shop");
  EXPECT_EQ(url(0.95f), "");
  EXPECT_EQ(label.CharacterIndexAt(label.transform().ToWorld({at.z + 50, 0, 0}), true), -1);
}

TEST_F(Texts, AFieldTakesWhatItsValidationAllows) {
  Label& label = AddLabel("", Label::Overflow::ClampContent, 200, 30);
  label.object().Add<BoxCollider>();
  InputField& field = label.object().Add<InputField>();
  field.validation = InputField::Validation::Integer;
  field.characterLimit = 4;
  std::string submitted;
  field.onSubmit.Add([&] { submitted = field.value(); });
  Frames(1);
  // Input keeps what is set until it is cleared, so the text and key are given for one frame and
  // then taken back. A key of 0 means none.
  const auto type = [&](const char* text, int key) {
    Input::typed = text;
    Input::pressed.clear();
    if (key) Input::pressed.insert(key);
    Frames(1);
    Input::typed.clear();
    Input::pressed.clear();
  };
  type("1", 0);
  EXPECT_EQ(field.value(), "");  // nobody has chosen it
  Click(label.object());
  // The validation leaves "-12", Backspace makes it "-1", and of "345" the limit of four letters
  // lets in "34".
  type("-1a2[b]", 0);
  type("", Input::kBackspace);
  type("345", 0);
  EXPECT_EQ(label.text(), "-134");
  type("", Input::kReturn);
  EXPECT_EQ(submitted, "-134");
  EXPECT_FALSE(field.isSelected());
}

TEST_F(Texts, AFieldGoesOnWhereItIsTouchedAndKeepsTheWordsOfPastedLinesApart) {
  Label& label = AddLabel("", Label::Overflow::ClampContent, 200, 30);
  label.object().Add<BoxCollider>();
  InputField& field = label.object().Add<InputField>();
  field.SetValue("tonight");
  Frames(1);
  // One unit to the right of the text's start, so the touch puts the caret before the first
  // letter.
  const Vector3 start = label.transform().ToWorld({label.CaretAt(0).x + 1, 0, 0});
  for (const auto phase : {Input::Touch::Phase::Began, Input::Touch::Phase::Ended}) Touch(phase, start);
  field.OnInput("lit\r\nlamps ");
  EXPECT_EQ(field.value(), "lit lamps tonight");
}

TEST_F(Texts, AFieldTakesWhatIsOneLetterToTheEyeAsOne) {
  InputField& field = AddLabel("", Label::Overflow::ClampContent, 200, 30).object().Add<InputField>();
  Frames(1);
  // The accent arrives after its "e" and has to join it. Skin tone, variation selector and joined
  // family likewise make one letter each, five in all.
  for (const char* const typed : {"e", "\u0301", "👍🏽", "❤️", "👨‍👩‍👧", "x"}) field.OnInput(typed);
  EXPECT_EQ(field.value(), "é👍🏽❤️👨‍👩‍👧x");
  // From the end: left past "x", delete the family, left past the heart, delete the thumb. The
  // caret is then before the heart, which kDelete removes whole.
  for (const int key : {Input::kLeftArrow, Input::kBackspace, Input::kLeftArrow, Input::kBackspace}) field.OnKey(key);
  EXPECT_EQ(field.value(), "é❤️x");
  field.OnKey(Input::kDelete);
  EXPECT_EQ(field.value(), "éx");
}

TEST_F(Texts, AFieldShowsWhatIsStillComposedInTheMiddleOfItsText) {
  Label& label = AddLabel("", Label::Overflow::ClampContent, 200, 30);
  InputField& field = label.object().Add<InputField>();
  Frames(1);
  field.SetIsSelected(true);
  field.SetValue("请来");
  // Puts the caret between the two letters. What is being composed shows there in the label but is
  // not yet part of the value.
  field.OnKey(Input::kLeftArrow);
  Input::composition = "ni";
  Frames(1);
  EXPECT_EQ(label.text(), "请ni来");
  EXPECT_EQ(field.value(), "请来");
  Input::composition.clear();
  Input::typed = "你";
  Frames(1);
  EXPECT_EQ(label.text(), "请你来");
  Input::typed.clear();
  Input::composition = "men";
  Frames(1);
  // Losing the selection takes the unfinished "men" into the value, so it is not lost.
  field.SetIsSelected(false);
  EXPECT_EQ(field.value(), "请你men来") << "somebody touches the button that sends it";
}

TEST_F(Texts, OnlyTheHintOfAFieldHasTheColorOfAHint) {
  Label& label = AddLabel("", Label::Overflow::ClampContent, 200, 30);
  // Read before the field exists: the colour that the label has by itself is the one for the hint.
  const Color hint = label.color(), typed{0.1f, 0.2f, 0.3f, 1};
  InputField& field = label.object().Add<InputField>();
  field.label = &label;
  field.activeTextColor = typed;
  field.SetValue("Ben");  // as a panel does before the first frame
  Frames(1);
  EXPECT_EQ(label.color(), typed);
  field.SetValue("");
  EXPECT_EQ(label.color(), hint);
}

TEST_F(Texts, AFieldShowsWhatIsBeforeTheCaretOfALongText) {
  Label& label = AddLabel("", Label::Overflow::ClampContent, 200, 30);
  InputField& field = label.object().Add<InputField>();
  Frames(1);
  std::string text;
  for (int i = 0; i < 5000; ++i) text += static_cast<char>('a' + i % 26);
  field.SetValue(text);
  const std::string seen = label.text();
  EXPECT_TRUE(text.ends_with(seen));
  const auto width = [&](std::string_view part) {
    return TextLayout(part, {&font, 20, {}, 0, 0, false, true}).size().x;
  };
  EXPECT_LE(width(seen), 200);
  // With one letter more the text would be wider than 197, so hardly any of the 200 is left empty.
  EXPECT_GT(width(text.substr(text.size() - seen.size() - 1)), 197);

  field.SetValue("somebody has to keep the lamps lit tonight");
  for (int i = 0; i < 3; ++i) field.OnKey(Input::kLeftArrow);
  EXPECT_TRUE(label.text().ends_with("lit tonight")) << label.text();  // the caret goes back, not the text
  field.OnKey(Input::kHome);
  EXPECT_TRUE(label.text().starts_with("somebody has")) << label.text();
  EXPECT_LE(width(label.text()), 200);
  // The text has 42 letters and the caret is at 0 after Home. These 39 steps put it behind "toni",
  // and the text moves just far enough to show that.
  for (std::size_t i = 3; i < field.value().size(); ++i) field.OnKey(Input::kRightArrow);
  EXPECT_TRUE(label.text().ends_with("lit toni")) << label.text();  // the rest of the word has no room
}

}  // namespace
}  // namespace engine::UI
