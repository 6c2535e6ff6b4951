#include "platform/channel.h"

#include "platform/java_proxy.h"

namespace Game::Common {

bool Channel::IsGooglePC() {
  const engine::JavaObject* const activity = JavaProxy::GetCurrentActivity();
  const auto* const packages = activity ? activity->Call("getPackageManager").object<engine::JavaObject>() : nullptr;
  if (!packages) return false;
  const core::Value answer = packages->Call("hasSystemFeature", {"com.google.android.play.feature.HPE_EXPERIENCE"});
  return answer.Exact<bool>().value_or(false);
}

}  // namespace Game::Common
