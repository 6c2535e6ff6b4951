#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/scene/scene_object.h"

namespace engine {
class Animation;
}
namespace engine::UI {
class Widget;
}
class ExUIRichLabel;

/// Plays the clip of a floating text, and fades all its widgets by a value that the clip moves.
class FloatTextAnimController final : public engine::Component {
 public:
  float m_fAlpha = 1;  // for clips

  engine::Animation& SetAnimClip(const std::string& name);
  void Play();
  void Stop();
  bool IsAnimEnd() const;
  /// Shows the beginning of a clip that was started in this very frame.
  void Sync();

  void OnStart() override;
  void OnUpdate() override { Fade(); }

  static void Fields(auto& self, auto&& field) { field("m_fAlpha", self.m_fAlpha); }

 private:
  void Fade();

  std::vector<std::pair<engine::Ptr<engine::UI::Widget>, float>> widgets_;  // with their own alpha
  std::vector<std::pair<engine::Ptr<ExUIRichLabel>, float>> richLabels_;
  engine::Ptr<engine::Animation> animation_;
  std::string name_;
  int playFrame_ = -1;
  float shownAlpha_ = -1;
};
