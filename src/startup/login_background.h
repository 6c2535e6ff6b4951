#pragma once

#include <functional>
#include <string>

#include "ui/ui_panel_base.h"

namespace Game::Common {

/// What the clips of an animated login background tell.
class ILoginAnimationEventReceiver {
 public:
  virtual ~ILoginAnimationEventReceiver() = default;
  virtual void OnFinish() = 0;
  virtual void OnAnimationStart() = 0;
  virtual void OnSwitchAvatar() = 0;
  virtual void OnSwitchAnimation() = 0;
};

/// Lies on the animated objects and passes the events of their clips on.
class LoginAnimationEvent final : public engine::Component {
 public:
  ILoginAnimationEventReceiver* eventReceiver = nullptr;  // takes its leave itself

  void OnFinish() { Tell(&ILoginAnimationEventReceiver::OnFinish); }
  void OnAnimationStart() { Tell(&ILoginAnimationEventReceiver::OnAnimationStart); }
  void OnSwitchAvatar() { Tell(&ILoginAnimationEventReceiver::OnSwitchAvatar); }
  void OnSwitchAnimation() { Tell(&ILoginAnimationEventReceiver::OnSwitchAnimation); }

 private:
  void Tell(void (ILoginAnimationEventReceiver::*what)()) {
    if (eventReceiver) (eventReceiver->*what)();
  }
};

/// What the two kinds of login background have in common: they say when they are ready, and hear the plug-in that
/// copies the package's data meanwhile.
class LoginBackground : public UIPanelBase, public ILoginAnimationEventReceiver {
 public:
  engine::Delegate<> OnAnimationFinish;  // called once, when it is ready
  /// Whether nobody waits for it any more.
  bool IsReady() const { return !OnAnimationFinish; }

  void AndroidReadFileProgress(const std::string& text);
  void AndroidReadFileSuccess(const std::string& text);
  void AndroidReadFileError(const std::string& text);

 protected:
  void TellReady();
};

}  // namespace Game::Common
