#pragma once

#include <string>

#include "engine/ui/play_tween.h"
#include "script/behaviour/lua_behaviour.h"
#include "ui/lists/item_tweens.h"
#include "ui/lists/ui_list_item.h"

/// Passes what the list asks of an item on to the script beside it: OnInitItem(index, data), Clear() and
/// SetSelect(selected). What is asked before the script is there is done then.
class LuaUIListItem : public UIListItem {
 public:
  void DelayInitLua(const std::string& scriptShortPath, const std::string& scriptName);
  void DelayInitLua();

  using UIListItem::OnInitItem;
  void OnInitItem() override;
  void Clear() override;
  void SetSelect(bool state) override;

  void OnCreate() override;
  void OnStart() override;

 private:
  engine::Ptr<script::LuaBehaviour> behaviour_;
  script::Reference onInitItem_, clear_, setSelect_;
  bool initWaits_ = false, selectionWaits_ = false;
};

/// One that its tweens let appear, a little later than the item before it.
class LuaUIListItemTween final : public LuaUIListItem {
 public:
  engine::Ptr<engine::UI::PlayTween> playTween;

  void OnInitItem() override;
  void OnInitItem(bool fadeIn, float delayTime) override;
  void OnCreate() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    UIListItem::Fields(self, field);
    field("playTween", self.playTween);
  }

 private:
  void PlayFadeIn();

  ItemTweens tweens_;
  double changeTime_ = 0;  // of the game, when it is to appear
  bool fadesIn_ = false;
  engine::Vector3 originalScale_ = engine::kOne;
};
