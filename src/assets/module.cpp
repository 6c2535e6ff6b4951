#include "core/module.h"

namespace assets {
void DescribeAssets();
}  // namespace assets

extern const core::Module assets_module{.describe = {assets::DescribeAssets}};
