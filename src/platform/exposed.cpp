/*
 * Makes the SDK manager, the phone plug-in and the advertisements callable from Lua, under the
 * names that scripts look up. Most members are bound as they are. Where a script passes a folder
 * of its own, a small lambda takes the member's place and resolves the folder with
 * core::InDataFolder before the C++ class sees it. ExposePlatform runs the three groups one after
 * the other.
 */
#include "core/data_folder.h"
#include "platform/ads_manager.h"
#include "platform/deep_link_manager.h"
#include "platform/plugin_tool.h"
#include "platform/sdk_manager.h"
#include "platform/vell_settings.h"
#include "script/host/binding.h"
#include "script/host/own_list.h"

namespace script {
namespace {

using namespace Game::Common;

void ExposeSdk(lua_State* lua) {
  using S = SDKManager;
  Enumeration<ESdkInstallState>(lua, "SDKManager.ESdkInstallState");
  Class<S, engine::Component>(lua, "SDKManager")
      .Fields<&S::Instance>()
      .Properties<&S::EverLoggedIn>()
      .Methods<&S::Initialize, &S::TraceEvent, &S::GetLanguage, &S::GetIDFATrackingAuthorization, &S::EndGameServer,
               &S::LogException, &S::ShowWebView, &S::OnWebViewClose, &S::IsShouldShowUMP, &S::ShowUMP, &S::IsSdkCn,
               &S::GetSdkInstallState, &S::AddMessageHandler, &S::ShowWechatCustomConversation>();
  Class<VellSdkUtil>(lua, "larkspire.VellSdkUtil")
      .Properties<&VellSdkUtil::LkGameId, &VellSdkUtil::Environment, &VellSdkUtil::AndroidGooglePgsSignEnabled>()
      .Methods<&VellSdkUtil::FromString, &VellSdkUtil::ToString>();
  // The string is the name scripts use and need not follow the C++ namespace: this class lives in
  // Game::Common, without a DeepLink level.
  Class<DeepLinkManager>(lua, "Game.Common.DeepLink.DeepLinkManager")
      .Methods<&DeepLinkManager::GetInstance, &DeepLinkManager::GetDeepLinkParams>();
}

/// Files that scripts name lie in the data folder.
void ExposePlugin(lua_State* lua) {
  using P = PluginTool;
  // Only the destination is resolved; `file` stays relative to the package. The lambda returns
  // nothing, so the bool of the copy does not reach scripts.
  constexpr auto copy = [](const P& plugin, const std::string& file, const std::string& folder) {
    plugin.CopyAssetFromPackageToSdcard(file, core::InDataFolder(folder));
  };
  // `object` names the scene object that hears of progress and end, so it passes through
  // untouched.
  constexpr auto copyLater = [](const P& plugin, const std::string& object, const std::string& file,
                                const std::string& folder) {
    plugin.ThreadCopyAssetFromPackageToSdcard(object, file, core::InDataFolder(folder));
  };
  // The packaged folder, the piece list and the name all refer to the package; `folder` alone is a
  // place in the data folder.
  constexpr auto copyPieces = [](const P& plugin, const std::string& object, const std::string& packagedFolder,
                                 const std::string& folder, const std::string& pieceList, const std::string& name) {
    plugin.ThreadCopySpitAssetFromPackageToSdcard(object, packagedFolder, core::InDataFolder(folder), pieceList, name);
  };
  // The lambdas carry no member name, hence the explicit strings. InstallApk is bound directly
  // because it applies core::InDataFolder itself.
  Class<P>(lua, "Game.Common.PluginTool")
      .Properties<&P::PersisitentDataPath>()
      .Methods<&P::SharedInstance, &P::Init, &P::GetMemoryInfo, &P::GC, &P::GetClientFreeStorage, &P::SDCardExists>()
      .Method<copyLater>("ThreadCopyAssetFromPackageToSdcard")
      .Method<copyPieces>("ThreadCopySpitAssetFromPackageToSdcard")
      .Method<copy>("CopyAssetFromPackageToSdcard")
      .Methods<&P::InstallApk, &P::GetMobileCPUInfo, &P::GetScreenSize, &P::GetScreenPPI, &P::GetImei,
               &P::GetBatteryPercent, &P::GetNetworkType>();
}

void ExposeAds(lua_State* lua) {
  using A = AdsManager;
  // getFiles fills a C++ container, which scripts cannot pass; the names are gathered in a local
  // one and then added to the script's own list.
  constexpr auto files = [](const A& ads, const std::string& folder, const std::string& suffix,
                            const OwnList<std::string>& list, bool searchSubfolders) {
    A::Names found;
    ads.getFiles(core::InDataFolder(folder), suffix, found, searchSubfolders);
    for (const std::string& name : found) list.Add(name);
  };
  constexpr auto getFolder = [](const A& ads) { return ads.videopath; };
  // An empty folder stays empty instead of turning into the data folder itself. "ads" is stored as
  // InDataFolder("ads/"), and the getter returns that stored path, not the text that was set.
  constexpr auto setFolder = [](A& ads, const std::string& folder) {
    ads.videopath = folder.empty() ? folder : core::InDataFolder(folder + "/");
  };
  Class<A, engine::Component>(lua, "Game.Logic.Ads.AdsManager")
      .Singleton()
      .Fields<&A::isAdsInited, &A::IsClickPlayAds, &A::AdsloadedList, &A::videoLoadedDic>()
      .Property<getFolder, setFolder>("videopath")
      .Methods<&A::OnAdvertisingCommon, &A::AddAdsID, &A::RemoveAdsFirstID, &A::GetLoadedAdsCount, &A::GetAdsFirstID,
               &A::InitLoadVideo, &A::LoadAdsByVideo, &A::GetVideoCount, &A::GetVideoFirstName, &A::GetVideoFirstUrl,
               &A::RemoveAdByVideo, &A::GetLoadingVideoList, &A::IsLoadingVideo, &A::GetLoadedVideoToLang,
               &A::ClearTimer, &A::DeleteVideo>()
      .Method<files>("getFiles");
}

}  // namespace

void ExposePlatform(lua_State* lua) {
  ExposeSdk(lua);
  ExposePlugin(lua);
  ExposeAds(lua);
}

}  // namespace script
