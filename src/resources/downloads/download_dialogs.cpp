/*
 * Shows the confirm messages for failed downloads and ties their buttons to a new fetch of the
 * lists or to quitting. The managers are looked up on each call, and without them nothing happens.
 */
#include "resources/downloads/download_dialogs.h"

#include "common/log/game_debug_log.h"
#include "common/utils.h"
#include "engine/device/application.h"
#include "startup/service_manager.h"
#include "ui/game_ui_manager.h"

namespace Game::Common {

void DownloadDialogs::AskAboutList() {
  Utils::Utils::ShowConfirmMessage(48, TryAgain, Quit);
}
void DownloadDialogs::TellWriteFailure() {
  auto* const panels = GameUIManager::Find();
  if (!panels || panels->IsPanelVisible("tip_prompt_panel")) return;
  GameDebugLog::LogError("OnDownloadWriteFailed");
  panels->ShowPanel("guide_panel", false);
  // Both answers quit, so the player cannot go on from here.
  Utils::Utils::ShowConfirmMessage(58, Quit, Quit);
}

/// The list of servers leads on to the lists of files.
void DownloadDialogs::TryAgain() {
  if (auto* const services = ServiceManager::Find()) services->DownServerList();
}
void DownloadDialogs::Quit() {
  engine::Application::RequestQuit();
}

}  // namespace Game::Common
