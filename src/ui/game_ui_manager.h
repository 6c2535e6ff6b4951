#pragma once

#include <functional>
#include <list>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "common/log/singleton.h"
#include "engine/delegate.h"
#include "ui/panel_params.h"

namespace Game::Config {
class ConfUIGroup;
class ConfUIMap;
class ConfUIPanel;
}  // namespace Game::Config

namespace Game::Common {

class UIPanelBase;

/// Opens, stacks, layers and closes the screens of the game. A panel's name is that of its template, its scene object
/// and its ConfUIPanel row. It is loaded when it is first shown, and removed when it was hidden long enough.
///
/// A panel counts as visible from the request on, while its object may still load. Panels with a `stack` lie on a
/// stack: only the top one can close, and the one below returns. When a hook asks for something else meanwhile, the
/// later request holds. Main thread only.
class GameUIManager : public Singleton<GameUIManager>, public ITickFrame {
 public:
  using Args = core::List;
  using Names = std::vector<std::string>;
  using Callback = std::function<void()>;
  using LoadComplete = engine::Delegate<const std::string&, engine::Object*>;

  static inline float s_CheckFrequency = 10;  // seconds between two removals

  // --- One panel -------------------------------------------------------------------------------------------------

  /// Shows or hides a panel, as most callers want it: asks the player when it needs a newer package, and downloads it
  /// first when it is missing.
  void ShowPanel(const std::string& panelName, bool active, const std::string& opener = {},
                 const std::string& closer = {}, Args args = {});
  /// Does the same without the download.
  void ShowAutoPanel(const std::string& panelName, bool active, const std::string& opener = {},
                     const std::string& closer = {}, Args args = {});
  /// Shows or hides a panel at once. One that is in that state already only gets the arguments.
  void OpenPanel(const std::string& panelName, bool active, const std::string& opener = {},
                 const std::string& closer = {}, Args args = {});
  /// Leads to the newer package; the player's answers to ShowPanel's question.
  static void OnShowPanelSureCallback();
  static void OnShowPanelCancelCallback();

  /// Returns what was requested last, even while the panel still loads.
  bool IsPanelVisible(const std::string& panelName) const;
  /// Null while there is no object.
  UIPanelBase* GetPanel(const std::string& panelName) const;
  bool IsHavePanel(const std::string& panelName) const { return GetPanel(panelName) != nullptr; }
  bool IsDestroy(const std::string& panelName) const { return !GetPanel(panelName); }
  /// Keeps arguments for the panel's next show, or its return from the stack. None forgets them.
  void SetPanelArgs(const std::string& panelName, Args args);

  int GetPanelLayer(const std::string& panelName) const;  // the drawing depth that the sheets give it
  int GetPanelDepth(const std::string& panelName) const;  // the one it has; 0 without an object
  /// Shows the panel there; one that has to be loaded appears at its usual depth.
  void SetPanelDepth(const std::string& panelName, int depth);

  /// Makes the panel, hidden; then calls back. Nothing happens when it exists.
  void PreLoadPanel(const std::string& panelName, Callback callBack);
  /// Loads only its template.
  void LoadPanelAssets(const std::string& panelName);
  /// Ends a load with the template, or with null.
  void OnPanelLoaded(const std::string& panelName, engine::Object* asset);

  static std::shared_ptr<const Config::ConfUIPanel> GetPanelInfo(const std::string& name);
  static std::shared_ptr<const Config::ConfUIGroup> GetLayerInfo(int groupId);

  // --- The stack -------------------------------------------------------------------------------------------------

  std::optional<std::string> PeekStackPaneName() const;
  bool IsInStack(const std::string& panelName) const { return GetInStackCount(panelName) > 0; }
  int GetInStackCount(const std::string& panelName) const;
  /// Removes the lowest of that name, which is neither shown nor hidden.
  void RemoveFromStack(const std::string& panelName);
  void ClearStack() { stack_.clear(); }
  void PrintStackInfo() const;

  // --- Many panels (panel_clean_up.cpp) ----------------------------------------------------------------------------

  /// From time to time removes the panels that have been hidden long enough.
  void UpdateFrame(float deltaTime) override;
  /// Destroys it at once.
  void DestroyPanel(UIPanelBase* panel);
  void DestroyPanel(const std::string& panelName) { DestroyPanel(GetPanel(panelName)); }
  void DestroyAllPanel();
  /// Destroys the hidden ones; with `force` also those that are otherwise never removed.
  void DestroyAllHidePanel(bool force);
  /// Destroys all panels, and forgets everything but arguments that wait for their panels.
  void Clear();

  /// Hides all but a few that belong to no screen, such as the loading animation.
  void CloseAll();
  bool IsCanDeleteOnLoading(const std::string& panelName) const;  // false for those few
  /// Does the same, then opens what belongs to the present scene.
  void CloseAllUIAndOpenHud();
  void CloseAllPanelCreaterDepth(int depth);
  /// Closes what lies on the stack above "menu_panel" and shows that.
  void ReturnMainUIScene();
  void ClosePanelBehind(const std::string& panelPath);

  /// Null for a scene without panels of its own.
  static std::shared_ptr<const Config::ConfUIMap> GetConfUIMap(int sceneId);
  bool CheckSceneUIIsActive() const;  // the scene's panels are visible
  bool CheckSceneUI() const;          // they exist
  void RefreshUI();
  /// Whether it is the only visible one besides those that do not count.
  bool CheckOnlyPanelOnShow(const std::string& checkPanelName, const Names& ignorePanelNameList) const;
  /// Whether exactly these are visible, "fps_panel" aside.
  bool CheckOnlyThesePanelOnShow(Names args) const;
  /// Ends a download that the player has left: 1 for a panel's, 2 for a figure's, any other for a map's.
  void CancelWaitLoadingPanel(int type, const std::string& path, const LoadComplete& onComplete);

 protected:
  void Init() override;

 private:
  using Context = std::shared_ptr<BaseContext>;

  /// What is known of a panel, and what was last requested of it. Each request replaces the one before, with its
  /// relations; only a closed panel still remembers its opener.
  struct Entry {
    std::string name;
    bool active = false;
    int request = 0;                  // rises with each one
    std::string opener;               // it closes with this one
    std::string closer;               // it makes room for this one, and is hidden when that appears
    Args args;                        // for when its object appears
    engine::Ptr<UIPanelBase> panel;   // its object
    int load = 0;                     // the one under way
    std::vector<Callback> callbacks;  // wait for that
  };

  const Entry* Known(const std::string& panelName) const;
  /// The same; begins an entry when there is none.
  Entry& Of(const std::string& panelName);
  /// Only records a request.
  void Request(Entry& entry, bool active, const std::string& opener = {}, const std::string& closer = {});
  /// Records a request, and brings the screen in line with it.
  void SetPanelActive(Entry& entry, bool active, Args args = {}, const std::string& opener = {},
                      const std::string& closer = {});
  /// Brings a panel's object, which may have to load first, into the state that was requested last, with all that
  /// depends on it.
  void Settle(Entry& entry);

  void Open(Entry& entry, const Config::ConfUIPanel& row, const std::string& opener, const std::string& closer,
            const Args& args);
  /// Closes a panel wherever it lies on the stack, and shows again what it had covered there.
  void Close(Entry& entry);
  /// Shows the top of the stack again.
  void RollBack();
  /// Hides a panel that stays where it is on the stack. `closer` is the one that it made room for.
  void InternalHidePanel(Entry& entry, const std::string& closer = {});

  void HandleExclusion(const Entry& entry, const Config::ConfUIPanel& row);
  void OpenAssociates(const std::string& panelName);
  void DisposeAssociated(const std::string& panelName, bool active);

  /// Loads a panel, or lets `callBack` wait for the load that is under way.
  void LoadPanel(Entry& entry, Callback callBack);
  void FinishLoad(const std::string& panelName, int load, engine::Object* asset);
  static void FillPanelInfo(UIPanelBase& panel);

  void DestroyPanels();
  Names VisiblePanels() const;
  /// Closes the top again and again until it is the one named, or the stack is empty.
  void CloseDownTo(const std::string& panelName);

  std::list<Entry> entries_;    // in the order in which they were first heard of; none ever goes
  std::vector<Context> stack_;  // the last one is the top
  Names opening_;               // those whose associates are being opened
  int lastNumber_ = 0;          // of a request or load
  float nextCheckTime_ = 0;
};

}  // namespace Game::Common
