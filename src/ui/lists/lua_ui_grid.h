#pragma once

#include <string>

#include "engine/ui/grid.h"

/// A grid whose children get a script when one is added.
class LuaUIGrid final : public engine::UI::Grid {
 public:
  std::string childItemScriptName, childItemScriptShortPath;

  void LuaAddChild(engine::Transform& t, bool sort);

  static void Fields(auto& self, auto&& field) {
    Grid::Fields(self, field);
    field("childItemScriptName", self.childItemScriptName);
    field("childItemScriptShortPath", self.childItemScriptShortPath);
  }
};
