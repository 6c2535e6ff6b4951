/*
 * Turns the slider's share of the whole span into a text, anew when the slider moves or a timeline
 * is handed over; the timeline itself is only read.
 */
#include "world/gvg/gvg_timeline_bar.h"

#include "core/format_text.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "world/gvg/gvg_timeline.h"

namespace Game::Logic::Gvg {

void GvgTimelineBar::OnStart() {
  if (m_Slider) m_Slider->onChange.Add(engine::Bind<&GvgTimelineBar::ShowTime>(this));
}

void GvgTimelineBar::InitWithTimeline(std::shared_ptr<GvgTimeline> timeline) {
  timeline_ = std::move(timeline);
  ShowTime();
}

void GvgTimelineBar::ShowTime() {
  if (!timeline_ || !m_Slider || !m_Label) return;
  // The limits keep the cast within an int. 3725 seconds read 01:02:05.
  const int seconds = static_cast<int>(engine::Within(timeline_->TotalTime() * m_Slider->value(), 0, 1e9f));
  m_Label->SetText(core::FormatText("{0:D2}:{1:D2}:{2:D2}", {seconds / 3600, seconds % 3600 / 60, seconds % 60}));
}

}  // namespace Game::Logic::Gvg
