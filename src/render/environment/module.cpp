#include "core/module.h"

namespace assets {
void DescribeEnvironment();
}  // namespace assets

extern const core::Module render_environment_module{.describe = {assets::DescribeEnvironment}};
