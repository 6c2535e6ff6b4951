/*
 * Puts single pieces of a marked text on the screen and lets them react to touch. Show takes a
 * node, decides whether it can be clicked, sets the depth and then lets the text or picture class
 * fill its widget. Presses and hovers go through the label to all pieces of the same link, and
 * each one applies the look of its current frame. Clear drops the node and what was derived from
 * it, so that the object can show another piece.
 */
#include "ui/richtext/bracket/ex_ui_rs.h"

#include "engine/physics/box_collider.h"
#include "engine/ui/scroll_view.h"
#include "ui/richtext/bracket/ex_ui_draggable_panel.h"
#include "ui/richtext/bracket/ex_ui_rich_common.h"
#include "ui/richtext/bracket/ex_ui_rich_label.h"
#include "ui/richtext/bracket/ex_ui_rich_style.h"
#include "ui/richtext/utf16.h"

using engine::Color;
using engine::UI::Label;

/// Returns the label's colour, whose own alpha does not count: the label fades by its alpha alone.
static Color ColorOf(const ExUIRichLabel& label) {
  const Color color = label.color();
  return {color.r, color.g, color.b, 1};
}

void ExUIRSBase::Show(ExUIRichLabel& label, Node node) {
  mRichLabel_ = &label;
  // The same node again changes nothing but the label. After Clear the node is null, so even the
  // former one is set up anew.
  if (mRichNode_ == node) return;
  mRichNode_ = std::move(node);
  // This has to come before UpdateDepth, because Depth adds one for a clickable piece.
  SetBoxCollider();
  UpdateDepth();
  OnRichNodeChange();
}
void ExUIRSBase::Clear() {
  mRichNode_ = nullptr;
  clickable_ = false;
  if (auto* const collider = object().Get<engine::BoxCollider>()) collider->SetEnabled(false);
  transform().localPosition = transform().localScale = {};
  object().SetActive(false);
}

void ExUIRSBase::SetBoxCollider() {
  const bool touched = mRichNode_->mStyleInfo && mRichNode_->mStyleInfo->IsMulitiState();
  // A piece is clickable if the label has a collider and the piece either has a hover or press
  // look or belongs to a link.
  clickable_ = mRichLabel_->hasCollider() && (touched || mRichNode_->mEventInfo);
  if (!clickable_) return;
  auto& collider = object().GetOrAdd<engine::BoxCollider>();
  collider.SetEnabled(true);
  collider.size = {static_cast<float>(mRichNode_->mWidth), static_cast<float>(mRichNode_->mHeight)};
  // The piece hangs down from its top left corner, so a box of 80 by 20 has its centre at (40,
  // -10).
  collider.center = {collider.size.x / 2, -collider.size.y / 2};
  if (ExUIDraggablePanel* const panel = mRichLabel_->draggablePanel()) {
    object().GetOrAdd<ExUIDragPanelContents>().draggablePanel = panel;
  } else if (object().GetInParents<engine::UI::ScrollView>()) {  // a finger may begin to scroll here
    object().GetOrAdd<engine::UI::DragScrollView>();
  }
}

template <class Call>
void ExUIRSBase::TellAllOfLink(Call&& call) {
  const ExUIRichEvent* const event = mRichNode_ ? mRichNode_->mEventInfo.get() : nullptr;
  // Without a link only this piece reacts.
  if (!event || !mRichLabel_) return call(*this);
  for (ExUIRSBase* each : mRichLabel_->GetRSListAtEvent(event)) call(*each);
}
void ExUIRSBase::OnPress(bool pressed) {
  TellAllOfLink([pressed](ExUIRSBase& each) { pressed ? each.OnMouseDown() : each.OnMouseUp(); });
}
void ExUIRSBase::OnHover(bool over) {
  TellAllOfLink([over](ExUIRSBase& each) { each.SetHover(over); });
}
/// Follows the link. A finger that only scrolls does not click.
void ExUIRSBase::OnClick() {
  // This copy keeps the link's record alive even if the handler makes this piece show something
  // else.
  const std::shared_ptr<ExUIRichEvent> event = mRichNode_ ? mRichNode_->mEventInfo : nullptr;
  if (event) ExUIRichCommon::RichEventClickHandler(event->mEventID, event->mAcParam);
}

void ExUIRSText::Clear() {
  ExUIRSBase::Clear();
  widget().SetText("");
  if (auto* const frames = object().Get<ExUIRSFrames>()) frames->SetEnabled(false);
  // Both pointers lead into the style of the node that was just let go, so they must not outlive
  // it. A null look_ also makes Apply take the next look in any case.
  frame_ = nullptr;
  look_ = nullptr;
  alpha_.reset();
  frameIndex_ = steps_ = 0;
  mIsPressed_ = mIsHover_ = false;
}
void ExUIRSText::UpdateDepth() {
  // Texts lie above pictures: for a label at depth 10 a picture is at 10 or 11, a text at 12 or
  // 13.
  widget().SetDepth(Depth(label()->depth() + 2));
}

void ExUIRSText::OnRichNodeChange() {
  const ExUIRichTextNode& node = *richNode();
  Label& text = widget();
  engine::UI::Font* const font = node.GetFont();
  text.SetPivot(engine::UI::Pivot::TopLeft);
  // The font has to be set before WriteText, which takes the width of a blank from it.
  text.SetFont(font);
  if (font) text.SetFontSize(node.SizeIn(*font));
  text.SetEffect(label()->effectStyle());
  text.SetEffectColor(label()->effectColor());
  text.SetEffectDistance({1, 1});
  text.SetSpacing({});
  text.SetGradient(false, {1, 1, 1, 1}, {1, 1, 1, 1});
  WriteText(false);
  SetColor(ColorOf(*label()));
  const int frames = node.mStyleInfo ? node.mStyleInfo->GetCount() : 0;
  if (frames > 0) {
    frame_ = node.mStyleInfo->GetFontStyle(0);
    Apply(frame_->GetFontInfo());
  }
  if (frames > 1) object().GetOrAdd<ExUIRSFrames>().SetEnabled(true);
  // Comes last, so the colour of a font tag wins over that of the style.
  if (node.mFontInfo) SetColor(node.mFontInfo->color);
}

void ExUIRSText::SetColor(Color color) {
  // A look's own alpha wins. Otherwise an opaque colour takes the label's alpha, while one that is
  // already translucent, such as "#FF000080", keeps its 0.502.
  if (alpha_ || color.a == 1) color.a = alpha_.value_or(label()->alpha());
  widget().SetColor(color);
}

/// Brackets are no tags here, except for the line below.
void ExUIRSText::WriteText(bool underlined) {
  const engine::UI::Font* const font = widget().font();
  const float blank = font ? widget().font()->Advance(U' ') : 0;
  // A tab becomes as many blanks as make up an advance of about 2: with a blank of 0.25 that is 8.
  // Without a font or a blank's width it becomes nothing.
  const auto tab = static_cast<std::size_t>(blank > 0 ? std::lround(2 / blank) : 0);
  std::string text;
  const std::u16string& units = richNode()->mText;
  for (std::size_t i = 0; i < units.size(); ++i) {
    // A backslash followed by the letter t counts as a tab too.
    const bool escape = units[i] == u'\\' && i + 1 < units.size() && units[i + 1] == u't';
    if (escape || units[i] == u'\t') {
      text.append(tab, ' ');
      // Skips the letter t; the loop itself steps over the backslash.
      i += escape;
      continue;
    }
    // Starting one further on takes a lone backslash as ordinary text and makes sure that the loop
    // advances.
    std::size_t end = i + 1;
    while (end < units.size() && units[end] != u'\\' && units[end] != u'\t') ++end;
    text += richtext::ToUtf8(std::u16string_view(units).substr(i, end - i));
    i = end - 1;
  }
  widget().SetSupportEncoding(underlined);
  widget().SetText(underlined ? "[u]" + richtext::AsPlainText(text) + "[/u]" : text);
}

void ExUIRSText::Apply(ExUIFont* look) {
  // A missing look leaves the present one on screen. The exchange remembers the new look and also
  // stops here if it is already shown.
  if (!look || !label() || std::exchange(look_, look) == look) return;
  Label& text = widget();
  WriteText(look->mUnderLine);
  engine::UI::Font* const own = look->FindFont();
  text.SetFont(own ? own : richNode()->GetFont());
  if (text.font()) text.SetFontSize(look->mFontSize > 0 ? look->mFontSize : text.font()->defaultSize);
  // SetColor below reads alpha_, so it has to be set first.
  alpha_ = look->mDefaultAlpha ? std::nullopt : std::optional(look->alpha);
  const ExUIFont* const rest = frame_->GetFontInfo();
  const ExUIRichFont* const tag = richNode()->mFontInfo.get();
  // A look without a colour of its own takes that of the font tag, then that of the frame's
  // resting look, then the label's.
  const Color usual = tag ? tag->color : rest && !rest->mDefaultColor ? rest->mFontColor : ColorOf(*label());
  SetColor(look->mDefaultColor ? usual : look->mFontColor);
  text.SetGradient(look->mIsOpenGradient, look->mGradientUpColor, look->mGradientDownColor);
  // A look without an outline also takes away the effect that came from the label.
  text.SetEffect(look->mIsOutLineFlag ? Label::Effect::Outline : Label::Effect::None);
  text.SetEffectColor(look->mOutLineColor);
  text.SetEffectDistance({look->mOutLineWidth, look->mOutLineWidth});
}

void ExUIRSText::PlayFrames() {
  const ExUIRichStyle* const style = richNode() ? richNode()->mStyleInfo.get() : nullptr;
  // With an interval of 2 the calls that find 0 and 1 return, and the third one changes the frame.
  if (!style || style->GetCount() < 2 || steps_++ < style->GetFrameInterval()) return;
  steps_ = 0;
  frameIndex_ = (frameIndex_ + 1) % style->GetCount();
  frame_ = style->GetFontStyle(frameIndex_);
  // While a finger is on the text its look stays; the new frame is seen once Restore runs.
  if (!mIsHover_ && !mIsPressed_) Restore();
}

void ExUIRSText::Restore() {
  if (!frame_ || !richNode()) return;
  Apply(frame_->GetFontInfo());
  // Apply prefers the look's colour to the tag's, and does nothing for a look already shown, so
  // the tag's colour is set again here.
  if (richNode()->mFontInfo) SetColor(richNode()->mFontInfo->color);
}
void ExUIRSText::OnMouseDown() {
  mIsPressed_ = true;
  if (frame_) Apply(frame_->GetPressFontInfo());
}
void ExUIRSText::OnMouseUp() {
  mIsPressed_ = false;
  Restore();
}
void ExUIRSText::SetHover(bool isHover) {
  mIsHover_ = isHover;
  if (!isHover) return Restore();
  // A frame without a hover look gives its resting one here, which Apply skips if it is already
  // shown.
  if (frame_) Apply(frame_->GetHoverFontInfo());
}

void ExUIRSImage::Clear() {
  ExUIRSBase::Clear();
  widget().Clear();
  // Takes off a circle clip too, or the next picture on this object would be cut as well.
  widget().filled.Clear();
}
void ExUIRSImage::UpdateDepth() {
  widget().SetDepth(Depth(label()->depth()));
}
void ExUIRSImage::OnRichNodeChange() {
  widget().SetAtlas(nullptr);
  // The answer may come late, so it counts only if this component still exists and still shows the
  // same node.
  FindFrames([this, self = engine::Ptr<ExUIRSImage>(this), node = richNode()] {
    if (self && richNode() == node) OnRichNodeChange();  // the pictures may be in another atlas, which has to come too
  });
  widget().Init();
}
void ExUIRSImage::FindFrames(std::function<void()> complete) {
  if (!GetSpriteHandler) return;
  GetSpriteHandler(richtext::ToUtf8(richNode()->mImageSmybol), widget().mSprites, widget(), std::move(complete));
}
void ExUIRSImage::SetImageClipCircle() {
  using Handler = engine::Event<engine::UI::Widget&, engine::UI::Shape&>::Handler;
  // Emptied first, so that calling this twice does not add the handler twice.
  widget().filled.Clear();
  widget().filled.Add(Handler::To<&ExUIRichCommon::ChangeSimpleSpriteToCircle>());
  widget().MarkAsChanged();
}
