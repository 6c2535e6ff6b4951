#include "assets/class.h"
#include "client/show_fps.h"
#include "engine/scene/operations.h"
#include "render/quality/lod.h"
#include "render/shadow/shadow_render.h"

namespace assets {

void DescribeClient() {
  using Game::Common::ShowFPS;
  Classes::Add<ShowFPS>();
  engine::Operations::Add<&ShowFPS::Set1600, &ShowFPS::Set1520, &ShowFPS::Set1440, &ShowFPS::Set1360, &ShowFPS::Set1280,
                          &ShowFPS::SetHigh, &ShowFPS::SetMedium, &ShowFPS::SetLow>();
}

}  // namespace assets
