/*
 * Keeps the handlers of each event id and calls them when that event is pushed. Near narrows the
 * search to one list, and Find picks the exact id in it. A delayed push waits in a timer and then
 * takes the same path as an immediate one.
 */
#include "common/events/client_event_manager.h"

#include "common/time/timer_manager.h"

namespace Game::Common {

ClientEventManager::ClientEventManager() = default;
ClientEventManager::~ClientEventManager() = default;

engine::Event<const ClientEvent&>* ClientEventManager::Find(int eventId) {
  for (Handlers& each : Near(eventId)) {
    if (each.eventId == eventId) return &each.event;
  }
  return nullptr;
}

// An empty handle is ignored. The first handler of an id creates its entry, which stays even after
// its handlers are removed.
void ClientEventManager::RegisterEvent(int eventId, EventDelegate handle) {
  if (!handle) return;
  engine::Event<const ClientEvent&>* handlers = Find(eventId);
  if (!handlers) handlers = &Near(eventId).emplace_front(eventId).event;
  handlers->Add(std::move(handle));
}

void ClientEventManager::UnRegisterEvent(int eventId, const EventDelegate& handle) {
  engine::Event<const ClientEvent&>* const handlers = Find(eventId);
  if (handlers && handle) handlers->Remove(handle);
}

void ClientEventManager::PushEvent(int eventId, core::List args) {
  engine::Event<const ClientEvent&>* const handlers = Find(eventId);
  if (!handlers) return;
  ClientEvent* const evt = ClassObjPool<ClientEvent>::Get();
  evt->SetEvent(eventId, std::move(args));
  (*handlers)(*evt);
  // Handlers read the arguments from this pooled object, so it is given back only after the last
  // has returned.
  evt->Release();
}

// Handlers are looked up when the timer fires, so one registered during the wait is called and one
// removed is not. A delay of 0 becomes 0.1.
void ClientEventManager::PushEvent(int eventId, bool isImmediately, float delayTime, core::List args) {
  if (isImmediately) return PushEvent(eventId, std::move(args));
  if (delayTime == 0) delayTime = 0.1f;
  // The event is made when it is due, so a timer that is cancelled leaves nothing behind.
  const auto deliver = [this, eventId, args = std::move(args)](const core::Value&) { PushEvent(eventId, args); };
  TimerManager::GetInstance().AddTimerTask(delayTime, delayTime, nullptr, nullptr,
                                           VoidDelegateWithObj::While(this, deliver));
}

void ClientEventManager::Clear() {
  // The entries stay: an event may be going through them.
  for (auto& list : handlers_) {
    for (Handlers& each : list) each.event.Clear();
  }
}

}  // namespace Game::Common
