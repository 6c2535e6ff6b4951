/*
 * Describes the journey to the shared exploration code: a table of node kinds, and a MapGame
 * record with the sheets, events and managers to use. The managers take that record in their
 * constructors, and the record leads back to them through functions. What they add here is small:
 * on Init they call the shared Begin and then subscribe to notices about nodes, and the logic
 * answers what only the journey's own components can tell.
 */
#include "exploration/journey/journey.h"

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "engine/clock.h"
#include "exploration/board/hex_grid_drawer.h"
#include "exploration/map_config.h"
#include "script/config/exploration_sheets.h"

namespace Game::Logic::Journey {

using Common::GameDebugLog;
using Exploration::Kind;
using Exploration::MapGame;
using Exploration::Nature;

namespace {

// The rows stand in the order of MapNodeEnum, from Empty at 0 to Spring at 10. Change both
// together.
constexpr Kind kKinds[] = {
    {"Empty", Nature::Ground},
    {"TreasureBox", Nature::Leaves, "GameConfig/Data/ConfJourneyGoldenBox"},
    {"Monster", Nature::Leaves, "GameConfig/Data/ConfJourneyMonster", true},
    {"BarrierGate", Nature::Leaves, "GameConfig/Data/ConfJourneyObstacle"},
    {"BarrierGateControlAuthority", Nature::Stays, "GameConfig/Data/ConfJourneyObstacleController"},
    {"Forest", Nature::Barrier},
    {"Mountain", Nature::Barrier},
    {"BuffAltar", Nature::Stays, "GameConfig/Data/ConfJourneyBuffstatue"},
    {"HeroTent", Nature::Stays, "GameConfig/Data/ConfJourneyCamp"},
    {"Npc", Nature::Person, "GameConfig/Data/ConfJourneyNPC"},
    {"Spring", Nature::Stays, "GameConfig/Data/ConfJourneySpring"},
};

}  // namespace

// The managers come as functions, so that GetInstance() runs when somebody asks for one. Called
// while this record is still being filled, it could build a manager from an unfinished kJourney.
const MapGame kJourney{
    .kinds = kKinds,
    .sheets = Exploration::Sheets::Of<Config::ConfJourneyMap, Config::ConfJourneyMonster, Config::ConfJourneyNPC,
                                      Config::ConfJourneyPhysicalState>("GameConfig/Data/ConfJourneyNodeMap{0}"),
    .stateOperation = "GetJourneyState",
    .sceneType = Common::ESceneType::SCENE_TYPE_JOURNEY,
    .drawer = "HexGridDrawer",
    .cameraTarget = "JourneyCameraTempTarget",
    .events = {Common::GEOnJourneyHexGridClick, Common::GEOnJourneyWalkToStop, Common::GEOnJourneyAddUnLcokNodes,
               Common::GEOnJourneyAddFinishedNodes, Common::GEOnJourneyAdjustPlayerPosition,
               Common::GEOnJourneyPlayerViewChanged},
    .isTalkative = true,
    .complain = GameDebugLog::LogError,
    .progress = []() -> Exploration::Progress& { return JourneyDataManager::GetInstance(); },
    .nodeMaps = []() -> Exploration::NodeMaps& { return JourneyConfDataManager::GetInstance(); },
    .objects = []() -> Exploration::NodeObjects& { return JourneyEntityManager::GetInstance(); },
    .logic = []() -> Exploration::MapLogic& { return JourneyLogic::GetInstance(); },
};

void JourneyEntityManager::Init() {
  Begin(*this);
  // JourneyLogic listens to this notice too, so one replaced node runs a handler in both managers.
  Exploration::NodeReplaced.Hear<&JourneyEntityManager::OnReplaceNodeChanged>(this);
}

void JourneyLogic::Init() {
  Begin();
  Exploration::FinishedNodeRemoved.Hear<&JourneyLogic::OnRemoveFinishedNode>(this);
  Exploration::NodeReplaced.Hear<&JourneyLogic::OnReplaceNodeChanged>(this);
}

void JourneyLogic::OnUpdate() {
  // The shared logic gets its time from here and nowhere else in this class.
  UpdateFrame(engine::Clock::delta());
}

const Exploration::MapConfigData* JourneyLogic::mapConfig(const engine::SceneObject& drawer) const {
  return drawer.Get<Exploration::JourneyMapConfig>();
}
int JourneyLogic::FogSide(const engine::SceneObject& drawer) const {
  const auto* const board = drawer.Get<Exploration::HexGridDrawer>();
  // A drawer without a board counts as side 0.
  return board ? board->side() : 0;
}

}  // namespace Game::Logic::Journey
