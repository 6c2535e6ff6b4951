/*
 * Measures marked text, hands clicks on links to the game and cuts a sprite to a disc. Widths come
 * from RichTextRuler, whose Measure looks one character ahead and whose Take accepts it. Events
 * written as text are split into a number and parameters, then passed to the shared
 * RichEventClickHandler.
 */
#include "ui/richtext/bracket/ex_ui_rich_common.h"

#include "core/parse.h"
#include "engine/ui/basic_sprite.h"
#include "engine/ui/font.h"
#include "ui/richtext/bracket/ex_ui_rich_records.h"
#include "ui/richtext/bracket/ex_ui_rich_style.h"
#include "ui/richtext/utf16.h"

using engine::Vector2;
using engine::UI::Font;

// Changes only the pending values, so a caller can see that a character no longer fits and leave
// it untaken. The place must lie within the text.
RichTextRuler::Step RichTextRuler::Measure(std::u16string_view text, std::size_t at) {
  const bool escape = text[at] == u'\\' && at + 1 < text.size() && text[at + 1] == u't';
  next_ = before_;
  nextWidth_ = width_;
  Step step;
  if (escape || text[at] == u'\t') {
    nextWidth_ += 2 * size_;
    step.units += escape;
    next_ = U'\t';
  } else {
    const richtext::Character character = richtext::CharacterAt(text, at);
    step.units = character.units;
    // A character without an advance adds no width and leaves before_ as it is, so the letters on
    // both sides of it are still kerned as neighbours.
    if (const float advance = font_.Advance(character.code); advance > 0) {
      nextWidth_ += (advance + (before_ ? font_.Kerning(before_, character.code) : 0)) * size_;
      next_ = character.code;
    }
  }
  // Fractions are summed before rounding up: three letters of 6.4 give 19.2 and so 20, not 21. The
  // small deduction keeps a sum such as 20.005 at 20.
  step.width = static_cast<int>(std::ceil(nextWidth_ - 0.01f));
  return step;
}
int RichTextRuler::width() const {
  return static_cast<int>(std::ceil(width_ - 0.01f));
}

Font* ExUIRichCommon::GetFontInfo(const ExUIRichStyle* richStyle, const ExUIRichFont* fontInfo, int nFrameIndex) {
  ExUIRichFontStyle* const frame = richStyle ? richStyle->GetFontStyle(nFrameIndex) : nullptr;
  if (frame) return frame->GetFont();
  return fontInfo ? fontInfo->mFont.get() : nullptr;
}

int ExUIRichCommon::GetStringWidth(std::u16string_view text, int nTextLen, Font* font, int size) {
  if (!font || nTextLen <= 0) return 0;
  // The length counts UTF-16 units, tags included, and may exceed the text.
  text = text.substr(0, static_cast<std::size_t>(nTextLen));
  RichTextRuler ruler(*font, size > 0 ? size : font->defaultSize);
  for (std::size_t at = 0; at < text.size();) {
    at += ruler.Measure(text, at).units;
    ruler.Take();
  }
  return ruler.width();
}

std::vector<std::string> ExUIRichCommon::GetGameEventParamList(std::string_view paramConf) {
  std::vector<std::string> list;
  if (paramConf.empty()) return list;
  // Empty parts are kept: "a,,b" gives three entries, and "a," ends with an empty one.
  for (std::size_t comma = paramConf.find(','); comma != paramConf.npos; comma = paramConf.find(',')) {
    list.emplace_back(paramConf.substr(0, comma));
    paramConf.remove_prefix(comma + 1);
  }
  list.emplace_back(paramConf);
  return list;
}
bool ExUIRichCommon::SendGameEvent(std::string_view strEventConf) {
  if (strEventConf.empty()) return false;
  std::size_t comma = strEventConf.find(',');
  // Without a comma, or with one in front, the whole text is tried as the number.
  if (comma == 0 || comma == strEventConf.npos) comma = strEventConf.size();
  // For "101" the place after the comma would be 4, beyond the end, where substr throws. The limit
  // gives an empty rest instead.
  const std::string_view rest = strEventConf.substr(std::min(comma + 1, strEventConf.size()));
  int id = InvalidGameEventID;
  try {
    id = core::ParseNumber<int>(strEventConf.substr(0, comma));
  } catch (const std::exception& failure) {
    engine::Log::Warning("Error Event Config:" + std::string(strEventConf) + ", Error Info:" + failure.what());
    return false;
  }
  return SendGameEvent(id, GetGameEventParamList(rest));
}
bool ExUIRichCommon::SendGameEvent(int eventId, const std::vector<std::string>& param) {
  if (RichEventClickHandler.empty()) return false;
  RichEventClickHandler(eventId, param);
  return true;
}

void ExUIRichCommon::ChangeSimpleSpriteToCircle(const engine::UI::Widget& widget, engine::UI::Shape& shape) {
  constexpr int kParts = 36;
  const auto* const sprite = dynamic_cast<const engine::UI::UIBasicSprite*>(&widget);
  if (!sprite || sprite->type() != engine::UI::UIBasicSprite::Type::Simple || shape.points.size() < 4) return;
  // Points 0 and 2 are opposite corners. They are copied with their colour because Clear empties
  // the shape.
  const Vector2 low{shape.points[0].x, shape.points[0].y}, high{shape.points[2].x, shape.points[2].y};
  const Vector2 lowUv = shape.uvs[0], highUv = shape.uvs[2];
  const engine::Color32 color = shape.colors[0];
  shape.Clear();
  const auto add = [&](float x, float y) {  // from -1 to 1
    const auto between = [&](Vector2 from, Vector2 to) {
      return Vector2{from.x + (to.x - from.x) * (1 + x) / 2, from.y + (to.y - from.y) * (1 + y) / 2};
    };
    const Vector2 point = between(low, high);
    shape.points.push_back({point.x, point.y, 0});
    shape.uvs.push_back(between(lowUv, highUv));
    shape.colors.push_back(color);
  };
  // The points go in fours, the middle and three on the rim. With 10 degrees between rim points,
  // 18 such quads close the circle, and neighbours share a rim place.
  for (int i = 0; i < kParts; i += 2) {
    add(0, 0);
    for (int k = i; k <= i + 2; ++k) {
      const float angle = static_cast<float>(k) * 360 / kParts * engine::kDegreesToRadians;
      add(std::cos(angle), -std::sin(angle));
    }
  }
}
