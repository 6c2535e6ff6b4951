#include "assets/class.h"
#include "render/environment/war_fog.h"

namespace assets {

void DescribeEnvironment() {
  Classes::Add<WarFog>();
}

}  // namespace assets
