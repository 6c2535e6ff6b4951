/*
 * Turns the lines that have been laid out into scene objects below one container and keeps the
 * window around them. CreateWidgetNode walks the lines from the last one shown, PlaceLine puts
 * their texts and pictures at their spots, and MakePiece draws new objects from the pool that
 * FreeTypeSet fills. lastLine_, lastTop_ and lastPiece_ mark where the walk stood, so that
 * appended text goes on from there. Scripts may change the text in between, which is why layout_
 * is compared along the way.
 */
#include "common/objects/object_common.h"
#include "engine/physics/box_collider.h"
#include "engine/ui/event_listener.h"
#include "engine/ui/font.h"
#include "engine/ui/lumo_ex_tools.h"
#include "engine/ui/panel.h"
#include "ui/richtext/bracket/ex_ui_draggable_panel.h"
#include "ui/richtext/bracket/ex_ui_rich_label.h"

using engine::SceneObject;
using engine::Vector3;
using engine::UI::Panel;

SceneObject& ExUIRichLabel::Container() {
  if (container_) return *container_;
  // A template may say where it is; a copy of a living label came with its pieces. Each label beside it has its own.
  SceneObject* present = nullptr;
  for (std::size_t i = 0; i < transform().childCount() && !present; ++i) {
    SceneObject& child = transform().child(i).object();
    const auto isTheirs = [&child](const auto& each) {
      const auto* const label = dynamic_cast<const ExUIRichLabel*>(each.get());
      return label && label->container_.get() == &child;
    };
    // A "Nodes" child that another rich label on the same object already holds is passed over, so
    // two labels there end up with a container each.
    if (child.name == "Nodes" && std::ranges::none_of(object().components(), isTheirs)) present = &child;
  }
  container_ = present ? present : &object().AddChild("Nodes");
  // What a found container holds is not in mRSList_, so it has to go before new pieces come in.
  Game::Common::ObjectCommon::DestoryChildren(*container_);
  container_->layer = engine::UI::LumoExTools::mUILayer;
  container_->SetActive(enabled());
  using Press = engine::Event<SceneObject&, bool>::Handler;
  engine::UI::EventListener::Get(*container_).onPress.Add(Press::While(this, [this](SceneObject&, bool pressed) {
    mOnPressHandler(pressed);
  }));
  return *container_;
}

// The marks of the walk go back to zero together with the lines; otherwise CreateWidgetNode would
// start behind the end of the new list.
void ExUIRichLabel::FreeTypeSet() {
  mLineList_.Free();
  lastLine_ = lastTop_ = 0;
  lastPiece_ = 0;
  RichLabelNodePool& pool = RichLabelNodePool::UseRichNodePool ? RichLabelNodePool::instance() : spare_;
  // The list is emptied before the first Clear, so a script that runs meanwhile finds a label
  // without pieces, not a list that is being walked.
  for (const engine::Ptr<ExUIRSBase>& piece : std::exchange(mRSList_, {})) {
    if (piece) piece->Clear();
    if (!piece) continue;  // a script may destroy it when it is hidden
    if (piece->GetRSType() == RSType_Text) pool.AddLabel2Cache(static_cast<ExUIRSText&>(*piece));
    if (piece->GetRSType() == RSType_Image) pool.AddSprite2Cache(static_cast<ExUIRSImage&>(*piece));
  }
}

ExUIRSBase& ExUIRichLabel::MakePiece(bool isText) {
  // Has to be the same choice as in FreeTypeSet, or pieces that were put back would not be found
  // again.
  RichLabelNodePool& pool = RichLabelNodePool::UseRichNodePool ? RichLabelNodePool::instance() : spare_;
  if (isText) return pool.GetLabelNode(Container());
  return pool.GetSpriteNode(Container());
}

/// The line that was the last one is placed anew: it may be longer and higher now.
void ExUIRichLabel::CreateWidgetNode() {
  const int layout = layout_;
  std::size_t piece = lastPiece_;
  for (int top = lastTop_, i = lastLine_; i < mLineList_.GetLineCount(); ++i) {
    const ExUIRichLineNode& line = *mLineList_.GetLineNode(i);
    // Marked before the line is placed, while top and piece still name its start.
    lastLine_ = i;
    lastTop_ = top;
    lastPiece_ = piece;
    PlaceLine(line, top, piece);
    // The lines were changed meanwhile: line may be gone, and the marks now belong to the newer
    // layout.
    if (layout != layout_) return;
    top += line.GetHeight();
  }
}

void ExUIRichLabel::PlaceLine(const ExUIRichLineNode& line, int top, std::size_t& piece) {
  const int layout = layout_;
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
    // Pieces are used again in the order of the text; a new one is made when piece has reached the
    // end of the list.
    const bool isNew = piece == mRSList_.size();
    ExUIRSBase& shown = isNew ? MakePiece(isText) : *mRSList_[piece];
    // A piece made just now is in no list yet, so nobody else would remove it.
    if (layout != layout_) return shown.object().Destroy();
    if (isNew) mRSList_.emplace_back(&shown);
    ++piece;
    shown.Show(*this, node);
    if (!isText) {
      auto& image = static_cast<ExUIRSImage&>(shown);
      if (isNew && clipsCircle_) image.SetImageClipCircle();
      UIExFrameASprite& sprite = image.widget();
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
    // Pieces shown earlier may still belong to the panel around the label; they leave it now that
    // a nearer one exists.
    EachPiece([](ExUIRSBase& piece) {
      if (auto* const widget = piece.object().Get<engine::UI::Widget>()) widget->RemoveFromPanel();
    });
  }
  panel->clipping = clips ? Panel::Clipping::Soft : Panel::Clipping::None;
  // The size was taken away: the panel stays but stops clipping, and dragging is switched off.
  if (!clips) {
    if (auto* const drag = container.Get<ExUIDraggablePanel>()) {
      drag->Reset();
      drag->SetEnabled(false);
    }
    return;
  }
  const auto width = static_cast<float>(mMaxShowWidth_), height = static_cast<float>(mMaxShowHeight_);
  // Lines begin at the container's origin and go down, so a window of 200 by 100 has its centre at
  // (100, -50).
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
