#include <cstdlib>
#include <random>

#include "assets/packaged.h"
#include "common/state/game_state_manager.h"
#include "engine/device/screen.h"
#include "engine/graphics/gpu.h"
#include "engine/ui/touch_camera.h"
#include "tests/support/client.h"
#include "tests/support/player.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"

namespace Game::Common {
namespace {

/// Somebody who clicks on anything, twice if need be, drags, presses back, and sometimes waits.
class Restless : public support::Client {
 protected:
  Restless() {
    if (const char* const seed = std::getenv("PLAY_SEED")) random_.seed(std::strtoul(seed, nullptr, 10));
    engine::Screen::SetResolution(640, 360, false);
    engine::Scene::Clone(application_.Load<engine::SceneObject>());  // with the mixer of all sounds
    Start();
    GameStateManager::GetInstance().TranslateTo("StateMain");
    FramesUntil(IsOnMainScreen);
    player_.emplace();
    engine::Gpu::Close();  // nobody looks, and thirty times as much happens
  }
  ~Restless() override {
    player_.reset();
    engine::Screen::SetResolution(1920, 1080, false);
  }

  static bool IsOpen(const char* panel) { return GameUIManager::GetInstance().IsPanelVisible(panel); }
  static bool IsOnMainScreen() { return IsOpen("menu_panel"); }
  static std::string OpenPanels() {
    std::string names;
    for (const auto& root : engine::Scene::roots()) {
      for (const UIPanelBase* panel : root->GetAllBelow<UIPanelBase>(false)) names += " " + panel->panelName;
    }
    return names;
  }
  int Upto(int end) { return std::uniform_int_distribution(0, end - 1)(random_); }

  /// Mostly where something hears of it.
  engine::Vector2 Place() {
    engine::Vector2 place;
    for (int tries = 0; tries < 8; ++tries) {
      place = {static_cast<float>(Upto(engine::Screen::width)), static_cast<float>(Upto(engine::Screen::height))};
      if (engine::UI::TouchCamera::Find(place)) break;
    }
    return place;
  }
  std::string Act() {
    const engine::Vector2 at = Place(), to = Place();
    const engine::SceneObject* const hit = engine::UI::TouchCamera::Find(at);
    const std::string where = (hit ? hit->name : "nothing") + " at " + std::to_string(static_cast<int>(at.x)) + ", " +
                              std::to_string(static_cast<int>(at.y));
    switch (Upto(10)) {
      case 0:
        player_->Key(SDLK_ESCAPE, true);
        player_->Key(SDLK_ESCAPE, false);
        return "back";
      case 1:
        player_->Press(at.x, at.y);
        Frames(2);
        player_->Move(to.x, to.y);
        Frames(2);
        player_->Release(to.x, to.y);
        return "drag from " + where;
      case 2:
        Frames(60);
        return "wait";
      case 3:
      case 4:
        player_->Click(at.x, at.y);
        player_->Click(at.x, at.y);
        return "click twice on " + where;
      default:
        player_->Click(at.x, at.y);
        return "click on " + where;
    }
  }
  /// Presses back, again and again, until the main screen is there and asks nothing. From the door one goes in first.
  void ComeBack() {
    FramesUntil([&] {
      if (IsOpen("login_panel")) GameStateManager::GetInstance().TranslateTo("StateMain");
      player_->Key(SDLK_ESCAPE, true);
      player_->Key(SDLK_ESCAPE, false);
      Frames(60);
      return IsOnMainScreen() && !IsOpen("tip_prompt_panel");
    });
  }
  /// What was wrong since the last call.
  std::string TakeErrors() {
    std::string errors;
    for (const auto& line : std::exchange(log.lines, {})) {
      const bool isWrong = line.kind == engine::LogKind::Error || line.kind == engine::LogKind::Exception;
      const bool isNobodyThere =  // to talk to
          line.text.starts_with("Mirl LoginError") || line.text.find("Relogin ") != line.text.npos;
      const bool isLate = line.text.ends_with("panel stack error.");  // a click while another panel was just opening
      if (isWrong && !isNobodyThere && !isLate) errors += line.text + "\n";
    }
    return errors;
  }

 private:
  assets::PackagedArchive application_{"scene/application"};
  std::mt19937 random_{20};
  std::optional<support::Player> player_;
};

/// PLAY_SECONDS says for how long, PLAY_SEED which player.
TEST_F(Restless, PlayersFindNothingThatBreaksAndAlwaysComeBack) {
  const char* const wish = std::getenv("PLAY_SECONDS");
  const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(wish ? std::atof(wish) : 2);
  std::vector<std::string> done;
  while (std::chrono::steady_clock::now() < end) {
    const bool isEnough = Upto(100) == 0;
    done.push_back(isEnough ? "come back" : Act());
    if (isEnough) ComeBack();
    Frames(1 + Upto(8));
    const std::string errors = TakeErrors();
    if (errors.empty() && !HasFailure()) continue;
    std::string last;
    for (std::size_t i = done.size() - std::min<std::size_t>(done.size(), 12); i < done.size(); ++i)
      last += done[i] + "\n";
    FAIL() << "after " << done.size() << " deeds, the last of which were\n"
           << last << "this is wrong:\n"
           << errors << "open are" << OpenPanels();
  }
}

}  // namespace
}  // namespace Game::Common
