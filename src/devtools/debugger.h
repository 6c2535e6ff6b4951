#pragma once

#include <cstdint>
#include <deque>
#include <string>

#include "common/log/mono_singleton.h"
#include "devtools/gm_tool_window.h"
#include "devtools/gui.h"
#include "engine/log.h"

namespace Game::Utility {

/// The window in which testers look into the running game. Closed it shows the frame rate, in yellow once there was a
/// warning and in red once there was an error; a click on that opens it.
class Debugger final : public Common::MonoSingleton<Debugger> {
 public:
  struct LogData {
    std::string time;  // "17:05:59"
    std::string type;  // "Info", "Warning", "Error" or "Fatal"
    std::string message, stackTrace;
  };
  enum class DebugType { Console, Memory, System, Screen, Quality, Environment, Debug, GM, Performance };

  bool AllowDebugging = true;                // otherwise it does nothing
  static inline bool mayRunScripts = false;  // that are typed in
  static inline std::string testAdUnit;      // for the advertisements that it asks for

  /// Returns the newest first.
  const std::deque<LogData>& logs() const { return logInformations_; }
  int CountOf(const std::string& type) const;
  int fps() const { return fps_; }
  engine::Color fpsColor() const;
  bool isExpanded() const { return expansion_; }
  void Expand(bool expand);
  void Select(DebugType type) { debugType_ = type; }

  void OnUpdate() override;
  void OnGui() override;

 protected:
  void Init() override;

 private:
  /// How one kind of line is listed.
  struct Kind {
    const char* type;
    engine::Color color;
    bool isShown;
    int count = 0;  // since the last clearing
  };

  void LogHandler(const std::string& condition, const std::string& stackTrace, engine::LogKind type);
  Kind* Find(const std::string& type);
  void DrawHeader();
  void DrawLogButtons();
  void DrawLogs();
  static void ExecuteLuaScript(const std::string& script);

  // debugger_tabs.cpp
  void DrawTab(engine::Rect at);
  void DrawMemory(Gui::Page& page);
  void DrawSystem(Gui::Page& page);
  void DrawScreen(Gui::Page& page);
  void DrawQuality(Gui::Page& page);
  void DrawEnvironment(Gui::Page& page);
  void DrawDebug(Gui::Page& page);
  void DrawPerformance(Gui::Page& page);
  void DrawGM(engine::Rect at);

  DebugType debugType_ = DebugType::Console;
  std::deque<LogData> logInformations_;
  Kind kinds_[4] = {{"Info", Gui::kWhite, false},
                    {"Warning", Gui::kYellow, false},
                    {"Error", Gui::kRed, true},
                    {"Fatal", Gui::kRed, true}};
  int currentLogIndex_ = -1, logIndexBegin_ = 0;
  bool logAdd_ = true;
  float scrollLogView_ = 0, scrollTab_ = 0;

  bool expansion_ = false;
  bool blocksTouches_ = true;                 // between its controls, too
  bool boxActive_ = false;                    // the same, as the tab for commands has it
  engine::Rect windowRect_{0, 300, 100, 60};  // while it is closed

  int fps_ = 0, frameNumber_ = 0;
  double lastShowFPSTime_ = 0;

  bool showsIdentifier_ = false;
  std::string gmCommand_, runtimeScript_ = "LuaDebug.LogError('Test')";
  GMToolWindow tools_;
};

}  // namespace Game::Utility
