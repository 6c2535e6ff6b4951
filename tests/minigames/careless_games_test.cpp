/*
 * Runs Lua that destroys or re-enters parts of a minigame while that minigame is busy with them,
 * or feeds it extreme values. The scripts hang a function on a life event of some object through
 * the global table Hook, then call the game method that sets off the event. A case passes by
 * getting through its script and the frames after it.
 */
#include "tests/minigames/board.h"

/// Scripts on things of the games, which do what nobody expects from there.
namespace Game::Logic {
namespace {

class CarelessGames : public support::Board {
 protected:
  CarelessGames() {
    // A component with the script path "hook" gets whatever table Hook holds when the module is
    // loaded, so Hook must be filled before the component starts.
    modules->texts["hook"] = "return Hook";
    // Replaces the whole table, so one event is hooked at a time; an earlier action is no longer
    // in Hook.
    Run(R"(function On(life, thing, action)
      Hook = {[life] = action}
      thing:AddComponent(LuaBehaviour):DelayInitLua("", "Hook")
    end)");
  }
};

TEST_F(CarelessGames, StaySound) {
  // In order: the stage is destroyed by the object it creates, then by the old scene it replaces;
  // an effect is asked for while it is being destroyed; a hint plays with no points and a negative
  // time; deleting the grid calls itself; and one layer is listed 30000 times.
  for (const auto& [scene, script] : {
           std::pair{"pinball", R"(
               local stage, made = Game.Logic.PinballFightControl.instance, Engine.Scene.Create("made")
               Hook = {Awake = function() stage.object:DestroyNow() end}
               made:AddComponent(LuaBehaviour).scriptShortPath = "hook"
               stage.scenePrefabs = {made}
               stage:CreateScene(0))"},
           {"pinball", R"(
               local stage = Game.Logic.PinballFightControl.instance
               stage.sceneRoot = Engine.Scene.Create("root")
               stage.scenePrefabs = {Engine.Scene.Create("first"), Engine.Scene.Create("second")}
               stage:CreateScene(0)
               On("OnDisable", stage.sceneRoot.transform:GetChild(0).object, function() stage.object:DestroyNow() end)
               stage:CreateScene(1))"},
           {"pinball", R"(
               local game, effect = Game.Logic.PinballManager.instance, Engine.Scene.Create("effect")
               game.psResetTmpl = effect:AddComponent(EffectController)
               On("OnDestroy", effect, function() game:ShowResetEffect() end)
               effect:DestroyNow())"},
           {"one_line", R"(
               local game = Engine.Scene.Find("one_line"):GetComponentsBelow(Game.Logic.OneLineDrawManager, true)[1]
               game:LoadFigure(0)
               game:PlayHint()
               game.level.hintVertexList, game.hintTimePerVertex = {}, -100)"},
           {"bridge", R"(
               local game = Game.Logic.BuildBridge.BuildBridgeController.instance
               game:ShowGrid(true)
               On("OnDestroy", game.gridLineParent.transform:GetChild(0).object, function() game:DeleteGridLineInEditor() end)
               game:DeleteGridLineInEditor())"},
           {"repair", R"(
               local game, layers = Game.Logic.Screwdriver.ScrewdriverController.instance, {}
               for i = 1, 30000 do layers[i] = "UI" end
               game.ignoreLayers = layers
               game:ResetLayerCollision(true))"},
       }) {
    Show(scene);
    Frames(1);
    Run(script);
    // Some harm would show later than the call, such as the running hint, which goes on in the
    // frames.
    Frames(2);
    // Takes down what the script left half destroyed, and gives the next case a fresh scene.
    engine::Scene::Clear();
  }
}

}  // namespace
}  // namespace Game::Logic
