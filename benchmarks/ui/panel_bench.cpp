#include <benchmark/benchmark.h>

#include "common/log/game_debug_log.h"
#include "engine/scene/scene.h"
#include "engine/ui/panel.h"
#include "engine/ui/root.h"
#include "engine/ui/sprite.h"
#include "script/host/lua_instance.h"
#include "tests/support/packaged.h"
#include "tests/support/world.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"

/// Opening a panel of 200 widgets whose template is there, against cloning the template. Both end with its destruction.
namespace {

using namespace engine;

struct Template {
  Template() {
    Game::Common::GameDebugLog::logTypeFlag = static_cast<int>(Game::Common::LogTypeFlag::Error);  // as in the game
    script::LuaInstance::Instance().Init("");
    script::LuaInstance::Instance().Get()->DoString(
        "ConfUIPanel, ConfUIGroup = {bag = {groupid = 1}}, {{groupdepth = 1}}");
    UI::Root::Make();
    panel->Add<UI::Panel>();
    panel->Add<Game::Common::UIPanelBase>();
    for (int i = 0; i < 200; ++i) {
      auto& sprite = panel->AddChild("widget").Add<UI::Sprite>();
      sprite.SetAtlas(&atlas.Load<UI::Atlas>());
      sprite.SetSpriteName("card");
    }
  }
  ~Template() {
    Game::Common::Singletons::DestroyAll();
    Scene::Clear();
    script::LuaInstance::Instance().Dispose();
  }

  const support::LogCapture log;  // it misses the rest of the game
  const support::PackagedArchive atlas{"ui/atlas/toys"};
  const std::unique_ptr<SceneObject> panel = SceneObject::MakeTemplate("panel");
};

void Ours(benchmark::State& state) {
  const Template original;
  auto& panels = Game::Common::GameUIManager::GetInstance();
  for (auto _ : state) {
    panels.OpenPanel("bag", true);
    panels.OnPanelLoaded("bag", original.panel.get());
    panels.DestroyPanel("bag");
    Scene::DestroyPending();
  }
}
BENCHMARK(Ours)->Name("open_panel_of_200_widgets/ours");

void Clone(benchmark::State& state) {
  const Template original;
  for (auto _ : state) {
    Scene::Clone(*original.panel, &UI::Root::current()->object()).DestroyNow();
    Scene::DestroyPending();
  }
}
BENCHMARK(Clone)->Name("open_panel_of_200_widgets/clone");

}  // namespace
