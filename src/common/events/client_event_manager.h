#pragma once

#include <array>
#include <forward_list>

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
  /// Tells the handlers at once, inside the call.
  void PushEvent(int eventId, core::List args = {});
  /// As the other when it is to be immediately; else after `delayTime` unscaled seconds, where 0 counts as 0.1.
  void PushEvent(int eventId, bool isImmediately, float delayTime, core::List args = {});
  /// Forgets every handler.
  void Clear();

 protected:
  void UnInit() override { Clear(); }

 private:
  struct Handlers {
    explicit Handlers(int eventId) : eventId(eventId) {}
    int eventId;
    engine::Event<const ClientEvent&> event;
  };

  std::forward_list<Handlers>& Near(int eventId) { return handlers_[static_cast<unsigned>(eventId) % kLists]; }
  /// Returns null when nobody ever listened.
  engine::Event<const ClientEvent&>* Find(int eventId);

  static constexpr int kLists = 256;  // about as many as there are events
  std::array<std::forward_list<Handlers>, kLists> handlers_;
};

}  // namespace Game::Common
