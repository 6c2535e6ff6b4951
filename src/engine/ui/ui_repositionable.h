#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine::UI {

/// Arranges its children when asked to. It is enabled only while that is pending; all that wait are served in one go,
/// the highest order first.
class UIRepositionable : public Component {
 public:
  int repositionExecuteOrder = 0;

  /// Arranges them now. Returns whether it could.
  virtual bool Reposition() = 0;
  /// Asks for it with the next frame's updates; false changes nothing.
  void SetRepositionNow(bool now) {
    if (now) SetEnabled(true);
  }
  /// Does it now. Nothing stays pending but what is asked for meanwhile.
  bool executeReposition() {
    SetEnabled(false);
    return Reposition();
  }
  /// Whether nothing is pending.
  bool IsFinished() const { return std::ranges::find(queue_, this) == queue_.end(); }
  static const std::vector<UIRepositionable*>& repositionableQueue() { return queue_; }

  void OnEnable() override { queue_.push_back(this); }
  void OnDisable() override { std::erase(queue_, this); }
  void OnStart() override { executeReposition(); }
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) { field("repositionExecuteOrder", self.repositionExecuteOrder); }

 private:
  static inline std::vector<UIRepositionable*> queue_;
};

}  // namespace engine::UI
