#pragma once

#include <string>

#include "common/log/singleton.h"

namespace Game::Common {

/// Measures the frame rate over a minute, or until a scene load or a pause cuts the period short, and reports it to the
/// publisher's analytics.
class FPSStatics : public Singleton<FPSStatics>, public ITickFrame {
 public:
  void UpdateFrame(float deltaTime) override;
  /// Computes and reports the rate over `passTime` seconds, then counts afresh.
  void StatisFPS(float passTime);
  void OnApplicationPause(bool paused);

 protected:
  void Init() override;

 private:
  void OnLoadSceneStart();
  void ReportCutShort();
  void SendToServer();
  void Restart();

  int frameNumber_ = 0;
  float lastShowFPSTime_ = 0;  // real time when the period began
  int fps_ = 0;
  bool isPaused_ = false;
  bool isInBattleScene_ = false;
  int isInBackground_ = 0;
};

}  // namespace Game::Common
