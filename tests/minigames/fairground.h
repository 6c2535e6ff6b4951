#pragma once

#include <string>

#include "assets/packaged.h"
#include "common/state/game_state_manager.h"
#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/gpu.h"
#include "engine/ui/label.h"
#include "engine/ui/touch_camera.h"
#include "script/host/call.h"
#include "tests/support/client.h"
#include "tests/support/player.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"
#include "world/scene/map_manager.h"

namespace support {

/// Somebody plays at the fair of the sample game, with a mouse.
class Fairground : public Client {
 protected:
  using GameUIManager = Game::Common::GameUIManager;

  /// Straight to a game, unless it is to be the fair itself.
  void Enter(const std::string& game = "", int level = 1) {
    engine::Screen::SetResolution(1280, 720, false);
    engine::Gpu::Close();  // nobody looks
    engine::Scene::Clone(application_.Load<engine::SceneObject>());
    Start();
    Game::Common::GameStateManager::GetInstance().TranslateTo("StateMain");
    Until([] { return IsOpen("menu_panel") && !Game::Common::MapManager::GetInstance().isLoading(); });
    Frames(10);
    Run("require('GameLogic/Common/Fair')");
    Run(game.empty() ? "Fair.Open()" : "Fair.Play('" + game + "', " + std::to_string(level) + ")");
    const std::string panel = game.empty() ? "fair_panel" : Ask<std::string>("ConfFairGame." + game + ".panel");
    Until([&] { return IsOpen(panel.c_str()) && !Game::Common::MapManager::GetInstance().isLoading(); });
    Frames(20);
  }

  /// Frames until it is so, within some minutes of the game's time.
  template <class Done>
  void Until(Done&& done, float seconds = 0.05f, std::source_location caller = std::source_location::current()) {
    for (int frame = 0; frame < 1000; ++frame) {
      if (done()) return;
      Frames(1, seconds);
    }
    GiveUp("this never happens", caller);
  }

  static bool IsOpen(const char* panel) { return GameUIManager::GetInstance().IsPanelVisible(panel); }
  /// What an expression of the game's scripts gives.
  template <class T>
  static T Ask(const std::string& expression) {
    Run("function Asked() return " + expression + " end");
    return script::Call<T>("Asked").value_or(T());
  }

  /// On something in a panel, by its path below it.
  void Click(const char* panel, const std::string& path) {
    const engine::Vector3 at = PlaceOf(panel, path);
    player.Click(at.x, at.y);
    Frames(3);
  }
  /// On a button of a game's result, which hears nothing while fingers may still play.
  void ClickResult(const std::string& button) {
    Frames(20);
    Click("fair_result_panel", "window/" + button);
  }
  static engine::Vector3 PlaceOf(const char* panel, const std::string& path) {
    const auto* const window = GameUIManager::GetInstance().GetPanel(panel);
    const engine::Transform* const part = window ? window->transform().Find(path) : nullptr;
    if (!part) ADD_FAILURE() << panel << " has no " << path;
    return part ? engine::UI::TouchCamera::camera()->WorldToScreen(part->position()) : engine::Vector3();
  }
  /// What a label in a panel says.
  static std::string WordsOf(const char* panel, const std::string& path) {
    const auto* const window = GameUIManager::GetInstance().GetPanel(panel);
    const engine::Transform* const part = window ? window->transform().Find(path) : nullptr;
    return part ? part->object().Get<engine::UI::Label>()->text() : "no " + path;
  }
  /// Where a point of the game is on the screen.
  static engine::Vector3 OnScreen(engine::Vector3 point) { return engine::Camera::main()->WorldToScreen(point); }

  void ExpectNoErrors() {
    for (const auto& line : log.lines) {
      if (line.kind == engine::LogKind::Error || line.kind == engine::LogKind::Exception) ADD_FAILURE() << line.text;
    }
    log.lines.clear();
  }

  Player player;

 private:
  assets::PackagedArchive application_{"scene/application"};
};

}  // namespace support
