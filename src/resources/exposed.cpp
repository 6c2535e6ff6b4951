/*
 * Registers the file stores, versions and web requests with a Lua state, so that scripts can use
 * them. Most members are bound directly by pointer. Lambdas stand in where a script must not get
 * the plain member: folders are led into the data folder, store names are checked, and work that
 * belongs to a request's own thread is refused. ExposeResources is the way in and has to run
 * before any script that uses these classes.
 */
#include "assets/archive.h"
#include "core/data_folder.h"
#include "resources/assets/loader_path_manager.h"
#include "resources/file_system.h"
#include "resources/file_system_path.h"
#include "resources/updates/update_conf_data_manager.h"
#include "resources/updates/version.h"
#include "resources/updates/version_manager.h"
#include "resources/web/http_request_2_string.h"
#include "resources/web/load_image_helper.h"
#include "script/host/binding.h"

namespace script {
namespace {

using namespace Game::Common;

void ExposeRequests(lua_State* lua) {
  // FormatRequestUrl needs no object, but scripts call it as a method of a request; the first
  // parameter takes that request and goes unused.
  constexpr auto format = [](HttpRequest&, const std::string& url, HttpRequest::ParamList list) {
    return HttpRequest::FormatRequestUrl(url, list);
  };
  // Scripts still find the two methods bound to this, but a call throws instead of reading the
  // response outside the request's thread.
  constexpr auto refuse = [](HttpRequest&) { throw std::logic_error("the request's own thread does this"); };
  Class<HttpRequest::HttpRequestParam>(lua, "HttpRequest.HttpRequestParam").Fields();
  // Registered ahead of HttpRequest2String, which names it as its base.
  Class<HttpRequest>(lua, "HttpRequest")
      .Methods<&HttpRequest::Update>()
      .Method<format>("FormatRequestUrl")
      .Methods<&HttpRequest::Download>()
      .Method<refuse>("BeginGetResponseCallback")
      .Method<refuse>("ReadFromStream")
      .Methods<&HttpRequest::Close, &HttpRequest::SetBegianDownload>();
  Class<HttpRequest2String, HttpRequest>(lua, "HttpRequest2String")
      .Constructor<StringDelegate, StringDelegate>()
      .Methods<&HttpRequest2String::SetRequsetCallback>();
  Class<LoadImageHelper, engine::Component>(lua, "LoadImageHelper")
      .Fields<&LoadImageHelper::rawImage>()
      .Methods<&LoadImageHelper::LoadImage>();
}

/// The folder of a store that scripts name: all its files lie in the data folder.
std::string Own(const std::string& rootPath) {
  // InDataFolder is given the path of a file, not of a folder: "res/" goes in as "res/?". Its
  // answer must still end in that "?", since pop_back takes off the last character whatever it is.
  std::string file = core::InDataFolder(rootPath + "?");  // any file in it
  file.pop_back();
  return file;
}

// The parameter is a reference to the variable itself, so each name gets a getter of its own that
// needs no capture and returns a copy of the current value.
template <std::string& name>
constexpr auto kGetName = [] { return name; };
/// The host finds its own stores by these names: they lead to no other folder.
template <std::string& name>
constexpr auto kSetName = [](std::string value) {
  // "data.bin" passes, while "a/data.bin" and an empty text throw. The check comes before the
  // assignment, so a refused value leaves the old name in place.
  if (value.empty() || value.find('/') != value.npos) throw core::BadValue("this is no name of a file: " + value);
  name = std::move(value);
};

void ExposeStores(lua_State* lua) {
  using assets::Archive, assets::Pending;
  constexpr auto load = [](Archive& archive, const std::string& fullName) { return archive.Load(fullName); };
  Class<Archive>(lua, "Engine.Archive")
      .Properties<&Archive::name, &Archive::names>()
      .Method<load>("Load")
      .Methods<&Archive::Unload>();
  // LoadFromFileAsync, bound below, returns one of these; a script looks at isDone before it uses
  // the result.
  Class<Pending>(lua, "Engine.Pending").Fields<&Pending::isDone, &Pending::result>();
  // Both this and deleteFile send the script's folder through Own. Binding the members directly
  // would hand the path over as the script wrote it.
  constexpr auto init = [](const std::string& rootPath, EFileSysType type) {
    return FileSystem::Init(Own(rootPath), type);
  };
  constexpr auto deleteFile = [](const std::string& rootPath, EFileSysType type) {
    FileSystem::DeleteFile(Own(rootPath), type);
  };
  Enumeration<EResourceType>(lua, "EResourceType");
  Enumeration<EFileSysType>(lua, "EFileSysType");
  // IsExists, LoadBundle and LoadFromFileAsync each have a form with a store and one without.
  // Overload picks a form by its signature, since the member's name alone would be ambiguous, and
  // both go under one name for scripts.
  Class<FileSystem>(lua, "FileSystem")
      .Property<kGetName<FileSystem::DATA_NAME>, kSetName<FileSystem::DATA_NAME>>("DATA_NAME")
      .Property<kGetName<FileSystem::INDEX_NAME>, kSetName<FileSystem::INDEX_NAME>>("INDEX_NAME")
      .Property<kGetName<FileSystem::FRAGMENT_NAME>, kSetName<FileSystem::FRAGMENT_NAME>>("FRAGMENT_NAME")
      .Fields<&FileSystem::FileSysType>()
      .Methods<&FileSystem::GetHashCode>()
      .Method<init>("Init")
      .Methods<&FileSystem::Close, &FileSystem::UnInit, &FileSystem::CloseAll, &FileSystem::PutData, &FileSystem::Flush,
               &FileSystem::GetData, &FileSystem::GetDataOffset>()
      .Method<Overload<bool(const std::string&, EFileSysType)>(&FileSystem::IsExists),
              Overload<bool(const std::string&)>(&FileSystem::IsExists)>("IsExists")
      .Methods<&FileSystem::GetFileSysType, &FileSystem::GetFileList>()
      .Method<Overload<Archive*(const std::string&, EFileSysType)>(&FileSystem::LoadBundle),
              Overload<Archive*(const std::string&)>(&FileSystem::LoadBundle)>("LoadBundle")
      .Method<Overload<std::shared_ptr<Pending>(const std::string&, EFileSysType)>(&FileSystem::LoadFromFileAsync),
              Overload<std::shared_ptr<Pending>(const std::string&)>(&FileSystem::LoadFromFileAsync)>(
          "LoadFromFileAsync")
      .Method<deleteFile>("DeleteFile");
}

void ExposeVersions(lua_State* lua) {
  Enumeration<EPkgType>(lua, "EPkgType");
  // Scripts make a version from nothing or from three numbers. ToString is bound a second time as
  // "__tostring", so Lua's own tostring and print give the same text.
  Class<Version>(lua, "Game.Version")
      .Maker<[] { return Version(); }, [](int major, int minor, int build) { return Version(major, minor, build); }>()
      .Fields<&Version::major, &Version::minor, &Version::build>()
      .Methods<&Version::Parse, &Version::Set, &Version::CompareTo, &Version::ToString>()
      .Operator<&Version::ToString>("__tostring");
  Class<VersionManager>(lua, "Game.Logic.VersionManager")
      .Singleton()
      .Fields<&VersionManager::OLDVERSION_RESOURCE_PREFIX, &VersionManager::clientVersion,
              &VersionManager::switchVersion, &VersionManager::loginmsg, &VersionManager::state,
              &VersionManager::switchState>()
      .Methods<&VersionManager::isCompatible, &VersionManager::GetCurrentPackageVersion, &VersionManager::ReLoad,
               &VersionManager::SetSwitchVersion, &VersionManager::GetSwitchVersion, &VersionManager::SetClientVersion,
               &VersionManager::GetClientVersion, &VersionManager::SetSwitchState, &VersionManager::GetSwitchState,
               &VersionManager::SetState, &VersionManager::GetState>();
  Class<UpdateConfDataManager>(lua, "Game.Logic.UpdateConfDataManager")
      .Singleton()
      .Methods<&UpdateConfDataManager::GetVersionByPanelName, &UpdateConfDataManager::GetVersionById>();
}

}  // namespace

void ExposeResources(lua_State* lua) {
  ExposeStores(lua);
  ExposeVersions(lua);
  ExposeRequests(lua);
}

}  // namespace script
