/*
 * Describes the game's single control, a left click, to the PC environment. The manager registers
 * its provider on start, on a PC only, and the client then asks that provider for the map.
 */
#include "platform/input_mapping.h"

#include "common/log/game_debug_log.h"
#include "platform/channel.h"

namespace Game::Common {

InputMap CustomInputMappingProvider::OnProvideInputMap() {
  constexpr int kMouseLeftClick = 11;
  const auto id = static_cast<int>(GooglePlayInputMappingManager::InputEventIds::Click);
  return {
      .groups = {{"Basic Click", {{.label = "Click", .id = id, .keyCodes = {}, .mouseActions = {kMouseLeftClick}}}}}};
}

bool GooglePlayInputMappingManager::isPCEnv() const {
  return Channel::IsGooglePC();
}

void GooglePlayInputMappingManager::OnStart() {
  const bool onPc = isPCEnv();
  GameDebugLog::Log(onPc ? "isPCEnv true" : "isPCEnv false");
  if (onPc) InputMappingClient::RegisterInputMappingProvider(provider_);
}
void GooglePlayInputMappingManager::OnDestroy() {
  // The client holds a bare pointer to a member of this object, so it must let go first. Where
  // nothing was registered this changes nothing.
  InputMappingClient::UnregisterInputMappingProvider(provider_);
  MonoSingleton::OnDestroy();
}

}  // namespace Game::Common
