#pragma once

#include <cstdint>
#include <string>

#include "engine/math.h"
#include "engine/object.h"

/// How a timer writes its time. Beyond EIT_D_END it counts up.
enum class ETimerType {
  ETT_YMDHMS_D = 1,
  ETT_YMD_D = 2,
  ETT_HMS_D = 3,
  ETT_DHMS_ZH = 4,
  ETT_D_ZH_HMS = 5,
  ETT_CUSTOM = 6,
  ETT_YMDHMS = 11,
  ETT_YMD = 12,
  ETT_HMS = 13,
  EIT_D_END = 15,
};
constexpr bool CountsDown(ETimerType type) {
  return type <= ETimerType::EIT_D_END;
}
/// What a timer drives.
enum class ETimerShowType { ETT_NONE, ETT_LABEL, ETT_SPRITE, ETT_ALL, ETT_MAX };

/// What a UITimer is started with. Times are whole seconds of its clock.
class TimerParam final : public engine::Object {
 public:
  /// A clock of the caller's own.
  class ITimer : public engine::Object {
   public:
    virtual float CurrentTime() const = 0;
  };

  ETimerType TimerType{};
  std::uint32_t EndTime = 0;   // where it ends when it has no life time; counting up, where it begins
  std::uint32_t LifeTime = 0;  // how long it runs
  std::string FormatStr, NestFormatStr;
  std::uint32_t Internal = 1;  // between two updates
  bool BEndEffect = false;     // tenths of a second while only EndEffectTime is left
  std::uint32_t EndEffectTime = 0;
  bool BIsTimeScale = false;  // runs on the game's clock
  bool ForceMMSS = false, ForceHHMMSS = false;
  engine::Color ChangeToColor;  // of the label, while only ChangeColorTime is left
  bool ShouldChangeColor = false;
  float ChangeColorTime = 0;
  engine::Ptr<ITimer> CustomTimer;
};
