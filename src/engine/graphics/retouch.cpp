#include "engine/graphics/retouch.h"

#include <xxhash.h>

#include <algorithm>
#include <iterator>

#include "engine/graphics/part_of_picture.h"

namespace engine {

void Retouch::Area::Add(const Area& other) {
  if (other.empty()) return;
  if (empty()) *this = other;
  left = std::min(left, other.left);
  bottom = std::min(bottom, other.bottom);
  right = std::max(right, other.right);
  top = std::max(top, other.top);
}
bool Retouch::Area::Touches(const Area& other) const {
  return left < other.right && other.left < right && bottom < other.top && other.bottom < top;
}

/// Of the box around the mesh, with a pixel on each side.
Retouch::Area Retouch::AreaOf(const Draw& draw, const Drawing& drawing) {
  const Matrix toClip = drawing.worldToClip * draw.place;
  const Bounds box = draw.mesh->bounds();
  const Vector3 middle = toClip.Point(box.center);
  const float* const m = toClip.m;
  const auto span = [&](int axis, float at, int pixels) {
    const float reach = std::abs(m[axis]) * box.extents.x + std::abs(m[4 + axis]) * box.extents.y +
                        std::abs(m[8 + axis]) * box.extents.z;
    const auto pixel = [&](float clip) { return Clamp01((clip + 1) / 2) * static_cast<float>(pixels); };
    return std::pair(std::max(static_cast<int>(pixel(at - reach)) - 1, 0),
                     std::min(static_cast<int>(pixel(at + reach)) + 2, pixels));
  };
  const auto [left, right] = span(0, middle.x, drawing.target.width());
  const auto [bottom, top] = span(1, middle.y, drawing.target.height());
  return {left, bottom, right, top};
}

void Retouch::Narrow(Drawing& drawing) {
  std::vector<Thing> things;
  for (const Draw& draw : drawing.draws) {
    const struct {
      std::uint64_t mesh, part;
      Matrix place;
    } look{draw.mesh->content(), draw.part, draw.place};
    things.push_back({XXH3_64bits(&look, sizeof look), AreaOf(draw, drawing)});
  }
  std::vector<Area> areas;  // of the draws, in their order
  for (const Thing& thing : things) areas.push_back(thing.area);
  std::ranges::sort(things, {}, &Thing::look);
  std::vector<Thing> changed;
  std::ranges::set_symmetric_difference(things, things_, std::back_inserter(changed), {}, &Thing::look, &Thing::look);
  const bool isNew =
      OnDevice::device != device_ || drawing.target.content() != target_ || drawing.worldToClip != worldToClip_;
  things_ = std::move(things);
  worldToClip_ = drawing.worldToClip;
  target_ = drawing.target.content();
  device_ = OnDevice::device;
  if (isNew) return;

  Area all;
  for (const Thing& thing : changed) all.Add(thing.area);
  std::size_t index = 0;
  std::erase_if(drawing.draws, [&](const Draw&) { return !all.Touches(areas[index++]); });
  if (all.empty()) {
    drawing.clearColor = drawing.clearDepth = false;
    return;
  }
  const Rect area{static_cast<float>(all.left), static_cast<float>(all.bottom),
                  static_cast<float>(all.right - all.left), static_cast<float>(all.top - all.bottom)};
  drawing.area = area;
  const float width = static_cast<float>(drawing.target.width()), height = static_cast<float>(drawing.target.height());
  const Rect part{area.x / width, area.y / height, area.width / width, area.height / height};
  drawing.worldToClip = Enlarge(part) * drawing.worldToClip;
}

}  // namespace engine
