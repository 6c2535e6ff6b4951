/*
 * Decides whether a click has to be confirmed while a player waits for the arena, and carries it
 * out after the answer. CheckIsLimit is the way in: it asks the scripts, compares the button with
 * fixed names and forbidden paths, and keeps the click in static pointers while the message is
 * open. OnSureCallBack takes it from there. The forbidden paths come from a config sheet and are
 * kept between calls.
 */
#include "showcase/peak_arena_utils.h"

#include <algorithm>

#include "common/utils.h"
#include "engine/ui/root.h"
#include "resources/updates/version_manager.h"
#include "script/behaviour/lua_behaviour.h"
#include "script/config/lua_data_manager.h"
#include "script/config/panel_sheets.h"

namespace ClientCode::GameLogic::PeakArena {
namespace {

std::string Path(std::string_view function) {
  return "PeakArenaUtil." + std::string(function);
}

}  // namespace

bool PeakArenaUtils::Ask(std::string_view question, std::optional<std::string> building) {
  const std::string path = Path(question);
  if (!script::HasFunction(path)) return true;
  // The building is passed only if there is one; other questions are called without arguments.
  return (building ? script::Call<bool>(path, *building) : script::Call<bool>(path)).value_or(true);
}

bool PeakArenaUtils::CheckIsAvailableToClick() {
  const auto& versions = Game::Common::VersionManager::GetInstance();
  // A compatible version with a number below 10 lets every click through, without asking the
  // scripts.
  return (versions.isCompatible() && versions.switchVersion < 10) || Ask("CheckIsAvailableToClick");
}

bool PeakArenaUtils::CheckIsLimit(engine::SceneObject& go, script::LuaBehaviour& luaBehaviour) {
  static constexpr std::string_view kAlways[] = {"Button_Replay", "Button_replay", "button_share"};
  if (CheckIsAvailableToClick()) return false;
  // A name in kAlways is enough wherever the button hangs; any other has to match by its whole
  // path.
  if (!checkIsLimitBtn(go) && std::ranges::find(kAlways, go.name) == std::end(kAlways)) return false;
  OnTriggerConfirm(go, luaBehaviour);
  return true;
}

bool PeakArenaUtils::checkIsLimitBtn(const engine::SceneObject& go) {
  if (forbidden_.empty()) {
    if (!cacheConfWorldArenaForbidIntKeys) {
      // An empty list goes in before the sheet is read, so a sheet that gives nothing is not
      // loaded again at each click, but only after ClearCache.
      cacheConfWorldArenaForbidIntKeys.emplace();
      engine::Guard("reading what players of the peak arena may not do", [] {
        const auto sheet = script::LuaDataManager::GetInstance().LoadLuaData("GameConfig/Data/ConfWorldArenaForbid");
        if (sheet) cacheConfWorldArenaForbidIntKeys = sheet->GetIntKeys();
      });
    }
    for (const int id : *cacheConfWorldArenaForbidIntKeys) {
      const auto row = script::FindRow<Game::Config::ConfWorldArenaForbid>(id);
      if (row && row->type() == "3") forbidden_.push_back(row->param());
    }
  }
  return std::ranges::find(forbidden_, GetUiNodePath(&go)) != forbidden_.end();
}

std::string PeakArenaUtils::GetUiNodePath(const engine::SceneObject* go) {
  if (!go) return "";
  std::string path = go->name;
  for (const engine::Transform* parent = go->transform().parent(); parent; parent = parent->parent()) {
    // The root's own name is left out. Without a root above, the path begins at the topmost
    // object.
    if (parent->object().Get<engine::UI::Root>()) break;
    path = parent->object().name + "/" + path;
  }
  return path;
}

void PeakArenaUtils::OnTriggerConfirm(engine::SceneObject& go, script::LuaBehaviour& luaBehaviour) {
  // Only one click is held; a newer one takes its place.
  go_ = &go;
  luaBehaviour_ = &luaBehaviour;
  Game::Common::Utils::Utils::ShowConfirmMessage(GetKey(), OnSureCallBack, OnCancelCallBack);
}

void PeakArenaUtils::OnSureCallBack() {
  // The panel of the click may be gone by now.
  if (go_ && luaBehaviour_) luaBehaviour_->CallClick(*go_);
  // The wait ends even if the click could no longer be passed on, since the player has agreed to
  // it.
  CanCelInviteOrMatching();
}

int PeakArenaUtils::GetKey() {
  return script::HasFunction(Path("GetKey")) ? script::Call<int>(Path("GetKey")).value_or(0) : 0;
}
void PeakArenaUtils::CanCelInviteOrMatching() {
  if (script::HasFunction(Path("CanCelInviteOrMatching"))) script::Call(Path("CanCelInviteOrMatching"));
}

}  // namespace ClientCode::GameLogic::PeakArena
