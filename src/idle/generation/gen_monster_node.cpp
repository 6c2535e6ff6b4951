/*
 * Asks the server to load a group of monsters near the player. GenerateMonsters stores the site,
 * collects the creation points below this object and the site's groups, draws one group, picks the
 * nearest point and sends one message with a place for each usable entry. The component announces
 * itself to the offline battle logic when created and withdraws when destroyed, provided that
 * logic exists. The site number must be stored before any table is read, since the lookups go by
 * it.
 */
#include "idle/generation/gen_monster_node.h"

#include <algorithm>

#include "common/entity_kinds.h"
#include "common/log/game_debug_log.h"
#include "engine/random.h"
#include "engine/scene/scene_object.h"
#include "idle/offline_battle_logic.h"
#include "net/net_manager.h"
#include "net/proto/message_ids.h"
#include "net/proto/scene_messages.h"
#include "script/config/formation_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/monster_sheets.h"
#include "script/config/scene_sheets.h"

namespace Game::Logic::OfflineBattle {

using Common::GameDebugLog;
using engine::Vector3;

void GenMonsterNode::OnCreate() {
  if (auto* const idleBattle = OfflineBattleLogic::Find()) idleBattle->RegisterGenMonsterComponent(*this);
}
void GenMonsterNode::OnDestroy() {
  if (auto* const idleBattle = OfflineBattleLogic::Find()) idleBattle->RemoveGenMonsterComponent(*this);
}

void GenMonsterNode::GenerateMonsters(Vector3 playerpos, int siteID) {
  InitMonster(playerpos, siteID);
  const SiteRow site = GetSiteConf();
  GenMonster(playerpos, site, GetMonsterGroupConf());
}

void GenMonsterNode::InitMonster(Vector3, int siteID) {
  // Cleared first, so that it stays null if this call finds no point, site or group.
  currentCreatePoint = nullptr;
  siteId_ = siteID;
  // Points and groups are looked up until a site has yielded groups, and are kept from then on.
  if (!monsterGroup_.empty()) return;
  InitCreatePoint();
  InitMonsterGroup();
}
void GenMonsterNode::InitCreatePoint() {
  createPoints_.clear();
  for (const char* const name : {"PointCreateMonster", "PointMonsterCreate"}) {
    FindGenPoints(transform(), name, createPoints_);
  }
}
void GenMonsterNode::FindGenPoints(const engine::Transform& obj, std::string_view name,
                                   std::vector<engine::Ptr<engine::SceneObject>>& points) {
  for (std::size_t i = 0; i < obj.childCount(); ++i) {
    // A match is searched further too, so points may lie within points. The object the search
    // starts from is not tested itself.
    if (obj.child(i).object().name == name) points.emplace_back(&obj.child(i).object());
    FindGenPoints(obj.child(i), name, points);
  }
}
void GenMonsterNode::InitMonsterGroup() {
  if (const SiteRow site = GetSiteConf()) monsterGroup_ = site->idle_monster_group();
}

GenMonsterNode::SiteRow GenMonsterNode::GetSiteConf() const {
  return script::FindRow<Config::ConfSite>(siteId_);
}
GenMonsterNode::GroupRow GenMonsterNode::GetMonsterGroupConf() {
  // Reset before the early return, so no count is left over from an earlier draw. It later takes
  // the length of the group's list, including entries that GenMonster skips.
  monsterCount_ = 0;
  if (monsterGroup_.empty()) {
    GameDebugLog::LogError("the idle site " + std::to_string(siteId_) + " has no groups of monsters");
    return nullptr;
  }
  const int index = engine::Random::Range(0, static_cast<int>(monsterGroup_.size()));
  GroupRow group = script::FindRow<Config::ConfMonsterGroup>(monsterGroup_[static_cast<std::size_t>(index)]);
  if (group) monsterCount_ = static_cast<int>(group->monster_list().size());
  return group;
}

void GenMonsterNode::GenMonster(Vector3 playerpos, const SiteRow& siteCfg, const GroupRow& conf) {
  // Points whose objects are gone have to go first, since the search below dereferences each one.
  std::erase_if(createPoints_, [](const auto& point) { return !point; });
  if (createPoints_.empty() || !siteCfg || !conf) return;
  currentCreatePoint = *std::ranges::min_element(createPoints_, {}, [playerpos](const auto& point) {
    // Measured from the point's parent, not the point. There is one, as FindGenPoints collects
    // only children. On a tie the point found first wins.
    return engine::Distance(point->transform().parent()->position(), playerpos);
  });
  const engine::Transform& center = currentCreatePoint->transform();
  PBProto::SceneLoadMonsters_C2S message;
  for (const auto& member : conf->monster_list()) {
    if (!member) {
      GameDebugLog::LogError("a group of monsters has an entry that is none");
      continue;
    }
    const auto place = script::FindRow<Config::ConfHangupMonsterPosition>(member->formation_id());
    if (!place || place->position().size() < 2) {
      GameDebugLog::LogError("a monster has no place in its formation: " + std::to_string(member->formation_id()));
      continue;
    }
    // The two numbers are x and z in the point's own space, so the formation moves and turns with
    // the point; y = 0 keeps it level with the point.
    const Vector3 position = center.ToWorld({place->position()[0], 0, place->position()[1]});
    PBProto::Monster& monster = message.monsters.emplace_back();
    monster.template_id = member->hero_id();
    monster.stage = member->stage();
    monster.level = siteCfg->idle_monster_level();
    monster.enhance_id = member->enhance_id();
    monster.fight_group = static_cast<int>(Common::EFightGroup::DEFENDER);
    monster.pos = PBProto::PBPosition{{}, position.x, position.y, position.z};
    // The point's turn is subtracted and a quarter turn added: rotation 30 at a point turned by 90
    // gives 30 - 90 + 90 = 30. The result is not wrapped, so 0 at a point turned by 200 gives
    // -110.
    monster.angle = static_cast<float>(place->rotation()) - center.eulerAngles().y + 90;
    monster.formation_id = member->formation_id();
  }
  // Sent even if every entry was skipped, and then carries no monsters.
  Common::Net::NetManager::GetInstance().Send(PBProto::ID_SCENE_LOAD_MONSTERS, message);
}

}  // namespace Game::Logic::OfflineBattle
