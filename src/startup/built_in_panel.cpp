/*
 * Makes panels by cloning a template below the interface's root; GetPanelInstance first loads that
 * template by name and then hands it to MakePanel.
 */
#include "startup/built_in_panel.h"

#include "common/log/game_debug_log.h"
#include "engine/scene/scene.h"
#include "engine/ui/root.h"
#include "resources/assets/loader_path_manager.h"
#include "resources/assets/resource_load_version.h"

namespace Game::Common {

engine::SceneObject& MakePanel(const engine::SceneObject& original) {
  engine::UI::Root* const root = engine::UI::Root::current();
  // Without a current root one is made here, so the panel has a parent in either case.
  engine::SceneObject& panel = engine::Scene::Clone(original, &(root ? *root : engine::UI::Root::Make()).object());
  panel.name = original.name;
  // These are relative to the root, so whatever offset, rotation or scale the template was saved
  // with has no effect.
  panel.transform().localPosition = {};
  panel.transform().localRotation = {};
  panel.transform().localScale = engine::kOne;
  return panel;
}

engine::SceneObject* GetPanelInstance(const std::string& panelName) {
  const std::string path = LoaderPathManager::GetAssetPath(panelName, EResourceType::UIPanel);
  const auto* const original = ResourceLoadVersion::Load<engine::SceneObject>(path);
  if (original) return &MakePanel(*original);
  GameDebugLog::LogError("the package has no " + path);
  return nullptr;
}

}  // namespace Game::Common
