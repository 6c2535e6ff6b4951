/*
 * Gives scripts the texts of the first screens and the keys to them. InnerTextDefine.Info holds
 * the string "Info", which InnerText.GetText then looks up.
 */
#include "script/host/binding.h"
#include "startup/inner_text.h"

namespace script {

void ExposeInnerTexts(lua_State* lua) {
  using Game::Common::InnerText;
  using D = Game::Common::InnerTextDefine;
  // Scripts work on the same table of texts as the C++ screens, so Init or Clear called from a
  // script changes what those screens read afterwards.
  Class<InnerText>(lua, "Game.Logic.InnerText").Methods<&InnerText::Init, &InnerText::GetText, &InnerText::Clear>();
  // The keys are compile-time constants, so they are bound as fixed fields and not as members of
  // an object.
  Class<D>(lua, "Game.Logic.InnerTextDefine")
      .FixedFields<&D::Init, &D::LoadSetting, &D::InitScript, &D::GameLoading, &D::InstallDesc, &D::CopyData0,
                   &D::CopyData1, &D::CopyData2, &D::CheckVersion, &D::UpgradeDownload, &D::UpgradeDownLoadByVer,
                   &D::PackDownload, &D::UpgradeInstall, &D::UpgradeCelluarNet, &D::DownloadPackNet,
                   &D::StorageFreeSizeNotEnough, &D::InstallFailed, &D::UpNoNet, &D::UpgradeNetFailed,
                   &D::InstallNetFailed, &D::UpgradeFailUnknown, &D::UpgradeFailLowVers, &D::UpgradeFailFileError,
                   &D::AcqServerInfo, &D::VersionText, &D::Info, &D::ApprovalText, &D::QuitGame, &D::Exit, &D::Continue,
                   &D::FileMissing, &D::RequestServerList, &D::GetServerListFailed>();
}

}  // namespace script
