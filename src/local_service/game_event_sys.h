#pragma once

#include <array>
#include <memory>

#include "common/log/singleton.h"
#include "engine/delegate.h"

namespace Game::LocalService {

struct CGameEventDef {
  enum Id {
    Event_GameEnd = 0,
    Event_FightOver = 1,
    Event_FightPrepare = 2,
    Event_FightStart = 3,
    Event_FightPause = 4,
    Event_FightPrepareFin = 5,
    Event_ActorHurt = 6,
    Event_ActorDodge = 7,
    Event_ActorDead = 8,
    Event_Max = 9,
  };
};

/// A handler that gets one value, which it may change.
template <class T>
using CEventDelegate = engine::Delegate<T&>;

/// Takes handlers for events.
class IEventMulticaster {
 public:
  virtual ~IEventMulticaster() = default;
  virtual void AddEventHandler(int evt, engine::Delegate<> handler) = 0;
  virtual void RemoveEventHandler(int evt, const engine::Delegate<>& handler) = 0;
  virtual void RemoveAllHandlers() = 0;
};

/// Raises events.
class IEventPublisher {
 public:
  virtual ~IEventPublisher() = default;
  virtual void PushEvent(int evt) = 0;
};

/// The events of fights. Each has handlers of one kind, that of the first one added: plain ones, or ones for a type of
/// value. Others are not added, and what is pushed reaches only its own kind.
class CGameEventSys : public Common::Singleton<CGameEventSys>, public IEventMulticaster, public IEventPublisher {
 public:
  void AddEventHandler(int evt, engine::Delegate<> handler) override { Add<>(evt, std::move(handler)); }
  template <class T>
  void AddEventHandler(int evt, CEventDelegate<T> handler) {
    Add<T&>(evt, std::move(handler));
  }
  void RemoveEventHandler(int evt, const engine::Delegate<>& handler) override { Remove<>(evt, handler); }
  template <class T>
  void RemoveEventHandler(int evt, const CEventDelegate<T>& handler) {
    Remove<T&>(evt, handler);
  }
  void RemoveAllHandlers() override { slots_ = {}; }

  /// Whether the event has no handler yet, or only some of the same kind.
  bool CheckValidAdd(int evt, const engine::Delegate<>&) const { return Takes<>(evt); }
  template <class T>
  bool CheckValidAdd(int evt, const CEventDelegate<T>&) const {
    return Takes<T&>(evt);
  }
  /// Always true: removing what is not there changes nothing.
  template <class Handler>
  static bool CheckValidRemove(int, const Handler&) {
    return true;
  }

  void PushEvent(int evt) override { Push<>(evt); }
  template <class T>
  void PushEvent(int evt, T& value) {
    Push<T&>(evt, value);
  }

 private:
  struct Slot {
    virtual ~Slot() = default;
  };
  template <class... Args>
  struct SlotOf final : Slot {
    engine::Event<Args...> event;
  };

  static bool IsEvent(int evt) { return evt >= 0 && evt < CGameEventDef::Event_Max; }
  template <class... Args>
  SlotOf<Args...>* Find(int evt) const {
    return IsEvent(evt) ? dynamic_cast<SlotOf<Args...>*>(slots_[static_cast<std::size_t>(evt)].get()) : nullptr;
  }
  template <class... Args>
  bool Takes(int evt) const {
    return IsEvent(evt) && (!slots_[static_cast<std::size_t>(evt)] || Find<Args...>(evt));
  }
  template <class... Args>
  void Add(int evt, engine::Delegate<Args...> handler) {
    if (!handler || !Takes<Args...>(evt)) return;
    auto& slot = slots_[static_cast<std::size_t>(evt)];
    if (!slot) slot = std::make_unique<SlotOf<Args...>>();
    if (auto* const own = Find<Args...>(evt)) own->event.Add(std::move(handler));
  }
  template <class... Args>
  void Remove(int evt, const engine::Delegate<Args...>& handler) {
    auto* const slot = Find<Args...>(evt);
    if (!slot) return;
    slot->event.Remove(handler);
    if (slot->event.empty()) slots_[static_cast<std::size_t>(evt)] = nullptr;
  }
  template <class... Args>
  void Push(int evt, Args... args) {
    if (auto* const slot = Find<Args...>(evt)) slot->event(args...);
  }

  std::array<std::unique_ptr<Slot>, CGameEventDef::Event_Max> slots_;
};

}  // namespace Game::LocalService
