#pragma once

#include "engine/ui/button.h"

/// Holds a button back for a moment after each click.
class ButtonInterval final : public engine::Component {
 public:
  float m_Interval = 0.5f;  // seconds of the game

  void OnClickBox(engine::SceneObject& go);

  void OnCreate() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) { field("m_Interval", self.m_Interval); }

 private:
  engine::Ptr<engine::UI::Button> button_;
  bool holds_ = false;
  float left_ = 0;  // seconds
};
