/*
 * Adds the child, then passes the script names to all children again, earlier ones included; if
 * either name is empty it only adds.
 */
#include "ui/lists/lua_ui_grid.h"

#include "script/behaviour/lua_behaviour.h"

void LuaUIGrid::LuaAddChild(engine::Transform& t, bool sort) {
  AddChild(t, sort);
  if (childItemScriptName.empty() || childItemScriptShortPath.empty()) return;
  for (engine::Transform* child : GetChildList()) {
    if (auto* const behaviour = child->object().Get<script::LuaBehaviour>()) {
      behaviour->DelayInitLua(childItemScriptShortPath, childItemScriptName);
    }
  }
}
