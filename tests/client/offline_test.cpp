/*
 * Plays with a package that lacks stages, some panels and the glow effects while the server
 * refuses every archive, and checks that the game can always be continued. The constructor starts
 * the client and waits on the main map; the tests then open what cannot be shown, wait for
 * tip_download_panel and either leave it or let it run out. The server still answers requests for
 * file lists, so the client knows what it lacks. Setting isBack_ makes the archives available,
 * too.
 */
#include "assets/packaged.h"
#include "common/state/game_state_manager.h"
#include "engine/graphics/camera.h"
#include "showcase/avatar_scene_manager.h"
#include "tests/support/small_package.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"
#include "world/scene/map_manager.h"

/// Who installed a small package, and has lost the network.
namespace Game::Common {
namespace {

class Offline : public support::SmallPackage {
 protected:
  // True for whatever the package contains. The names excluded here are those that the tests below
  // ask for in vain.
  static bool IsCarried(const std::string& archive) {
    return archive.find("avatarscene") == archive.npos && archive != "ui/panel/result_panel" &&
           archive != "ui/panel/hero_summon_panel" && archive != "ui/panel/bridge_panel" &&
           !archive.starts_with("effect/glow");
  }

  Offline() : SmallPackage(IsCarried) {
    engine::Scene::Clone(application_.Load<engine::SceneObject>());  // with the mixer of all sounds
    Play(server_.Address(""), false);
    GameStateManager::GetInstance().TranslateTo(GameStateName::STATE_MAIN);
    // Tests begin when the menu is visible and the map is there; otherwise a press or a new panel
    // could come in the middle of the loading.
    FramesUntil([] { return IsSeen("menu_panel") && !MapManager::GetInstance().isLoading(); });
  }
  static bool IsSeen(const std::string& name) {
    const UIPanelBase* const panel = GameUIManager::GetInstance().GetPanel(name);
    return panel && panel->object().active();
  }
  /// Nothing when the panel is not there, or has no such button.
  static void Press(const std::string& panel, const std::string& button) {
    if (!IsSeen(panel)) return;
    Run("Game.Common.GameUIManager.GetInstance():GetPanel('" + panel +
        "').object:GetComponent(LuaBehaviour):CallFunction('OnClick" + button + "')");
  }

  // Declared before server_, whose answers read it, so it is there before the first request and
  // outlives the server. It is atomic because a test may set it while an answer is being prepared.
  std::atomic<bool> isBack_ = false;  // the network

 private:
  support::HttpServer server_{[this](const auto& request, auto& to) {
    const bool isThere = isBack_ || request.target.ends_with("filelist.txt");
    isThere ? content.Answer(request, to) : to.Answer(503, "");
  }};
  const assets::PackagedArchive application_{"scene/application"};
};

TEST_F(Offline, PanelsDoWithoutTheirStages) {
  auto& panels = GameUIManager::GetInstance();
  for (const char* const name :
       {"hero_show_panel", "hero_summon_race_panel", "hero_formation_panel", "peak_arena_panel", "world_map_panel",
        "treasure_bay_panel", "guild_raid_panel", "cellar_panel"}) {
    SCOPED_TRACE(name);
    panels.ShowPanel(name, true);
    FramesUntil([] { return IsSeen("tip_download_panel"); });
    Frames(3);
    Press("tip_download_panel", "Leave");
    // The same buttons are tried on each panel, and Press passes over those it does not have. What
    // matters is that none of them raises a script error without the stage.
    for (const char* const button : {"Next", "One", "Again", "Dig", "Fight", "Touch", "Home"}) Press(name, button);
    Frames(50);  // whoever came to the lamp is announced
    Press("tip_download_panel", "Leave");
    Frames(30);
    EXPECT_TRUE(engine::Camera::main()) << "nobody sees the road";
    while (panels.PeekStackPaneName() != "menu_panel") panels.ShowPanel(*panels.PeekStackPaneName(), false);
  }
  for (const auto& line : log.lines) EXPECT_FALSE(line.text.starts_with("lua Error")) << line.text;
  isBack_ = true;
  // The counterpart: with the network back the stage does arrive, and the main camera, which had
  // to stay on without it, is now off.
  panels.ShowPanel("hero_show_panel", true);
  FramesUntil([] { return AvatarSceneManager::GetInstance().currentAvatarScene() != nullptr; });
  Frames(3);
  EXPECT_FALSE(engine::Camera::main());
}

TEST_F(Offline, WhoeverWaitsForAStageInVainIsTold) {
  Run("function Util.Notice(words) told = words end");
  GameUIManager::GetInstance().ShowPanel("hero_formation_panel", true);
  FramesUntil([] { return IsSeen("tip_download_panel"); });
  // Nobody presses anything here: the panel has to go away by itself, and the player is told why.
  FramesUntil([] { return !IsSeen("tip_download_panel"); });
  // Emptied after the check, so that the second half cannot pass on the words of the first.
  Run("assert(told == 'That did not arrive') told = nil");
  GameUIManager::GetInstance().ShowPanel("treasure_bay_panel", true);
  FramesUntil([] { return IsSeen("tip_download_panel"); });
  Press("tip_download_panel", "Leave");
  Press("treasure_bay_panel", "Dig");
  Run("assert(told == 'That did not arrive', 'nobody says why there is no hole')");
}

TEST_F(Offline, WhoeverDoesNotWaitForTheGuestsOfTheLampMayLightItAgain) {
  const auto leave = [] {
    FramesUntil([] { return IsSeen("tip_download_panel"); });
    Frames(3);
    Press("tip_download_panel", "Leave");
  };
  GameUIManager::GetInstance().ShowPanel("hero_summon_race_panel", true);
  leave();
  // Twice, because giving up the first wait must leave the lamp ready for another try; if it
  // stayed busy, leave() would wait in vain for the tip.
  for (int i = 0; i < 2; ++i) {
    Press("hero_summon_race_panel", "One");
    leave();
    Frames(60);
  }
}

TEST_F(Offline, WhoeverCannotSeeHowAFightEndedGoesOn) {
  Run("Fights.WakeBoss()");
  FramesUntil([] { return IsSeen("battle_panel"); });
  Run("Game.Common.Events.ClientEventManager.GetInstance():PushEvent(510)");  // straight to the result
  FramesUntil([] { return IsSeen("tip_download_panel"); });
  Frames(3);
  Press("tip_download_panel", "Leave");
  FramesUntil([] { return IsSeen("menu_panel"); });
}

TEST_F(Offline, AMapWithoutItsPanelsIsLeft) {
  Run("require('GameLogic/Common/Fair') Fair.Play('Bridge', 1)");
  FramesUntil([] { return IsSeen("tip_download_panel"); });
  Frames(3);
  Press("tip_download_panel", "Leave");
  // Leaving takes some frames: right after the press the menu is not there yet, which shows that
  // the wait below is for a real return.
  EXPECT_FALSE(IsSeen("menu_panel"));
  FramesUntil([] { return IsSeen("menu_panel"); });
}

TEST_F(Offline, TheFairDoesWithoutEffectsAndIsLeft) {
  Run("require('GameLogic/Common/Fair') Fair.Play('Survival', 1)");
  FramesUntil([] { return IsSeen("survival_panel"); });
  Frames(10);
  // An effect whose name begins with glow is not in the package; asking for it must not disturb
  // the round that is being played.
  Run("Fair.Burst('glow_lod1', Engine.Vector3(0, 0, 0))");
  Run("Util.OpenEscapeConfirmBox()");
  FramesUntil([] { return IsSeen("tip_prompt_panel"); });
  Frames(3);
  Press("tip_prompt_panel", "Sure");
  FramesUntil([] { return IsSeen("menu_panel"); });
  // The round has to be gone from the scripts as well, not just from the screen.
  Run("assert(not Fair.table, 'nobody plays any more')");
  for (const auto& line : log.lines) EXPECT_FALSE(line.text.starts_with("lua Error")) << line.text;
}

}  // namespace
}  // namespace Game::Common
