/*
 * Forwards each request by name to the plug-in object that Init finds; until then Ask returns the
 * fallback given with the call. Positions in the argument lists are the contract with the plug-in.
 */
#include "platform/plugin_tool.h"

#include "core/data_folder.h"
#include "startup/lua_ctrl.h"

namespace Game::Common {

PluginTool& PluginTool::SharedInstance() {
  static PluginTool instance;
  return instance;
}

bool PluginTool::Init() {
  // A plug-in once found is kept, while a failed search is repeated by the next call.
  if (!plugin_) {
    plugin_ = engine::JavaObject::Class("com.zq.plugin.PluginTool").Call("SharedInstance").object<engine::JavaObject>();
  }
  return static_cast<bool>(plugin_);
}

std::string PluginTool::PersisitentDataPath() const {
  return plugin_ ? script::LuaCtrl::GetDataRootPath() : "update/";
}

void PluginTool::ThreadCopyAssetFromPackageToSdcard(const std::string& objectName, const std::string& file,
                                                    const std::string& folder) const {
  // The 0 merely gives Ask its type; the answer is ignored, as the outcome comes through the scene
  // object.
  Ask("ThreadCopyAssetFromPackageToSdcard", 0, {objectName, file, folder});
}
void PluginTool::ThreadCopySpitAssetFromPackageToSdcard(const std::string& objectName,
                                                        const std::string& packagedFolder, const std::string& folder,
                                                        const std::string& pieceList,
                                                        const std::string& fileName) const {
  Ask("ThreadCopySpitAssetFromPackageToSdcard", 0, {objectName, packagedFolder, folder, pieceList, fileName});
}
bool PluginTool::CopyAssetFromPackageToSdcard(const std::string& file, const std::string& folder) const {
  return Ask("CopyAssetFromPackageToSdcard", false, {file, folder});
}

void PluginTool::InstallApk(const std::string& path) const {
  Ask("InstallApk", 0, {core::InDataFolder(path)});
}

const std::string& PluginTool::GetMobileCPUInfo() {
  // An empty answer is not kept, so a call made before Init does not spoil later ones.
  if (!cpuInfo_.empty()) return cpuInfo_;
  cpuInfo_ = Ask<std::string>("GetCpuInfo", "");
  // Takes off a single leading space: " ARM" becomes "ARM".
  if (cpuInfo_.starts_with(' ')) cpuInfo_.erase(0, 1);
  return cpuInfo_;
}

}  // namespace Game::Common
