#pragma once

#include <memory>

#include "common/events/delegates.h"
#include "engine/scene/scene_object.h"
#include "ui/widgets/timer_param.h"

namespace engine::UI {
class Label;
class Sprite;
class TextMesh;
}  // namespace engine::UI

/// Shows a running time as a text, and as what is left of a sprite.
class UITimer final : public engine::Component {
 public:
  engine::Ptr<engine::UI::Label> m_Label;
  engine::Ptr<engine::UI::TextMesh> m_Tessera, m_TextMesh;
  engine::Ptr<engine::UI::Sprite> m_Sprite;
  ETimerShowType m_ShowType = ETimerShowType::ETT_LABEL;

  /// Shows how long it will run.
  void InitTimer(std::shared_ptr<TimerParam> param);
  /// Starts to count. `callback` is called at the end, `timerCallback` after each update before it.
  void StartTimer(std::shared_ptr<TimerParam> param, Game::Common::VoidDelegate callback,
                  Game::Common::VoidDelegate timerCallback);
  /// Ends the count; with `isForce` nobody is told.
  void StopTimer(bool isForce);
  std::uint32_t GetLeftTime() const;
  bool IsEnd() const { return !run_; }

  void OnUpdate() override;
  void OnDestroy() override { Reset(); }

  static void Fields(auto& self, auto&& field) {
    field("m_Label", self.m_Label);
    field("m_Tessera", self.m_Tessera);
    field("m_TextMesh", self.m_TextMesh);
    field("m_Sprite", self.m_Sprite);
    field("m_ShowType", self.m_ShowType);
  }

 private:
  /// From a start to its end.
  struct Run {
    std::shared_ptr<TimerParam> param;
    Game::Common::VoidDelegate atEnd, atUpdate;
    std::uint32_t now = 0, begin = 0, end = 0;  // of its clock: the last update, and between what it runs
    float interval = 1, gathered = 0;           // seconds between updates, and since the last one
    float elapsed = 0;                          // seconds, for sprites and for counting up
    std::optional<float> tenths;                // what is left while the end effect is on
    bool colored = false;                       // the label has changed its colour
  };

  bool countsDown() const { return CountsDown(run_->param->TimerType); }
  std::uint32_t ReadClock() const;
  std::uint32_t ShownValue() const;
  bool over() const { return run_->now >= run_->end || (run_->tenths && *run_->tenths <= 0); }
  void UpdateLabel();
  void UpdateTenths();
  void UpdateSprite();
  void ShowSprite();
  void Show(const std::string& text);
  void Finish();
  void Reset();

  std::unique_ptr<Run> run_;  // null: it has ended
};

/// Writes a time as the types want it; the formats of the parameters go around it.
std::string FormatTimer(std::uint32_t left, const TimerParam& param);
