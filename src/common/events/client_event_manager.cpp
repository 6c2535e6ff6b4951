#include "common/events/client_event_manager.h"

#include "common/time/timer_manager.h"

namespace Game::Common {

ClientEventManager::ClientEventManager() = default;
ClientEventManager::~ClientEventManager() = default;

void ClientEventManager::RegisterEvent(int eventId, EventDelegate handle) {
  if (handle) handlers_[eventId].Add(std::move(handle));
}

void ClientEventManager::UnRegisterEvent(int eventId, const EventDelegate& handle) {
  const auto found = handlers_.find(eventId);
  if (found != handlers_.end() && handle) found->second.Remove(handle);
}

void ClientEventManager::PushEvent(int eventId, bool isImmediately, float delayTime, core::List args) {
  if (!isImmediately) {
    if (delayTime == 0) delayTime = 0.1f;
    // The event is made when it is due, so a timer that is cancelled leaves nothing behind.
    const auto deliver = [this, eventId, args = std::move(args)](const core::Value&) { PushEvent(eventId, args); };
    TimerManager::GetInstance().AddTimerTask(delayTime, delayTime, nullptr, nullptr,
                                             VoidDelegateWithObj::While(this, deliver));
    return;
  }
  const auto handlers = handlers_.find(eventId);
  if (handlers == handlers_.end()) return;
  ClientEvent* const evt = ClassObjPool<ClientEvent>::Get();
  evt->SetEvent(eventId, std::move(args));
  handlers->second(*evt);
  evt->Release();
}

void ClientEventManager::Clear() {
  // The entries stay: an event may be going through them.
  for (auto& [id, handlers] : handlers_) handlers.Clear();
}

}  // namespace Game::Common
