#include "engine/graphics/retouch.h"

#include <xxhash.h>

#include <algorithm>
#include <cstring>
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
Retouch::Area Retouch::AreaOf(const Mesh& mesh, const Matrix& place, const Drawing& drawing) {
  const Matrix toClip = drawing.worldToClip * place;
  const Bounds box = mesh.bounds();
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

Retouch::Area Retouch::Difference(const std::vector<const Thing*>& before, const std::vector<const Thing*>& now) {
  using Entry = std::pair<std::uint64_t, const Area*>;  // with a checksum of what it shows and where
  const auto sorted = [](const std::vector<const Thing*>& things) {
    std::vector<Entry> entries;
    for (const Thing* thing : things) entries.emplace_back(XXH3_64bits(thing, Thing::kLook), &thing->area);
    std::ranges::sort(entries, {}, &Entry::first);
    return entries;
  };
  std::vector<Entry> changed;
  std::ranges::set_symmetric_difference(sorted(before), sorted(now), std::back_inserter(changed), {}, &Entry::first,
                                        &Entry::first);
  Area all;
  for (const auto& [look, area] : changed) all.Add(*area);
  return all;
}

/// Of what the drawing has, in whose order the things are.
void Retouch::KeepThoseIn(const Area& area, Drawing& drawing) const {
  std::vector<Matrix> places;
  auto thing = things_.begin();
  for (Draw& draw : drawing.draws) {
    const std::size_t first = places.size();
    for (std::size_t i = 0; i < draw.count; ++i, ++thing) {
      if (area.Touches(thing->area)) places.push_back(thing->place);
    }
    draw.first = first;
    draw.count = places.size() - first;
  }
  std::erase_if(drawing.draws, [](const Draw& draw) { return draw.count == 0; });
  drawing.places = std::move(places);
}

void Retouch::Narrow(Drawing& drawing) {
  const bool isNew =
      OnDevice::device != device_ || drawing.target.content() != target_ || drawing.worldToClip != worldToClip_;
  std::vector<Thing> things;
  Area all;
  std::vector<const Thing*> before, now;  // of others in the same place of the list
  std::size_t count = 0;                  // draws may share places
  for (const Draw& draw : drawing.draws) count += draw.count;
  things.reserve(count);  // none may leave its place
  for (const Draw& draw : drawing.draws) {
    for (std::size_t i = draw.first; i < draw.first + draw.count; ++i) {
      const Thing* const last = things.size() < things_.size() ? &things_[things.size()] : nullptr;
      Thing& thing = things.emplace_back(Thing{draw.mesh->content(), draw.part, drawing.places[i]});
      if (last && !isNew && std::memcmp(last, &thing, Thing::kLook) == 0) {
        thing.area = last->area;
        continue;
      }
      thing.area = AreaOf(*draw.mesh, thing.place, drawing);
      if (last && last->mesh == thing.mesh && last->part == thing.part) {  // it has moved
        all.Add(last->area);
        all.Add(thing.area);
        continue;
      }
      now.push_back(&thing);
      if (last) before.push_back(last);
    }
  }
  for (std::size_t i = things.size(); i < things_.size(); ++i) before.push_back(&things_[i]);
  std::swap(things, things_);
  worldToClip_ = drawing.worldToClip;
  target_ = drawing.target.content();
  device_ = OnDevice::device;
  if (isNew) return;

  all.Add(Difference(before, now));
  KeepThoseIn(all, drawing);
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
