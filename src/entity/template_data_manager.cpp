/*
 * Keeps a table of model rows for the ids that a data module lists, and creates scene objects from
 * it. UpdateTplData has to fill the table before the lookups can find anything. The lookups leave
 * the table unchanged.
 */
#include "entity/template_data_manager.h"

#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "engine/graphics/primitive.h"
#include "engine/graphics/renderer.h"
#include "engine/scene/scene.h"
#include "resources/assets/resource_load_version.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"

namespace Game::Logic::Entity {
namespace {

// Each call creates a new object, but they all share one mesh that is built on the first call.
engine::SceneObject& MakeCube() {
  static engine::Mesh* const cube = [] {
    auto* const mesh = new engine::Mesh;  // for the whole run
    mesh->shapes.emplace_back();
    mesh->OnLoad();
    return mesh;
  }();
  engine::SceneObject& object = engine::Scene::Create("Cube");
  object.Add<engine::Renderer>().mesh = cube;
  return object;
}

}  // namespace

void TemplateDataManager::UpdateTplData(const std::string& name) {
  // Cleared before loading, so a module that fails to load leaves the table empty rather than
  // stale.
  tplInfoDic_.clear();
  const script::DataHandle module = script::LuaDataManager::GetInstance().LoadLuaData(name);
  if (!module) return;
  for (const int id : module->GetIntKeys()) {
    // Ids without a row are left out and later count as not listed.
    if (auto row = script::FindRow<Config::ConfModel>(id)) tplInfoDic_.try_emplace(id, std::move(row));
  }
}

engine::SceneObject* TemplateDataManager::GetTargetModel(int tplId) const {
  if (tplId == 0) return nullptr;
  const auto found = tplInfoDic_.find(tplId);
  if (found == tplInfoDic_.end()) {
    Common::GameDebugLog::LogError("tpl not found." + std::to_string(tplId));
    return nullptr;
  }
  const Config::ConfModel& row = *found->second;
  const auto* const asset = Common::ResourceLoadVersion::Load<engine::Object>(
      row.model_path() + Common::GlobalDefine::PREFAB + row.model_name());
  // The asset is loaded as a general Object to tell two cases apart: nothing found gives a cube,
  // while an asset that is no SceneObject gives null.
  if (!asset) return &MakeCube();
  const auto* const model = dynamic_cast<const engine::SceneObject*>(asset);
  return model ? &engine::Scene::Clone(*model) : nullptr;
}

std::string TemplateDataManager::GetNameById(int id) const {
  const auto found = tplInfoDic_.find(id);
  return found == tplInfoDic_.end() ? "" : found->second->model_name();
}

}  // namespace Game::Logic::Entity
