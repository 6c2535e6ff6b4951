#pragma once

#include <functional>
#include <string>

#include "common/log/singleton.h"

namespace Game::Common {

/// Makes the panel whose bars cover what lies beyond the interface. It stays as long as the program runs.
class AdaptUIManager : public Singleton<AdaptUIManager> {
 public:
  static constexpr int kDepth = 9999;  // above all panels

  /// Loads and shows the panel. Later calls do nothing.
  void Show(int depth);
  /// Calls back with the panel's template, or null, before it returns.
  void LoadPanel(const std::string& panelName,
                 const std::function<void(const std::string&, engine::Object*)>& callBack);
  void OnPanelLoaded(const std::string& panelName, engine::Object* asset);

 private:
  bool isInit_ = false;
  int depth_ = 0;
};

}  // namespace Game::Common
