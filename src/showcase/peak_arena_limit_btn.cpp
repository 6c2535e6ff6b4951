/*
 * Passes a click to the script at once if the player is available, and otherwise holds it in _go
 * until InvitationConfirmed is heard. The registration is dropped at each new click, after the
 * answer and on destruction.
 */
#include "showcase/peak_arena_limit_btn.h"

#include "common/events/notices.h"
#include "script/behaviour/lua_behaviour.h"
#include "showcase/peak_arena_utils.h"

void PeakArenaLimitBtn::OnClicked(engine::SceneObject& go) {
  _go = &go;
  UnRegisterEvent();  // however often somebody clicks, the click comes once
  if (CheckIsAvailableToInvite()) return PassOn();
  Game::Common::InvitationConfirmed.Hear<&PeakArenaLimitBtn::OnSureCallBack>(this);
}

bool PeakArenaLimitBtn::CheckIsAvailableToInvite() {
  return ClientCode::GameLogic::PeakArena::PeakArenaUtils::Ask("CheckIsAvailableToInvite");
}

void PeakArenaLimitBtn::OnSureCallBack() {
  // Dropped before the click goes on, so that whatever the click sets off may register again.
  UnRegisterEvent();
  PassOn();
}
void PeakArenaLimitBtn::PassOn() {
  if (_luaBehaviour && _go) _luaBehaviour->OnClicked(*_go);
}

void PeakArenaLimitBtn::UnRegisterEvent() {
  Game::Common::InvitationConfirmed.Forget<&PeakArenaLimitBtn::OnSureCallBack>(this);
}
