/*
 * Prepares a started client for idle battles and gives a test the handles to steer one. The
 * constructor switches on the local service, puts a script table in place and seeds the random
 * numbers. Enter() asks for the fight at a site, with a map operation that waits for a ready scene
 * before it sends the heroes. Win() and Await() then let a test end a fight and run frames up to a
 * given status.
 */
#include "client/game_framework.h"
#include "common/client_event_manager.h"
#include "engine/random.h"
#include "local_service/guaji_msg_handler.h"
#include "net/proto/common_messages.h"
#include "net/proto/idle_messages.h"
#include "tests/entity/fixture.h"
#include "tests/support/client.h"
#include "world/generation/gen_monster_node.h"
#include "world/idle/offline_battle_logic.h"
#include "world/scene/map_manager.h"

namespace Game::Logic::OfflineBattle {
namespace {

using Common::MapManager;
using Common::Net::NetManager;
using engine::Vector3;
using Entity::CharacterEntity;
using Entity::EntityManager;
using Status = OfflineBattleLogic::SceneStatus;

/// The started game with three heroes on the long road. Monsters fall when the test says so.
class IdleBattle : public support::Client {
 protected:
  IdleBattle() {
    Start();
    Entity::IActorSource::current = &views_;
    NetManager::GetInstance().enableLocalService = true;
    Common::GameFramework::GetInstance().SetEnableLocalService(true);
    // The site must be the 2001 that Enter() requests, as scripts and request would otherwise
    // speak of different places.
    Run("GameDataMgr = {GuaJiMgr = {m_siteId = 2001, IsInGuajiBattle = function() return true end}}");
    // A fixed seed makes the random numbers repeat from run to run.
    engine::Random::Seed(5);
  }

  static OfflineBattleLogic& idle() { return OfflineBattleLogic::GetInstance(); }
  static CharacterEntity& leader() { return *idle().playerHeroes().at(0); }
  void Enter() {
    PBProto::GuajiStartFightNew_C2S request;
    request.site_id = 2001;
    request.heros = support::Battle::Team({1001, 1002, 1003}, 20);
    // The heroes come as soon as there is land to stand on.
    auto people = std::make_shared<Common::MapAsyncOperation>();
    // The callback keeps a plain pointer to its operation, since a captured shared pointer would
    // make the operation own itself.
    people->onUpdate = [&, heroes = request.heros, operation = people.get()] {
      if (!idle().IsSceneReady()) return;
      operation->isDone = true;
      NetManager::GetInstance().Send(PBProto::ID_CHANGE_SCENE, PBProto::ChangeScene_C2S{{}, 4, heroes, {}});
    };
    NetManager::GetInstance().Send(PBProto::ID_GUAJI_START_FIGHT_NEW_C2CS, request);
    MapManager::GetInstance().RegisterPostAsyOperation(people);
    people->onUpdate = nullptr;
  }
  static void Win() {
    for (auto* const each :
         LocalService::CEntityManager::GetInstance().GetAllEntityByGroup(Common::EFightGroup::DEFENDER)) {
      each->Kill();
    }
  }
  void Await(Status status) {
    FramesUntil([=] { return idle().sceneStatus() == status; });
  }

 private:
  Entity::Views views_;
};

}  // namespace
}  // namespace Game::Logic::OfflineBattle
