#pragma once

#include <algorithm>
#include <vector>

#include "engine/object.h"

namespace engine::UI {

class Widget;

/// Something with renderers of its own that follows the drawing order of its panel.
class IUICustomDepth {
 public:
  virtual ~IUICustomDepth() = default;
  virtual int GetDepth() = 0;
  /// The panel has given out its render queues anew.
  virtual void UpdataRenderQueue() = 0;
};

/// The widgets of one panel that other renderers stand for. Each gets a draw call of its own, for the sake of its
/// render queue.
class CustomDepthMgr {
 public:
  void RegisterDepth(IUICustomDepth& depth, Widget& widget);
  void RemoveDepth(IUICustomDepth& depth);
  void ClearAll() { entries_.clear(); }
  bool IsCustomWidget(const Widget& widget) const;
  void UpdataRenderQueue();

 private:
  struct Entry {
    Ptr<Object> owner;  // of the interface
    IUICustomDepth* depth;
    Ptr<Widget> widget;
  };
  std::vector<Entry> entries_;  // in the order of registration
};

}  // namespace engine::UI
