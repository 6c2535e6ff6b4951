#pragma once

#include <memory>

#include "engine/scene/component.h"

namespace engine::UI {
class Label;
class Slider;
}  // namespace engine::UI

namespace Game::Logic::Gvg {

class GvgTimeline;

/// Writes beside a slider which time of a war it points to.
class GvgTimelineBar final : public engine::Component {
 public:
  engine::Ptr<engine::UI::Slider> m_Slider;
  engine::Ptr<engine::UI::Label> m_Label;

  void InitWithTimeline(std::shared_ptr<GvgTimeline> timeline);
  void OnStart() override;

  static void Fields(auto& self, auto&& field) {
    field("m_Slider", self.m_Slider);
    field("m_Label", self.m_Label);
  }

 private:
  void ShowTime();

  std::shared_ptr<GvgTimeline> timeline_;
};

}  // namespace Game::Logic::Gvg
