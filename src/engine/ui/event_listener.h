#pragma once

#include "engine/delegate.h"
#include "engine/ui/touch_handler.h"

namespace engine::UI {

/// Tells anybody what happens to its object: EventListener::Get(object).onClick.Add(handler)
class EventListener final : public Component, public TouchHandler {
 public:
  /// The object's own, made when missing.
  static EventListener& Get(SceneObject& object);

  Event<SceneObject&> onClick, onDoubleClick, onLongPress, onDragStart, onDragEnd;
  Event<SceneObject&, bool> onHover, onPress, onSelect, onTooltip;
  Event<SceneObject&, Vector2> onDrag;
  Event<SceneObject&, SceneObject&> onDragOver, onDragOut, onDrop;  // the second one is dragged
  Event<SceneObject&, float> onScroll;
  Event<SceneObject&, int> onKey;

  void OnClick() override { onClick(object()); }
  void OnDoubleClick() override { onDoubleClick(object()); }
  void OnLongPress() override { onLongPress(object()); }
  void OnDragStart() override { onDragStart(object()); }
  void OnDragEnd() override { onDragEnd(object()); }
  void OnHover(bool over) override { onHover(object(), over); }
  void OnPress(bool pressed) override { onPress(object(), pressed); }
  void OnSelect(bool selected) override { onSelect(object(), selected); }
  void OnTooltip(bool show) override { onTooltip(object(), show); }
  void OnDrag(Vector2 way) override { onDrag(object(), way); }
  void OnDragOver(SceneObject& dragged) override { onDragOver(object(), dragged); }
  void OnDragOut(SceneObject& dragged) override { onDragOut(object(), dragged); }
  void OnDrop(SceneObject& dragged) override { onDrop(object(), dragged); }
  void OnScroll(float notches) override { onScroll(object(), notches); }
  void OnKey(int key) override { onKey(object(), key); }

  static void Fields(auto& self, auto&& field) {
    field("onClick", self.onClick);
    field("onDoubleClick", self.onDoubleClick);
    field("onLongPress", self.onLongPress);
    field("onDragStart", self.onDragStart);
    field("onDragEnd", self.onDragEnd);
    field("onHover", self.onHover);
    field("onPress", self.onPress);
    field("onSelect", self.onSelect);
    field("onTooltip", self.onTooltip);
    field("onDrag", self.onDrag);
    field("onDragOver", self.onDragOver);
    field("onDragOut", self.onDragOut);
    field("onDrop", self.onDrop);
    field("onScroll", self.onScroll);
    field("onKey", self.onKey);
  }
};

}  // namespace engine::UI
