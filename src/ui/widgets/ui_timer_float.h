#pragma once

#include <memory>
#include <string>

#include "common/events/delegates.h"
#include "engine/scene/scene_object.h"
#include "ui/widgets/timer_param.h"

namespace engine::UI {
class Label;
class Sprite;
}  // namespace engine::UI

/// What a UITimerFloat is started with. Times are seconds since the application started.
struct TimerParamFloat {
  ETimerType TimerType{};
  float EndTime = 0;   // where it ends when it has no life time; counting up, where it begins
  float LifeTime = 0;  // how long it runs
  std::string FormatStr;
  float Internal = 1;  // between two updates
};

/// Drains a sprite over a time in real seconds. It writes no text, but empties that of its label at the end.
class UITimerFloat final : public engine::Component {
 public:
  engine::Ptr<engine::UI::Label> m_Label;
  engine::Ptr<engine::UI::Sprite> m_Sprite;
  ETimerShowType m_ShowType = ETimerShowType::ETT_LABEL;

  void StartTimer(std::shared_ptr<TimerParamFloat> param, Game::Common::VoidDelegate callback);
  /// Ends the count; with `isForce` nobody is told.
  void StopTimer(bool isForce);
  /// Ends the count, and shows it full.
  void ReSetTimer();
  float GetLeftTime() const;
  static std::string GetTimeDiffFormatString(float leftTime, const std::string& timeInfoStr, int timeType,
                                             bool forceMMSS);

  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override;
  void OnDestroy() override { Reset(); }

  static void Fields(auto& self, auto&& field) {
    field("m_Label", self.m_Label);
    field("m_Sprite", self.m_Sprite);
    field("m_ShowType", self.m_ShowType);
  }

 private:
  void ShowSprite();
  void Empty();
  void Reset();

  std::shared_ptr<TimerParamFloat> param_;  // null: it has ended
  Game::Common::VoidDelegate callback_;
  double now_ = 0, end_ = 0, startedAt_ = 0;
  float elapsed_ = 0, gathered_ = 0;
};
