/*
 * Moves an object under another parent and later gives it back its old parent, sibling order,
 * layer and panel depths. ChangeParent only notes the destination; OnUpdate waits until IsSettled
 * finds nothing moving, and TempChangeParent then fills home_ and makes the move. RecoveryParent
 * empties home_ and undoes the move from it, so home_ also tells whether the object is lifted. A
 * GuideStand on the new parent lists what was lifted there and puts it back when it is destroyed.
 */
#include "ui/widgets/guide_target.h"

#include <algorithm>
#include <stdexcept>

#include "common/log/game_debug_log.h"
#include "engine/animation/animation.h"
#include "engine/ui/lumo_ex_tools.h"
#include "engine/ui/panel.h"
#include "engine/ui/play_tween.h"
#include "engine/ui/root.h"
#include "engine/ui/ui_repositionable.h"
#include "engine/ui/widget.h"
#include "ui/lists/lua_ui_list_item.h"

namespace Game::Common {

using engine::SceneObject;
using engine::Transform;
namespace UI = engine::UI;

namespace {

std::string PathOf(const SceneObject& object) {
  const Transform* const above = object.transform().parent();
  return above ? PathOf(above->object()) + "\\" + object.name : object.name;
}

/// A tween that goes on for ever is no reason to wait.
bool IsMoving(const SceneObject& object) {
  const auto* const grid = object.Get<UI::UIRepositionable>();
  if (grid && !grid->IsFinished()) return true;
  return std::ranges::any_of(object.components(), [](const auto& component) {
    const auto* const tweener = dynamic_cast<const UI::Tweener*>(component.get());
    return tweener && tweener->activeAndEnabled() && tweener->style == UI::Tweener::Style::Once;
  });
}

}  // namespace

void GuideTarget::OnEnable() {
  if (!targetID.empty()) PreSetTargetUIPanel();
}

void GuideTarget::PreSetTargetUIPanel() {
  UI::Panel* outermost = nullptr;
  for (const Transform* at = transform().parent(); at; at = at->parent()) {
    // Each panel met on the way up replaces the one before, so the last one is the outermost. A
    // panel on the root's own object still counts.
    if (auto* const panel = at->object().Get<UI::Panel>()) outermost = panel;
    if (at->object().Get<UI::Root>()) {
      mUIPanel = outermost;
      return;
    }
  }
}
int GuideTarget::IsListItem() const {
  return std::min(static_cast<int>(UI::LumoExTools::FindInParents<LuaUIListItem>(&object()).size()), 2);
}
void GuideTarget::CheckScale() {
  if (transform().localScale.x <= 0) transform().localScale = engine::kOne;
}

void GuideTarget::ChangeParent(Transform* parent, UI::Panel* parentPanel) {
  parentTransform_ = parent;
  parentPanel_ = parentPanel;
}
void GuideTarget::AddChangePositionObjs(const Objects& objects) {
  placed_ = objects;
  for (const auto& each : objects) {
    if (each) each->SetActive(false);
  }
}

bool GuideTarget::IsSettled() {
  if (!mUIPanel) PreSetTargetUIPanel();
  // Without a panel the walk ends at the object itself and checks no tweens; only the animations
  // in and below it can then delay the move.
  const Transform* const end = mUIPanel ? &mUIPanel->transform() : &transform();
  for (const Transform* at = &transform(); at; at = at->parent()) {
    if (mUIPanel && IsMoving(at->object())) return false;
    if (at == end) break;
  }
  return std::ranges::none_of(object().GetAllBelow<engine::Animation>(true),
                              [](const engine::Animation* animation) { return animation->isPlaying(); });
}

void GuideTarget::OnUpdate() {
  // The old parent was destroyed while the object hung elsewhere, so it did not go down with its
  // screen and has to end itself.
  if (home_ && !home_->parent) return object().Destroy();
  if (parentPanel_ && parentTransform_ && IsSettled()) {
    canChangeParent_ = true;
    changedParent_ = false;
  }
  if (canChangeParent_) TempChangeParent();
}

void GuideTarget::TempChangeParent() {
  initialied = true;
  Transform* const parent = transform().parent();
  if (!parentTransform_ || !parentPanel_ || home_ || !parent) return;  // it waits until it has been put back
  canChangeParent_ = false;
  changedParent_ = true;
  // Parent and sibling index must be noted before SetParent changes them.
  home_ = {parent, transform().siblingIndex(), {}};
  transform().SetParent(parentTransform_.get());
  parentTransform_->object().GetOrAdd<GuideStand>().lifted.emplace_back(this);
  object().SetLayerOfAll(parentTransform_->object().layer);
  LiftPanels();
  RefreshWidgets();
  // LiftPanels still needs parentPanel_, so this comes after it. With the destination gone,
  // OnUpdate does not start another lift.
  ForgetDestination();
  for (const auto& each : std::exchange(placed_, {})) {
    if (!each) continue;
    // The object already hangs under its new parent here, so the others appear where it ended up.
    each->transform().SetPosition(transform().position());
    each->SetActive(true);
  }
}
void GuideTarget::LiftPanels() {
  for (UI::Panel* const panel : object().GetAllBelow<UI::Panel>(true)) {
    if (!panel->targetPanel) GameDebugLog::LogError("targetPanel is null!:" + PathOf(panel->object()));
    // One that has none lies above the panel of the screen.
    const UI::Panel* const target = panel->targetPanel ? panel->targetPanel.get() : mUIPanel.get();
    // Depth is kept as a distance: a panel at 12 whose target lies at 10 is stored as 2, and goes
    // to 102 under a parent panel at 100. If the target has moved to 20 by the time it returns, it
    // gets 22.
    home_->panels.push_back({panel, panel->targetPanel, panel->depth - (target ? target->depth : 0)});
    panel->targetPanel = parentPanel_;
    panel->depth = parentPanel_->depth + home_->panels.back().depth;
  }
}

bool GuideTarget::RecoveryParent() {
  ForgetDestination();
  // Emptying home_ first makes a second call take the branch below, which moves nothing.
  const std::optional<Home> home = std::exchange(home_, std::nullopt);
  if (!home) {
    GameDebugLog::LogWarning("RecoveryParent oldParent is null.");
    canChangeParent_ = false;
    changedParent_ = true;
    return true;
  }
  auto* const stand = transform().parent() ? transform().parent()->object().Get<GuideStand>() : nullptr;
  if (stand) std::erase(stand->lifted, engine::Ptr(this));
  if (!home->parent) {
    object().Destroy();
    return true;
  }
  transform().SetParent(home->parent.get());
  object().SetLayerOfAll(home->parent->object().layer);
  // The index counts among the children of the old parent, so it can only be set after SetParent.
  transform().SetSiblingIndex(home->siblingIndex);
  for (const PanelInfo& info : home->panels) {
    if (!info.panel) continue;
    const UI::Panel* const target = info.targetPanel ? info.targetPanel.get() : mUIPanel.get();
    info.panel->targetPanel = info.targetPanel;
    info.panel->depth = info.depth + (target ? target->depth : 0);
  }
  RefreshWidgets();
  return true;
}
void GuideStand::OnDestroy() {
  // RecoveryParent erases its target from lifted. Taking the list out first keeps that from
  // disturbing this loop.
  for (const engine::Ptr<GuideTarget>& target : std::exchange(lifted, {})) {
    // The try lies inside the loop, so one target that fails does not keep the rest from being put
    // back.
    try {
      if (target) target->RecoveryParent();
    } catch (const std::logic_error&) {
      // Its screen is being destroyed as well.
    }
  }
}
void GuideTarget::RefreshWidgets() {
  for (UI::Widget* const widget : object().GetAllBelow<UI::Widget>(true)) {
    widget->RemoveFromPanel();
    widget->MarkAsChanged();
  }
}

void GuideTarget::ResetTweeners() {
  if (changedParent_) return;
  for (const Transform* at = &transform(); at; at = at->parent()) {
    if (auto* const tweens = at->object().Get<UI::PlayTween>()) tweens->ResetPlayed();
    if (mUIPanel && at == &mUIPanel->transform()) break;
  }
}

}  // namespace Game::Common
