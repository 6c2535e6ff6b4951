/*
 * Gives scripts the update manager: versions, package type, downloads and the unpacking of
 * archives. Most members are bound directly. Where a script names a local file, a lambda stands
 * between and puts the path into the data folder before the manager gets it, so scripts pass
 * relative paths and C++ callers full ones.
 */
#include "common/time/game_coroutine.h"
#include "core/data_folder.h"
#include "script/host/binding.h"
#include "startup/update_manager.h"

namespace script {
namespace {

using namespace Game::Common;

/// Files that scripts name lie in the data folder.
template <auto import>
constexpr auto kImport = [](UpdateManager& updates, const std::string& path, BoolDelegate onFinish,
                            FloatDelegate onProgress, VoidDelegate onError) {
  (updates.*import)(core::InDataFolder(path), std::move(onFinish), std::move(onProgress), std::move(onError));
};

}  // namespace

void ExposeUpdates(lua_State* lua) {
  using U = UpdateManager;
  constexpr auto download = [](U& updates, const std::string& url, const std::string& path,
                               const std::string& writeSizeFilePath, IntIntDelegate onBegin, FloatDelegate onLoading,
                               StringDelegate onEnd, StringDelegate onError) {
    // An empty path means that no record is wanted, and it has to stay empty: joined to the data
    // folder it would no longer be recognizable as none.
    const std::string record = writeSizeFilePath.empty() ? "" : core::InDataFolder(writeSizeFilePath);
    // The url is passed on as it is; only the two local paths are changed.
    updates.HttpDownLoadFile(url, core::InDataFolder(path), record, std::move(onBegin), std::move(onLoading),
                             std::move(onEnd), std::move(onError));
  };
  // StartClient is a routine, so its lambda hands it to GameCoroutine; the script gets no result
  // from it. Unzip and UnzipOldRes share kImport and differ only in the member they call. A new
  // method that takes a file path from scripts needs such a wrapper too.
  Class<U>(lua, "Game.Logic.UpdateManager")
      .Singleton()
      .Fields<&U::version, &U::resversion, &U::updaterVersion, &U::isUpdated, &U::isUpdateSelf, &U::IsFinished,
              &U::logText, &U::currentZipType, &U::cachePackageVersionWebGL>()
      .Properties<&U::CanUpdate, &U::PlatformName>()
      .Methods<&U::GetLocalVersion, &U::GetLocalResVersion, &U::GetPackageVersion, &U::SaveVersionToSD,
               &U::SaveCompatibleResVersionToSD, &U::GetVersionFilePath, &U::GetCompatibleResVersionFilePath,
               &U::GetPkgType, &U::IsFullPkg, &U::IsMinPkg, &U::IsSmallPkg>()
      .Methods<&U::HasFailed, &U::ShowPanel, &U::ClosePanel, &U::ClosePanelWebGL>()
      .Method<[](U& updates) { GameCoroutine::GetInstance().StartRoutine(updates.StartClient()); }>("StartClient")
      .Methods<&U::HttpDownLoadXml>()
      .Method<download>("HttpDownLoadFile")
      .Methods<&U::ConfirmDownload, &U::DisposeHttpRequest>()
      .Method<kImport<&U::Unzip>>("Unzip")
      .Method<kImport<&U::UnzipOldRes>>("UnzipOldRes")
      .Methods<&U::OnUpdate, &U::GetPackageVersionStrAsync>();
}

}  // namespace script
