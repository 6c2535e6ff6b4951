/*
 * A packaged login panel is put under a fresh UI root, a script attaches listeners to its widgets,
 * and a simulated player clicks on them. Each click goes the whole way from a widget's position
 * through the UI camera to a screen point. Counters in the script and the label's text tell which
 * clicks arrived.
 */
#include "engine/graphics/camera.h"
#include "engine/ui/label.h"
#include "engine/ui/root.h"
#include "tests/support/interpreter.h"
#include "tests/support/packaged.h"
#include "tests/support/player.h"

namespace {

using Panels = support::Interpreter;

TEST_F(Panels, AScriptHearsTheClickOfAPlayer) {
  engine::Screen::SetResolution(1280, 720, false);
  support::Player player;
  const support::PackagedArchive archive("ui/panel/login_panel");
  modules->texts["GameLogic/Panel/LoginPanel"] = "return {}";
  engine::SceneObject& root = engine::UI::Root::Make().object();
  engine::SceneObject& login = engine::Scene::Clone(archive.Load<engine::SceneObject>(), &root);
  // The script looks for login/window below the root, so the copy needs just this name.
  login.name = "login";
  Run(R"(
    clicks = 0
    local window = Engine.Scene.Find("UI Root").transform:Find("login/window")
    window:Find("start").object:GetComponent("Engine.UI.Button").onClick:Add(function()
      clicks = clicks + 1
      window:Find("title").object:GetComponent("Engine.UI.Label").text = "[ff0000]" .. clicks
      Engine.UI.TweenAlpha.Begin(window.parent.object, 0.1, 0)
    end)
    Engine.UI.EventListener.Get(window:Find("remember").object).onClick:Add(function(hero) chosen = hero.name end)
  )");
  Frames(2);
  const auto click = [&](const char* name) {
    const engine::Vector3 at = login.transform().Find(name)->position();
    const engine::Vector3 point = root.GetBelow<engine::Camera>(false)->WorldToScreen(at);
    player.Click(point.x, point.y);
    // The click needs a few frames to reach the script, and the fade of 0.1 seconds needs them too
    // before the next click.
    Frames(4);
  };
  click("window/remember");
  Run("assert(chosen == 'remember' and clicks == 0, tostring(chosen) .. ' ' .. clicks)");
  click("window/start");
  Run("assert(clicks == 1)");
  EXPECT_EQ(login.transform().Find("window/title")->object().Get<engine::UI::Label>()->text(), "[ff0000]1");
  click("window/start");  // it has faded out
  Run("assert(clicks == 1)");
  for (const auto& line : log.lines) EXPECT_NE(line.kind, engine::LogKind::Error) << line.text;
}

}  // namespace
