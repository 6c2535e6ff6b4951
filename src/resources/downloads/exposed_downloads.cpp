/*
 * Registers the download classes with Lua under the names that scripts use. ExposeDownloads starts
 * with the items, goes on with the lists that hold them and ends with the managers and helpers.
 * Members are bound directly, except where a script passes something else than C++ expects, such
 * as a path inside the data folder or an item in place of its name; small adapters convert these.
 */
#include "core/data_folder.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/downloads/bundle_broken_manager.h"
#include "resources/downloads/down_utils.h"
#include "resources/downloads/download_dialogs.h"
#include "script/host/binding.h"

namespace script {
namespace {

using namespace Game::Common;

void ExposeItems(lua_State* lua) {
  Enumeration<LoaderStatus>(lua, "LoaderStatus");
  // The name is const in C++ because a FileList may key its entry on a view of it. A priority
  // written by a script moves an item that is already queued only when DownloadQueue::Merge sorts
  // the next time.
  Class<FileItem>(lua, "Game.Common.Load.FileItem")
      .Fields<&FileItem::name, &FileItem::crc, &FileItem::version, &FileItem::priority, &FileItem::tryCount,
              &FileItem::status, &FileItem::size, &FileItem::fileType, &FileItem::alwaysTryLoad>()
      .Methods<&FileItem::AddCallback, &FileItem::RemoveCallback, &FileItem::IsDone, &FileItem::ToString>();
}

void ExposeLists(lua_State* lua) {
  // Scripts pass a path or the text itself.
  constexpr auto load = [](FileList& list, const std::string& source, EFileListType type, bool checkData) {
    // A leading version mark or a line break means the text of a list; anything else is a path. So
    // "version:1.2.3" is read as text and "filelist.txt" as a file, and a single row with neither
    // mark is taken for a path too.
    if (source.starts_with("version:") || source.find('\n') != source.npos) return list.Load(source, type, checkData);
    list.LoadFile(core::InDataFolder(source), type, checkData);
  };
  // Takes paths only: the text of a list passed here would be looked up as a file name.
  constexpr auto loadVersion = [](FileList& list, const std::string& path, EFileListType type, bool checkData) {
    list.LoadFileListVersion(core::InDataFolder(path), type, checkData);
  };
  // Removal goes by name, so it also takes out a different item object that is stored under the
  // same name.
  constexpr auto removeItem = [](FileList& list, const FileItem& item) { list.RemoveFileItem(item.name); };
  constexpr auto save = [](FileList& list, const std::string& path, bool includePkg) {
    list.Save(core::InDataFolder(path), includePkg);
  };
  constexpr auto saveServerList = [](FileList& list, const std::string& path) {
    list.SaveServerList(core::InDataFolder(path));
  };
  using Item = FileList::Item;
  Enumeration<EFileListType>(lua, "EFileListType");
  // AddFileItem and RemoveFileItem accept two kinds of arguments each. Given an item, AddFileItem
  // returns null when it stored that very item, and the entry already known when the name was
  // there. In the second case the script's own object is not in the list, and changes to it do not
  // reach the list.
  Class<FileList>(lua, "Game.Common.Load.FileList")
      .Constructor<>()
      .Properties<&FileList::count, &FileList::filePath, &FileList::Type>()
      .Property<&FileList::version, &FileList::SetVersion>("version")
      .Method<load>("Load")
      .Method<loadVersion>("LoadFileListVersion")
      .Method<Overload<Item(std::string_view, std::string_view, std::string_view, int, std::uint32_t, EFileSysType)>(
                  &FileList::AddFileItem),
              Overload<Item(const Item&)>(&FileList::AddFileItem)>("AddFileItem")
      .Methods<&FileList::Update, &FileList::Foreach, &FileList::GetFileItem, &FileList::Exist, &FileList::LoadVersion,
               &FileList::SortByAsce, &FileList::Clear>()
      .Method<&FileList::RemoveFileItem, removeItem>("RemoveFileItem")
      .Method<save>("Save")
      .Method<saveServerList>("SaveServerList");
}

}  // namespace

void ExposeDownloads(lua_State* lua) {
  using Loads = AutoLoadManager;
  ExposeItems(lua);
  ExposeLists(lua);
  // The last four names are reached through this manager but run DownloadDialogs:
  // OnLoadFileListSureCallback tries again, the other three quit.
  Class<Loads>(lua, "Game.Common.Load.AutoLoadManager")
      .Singleton()
      .Properties<&Loads::localFileList, &Loads::isLoading, &Loads::progress, &Loads::loadedCount, &Loads::totalCount,
                  &Loads::totalSize, &Loads::loadedSize>()
      .Fields<&Loads::s_IsAgreeLoad>()
      .Methods<&Loads::UpdateFrame, &Loads::GetFileItem, &Loads::GetLocalFileItem, &Loads::GetCompatibleFileItem,
               &Loads::GetCompatibleServerFileItem, &Loads::GetCompatibleScriptFileItem, &Loads::IsPreLoad,
               &Loads::IsFinish, &Loads::GetNeedLoadCount, &Loads::GetNeedLoadSize, &Loads::LoadAsync, &Loads::Load,
               &Loads::RemoveAsync, &Loads::AddPreloadAsset, &Loads::AddPreloadAssets, &Loads::RemovePreloadAsset,
               &Loads::RemovePreloadAssets, &Loads::ClearPreloadAssets, &Loads::StartLoading, &Loads::StopLoading,
               &Loads::RequestFileList, &Loads::RequestCompatibleFileList, &Loads::InitCompatibleScriptFileList,
               &Loads::AddLoadedFileItem, &Loads::OnFileWriteFinish, &Loads::Close>()
      .Method<&DownloadDialogs::TryAgain>("OnLoadFileListSureCallback")
      .Method<&DownloadDialogs::Quit>("OnLoadFileListCancelCallback")
      .Method<&DownloadDialogs::Quit>("OnDownloadErrorSureCallback")
      .Method<&DownloadDialogs::Quit>("OnDownloadErrorCancelCallback");
  // Has a constructor, unlike the singletons before and after it, so scripts can make lists of
  // their own.
  Class<BrokenFileList>(lua, "Game.Common.Load.BrokenFileList")
      .Constructor<>()
      .Methods<&BrokenFileList::Contains, &BrokenFileList::GetMd5, &BrokenFileList::Add>()
      .Properties<&BrokenFileList::Count>();
  Class<BundleBrokenManager>(lua, "Game.Common.Load.BundleBrokenManager")
      .Singleton()
      .Methods<&BundleBrokenManager::GetBrokenFilePath, &BundleBrokenManager::GetLocalFileItem,
               &BundleBrokenManager::LoadBrokenFileList, &BundleBrokenManager::DeleteBrokenFileList>()
      .Methods<&BundleBrokenManager::Start, &BundleBrokenManager::AddBrokenBundle, &BundleBrokenManager::UpdateFrame,
               &BundleBrokenManager::Close>();
  Class<DownUtils>(lua, "DownUtils")
      .Fields<&DownUtils::abfNameFinder>()
      .Methods<&DownUtils::CheckIsAllDownloadComplete, &DownUtils::CheckIsInPack, &DownUtils::IsPreLoaded,
               &DownUtils::CacelNeedLoadSize, &DownUtils::GetAvatarModelPath, &DownUtils::CheckModelIsInPackById,
               &DownUtils::GetVersionAssetPath, &DownUtils::CheckHasABFFileCached>();
}

}  // namespace script
