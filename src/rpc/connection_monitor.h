#pragma once

#include "rpc/singleton.h"

namespace com::zemo {

/// Follows whether the player has left the application: it is in the background when paused and without focus.
class ConnectionMonitor : public Singleton<ConnectionMonitor> {
 public:
  bool isBackground() const { return isBackground_; }

  void OnEnable() override {
    isPause_ = false;
    isFocus_ = true;
    CheckInBackground();
  }
  void OnApplicationPause(bool paused) override {
    isPause_ = paused;
    CheckInBackground();
  }
  void OnApplicationFocus(bool focused) override {
    isFocus_ = focused;
    CheckInBackground();
  }

 private:
  void CheckInBackground() { isBackground_ = isPause_ && !isFocus_; }

  bool isPause_ = false, isFocus_ = true, isBackground_ = false;
};

}  // namespace com::zemo
