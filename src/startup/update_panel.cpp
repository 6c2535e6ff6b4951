#include "startup/update_panel.h"

#include "common/log/game_debug_log.h"
#include "script/behaviour/lua_behaviour.h"
#include "startup/update_manager.h"

namespace Game::Common {

void CUpdatePanel::OnShow() {
  if (m_LuaBehaviour) m_LuaBehaviour->CallFunction("OnShow");
}
void CUpdatePanel::OnFixedUpdate() {
  UpdateManager::GetInstance().OnUpdate();
}
void CUpdatePanel::OnDestroy() {
  GameDebugLog::Log("CUpdatePanel->OnDestroy");
  if (auto* const update = UpdateManager::Find()) update->IsFinished = true;
}

}  // namespace Game::Common
