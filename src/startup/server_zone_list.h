#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object.h"

namespace core {
struct XmlElement;
}

namespace Game::Common {

enum class EZoneType : int { Normal = 1, Recommended = 2, MyList = 3 };  // the last are the player's own servers
enum class EServerState : int { Normal = 1, New = 2, Hot = 3, New_And_Hot = 4, Closed = 5 };
enum class EIpLevel : int { Blocking = 0, Common = 1, White = 2 };

/// A game server, as the list describes it.
class ServerInfo final : public engine::Object {
 public:
  std::string serverName, loginAddress;
  std::string m_ServerId, m_ServerState, m_IpLevel;  // numbers, if the list is in order
  bool prior = false;                                // recommended before other new ones

  int serverId() const { return Number(m_ServerId); }
  int serverState() const { return Number(m_ServerState); }
  int ipLevel() const { return Number(m_IpLevel); }
  bool Is(EServerState state) const { return serverState() == static_cast<int>(state); }

  /// Returns 0 for what is no whole number.
  static int Number(std::string_view text);

  static void Fields(auto& self, auto&& field) {
    field("name", self.serverName);
    field("login", self.loginAddress);
    field("srv_id", self.m_ServerId);
    field("state", self.m_ServerState);
    field("ip_level", self.m_IpLevel);
    field("prior", self.prior);
  }
};

/// Some servers under one name. Zones share their servers.
class ZoneInfo final : public engine::Object {
 public:
  using Server = std::shared_ptr<ServerInfo>;
  using Servers = std::vector<Server>;

  std::string m_ZoneId, zoneName;
  int zoneType = 1;  // an EZoneType
  Servers serverList;

  int zoneId() const { return ServerInfo::Number(m_ZoneId); }
  /// Returns the first server with that id, or null.
  Server GetServerById(int srvId) const;
  const Servers& GetAllServerList() const { return serverList; }
  /// Returns the servers in that state.
  Servers GetServerList(int state) const;

  static void Fields(auto& self, auto&& field) {
    field("id", self.m_ZoneId);
    field("name", self.zoneName);
  }
};

/// The servers of this platform, channel and version, and where everything else is to be had.
class ServerZoneList final : public engine::Object {
 public:
  using Server = ZoneInfo::Server;
  using Zone = std::shared_ptr<ZoneInfo>;

  std::string version;                                 // of the data on the server's side
  std::string updateserver, updateserver_alternative;  // where the resources of older clients are
  std::string resourceurl, resourceurl_alternative;    // where those of this one are
  int server_list_enable = 0;
  std::string announcement;
  int lanchermode = 0, pkgtype = 1;
  std::string launcherversion, launcherUrl;  // the newest application, and where to get it
  std::string acc_del_url, updaterversion;
  bool checkinnerversion = true;
  std::string rolesUrl;
  int serverversion = 0;
  std::string latestClientVersion, forceUpdateMinVersion;
  int res_compatible_on = 0;  // above 0: the resources of older clients are offered
  std::string res_compatible_version;
  int packet_header_ver = 0;  // 1: the game servers speak the new frame header
  std::string force_update_server_ids, zone;
  bool reviewing = false;
  std::string review_version;
  std::string gateway, gatewayWS;
  std::string platform, market_channel, client_version;  // whom the list is for
  std::vector<Zone> zoneList;

  /// Reads the document as a whole: null, and a line in the log, when something in it is malformed.
  static std::shared_ptr<ServerZoneList> Load(const std::string& text);

  // The first that fits, or nothing.
  Zone GetServerZone(EZoneType listType) const;
  Server GetServerInfoById(int serverId) const;
  std::optional<ZoneInfo::Servers> GetServerInfoListByZoneId(int zoneId) const;
  std::optional<ZoneInfo::Servers> GetFirstListByZoneType(int zoneType) const;
  Server GetFirstServerByZoneType(int zoneType) const;

  int GetServerVersion() const { return serverversion; }
  bool IsUseNewFlag() const { return packet_header_ver == 1; }
  const std::string& GetGateWay() const { return gateway; }
  const std::string& GetGateWayWS() const { return gatewayWS; }
  /// Returns 1, whatever the list said.
  int GetLatestClientVersion();
  int GetForceUpdateMinVersion() const { return ServerInfo::Number(forceUpdateMinVersion); }

  const Server& activeServer() const { return activeServer_; }
  /// Changes nothing when no server has that id.
  void SetActiveServer(int serverId);

  // The folders of this client's files. Each stays as it was first asked for.
  std::string GetResourceServerUrl() { return ResourceUrl(resourceUrls_[0], resourceurl); }
  std::string GetResourceServerUrlAlternative() { return ResourceUrl(resourceUrls_[1], resourceurl_alternative); }
  std::string GetCompatibleServerUrl() { return CompatibleUrl(compatibleUrls_[0], updateserver); }
  std::string GetCompatibleServerUrlAlternative() {
    return CompatibleUrl(compatibleUrls_[1], updateserver_alternative);
  }

  /// Lists the attributes of the document's root.
  static void Fields(auto& self, auto&& field) {
    field("version", self.version);
    field("updateserver", self.updateserver);
    field("updateserver_alternative", self.updateserver_alternative);
    field("resourceurl", self.resourceurl);
    field("resourceurl_alternative", self.resourceurl_alternative);
    field("server_list_enable", self.server_list_enable);
    field("announcement", self.announcement);
    field("lanchermode", self.lanchermode);
    field("pkgtype", self.pkgtype);
    field("launcherversion", self.launcherversion);
    field("launcherurl", self.launcherUrl);
    field("acc_del_url", self.acc_del_url);
    field("updaterversion", self.updaterversion);
    field("checkinnerversion", self.checkinnerversion);
    field("roles", self.rolesUrl);
    field("serverversion", self.serverversion);
    field("latest_client_core_version", self.latestClientVersion);
    field("force_update_floor_version", self.forceUpdateMinVersion);
    field("res_compatible_on", self.res_compatible_on);
    field("res_compatible_version", self.res_compatible_version);
    field("packet_header_ver", self.packet_header_ver);
    field("force_update_server_ids", self.force_update_server_ids);
    field("zone", self.zone);
    field("reviewing", self.reviewing);
    field("review_version", self.review_version);
    field("gateway", self.gateway);
    field("gateway_ws", self.gatewayWS);
  }

 private:
  static Zone ReadZone(const core::XmlElement& page);
  static std::string ResourceUrl(std::string& url, const std::string& base);
  std::string CompatibleUrl(std::string& url, const std::string& base) const;

  Server activeServer_;
  std::string resourceUrls_[2], compatibleUrls_[2];  // the second is the alternative
};

}  // namespace Game::Common
