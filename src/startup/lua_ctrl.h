#pragma once

#include <functional>
#include <optional>
#include <string>

#include "core/bytes.h"
#include "engine/object.h"

namespace assets {
class Archive;
}

namespace script {

/// Starts, restarts and stops the scripts with all that they stand on. Asked by a script, it happens when that script
/// has returned. Main thread only.
class LuaCtrl {
 public:
  /// Starts interpreter, libraries, stores, language, and the first script: "StartUpdater" for an update, else
  /// "GameStart". When the scripts of an update fail there, the package's take their place. Throws ScriptError when
  /// those fail as well, unless a script asks.
  static void Init(bool isUpdate);
  static void InitLuaState();
  /// Adds the five libraries of plain functions.
  static void RegisterClass();
  static void InitFileSystem(bool isUpdate);
  static void InitLuaScript(bool isUpdate);
  static void Restart();
  static void Close();

  // Where the scripts lie in one archive on the web (lua_ctrl_web.cpp).
  static inline engine::Ptr<assets::Archive> scriptLoader;  // once it is there
  /// Fetches the archive first. A call while that goes on does nothing.
  static void InitOnWebGL(std::function<void()> onInitComplete, bool isUpdate);
  static std::optional<core::Bytes> ReadBytesFromScriptAssetBundle(const std::string& assetName);

  /// Returns the folder of the player's data, with a slash at the end.
  static const std::string& GetDataRootPath();
  static std::string GetLuaPath() { return GetDataRootPath() + "script/"; }
  static const std::string& GetComatibleLuaPath() { return GetDataRootPath(); }
};

}  // namespace script
