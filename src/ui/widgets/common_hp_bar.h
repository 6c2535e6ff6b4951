#pragma once

#include <string>
#include <utility>
#include <vector>

#include "common/buff_operate_type.h"
#include "engine/scene/scene_object.h"

namespace engine::UI {
class Slider;
class Sprite;
}  // namespace engine::UI
class UIParticleController;
class UITiledSpriteAdapter;

/// The health over a fighter, or in its portrait: with a shield that extends it, something that follows behind, a glow
/// while it is full, and the effects of buffs. Values are shares of the whole bar.
class CommonHpBar final : public engine::Component {
 public:
  engine::Ptr<engine::UI::Slider> m_Bar, m_TweenHpBar, m_ShieldBar;  // health, what follows it, shield
  engine::Ptr<engine::UI::Sprite> m_Foreground;
  engine::Ptr<UITiledSpriteAdapter> m_ForegroundAdapter;
  engine::Ptr<UIParticleController> m_ParticleController;               // the glow
  engine::Ptr<UIParticleController> m_buffPerformUIParticleController;  // the template for buffs

  void UpdateValue(float hpValue, float shieldValue);
  /// Shows a value from 0 to 1. With `highlight` the bar glows when full.
  void SetValue(float value, bool highlight);
  void SetForegroundSpriteName(const std::string& spriteName);
  /// Stretches the bar over so many pieces side by side.
  void AdaptForegroundWidth(int multiple);
  void SetBuffPerformUIEffect(const std::string& effectName, EBuffOperateType operateType, int depth);
  void EndBuffEffects();
  /// Returns the one that shows this effect, or will; null without a template.
  UIParticleController* CreateParticleControllerForBuffUIEffect(const std::string& effectName);
  void Show() { object().SetActive(true); }
  void Hide() { object().SetActive(false); }

  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("m_Bar", self.m_Bar);
    field("m_TweenHpBar", self.m_TweenHpBar);
    field("m_ShieldBar", self.m_ShieldBar);
    field("m_Foreground", self.m_Foreground);
    field("m_ForegroundAdapter", self.m_ForegroundAdapter);
    field("m_ParticleController", self.m_ParticleController);
    field("m_buffPerformUIParticleController", self.m_buffPerformUIParticleController);
  }

 private:
  struct Buff {
    std::string effectName;
    engine::Ptr<UIParticleController> controller;  // inactive: free for another effect
  };
  Buff* Find(const std::string& effectName);

  std::vector<Buff> buffs_;
};
