#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "common/log/singleton.h"
#include "platform/channel.h"
#include "startup/server_list_config.h"
#include "startup/server_zone_list.h"

namespace Game::Common {

/// Knows the game's servers. It starts from what the package says, takes a newer configuration from the network when
/// one can be had, asks for the server list at up to three places, and goes on to the file lists and the update.
/// Whatever fails, the next source follows; the player is asked when all have failed. Main thread only.
class ServiceManager final : public Singleton<ServiceManager> {
 public:
  using Server = ZoneInfo::Server;
  using Zone = ServerZoneList::Zone;
  using Zones = std::vector<Zone>;

  int switchServerId = 0;  // for scripts: the server that the player goes to

  // --- Configuration.
  void InitBuiltInServerConfig();
  /// Calls back at once: it was read with the first use of this class.
  void InitBuiltInServerConfigAsync(const std::function<void()>& callback) { callback(); }
  /// The text of a file of the package; nothing when it cannot be read.
  std::optional<std::string> LoadXml(const std::string& path) const;
  void LoadXmlAsync(const std::string& path, std::function<void(const std::string&)> callback) const;
  const std::string& GetServerListUrl() const { return config_.ServerListListUrl; }
  std::string GetServerListUrl(std::string url) const { return url; }
  const std::string& GetHttpSecret() const { return config_.httpSecret; }
  const std::string& GetHttpHeaderIdentification() const { return config_.httpHeaderIdentification; }
  std::string GetVersionCode() const;

  // --- The way to the server list; each step leads to the next.
  void DownServerList();
  void DownServerListFromBackUrl();
  void RequestServerList();
  void RequestNormalServerList();
  void RequestIPServerList();
  /// Reads a server list. An unreadable one leaves that which is there. Returns whether there is one now.
  bool LoadServerList(const std::string& text);
  /// Asks for a newer application when the list demands it, else fetches the file lists and enters the update.
  void LoadServerListSuc();

  // --- What the list says (service_zones.cpp). Null, empty or -1 without one.
  const std::shared_ptr<ServerZoneList>& serverZoneList() const { return list_; }
  int activeServerID() const;
  /// Chooses a server, which is remembered across runs; 0 stands for the first recommended one, or else the first.
  void SetActiveServerID(int value);
  int GetServerListEnable() const { return list_ ? list_->server_list_enable : 0; }
  std::string GetGateWay() const { return list_ ? list_->gateway : ""; }
  std::string GetGateWayWS() const { return list_ ? list_->gatewayWS : ""; }
  int GetServerVersion() const { return list_ ? list_->serverversion : -1; }
  bool IsUseNewFlag() const { return list_ && list_->IsUseNewFlag(); }
  int GetLatestClientVersion() const { return list_ ? list_->GetLatestClientVersion() : -1; }
  int GetForceUpdateMinVersion() const { return list_ ? list_->GetForceUpdateMinVersion() : -1; }
  std::string GetForceUpdateServerIds() const { return list_ ? list_->force_update_server_ids : ""; }
  std::string GetZone() const { return list_ ? list_->zone : ""; }
  Server GetFirstServerByZoneType(int zoneType) const {
    return list_ ? list_->GetFirstServerByZoneType(zoneType) : nullptr;
  }
  /// Returns the player's own servers, the recommended ones, then the list's zones. The first two only when there are
  /// some.
  Zones GetZoneInfoList() const;
  Zone GetZoneInfoByIndex(int index) const;
  /// Returns the one in the last zone that has it.
  Server GetServerInfoById(int serverId) const;
  /// Returns that server, or else a good one for a new player.
  Server GetRecommendServer(int serverId) const;
  void ClearMyRoleServerList() { myRoleServers_.clear(); }
  void AddRoleServer(int serverId);

  // --- Channel and environment (service_channel.cpp).
  std::string GetChannelName() const { return Channel::Name(); }
  bool IsGlobalChannel() const { return Channel::Is("global"); }
  bool IsHuaWeiChannel() const { return Channel::Is("huawei"); }
  bool IsJPChannel() const { return Channel::Is("jp"); }
  bool IsVnChannel() const { return Channel::Is("vn"); }
  bool IsKRChannel() const { return Channel::Is("kr"); }
  bool IsGameMasterChannel() const { return Channel::Is("gamemaster"); }
  bool IsBDJChannel() const { return Channel::Is("bdj"); }
  bool IsBDJ03Channel() const { return Channel::Is("bdj03"); }
  bool IsBDJ04Channel() const { return Channel::Is("bdj04"); }
  bool IsCnChannel() const { return Channel::IsChina(); }
  bool IsCnGDTChannel() const { return Channel::Is("cn_gdt"); }
  bool IsCnTAPChannel() const { return Channel::Is("cn_tap"); }
  bool IsCnByteDanceChannel() const { return Channel::Is("cn_byte"); }
  bool IsGooglePCEnv() const { return Channel::IsGooglePC(); }
  bool IsAirTestRuntimeEnv() const { return false; }
  bool IsMicroClientEnv() const { return false; }
  bool IsWebGLEnv() const { return false; }
  bool IsWxGameEnv() const { return false; }
  std::string GetWxGamePlatform() const { return ""; }
  int GetOsPlatform() const { return static_cast<int>(OSPlatform::ANDROID); }
  int GetMarketChannelIDByChannelName();

  /// Whether nobody can change on its way what comes from there: configurations and updates bring addresses, secrets
  /// and code. This machine itself needs no encrypted line.
  static bool IsSafeWay(std::string_view url);
  /// Whether code that lies there may run here: the server list that named the place must have come safely as well.
  bool MayInstallFrom(std::string_view url) const { return isListSafe_ && IsSafeWay(url); }

 protected:
  void Init() override;

 private:
  std::string CachePath() const;
  std::string RequestUrl(const std::string& endpoint);
  void DownLoadSuccess(const std::string& url, const std::string& content);
  bool LoadCachedConfig();
  void ResetServereListConfig(const ServerInfoConfig& newer);
  void IdentifyRequests() const;
  struct Search;
  /// Whether the answer is what was sought. A late one comes after the search.
  using Use = std::function<bool(const std::string& content, bool isSuccess, bool isLate)>;
  /// Begins a search in place of the one before.
  void BeginSearch();
  /// Asks one place, and goes on to the next when that has failed or stays silent for a while: it may still answer.
  void Ask(const std::string& url, int attempts, Use use, std::function<void()> next);
  /// How the fetch of a configuration shows in the log.
  struct ConfigLog {
    const char* name;
    const char* success;
    std::string error;
  };
  void AskForConfig(const std::string& url, ConfigLog log, std::function<void()> next);
  void UseKeptConfig();
  /// Asks one place for the list. `log` is how its answer shows in the log; nothing for none.
  void Request(const char* name, const std::string& endpoint, const char* log, std::function<void()> next);
  void OnNoServerList(const std::string& body);
  bool AsksForNewerClient();
  void RequestFileLists();

  static constexpr const char* kServerIdKey = "Game.SERVERID";  // in the settings

  ServerListConfig config_;
  std::shared_ptr<Search> search_;
  std::vector<int> myRoleServers_;  // ids of the servers on which the player has roles
  std::shared_ptr<ServerZoneList> list_;
  bool isListSafe_ = true;  // nobody could change it on its way
};

}  // namespace Game::Common
