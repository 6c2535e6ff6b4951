/*
 * Answers which servers the player is shown and which one is used, from the list in list_ and the
 * role ids in myRoleServers_. The zones for display are put together anew on each call. The
 * player's own zone, the recommendation and AddRoleServer all look ids up through
 * GetServerInfoById, so without a list no role id is accepted.
 */
#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "engine/files/settings_store.h"
#include "startup/service_manager.h"

/// What the server list says: the servers in their zones, and which one the player goes to.
namespace Game::Common {
namespace {

/// A random one; null when there is none.
ZoneInfo::Server Any(const ZoneInfo::Servers& servers) {
  if (servers.empty()) return nullptr;
  return servers[static_cast<std::size_t>(MathUtils::Random(0, static_cast<int>(servers.size())))];
}

/// A zone that the list itself does not have.
ServerZoneList::Zone MakeZone(EZoneType type) {
  auto zone = std::make_shared<ZoneInfo>();
  zone->zoneType = static_cast<int>(type);
  return zone;
}

// Skips null and an id the zone already has, so a server found in several zones, or a role id
// added twice, shows once.
void AddOnce(ZoneInfo& zone, const ZoneInfo::Server& server) {
  if (server && !zone.GetServerById(server->serverId())) zone.serverList.push_back(server);
}

}  // namespace

// 0 stands for no list or no active server; SetActiveServerID takes the same 0 as a request to
// choose.
int ServiceManager::activeServerID() const {
  return list_ && list_->activeServer() ? list_->activeServer()->serverId() : 0;
}
void ServiceManager::SetActiveServerID(int value) {
  if (!list_) return;
  for (const EZoneType type : {EZoneType::Recommended, EZoneType::Normal}) {
    // Only 0 is replaced, by the first server of the Recommended type or else of Normal. If
    // neither has one, 0 itself is set and saved.
    if (value != 0) break;
    if (const Server first = GetFirstServerByZoneType(static_cast<int>(type))) value = first->serverId();
  }
  list_->SetActiveServer(value);
  engine::SettingsStore::SetInt(kServerIdKey, value);
  engine::SettingsStore::Save();
}

ServiceManager::Zones ServiceManager::GetZoneInfoList() const {
  if (!list_) return {};
  Zones zones = list_->zoneList;
  const Zone recommended = MakeZone(EZoneType::Recommended), own = MakeZone(EZoneType::MyList);
  for (const Zone& zone : list_->zoneList) {
    for (const Server& server : zone->GetServerList(static_cast<int>(EServerState::New))) AddOnce(*recommended, server);
  }
  for (const int id : myRoleServers_) AddOnce(*own, GetServerInfoById(id));
  // Both inserts go to the front, so the later one leads: with listed zones A and B and both
  // extras, the order is MyList, Recommended, A, B, and index 2 is A.
  if (!recommended->serverList.empty()) zones.insert(zones.begin(), recommended);
  if (!myRoleServers_.empty()) zones.insert(zones.begin(), own);
  return zones;
}
ServiceManager::Zone ServiceManager::GetZoneInfoByIndex(int index) const {
  const Zones zones = GetZoneInfoList();
  return index >= 0 && index < std::ssize(zones) ? zones[static_cast<std::size_t>(index)] : nullptr;
}

ServiceManager::Server ServiceManager::GetServerInfoById(int serverId) const {
  Server last;
  for (const Zone& zone : list_ ? list_->zoneList : Zones()) {
    // The search goes on after a hit, so if several zones have this id, the last one's entry wins.
    if (Server found = zone->GetServerById(serverId)) last = std::move(found);
  }
  return last;
}

ServiceManager::Server ServiceManager::GetRecommendServer(int serverId) const {
  if (Server known = GetServerInfoById(serverId)) return known;
  if (!list_) return nullptr;
  // The order of choice is a New server marked prior, another New one, a Normal one from the first
  // zone that has one, then the first server of the first zone that is not empty.
  ZoneInfo::Servers fresh, prior;
  for (const Zone& zone : list_->zoneList) {
    for (const Server& server : zone->GetServerList(static_cast<int>(EServerState::New))) {
      fresh.push_back(server);
      if (server->prior) prior.push_back(server);
    }
  }
  if (!fresh.empty()) return Any(prior.empty() ? fresh : prior);
  for (const Zone& zone : list_->zoneList) {
    if (Server normal = Any(zone->GetServerList(static_cast<int>(EServerState::Normal)))) return normal;
  }
  for (const Zone& zone : list_->zoneList) {
    if (!zone->serverList.empty()) return zone->serverList.front();
  }
  return nullptr;
}

void ServiceManager::AddRoleServer(int serverId) {
  if (GetServerInfoById(serverId)) return myRoleServers_.push_back(serverId);
  GameDebugLog::LogWarning("server " + std::to_string(serverId) + " not exist.");
}

}  // namespace Game::Common
