#pragma once

#include <functional>
#include <map>
#include <string>

#include "common/events/client_event_manager.h"
#include "tests/support/interpreter.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"

namespace support {

/// Writes down what happens to it, such as "bag.show", and may do something about it.
class RecordingPanel : public Game::Common::UIPanelBase {
 public:
  static inline std::string heard;
  static inline std::map<std::string, std::function<void()>> reactions;  // each once, by what is heard

  static void Hear(const std::string& what) {
    heard += (heard.empty() ? "" : " ") + what;
    const auto reaction = reactions.extract(what);
    if (reaction) reaction.mapped()();
  }

 protected:
  void OnShow() override { Hear(panelName + ".show" + (panelParams ? panelParams->Get(0).ToString() : "")); }
  void OnRollBack() override {
    isBackFromStack = false;
    Hear(panelName + ".back");
  }
  void OnClose() override { Hear(panelName + ".close"); }
  void OnRemove() override { Hear(panelName + ".remove"); }
};

/// Panels of a test's own sheets; their templates are there as soon as a frame has passed.
class Panels : public Interpreter {
 protected:
  using GameUIManager = Game::Common::GameUIManager;

  Panels() {
    modules->texts["GameConfig/Data/ConfUpdatePanel"] = "ConfUpdatePanel = {}";
    RecordingPanel::heard.clear();
    RecordingPanel::reactions.clear();
    template_->Add<RecordingPanel>();
    auto& events = Game::Common::ClientEventManager::GetInstance();
    events.RegisterEvent(Game::Common::GEShowPanel, [](const Game::Common::ClientEvent& event) {
      RecordingPanel::Hear("+" + event.GetParameter<std::string>(0));
    });
    events.RegisterEvent(Game::Common::GEHidePanel, [](const Game::Common::ClientEvent& event) {
      RecordingPanel::Hear("-" + event.GetParameter<std::string>(0));
    });
  }

  /// The rows of ConfUIPanel without their ids; the groups are 1, 2 (excludes itself) and 3 (excludes all).
  void Sheet(const std::string& rows) {
    modules->texts["GameConfig/Data/ConfUIPanel"] = "ConfUIPanel = {" + rows + "}";
    modules->texts["GameConfig/Data/ConfUIGroup"] =
        "ConfUIGroup = {{id = 1, groupdepth = 10}, {id = 2, groupdepth = 20, exclusion = {2}},"
        "{id = 3, groupdepth = 30, exclusion = {1, -1}}}";
  }
  static GameUIManager& manager() { return GameUIManager::GetInstance(); }
  void Open(const std::string& name, Game::Common::GameUIManager::Args args = {}) {
    manager().OpenPanel(name, true, "", "", std::move(args));
  }
  static void Close(const std::string& name) { manager().OpenPanel(name, false); }
  /// The templates of these arrive; a frame passes.
  void Load(std::initializer_list<const char*> names) {
    for (const char* name : names) manager().OnPanelLoaded(name, template_.get());
    Frames(1);
  }
  /// What was heard since the last time.
  static std::string Heard() { return std::exchange(RecordingPanel::heard, ""); }

  const std::unique_ptr<engine::SceneObject> template_ = engine::SceneObject::MakeTemplate("panel");
};

}  // namespace support
