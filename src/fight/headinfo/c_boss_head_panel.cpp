/*
 * Draws a boss's health as a stack of layers. OnShow takes the boss from the panel's parameters
 * and sets the bar to its present health; from then on OnUpdate compares the real share with
 * shownShare_ and, while they differ, moves the bar and renews the text. Shaking runs beside this
 * with its own deadline in real time, so it does not depend on the game clock.
 */
#include "fight/headinfo/c_boss_head_panel.h"

#include <cmath>
#include <numbers>

#include "common/events/notices.h"
#include "engine/clock.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "engine/ui/sprite.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "ui/game_ui_manager.h"
#include "ui/widgets/ui_timer.h"

using namespace Game::Common;
using Game::Logic::Entity::CharacterEntity;
using Game::Logic::Entity::EntityManager;

namespace {

void SetActive(const engine::Ptr<engine::SceneObject>& object, bool active) {
  if (object) object->SetActive(active);
}

}  // namespace

void CBossHeadPanel::OnPanelStart() {
  WorldBossEnded.Hear<&CBossHeadPanel::OnWorldBossEnd>(this);
  WorldBossTimeChanged.Hear<&CBossHeadPanel::StartCountdown>(this);
}
void CBossHeadPanel::OnRegisterEvent() {
  RegisterEvent(EUIEventType::Event_Show, ShakeBossPanel.id,
                ShakeBossPanel.To<&CBossHeadPanel::OnShakeBossPanel>(this));
}

void CBossHeadPanel::CloseItself() {
  GameUIManager::GetInstance().ShowPanel(panelName, false);
}

void CBossHeadPanel::OnShow() {
  UIPanelBase::OnShow();
  SetEnableShake(false);
  followsUntil_ = 0;
  boss_ = panelParams ? panelParams->Get(0).object<CharacterEntity>() : nullptr;
  if (!boss_) return CloseItself();
  if (bossName_) bossName_->SetText(boss_->name());
  // Starting at the real share keeps the bar from sliding in from the value of the boss shown
  // before.
  shownShare_ = boss_->hpPercent();
  UpdateSlider();
  ShowKind();
  ShowHealth();
}
void CBossHeadPanel::OnClose() {
  panelParams = nullptr;
  SetEnableShake(false);
}

void CBossHeadPanel::ShowKind() {
  const bool isBoss = boss_->creatureType() == ECreatureType::Boss;
  // bossIcon_ marks those that are not of type Boss, worldBossIcon_ those that are.
  SetActive(bossIcon_, !isBoss);
  SetActive(worldBossIcon_, isBoss);
  SetActive(bossHpGroup_, isBoss);
  if (isBoss) StartCountdown();
}

void CBossHeadPanel::StartCountdown() {
  if (bossTime_) bossTime_->StopTimer(true);
  SetActive(worldBossTime_, false);
  SetActive(bossTimeGroup_, true);
  if (!bossTime_) return;
  const auto param = std::make_shared<TimerParam>();
  param->TimerType = ETimerType::ETT_HMS_D;
  param->ForceMMSS = true;
  param->FormatStr = "{0}";
  bossTime_->StartTimer(param, {}, {});
}

void CBossHeadPanel::OnWorldBossEnd() {
  // The panel is not closed here; OnUpdate does that once it finds no living boss.
  if (boss_) EntityManager::GetInstance().RemoveEntity(boss_->entityId());
}

void CBossHeadPanel::OnUpdate() {
  if (!boss_ || boss_->IsDead()) return CloseItself();
  if (shakes_) Shake();
  if (boss_->hpPercent() == shownShare_) {
    // Otherwise the next change of health could inherit a deadline that is partly used up.
    followsUntil_ = 0;
    return;
  }
  FollowHealth();
  if (bossHpGroup_ && bossHpGroup_->active()) ShowHealth();
  UpdateSlider();
}

// --- The bar -----------------------------------------------------------------------------------------------------

void CBossHeadPanel::ShowHealth() {
  if (bossHp_) bossHp_->SetText(std::to_string(boss_->hp) + "/" + std::to_string(boss_->maxHp));
}

// Moves the bar evenly by covering step / (left + step) of the gap. From 1.0 to 0.6 with frames of
// 0.1 s it takes 1/4, 1/3 and 1/2 of what is left, giving 0.9, 0.8 and 0.7, then 0.6. A hit on the
// way changes the target, not the deadline. The last step sets the exact value, which the equality
// test in OnUpdate needs.
void CBossHeadPanel::FollowHealth() {
  const double now = engine::Clock::time();
  const float target = boss_->hpPercent();
  if (followsUntil_ == 0) followsUntil_ = now + CHANGE_SECONDS;
  if (now >= followsUntil_) {
    shownShare_ = target;
    followsUntil_ = 0;
    return;
  }
  const float step = engine::Clock::delta();
  const float left = static_cast<float>(followsUntil_ - now);
  shownShare_ += (target - shownShare_) * std::clamp(step / (left + step), 0.0f, 1.0f);
}

// Splits the share into a layer and a part of it. With 5 layers and a share of 0.5 the position is
// 2.5: layer 2 is in front and half full, layer 1 lies below, and the label reads x3. Full health
// gives 5.0, which the clamp turns into layer 4 with value 1.
void CBossHeadPanel::UpdateSlider() {
  const int count = static_cast<int>(layers_.size());
  if (number_) number_->SetText("x" + std::to_string(count));
  // Without layers the upper bound for std::clamp would be -1, below the lower one, which is
  // undefined.
  if (count == 0) return;
  const float position = shownShare_ * static_cast<float>(count);
  const int index = std::clamp(static_cast<int>(position), 0, count - 1);
  for (int i = 0; i < count; ++i) {
    if (layers_[i]) layers_[i]->object().SetActive(i == index || i == index - 1);
  }
  engine::UI::Sprite* const below = index > 0 ? layers_[index - 1].get() : nullptr;
  if (below) below->SetDrawRegion({0, 0, 1, 1});
  if (slider_) {
    slider_->foreground = layers_[index];
    slider_->background = below;
    slider_->SetValue(position - static_cast<float>(index));
    slider_->ForceUpdate();  // the part may be that of the last layer
  }
  if (number_) number_->SetText("x" + std::to_string(index + 1));
}

// --- The shaking -------------------------------------------------------------------------------------------------

void CBossHeadPanel::SetEnableShake(bool shakes) {
  shakes_ = shakes;
  if (shakes) return;
  shakesUntil_ = 0;
  // The end of a shake puts the transform at its origin, so that must be its place of rest.
  if (shakeTransform_) shakeTransform_->localPosition = {};
}
void CBossHeadPanel::OnShakeBossPanel() {
  const double now = engine::Clock::realTime();
  // A shake that is still running is not prolonged.
  if (now < shakesUntil_) return;
  SetEnableShake(true);
  shakesUntil_ = now + shakeSeconds_;
}
void CBossHeadPanel::Shake() {
  const double now = engine::Clock::realTime();
  if (now >= shakesUntil_) return SetEnableShake(false);
  if (!shakeTransform_) return;
  // Swings between -1.1 and 0.9; one value serves both axes, so the panel moves along a slanted
  // line.
  const float way = static_cast<float>(std::sin(now * std::numbers::pi * frequency_)) - 0.1f;
  shakeTransform_->localPosition = {rangeWide_ * way, rangeHigh_ * way, shakeTransform_->localPosition.z};
}
