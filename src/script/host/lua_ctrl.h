#pragma once

#include <string>

#include "common/singleton.h"

namespace script {

/// Starts, restarts and stops the scripts with all that they stand on. Asked by a script, it happens when that script
/// has returned. Main thread only.
class LuaCtrl {
 public:
  /// Interpreter, libraries, stores, language, and the first script: "StartUpdater" for an update, else "GameStart".
  /// Throws ScriptError when that script fails, unless a script asks.
  static void Init(bool isUpdate);
  static void InitLuaState();
  /// The five libraries of plain functions.
  static void RegisterClass();
  static void InitFileSystem(bool isUpdate);
  static void InitLuaScript(bool isUpdate);
  static void Restart();
  static void Close();

  /// The folder of the player's data, with a slash at the end.
  static const std::string& GetDataRootPath();
  static std::string GetLuaPath() { return GetDataRootPath() + "script/"; }
  static const std::string& GetComatibleLuaPath() { return GetDataRootPath(); }
};

/// Tells the scripts of the language, and that they are to end.
class GameControl : public Game::Common::Singleton<GameControl> {
 public:
  void SetLanguage(const std::string& lang);
  void Dispose();
};

}  // namespace script
