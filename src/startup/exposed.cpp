/*
 * Gives scripts the startup classes: the server and zone lists, the service manager, the XML
 * helpers, LuaCtrl, and the startup panel with its manager. ExposeStartup is the entry and calls
 * ExposeServers for the data types and ExposeServices for the manager that works with them.
 * Members listed by pointer alone come without a name string, so their script name follows the C++
 * member, and renaming one also renames it for scripts. Lambdas, overloads and free functions have
 * no such name of their own and are given one as a string.
 */
#include "assets/archive.h"
#include "core/xml.h"
#include "script/host/binding.h"
#include "startup/lua_ctrl.h"
#include "startup/service_manager.h"
#include "startup/start_up_manager.h"
#include "startup/start_up_panel.h"
#include "startup/xml_interface.h"

namespace script {
namespace {

using namespace Game::Common;

/// What only a server list can say; nil without one.
template <auto read>
constexpr auto kFromList = [](const ServiceManager& services) {
  // read must be a const member without arguments, and it is called only once the list is there.
  // Wrapping its result in an optional gives both branches one type and makes the script's value a
  // copy of what read returns.
  return services.serverZoneList() ? std::optional((services.*read)()) : std::nullopt;
};

// Binds the enumerations first and then the types from the inside out: a server, a zone with its
// servers, and the list that holds the zones.
void ExposeServers(lua_State* lua) {
  using L = ServerZoneList;
  Enumeration<EZoneType>(lua, "Game.Logic.Service.EZoneType");
  Enumeration<EServerState>(lua, "Game.Logic.Service.EServerState");
  Enumeration<EIpLevel>(lua, "Game.Logic.Service.EIpLevel");
  // Scripts see a value such as the id in two ways: m_ServerId is the stored member itself, while
  // serverId goes through its accessor. Both names have to stay as long as scripts use them. The
  // constructor lets scripts make entries of their own.
  Class<ServerInfo>(lua, "Game.Logic.Service.ServerInfo")
      .Constructor<>()
      .Fields<&ServerInfo::serverName, &ServerInfo::loginAddress, &ServerInfo::m_ServerId, &ServerInfo::m_ServerState,
              &ServerInfo::m_IpLevel, &ServerInfo::prior>()
      .Properties<&ServerInfo::serverId, &ServerInfo::serverState, &ServerInfo::ipLevel>();
  // GetServerList goes through a lambda, because its result has to pass OrNil before a script gets
  // it; the state arrives as a plain int. The other two methods are bound directly.
  Class<ZoneInfo>(lua, "Game.Logic.Service.ZoneInfo")
      .Constructor<>()
      .Fields<&ZoneInfo::m_ZoneId, &ZoneInfo::zoneName, &ZoneInfo::zoneType, &ZoneInfo::serverList>()
      .Properties<&ZoneInfo::zoneId>()
      .Methods<&ZoneInfo::GetServerById, &ZoneInfo::GetAllServerList>()
      .Method<[](const ZoneInfo& zone, int state) { return OrNil(zone.GetServerList(state)); }>("GetServerList");
  // No constructor is given, so scripts work with lists that the C++ side made. serverSetList
  // returns the list's own address, so list.serverSetList.platform and list.platform are the same
  // field, and a write through one is seen through the other.
  Class<L>(lua, "Game.Logic.Service.ServerZoneList")
      .Fields<&L::version, &L::updateserver, &L::updateserver_alternative, &L::resourceurl, &L::resourceurl_alternative,
              &L::server_list_enable, &L::announcement, &L::lanchermode, &L::pkgtype, &L::launcherversion,
              &L::launcherUrl, &L::acc_del_url, &L::updaterversion, &L::checkinnerversion, &L::rolesUrl,
              &L::serverversion, &L::latestClientVersion, &L::forceUpdateMinVersion, &L::res_compatible_on,
              &L::res_compatible_version, &L::packet_header_ver, &L::force_update_server_ids, &L::zone, &L::reviewing,
              &L::review_version, &L::gateway, &L::gatewayWS, &L::zoneList>()
      // What that element of the document says is read into the list itself.
      .Property<[](L& list) { return &list; }>("serverSetList")
      .Fields<&L::platform, &L::market_channel, &L::client_version>()
      .Properties<&L::activeServer>()
      .Methods<&L::Load, &L::GetServerZone, &L::GetServerVersion, &L::IsUseNewFlag, &L::GetGateWay, &L::GetGateWayWS,
               &L::GetLatestClientVersion, &L::GetForceUpdateMinVersion, &L::SetActiveServer, &L::GetServerInfoById,
               &L::GetServerInfoListByZoneId, &L::GetFirstListByZoneType, &L::GetFirstServerByZoneType>()
      .Methods<&L::GetResourceServerUrl, &L::GetResourceServerUrlAlternative, &L::GetCompatibleServerUrl,
               &L::GetCompatibleServerUrlAlternative>();
}

// Binds the two enumerations and the one ServiceManager, whose methods load the server list,
// answer questions about it and tell the channels and platforms apart.
void ExposeServices(lua_State* lua) {
  using S = ServiceManager;
  Enumeration<MarketChannel, 1, 1101>(lua, "Game.Logic.Service.MarketChannel");
  Enumeration<OSPlatform>(lua, "Game.Logic.Service.OSPlatform");
  // activeServerID has a getter and a setter, so an assignment in a script runs SetActiveServerID,
  // while serverZoneList has only a reader. GetServerListUrl exists twice in C++; Overload picks
  // each by its signature, and both share one script name, with or without a string argument. The
  // five getters bound through kFromList give nil while no list is loaded; the others are bound as
  // they are. A new getter that reads straight from the list belongs with those five.
  Class<S>(lua, "Game.Logic.Service.ServiceManager")
      .Singleton()
      .Fields<&S::switchServerId>()
      .Properties<&S::serverZoneList>()
      .Property<&S::activeServerID, &S::SetActiveServerID>("activeServerID")
      .Methods<&S::InitBuiltInServerConfigAsync, &S::LoadXml, &S::LoadXmlAsync, &S::GetHttpSecret>()
      .Method<Overload<const std::string&() const>(&S::GetServerListUrl),
              Overload<std::string(std::string) const>(&S::GetServerListUrl)>("GetServerListUrl")
      .Methods<&S::InitBuiltInServerConfig, &S::GetHttpHeaderIdentification, &S::GetVersionCode, &S::DownServerList,
               &S::DownServerListFromBackUrl, &S::RequestServerList, &S::RequestNormalServerList,
               &S::RequestIPServerList, &S::LoadServerList, &S::LoadServerListSuc>()
      .Methods<&S::GetServerListEnable, &S::GetServerVersion, &S::IsUseNewFlag, &S::GetLatestClientVersion,
               &S::GetForceUpdateMinVersion, &S::GetFirstServerByZoneType, &S::GetZoneInfoByIndex,
               &S::GetServerInfoById, &S::GetRecommendServer, &S::ClearMyRoleServerList, &S::AddRoleServer>()
      .Method<kFromList<&S::GetGateWay>>("GetGateWay")
      .Method<kFromList<&S::GetGateWayWS>>("GetGateWayWS")
      .Method<kFromList<&S::GetForceUpdateServerIds>>("GetForceUpdateServerIds")
      .Method<kFromList<&S::GetZone>>("GetZone")
      .Method<kFromList<&S::GetZoneInfoList>>("GetZoneInfoList")
      .Methods<&S::GetChannelName, &S::IsGlobalChannel, &S::IsHuaWeiChannel, &S::IsJPChannel, &S::IsVnChannel,
               &S::IsKRChannel, &S::IsGameMasterChannel, &S::IsBDJChannel, &S::IsBDJ03Channel, &S::IsBDJ04Channel,
               &S::IsCnChannel, &S::IsCnGDTChannel, &S::IsCnTAPChannel, &S::IsCnByteDanceChannel, &S::IsGooglePCEnv,
               &S::IsAirTestRuntimeEnv, &S::IsMicroClientEnv, &S::IsWebGLEnv, &S::IsWxGameEnv, &S::GetWxGamePlatform,
               &S::GetOsPlatform, &S::GetMarketChannelIDByChannelName>();
}

}  // namespace

void ExposeStartup(lua_State* lua) {
  // No members are listed, so a script can receive an element and pass it on, but this binding
  // gives it nothing to read from it.
  Class<core::XmlElement>(lua, "XmlElement").Fields();
  // Escape is the free function core::EscapeXml, put among the methods of XmlInterface under a
  // shorter name.
  Class<XmlInterface>(lua, "XmlInterface")
      .Fields<&XmlInterface::INTERVAL_IN_SECOND, &XmlInterface::TOTAL_IN_SECOND>()
      .Methods<&XmlInterface::DownloadAnnouncement, &XmlInterface::DownloadXml, &XmlInterface::FormatXml,
               &XmlInterface::LoadXml, &XmlInterface::SubstringCount>()
      .Method<&core::EscapeXml>("Escape");
  // The spelling of GetComatibleLuaPath is part of what scripts call, so correcting it in C++
  // alone would break them.
  Class<LuaCtrl>(lua, "LuaCtrl")
      .Fields<&LuaCtrl::scriptLoader>()
      .Methods<&LuaCtrl::InitOnWebGL, &LuaCtrl::InitFileSystem, &LuaCtrl::ReadBytesFromScriptAssetBundle>()
      .Methods<&LuaCtrl::Init, &LuaCtrl::Restart, &LuaCtrl::Close, &LuaCtrl::GetDataRootPath, &LuaCtrl::GetLuaPath,
               &LuaCtrl::GetComatibleLuaPath>();
  ExposeServers(lua);
  ExposeServices(lua);
  using S = StartUpManager;
  // The second template argument names the C++ base, here UIPanelBase and for the manager below
  // engine::Component. Only the manager is a singleton; a panel has to be handed to the script.
  Class<CStartUpPanel, UIPanelBase>(lua, "Game.Logic.CStartUpPanel")
      .Methods<&CStartUpPanel::OpenPanel, &CStartUpPanel::UpdateProgress, &CStartUpPanel::UpdateTips>();
  Class<S, engine::Component>(lua, "Game.Logic.StartUpManager")
      .Singleton()
      .Methods<&S::GetPanel, &S::StartUp, &S::RestartUp, &S::SwitchServer, &S::ClosePanel, &S::SetActive,
               &S::ShowLoginBgPanel, &S::CloseLoginBgPanel, &S::IsPanelVisiable, &S::OnCopyDataFinish,
               &S::OnReadFileProgress>();
}

}  // namespace script
