#include "showcase/peak_arena_limit_btn.h"

#include "common/events/client_event_manager.h"
#include "engine/ui/button.h"
#include "script/behaviour/lua_behaviour.h"
#include "showcase/peak_arena_utils.h"

using Game::Common::ClientEventManager;

void PeakArenaLimitBtn::OnClicked(engine::SceneObject& go) {
  _go = &go;
  UnRegisterEvent();  // however often somebody clicks, the click comes once
  if (CheckIsAvailableToInvite()) return PassOn();
  ClientEventManager::GetInstance().RegisterEvent(Game::Common::GEOnPeakArenaCancelCallBack,
                                                  engine::Bind<&PeakArenaLimitBtn::OnSureCallBack>(this));
}
void PeakArenaLimitBtn::OnClicked() {
  if (const engine::UI::Button* const button = engine::UI::Button::current()) OnClicked(button->object());
}

bool PeakArenaLimitBtn::CheckIsAvailableToInvite() {
  return ClientCode::GameLogic::PeakArena::PeakArenaUtils::Ask("CheckIsAvailableToInvite");
}

void PeakArenaLimitBtn::OnSureCallBack(const Game::Common::ClientEvent&) {
  UnRegisterEvent();
  PassOn();
}
void PeakArenaLimitBtn::PassOn() {
  if (_luaBehaviour && _go) _luaBehaviour->OnClicked(*_go);
}

void PeakArenaLimitBtn::UnRegisterEvent() {
  ClientEventManager::GetInstance().UnRegisterEvent(Game::Common::GEOnPeakArenaCancelCallBack,
                                                    engine::Bind<&PeakArenaLimitBtn::OnSureCallBack>(this));
}
