/*
 * Asks Android's package manager whether the device has the feature that marks Google Play Games
 * on a PC, and keeps the first answer for the rest of the run.
 */
#include "platform/channel.h"

#include <optional>

#include "platform/java_proxy.h"

namespace Game::Common {

bool Channel::IsGooglePC() {
  static std::optional<bool> known;  // it never changes
  if (known) return *known;
  const engine::JavaObject* const activity = JavaProxy::GetCurrentActivity();
  const auto* const packages = activity ? activity->Call("getPackageManager").object<engine::JavaObject>() : nullptr;
  // Leaves `known` unset, so a call that comes before there is an activity does not settle the
  // answer.
  if (!packages) return false;
  const core::Value answer = packages->Call("hasSystemFeature", {"com.google.android.play.feature.HPE_EXPERIENCE"});
  known = answer.Exact<bool>().value_or(false);
  return *known;
}

}  // namespace Game::Common
