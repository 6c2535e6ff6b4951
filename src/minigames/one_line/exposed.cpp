/*
 * Gives Lua the graph and the manager of the one-line game, both as components. Of the graph only
 * the hint list is open; play is steered through the manager's fields and methods.
 */
#include "assets/text_asset.h"
#include "engine/animation/spline.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/ribbon.h"
#include "engine/physics/physics.h"
#include "minigames/one_line/one_line_draw_graph.h"
#include "minigames/one_line/one_line_draw_manager.h"
#include "script/host/binding.h"

namespace script {

void ExposeOneLineGame(lua_State* lua) {
  using namespace Game::Logic;
  using engine::Component;
  using G = OneLineDrawGraph;
  Class<G, Component>(lua, "Game.Logic.OneLineDrawGraph").Fields<&G::hintVertexList>();
  using M = OneLineDrawManager;
  // `count` is worked out at each read: the number of entries in the level's edge list, drawn or
  // not, and 0 without a level.
  Class<M, Component>(lua, "Game.Logic.OneLineDrawManager")
      .Fields<&M::level, &M::guideSpeed, &M::distanceRelease, &M::ratioReach, &M::hintTimePerVertex, &M::bDraging,
              &M::edgeStack, &M::vertexFrom, &M::bFinished, &M::bFailed, &M::bPlayingGuide, &M::bPlayingHint>()
      .Methods<&M::LoadFigure, &M::GoBackStep, &M::ResetLevel, &M::ClearLevel, &M::PlayGuide, &M::PlayHint, &M::EndHint,
               &M::LeadsOn>()
      .Property<[](const M& game) { return game.level ? static_cast<int>(game.level->edgeList.size()) : 0; }>("count");
}

}  // namespace script
