/*
 * Binds the labels with tags in angle brackets, their drag panel and their shared callbacks to a
 * Lua state. ExposeMarkedTexts is the way in: it registers the alignment values and the common and
 * style classes itself, then hands the same state to one helper for the panel and one for the
 * label. Members are named as template arguments, so a member renamed in C++ stops the build,
 * whereas a changed string shows up only when a script uses the old name.
 */
#include "common/objects/object_common.h"
#include "engine/ui/font.h"
#include "script/host/binding.h"
#include "ui/richtext/bracket/ex_ui_draggable_panel.h"
#include "ui/richtext/bracket/ex_ui_rich_common.h"
#include "ui/richtext/bracket/ex_ui_rich_label.h"
#include "ui/richtext/bracket/ex_ui_rich_style.h"
#include "ui/richtext/utf16.h"

namespace script {
namespace {

using engine::Component;
using Game::Common::ObjectCommon;

void ExposeMarkedLabel(lua_State* lua) {
  using L = ExUIRichLabel;
  // Where a getter and a setter stand together, an assignment in a script runs the setter; what is
  // listed under Fields is bound as a bare member, without such a step. Lists without a string
  // take their script names from the members, so odd spellings such as passworld are what scripts
  // must write.
  Class<L, Component>(lua, "ExUIRichLabel")
      .Property<&L::text, &L::SetText>("text")
      .Property<&L::font, &L::SetFont>("font")
      .Property<&L::multiLine, &L::SetMultiLine>("multiLine")
      .Property<&L::maxWidth, &L::SetMaxWidth>("maxWidth")
      .Property<&L::maxHeight, &L::SetMaxHeight>("maxHeight")
      .Property<&L::lineInterval, &L::SetLineInterval>("lineInterval")
      .Property<&L::align, &L::SetAlign>("align")
      .Property<&L::pivot, &L::SetPivot>("pivot")
      .Property<&L::color, &L::SetColor>("color")
      .Property<&L::alpha, &L::SetAlpha>("alpha")
      .Property<&L::effectStyle, &L::SetEffectStyle>("effectStyle")
      .Property<&L::effectColor, &L::SetEffectColor>("effectColor")
      .Property<&L::depth, &L::SetDepth>("depth")
      .Property<&L::Disable, &L::SetDisable>("Disable")
      .Property<&L::hasCollider, &L::SetHasCollider>("hasCollider")
      .Property<&L::IsDraggable, &L::SetIsDraggable>("IsDraggable")
      .Property<&L::allowTurn, &L::SetAllowTurn>("allowTurn")
      .Fields<&L::key, &L::Value, &L::passworld, &L::encoding, &L::isRichLabel, &L::symbols>()
      .Event<&L::mOnPressHandler>("mOnPressHandler")
      .Properties<&L::draggablePanel, &L::UiFont>()
      .Methods<&L::AddText, &L::Clear, &L::DeleteChars, &L::MoveToTop, &L::MoveToBottom, &L::Move2End, &L::upturnLine,
               &L::downturnLine, &L::MoveAtLineIndex, &L::GetOffsetY, &L::GetShowHeight, &L::GetShowWidth,
               &L::forceEffectStyle, &L::SetImageClipCircle, &L::ImageClipCircle, &L::GetRgbGrey, &L::ParseRichTextEx,
               &L::InitBreathEffect, &L::EnableEmphasize, &L::CancelEmphasize, &L::PlayTweenEffect, &L::Active,
               &L::ListenOnScroll>();
  // Both names bind the same function, so scripts may use either and get the same label.
  Class<ObjectCommon>(lua, "ObjectCommon")
      .Method<&ObjectCommon::GetChildComponent<L>>("GetChildRichLabel")
      .Method<&ObjectCommon::GetChildComponent<L>>("GetChildExUIRichLabel");
}

void ExposeDragPanel(lua_State* lua) {
  using P = ExUIDraggablePanel;
  Enumeration<P::DragEffect>(lua, "ExUIDraggablePanel.DragEffect");
  // The members scale and contentPivot are bound twice, the second time as DragSpeed and
  // ContentPivot. Each pair shares one member, so writing one name changes what the other reads.
  Class<P, Component>(lua, "ExUIDraggablePanel")
      .Fields<&P::restrictWithinPanel, &P::disableDragIfFits, &P::dragEffect, &P::scale, &P::momentumAmount,
              &P::contentPivot, &P::mEnableDrag, &P::mIsReverse, &P::ItemSize>()
      .Field<&P::scale>("DragSpeed")
      .Field<&P::contentPivot>("ContentPivot")
      .Event<&P::onDragFinished>("onDragFinished")
      .Properties<&P::shouldMoveHorizontally, &P::shouldMoveVertically, &P::MaxPage, &P::OldPos>()
      .Methods<&P::SetDragAmount, &P::ResetPosition, &P::MoveToTop, &P::MoveToBottom, &P::IsOriginePos, &P::Reset,
               &P::MoveToIndex, &P::StopSpringExPanel>();
}

}  // namespace

void ExposeMarkedTexts(lua_State* lua) {
  Enumeration<ExUIAlign>(lua, "ExUIAlign");
  using C = ExUIRichCommon;
  // SendGameEvent has two forms, and its bare address would be ambiguous; Overload picks each by
  // its signature, and both go under one script name. AsPlainText belongs to richtext and not to
  // C, and is put here so that scripts find it beside the callbacks.
  Class<C>(lua, "ExUIRichCommon")
      .Event<&C::RichEventClickHandler>("RichEventClickHandler")
      .Event<&C::LinkClickHandler>("LinkClickHandler")
      .Method<Overload<bool(std::string_view)>(&C::SendGameEvent),
              Overload<bool(int, const std::vector<std::string>&)>(&C::SendGameEvent)>("SendGameEvent")
      .Method<&richtext::AsPlainText>("AsPlainText");
  Class<ExUIRichStyle>(lua, "ExUIRichStyle").Methods<&ExUIRichStyle::ParserAllFontInfo>();
  ExposeDragPanel(lua);
  ExposeMarkedLabel(lua);
}

}  // namespace script
