/*
 * Keeps a clock that starts from a given millisecond time and advances by what the device's clock
 * has gained since, and turns times into whole seconds or text. The base and the device's time are
 * stored together in init, and getUTCTimeNow adds the time elapsed between them to the base. The
 * deltas and the current date all build on that sum, so init has to run before them.
 */
#include "common/time/time_util.h"

#include <cmath>

namespace Game::Common {
namespace {

int SecondsRoundedUp(std::int64_t milliseconds) {
  // Rounds toward positive infinity: 1001 ms gives 2, -1500 ms gives -1.
  return static_cast<int>(std::ceil(static_cast<float>(milliseconds) / 1000));
}

}  // namespace

void TimeUtil::init(std::int64_t timeBase) {
  timeBase_ = timeBase;
  timeLocal_ = core::UtcNow();
}

std::int64_t TimeUtil::getUTCTimeNow() {
  return timeBase_ + std::chrono::duration_cast<std::chrono::milliseconds>(core::UtcNow() - timeLocal_).count();
}

core::Time TimeUtil::getUTCDateTime(double seconds) {
  return core::Time(std::chrono::duration_cast<core::Ticks>(std::chrono::duration<double>(seconds)));
}

int TimeUtil::getTimeDeltaSec(std::int64_t target) {
  return SecondsRoundedUp(getTimeDeltaMS(target));
}
int TimeUtil::getPassTimeDeltaSec(std::int64_t begin) {
  return SecondsRoundedUp(getUTCTimeNow() - begin);
}

std::optional<std::string> TimeUtil::FormatTime(int seconds, std::string_view format, bool milliSeconds) {
  if (seconds < 0 || format.empty()) return std::nullopt;
  std::string text(format);
  const auto fill = [&](std::string_view placeholder, int value, bool twoDigits) {
    const std::string number = (twoDigits && value < 10 ? "0" : "") + std::to_string(value);
    // Goes on behind the inserted number, so each placeholder is replaced once and the loop ends.
    for (std::size_t at = 0; (at = text.find(placeholder, at)) != text.npos; at += number.size()) {
      text.replace(at, placeholder.size(), number);
    }
  };
  // In this mode the argument counts milliseconds: 61230 gives 23 hundredths and 61 whole seconds.
  const int hundredths = milliSeconds ? seconds % 1000 / 10 : 0;
  int rest = milliSeconds ? seconds / 1000 : seconds;
  struct Unit {
    std::string_view twoDigits, plain;
    int seconds;
  };
  static constexpr Unit kUnits[] = {
      {"{DD}", "{D}", 86400}, {"{hh}", "{h}", 3600}, {"{mm}", "{m}", 60}, {"{ss}", "{s}", 1}};
  for (const Unit& unit : kUnits) {
    const bool twoDigits = text.find(unit.twoDigits) != text.npos;
    // A unit missing from the template leaves its time to the finer ones: 90000 s with {hh} but no
    // day gives 25.
    if (!twoDigits && text.find(unit.plain) == text.npos) continue;
    fill(twoDigits ? unit.twoDigits : unit.plain, rest / unit.seconds, twoDigits);
    if (unit.seconds > 1) rest %= unit.seconds;
  }
  fill("{ms}", hundredths, true);
  return text;
}

}  // namespace Game::Common
