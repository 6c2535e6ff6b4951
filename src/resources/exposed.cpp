#include <filesystem>

#include "core/data_folder.h"
#include "resources/file_system_path.h"
#include "resources/http_request_2_string.h"
#include "resources/update_conf_data_manager.h"
#include "resources/update_manager.h"
#include "resources/version_manager.h"
#include "script/host/binding.h"
#include "script/host/exposures.h"

namespace script {
namespace {

using namespace Game::Common;

void ExposeRequests(lua_State* lua) {
  using Param = HttpRequest::HttpRequestParam;
  constexpr auto format = [](HttpRequest&, const std::string& url, HttpRequest::ParamList list) {
    return HttpRequest::FormatRequestUrl(url, list);
  };
  constexpr auto refuse = [](HttpRequest&) { throw std::logic_error("the request's own thread does this"); };
  Class<Param>(lua, "HttpRequest.HttpRequestParam")
      .Maker<[] { return Param(); },
             [](std::string name, std::string value) {
               return Param{name, value};
             }>()
      .Field<&Param::name>("name")
      .Field<&Param::value>("value");
  Class<HttpRequest>(lua, "HttpRequest")
      .Method<&HttpRequest::Update>("Update")
      .Method<format>("FormatRequestUrl")
      .Method<&HttpRequest::Download>("Download")
      .Method<refuse>("BeginGetResponseCallback")
      .Method<refuse>("ReadFromStream")
      .Method<&HttpRequest::Close>("Close")
      .Method<&HttpRequest::SetBegianDownload>("SetBegianDownload");
  Class<HttpRequest2String, HttpRequest>(lua, "HttpRequest2String")
      .Constructor<>()
      .Method<&HttpRequest2String::SetRequsetCallback>("SetRequsetCallback");
}

/// The folder of a store that scripts name: all its files lie in the data folder.
const std::string& Own(const std::string& rootPath) {
  for (const std::string& name : {FileSystem::DATA_NAME, FileSystem::INDEX_NAME, FileSystem::FRAGMENT_NAME}) {
    core::InDataFolder(std::filesystem::absolute(FileSystemPath::GetFilePath(rootPath, name)).string());
  }
  return rootPath;
}

void ExposeStores(lua_State* lua) {
  constexpr auto init = [](const std::string& rootPath, EFileSysType type) {
    return FileSystem::Init(Own(rootPath), type);
  };
  constexpr auto deleteFile = [](const std::string& rootPath, EFileSysType type) {
    FileSystem::DeleteFile(Own(rootPath), type);
  };
  Enumeration<EFileSysType>(lua, "EFileSysType",
                            {{"INVALID", EFileSysType::INVALID},
                             {"ASSETBUNDLE", EFileSysType::ASSETBUNDLE},
                             {"SCRIPT", EFileSysType::SCRIPT},
                             {"UPDATE", EFileSysType::UPDATE},
                             {"DOWNLOAD", EFileSysType::DOWNLOAD},
                             {"OLDRES", EFileSysType::OLDRES}});
  Class<FileSystem>(lua, "FileSystem")
      .Field<&FileSystem::DATA_NAME>("DATA_NAME")
      .Field<&FileSystem::INDEX_NAME>("INDEX_NAME")
      .Field<&FileSystem::FRAGMENT_NAME>("FRAGMENT_NAME")
      .Field<&FileSystem::FileSysType>("FileSysType")
      .Method<&FileSystem::GetHashCode>("GetHashCode")
      .Method<init>("Init")
      .Method<&FileSystem::Close>("Close")
      .Method<&FileSystem::UnInit>("UnInit")
      .Method<&FileSystem::CloseAll>("CloseAll")
      .Method<&FileSystem::PutData>("PutData")
      .Method<&FileSystem::Flush>("Flush")
      .Method<&FileSystem::GetData>("GetData")
      .Method<&FileSystem::GetDataOffset>("GetDataOffset")
      .Method<Overload<bool(const std::string&, EFileSysType)>(&FileSystem::IsExists),
              Overload<bool(const std::string&)>(&FileSystem::IsExists)>("IsExists")
      .Method<&FileSystem::GetFileSysType>("GetFileSysType")
      .Method<&FileSystem::GetFileList>("GetFileList")
      .Method<deleteFile>("DeleteFile");
}

void ExposeVersions(lua_State* lua) {
  Class<Version>(lua, "Game.Version")
      .Maker<[] { return Version(); }, [](int major, int minor, int build) { return Version(major, minor, build); }>()
      .Field<&Version::major>("major")
      .Field<&Version::minor>("minor")
      .Field<&Version::build>("build")
      .Method<&Version::Parse>("Parse")
      .Method<&Version::Set>("Set")
      .Method<&Version::CompareTo>("CompareTo")
      .Method<&Version::ToString>("ToString");
  Class<UpdateManager>(lua, "Game.Logic.UpdateManager")
      .Singleton()
      .Method<&UpdateManager::GetLocalVersion>("GetLocalVersion")
      .Method<&UpdateManager::GetLocalResVersion>("GetLocalResVersion")
      .Method<&UpdateManager::GetPackageVersion>("GetPackageVersion")
      .Method<&UpdateManager::SaveVersionToSD>("SaveVersionToSD")
      .Method<&UpdateManager::SaveCompatibleResVersionToSD>("SaveCompatibleResVersionToSD")
      .Method<&UpdateManager::GetVersionFilePath>("GetVersionFilePath")
      .Method<&UpdateManager::GetCompatibleResVersionFilePath>("GetCompatibleResVersionFilePath")
      .Method<&UpdateManager::GetPkgType>("GetPkgType")
      .Method<&UpdateManager::IsFullPkg>("IsFullPkg")
      .Method<&UpdateManager::IsMinPkg>("IsMinPkg")
      .Method<&UpdateManager::IsSmallPkg>("IsSmallPkg");
  Class<VersionManager>(lua, "Game.Logic.VersionManager")
      .Singleton()
      .Field<&VersionManager::OLDVERSION_RESOURCE_PREFIX>("OLDVERSION_RESOURCE_PREFIX")
      .Field<&VersionManager::clientVersion>("clientVersion")
      .Field<&VersionManager::switchVersion>("switchVersion")
      .Field<&VersionManager::loginmsg>("loginmsg")
      .Field<&VersionManager::state>("state")
      .Field<&VersionManager::switchState>("switchState")
      .Method<&VersionManager::isCompatible>("isCompatible")
      .Method<&VersionManager::GetCurrentPackageVersion>("GetCurrentPackageVersion")
      .Method<&VersionManager::ReLoad>("ReLoad")
      .Method<&VersionManager::SetSwitchVersion>("SetSwitchVersion")
      .Method<&VersionManager::GetSwitchVersion>("GetSwitchVersion")
      .Method<&VersionManager::SetClientVersion>("SetClientVersion")
      .Method<&VersionManager::GetClientVersion>("GetClientVersion")
      .Method<&VersionManager::SetSwitchState>("SetSwitchState")
      .Method<&VersionManager::GetSwitchState>("GetSwitchState")
      .Method<&VersionManager::SetState>("SetState")
      .Method<&VersionManager::GetState>("GetState");
  Class<UpdateConfDataManager>(lua, "Game.Logic.UpdateConfDataManager")
      .Singleton()
      .Method<&UpdateConfDataManager::GetVersionByPanelName>("GetVersionByPanelName")
      .Method<&UpdateConfDataManager::GetVersionById>("GetVersionById");
}

}  // namespace

void ExposeResources(lua_State* lua) {
  ExposeStores(lua);
  ExposeVersions(lua);
  ExposeRequests(lua);
}

}  // namespace script
