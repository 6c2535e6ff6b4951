#pragma once

#include "engine/animation/director.h"
#include "engine/scene/component.h"

namespace Game::Logic::Cinema {

/// What happens on the battlefield when a cut-scene begins.
class BaseAction : public engine::Component {
 public:
  virtual void PlayAction() {}

  static void Fields(auto&, auto&&) {}
};

/// The snake that dies in the cut-scene is gone from the battlefield.
class LongDeadAction final : public BaseAction {
 public:
  void PlayAction() override;

  static void Fields(auto& self, auto&& field) { BaseAction::Fields(self, field); }
};

}  // namespace Game::Logic::Cinema

// What the tracks of cut-scenes can do besides moving things.

/// Somebody speaks: a line of the cut-scene's panel.
class TalkClipAsset final : public engine::TimelineAction {
 public:
  void OnBegin(float seconds) override;
  void OnEnd() override;

  static void Fields(auto& self, auto&& field) { field("talkId", self.talkId_); }

 private:
  int talkId_ = 0;
};

/// The game runs at another speed.
class TimeScaleClipAsset final : public engine::TimelineAction {
 public:
  void OnBegin(float seconds) override;
  void OnEnd() override;

  static void Fields(auto& self, auto&& field) { field("timeScale", self.timeScale_); }

 private:
  float timeScale_ = 1;
};

/// The device vibrates.
class VibratorClipAsset final : public engine::TimelineAction {
 public:
  void OnBegin(float seconds) override;

  static void Fields(auto& self, auto&& field) {
    field("intensity", self.intensity_);
    field("sharpness", self.sharpness_);
  }

 private:
  float intensity_ = 0, sharpness_ = 0;
};
