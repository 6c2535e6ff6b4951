#pragma once

#include <string>

#include "platform/sdk.h"

namespace Game::Common {

/// The application's build settings: the package's "Config/VellSettings.json". Read once a run; changes stay in memory.
struct VellSettings {
  static constexpr const char* ASSET_NAME = "VellSettings";

  std::string applicationIdentifier;
  bool showSplashScreen = true;
  std::string productName;
  std::string channelName;  // the distribution channel, such as "huawei"; empty when the package does not say
  std::string localizations, associatedDomains, deeplinkURLSchema;
  bool googlePgsSignEnabled = false;
  std::string androidIntentFilterData;

  static VellSettings& Instance();
  // The instance's, to be read and changed.
  static std::string& ApplicationIdentifier() { return Instance().applicationIdentifier; }
  static bool& ShowSplashScreen() { return Instance().showSplashScreen; }
  static std::string& ProductName() { return Instance().productName; }
  static std::string& ChannelName() { return Instance().channelName; }
  static std::string& Localizations() { return Instance().localizations; }
  static std::string& AssociatedDomains() { return Instance().associatedDomains; }
  static std::string& DeeplinkURLSchema() { return Instance().deeplinkURLSchema; }
  static bool& GooglePgsSignEnabled() { return Instance().googlePgsSignEnabled; }
  static std::string& AndroidIntentFilterData() { return Instance().androidIntentFilterData; }

  static void Fields(auto& self, auto&& field) {
    field("applicationIdentifier", self.applicationIdentifier);
    field("showSplashScreen", self.showSplashScreen);
    field("productName", self.productName);
    field("channelName", self.channelName);
    field("localizations", self.localizations);
    field("associatedDomains", self.associatedDomains);
    field("deeplinkURLSchema", self.deeplinkURLSchema);
    field("googlePgsSignEnabled", self.googlePgsSignEnabled);
    field("androidIntentFilterData", self.androidIntentFilterData);
  }
};

/// The publisher's settings of this application, and the names of account types.
struct VellSdkUtil {
  static constexpr const char* kGameId = "1001";  // where the publisher's own settings have none

  static std::string LkGameId();
  static bool Environment() { return larkspire::LkSettings::Environment; }
  static bool AndroidGooglePgsSignEnabled() { return VellSettings::GooglePgsSignEnabled(); }
  static larkspire::LkAccountType FromString(const std::string& text) {
    return larkspire::LkAccountTypeUtils::FromString(text);
  }
  static std::string ToString(larkspire::LkAccountType type) { return larkspire::LkAccountTypeUtils::ToString(type); }
};

}  // namespace Game::Common
