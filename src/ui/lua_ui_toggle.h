#pragma once

#include "engine/ui/toggle.h"
#include "script/behaviour/lua_behaviour.h"

namespace Game::Common {

/// A toggle whose changes its script hears: a text writes `LuaUIToggle { onChange = "luaOnChange" }`.
class LuaUIToggle final : public engine::UI::Toggle {
 public:
  void luaOnChange() {
    if (auto* const behaviour = object().Get<script::LuaBehaviour>()) behaviour->CallFunction("OnChange");
  }

  static void Fields(auto& self, auto&& field) { Toggle::Fields(self, field); }
};

}  // namespace Game::Common
