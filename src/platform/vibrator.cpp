/*
 * Turns seconds and a share of strength into milliseconds and an amplitude, then hands them to
 * whichever functions the shared service has been given.
 */
#include "platform/vibrator.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "core/parse.h"
#include "platform/channel.h"

namespace Game::Utility {

Vibrator::Service Vibrator::AndroidVibrator;

void Vibrator::Vibrate(float seconds, float intensity, float /*sharpness*/) {
  if (Common::Channel::IsGooglePC()) return;  // nobody holds it
  if (seconds > MaxSeconds) {
    Common::GameDebugLog::LogWarning("[Vibrate] Too Long " + core::NumberText(seconds) + ", Reset To " +
                                     core::NumberText(MaxSeconds));
    seconds = MaxSeconds;
  }
  // Written as a negation so that NaN stops here along with zero and negative lengths.
  if (!AndroidEnabled || !(seconds > 0)) return;
  // A strength of 0.5 becomes 127; 0 is raised to 1 in the call below.
  const int amplitude = static_cast<int>(std::clamp(intensity, 0.0f, 1.0f) * 255);
  AndroidVibrate(static_cast<long>(seconds * 1000), std::max(amplitude, 1));
}

void Vibrator::AndroidVibrate(long milliseconds, int amplitude) {
  const Service& service = AndroidVibrator;
  // When oneShot reports failure, the plain call takes over and the strength is lost.
  if (service.apiLevel > 25 && service.oneShot && service.oneShot(milliseconds, amplitude)) return;
  if (service.vibrate) service.vibrate(milliseconds);
}

}  // namespace Game::Utility
