#include "ui/adapt_ui_manager.h"

#include "engine/scene/scene.h"
#include "engine/ui/panel.h"
#include "engine/ui/root.h"
#include "resources/assets/loader_path_manager.h"
#include "resources/assets/resource_load_version.h"

namespace Game::Common {

void AdaptUIManager::Show(int depth) {
  if (std::exchange(isInit_, true)) return;
  depth_ = depth;
  LoadPanel("adjust_panel", [this](const std::string& name, engine::Object* asset) { OnPanelLoaded(name, asset); });
}
void AdaptUIManager::LoadPanel(const std::string& panelName,
                               const std::function<void(const std::string&, engine::Object*)>& callBack) {
  callBack(panelName, ResourceLoadVersion::Load(LoaderPathManager::GetAssetPath(panelName, EResourceType::UIPanel)));
}
void AdaptUIManager::OnPanelLoaded(const std::string& panelName, engine::Object* asset) {
  const auto* const original = dynamic_cast<const engine::SceneObject*>(asset);
  if (!original) return;
  const auto* const root = engine::UI::Root::current();
  engine::SceneObject& object = engine::Scene::Clone(*original, root ? &root->object() : nullptr);
  object.name = panelName;
  object.transform().localPosition = {};
  object.transform().localScale = engine::kOne;
  object.SetActive(true);
  if (auto* const panel = object.Get<engine::UI::Panel>()) panel->SetDepthBase(depth_);
}

}  // namespace Game::Common
