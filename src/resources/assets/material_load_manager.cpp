/*
 * Keeps a queue of returned materials for each name: Recycle appends at the back and GetMaterial
 * takes from the front.
 */
#include "resources/assets/material_load_manager.h"

#include "common/log/game_debug_log.h"
#include "engine/graphics/shader.h"

namespace Game::Logic::Loader {

engine::Material* MaterialLoadManager::GetMaterial(const std::string& materialName) {
  const auto found = materials_.find(materialName);
  // A queue that has run empty stays in the map, so finding the name isn't enough.
  if (found == materials_.end() || found->second.empty()) return nullptr;
  engine::Material* const material = found->second.front().get();
  found->second.pop_front();
  if (!material) Common::GameDebugLog::LogError("cache material is null");
  return material;
}

void MaterialLoadManager::Recycle(const std::string& materialName, engine::Material* material) {
  materials_[materialName].emplace_back(material);
}

}  // namespace Game::Logic::Loader
