/*
 * Writes a place's radius and distance limits as text, for the log when they are unusable.
 */
#include "world/camera/win_pos.h"

#include "core/format_text.h"

namespace Game::Common {

std::string PointData::ToString() const {
  return core::FormatText("minRadius:{0},maxRadius:{1},minDistance:{2},maxDistance:{3}",
                          {minRadius, maxRadius, minDistance, maxDistance});
}

}  // namespace Game::Common
