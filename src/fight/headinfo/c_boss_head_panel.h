#pragma once

#include <vector>

#include "ui/ui_panel_base.h"

namespace engine::UI {
class Label;
class Slider;
class Sprite;
}  // namespace engine::UI
namespace Game::Logic::Entity {
class CharacterEntity;
}
class UITimer;

/// The health of a boss: one layer after the other drains. Its first argument is the boss; it closes when that one is
/// dead or gone.
class CBossHeadPanel final : public Game::Common::UIPanelBase {
 public:
  static constexpr float CHANGE_SECONDS = 0.3f;  // in which the bar follows the health

  bool EnableShake() const { return shakes_; }
  void SetEnableShake(bool shakes);

  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    UIPanelBase::Fields(self, field);
    field("m_BossName", self.bossName_);
    field("m_Number", self.number_);
    field("m_ArraySprite", self.layers_);
    field("mSlider", self.slider_);
    field("mShakeTrans", self.shakeTransform_);
    field("worldBossIcon", self.worldBossIcon_);
    field("bossIcon", self.bossIcon_);
    field("m_WorldBossTimeGo", self.worldBossTime_);
    field("m_BossHPGo", self.bossHpGroup_);
    field("m_BossHP", self.bossHp_);
    field("m_BossTimeCountGo", self.bossTimeGroup_);
    field("m_BossTimeCount", self.bossTime_);
    field("mRange_h", self.rangeHigh_);
    field("mRange_w", self.rangeWide_);
    field("mHz_h", self.frequency_);
    field("mTime", self.shakeSeconds_);
  }

 protected:
  void OnPanelStart() override;
  void OnShow() override;
  void OnClose() override;
  void OnRegisterEvent() override;

 private:
  void CloseItself();
  void ShowKind();
  void ShowHealth();
  void UpdateSlider();
  void FollowHealth();
  void Shake();
  void StartCountdown();
  void OnShakeBossPanel();
  void OnWorldBossEnd();

  engine::Ptr<engine::UI::Label> bossName_, number_, bossHp_;
  std::vector<engine::Ptr<engine::UI::Sprite>> layers_;  // the lowest first
  engine::Ptr<engine::UI::Slider> slider_;
  engine::Ptr<engine::Transform> shakeTransform_;
  engine::Ptr<engine::SceneObject> worldBossIcon_, bossIcon_, worldBossTime_, bossHpGroup_, bossTimeGroup_;
  engine::Ptr<UITimer> bossTime_;
  float rangeHigh_ = 0.06f, rangeWide_ = 0.06f, frequency_ = 15, shakeSeconds_ = 0.3f;

  engine::Ptr<Game::Logic::Entity::CharacterEntity> boss_;
  bool shakes_ = false;
  double shakesUntil_ = 0;   // real time
  float shownShare_ = -1;    // of the health
  double followsUntil_ = 0;  // game time; 0 while the bar stands still
};
