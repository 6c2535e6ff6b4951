#pragma once

#include "common/log/mono_singleton.h"

namespace Game::Common {

/// A place for notifications of the device. The client sends none.
class NotificationMgr : public MonoSingleton<NotificationMgr> {};

}  // namespace Game::Common
