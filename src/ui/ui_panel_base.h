#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "common/events/client_event_manager.h"
#include "engine/scene/scene_object.h"
#include "ui/panel_params.h"

namespace engine::UI {
class Panel;
}

namespace Game::Common {

/// The component at the root of every panel. GameUIManager makes, shows and hides it; panels override the hooks. What a
/// hook throws is logged, and ends only that step.
///
/// The first time: OnAwake, OnPanelStart, OnRegisterEvent, then OnShow. Later each show runs OnShow, with OnRollBack
/// before it when the panel returns from below another one; each hide runs OnClose, the end OnRemove.
class UIPanelBase : public engine::Component {
 public:
  using EventDelegate = ClientEventManager::EventDelegate;
  using Handlers = std::unordered_map<int, EventDelegate>;  // by event
  enum class EUIEventType {
    Event_Always = 1,  // heard as long as the panel exists
    Event_Show = 2,    // heard while it is shown
  };

  std::shared_ptr<PanelParams> panelParams;  // of the present show; null without arguments
  bool isBackFromStack = false;              // the next show is a return from below another panel
  std::string panelName;
  // Copied from the panel's ConfUIPanel row.
  int groupId = 0;
  bool autoRemove = true;
  float deleteTime = 0;          // seconds
  bool lowHardOnEnable = false;  // on weak devices the first OnShow waits a frame
  int layer = 0;                 // drawing depth; counts from the next show on
  float closeTime = 0;           // when the hidden panel may be removed, in game time
  // Set in templates, for scripts.
  int closeType = 0;
  bool isStacked = false;
  bool isAdapt = false;
  std::vector<engine::Ptr<engine::SceneObject>> PreloadObjects;

  /// Appears, and tells everybody by GEShowPanel.
  void Show();
  /// Disappears, and tells everybody by GEHidePanel, also when it was hidden before.
  void Hide();
  /// Moves the panel, and those inside it, to another drawing depth.
  void SetDepth(int depth);
  engine::UI::Panel* uiPanel();
  void SetParameter(core::List parameter);
  void Refresh();
  /// Adds a handler. Only the first for each id and type counts.
  void RegisterEvent(EUIEventType eventType, int eventId, EventDelegate fun);
  /// Returns the handlers of a type; null for a type that there is not.
  Handlers* GetEventList(EUIEventType eventType);
  /// Closes the panel, as its close button does.
  virtual void OnCloseClick();
  /// Returns true from its OnShow to its OnClose.
  bool isShown() const { return isShown_; }

  void OnCreate() final;
  void OnStart() final;
  void OnEnable() final;
  void OnDisable() final;
  /// Overrides must call this.
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("closeType", self.closeType);
    field("isStacked", self.isStacked);
    field("isAdapt", self.isAdapt);
    field("PreloadObjects", self.PreloadObjects);
  }

 protected:
  virtual void OnAwake() {}
  virtual void OnPanelStart() {}
  virtual void OnRemove() {}
  virtual void OnShow() {}
  virtual void OnRollBack() {}
  virtual void OnClose() {}
  virtual void OnRegisterEvent() {}
  virtual void OnRefresh() {}

 private:
  /// Runs a hook; false when it failed.
  template <class Work>
  bool Run(const char* hook, Work&& work);
  void BeShown();
  engine::Routine BeShownNextFrame();
  void Listen(const Handlers& handlers, bool listen) const;

  Handlers always_, whileShown_;
  bool isInited_ = false;  // the start hooks have run; nothing is shown or closed before
  bool isShown_ = false;   // since the last show path, and until the next close
  engine::Ptr<engine::UI::Panel> uiPanel_;
};

}  // namespace Game::Common
