/*
 * Gives Lua the map manager, the world boss manager, the operations that a map change waits for
 * and a few scene components. The map's row and the music calls go through small lambdas, since
 * they build a value or reach MapMusic instead of calling a manager's method. The lambdas take a
 * MapManager first, which lets them be attached to its class as if they were members.
 */
#include "render/sound/map_music.h"
#include "script/config/scene_sheets.h"
#include "script/host/binding.h"
#include "world/scene/map_manager.h"
#include "world/scene/scene_cameras.h"
#include "world/scene/special_scenes.h"
#include "world/scene/world_boss_manager.h"

using namespace Game::Common;

namespace {

/// The map's row, as a table with all its columns.
constexpr auto kRow = [](const MapManager& maps) -> core::Value {
  const auto row = maps.confScene();
  // A map without a row gives the script an empty value in place of a table.
  return row ? script::RowType::Of<Game::Config::ConfScene>().Describe(*row) : core::Value();
};

// The script names the music here, whatever the map's row says; ResumeSceneMusic goes back to the
// row.
constexpr auto kPlayMusic = [](MapManager&, const std::string& musicA, const std::string& musicB, bool bForce) {
  Sound::MapMusic::GetInstance().Play(musicA, musicB, bForce);
};
// Passes true as the last argument, where entering a map passes false.
constexpr auto kResumeMusic = [](const MapManager& maps) {
  Sound::MapMusic::GetInstance().Play(maps.confScene(), true);
};
constexpr auto kStopMusic = [](MapManager&) { Sound::MapMusic::GetInstance().Stop(); };

}  // namespace

namespace script {

void ExposeMaps(lua_State* lua) {
  // One enumeration under a short and a full name; a script may use either, so both must stay.
  Enumeration<ESceneType>(lua, "ESceneType");
  Enumeration<ESceneType>(lua, "Game.Common.ESceneType");
  using Work = MapAsyncOperation;
  // The one class here with a constructor: a script can make an operation, register it with the
  // MapManager and set isDone itself.
  Class<Work>(lua, "MapManager.MapAsyncOperation")
      .Constructor<>()
      .Fields<&Work::isDone, &Work::progress, &Work::onStart, &Work::onUpdate>();
  using M = MapManager;
  // Reading confScene runs kRow, which describes the whole row, so a script does better to keep
  // the table than to read the property again for each column.
  Class<M, engine::Component>(lua, "MapManager")
      .Singleton()
      .Fields<&M::intervalTime, &M::forceShowLoading, &M::AllGuaJiMonsterCreateComplete>()
      .Properties<&M::sceneId, &M::sceneType, &M::isLoading, &M::progress>()
      .Property<kRow>("confScene")
      .Methods<&M::LoadSceneById, &M::LoadSceneByIdCoroutine, &M::OnServerLoadSceneFinish,
               &M::OnServerLoadSceneFinishCoroutine, &M::SendSceneLoadFinishToServer, &M::RegisterPostAsyOperation,
               &M::RegisterPreloadAsyOperation, &M::GetScenePath, &M::JudgeUseHangUpScene, &M::IsHangUpScene,
               &M::IsLocalService, &M::IsTowerDefense, &M::IsFightScene, &M::CheckNeedEvent, &M::IsResourceLoadFinished,
               &M::SetAllGuaJiMonsterCreateFlag>()
      .Method<kPlayMusic>("PlaySceneMusic")
      .Method<kResumeMusic>("ResumeSceneMusic")
      .Method<kStopMusic>("StopSceneMusic");

  using B = WorldBossManager;
  // The methods are given without name strings, unlike the lambdas above, so renaming a C++
  // member, odd spelling or not, also concerns the scripts that call it.
  Class<B>(lua, "WorldBossManager")
      .Singleton()
      .Methods<&B::InitCamera, &B::GetAvaterModelFromPool, &B::CreateBoss, &B::DestroyBoss, &B::SetDisplayEffectActive,
               &B::PlayStandAnimation, &B::SetToFirstFrame, &B::SetToLastFrame, &B::PlayeAnimation,
               &B::CameraSetActive>();
  Class<CommonSceneCamera, engine::Component>(lua, "CommonSceneCamera")
      .Singleton()
      .Fields<&CommonSceneCamera::SceneCamera>();
  Class<AnniversaryAvatarSceneCamera, engine::Component>(lua, "AnniversaryAvatarSceneCamera")
      .Singleton()
      .Fields<&AnniversaryAvatarSceneCamera::AnniversaryCamera>();
  Class<MediaPlayManager, engine::Component>(lua, "MediaPlayManager").Methods<&MediaPlayManager::PlayerEnd>();
  Class<HeroSummonScene, engine::Component>(lua, "HeroSummonScene").Methods<&HeroSummonScene::OnStopped>();
}

}  // namespace script
