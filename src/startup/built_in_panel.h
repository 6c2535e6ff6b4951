#pragma once

#include <string>

#include "engine/scene/scene_object.h"

namespace Game::Common {

/// Makes a panel of those that the application package itself carries, by its short name, below the interface's root.
/// Null, and a line in the log, when there is none.
engine::SceneObject* GetPanelInstance(const std::string& panelName);
/// Makes a panel of any loaded template.
engine::SceneObject& MakePanel(const engine::SceneObject& original);

}  // namespace Game::Common
