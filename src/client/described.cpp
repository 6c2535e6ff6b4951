#include "assets/class.h"
#include "client/show_fps.h"
#include "render/quality/lod.h"
#include "render/shadow/shadow_render.h"

namespace assets {

void DescribeClient() {
  Classes::Add<Game::Common::ShowFPS>();
}

}  // namespace assets
