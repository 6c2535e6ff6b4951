#pragma once

#include "script/host/reference.h"
#include "ui/ui_panel_base.h"

namespace script {
class LuaBehaviour;
}

namespace Game::Common {

/// A panel whose hooks are functions of the script beside it: "OnStart", "OnRegisterEvent", "OnShow", "OnClose",
/// "OnRollBack", "OnRefresh" and "OnCloseClick". OnShow gets the arguments one by one, the others as PanelParams.
class LuaUIPanel : public UIPanelBase {
 public:
  void OnCloseClick() override;

 protected:
  void OnPanelStart() override;
  void OnRegisterEvent() override { Call(OnRegisterEventFunc, false); }
  void OnShow() override;
  void OnRollBack() override { Call(OnRollBackFunc, true); }
  void OnClose() override { Call(OnCloseFunc, true); }
  void OnRefresh() override { Call(OnRefreshFunc, true); }
  void OnRemove() override;

 private:
  enum Hook {
    OnStartFunc,
    OnShowFunc,
    OnCloseFunc,
    OnRegisterEventFunc,
    OnCloseClickFunc,
    OnRollBackFunc,
    OnRefreshFunc,
    kHooks
  };
  void Call(Hook hook, bool withParams);

  engine::Ptr<script::LuaBehaviour> behaviour_;
  script::Reference functions_[kHooks];  // empty where the script has none
};

}  // namespace Game::Common
