#pragma once

#include <functional>

#include "common/time/timer_manager.h"
#include "ui/ui_panel_base.h"

namespace engine::UI {
class Tweener;
}

namespace Game::Common {

/// The notice that some channels show before anything else. It ends with its tween, or after 5 seconds.
class CLoginStartNotice final : public UIPanelBase {
 public:
  engine::Delegate<> OnAnimationFinish;
  engine::Ptr<engine::UI::Tweener> tween;

  void OnFinished();

  static void Fields(auto& self, auto&& field) {
    UIPanelBase::Fields(self, field);
    field("tween", self.tween);
  }

 protected:
  void OnAwake() override;
  void OnRemove() override;

 private:
  void StopTimer();

  TimerManager::Info timer_;
};

}  // namespace Game::Common
