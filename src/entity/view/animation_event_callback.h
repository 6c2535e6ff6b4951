#pragma once

#include "engine/scene/component.h"

class IAnimationEventReceiver {
 public:
  virtual ~IAnimationEventReceiver() = default;
  virtual void OnStart() = 0;
  virtual void OnFinish() = 0;
};

/// Passes on what the clips on its object call: "Ontart" and "OnFinish".
class AnimationEventCallback final : public engine::Component {
 public:
  engine::Ptr<IAnimationEventReceiver> eventReceiver;

  void Ontart() {
    if (eventReceiver) eventReceiver->OnStart();
  }
  void OnFinish() {
    if (eventReceiver) eventReceiver->OnFinish();
  }
};
