/*
 * Registers the script behaviours with the asset classes, so that they can be read from records,
 * and offers their event methods as operations. DescribeScripts does the registering;
 * ReadBehaviour is the reader it passes along for the behaviour types, and it adds a check of the
 * script to the plain reading of fields.
 */
#include "assets/class.h"
#include "engine/scene/operations.h"
#include "script/behaviour/lua_behaviour.h"
#include "script/host/module_source.h"
#include "script/host/syntax.h"

namespace assets {
namespace {

/// The build also looks at the script: one that is missing or returns no class leaves its panel dead.
template <std::derived_from<script::LuaBehaviour> T>
void ReadBehaviour(const core::Value& fields, T& behaviour, const Place& place) {
  // The fields must be read first, since the checks below use the path and name they fill in.
  ReadRecord(fields, behaviour, place);
  const std::string& path = behaviour.scriptShortPath;
  if (!Place::findLine || path.empty()) return;
  const auto text = script::ModuleSource::Current().Read(path);
  if (!text) return place.Fault("scriptShortPath", "there is no script " + path);
  // Lua allows return only at the end of a block, so the added one is an error after `return
  // Panel` but parses after `Panel = {}`. The line break keeps a closing comment from swallowing
  // it.
  const bool returns = !script::SyntaxError(path, *text + "\nreturn").empty();  // nothing may follow a return
  if (!returns && behaviour.scriptName.empty()) {
    place.Fault("scriptShortPath", path + " must end with `return` and its class");
  }
}

}  // namespace

void DescribeScripts() {
  Classes::AddWith<script::LuaBehaviour>(ReadBehaviour);
  Classes::AddWith<script::LuaBehaviourUpdate>(ReadBehaviour);
  Classes::AddWith<script::LuaBehaviourFixedUpdate>(ReadBehaviour);
  Classes::Add<script::LuaAnimationEvent>();
  using B = script::LuaBehaviour;
  engine::Operations::Add<&B::OnClicked, &B::OnDoubleClicked, &B::OnDragEnded, &B::OnDragged, &B::OnDragOuted,
                          &B::OnDragOvered, &B::OnDragStarted, &B::OnFinished, &B::OnLongPressed,
                          &B::OnLongPressFinished, &B::OnValueChanged>();
  engine::Operations::AddWhen<true, &B::OnHovered, &B::OnPressed, &B::OnSelected>();
  engine::Operations::AddWhen<false, &B::OnHoverOuted, &B::OnReleased, &B::OnDeselected>();
  engine::Operations::Add<&script::LuaAnimationEvent::ShowCompleteEvent, &script::LuaAnimationEvent::OnSwitchAvatar,
                          &script::LuaAnimationEvent::OnAnimationStart>();
}

}  // namespace assets
