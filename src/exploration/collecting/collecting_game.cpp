/*
 * Fits the shared exploration code to the collecting game. kCollectingGame describes its kinds of
 * nodes, sheets, events and managers, and the managers hand that description to their base classes
 * when they are built. The rest is what the shared code asks this game for, namely the map's
 * limits and the side of the fog, both of which depend on the age of the scenes, and the helpers
 * that fill sprites over time.
 */
#include "exploration/collecting/collecting_game.h"

#include "common/events/game_event_id.h"
#include "common/log/game_debug_log.h"
#include "engine/animation/tween.h"
#include "engine/clock.h"
#include "engine/ui/sprite.h"
#include "exploration/board/lk_hex_grid_drawer.h"
#include "resources/updates/version_manager.h"
#include "script/config/exploration_sheets.h"

namespace Game::Logic::CollectingGame {

using Common::GameDebugLog;
using Exploration::Kind;
using Exploration::MapGame;
using Exploration::Nature;

namespace {

// The order matches LkMapNodeEnum entry for entry, so that 7 is Npc in both. A new kind belongs at
// the same place in both lists, or the numbers after it no longer agree.
constexpr Kind kKinds[] = {
    {"Empty", Nature::Ground},
    {"TreasureBox", Nature::Leaves, "GameConfig/Data/ConfCollectingGameGoldenBox"},
    {"Monster", Nature::Leaves, "GameConfig/Data/ConfCollectingGameMonster", true},
    {"BarrierGate", Nature::Leaves, "GameConfig/Data/ConfCollectingGameObstacle"},
    {"BarrierGateControlAuthority", Nature::Stays, "GameConfig/Data/ConfCollectingGameController"},
    {"Forest", Nature::Barrier},
    {"Mountain", Nature::Barrier},
    {"Npc", Nature::Person, "GameConfig/Data/ConfCollectingGameNPC"},
    {"TechBuild", Nature::Stays, "GameConfig/Data/ConfCollectingGameTechBuild"},
    {"ResBuild", Nature::Stays, "GameConfig/Data/ConfCollectingGameResBuild"},
};

/// Whether its scenes are those of an older client, which keep their limits elsewhere.
bool HasOldScenes() {
  // Both conditions must hold, and version 6 itself already counts as new.
  const auto& version = Common::VersionManager::GetInstance();
  return version.isCompatible() && version.GetSwitchVersion() < 6;
}

}  // namespace

// The managers are given as functions because their constructors take this very object. They are
// fetched only when asked for, not while it is still being set up.
const MapGame kCollectingGame{
    .kinds = kKinds,
    .sheets = Exploration::Sheets::Of<Config::ConfCollectingGameMap, Config::ConfCollectingGameMonster,
                                      Config::ConfCollectingGameNPC, Config::ConfCollectingGamePhysicalState>(
        "GameConfig/Data/ConfCollectingGameNodeMap{0}"),
    .stateOperation = "GetCollectingGameState",
    .sceneType = Common::ESceneType::SCENE_TYPE_COLLECTING,
    .drawer = "LkHexGridDrawer",
    .cameraTarget = "CollectingGameCameraTempTarget",
    .events = {Common::GEOnCGHexGridClick, Common::GEOnCGWalkToStop, Common::GEOnCGAddUnLcokNodes,
               Common::GEOnCGAddFinishedNodes, Common::GEOnCGAdjustPlayerPosition, Common::GEOnCGPlayerViewChanged},
    .isTalkative = false,
    .complain = GameDebugLog::LogWarning,
    .progress = []() -> Exploration::Progress& { return CollectingGameDataManager::GetInstance(); },
    .nodeMaps = []() -> Exploration::NodeMaps& { return CollectingGameConfDataManager::GetInstance(); },
    .objects = []() -> Exploration::NodeObjects& { return CollectingGameEntityManager::GetInstance(); },
    .logic = []() -> Exploration::MapLogic& { return CollectingGameManager::GetInstance(); },
};

void CollectingGameManager::OnUpdate() {
  UpdateFrame(engine::Clock::delta());
}

const Exploration::MapConfigData* CollectingGameManager::mapConfig(const engine::SceneObject& drawer) const {
  // With older scenes the limits are those that CollectingGameMapConfig copied into the manager
  // when it was created, or that a script put there. Otherwise they sit on the drawer's object,
  // where a JourneyMapConfig goes before the game's own component.
  if (HasOldScenes()) return &MapConfigData;
  const Exploration::MapConfigData* const config = drawer.Get<Exploration::JourneyMapConfig>();
  return config ? config : drawer.Get<CollectingGameMapConfig>();
}
int CollectingGameManager::FogSide(const engine::SceneObject& drawer) const {
  const bool isOld = HasOldScenes();
  int side = 0;
  for (const auto* const board : drawer.GetAllBelow<Exploration::HexGridDrawer>(true)) {
    const bool isOwn = dynamic_cast<const Exploration::LkHexGridDrawer*>(board) != nullptr;
    // The first board counts until one of the preferred class turns up: LkHexGridDrawer in older
    // scenes, any other in newer ones. With a plain board of 20 and an LkHexGridDrawer of 30,
    // newer scenes get 20 and older ones 30. Among several preferred boards the last one wins, and
    // without a board the side is 0.
    if (side == 0 || isOwn == isOld) side = board->side();
  }
  return side;
}

// --- What fills ------------------------------------------------------------------------------------------------------

namespace {

void Fill(engine::UI::Sprite* sprite, float from, engine::Tween how) {
  if (!sprite) return;
  // The fill goes from the given share up to full: from 0.25, a share of 0.5 gives 0.625.
  engine::Tweens::Run(*sprite, how,
                      [sprite, from](float share) { sprite->SetFillAmount(engine::Lerp(from, 1, share)); });
}

}  // namespace

void CollectingGameTools::PlayLoopAni(engine::UI::Sprite* sprite, float speed) {
  // Zero rounds mean without end, while PlayAni leaves the field alone and so plays once.
  Fill(sprite, 0, {.seconds = speed, .rounds = 0});
}
void CollectingGameTools::PlayAni(engine::UI::Sprite* sprite, float speed, float defaultvalue) {
  // Despite its name, speed is a length in seconds, so a larger one fills more slowly.
  Fill(sprite, defaultvalue, {.seconds = speed});
}

}  // namespace Game::Logic::CollectingGame
