/*
 * Lays out a text when it has changed and turns it into quads, using one printer shared by all
 * labels. Setters that touch the layout mark it stale through ProcessAnew. The next reader renews
 * it through Processed, while the resizing modes do so at once. ProcessText wraps the text,
 * shrinks it or resizes the label, and keeps the lines and scale that OnFill prints. Since the
 * printer is shared, drawing must call UpdateRichText again, and only after the layout whose size
 * and scale it copies. Pictures in the text go to a child widget, if there is one.
 */
#include "ui/richtext/label/new_ui_rich_label.h"

#include "engine/ui/right_to_left.h"
#include "engine/ui/root.h"
#include "ui/richtext/label/new_ui_rich_label_assist.h"
#include "ui/richtext/utf16.h"

using engine::Color32;
using engine::Transform;
using engine::Vector2;
using engine::Vector3;
using engine::Vector4;
using engine::UI::Font;
using engine::UI::Shape;
using engine::UI::Typeface;

namespace {

int EvenSize(float printed, int least) {
  const int size = std::max(least, static_cast<int>(engine::Within(std::nearbyint(printed), 0, 1e6f)));
  return size + (size & 1);
}

}  // namespace

RichText& NewUIRichLabel::Printer() {
  static RichText printer;
  return printer;
}

void NewUIRichLabel::OnCreate() {
  // The static runs its initializer once, so the handler is added a single time however many
  // labels are created.
  static const bool listens = [] {
    Font::rebuilt.Add(engine::Event<Font&>::Handler::To<&OnRichLabelFontChanged>());
    return true;
  }();
  static_cast<void>(listens);
  // A stored mMultiline_ of false becomes a limit of one line. The flag goes back to true, so a
  // second run does not overwrite a limit set later.
  if (!std::exchange(mMultiline_, true)) mMaxLineCount_ = 1;
  ProcessAnew();
}
void NewUIRichLabel::OnEnable() {
  Widget::OnEnable();
  all_.push_back(this);
}
void NewUIRichLabel::OnDisable() {
  std::erase(all_, this);
  Widget::OnDisable();
}
/// They are laid out when they are next needed: one of them may just be printing, with a letter that is new to the
/// font.
void NewUIRichLabel::OnRichLabelFontChanged(Font& font) {
  for (NewUIRichLabel* label : all_) {
    // The layout is only marked here. ProcessAnew would lay out the resizing modes at once and
    // overwrite the shared printer while another label may be using it.
    if (label->ambigiousFont() != &font) continue;
    label->shouldBeProcessed_ = true;
    label->Widget::MarkAsChanged();
  }
}

void NewUIRichLabel::SetText(std::string text) {
  // The stored text is already reordered, so passing text() back in must not reorder it a second
  // time.
  if (engine::UI::RightToLeft::isOn && text != mText_) text = engine::UI::RightToLeft::Reorder(text);
  Change(mText_, std::move(text));
}
void NewUIRichLabel::SetBitmapFont(engine::Ptr<Font> font) {
  // Setting one kind of font drops the other, but null while a typeface is in use returns here and
  // leaves that typeface.
  if (mFont_ == font) return;
  mTrueTypeFont_ = nullptr;
  Change(mFont_, std::move(font));
}
void NewUIRichLabel::SetTrueTypeFont(engine::Ptr<Typeface> typeface) {
  if (mTrueTypeFont_ == typeface) return;
  // This must be cleared before Change, which may lay out at once: ambigiousFont prefers mFont_
  // when both are set.
  mFont_ = nullptr;
  Change(mTrueTypeFont_, std::move(typeface));
}
Typeface* NewUIRichLabel::trueTypeFont() const {
  if (mTrueTypeFont_) return mTrueTypeFont_.get();
  return mFont_ && !mFont_->typefaces.empty() ? mFont_->typefaces[0].get() : nullptr;
}
void NewUIRichLabel::SetMultiLine(bool multiLine) {
  // A limit of 3 already counts as multi-line, so asking for true keeps it instead of lifting it
  // to 0.
  if (multiLine != this->multiLine()) Change(mMaxLineCount_, multiLine ? 0 : 1);
}
void NewUIRichLabel::SetMaxLineCount(int count) {
  count = std::max(count, 0);
  if (count == mMaxLineCount_) return;
  Change(mMaxLineCount_, count);
  if (mOverflow_ == Overflow::ShrinkContent) MakePixelPerfect();
}

// Looks without creating or remembering anything, so const methods and drawing can call it. The
// cached pointer comes first, then a child by its name.
NewUIRichLabelAssist* NewUIRichLabel::FindAssist() const {
  if (mAssist_ || transform().childCount() == 0) return mAssist_.get();
  const Transform* const child = transform().Find("Assist");
  return child ? child->object().Get<NewUIRichLabelAssist>() : nullptr;
}
NewUIRichLabelAssist& NewUIRichLabel::richLableAssist() {
  mAssist_ = FindAssist();
  if (!mAssist_) {
    engine::SceneObject& child = object().AddChild("Assist");
    child.layer = object().layer;
    mAssist_ = &child.Add<NewUIRichLabelAssist>();
  }
  PlaceAssist(*mAssist_);
  return *mAssist_;
}
/// Puts it over the label, or before it unless a depth says otherwise.
void NewUIRichLabel::PlaceAssist(NewUIRichLabelAssist& assist) const {
  assist.SetPivot(pivot());
  assist.SetWidth(width());
  assist.SetHeight(height());
  // A depth of 0 stands for "not set": a label at depth 5 then gets its assist at 6.
  assist.SetDepth(m_RichLabelAssistDepth_ != 0 ? m_RichLabelAssistDepth_ : depth() + 1);
  // With the same pivot and size and no offset, the assist shares the label's space, so OnFill can
  // pass picture positions on unconverted.
  assist.transform().localPosition = {};
}
void NewUIRichLabel::SetRichLabelAssistDepth(int depth) {
  m_RichLabelAssistDepth_ = depth;
  if (NewUIRichLabelAssist* const assist = FindAssist()) PlaceAssist(*assist);
}

void NewUIRichLabel::ProcessAnew() {
  shouldBeProcessed_ = true;
  Widget::MarkAsChanged();
  // The comparison relies on the order of Overflow: the three modes from ResizeFreely on change
  // the label's size.
  if (mOverflow_ >= Overflow::ResizeFreely) ProcessText();  // layouts ask for its size at once
}
const NewUIRichLabel& NewUIRichLabel::Processed() const {
  // The size is compared too, since the widget may be resized without passing through ProcessAnew.
  const bool resized = width() != lastWidth_ || height() != lastHeight_;
  if (shouldBeProcessed_ || resized) const_cast<NewUIRichLabel*>(this)->ProcessText();
  return *this;
}

void NewUIRichLabel::UpdateRichText() const {
  RichText& printer = Printer();
  const NewUIRichLabelAssist* const assist = FindAssist();
  printer.dynamicFont = ambigiousFont();
  printer.faceAtlas = assist ? assist->atlas() : nullptr;
  // These two are results of the last ProcessText, not settings. Called with a stale layout, this
  // would print letters at the old size.
  printer.fontSize = printedSize_;
  printer.fontScale = scale_;
  printer.pixelDensity = keepCrisp() && HasUIRoot ? engine::UI::Root::pixelScale() : 1;
  printer.fontStyle = mFontStyle_;
  const float across = pivotOffset().x;
  using Alignment = RichText::Alignment;
  // The pivot decides the alignment: 0 is left, 0.5 is centred and 1 is right.
  printer.alignment = across <= 0 ? Alignment::Left : across >= 1 ? Alignment::Right : Alignment::Center;
  printer.rectWidth = width();
  printer.rectHeight = height();
  printer.maxLines = mMaxLineCount_;
  printer.gradient = mApplyGradient_;
  printer.gradientTop = mGradientTop_;
  printer.gradientBottom = mGradientBottom_;
  printer.isWrapLine = mIsWrapLine_;
  printer.encoding = mEncoding_;
  printer.spacingX = static_cast<float>(mSpacingX_);
  printer.spacingY = static_cast<float>(mSpacingY_);
  printer.Update();
}

// Resets all results first, so a label without a font ends with no lines and a zero size rather
// than those of its former text.
void NewUIRichLabel::ProcessText() {
  shouldBeProcessed_ = false;
  Widget::MarkAsChanged();
  printedSize_ = defaultFontSize();
  scale_ = 1;
  lineCount_ = 0;
  calculatedSize_ = {};
  processedText_.clear();
  lineHeights_.clear();
  if (isValid() && printedSize_ > 0) {
    constexpr int kEndless = 1000000;
    UpdateRichText();
    RichText& printer = Printer();
    // These bounds replace the ones UpdateRichText has just written, and stay in the printer until
    // the next UpdateRichText.
    if (mOverflow_ == Overflow::ResizeFreely) printer.rectWidth = kEndless;
    if (mOverflow_ == Overflow::ResizeFreelySingleLine) printer.rectWidth = m_ResizeSingleLineWidth_;
    if (mOverflow_ >= Overflow::ResizeFreely) printer.rectHeight = kEndless;
    const std::u16string text = richtext::ToUtf16(mText_);
    RichText::Wrapped wrapped = printer.WrapText(text);
    const int full = printedSize_;
    // Tries smaller sizes in steps of two until the text fits: 24, then 22, 20 and so on down to
    // 2. If even the last does not fit, its result is kept.
    for (int size = full - 2; !wrapped.fits && mOverflow_ == Overflow::ShrinkContent && size > 0; size -= 2) {
      // Crisp text really uses the smaller font size. Other text keeps its letters and is scaled,
      // by 22/24 or about 0.92 at the first step.
      if (keepCrisp()) {
        printedSize_ = printer.fontSize = size;
      } else {
        scale_ = printer.fontScale = static_cast<float>(size) / static_cast<float>(full);
      }
      printer.Update(false);
      wrapped = printer.WrapText(text);
    }
    calculatedSize_.x = wrapped.width;
    for (const float height : wrapped.lineHeights) calculatedSize_.y += height;
    lineCount_ = wrapped.lineCount;
    processedText_ = std::move(wrapped.text);
    lineHeights_ = std::move(wrapped.lineHeights);
    // Measured before the label takes its new height. At a height of 40, lines of 24 in total give
    // 26.4 and leave the width alone, while 38 gives 41.8 and lets it follow the text.
    const bool grows = calculatedSize_.y * 1.1f >= static_cast<float>(height());
    if (mOverflow_ >= Overflow::ResizeFreely) {
      TakePrintedSize(mOverflow_ == Overflow::ResizeFreely ||
                      (mOverflow_ == Overflow::ResizeFreelySingleLine && grows));
    }
  }
  // Stored after the label has resized itself, or Processed would take that change for a new one
  // and lay out again.
  lastWidth_ = width();
  lastHeight_ = height();
}
/// The height always, the width perhaps.
void NewUIRichLabel::TakePrintedSize(bool width) {
  SetSizeSilently(width ? EvenSize(calculatedSize_.x, minWidth()) : this->width(),
                  EvenSize(calculatedSize_.y, minHeight()));
}

void NewUIRichLabel::MakePixelPerfect() {
  if (!isValid()) return Widget::MakePixelPerfect();
  Vector3& at = transform().localPosition;
  at = {std::nearbyint(at.x), std::nearbyint(at.y), std::nearbyint(at.z)};
  transform().localScale = engine::kOne;
  if (mOverflow_ == Overflow::ResizeFreely) return AssumeNaturalSize();
  // Lays out in shrink mode for the moment, so that ProcessText leaves the label's size alone,
  // then puts the real mode back.
  const Overflow overflow = std::exchange(mOverflow_, Overflow::ShrinkContent);
  ProcessText();
  mOverflow_ = overflow;
  const int letter = mFont_ ? mFont_->defaultSize : 0;
  // A bitmap font also sets a lower bound: with a default size of 16, a label 10 wide becomes at
  // least 16 wide.
  SetWidth(std::max({width(), minWidth(), letter}));
  SetHeight(std::max({height(), minHeight(), letter}));
}
void NewUIRichLabel::AssumeNaturalSize() {
  if (!isValid()) return;
  ProcessText();
  SetWidth(EvenSize(calculatedSize_.x, minWidth()));
  SetHeight(EvenSize(calculatedSize_.y, minHeight()));
}

// In ResizeFreely the text decides the width, so it counts as anchored even without an anchor. The
// vertical test does the same and adds ResizeHeight.
bool NewUIRichLabel::isAnchoredHorizontally() const {
  return Widget::isAnchoredHorizontally() || mOverflow_ == Overflow::ResizeFreely;
}
bool NewUIRichLabel::isAnchoredVertically() const {
  return Widget::isAnchoredVertically() || mOverflow_ == Overflow::ResizeFreely || mOverflow_ == Overflow::ResizeHeight;
}
/// A text cannot have the size of its letters and that of other widgets.
void NewUIRichLabel::FollowAnchors() {
  const bool high = anchors.top.target && anchors.bottom.target;
  const bool all = high && anchors.left.target && anchors.right.target;
  if ((mOverflow_ == Overflow::ResizeHeight && high) || (mOverflow_ == Overflow::ResizeFreely && all)) {
    // This changes the mode for good: it does not come back when the anchors are removed. It
    // precedes the base call, so the anchors are followed in the new mode.
    SetOverflowMethod(Overflow::ShrinkContent);
  }
  Widget::FollowAnchors();
}

/// The upper left corner of the text.
Vector2 NewUIRichLabel::PrintedAt() const {
  const Vector2 pivot = pivotOffset();
  // Across it uses the label's width, within which the printer aligns, but upwards the height of
  // the text. Centred, 200 wide with 48 of text, this gives (-100, 24). Rounding keeps the letters
  // on whole units.
  return {std::nearbyint(-pivot.x * static_cast<float>(width())), std::nearbyint(calculatedSize_.y * (1 - pivot.y))};
}

engine::Material* NewUIRichLabel::material() const {
  return mMaterial_ ? mMaterial_.get() : Widget::material();
}
const engine::Texture* NewUIRichLabel::mainTexture() const {
  return isValid() ? &ambigiousFont()->texture() : nullptr;
}

void NewUIRichLabel::OnFill(Shape& shape) {
  if (!isValid()) return;
  // The order matters: the layout comes first as it may change size and scale, then the settings,
  // because laying out leaves its own bounds in the printer.
  Processed();
  UpdateRichText();
  RichText& printer = Printer();
  printer.tint = color();
  static Shape scratch;
  scratch.Clear();
  // With an effect the letters need a shape of their own, since AddEffects reads them while it
  // appends to the target.
  Shape& letters = mEffectStyle_ == Effect::None ? shape : scratch;
  std::vector<RichText::FaceSyn> faces;
  printer.Print(processedText_, lineHeights_, letters, faces);
  const Vector2 at = PrintedAt();
  for (Vector3& point : letters.points) point += {at.x, at.y, 0};
  if (mEffectStyle_ != Effect::None) AddEffects(letters, shape);

  // Colours in the text have no part in the label's own alpha, but fade with all that lies around it.
  const float around = color().a > 0 ? drawnAlpha() / color().a : 0;
  for (Color32& each : shape.colors) {
    // The channels are multiplied by the final alpha as well: at 0.5, a white letter with alpha
    // 200 ends as 100 in all four channels.
    const float alpha = static_cast<float>(each.a) * around, share = alpha / 255;
    const auto times = [share](std::uint8_t channel) {
      return static_cast<std::uint8_t>(std::lround(static_cast<float>(channel) * share));
    };
    each = {times(each.r), times(each.g), times(each.b), static_cast<std::uint8_t>(std::lround(alpha))};
  }

  NewUIRichLabelAssist* const assist = FindAssist();
  if (!assist) return;
  for (RichText::FaceSyn& face : faces) {
    // The sides are left, bottom, right and top, moved by the same offset as the letters.
    face.sides = {face.sides.x + at.x, face.sides.y + at.y, face.sides.z + at.x, face.sides.w + at.y};
  }
  assist->SetFaces(std::move(faces));
  // The layout above may have resized the label, so the assist has to follow.
  PlaceAssist(*assist);
}

/// Copies in the effect's colour, and the letters before them.
void NewUIRichLabel::AddEffects(const Shape& letters, Shape& shape) const {
  // The order matters, as a style takes the first ones: a single copy goes right and down, Outline
  // uses the four diagonals and Outline8 all eight.
  static constexpr Vector2 kWays[] = {{1, -1}, {-1, 1}, {1, 1}, {-1, -1}, {-1, 0}, {1, 0}, {0, 1}, {0, -1}};
  const std::size_t copies = mEffectStyle_ == Effect::Outline ? 4 : mEffectStyle_ == Effect::Outline8 ? 8 : 1;
  const Color32 full = engine::ToBytes({mEffectColor_.r, mEffectColor_.g, mEffectColor_.b, 1});
  const float alpha = mEffectColor_.a * color().a;
  for (std::size_t i = 0; i < copies; ++i) {
    const Vector3 way{kWays[i].x * mEffectDistance_.x, kWays[i].y * mEffectDistance_.y, 0};
    for (const Vector3 point : letters.points) shape.points.push_back(point + way);
    for (const Color32 color : letters.colors) {
      const float own = static_cast<float>(color.a);
      // An opaque letter with an effect alpha of 0.5 on an opaque label gives 127.5, rounded to
      // 128.
      shape.colors.push_back({full.r, full.g, full.b, static_cast<std::uint8_t>(std::lround(own * alpha))});
    }
    shape.uvs.insert(shape.uvs.end(), letters.uvs.begin(), letters.uvs.end());
  }
  // The letters are appended last so that they cover the copies. Points, uvs and colours must grow
  // in the same order, since they belong together by index.
  shape.points.insert(shape.points.end(), letters.points.begin(), letters.points.end());
  shape.uvs.insert(shape.uvs.end(), letters.uvs.begin(), letters.uvs.end());
  shape.colors.insert(shape.colors.end(), letters.colors.begin(), letters.colors.end());
}

std::string NewUIRichLabel::processedText() const {
  return richtext::ToUtf8(Processed().processedText_);
}
std::vector<Vector3> NewUIRichLabel::localCorners() const {
  const Vector4 at = sides();
  // Starts at the lower left and goes by the upper left and upper right to the lower right.
  return {{at.x, at.y, 0}, {at.x, at.w, 0}, {at.z, at.w, 0}, {at.z, at.y, 0}};
}
Vector2 NewUIRichLabel::localSize() const {
  const Vector4 at = sides();
  return {at.z - at.x, at.w - at.y};
}
std::vector<Vector3> NewUIRichLabel::GetSides(const Transform* relativeTo) const {
  const Vector4 at = sides();
  const Vector2 middle{(at.x + at.z) / 2, (at.y + at.w) / 2};
  std::vector<Vector3> places;
  for (const Vector2 place : {Vector2{at.x, middle.y}, {middle.x, at.w}, {at.z, middle.y}, {middle.x, at.y}}) {
    const Vector3 world = transform().ToWorld({place.x, place.y, 0});
    // Without a transform to relate to, the places stay in world space.
    places.push_back(relativeTo ? relativeTo->ToLocal(world) : world);
  }
  return places;
}
