/*
 * Disables a button on the updates that follow a click, counts m_Interval down in game time and
 * then enables the button again.
 */
#include "ui/widgets/button_interval.h"

#include "engine/clock.h"
#include "engine/ui/event_listener.h"

void ButtonInterval::OnCreate() {
  button_ = object().Get<engine::UI::Button>();
  engine::UI::EventListener::Get(object()).onClick.Add(engine::Bind<&ButtonInterval::OnClickBox>(this));
}
void ButtonInterval::OnClickBox(engine::SceneObject&) {
  if (holds_ || !button_ || !button_->isEnabled()) return;  // who has disabled it enables it again
  holds_ = true;
  left_ = m_Interval;
}
void ButtonInterval::OnUpdate() {
  if (!holds_) return;
  if (left_ > 0) {
    // Repeated on each update of the hold, so a button that other code enables meanwhile is
    // disabled again.
    if (button_ && button_->isEnabled()) button_->SetIsEnabled(false);
    left_ -= engine::Clock::delta();
  } else {
    holds_ = false;
    if (button_) button_->SetIsEnabled(true);
  }
}
