/*
 * Answers questions about the printed text, such as which character or link lies at a point and
 * where a caret moves, and shows values of other widgets. Points are matched with cells that the
 * shared printer places anew for each question. Indices count UTF-16 units of the processed text,
 * not bytes of the UTF-8 string that is handed out.
 */
#include "core/parse.h"
#include "engine/device/input.h"
#include "engine/ui/popup_list.h"
#include "engine/ui/progress_bar.h"
#include "ui/richtext/label/new_ui_rich_label.h"
#include "ui/richtext/utf16.h"
#include "ui/widgets/lang_manager.h"

using engine::Vector2;
using engine::Vector3;

/// Returns them in the label's space.
std::vector<RichText::Cell> NewUIRichLabel::Cells() const {
  // Processed must run before UpdateRichText, which copies the size and scale it finds. Without a
  // font or text there are no cells, and callers have to allow for that.
  if (!isValid() || Processed().processedText_.empty()) return {};
  UpdateRichText();
  std::vector<RichText::Cell> cells = Printer().PrintCharacterPositions(processedText_, lineHeights_);
  const Vector2 at = PrintedAt();
  for (RichText::Cell& cell : cells) {
    cell = {cell.left + at.x, cell.right + at.x, cell.top + at.y, cell.bottom + at.y, cell.index};
  }
  return cells;
}

int NewUIRichLabel::GetCharacterIndex(Vector3 worldPos, std::string& text) const {
  const Vector3 at = transform().ToLocal(worldPos);
  return GetCharacterIndex(Vector2{at.x, at.y}, text);
}
int NewUIRichLabel::GetCharacterIndex(Vector2 localPos, std::string& text) const {
  const std::vector<RichText::Cell> cells = Cells();
  text = processedText();
  const RichText::Cell* const found = RichText::GetClosestCharacter(cells, localPos);
  return found ? found->index : 0;
}
int NewUIRichLabel::GetCharacterIndex(int currentIndex, int key) const {
  std::vector<RichText::Cell> cells = Cells();
  if (cells.empty()) return isValid() ? 0 : currentIndex;
  if (key == engine::Input::kUpArrow || key == engine::Input::kDownArrow) {
    // With no width left, distances are measured from the left edges alone.
    for (RichText::Cell& cell : cells) cell.right = cell.left;  // where the caret is: it goes straight up or down
  }
  const auto from = std::ranges::find(cells, currentIndex, &RichText::Cell::index);
  if (from != cells.end()) {
    constexpr float kFar = 1000;
    // One line is the font size plus the spacing: 24 and 2 move the point by 26.
    const auto line = static_cast<float>(defaultFontSize() + mSpacingY_);
    Vector2 point{from->left, (from->top + from->bottom) / 2};
    if (key == engine::Input::kUpArrow) point.y += line;
    if (key == engine::Input::kDownArrow) point.y -= line;
    if (key == engine::Input::kHome) point.x -= kFar;
    if (key == engine::Input::kEnd) point.x += kFar;
    // The result is not null, since an empty list has returned above.
    const int index = RichText::GetClosestCharacter(cells, point)->index;
    if (index != currentIndex) return index;
  }
  // Reached when the caret has no cell or the nearest one is its own, as with an arrow up on the
  // first line. It then goes to the start or end of the whole text.
  if (key == engine::Input::kUpArrow || key == engine::Input::kHome) return 0;
  const bool ends = key == engine::Input::kDownArrow || key == engine::Input::kEnd;
  return ends ? static_cast<int>(processedText_.size()) : currentIndex;
}

std::string NewUIRichLabel::GetEventAtPosition(Vector3 worldPos) const {
  const Vector3 at = transform().ToLocal(worldPos);
  return GetEventAtPosition(Vector2{at.x, at.y});
}
std::string NewUIRichLabel::GetEventAtPosition(Vector2 localPos) const {
  const std::vector<RichText::Cell> cells = Cells();
  const auto found = std::ranges::find_if(cells, [&](const RichText::Cell& cell) {
    // The right and lower edges are left out, so a point between two neighbours belongs to just
    // one.
    return localPos.x >= cell.left && localPos.x < cell.right && localPos.y <= cell.top && localPos.y > cell.bottom;
  });
  // A cell with index 5 asks about unit 4, and index 0 becomes -1, which gives an empty string.
  return found == cells.end() ? "" : GetEventAtCharacterIndex(found->index - 1, processedText());
}
// Finds the last opener that is complete at the index, unless one starts right there. In
// "ab[E=7]go[/E]" index 7 finds the opener at 2, its bracket at 6 and the end at 9, and returns
// "7".
std::string NewUIRichLabel::GetEventAtCharacterIndex(int characterIndex, const std::string& tempText) const {
  constexpr std::u16string_view kOpener = u"[E=";
  const std::u16string text = richtext::ToUtf16(tempText);
  if (characterIndex < 0 || static_cast<std::size_t>(characterIndex) + kOpener.size() > text.size()) return "";
  const auto at = static_cast<std::size_t>(characterIndex);
  std::size_t opener = at;
  if (!std::u16string_view(text).substr(at).starts_with(kOpener)) {
    // For the first two units no opener can be complete, and the unsigned subtraction would wrap
    // around.
    opener = at + 1 < kOpener.size() ? text.npos : text.rfind(kOpener, at + 1 - kOpener.size());
  }
  const std::size_t close = opener == text.npos ? text.npos : text.find(u']', opener);
  if (close == text.npos) return "";
  const std::size_t end = text.find(u"[/E]", close);
  // A link that ended before the index does not count. One without an end gives npos, the largest
  // value, and so runs to the end of the text.
  if (end < at) return "";
  return richtext::ToUtf8(text.substr(opener + kOpener.size(), close - opener - kOpener.size()));
}

bool NewUIRichLabel::Wrap(const std::string& text, std::string& final) const {
  Processed();
  UpdateRichText();
  // Measures against the label's present width and height, even in modes that lay out their own
  // text without such bounds. The wrapped text is handed out even when it does not fit.
  const RichText::Wrapped wrapped = Printer().WrapText(richtext::ToUtf16(text));
  final = richtext::ToUtf8(wrapped.text);
  return wrapped.fits;
}
int NewUIRichLabel::CalculateOffsetToFit(const std::string& text) const {
  Processed();
  UpdateRichText();
  return Printer().CalculateOffsetToFit(richtext::ToUtf16(text));
}

void NewUIRichLabel::SetCurrentProgress() {
  const auto* const bar = engine::UI::ProgressBar::current();
  if (!bar) return;
  char text[16];
  // Two decimals, so 0.456 shows as 0.46; SetCurrentPercent makes it 46%. Outside a bar's event
  // the text stays as it is.
  std::snprintf(text, sizeof text, "%.2f", bar->value());
  SetText(text);
}
void NewUIRichLabel::SetCurrentPercent() {
  const auto* const bar = engine::UI::ProgressBar::current();
  if (bar) SetText(std::to_string(std::lrint(bar->value() * 100)) + "%");
}
void NewUIRichLabel::SetCurrentSelection() {
  const auto* const list = engine::UI::PopupList::current();
  if (!list) return;
  // Only a localized list with a number as its value is looked up; anything else is shown as it
  // stands.
  const auto key = list->isLocalized ? core::TryParseNumber<int>(list->value()) : std::nullopt;  // of ConfText
  SetText(key ? Game::Common::LangManager::GetInstance().GetLangValue(*key) : list->value());
}
