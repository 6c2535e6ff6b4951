/*
 * Makes the exploration maps available to Lua. Journeys and the collecting game have most members
 * in common, so templates for progress, logic and tools bind these for the concrete class of each
 * game. The two functions at the end call the templates and then open some classes again under the
 * same name to add what only that game binds. Cells and nodes are bound by ExposeExploration
 * alone, though the collecting game's methods hand them out too, so its scripts rely on both
 * functions having run.
 */
#include "engine/ui/sprite.h"
#include "exploration/collecting/collecting_game.h"
#include "exploration/journey/journey.h"
#include "exploration/map_tools.h"
#include "render/effects/particle_instance.h"
#include "script/host/binding.h"

namespace script {
namespace {

using namespace Game::Logic::Exploration;
using engine::Transform;
using Game::Logic::CollectingGame::CollectingGameDataManager;
using Game::Logic::CollectingGame::CollectingGameManager;
using Game::Logic::CollectingGame::CollectingGameTools;
using Game::Logic::CollectingGame::kCollectingGame;
using Game::Logic::CollectingGame::LkMapNodeEnum;
using Game::Logic::Journey::JourneyDataManager;
using Game::Logic::Journey::JourneyLogic;
using Game::Logic::Journey::JourneyTools;
using Game::Logic::Journey::kJourney;
using Game::Logic::Journey::MapNodeEnum;

void ExposeCells(lua_State* lua) {
  // A constructor has no address in C++, so each of the two is wrapped in a lambda. They differ in
  // the number of arguments. The string is the name for scripts and need not follow the C++
  // namespace, as here, where it has none.
  Class<Location>(lua, "Location")
      .Maker<[](int x, int z) { return Location(x, z); }, [](int x, int y, int z) { return Location(x, y, z); }>()
      .Fields()
      .Fields<&Location::Infinite, &Location::Error>()
      .Methods<&Location::FromPosition, &Location::HexToPixel, &Location::GetDistance, &Location::ToString,
               &Location::xyzToString, &Location::FromOffsetCoordinates>();
  Class<MapNode>(lua, "Game.Logic.Exploration.MapNode")
      .Fields()
      .Methods<&MapNode::GetLocation, &MapNode::DeepCopyWithSpecialNodeData>();
  Class<SpecialReplaceNodeData>(lua, "Game.Logic.Journey.SpecialReplaceNodeData").Fields();
}

// Members are taken through Data so that those of the concrete class are found as well, such as
// the collecting game's InitData, which takes a nodemapId besides the mapId. The word template in
// the chain is required because the type before it depends on Data. GetNodeData is overloaded, so
// its two signatures are spelled out to tell the compiler which addresses are meant.
template <class Data>
void ExposeProgress(lua_State* lua, const char* name) {
  using D = Data;
  Class<D>(lua, name)
      .Singleton()
      .template Methods<&D::InitData, &D::Clear, &D::InitCurNodeId, &D::AdjustCurNodeId, &D::GetUnLockNodes,
                        &D::GetCurPlayerNode, &D::GetNodeMap, &D::IsUnLock, &D::IsFinished, &D::IsMapBound,
                        &D::AddUnLockNode, &D::AddFinishedNode, &D::RemoveFinishedNode, &D::UpdateReplaceNodeData,
                        &D::GetFogList, &D::GetBoundList, &D::GetBlockList, &D::GetMapData>()
      .template Method<Overload<std::optional<MapNode>(int) const>(&Progress::GetNodeData),
                       Overload<std::optional<MapNode>(int, int) const>(&Progress::GetNodeData)>("GetNodeData")
      .template Property<&D::IsInit, &D::SetIsInit>("IsInit")
      .template Property<&D::TransferMinDistance>("TransferMinDistance");
}

template <class Logic>
void ExposeLogic(lua_State* lua, const char* name) {
  using L = Logic;
  // IsNeighbor and AreNeighbors are two methods in C++ but share the one name IsNeighbor in
  // scripts.
  Class<L, engine::Component>(lua, name)
      .Singleton()
      .template Fields<&L::Coordinate>()
      .template Methods<&L::LoadScene, &L::OnAddFinishedNodes, &L::OnAddUnLockNodes, &L::OnAdjustPlayerPoistion,
                        &L::ChangePlayerState, &L::UpdatePlayerView, &L::IsPlayerIdleState, &L::IsPlayerMoving,
                        &L::MoveCameraByNodeId, &L::MoveCameraToPlayer, &L::GetNodePosition, &L::GetPlayerNodeId,
                        &L::GetDistanceToPlayer, &L::GetNeighbors, &L::GetSearchPathNeighbors, &L::CheckSearchPath,
                        &L::SearchPath, &L::GetPlayerWalkList, &L::ClearPlayerWalkList, &L::DrawArrow, &L::PlayEffect,
                        &L::ClearEffect, &L::DrawPath>()
      .template Method<&L::IsNeighbor, &L::AreNeighbors>("IsNeighbor");
}

// The game is a template argument because the lambdas below are template arguments themselves and
// therefore cannot capture anything. This way they can still name it.
template <const MapGame& game, class Tools>
void ExposeTools(lua_State* lua, const char* name) {
  Class<Tools>(lua, name)
      .template Method<[](const std::optional<MapNode>& node) { return MapTools::GetPassable(game, node); }>(
          "GetPassable")
      .template Method<Overload<int(Location)>(&GetHashCode), Overload<int(int, int)>(&GetHashCode)>("GetHashCode")
      .template Methods<&MapTools::GetGraphPostion, &MapTools::GetPositionFromLocation>()
      .template Method<[](Transform* coordinate, int mapId, int nodeId) {
        // Scripts give only the coordinate, the map and the node, and the game is filled in here.
        // Each game's tools thus look the node up in their own maps.
        return MapTools::GetPositionFromNodeId(game, coordinate, mapId, nodeId);
      }>("GetPositionFromNodeId");
}

}  // namespace

void ExposeExploration(lua_State* lua) {
  // Both enumerations are bound here under a short name and under the journey's, and
  // ExposeCollectingGame adds a third. As the C++ type is the same, the values agree under each
  // name.
  Enumeration<PassableEnum>(lua, "PassableEnum");
  Enumeration<MapLogic::SearchPathResultEnum>(lua, "SearchPathResultEnum");
  Enumeration<PassableEnum>(lua, "Game.Logic.Journey.PassableEnum");
  Enumeration<MapLogic::SearchPathResultEnum>(lua, "Game.Logic.Journey.SearchPathResultEnum");
  Enumeration<MapNodeEnum>(lua, "Game.Logic.Journey.MapNodeEnum");
  ExposeCells(lua);
  ExposeProgress<JourneyDataManager>(lua, "Game.Logic.Journey.JourneyDataManager");
  // Opens the class that ExposeProgress has just bound, so Singleton is not repeated. The name
  // must stay the same in both places, or these members would end up in a class of their own. The
  // collecting game binds no MapID.
  Class<JourneyDataManager>(lua, "Game.Logic.Journey.JourneyDataManager")
      .Methods<&JourneyDataManager::AddSpecialReplaceNode>()
      .Property<&JourneyDataManager::mapId, &JourneyDataManager::SetMapId>("MapID");
  ExposeLogic<JourneyLogic>(lua, "Game.Logic.Journey.JourneyLogic");
  // OnWalkToStop is bound outside ExposeLogic because its script name differs: OnJourneyWalkToStop
  // here and OnLkWalkToStop for the collecting game.
  Class<JourneyLogic, engine::Component>(lua, "Game.Logic.Journey.JourneyLogic")
      .Methods<&JourneyLogic::OnReplaceNodeChanged, &JourneyLogic::OnRemoveFinishedNode>()
      .Method<&JourneyLogic::OnWalkToStop>("OnJourneyWalkToStop");
  ExposeTools<kJourney, JourneyTools>(lua, "Game.Logic.Journey.JourneyTools");
}

// Follows the same pattern as ExposeExploration, with names under CollectingGame. It does not bind
// Location or MapNode again.
void ExposeCollectingGame(lua_State* lua) {
  Enumeration<PassableEnum>(lua, "Game.Logic.CollectingGame.PassableEnum");
  Enumeration<MapLogic::SearchPathResultEnum>(lua, "Game.Logic.CollectingGame.SearchPathResultEnum");
  Enumeration<LkMapNodeEnum>(lua, "Game.Logic.CollectingGame.LkMapNodeEnum");
  ExposeProgress<CollectingGameDataManager>(lua, "Game.Logic.CollectingGame.CollectingGameDataManager");
  ExposeLogic<CollectingGameManager>(lua, "Game.Logic.CollectingGame.CollectingGameManager");
  // The type of the manager's MapConfigData field bound below, through which scripts reach the
  // limits used with older scenes.
  Class<MapConfigData>(lua, "Game.Logic.CollectingGame.CollectingGameMapConfigData").Fields();
  Class<CollectingGameManager, engine::Component>(lua, "Game.Logic.CollectingGame.CollectingGameManager")
      .Method<&CollectingGameManager::OnWalkToStop>("OnLkWalkToStop")
      .Fields<&CollectingGameManager::MapConfigData>();
  ExposeTools<kCollectingGame, CollectingGameTools>(lua, "Game.Logic.CollectingGame.CollectingGameTools");
  // Adds the two sprite helpers, which belong to CollectingGameTools itself, to what ExposeTools
  // took from MapTools.
  Class<CollectingGameTools>(lua, "Game.Logic.CollectingGame.CollectingGameTools")
      .Methods<&CollectingGameTools::PlayLoopAni, &CollectingGameTools::PlayAni>();
}

}  // namespace script
