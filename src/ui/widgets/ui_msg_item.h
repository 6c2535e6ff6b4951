#pragma once

#include <functional>
#include <string>

#include "engine/animation/tween.h"
#include "ui/widgets/msg_info.h"

namespace engine::UI {
class Label;
class TweenAlpha;
}  // namespace engine::UI
namespace script {
class LuaBehaviour;
}

namespace Game::Common {

class UIRenderTextureAtlasIcon;

/// One notice on the screen: a line that floats up, one that stays in the middle, or an item. It is used again and
/// again.
class UIMsgItem : public engine::Component {
 public:
  using Callback = std::function<void()>;

  /// Each of these makes it appear; Play then lets it go, and calls back when it has gone.
  virtual void SetText(const std::string& text);
  virtual void SetText2(const std::string& text);  // in the middle, where the template has a place for it
  virtual void SetItem(const ItemMsg& item);
  void Play(Callback onFinished);
  /// Counts down a notice in the middle; call it once a frame.
  void CountDown();
  void AddStayTime() { stayTimeRemaining_ = stayTime2_; }
  /// Makes it disappear without calling back.
  virtual void Clear();

  bool isUsed() const { return isUsed_; }
  EMsgShowMode showMode() const { return showMode_; }
  bool Shows(const std::string& centredText) const;

  void OnCreate() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("m_Label", self.label_);
    field("m_TextMsgGo", self.textObject_);
    field("m_itemLabel", self.itemLabel_);
    field("m_itemNumLabel", self.itemNumLabel_);
    field("m_ItemIconNode", self.itemIconNode_);
    field("m_ItemSmallTemplate", self.itemSmallTemplate_);
    field("m_ItemMsgGo", self.itemObject_);
    field("m_TweenFrom", self.tweenFrom_);
    field("m_TweenTo", self.tweenTo_);
    field("m_Duration", self.duration_);
    field("m_StopTime", self.stopTime_);
    field("m_Label2", self.label2_);
    field("m_TextMsgGo2", self.textObject2_);
    field("m_StayPos2", self.stayPos2_);
    field("m_StayTime2", self.stayTime2_);
  }

 private:
  using ObjectPtr = engine::Ptr<engine::SceneObject>;
  using LabelPtr = engine::Ptr<engine::UI::Label>;

  /// Empty and active, with only one of the three kinds of lines.
  void Appear(const ObjectPtr& line);
  void Float();
  void Finish();

  LabelPtr label_, itemLabel_, itemNumLabel_, label2_;
  ObjectPtr textObject_, itemObject_, textObject2_;  // a line each
  ObjectPtr itemIconNode_, itemSmallTemplate_;       // where a copy of the template shows the item's picture
  engine::Vector3 tweenFrom_{0, -200, 0}, tweenTo_;
  float duration_ = 1, stopTime_ = 0.2f;  // seconds; of the whole, and before it moves
  engine::Vector3 stayPos2_{0, -200, 0};
  float stayTime2_ = 1;  // seconds

  engine::Ptr<script::LuaBehaviour> icon_;  // of the item, once made
  engine::Ptr<engine::UI::TweenAlpha> fade_, fade2_;
  engine::TweenHandle sequence_ = 0;
  Callback onFinished_;
  float stayTimeRemaining_ = 0;
  bool isUsed_ = false, timerIsRunning_ = false;
  EMsgShowMode showMode_ = EMsgShowMode::FloatUp;
};

/// One with a picture, which scripts show.
class RichUIMsgItem final : public UIMsgItem {
 public:
  void Clear() override;
  void OnCreate() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    UIMsgItem::Fields(self, field);
    field("m_Icon", self.icon_);
  }

 private:
  void HideIcon();

  engine::Ptr<UIRenderTextureAtlasIcon> icon_;
};

}  // namespace Game::Common
