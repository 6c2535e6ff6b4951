#pragma once

#include <functional>
#include <string>

#include "common/client_event.h"
#include "common/singleton.h"

namespace Game::Common {

/// Measures the frame rate over a minute, or until a scene load or a pause cuts the period short, and reports it.
class FPSStatics : public Singleton<FPSStatics>, public ITickFrame {
 public:
  void UpdateFrame(float deltaTime) override;
  /// Computes and reports the rate over `passTime` seconds, then counts afresh.
  void StatisFPS(float passTime);
  void OnApplicationPause(bool paused);

  /// Takes the event's name and its properties as JSON; the publisher's analytics. Without it reports are dropped.
  static inline std::function<void(const std::string&, const std::string&)> traceEvent;
  /// Whether the scene that is being entered is a fight; without an answer it is none.
  static inline std::function<bool()> isFightScene;

 protected:
  void Init() override;
  void UnInit() override;

 private:
  void OnLoadSceneStart(const ClientEvent&);
  void OnLoadSceneEnd(const ClientEvent&);
  void ReportCutShort();
  void SendToServer();
  void Restart();

  int m_FrameNumber = 0;
  float m_LastShowFPSTime = 0;  // real time when the period began
  int m_FPS = 0;
  bool m_IsPasuse = false;
  bool m_IsInBattleScene = false;
  int m_IsBackGround = 0;
};

}  // namespace Game::Common
