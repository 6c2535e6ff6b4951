#pragma once

#include <string>

#include "engine/math.h"
#include "engine/scene/component.h"

namespace engine::UI {

/// What a component hears of touches, mouse and keys on its object when it derives from this as well. The mouse is a
/// touch, and hovers besides.
class TouchHandler {
 public:
  virtual ~TouchHandler() = default;
  virtual void OnHover(bool /*over*/) {}
  virtual void OnPress(bool /*pressed*/) {}
  virtual void OnLongPress() {}  // pressed for a while, and not dragged
  virtual void OnClick() {}      // pressed and released on the same object, without a drag
  virtual void OnDoubleClick() {}
  virtual void OnSelect(bool /*selected*/) {}  // what was pressed last is selected, and hears the keys
  virtual void OnDragStart() {}
  virtual void OnDrag(Vector2 /*way*/) {}  // in pixels, since the last time
  virtual void OnDragEnd() {}
  virtual void OnDragOver(SceneObject& /*dragged*/) {}
  virtual void OnDragOut(SceneObject& /*dragged*/) {}
  virtual void OnDrop(SceneObject& /*dragged*/) {}
  virtual void OnScroll(float /*notches*/) {}  // of the wheel, positive away from the player
  virtual void OnTooltip(bool /*show*/) {}     // the mouse rests on it
  virtual void OnKey(int /*key*/) {}           // as in Input; again and again while it is held
  virtual void OnInput(const std::string& /*typed*/) {}
};

}  // namespace engine::UI
