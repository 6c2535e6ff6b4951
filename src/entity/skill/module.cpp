/*
 * Defines this module's entry, with DescribeSkills as its describe function.
 */
#include "core/module.h"

namespace assets {
void DescribeSkills();
}  // namespace assets

// Without extern a const object would be invisible to other files.
extern const core::Module entity_skill_module{.describe = {assets::DescribeSkills}};
