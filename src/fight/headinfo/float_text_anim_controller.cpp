/*
 * Drives the animation of a floating text and its fading. SetAnimClip must come before Play, which
 * does nothing without an animation; after that, each update passes a changed m_fAlpha on to the
 * widgets collected in OnStart.
 */
#include "fight/headinfo/float_text_anim_controller.h"

#include "engine/animation/animation.h"
#include "engine/clock.h"
#include "engine/ui/widget.h"
#include "ui/richtext/bracket/ex_ui_rich_label.h"

void FloatTextAnimController::OnStart() {
  for (ExUIRichLabel* const label : object().GetAllBelow<ExUIRichLabel>(true)) {
    richLabels_.emplace_back(label, label->alpha());
  }
  for (engine::UI::Widget* const widget : object().GetAllBelow<engine::UI::Widget>(true)) {
    if (!widget->object().Get<ExUIRSBase>()) widgets_.emplace_back(widget, widget->alpha());
  }
}

void FloatTextAnimController::Fade() {
  if (m_fAlpha == shownAlpha_) return;
  shownAlpha_ = m_fAlpha;
  for (const auto& [widget, alpha] : widgets_) {
    // Half a fade on a widget that began at 0.8 gives 0.4. The factor is the alpha from the start,
    // not the present one, or the fade would compound with each change.
    if (widget) widget->SetAlpha(m_fAlpha * alpha);
  }
  for (const auto& [label, alpha] : richLabels_) {
    if (label) label->SetAlpha(m_fAlpha * alpha);
  }
}

engine::Animation& FloatTextAnimController::SetAnimClip(const std::string& name) {
  if (!animation_) animation_ = &object().GetOrAdd<engine::Animation>();
  name_ = name;
  return *animation_;
}

void FloatTextAnimController::Play() {
  if (!animation_) return;
  playFrame_ = engine::Clock::frame();
  animation_->Play(name_);
}
void FloatTextAnimController::Stop() {
  if (animation_) animation_->Stop();
}
bool FloatTextAnimController::IsAnimEnd() const {
  // Without an animation the text counts as ended.
  return !animation_ || !animation_->IsPlaying(name_);
}
void FloatTextAnimController::Sync() {
  if (animation_ && playFrame_ == engine::Clock::frame()) animation_->Evaluate(0);
}
