/*
 * Lists the row types of scenes, idle sites and site maps.
 */
#include "script/config/scene_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> SceneSheets() {
  return TypesOf<ConfScene, ConfSite, ConfSiteMap>();
}

}  // namespace Game::Config
