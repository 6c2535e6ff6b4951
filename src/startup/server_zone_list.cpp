/*
 * Turns the XML server list into zones of servers and answers lookups on it. Load reads the root's
 * attributes, then one zone for each page of server_set, and gives either a whole list or null, so
 * a caller can keep its old one. Lookups go in document order and the first match wins. Ids and
 * states stay text until they are asked for, and the folder addresses are built on first use and
 * then held by the list.
 */
#include "startup/server_zone_list.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "core/parse.h"
#include "core/xml.h"
#include "platform/vell_settings.h"
#include "startup/update_manager.h"

namespace Game::Common {
namespace {

/// The first that fits, or an empty one.
template <class List, class Fits>
typename List::value_type FindFirst(const List& list, Fits fits) {
  const auto found = std::ranges::find_if(list, fits);
  return found == list.end() ? typename List::value_type() : *found;
}

}  // namespace

int ServerInfo::Number(std::string_view text) {
  // A malformed number is no error, so one bad server does not cost the whole list. It also means
  // that a search for id 0 finds a server whose id is "x".
  return core::TryParseNumber<int>(text).value_or(0);
}

ZoneInfo::Server ZoneInfo::GetServerById(int srvId) const {
  return FindFirst(serverList, [&](const Server& server) { return server->serverId() == srvId; });
}
ZoneInfo::Servers ZoneInfo::GetServerList(int state) const {
  Servers found;
  std::ranges::copy_if(serverList, std::back_inserter(found),
                       [&](const Server& server) { return server->serverState() == state; });
  return found;
}

std::shared_ptr<ServerZoneList> ServerZoneList::Load(const std::string& text) try {
  // Empty text gives null without a line in the log, while a root without server_set gives a list
  // without zones.
  if (text.empty()) return nullptr;
  const core::XmlElement root = core::ParseXml(text);
  if (root.tag != "server_list") throw core::BadXml("this is no server list but a " + root.tag);
  auto list = std::make_shared<ServerZoneList>();
  core::ReadAttributes(root, *list);
  const core::XmlElement* const servers = root.Child("server_set");
  if (!servers) return list;
  // These three stand on server_set, not on the root, so the list's Fields do not cover them. An
  // absent one stays empty.
  for (const auto& [name, member] :
       {std::pair("platform", &ServerZoneList::platform), std::pair("market_channel", &ServerZoneList::market_channel),
        std::pair("client_version", &ServerZoneList::client_version)}) {
    if (const core::Value* const value = servers->Attribute(name)) (*list).*member = value->text();
  }
  for (const core::XmlElement& page : servers->children) {
    if (page.tag == "page") list->zoneList.push_back(ReadZone(page));
  }
  return list;
} catch (const std::exception& failure) {
  GameDebugLog::LogError(std::string("the server list cannot be read: ") + failure.what());
  return nullptr;
}

ServerZoneList::Zone ServerZoneList::ReadZone(const core::XmlElement& page) {
  auto zone = std::make_shared<ZoneInfo>();
  core::ReadAttributes(page, *zone);
  // The type is a child element, not an attribute; without it the zone stays at 1, which is
  // Normal.
  if (const core::XmlElement* const type = page.Child("zoneType")) core::ReadXmlValue(type->text, zone->zoneType);
  for (const core::XmlElement& element : page.children) {
    if (element.tag != "server") continue;
    core::ReadAttributes(element, *zone->serverList.emplace_back(std::make_shared<ServerInfo>()));
  }
  return zone;
}

ServerZoneList::Zone ServerZoneList::GetServerZone(EZoneType listType) const {
  return FindFirst(zoneList, [&](const Zone& each) { return each->zoneType == static_cast<int>(listType); });
}
ServerZoneList::Server ServerZoneList::GetServerInfoById(int serverId) const {
  for (const Zone& each : zoneList) {
    if (Server found = each->GetServerById(serverId)) return found;
  }
  return nullptr;
}
std::optional<ZoneInfo::Servers> ServerZoneList::GetServerInfoListByZoneId(int zoneId) const {
  const Zone found = FindFirst(zoneList, [&](const Zone& each) { return each->zoneId() == zoneId; });
  // Nothing means that no zone has the id; an empty vector means that the zone has no servers.
  return found ? std::optional(found->serverList) : std::nullopt;
}
std::optional<ZoneInfo::Servers> ServerZoneList::GetFirstListByZoneType(int zoneType) const {
  const Zone found = GetServerZone(static_cast<EZoneType>(zoneType));
  return found ? std::optional(found->serverList) : std::nullopt;
}
ServerZoneList::Server ServerZoneList::GetFirstServerByZoneType(int zoneType) const {
  const auto servers = GetFirstListByZoneType(zoneType);
  return !servers || servers->empty() ? nullptr : servers->front();
}

int ServerZoneList::GetLatestClientVersion() {
  latestClientVersion = "1";
  return 1;
}
void ServerZoneList::SetActiveServer(int serverId) {
  if (Server found = GetServerInfoById(serverId)) activeServer_ = std::move(found);
}

std::string ServerZoneList::ResourceUrl(std::string& url, const std::string& base) {
  // The base must come without a final slash here, but with one in CompatibleUrl. For channel
  // "vn", base "B" and version 1.2.3 give "B/Android/vn/1.2.3", while base "C/" and version 1.1.0
  // give "C/compatible/Android/vn/1.1.0".
  if (url.empty()) {
    url = base + "/Android/" + VellSettings::ChannelName() + "/" +
          UpdateManager::GetInstance().GetPackageVersion().ToString();
  }
  return url;
}
std::string ServerZoneList::CompatibleUrl(std::string& url, const std::string& base) const {
  if (url.empty()) url = base + "compatible/Android/" + VellSettings::ChannelName() + "/" + res_compatible_version;
  return url;
}

}  // namespace Game::Common
