#include <cstdlib>
#include <random>
#include <set>

#include "assets/packaged.h"
#include "common/state/game_state_manager.h"
#include "engine/device/screen.h"
#include "engine/graphics/gpu.h"
#include "engine/ui/touch_camera.h"
#include "tests/support/player.h"
#include "tests/support/small_package.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"

namespace Game::Common {
namespace {

/// Somebody who clicks on anything, twice if need be, drags, presses back, and sometimes waits. The parameter says
/// whether much of the game is still on a server, which comes and goes.
class Restless : public support::SmallPackage, public testing::WithParamInterface<bool> {
 protected:
  Restless() : SmallPackage(GetParam() ? Carries(IsAtHand) : nullptr) {
    if (const char* const seed = std::getenv("PLAY_SEED")) random_.seed(std::strtoul(seed, nullptr, 10));
    engine::Screen::SetResolution(640, 360, false);
    engine::Scene::Clone(application_.Load<engine::SceneObject>());  // with the mixer of all sounds
    GetParam() ? Play(server_.Address(""), false) : Start();
    GameStateManager::GetInstance().TranslateTo("StateMain");
    FramesUntil(IsOnMainScreen);
    player_.emplace();
    engine::Gpu::Close();  // nobody looks, and thirty times as much happens
  }

  /// All that nobody can wait for, and a third of the rest.
  static bool IsAtHand(const std::string& archive) {
    static const std::set<std::string> kFirst{"ui/panel/menu_panel",       "ui/panel/tip_download_panel",
                                              "ui/panel/main_mask",        "ui/panel/loading_panel",
                                              "ui/panel/tip_prompt_panel", "ui/panel/login_panel"};
    static constexpr const char* kLater[] = {"prefab/avatarscene", "figure/", "ui/panel/", "sound", "effect"};
    const bool isLater = std::ranges::any_of(kLater, [&](const char* start) { return archive.starts_with(start); });
    return !isLater || kFirst.contains(archive) || std::hash<std::string>()(archive) % 3 == 0;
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
      case 5:
        if (GetParam() && Upto(4) == 0) {
          isOnline_ = !isOnline_;
          return isOnline_ ? "network back" : "network lost";
        }
        [[fallthrough]];
      default:
        player_->Click(at.x, at.y);
        return "click on " + where;
    }
  }
  /// Presses back, again and again, until the main screen is there and asks nothing. From the door one goes in first.
  void ComeBack() {
    isOnline_ = true;
    FramesUntil([&] {
      if (IsOpen("login_panel")) GameStateManager::GetInstance().TranslateTo("StateMain");
      if (IsOpen("tip_prompt_panel") && !IsOnMainScreen()) {  // asks whether to try again
        Run("Game.Common.GameUIManager.GetInstance():GetPanel('tip_prompt_panel').object:GetComponent(LuaBehaviour)"
            ":CallFunction('OnClickSure')");
        Frames(30);
      }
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
      const bool isMissing = GetParam() && std::ranges::any_of(kMissing, [&](const char* words) {
                               return line.text.find(words) != line.text.npos;
                             });
      if (isWrong && !isNobodyThere && !isLate && !isMissing) errors += line.text + "\n";
    }
    return errors;
  }

 private:
  /// What the log says of things that did not come.
  static constexpr const char* kMissing[] = {
      "load bone failed", "no longer waits", "do not open", "Load failed", "not exist", "HTTP", "asset is null"};

  std::atomic<bool> isOnline_ = true;
  support::HttpServer server_{[this](const auto& request, auto& to) {
    if (isOnline_ || request.target.ends_with("filelist.txt")) return content.Answer(request, to);
    to.Answer(503, "");
  }};
  assets::PackagedArchive application_{"scene/application"};
  std::mt19937 random_{20};
  std::optional<support::Player> player_;
};

/// PLAY_SECONDS says for how long, PLAY_SEED which player.
TEST_P(Restless, PlayersFindNothingThatBreaksAndAlwaysComeBack) {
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

INSTANTIATE_TEST_SUITE_P(Network, Restless, testing::Bool());

}  // namespace
}  // namespace Game::Common
