#pragma once

#include <optional>
#include <string>

#include "engine/math.h"
#include "engine/scene/component.h"
#include "ui/widgets/claim_reward_animation_target.h"

namespace engine::UI {
class Button;
class Label;
class TweenScale;
}  // namespace engine::UI
namespace script {
class LuaBehaviour;
}

namespace Game::Common {

class UIRenderTextureAtlasIcon;
class UITextureIcon;

enum class ETabShowType : int { Default = 1, CollectingGameActivity = 2 };

/// Counts a currency or an item in the header of a panel: icon, amount and a "+" button. A script draws it; rewards fly
/// to it.
class UIItemControl : public engine::Component, public IClaimRewardAnimationTarget {
 public:
  bool syncUserMoney = true;  // follows what the player has; rewards fly here
  // For the script.
  bool showItemCostAndBag = false, isClickShowItemTips = false, isShowBatchUseBtn = false;
  ETabShowType showType = ETabShowType::Default;
  int itemType = 0;  // id of the currency or item
  double itemNum = 0;
  engine::Ptr<engine::UI::Label> label;
  engine::Ptr<engine::UI::Button> addButton;
  engine::Ptr<UITextureIcon> icon;  // where there is no atlasIcon
  engine::Ptr<UIRenderTextureAtlasIcon> atlasIcon;

  void SetItem(int newType, double number, const std::optional<std::string>& color);

  /// Lets the icon swell and return.
  void PlayClaimAction() override;
  void StopClaimAction() override;
  engine::Transform* ClaimTarget() const override;

  void OnCreate() override;
  void OnEnable() override { Join(true); }
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) {
    field("syncUserMoney", self.syncUserMoney);
    field("showItemCostAndBag", self.showItemCostAndBag);
    field("showType", self.showType);
    field("itemType", self.itemType);
    field("label", self.label);
    field("addButton", self.addButton);
    field("icon", self.icon);
    field("atlasIcon", self.atlasIcon);
    field("isClickShowItemTips", self.isClickShowItemTips);
    field("isShowBatchUseBtn", self.isShowBatchUseBtn);
  }

 private:
  void Bind();
  void OnClickAddButton();
  /// Joins or leaves the targets of rewards of its type.
  void Join(bool join);

  engine::Ptr<script::LuaBehaviour> behaviour_;
  engine::Ptr<engine::Transform> crushTarget_;  // what swells
  engine::Ptr<engine::UI::TweenScale> crushTween_;
  engine::Vector3 originalScale_ = engine::kOne;
};

}  // namespace Game::Common
