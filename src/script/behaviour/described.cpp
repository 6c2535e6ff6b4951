#include "assets/class.h"
#include "engine/scene/operations.h"
#include "script/behaviour/lua_behaviour.h"

namespace assets {

void DescribeScripts() {
  Classes::Add<script::LuaBehaviour>();
  Classes::Add<script::LuaBehaviourUpdate>();
  Classes::Add<script::LuaBehaviourFixedUpdate>();
  Classes::Add<script::LuaAnimationEvent>();
  engine::Operations::Add<static_cast<void (script::LuaBehaviour::*)()>(&script::LuaBehaviour::OnClicked)>();
  engine::Operations::Add<&script::LuaAnimationEvent::ShowCompleteEvent, &script::LuaAnimationEvent::OnSwitchAvatar,
                          &script::LuaAnimationEvent::OnAnimationStart>();
}

}  // namespace assets
