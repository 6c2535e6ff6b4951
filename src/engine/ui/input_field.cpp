#include "engine/ui/input_field.h"

#include <utf8proc.h>

#include "core/normal_form.h"
#include "core/utf8.h"
#include "engine/clock.h"
#include "engine/device/input.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "engine/ui/touch_camera.h"

namespace engine::UI {
namespace {

constexpr float kBlink = 0.5f;  // seconds

std::size_t CountCharacters(std::string_view text) {
  return static_cast<std::size_t>(std::ranges::count_if(text, [](char c) { return (c & 0xC0) != 0x80; }));
}
/// Both take a letter with all that belongs to it, such as the colour of an emoji.
std::size_t After(std::string_view text, std::size_t at) {
  utf8proc_int32_t last = 0, state = 0;
  for (std::string_view rest = text.substr(at); !rest.empty(); at = text.size() - rest.size()) {
    const auto next = static_cast<utf8proc_int32_t>(core::TakeCharacter(rest));
    if (last != 0 && utf8proc_grapheme_break_stateful(last, next, &state)) break;
    last = next;
  }
  return at;
}
std::size_t Before(std::string_view text, std::size_t at) {
  std::size_t before = 0;
  for (std::size_t next = 0; next < at; next = After(text, next)) before = next;
  return before;
}

}  // namespace

void InputField::OnStart() {
  if (!label) label = object().GetBelow<Label>(true);
  if (!label) return;
  label->SetSupportEncoding(false);  // what a player types is no tag
  label->filled.Add(Event<Widget&, Shape&>::Handler::While(this, [this](Widget&, Shape& shape) { DrawCaret(shape); }));
  caret_ = value_.size();
  Show();
}
void InputField::OnDisable() {
  SetIsSelected(false);
}
void InputField::SetIsSelected(bool selected) {
  if (selected) return TouchCamera::Select(&object());
  if (selected_ && TouchCamera::selected() == &object()) TouchCamera::Select(nullptr);
  if (selected_) OnSelect(false);
}
void InputField::OnSelect(bool selected) {
  if (selected_) OnInput(std::exchange(Input::composition, ""));  // what one has seen is also sent
  selected_ = Input::isWriting = selected;
  composed_.clear();
  caret_ = value_.size();
  Show();
  const Pointer* const pointer = TouchCamera::pointer();
  if (selected && pointer && pointer->pressed == &object()) OnPress(true);  // the text goes on where it was touched
}
void InputField::OnPress(bool pressed) {
  const Pointer* const pointer = TouchCamera::pointer();
  if (!pressed || !label || !pointer || value_.empty() || inputType == InputType::Password) return;
  if (!composed_.empty()) return;  // the input method may still write where it began
  const int at = label->CharacterIndexAt(pointer->world, false);
  const std::size_t skipped = caret_ - seenBefore_;
  if (selected_ && at >= 0) caret_ = std::min(value_.size(), skipped + static_cast<std::size_t>(at));
  Show();
}

void InputField::OnUpdate() {
  if (!selected_) return;
  if (std::exchange(composed_, Input::composition) != Input::composition) Show();
  const bool blinks = std::fmod(Clock::preciseRealTime(), 2 * kBlink) > kBlink;
  if (std::exchange(blinked_, blinks) != blinks && label) label->MarkAsChanged();
}

void InputField::SetValue(std::string value) {
  if (value == value_) return;
  const std::string before = std::exchange(value_, "");
  caret_ = 0;
  Insert(value);
  if (value_ != before) onChange();
  Show();
}

char32_t InputField::Validate(std::size_t at, char32_t typed) const {
  if (onValidate) return onValidate(value_, at, typed);
  const bool digit = typed >= '0' && typed <= '9';
  const bool small = typed >= 'a' && typed <= 'z', large = typed >= 'A' && typed <= 'Z';
  const bool sign = typed == '-' && at == 0 && value_.find('-') == value_.npos;
  const bool begins = at == 0 || value_[at - 1] == ' ';
  switch (validation) {
    case Validation::None:
      return typed;
    case Validation::Integer:
      return digit || sign ? typed : 0;
    case Validation::Float:
      return digit || sign || (typed == '.' && value_.find('.') == value_.npos) ? typed : 0;
    case Validation::Alphanumeric:
      return digit || small || large ? typed : 0;
    case Validation::Username:
      return large ? typed + 32 : digit || small ? typed : 0;
    case Validation::Name:
      if (small || large) return begins ? (small ? typed - 32 : typed) : (large ? typed + 32 : typed);
      return (typed == ' ' || typed == '\'') && !begins ? typed : typed > 127 ? typed : 0;
    case Validation::Filename:
      return typed < 32 || std::u32string_view(U":*?\"<>|/\\").find(typed) != std::u32string_view::npos ? 0 : typed;
  }
  return typed;
}

bool InputField::Insert(std::string_view typed) {
  bool any = false;
  std::size_t count = CountCharacters(value_);
  for (std::string_view rest = typed; !rest.empty();) {
    char32_t character = core::TakeCharacter(rest);
    if (character == '\r' || character == core::kReplacementCharacter) continue;
    if (character == '\t' || (character == '\n' && !multiLine)) {
      if (rest.empty()) continue;
      character = ' ';  // words of several lines stay apart
    }
    if (character < 32 && character != '\n') continue;
    if (characterLimit > 0 && count >= static_cast<std::size_t>(characterLimit)) break;
    character = Validate(caret_, character);
    if (character == 0) continue;
    std::string bytes;
    core::AppendUtf8(bytes, character);
    value_.insert(caret_, bytes);
    caret_ += bytes.size();
    ++count;
    any = true;
  }
  if (!any) return false;
  const std::string composed = core::Compose(value_.substr(0, caret_));  // an accent joins its letter
  value_.replace(0, caret_, composed);
  caret_ = composed.size();
  return true;
}
void InputField::OnInput(const std::string& typed) {
  if (!Insert(typed)) return;
  onChange();
  Show();
}

void InputField::OnKey(int key) {
  const std::size_t before = Before(value_, caret_), after = After(value_, caret_);
  const std::size_t size = value_.size();
  switch (key) {
    case Input::kReturn:
    case Input::kKeypadEnter:
      return multiLine ? OnInput("\n") : Submit();
    case Input::kEscape:
      return SetIsSelected(false);
    case Input::kBackspace:
      value_.erase(before, caret_ - before);
      caret_ = before;
      break;
    case Input::kDelete:
      value_.erase(caret_, after - caret_);
      break;
    case Input::kLeftArrow:
      caret_ = before;
      break;
    case Input::kRightArrow:
      caret_ = after;
      break;
    case Input::kHome:
      caret_ = 0;
      break;
    case Input::kEnd:
      caret_ = size;
      break;
    default:
      return;
  }
  if (value_.size() != size) onChange();
  Show();
}

void InputField::Submit() {
  SetIsSelected(false);
  onSubmit();
}

std::string InputField::Seen() {
  std::string text = value_;
  std::size_t& before = seenBefore_ = caret_;
  if (inputType == InputType::Password) {
    before = CountCharacters(value_.substr(0, caret_));
    text.assign(CountCharacters(value_), '*');
  } else if (selected_) {
    text.insert(before, composed_);
    before += composed_.size();
  }
  if (multiLine || !label->font() || label->overflow() == Label::Overflow::ResizeFreely) return text;
  // Of a text longer than the label the part around the caret is seen.
  const auto size = static_cast<float>(label->fontSize()), width = static_cast<float>(label->width());
  const TextFormat line{label->font(), size, label->spacing(), 0, 1, false, true};
  const auto firstWith = [&](std::size_t end) {  // at the right edge
    const TextLayout layout(std::string_view(text).substr(0, end), line);
    const float beyond = layout.size().x - width + size / 8;
    const auto seen = std::ranges::lower_bound(layout.letters(), beyond, {}, &TextLayout::Letter::x);
    return beyond <= 0 ? 0 : seen == layout.letters().end() ? end : seen->at;
  };
  // It moves on only when the caret would leave it.
  first_ = std::max(std::min({first_, before, firstWith(text.size())}), firstWith(before));
  text.erase(0, first_);
  before -= first_;
  // The label would wrap what is too long, and hide the whole word in which the caret stands.
  const TextLayout rest(text, line);
  const auto hidden =
      std::ranges::find_if(rest.letters(), [&](const auto& each) { return each.x + each.advance > width; });
  return text.substr(0, hidden == rest.letters().end() ? text.npos : hidden->at);
}

void InputField::Show() {
  if (!label) return;
  const bool empty = value_.empty() && !selected_;
  if (!usualColor_) usualColor_ = label->color();
  label->SetColor(empty ? *usualColor_ : activeTextColor);
  label->SetText(empty ? defaultText : Seen());
  label->MarkAsChanged();
}

void InputField::DrawCaret(Shape& shape) const {
  if (!selected_ || blinked_ || !label->font()) return;
  const Vector2 at = label->CaretAt(seenBefore_);
  const auto size = static_cast<float>(label->finalFontSize());
  const float top = at.y + size * label->font()->line().height;
  if (const Camera* const camera = TouchCamera::camera()) {
    const auto onScreen = [&](float y) { return camera->WorldToScreen(label->transform().ToWorld({at.x, y, 0})); };
    const Vector3 foot = onScreen(at.y);
    WriteAt({foot.x, foot.y}, onScreen(top).y - foot.y);
  }
  const float thick = std::max(size / 14, 1.0f),
              white = Font::kWhite.x / static_cast<float>(label->font()->texture().width());
  const float alpha = caretColor.a * label->finalAlpha();
  shape.AddQuad({at.x, at.y, at.x + thick, top}, {white, white, white, white},
                ToBytes({caretColor.r * alpha, caretColor.g * alpha, caretColor.b * alpha, alpha}));
}

}  // namespace engine::UI
