/*
 * Reads an XML style document into a table of named styles and answers what a styled text looks
 * like at a given frame. ParserAllFontInfo fills the static table, with GetFontInfoAtXml reading
 * each look. An ExUIRichStyle takes hold of its entry when it is constructed, so one built before
 * the table is replaced keeps its former looks. Playing frames changes only counters that the
 * caller holds, so texts that share a style run independently.
 */
#include "ui/richtext/bracket/ex_ui_rich_style.h"

#include "core/parse.h"
#include "core/xml.h"
#include "engine/log.h"
#include "engine/ui/font.h"
#include "resources/assets/asset_manager.h"
#include "ui/richtext/bracket/ex_ui_rich_common.h"

using engine::Color;
using engine::UI::Font;
using engine::UI::Typeface;

namespace {

constexpr Color kWhite{1, 1, 1, 1}, kBlack{0, 0, 0, 1};

// Setting bit 0x20 turns a capital letter into a small one. A character that is no hex digit
// counts as 15, so "GG" reads like "FF".
int HexDigit(char digit) {
  if (digit >= '0' && digit <= '9') return digit - '0';
  const int letter = digit | 0x20;
  return letter >= 'a' && letter <= 'f' ? letter - 'a' + 10 : 15;
}

}  // namespace

Typeface* ExUIFont::TrueColorFont() const {
  if (mTrueColorFontName.empty()) return nullptr;
  return Game::Common::AssetManager::GetInstance().Load<Typeface>("Fonts/" + mTrueColorFontName);
}
Font* ExUIFont::FindFont() {
  // The font found is kept. After a failed lookup mFont is still null, so the next call asks
  // again; without a name or a hook nobody is asked.
  if (!mFont && !fontName.empty() && ExUIRichCommon::GetFont) mFont = ExUIRichCommon::GetFont(fontName);
  return mFont.get();
}

bool StyleInfo::IsMulitiState() const {
  return std::ranges::any_of(mFontStyleList, [](const auto& each) { return each->IsMulitiState(); });
}
void StyleInfo::AddStyle(std::shared_ptr<ExUIRichFontStyle> fontStyle) {
  // The index has to be taken before the push, so that the first frame gets 0.
  fontStyle->mFrameIndex = mStyleCount();
  mFontStyleList.push_back(std::move(fontStyle));
}

ExUIRichStyle::ExUIRichStyle(std::string_view styleName) {
  const auto found = styleInfos_.find(styleName);
  // An unknown name gets an empty entry of its own that does not go into the table. A known one is
  // shared, so SetFrameInterval or SetCyclePlayTimes on one style changes all that hold the same
  // entry.
  info_ = found != styleInfos_.end() ? found->second : std::make_shared<StyleInfo>();
  if (info_->mName.empty()) info_->mName = styleName;
}
ExUIRichFontStyle* ExUIRichStyle::GetFontStyle(int nFrameIndex) const {
  const bool inside = nFrameIndex >= 0 && nFrameIndex < GetCount();
  return inside ? info_->mFontStyleList[static_cast<std::size_t>(nFrameIndex)].get() : nullptr;
}
ExUIRichFontStyle* ExUIRichStyle::GetFontStyle(const std::string& name) {
  const auto found = styleInfos_.find(name);
  // Element 0 exists because ParserAllFontInfo stores no style without frames.
  return found == styleInfos_.end() ? nullptr : found->second->mFontStyleList[0].get();
}
int ExUIRichStyle::SizeIn(const Font& font) const {
  // Only the resting look of the first frame decides the size, so measuring does not change while
  // frames play or a finger hovers.
  const ExUIRichFontStyle* const frame = GetHead();
  return frame && frame->mFont && frame->mFont->mFontSize > 0 ? frame->mFont->mFontSize : font.defaultSize;
}

void ExUIRichStyle::ControlPlay(Playing& playing) const {
  const int last = GetCount() - 1;
  // With an interval of 2 the counter goes 1, 2, 3, and the third step changes the frame.
  if (++playing.intervalIndex > GetFrameInterval()) {
    playing.intervalIndex = 0;
    if (playing.frameIndex < last) {
      ++playing.frameIndex;
    } else if (GetCyclePlayTimes() == -1) {
      // For -1 the cycles are not counted, so this never ends. With 3 frames and 1 cycle play time
      // the frames are 0, 1, 2, 0, 1, 2, and then the last one stays.
      playing.frameIndex = 0;
    } else if (playing.cycleIndex < GetCyclePlayTimes()) {
      ++playing.cycleIndex;
      playing.frameIndex = 0;
    } else {
      playing.frameIndex = last;
    }
  }
  // A style without frames has a last index of -1, which the branch above may have stored; this
  // brings it back to 0.
  if (playing.frameIndex < 0 || playing.frameIndex > last) playing.frameIndex = 0;
}

Color ExUIRichStyle::GetColorByFFFormat(std::string_view colorFormat, Color defalutColor) {
  if (colorFormat.empty()) return defalutColor;
  // Each channel is two digits, and the first character is skipped unread. "#FF8000" gives 255/255
  // = 1, 128/255 = 0.502 and 0; its alpha would begin at index 7, which is past the end, so it is
  // 1.
  const auto channel = [&](std::size_t at) {
    if (colorFormat.size() < at + 2) return 1.0f;
    return static_cast<float>(HexDigit(colorFormat[at]) * 16 + HexDigit(colorFormat[at + 1])) / 255;
  };
  return {channel(1), channel(3), channel(5), channel(7)};
}

// Only attributes that are present change the font; the others leave its fields as they were.
void ExUIRichStyle::GetFontInfoAtXml(const core::XmlElement& fontNode, ExUIFont& font) {
  const auto read = [&](std::string_view name, auto use) {
    if (const core::Value* const found = fontNode.Attribute(name)) use(found->text());
  };
  const auto number = [](std::string_view text, int otherwise) {
    return core::TryParseNumber<int>(text).value_or(otherwise);
  };
  read("Font", [&](std::string_view value) {
    font.fontName = value;
    // FindFont asks only while there is no font, so the former one has to go first.
    font.mFont = nullptr;
    font.FindFont();
  });
  read("Color", [&](std::string_view value) {
    // A colour needs "#" and at least six more characters; a shorter one leaves the label's colour
    // in use. The length test comes first, so value[0] is not read from an empty text.
    font.mDefaultColor = value.size() <= 6 || value[0] != '#';
    if (!font.mDefaultColor) font.mFontColor = GetColorByFFFormat(value, kWhite);
  });
  read("Alpha", [&](std::string_view value) {
    // "128" gives 0.502, and what is no number counts as 255, which is opaque. Clearing the flag
    // below makes a text use this instead of the label's alpha.
    font.alpha = static_cast<float>(number(value, 255)) / 255;
    font.mDefaultAlpha = false;
  });
  read("Under_Line", [&](std::string_view value) { font.mUnderLine = !value.empty() && value != "0"; });
  read("Size", [&](std::string_view value) { font.mFontSize = std::clamp(number(value, 0), 0, 256); });
  read("UpColor", [&](std::string_view value) {
    font.mGradientUpColor = GetColorByFFFormat(value, kWhite);
    // Either end alone switches the gradient on.
    font.mIsOpenGradient = true;
  });
  read("DownColor", [&](std::string_view value) {
    font.mGradientDownColor = GetColorByFFFormat(value, kWhite);
    font.mIsOpenGradient = true;
  });
  read("OutLineColor", [&](std::string_view value) {
    font.mOutLineColor = GetColorByFFFormat(value, kBlack);
    font.mIsOutLineFlag = true;
  });
  read("OutLineWidth", [&](std::string_view value) {
    font.mOutLineWidth = engine::Within(core::TryParseNumber<float>(value).value_or(0), 0, 64);
    font.mIsOutLineFlag = true;
  });
  read("TrueColorFont", [&](std::string_view value) { font.mTrueColorFontName = value; });
}

void ExUIRichStyle::ParserAllFontInfo(std::string_view xml) {
  if (xml.empty()) return;
  core::XmlElement root;
  try {
    root = core::ParseXml(xml);
  } catch (const core::BadXml& failure) {
    return engine::Log::Error(std::string("reading the styles of texts: ") + failure.what());
  }
  // The old styles go only after the new document has been parsed, so a failure above leaves them
  // in place.
  styleInfos_.clear();
  for (const core::XmlElement& style : root.children) {
    const core::Value* const name = style.Attribute("Name");
    if (!name) continue;
    auto info = std::make_shared<StyleInfo>();
    info->mName = name->text();
    if (const core::Value* const interval = style.Attribute("Frame_Interval")) {
      const std::optional<int> steps = core::TryParseNumber<int>(interval->text());
      if (!steps) engine::Log::Error("StyleInfo: " + info->mName + ", FrameInterval error!");
      // With 0 each step goes on to the next frame.
      info->mFrameInterval = steps.value_or(0);
    }
    // Each child element is a frame, whatever its tag is called.
    for (const core::XmlElement& frame : style.children) {
      auto looks = std::make_shared<ExUIRichFontStyle>();
      const auto read = [&](std::string_view state) -> std::shared_ptr<ExUIFont> {
        const core::XmlElement* const found = frame.Child(state);
        if (!found) return nullptr;
        auto look = std::make_shared<ExUIFont>();
        GetFontInfoAtXml(*found, *look);
        return look;
      };
      looks->mFont = read("Fore");
      looks->mHoverFont = read("Hover");
      looks->mPressFont = read("Press");
      info->AddStyle(std::move(looks));
    }
    // Of two styles with the same name the first one stays, as try_emplace does not overwrite.
    if (info->mStyleCount() > 0) styleInfos_.try_emplace(info->mName, std::move(info));
  }
}
