#include "core/module.h"

namespace assets {
void DescribeControllers();
}  // namespace assets

extern const core::Module entity_control_module{.describe = {assets::DescribeControllers}};
