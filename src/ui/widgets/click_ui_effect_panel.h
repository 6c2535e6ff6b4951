#pragma once

#include "ui/ui_panel_base.h"

class UIParticleController;

/// Plays an effect wherever the player touches the screen.
class ClickUIEffectPanel final : public Game::Common::UIPanelBase {
 public:
  engine::Ptr<engine::Transform> effectTransform;  // goes to the touch
  engine::Ptr<UIParticleController> particleController;
  bool ignoreTimeScale = true;

  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    UIPanelBase::Fields(self, field);
    field("effectTransform", self.effectTransform);
    field("particleController", self.particleController);
    field("ignoreTimeScale", self.ignoreTimeScale);
  }

 protected:
  void OnAwake() override;

 private:
  void Clear();
};
