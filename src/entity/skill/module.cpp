#include "core/module.h"

namespace assets {
void DescribeSkills();
}  // namespace assets

extern const core::Module fight_skill_module{.describe = {assets::DescribeSkills}};
