#pragma once

#include <vector>

#include "engine/math.h"

namespace PBProto {
struct ChangeScene_C2S;
struct EmptyMsg;
struct FormationHero;
struct Monster;
struct PBEntity;
struct SceneLoadFinish_C2S;
struct SceneLoadMonsters_C2S;
struct SycCheckPointSync_C2S;
}  // namespace PBProto

namespace Game::LocalService {

struct HeroData;

/// Fills the scene that the client has entered. On weak devices monsters come one by one, once the idle battle has been
/// entered.
class CSceneMsgHandler {
 public:
  static void Register();

  static std::vector<HeroData> ToHeroDataList(const std::vector<PBProto::FormationHero>& heroes);
  /// The monsters not yet created stay on the list.
  static void CancelCreateSceneMonstersCoroutine();
  /// Announces one fighter.
  static void AddEntity(PBProto::PBEntity entity);
  static bool ChangeScene(int sceneId);
  /// Does to who passes it what a ConfOrgan row says: a recruit joins at `position`, doors do nothing, others are
  /// traps.
  static void DealNoticePassThroughDoor(int configId, engine::Vector3 position, int entityId);

 private:
  static void OnChangeScene(const PBProto::ChangeScene_C2S& request);
  static void OnSceneLoadFinish(const PBProto::SceneLoadFinish_C2S& request);
  static void OnSceneLoadMonsters(const PBProto::SceneLoadMonsters_C2S& request);
  static void CancelLoadMonsters(const PBProto::EmptyMsg& request);
  static void CreateMonsterComplete(const PBProto::EmptyMsg& request);
  static void RecieveIntoGuatemalaJiMessage(const PBProto::EmptyMsg& request);
  static void OnPassThroughDoor(const PBProto::SycCheckPointSync_C2S& request);
};

}  // namespace Game::LocalService
