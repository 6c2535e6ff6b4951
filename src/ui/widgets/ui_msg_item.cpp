/*
 * Runs one reusable notice. A Set call clears the item, turns on the object for its kind of
 * content and marks it as used; Play then either floats it upward with a tween or keeps it centred
 * until CountDown has used up its time. Both end in Finish, which tells the caller and clears the
 * item for its next use. Set must come before Play, because clearing drops the callback and the
 * mode.
 */
#include "ui/widgets/ui_msg_item.h"

#include <algorithm>

#include "common/objects/object_common.h"
#include "engine/scene/scene.h"
#include "engine/ui/label.h"
#include "engine/ui/tweens.h"
#include "script/behaviour/lua_behaviour.h"
#include "ui/widgets/ui_render_texture_atlas_icon.h"

namespace Game::Common {
namespace {

template <class T>
engine::Ptr<T> Find(const engine::Ptr<engine::SceneObject>& object) {
  return object ? object->Get<T>() : nullptr;
}
void SetLabel(const engine::Ptr<engine::UI::Label>& label, const std::string& text) {
  if (label) label->SetText(text);
}

}  // namespace

void UIMsgItem::OnCreate() {
  isUsed_ = false;
  fade_ = Find<engine::UI::TweenAlpha>(textObject_);
  fade2_ = Find<engine::UI::TweenAlpha>(textObject2_);
}
void UIMsgItem::OnDestroy() {
  engine::Tweens::Kill(std::exchange(sequence_, 0));
  onFinished_ = nullptr;
}

void UIMsgItem::Clear() {
  for (const LabelPtr& each : {label_, itemLabel_, itemNumLabel_, label2_}) SetLabel(each, "");
  for (const ObjectPtr& each : {textObject_, textObject2_, itemObject_}) ObjectCommon::SetObjActive(each.get(), false);
  for (const auto& each : {fade_, fade2_}) {
    if (each) each->SetEnabled(false);
  }
  // The stored id is zeroed along with the kill, so a later Clear does not use it again.
  engine::Tweens::Kill(std::exchange(sequence_, 0));
  timerIsRunning_ = false;
  stayTimeRemaining_ = 0;
  showMode_ = EMsgShowMode::FloatUp;
  onFinished_ = nullptr;
  isUsed_ = false;
  object().SetActive(false);
}

void UIMsgItem::Appear(const ObjectPtr& line) {
  Clear();
  object().SetActive(true);
  ObjectCommon::SetObjActive(line.get(), true);
  isUsed_ = true;
}
void UIMsgItem::SetText(const std::string& text) {
  Appear(textObject_);
  SetLabel(label_, text);
}
void UIMsgItem::SetText2(const std::string& text) {
  // Without the centred label the text goes to the ordinary one, and the item floats.
  if (!label2_ || !textObject2_) return SetText(text);
  Appear(textObject2_);
  SetLabel(label2_, text);
  // Has to follow Appear, whose Clear puts the mode back to FloatUp.
  showMode_ = EMsgShowMode::StayCenter;
}
void UIMsgItem::SetItem(const ItemMsg& item) {
  Appear(itemObject_);
  SetLabel(itemLabel_, item.text);
  SetLabel(itemNumLabel_, item.number ? "x " + std::to_string(*item.number) : "");
  // The icon is cloned once and kept through Clear; later items only pass it new data.
  if (!icon_ && itemSmallTemplate_ && itemIconNode_) {
    engine::SceneObject& icon = engine::Scene::Clone(*itemSmallTemplate_, itemIconNode_.get());
    icon.SetActive(true);
    icon_ = &icon.GetOrAdd<script::LuaBehaviour>();
    icon_->DelayInitLua("GameLogic/Item/CommonItem", "");
  }
  if (icon_) icon_->CallFunctionWithParams("InitData", {item.iconData});
}
bool UIMsgItem::Shows(const std::string& centredText) const {
  return isUsed_ && showMode_ == EMsgShowMode::StayCenter && label2_ && label2_->text() == centredText;
}

void UIMsgItem::Play(Callback onFinished) {
  onFinished_ = std::move(onFinished);
  if (showMode_ != EMsgShowMode::StayCenter) return Float();
  if (textObject2_) textObject2_->transform().localPosition = stayPos2_;
  AddStayTime();
  timerIsRunning_ = true;
}
void UIMsgItem::Float() {
  engine::Transform& place = transform();
  place.localPosition = tweenFrom_;
  engine::Sequence sequence;
  sequence.Wait(stopTime_)
      .Add(std::max(duration_ - stopTime_, 0.0f), engine::Ease::Out(engine::Ease::Quad),
           engine::Tweens::Toward<float>(place.localPosition.y, tweenTo_.y))
      .Call([this] {
        if (icon_) icon_->CallFunction("ClearHeadBoardEffect");
      });
  sequence_ = engine::Tweens::Play(*this, std::move(sequence), {.unscaled = true, .whenDone = [this] { Finish(); }});
  if (!fade_) return;
  fade_->Rewind(true);
  fade_->PlayForward();
}
void UIMsgItem::CountDown() {
  if (!timerIsRunning_) return;
  // With 0.1 left and a frame of 0.2 this falls to -0.1, and the item finishes in the same call.
  if (stayTimeRemaining_ > 0) stayTimeRemaining_ -= engine::Clock::delta();
  if (stayTimeRemaining_ <= 0) Finish();
}
void UIMsgItem::Finish() {
  // The callback is taken out first, so it runs once. It still sees the item in use with its text,
  // but whatever it sets on this item is wiped by the Clear that follows.
  const Callback finished = std::exchange(onFinished_, nullptr);
  if (finished) finished();
  Clear();
}

void RichUIMsgItem::HideIcon() {
  if (icon_) icon_->object().SetActive(false);
}
void RichUIMsgItem::OnCreate() {
  UIMsgItem::OnCreate();
  HideIcon();
}
void RichUIMsgItem::Clear() {
  UIMsgItem::Clear();
  // The base leaves the icon's own object switched on, so it is hidden here for the next use.
  HideIcon();
}
void RichUIMsgItem::OnDestroy() {
  UIMsgItem::OnDestroy();
  icon_ = nullptr;
}

}  // namespace Game::Common
