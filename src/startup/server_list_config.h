#pragma once

#include <string>

namespace Game::Common {

/// The package's own "Config/ServerListConfig.xml": where the client begins to ask. A downloaded one may replace all
/// but the two addresses that it came from.
struct ServerListConfig {
  std::string ServerListListUrl, ServerListNormalUrl, ServerListIpUrl;  // of the server list, in the order of asking
  std::string ServerListCDNUrl, ServerListCDNUrlBackUp;                 // of a newer configuration
  std::string httpSecret;                                               // signs requests; never sent or logged
  std::string httpHeaderIdentification;

  static void Fields(auto& self, auto&& field) {
    field("ServerListListUrl", self.ServerListListUrl);
    field("ServerListNormalUrl", self.ServerListNormalUrl);
    field("ServerListIpUrl", self.ServerListIpUrl);
    field("ServerListCDNUrl", self.ServerListCDNUrl);
    field("ServerListCDNUrlBackUp", self.ServerListCDNUrlBackUp);
    field("httpSecret", self.httpSecret);
    field("httpHeaderIdentification", self.httpHeaderIdentification);
  }
};

struct ServerInfoConfig {
  std::string httpSecret, ServerListListUrl, ServerListNormalUrl, ServerListIpUrl, httpHeaderIdentification;

  static void Fields(auto& self, auto&& field) {
    field("httpSecret", self.httpSecret);
    field("ServerListListUrl", self.ServerListListUrl);
    field("ServerListNormalUrl", self.ServerListNormalUrl);
    field("ServerListIpUrl", self.ServerListIpUrl);
    field("httpHeaderIdentification", self.httpHeaderIdentification);
  }
};

}  // namespace Game::Common
