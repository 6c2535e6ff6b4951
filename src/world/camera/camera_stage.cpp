/*
 * Looks up the row of the present map and works out the middle of its fights from it.
 */
#include "world/camera/camera_stage.h"

#include "common/state/present_map.h"
#include "script/config/lua_data_manager.h"
#include "script/config/scene_sheets.h"

namespace Game::Common {

std::shared_ptr<const Config::ConfScene> CameraStage::FindScene() {
  const int id = presentMap.sceneId;
  return id > 0 ? script::FindRow<Config::ConfScene>(id, false) : nullptr;
}

std::optional<engine::Vector3> CameraStage::MiddleOfFight() {
  const auto row = FindScene();
  const std::vector<float> heroes = row ? row->hero_position() : std::vector<float>();
  const std::vector<float> monsters = row ? row->monster_position() : std::vector<float>();
  // A missing row leaves both lists empty and ends here too; three coordinates are needed from
  // each. Places (0, 0, 2) and (4, 0, 6) give (2, 0, 4).
  if (heroes.size() < 3 || monsters.size() < 3) return std::nullopt;
  return engine::Vector3{heroes[0] + monsters[0], heroes[1] + monsters[1], heroes[2] + monsters[2]} * 0.5f;
}

}  // namespace Game::Common
