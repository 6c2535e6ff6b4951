/*
 * Adds LoadImageHelper to the registry of asset classes when called.
 */
#include "assets/class.h"
#include "engine/ui/texture_widget.h"
#include "resources/web/load_image_helper.h"

namespace assets {

void DescribeResources() {
  Classes::Add<Game::Common::LoadImageHelper>();
}

}  // namespace assets
