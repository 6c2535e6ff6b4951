#include "startup/update_panel.h"

#include "common/game_debug_log.h"
#include "resources/update_manager.h"
#include "script/behaviour/lua_behaviour.h"

namespace Game::Common {

void CUpdatePanel::OnShow() {
  if (m_LuaBehaviour) m_LuaBehaviour->CallFunction("OnShow");
}
void CUpdatePanel::OnFixedUpdate() {
  UpdateManager::GetInstance().OnUpdate();
}
void CUpdatePanel::OnDestroy() {
  GameDebugLog::Log("CUpdatePanel->OnDestroy");
  if (UpdateManager::HasInstance()) UpdateManager::GetInstance().IsFinished = true;
}

}  // namespace Game::Common
