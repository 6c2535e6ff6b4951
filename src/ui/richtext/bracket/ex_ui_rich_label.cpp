#include "ui/richtext/bracket/ex_ui_rich_label.h"

#include "common/objects/object_common.h"
#include "engine/physics/box_collider.h"
#include "engine/ui/event_listener.h"
#include "engine/ui/font.h"
#include "engine/ui/lumo_ex_tools.h"
#include "engine/ui/panel.h"
#include "ui/richtext/bracket/ex_ui_draggable_panel.h"
#include "ui/richtext/bracket/ex_ui_rich_parser.h"
#include "ui/richtext/utf16.h"

using engine::Color;
using engine::SceneObject;
using engine::Vector3;
using engine::UI::Panel;

namespace {

/// Of one line that lies as its label's pivot says.
constexpr ExUIAlign kLineAligns[] = {ExUIAlign_AtTopLeft,    ExUIAlign_AtTop,    ExUIAlign_AtTopRight,
                                     ExUIAlign_AtLeft,       ExUIAlign_AtCenter, ExUIAlign_AtRight,
                                     ExUIAlign_AtBottomLeft, ExUIAlign_AtBottom, ExUIAlign_AtBottomRight};

bool Differ(Color a, Color b) {
  const float r = a.r - b.r, g = a.g - b.g, blue = a.b - b.b, alpha = a.a - b.a;
  return r * r + g * g + blue * blue + alpha * alpha >= 1e-10f;
}
std::string WithBrackets(std::string text) {
  std::ranges::replace(text, '<', '[');
  std::ranges::replace(text, '>', ']');
  return text;
}

}  // namespace

template <class Call>
void ExUIRichLabel::EachPiece(Call&& call) const {
  for (const engine::Ptr<ExUIRSBase>& piece : mRSList_) {
    if (piece) call(*piece);
  }
}

void ExUIRichLabel::OnCreate() {
  created_ = true;
  LayOut();
}
void ExUIRichLabel::OnEnable() {
  Container().SetActive(true);
}
void ExUIRichLabel::OnDisable() {
  if (container_) container_->SetActive(false);
}
void ExUIRichLabel::OnDestroy() {
  if (RichLabelNodePool::UseRichNodePool) FreeTypeSet();
  ExUIWidget::OnDestroy();
}

void ExUIRichLabel::SetText(std::string text) {
  if (ExUIDraggablePanel* const panel = draggablePanel()) panel->Reset();
  text = WithBrackets(std::move(text));
  if (text == mText_) return;
  mText_ = std::move(text);
  LayOut();
  ImageClipCircle();
}
void ExUIRichLabel::AddText(std::string text) {
  if (text.empty()) return;
  text = WithBrackets(std::move(text));
  mText_ += text;
  Append(richtext::ToUtf16(text));
}
void ExUIRichLabel::Clear() {
  mText_.clear();
  LayOut();
}
void ExUIRichLabel::DeleteChars(int nStart, int nLength) {
  std::u16string text = richtext::ToUtf16(mText_);
  if (nStart < 0 || nLength < 1 || static_cast<std::size_t>(nStart) >= text.size()) return;
  text.erase(static_cast<std::size_t>(nStart), static_cast<std::size_t>(nLength));
  SetText(richtext::ToUtf8(text));
}

bool ExUIRichLabel::ParseRichTextEx(std::string_view richText) {
  if (!created_) return false;
  mRawList_.Free();
  mCurrentLineIndex_ = 0;
  FreeTypeSet();
  return Append(richtext::ToUtf16(richText));
}
bool ExUIRichLabel::Append(std::u16string_view text) {
  if (!created_) return false;
  if (isSingleLine() && !text.empty()) mLineValign_ = kLineAligns[static_cast<int>(mPivot_)];
  static ExUIRichParser parser;
  parser.mFont = mFont_;
  const bool parsed = parser.ParseRichText(text);
  const ExUIRichRawLineList::Node raw = mRawList_.AddRawText(text);
  for (const ExUIRichTextNodeEx& node : parser.nodes()) {
    if (node.mRichType == ExUIRichTypeText) TypeSetText(node, raw);
    if (node.mRichType == ExUIRichTypeImage) TypeSetImage(node, raw);
    if (node.mRichType == ExUIRichTypeNewLine) TypeSetNewLine(node, raw);
  }
  parser.Free();
  UpdateNodesPos();
  CreateWidgetNode();
  return parsed;
}

void ExUIRichLabel::SetMultiLine(bool multiLine) {
  mMultiline_ = multiLine;
  LayOut();
}
void ExUIRichLabel::SetMaxWidth(int width) {
  if (std::exchange(mMaxShowWidth_, width) != width) SetPivot(mPivot_);
}
void ExUIRichLabel::SetMaxHeight(int height) {
  if (std::exchange(mMaxShowHeight_, height) != height) SetPivot(mPivot_);
}
void ExUIRichLabel::SetPivot(Pivot pivot) {
  mPivot_ = pivot;
  if (!created_) return;
  UpdateNodesPos();
  if (isSingleLine()) LayOut();
}

void ExUIRichLabel::SetColor(Color color) {
  if (Differ(color, mColor_)) Change(mColor_, color);
}
void ExUIRichLabel::SetEffectColor(Color color) {
  if (Differ(color, mEffectColor_)) Change(mEffectColor_, color);
}
void ExUIRichLabel::SetAlpha(float alpha) {
  if (std::exchange(mAlpha_, alpha) == alpha) return;
  EachPiece([alpha](ExUIRSBase& piece) { piece.SetAlpha(alpha); });
}
void ExUIRichLabel::SetDepth(int depth) {
  if (std::exchange(mDepth_, depth) == depth) return;
  EachPiece([](ExUIRSBase& piece) { piece.UpdateDepth(); });
}
void ExUIRichLabel::forceEffectStyle(Effect effect) {
  EachPiece([effect](ExUIRSBase& piece) {
    auto* const text = dynamic_cast<ExUIRSText*>(&piece);
    if (!text) return;
    text->widget().SetEffect(effect);
    text->widget().SetSpacing({2, 2});
  });
}
Color ExUIRichLabel::GetRgbGrey(Color color) {
  const float grey = (color.r * 11 + color.g * 59 + color.b * 30) / 100;
  return {grey, grey, grey, color.a};
}
void ExUIRichLabel::SetDisable(bool disable) {
  if (disable == Disable()) return;
  const Color next = disable ? GetRgbGrey(mColor_) : *mOriColor_;
  mOriColor_ = disable ? std::optional(mColor_) : std::nullopt;
  SetColor(next);
}
void ExUIRichLabel::ImageClipCircle() {
  if (!clipsCircle_) return;
  EachPiece([](ExUIRSBase& piece) {
    if (auto* const image = dynamic_cast<ExUIRSImage*>(&piece)) image->SetImageClipCircle();
  });
}

ExUIDraggablePanel* ExUIRichLabel::draggablePanel() const {
  auto* const panel = container_ ? container_->Get<ExUIDraggablePanel>() : nullptr;
  return panel && panel->enabled() ? panel : nullptr;
}
void ExUIRichLabel::SetIsDraggable(bool draggable) {
  if (std::exchange(mIsDraggable_, draggable) == draggable || !created_) return;
  auto* const present = Container().Get<ExUIDraggablePanel>();
  if (present || draggable) Container().GetOrAdd<ExUIDraggablePanel>().SetEnabled(draggable);
}
void ExUIRichLabel::MoveToTop() {
  if (ExUIDraggablePanel* const panel = draggablePanel()) panel->MoveToTop();
}
void ExUIRichLabel::MoveToBottom() {
  if (ExUIDraggablePanel* const panel = draggablePanel()) panel->MoveToBottom();
}

int ExUIRichLabel::GetOffsetY() {
  const int lines = mLineList_.GetLineCount(), all = mLineList_.GetHeight();
  const int between = mLineValign_ <= ExUIAlign_AtRight ? mLineInterval_ / 2
                      : mLineValign_ == ExUIAlign_AtBottom || mLineValign_ == ExUIAlign_AtBottomLeft ||
                              mLineValign_ == ExUIAlign_AtBottomRight
                          ? 0
                          : mLineInterval_;
  for (int& line = mCurrentLineIndex_; line >= 0 && line < lines && mMaxShowHeight_ < all - between; --line) {
    if (mLineList_.GetHeight(line, lines - 1) >= mMaxShowHeight_) return mLineList_.GetHeight(0, line - 1);
    if (mLineList_.GetHeight(line - 1, lines - 1) >= mMaxShowHeight_) return all - mMaxShowHeight_;
  }
  return mCurrentLineIndex_ = 0;
}
int ExUIRichLabel::GetShowHeight() const {
  const int height = mLineList_.GetHeight();
  return mMaxShowHeight_ > 0 ? std::min(height, mMaxShowHeight_) : height;
}
int ExUIRichLabel::GetShowWidth() const {
  int width = 0;
  for (int i = 0; i < mLineList_.GetLineCount(); ++i) width = std::max(width, mLineList_.GetLineNode(i)->GetWidth());
  return width;
}
std::vector<ExUIRSBase*> ExUIRichLabel::GetRSListAtEvent(const ExUIRichEvent* richEvent) const {
  std::vector<ExUIRSBase*> found;
  EachPiece([&](ExUIRSBase& piece) {
    if (richEvent && piece.richNode() && piece.richNode()->mEventInfo.get() == richEvent) found.push_back(&piece);
  });
  return found;
}

SceneObject& ExUIRichLabel::Container() {
  if (container_) return *container_;
  // A template may say where it is; a copy of a living label came with its pieces.
  engine::Transform* const present = transform().Find("Nodes");
  container_ = present ? &present->object() : &object().AddChild("Nodes");
  Game::Common::ObjectCommon::DestoryChildren(*container_);
  container_->layer = engine::UI::LumoExTools::mUILayer;
  container_->SetActive(enabled());
  using Press = engine::Event<SceneObject&, bool>::Handler;
  engine::UI::EventListener::Get(*container_).onPress.Add(Press::While(this, [this](SceneObject&, bool pressed) {
    mOnPressHandler(pressed);
  }));
  return *container_;
}

void ExUIRichLabel::FreeTypeSet() {
  mLineList_.Free();
  lastLine_ = lastTop_ = 0;
  lastPiece_ = 0;
  RichLabelNodePool& pool = RichLabelNodePool::UseRichNodePool ? RichLabelNodePool::instance() : spare_;
  for (const engine::Ptr<ExUIRSBase>& piece : std::exchange(mRSList_, {})) {
    if (!piece) continue;
    piece->Clear();
    if (auto* const text = dynamic_cast<ExUIRSText*>(piece.get())) pool.AddLabel2Cache(*text);
    if (auto* const image = dynamic_cast<ExUIRSImage*>(piece.get())) pool.AddSprite2Cache(*image);
  }
}

ExUIRSBase& ExUIRichLabel::MakePiece(bool isText) {
  RichLabelNodePool& pool = RichLabelNodePool::UseRichNodePool ? RichLabelNodePool::instance() : spare_;
  if (isText) return pool.GetLabelNode(Container());
  return pool.GetSpriteNode(Container());
}

/// The line that was the last one is placed anew: it may be longer and higher now.
void ExUIRichLabel::CreateWidgetNode() {
  std::size_t piece = lastPiece_;
  for (int top = lastTop_, i = lastLine_; i < mLineList_.GetLineCount(); ++i) {
    const ExUIRichLineNode& line = *mLineList_.GetLineNode(i);
    lastLine_ = i;
    lastTop_ = top;
    lastPiece_ = piece;
    PlaceLine(line, top, piece);
    top += line.GetHeight();
  }
}

void ExUIRichLabel::PlaceLine(const ExUIRichLineNode& line, int top, std::size_t& piece) {
  const int high = line.GetHeight(), left = line.GetOffsetX(mMaxShowWidth_);
  const int row = static_cast<int>(mPivot_) / 3;  // of the pivot: top, middle, bottom
  const int lift = isSingleLine() ? high * row / 2 : 0;
  for (const std::shared_ptr<ExUIRichTextNode>& node : line.nodes()) {
    const bool isText = node->mRichType == ExUIRichTypeText;
    if (!isText && node->mRichType != ExUIRichTypeImage) continue;
    int down = 0;
    if (line.GetVAlign() == ExUIAlign_AtCenter) down = (high - node->mHeight + node->mLineInterval) / 2;
    if (line.GetVAlign() == ExUIAlign_AtBottom) down = high - node->mHeight + mLineInterval_;
    Vector3 at{static_cast<float>(left + node->mOffsetX), static_cast<float>(lift - top - down), -1};
    const bool isNew = piece == mRSList_.size();
    ExUIRSBase& shown = isNew ? MakePiece(isText) : *mRSList_[piece];
    if (isNew) mRSList_.emplace_back(&shown);
    ++piece;
    shown.Show(*this, node);
    if (!isText) {
      auto& sprite = static_cast<ExUIRSImage&>(shown).widget();
      sprite.SetWidth(node->mRealImgWidth);
      sprite.SetHeight(node->mRealImgHeight);
      sprite.SetAlpha(mAlpha_);
    } else if (const Font* const font = node->GetFont()) {
      // Lines of a font are higher than its letters.
      at.y += std::round((font->line().height - 1) / 2 * static_cast<float>(node->SizeIn(*font)));
    }
    shown.transform().localPosition = at;
  }
}

/// The window that clips, scrolls and hears of touches; none without a size.
void ExUIRichLabel::UpdateNodesPos() {
  SceneObject& container = Container();
  const bool clips = mMaxShowWidth_ > 0 && mMaxShowHeight_ > 0;
  auto* panel = container.Get<Panel>();
  if (!clips && !panel) return;
  if (!panel) {
    const auto* const around = object().GetInParents<Panel>();
    panel = &container.Add<Panel>();
    panel->depth = around ? around->depth + 1 : 0;
    EachPiece([](ExUIRSBase& piece) { piece.object().Get<engine::UI::Widget>()->RemoveFromPanel(); });
  }
  panel->clipping = clips ? Panel::Clipping::Soft : Panel::Clipping::None;
  if (!clips) {
    if (auto* const drag = container.Get<ExUIDraggablePanel>()) drag->SetEnabled(false);
    return;
  }
  const auto width = static_cast<float>(mMaxShowWidth_), height = static_cast<float>(mMaxShowHeight_);
  panel->SetBaseClipRegion({width / 2, -height / 2, width, height});
  if (mAllowTurn_ || mIsDraggable_) {
    auto& drag = container.GetOrAdd<ExUIDraggablePanel>();
    drag.SetEnabled(true);
    if (mAllowTurn_) drag.scale = {0, 1, 0};
    drag.mChangeBoxCollider = true;
    container.GetOrAdd<ExUIDragPanelContents>().draggablePanel = &drag;
  }
  if (!mHasCollider_) return;
  auto& collider = container.GetOrAdd<engine::BoxCollider>();
  const engine::Vector4 window = panel->finalClipRegion();
  collider.center = {window.x, window.y};
  collider.size = {width, height};
}
