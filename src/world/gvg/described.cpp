/*
 * Registers the scene, the timeline bar, the building, the point's HUD and the order mark as asset
 * classes, all in one call.
 */
#include "assets/class.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "engine/ui/text_mesh.h"
#include "script/behaviour/lua_behaviour.h"
#include "ui/widgets/ui_timer.h"
#include "world/gvg/gvg_scene.h"
#include "world/gvg/gvg_timeline_bar.h"

namespace assets {

void DescribeGuildWar() {
  using namespace Game::Logic::Gvg;
  Classes::Add<GvgScene, GvgTimelineBar, GvgBuilding, GvgPointHud, GvgPointOrder>();
}

}  // namespace assets
