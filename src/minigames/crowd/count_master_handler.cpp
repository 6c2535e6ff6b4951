/*
 * Sends a formation's monsters as one request and brings in models, either as the bare asset or as
 * a copy in the scene. The loader clones what it gets, directly where the package has the asset
 * and otherwise through the handler's asynchronous load. Models arrive through a callback, which
 * gets null when there is no fitting asset.
 */
#include "minigames/crowd/count_master_handler.h"

#include "common/entity_kinds.h"
#include "common/log/game_debug_log.h"
#include "common/pools/pool_manager.h"
#include "core/utf8.h"
#include "engine/scene/scene.h"
#include "net/net_manager.h"
#include "net/proto/message_ids.h"
#include "net/proto/scene_messages.h"
#include "resources/assets/asset_manager.h"
#include "resources/downloads/down_utils.h"
#include "script/config/crowd_runner_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Logic::CountMasterNew {

int CountMasterHandler::CreateMonster(const Config::ConfMonsterFormation& formation, const engine::Transform* anchor) {
  if (!anchor) return 0;
  PBProto::SceneLoadMonsters_C2S request;
  for (const auto& entry : formation.monster_list()) {
    const auto place = entry ? script::FindRow<Config::ConfMonsterPosition>(entry->formation_id()) : nullptr;
    if (!place || place->position().size() < 2) continue;
    const engine::Vector3 at = anchor->ToWorld({place->position()[0], 0, place->position()[1]});
    PBProto::Monster& monster = request.monsters.emplace_back();
    monster.template_id = entry->hero_id();
    monster.fight_group = static_cast<int>(Common::EFightGroup::DEFENDER);
    monster.pos.emplace();
    monster.pos->x = at.x;
    monster.pos->y = at.y;
    monster.pos->z = at.z;
    // The anchor's yaw is taken off and a quarter turn added: a rotation of 180 gives 180 with a
    // yaw of 90, and 270 with a yaw of 0.
    monster.angle = static_cast<float>(place->rotation()) - anchor->eulerAngles().y + 90;
    monster.level = 1;
    monster.formation_id = entry->formation_id();
  }
  // Counts what is really sent, without the entries skipped above. The run adds this to
  // genMonsterCount_ and waits for that many, so both must agree.
  const int count = static_cast<int>(request.monsters.size());
  if (count > 0) Common::Net::NetManager::GetInstance().Send(PBProto::ID_SCENE_LOAD_MONSTERS, request);
  return count;
}

void CountMasterHandler::CreateObject(const std::string& path, Loaded callback) {
  Common::AssetManager::GetInstance().LoadAsync(path, [callback](const std::string& name, engine::Object* asset) {
    // Failure is logged and still passed on as null, so that the caller hears of it.
    auto* const object = dynamic_cast<engine::SceneObject*>(asset);
    if (!object) Common::GameDebugLog::LogError("there is nothing for the parade road in " + name);
    callback(object);
  });
}

void CMGameObjectLoader::CreateObject(const std::string& path, CountMasterHandler::Loaded callback) {
  const auto copy = [callback](engine::SceneObject* asset) {
    callback(asset ? &engine::Scene::Clone(*asset) : nullptr);
  };
  // Lower case serves only this check; both branches load by the path as given. In the first one
  // the callback runs before this method returns.
  if (Common::DownUtils::CheckIsInPack(core::LowerCase(path))) {
    copy(Common::AssetManager::GetInstance().Load<engine::SceneObject>(path));
  } else {
    CountMasterHandler::CreateObject(path, copy);
  }
}

std::unique_ptr<Pool::GameObjectPool> CMGameObjectLoader::CreateGameObjectPool() {
  return std::make_unique<Pool::GameObjectPool>(Pool::EPoolType::NONE);
}

}  // namespace Game::Logic::CountMasterNew
