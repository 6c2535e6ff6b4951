/*
 * Turns the engine's callbacks into the panel's hooks and keeps event handlers in step with them.
 * Show and Hide switch the object's active state, and OnEnable and OnDisable then run the hooks,
 * but only after OnStart has set isInited_. Handlers in whileShown_ are registered by BeShown and
 * removed by OnDisable, with isShown_ guarding against doing either twice; those in always_ stay
 * until OnDestroy.
 */
#include "ui/ui_panel_base.h"

#include "common/events/notices.h"
#include "engine/clock.h"
#include "engine/ui/panel.h"
#include "render/quality/game_quality.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_main_mask_manager.h"

namespace Game::Common {

void UIPanelBase::Show() {
  const engine::Ptr<UIPanelBase> self = this;
  SetDepth(layer);
  object().SetActive(true);
  // A hook may have destroyed it, or closed it again and told so.
  if (self && object().activeSelf()) PanelShown.Push(panelName, false);
}

void UIPanelBase::Hide() {
  UIMainMaskManager::GetInstance().SetMaskWindow(panelName, false);
  object().SetActive(false);
  if (object().activeSelf()) return;  // a hook has opened it again
  // Hidden at 100 s with a deleteTime of 30, the panel gets 130.
  closeTime = engine::Clock::time() + deleteTime;
  ClientEventManager::GetInstance().PushEvent(GEHidePanel, {panelName});
}

engine::UI::Panel* UIPanelBase::uiPanel() {
  if (!uiPanel_) uiPanel_ = object().Get<engine::UI::Panel>();
  return uiPanel_.get();
}
void UIPanelBase::SetDepth(int depth) {
  if (engine::UI::Panel* const panel = uiPanel()) panel->SetDepthBase(depth);
}
void UIPanelBase::SetParameter(core::List parameter) {
  panelParams = parameter.empty() ? nullptr : std::make_shared<PanelParams>(std::move(parameter));
}
void UIPanelBase::Refresh() {
  Run("refreshing", [this] { OnRefresh(); });
}
void UIPanelBase::OnCloseClick() {
  auto& panels = GameUIManager::GetInstance();
  // With B on top of A in the stack, a click that closes A is ignored; a panel outside the stack
  // can always be closed.
  const bool isLate = panels.GetInStackCount(panelName) > 0 && panels.PeekStackPaneName() != panelName;
  if (!isLate) panels.ShowPanel(panelName, false);  // otherwise another one is just opening over it
}

template <class Work>
bool UIPanelBase::Run(const char* hook, Work&& work) {
  return engine::Guard(std::string(hook) + " the panel \"" + panelName + '"', std::forward<Work>(work));
}

void UIPanelBase::OnCreate() {
  Run("creating", [this] { OnAwake(); });
}
void UIPanelBase::OnStart() {
  // When OnPanelStart throws, OnRegisterEvent is skipped as well and isInited_ stays false, so the
  // show and close hooks do not run later either.
  isInited_ = Run("starting", [this] {
    OnPanelStart();
    OnRegisterEvent();
  });
  // A start hook may have switched the panel off again; the next OnEnable then shows it.
  if (!isInited_ || !activeAndEnabled()) return;
  if (lowHardOnEnable && GameQuality::IsHardWareLowQuality()) {
    StartRoutine(BeShownNextFrame());
  } else {
    BeShown();
  }
}
engine::Routine UIPanelBase::BeShownNextFrame() {
  co_await engine::NextFrame();
  BeShown();
}
void UIPanelBase::OnEnable() {
  // At the first enabling isInited_ is still false, and OnStart does the showing.
  if (isInited_) BeShown();
}
void UIPanelBase::BeShown() {
  // Handlers are registered before the hooks run, so they can hear events that OnShow causes.
  if (!std::exchange(isShown_, true)) Listen(whileShown_, true);
  Run("showing", [this] {
    if (isBackFromStack) OnRollBack();
    OnShow();
  });
}
void UIPanelBase::OnDisable() {
  if (!isInited_) return;
  if (std::exchange(isShown_, false)) Listen(whileShown_, false);
  Run("closing", [this] { OnClose(); });
}
void UIPanelBase::OnDestroy() {
  Listen(std::exchange(always_, {}), false);
  if (std::exchange(isShown_, false)) Listen(whileShown_, false);
  whileShown_.clear();
  Run("removing", [this] { OnRemove(); });
  PreloadObjects.clear();
}

UIPanelBase::Handlers* UIPanelBase::GetEventList(EUIEventType eventType) {
  if (eventType == EUIEventType::Event_Always) return &always_;
  return eventType == EUIEventType::Event_Show ? &whileShown_ : nullptr;
}
void UIPanelBase::RegisterEvent(EUIEventType eventType, int eventId, EventDelegate fun) {
  Handlers* const list = GetEventList(eventType);
  if (!fun || !list) return;
  const auto [handler, isNew] = list->try_emplace(eventId, std::move(fun));
  // A handler for the shown time that is added earlier, as in OnRegisterEvent, waits in the list
  // until BeShown registers it.
  if (isNew && (list == &always_ || isShown_)) {
    ClientEventManager::GetInstance().RegisterEvent(eventId, handler->second);
  }
}
void UIPanelBase::Listen(const Handlers& handlers, bool listen) const {
  // Once the event manager is gone there is nothing to leave, and GetInstance must not be called
  // for it.
  if (!handlers.empty() && !listen && !ClientEventManager::HasInstance()) return;
  for (const auto& [eventId, handler] : handlers) {
    if (listen) {
      ClientEventManager::GetInstance().RegisterEvent(eventId, handler);
    } else {
      ClientEventManager::GetInstance().UnRegisterEvent(eventId, handler);
    }
  }
}

}  // namespace Game::Common
