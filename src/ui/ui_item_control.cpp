/*
 * Hands an item's type and amount to a script and offers its icon as the target of reward
 * animations. OnCreate picks crushTarget_, without which Join and PlayClaimAction do nothing. The
 * control is listed as a target under its itemType while it is enabled, so a change of type has to
 * go through SetItem, which moves the entry.
 */
#include "ui/ui_item_control.h"

#include "engine/add_once.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/tweens.h"
#include "script/behaviour/lua_behaviour.h"
#include "ui/widgets/ui_render_texture_atlas_icon.h"
#include "ui/widgets/ui_texture_icon.h"

namespace Game::Common {

void UIItemControl::OnCreate() {
  Bind();
  if (addButton) engine::AddOnce(addButton->onClick, engine::Bind<&UIItemControl::OnClickAddButton>(this));
  if (!syncUserMoney) return;
  if (atlasIcon) {
    crushTarget_ = &atlasIcon->transform();
  } else if (icon) {
    crushTarget_ = &icon->transform();
  }
  // PlayClaimAction swells from this size and returns to it.
  if (crushTarget_) originalScale_ = crushTarget_->localScale;
}

void UIItemControl::Bind() {
  behaviour_ = &object().GetOrAdd<script::LuaBehaviour>();
  behaviour_->luaVals.clear();
  // A part that is not set gets no entry, rather than an empty one.
  const auto show = [this](const char* name, engine::Component* part, int typeIndex) {
    if (part) behaviour_->luaVals.push_back({name, &part->object(), part, typeIndex});
  };
  show("m_control", this, 1);
  show("m_label", label.get(), 1);
  show("m_addButton", addButton.get(), 1);
  if (atlasIcon) {
    show("m_icon", atlasIcon.get(), 2);
  } else {
    show("m_icon", icon.get(), 1);
  }
  behaviour_->luaBehavs.clear();
  behaviour_->DelayInitLua("GameLogic/Item/UIItemControl", "UIItemControl");
}
void UIItemControl::OnClickAddButton() {
  if (behaviour_) behaviour_->CallFunction("OnClickAddButton");
}

void UIItemControl::SetItem(int newType, double number, const std::optional<std::string>& color) {
  if (newType != itemType) {
    // Leaves under the old type before itemType changes; afterwards the old entry could no longer
    // be found by its type.
    Join(false);
    itemType = newType;
    if (activeAndEnabled()) Join(true);
  }
  itemNum = number;
  // Until the script is ready, type and amount just stay in the fields, and the colour is dropped.
  if (behaviour_ && behaviour_->isInited()) {
    behaviour_->CallFunction<void>("SetItem", itemType, itemNum, color, static_cast<int>(showType));
  }
}

void UIItemControl::Join(bool join) {
  if (!crushTarget_) return;
  if (join) {
    ClaimRewardAnimationTarget::AddTarget(itemType, this);
  } else {
    ClaimRewardAnimationTarget::RemoveTarget(itemType, this);
  }
}
void UIItemControl::OnDisable() {
  StopClaimAction();
  Join(false);
}
engine::Transform* UIItemControl::ClaimTarget() const {
  return crushTarget_ ? crushTarget_.get() : &transform();
}

void UIItemControl::PlayClaimAction() {
  constexpr float kDuration = 0.2f, kSwollen = 1.2f;
  if (!crushTarget_) return;
  if (!crushTween_) {
    crushTween_ = &engine::UI::TweenScale::Begin(crushTarget_->object(), kDuration, originalScale_ * kSwollen);
    crushTween_->from = originalScale_;
    // Swells and returns in one run: the original scale at 0 s, 1.2 times that at 0.1 s, and the
    // original again at 0.2 s.
    crushTween_->animationCurve = {{0, 0, 4, 4}, {0.5f, 1, 0, 0}, {1, 0, -4, -4}};
  }
  crushTween_->Rewind(true);
  crushTween_->PlayForward();
}
void UIItemControl::StopClaimAction() {
  if (!crushTween_ || !crushTween_->enabled()) return;
  // Goes back to the start before stopping, or the icon would stay partly swollen.
  crushTween_->ResetToBeginning();
  crushTween_->SetEnabled(false);
}

}  // namespace Game::Common
