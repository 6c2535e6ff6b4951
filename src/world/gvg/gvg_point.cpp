/*
 * Loads the building of a stronghold by path, clones it below its point and gives its renderers
 * the owner's material. SetBuilding starts the load, and its callback hands the asset to Show,
 * which replaces the previous clone. If the path has not changed, only name and material are
 * refreshed.
 */
#include "world/gvg/gvg_point.h"

#include "engine/scene/scene.h"
#include "resources/assets/load_promptly.h"

namespace Game::Logic::Gvg {

void GvgBuilding::SetMaterial(engine::Material* material) {
  for (const auto& renderer : m_Renderers) {
    if (renderer) renderer->SetSharedMaterial(material);
  }
}

void GvgPoint::SetMaterial(engine::Material* material) {
  auto* const building = building_ && material ? building_->Get<GvgBuilding>() : nullptr;
  if (building) building->SetMaterial(material);
}

void GvgPoint::SetBuilding(const std::string& path, engine::Material* material) {
  if (path == buildingPath_) {
    if (building_) building_->name = object().name;
    return SetMaterial(material);
  }
  // Set before loading starts, because the callback compares against it. If A is requested and
  // then B, a late A no longer matches and is dropped.
  buildingPath_ = path;
  const auto show = [this, path, material = engine::Ptr(material)](const std::string&, engine::Object* asset) {
    if (path == buildingPath_) Show(dynamic_cast<engine::SceneObject*>(asset), material.get());
  };
  Common::LoadPromptly(path, Common::LoadComplete::While(this, show));
}

void GvgPoint::Show(engine::SceneObject* asset, engine::Material* material) {
  // The old building goes even when the asset is null or no scene object; the point then stays
  // empty.
  if (building_) building_->Destroy();
  building_ = asset ? &engine::Scene::Clone(*asset, &object()) : nullptr;
  if (!building_) return;
  engine::Transform& place = building_->transform();
  place.localPosition = {};
  place.localRotation = {};
  place.localScale = engine::kOne;
  building_->name = object().name;
  SetMaterial(material);
}

}  // namespace Game::Logic::Gvg
