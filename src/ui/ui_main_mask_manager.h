#pragma once

#include <string>

#include "common/log/singleton.h"

namespace Game::Common {

class CMainMaskPanel;

/// What lies behind a panel; the numbers of ConfUIPanel.mask_type.
enum class UIMainMaskType : int {
  None = 0,
  Screenshot = 1,  // a blurred picture of the scene
  Color = 2,       // what the panel "main_mask" looks like without a picture
};

/// Keeps the one panel "main_mask" just below the panel that wants a backdrop.
class UIMainMaskManager : public Singleton<UIMainMaskManager> {
 public:
  /// Hears that a panel appears or disappears. Nothing happens until "main_mask" has been loaded.
  void SetMaskWindow(const std::string& panelName, bool active);
  CMainMaskPanel* GetMainMaskPanel() const;  // may be null
  bool IsPanelVisible(const std::string& panelName) const;
};

}  // namespace Game::Common
