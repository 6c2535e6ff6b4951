/*
 * Adds to the arena what texts above heads need: a screen, a UI root and a camera that looks on
 * from outside, and a way to open real panels at once.
 */
#pragma once

#include "assets/packaged.h"
#include "engine/device/screen.h"
#include "engine/ui/root.h"
#include "tests/fight/fixture.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"
#include "world/camera/tp_camera.h"

namespace Game::Logic::Fight {

/// The arena with a camera, and with panels of the sample game.
class HeadUp : public Arena {
 protected:
  HeadUp() {
    // A height of 720 puts the upper edge at 360 from the middle, a number the tests rely on.
    engine::Screen::SetResolution(1280, 720, false);
    engine::UI::Root::Make();
    camera.SetActive(true);
    camera.transform().SetPosition({4, 1, -20});
  }

  template <class P>
  P& Open(const std::string& name, core::List args = {}) {
    // The archive is kept for as long as the test lives, since the panel is built from what it
    // loaded.
    archives_.push_back(std::make_unique<assets::PackagedArchive>("ui/panel/" + name));
    auto& panels = Common::GameUIManager::GetInstance();
    panels.OpenPanel(name, true, "", "", std::move(args));
    // Hands over the loaded object directly instead of waiting for a download. The panel must have
    // been asked for before, and gets one frame to begin.
    panels.OnPanelLoaded(name, &archives_.back()->Load<engine::SceneObject>());
    Frames(1);
    return dynamic_cast<P&>(*panels.GetPanel(name));
  }

  Common::TPCamera& camera = Common::TPCamera::Make();

 private:
  std::vector<std::unique_ptr<assets::PackagedArchive>> archives_;
};

}  // namespace Game::Logic::Fight
