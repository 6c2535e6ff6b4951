/*
 * Stands between scripts and the game of the current scene type. BattleCoreStart picks or keeps a
 * game, initialises it and subscribes to the notices; from then on notices, frame ticks and script
 * calls are forwarded through Tell, which does nothing without a game. The getters fall back to
 * empty values in the same way.
 */
#include "minigames/crowd/battle_core.h"

#include "common/events/notices.h"
#include "common/state/quality_levels.h"
#include "engine/scene/graveyard.h"
#include "entity/character_entity.h"
#include "minigames/crowd/count_master_battle_core.h"
#include "script/config/lua_data_manager.h"
#include "script/config/scene_sheets.h"

namespace Game::Logic::CountMasterNew {

std::unique_ptr<ICore> BattleFactory::GetFactor(int sceneType) {
  const bool isRun = sceneType == static_cast<int>(Common::ESceneType::SCENE_TYPE_COUNT_MASTER);
  return isRun ? std::make_unique<CountMasterBattleCore>() : nullptr;
}

// An unknown scene leaves the running game as it is. A scene of the same type keeps the game
// object and initialises it again, while another type shuts the old one down first. A type without
// a game ends here, before any notice is subscribed to.
void BattleCore::BattleCoreStart(int sceneId, int configid, int needPassPoint) {
  confScene_ = script::FindRow<Config::ConfScene>(sceneId);
  if (!confScene_) return;
  if (currentSceneType_ != confScene_->scene_type()) DropCore();
  if (!battleCore_) {
    currentSceneType_ = confScene_->scene_type();
    battleCore_ = BattleFactory::GetFactor(currentSceneType_);
  }
  if (!battleCore_) return;
  Tell([&](ICore& core) { core.Init(configid, needPassPoint); });
  Init();
}

void BattleCore::DropCore() {
  // The member is given up before Shutdown runs, so whatever calls back in meanwhile finds no
  // game.
  if (battleCore_) engine::Graveyard::Bury(std::move(battleCore_))->Shutdown();  // it may be the one that asks for this
}

void BattleCore::Destory() {
  // OnDestroy leads here, so the base version must be named explicitly; a plain OnDestroy() would
  // call this method again without end.
  MonoSingleton::OnDestroy();
  DropCore();
  currentSceneType_ = 0;
}

// --- Events --------------------------------------------------------------------------------------------------------

void BattleCore::Init() {
  Common::BeforeSceneLoadEnds.Hear<&BattleCore::OnBeforeLoadSceneEnd>(this);
  Common::SceneResourcesLoaded.Hear<&BattleCore::OnLoadSceneResFinished>(this);
  Common::EntityDied.Hear<&BattleCore::OnEntityDeath>(this);
  Common::PauseIdleFight.Hear<&BattleCore::OnDisableUpdate>(this);
  // On weak hardware the start of an idle fight has the same effect as a pause notice.
  if (QualityLevels::IsHardWareLowQuality()) Common::StartIdleFight.Hear<&BattleCore::OnFightStart>(this);
}

void BattleCore::OnBeforeLoadSceneEnd() {
  Tell([](ICore& core) { core.OnBeforeLoadSceneEnd(); });
}
void BattleCore::OnLoadSceneResFinished(int sceneId) {
  Tell([&](ICore& core) { core.OnLoadSceneResFinished(sceneId); });
}
void BattleCore::OnEntityDeath(int entityId) {
  Tell([&](ICore& core) { core.OnEntityDeath(entityId); });
}
void BattleCore::OnDisableUpdate() {
  Tell([](ICore& core) { core.OnDisableUpdate(); });
}
void BattleCore::OnFightStart() {
  OnDisableUpdate();
}

// --- What is forwarded ---------------------------------------------------------------------------------------------

void BattleCore::OnUpdate() {
  Tell([](ICore& core) { core.Tick(); });
}
void BattleCore::OnFixedUpdate() {
  Tell([](ICore& core) { core.FixedTick(); });
}
void BattleCore::OnLateUpdate() {
  Tell([](ICore& core) { core.LateTick(); });
}
void BattleCore::InitAfterPanelShow() {
  Tell([](ICore& core) { core.InitAfterPanelShow(); });
}
void BattleCore::Pasuse() {
  Tell([](ICore& core) { core.Pause(); });
}
void BattleCore::Resume() {
  Tell([](ICore& core) { core.Resume(); });
}
void BattleCore::MoveActor(float x, float y, float z) {
  Tell([&](ICore& core) { core.MoveActor(x, y, z); });
}
ICore::Heroes BattleCore::GetHeroList() const {
  return battleCore_ ? battleCore_->GetHeroList() : ICore::Heroes();
}
engine::SceneObject* BattleCore::GetMonsterRoot() const {
  return battleCore_ ? battleCore_->GetMonsterRoot() : nullptr;
}
int BattleCore::GetMoveDistance() const {
  // The fraction is cut off, so 12.9 counts as 12.
  return battleCore_ ? static_cast<int>(battleCore_->GetMoveDistance()) : 0;
}
// INT_MAX itself is no float: it rounds up to 2147483648, which does not fit an int. The limit is
// the next float below that, so a sum of 3000000000 gives 2147483520.
int BattleCore::GetHeroListHp() const {
  constexpr float kMost = 2147483520;  // the largest that an int can be
  return battleCore_ ? static_cast<int>(engine::Within(battleCore_->GetHeroListHp(), 0, kMost)) : 0;
}

}  // namespace Game::Logic::CountMasterNew
