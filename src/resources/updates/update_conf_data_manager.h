#pragma once

#include <string>
#include <unordered_map>

#include "common/log/singleton.h"

namespace Game::Common {

/// Which panels and buttons need a newer application package.
class UpdateConfDataManager : public Singleton<UpdateConfDataManager> {
 public:
  /// Returns the package number that it needs; 0 when any will do.
  int GetVersionByPanelName(const std::string& name) const;
  int GetVersionById(int id) const;  // of a button

 protected:
  void Init() override { InitConfig(); }

 private:
  void InitConfig();

  std::unordered_map<std::string, int> openPanelDic;
  std::unordered_map<int, int> buttonDic;
};

}  // namespace Game::Common
