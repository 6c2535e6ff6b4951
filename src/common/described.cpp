#include "assets/class.h"
#include "client/show_fps.h"
#include "common/calculate_verts_and_tris.h"
#include "common/time/frame_delay_action.h"
#include "engine/ui/texture_widget.h"
#include "render/quality/lod.h"
#include "render/shadow/shadow_render.h"
#include "resources/web/load_image_helper.h"

namespace assets {

void DescribeCommon() {
  using namespace Game::Common;
  Classes::Add<ShowFPS, Game::Utility::CalculateVertsAndTris, LoadImageHelper, FrameDelayAction>();
}

}  // namespace assets
