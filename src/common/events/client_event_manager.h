#pragma once

#include <unordered_map>

#include "common/events/client_event.h"
#include "common/events/game_event_id.h"
#include "common/log/singleton.h"
#include "engine/delegate.h"

namespace Game::Common {

/// Tells whoever listens that something happened. Handlers run in the order in which they were registered; those added
/// or removed meanwhile count from the next event. Main thread only; other threads post to it first.
class ClientEventManager : public Singleton<ClientEventManager> {
 public:
  ClientEventManager();
  ~ClientEventManager() override;

  using EventDelegate = engine::Delegate<const ClientEvent&>;

  /// Adds a handler. One that is registered twice is called twice.
  void RegisterEvent(int eventId, EventDelegate handle);
  /// Removes the last equal handler, if there is one.
  void UnRegisterEvent(int eventId, const EventDelegate& handle);
  /// Tells the handlers at once, inside the call, or after `delayTime` unscaled seconds; 0 counts as 0.1.
  void PushEvent(int eventId, bool isImmediately, float delayTime, core::List args = {});
  void PushEvent(int eventId, core::List args = {}) { PushEvent(eventId, true, 0, std::move(args)); }
  /// Forgets every handler.
  void Clear();

 protected:
  void UnInit() override { Clear(); }

 private:
  std::unordered_map<int, engine::Event<const ClientEvent&>> handlers_;
};

}  // namespace Game::Common
