/*
 * Enters assets::DescribeEffects in the core module record for effects.
 */
#include "core/module.h"

namespace assets {
void DescribeEffects();
}  // namespace assets

extern const core::Module render_effects_module{.describe = {assets::DescribeEffects}};
