/*
 * Holds panel names in one shared list, which SetAdaptPanel changes and showList hands out by
 * reference, so later changes show through it.
 */
#pragma once

#include <string>
#include <vector>

#include "common/log/singleton.h"

namespace Game::Common {

/// The panels that want their sides filled.
class UIAdaptFillPanelManager : public Singleton<UIAdaptFillPanelManager> {
 public:
  void SetAdaptPanel(const std::string& panelName, bool isShow);
  void Clear() { showList_.clear(); }
  const std::vector<std::string>& showList() const { return showList_; }

 protected:
  void UnInit() override { Clear(); }

 private:
  std::vector<std::string> showList_;
};

}  // namespace Game::Common
