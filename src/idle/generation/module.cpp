/*
 * Hands DescribeGrowingLand to the module system as this module's describe step.
 */
#include "core/module.h"

namespace assets {
void DescribeGrowingLand();
}  // namespace assets

extern const core::Module idle_generation_module{.describe = {assets::DescribeGrowingLand}};
