#include "core/module.h"

namespace assets {
void DescribeSprites();
}  // namespace assets

extern const core::Module ui_sprites_module{.describe = {assets::DescribeSprites}};
