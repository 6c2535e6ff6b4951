/*
 * Tracks how the program stands with the system: data folder, pause, focus, exit status and the
 * wish to quit. Pause and Focus pass on changes alone. RequestQuit merely sets two atomics, so the
 * teardown is left to Quit.
 */
#include "engine/device/application.h"

#include <SDL_misc.h>

#include <atomic>
#include <filesystem>

#include "engine/files/settings_store.h"
#include "engine/log.h"
#include "engine/scene/scene.h"

namespace engine {
namespace {

std::atomic<bool> quitting = false;
std::atomic<int> status = 0;
static_assert(std::atomic<int>::is_always_lock_free, "signal handlers set it");

}  // namespace

void Application::SetDataPath(const std::string& path) {
  std::filesystem::create_directories(path);
  // The folder has to exist by now, as canonical throws for a missing path.
  dataPath_ = std::filesystem::canonical(path).string();
  SettingsStore::Open(dataPath_ + "/settings");
}

bool Application::OpenUrl(const std::string& address) {
  if (!IsWebAddress(address)) {
    Log::Warning("this is no web address: " + address);
    return false;
  }
  return browser ? browser(address) : SDL_OpenURL(address.c_str()) == 0;
}

void Application::Pause(bool paused) {
  if (paused == paused_) return;
  // Set before the handlers run, so that paused() already gives them the new state.
  paused_ = paused;
  Scene::Tell("OnApplicationPause", [&](Component& component) { component.OnApplicationPause(paused); });
  if (paused) SettingsStore::Save();  // the system may end a program in the background at any time
}

void Application::Focus(bool focused) {
  if (focused == focused_) return;
  focused_ = focused;
  Scene::Tell("OnApplicationFocus", [&](Component& component) { component.OnApplicationFocus(focused); });
}

void Application::SetExitStatus(int newStatus) noexcept {
  int none = 0;
  // Succeeds only while the status is 0: after 3, a later 1 or 0 leaves 3.
  status.compare_exchange_strong(none, newStatus);
}
void Application::RequestQuit(int newStatus) noexcept {
  // Stored before the flag, so whoever sees the request also sees its status.
  SetExitStatus(newStatus);
  quitting = true;
}
int Application::exitStatus() noexcept {
  return status;
}
bool Application::quitRequested() noexcept {
  return quitting;
}

void Application::Quit() {
  Scene::Tell("OnApplicationQuit", [](Component& component) { component.OnApplicationQuit(); });
  Scene::Clear();
  Routines::StopEverything();
  // Comes after the handlers, so that settings they change are still written.
  SettingsStore::Save();
  if (!SettingsStore::canSave()) SetExitStatus(1);
}

}  // namespace engine
