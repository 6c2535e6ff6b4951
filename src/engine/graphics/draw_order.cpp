#include "engine/graphics/draw_order.h"

#include <algorithm>

namespace engine {

/// Null when it is not drawn.
const Shader* DrawOrder::ShaderFor(const Material& material) const {
  const Shader* const own = material.shader.get();
  if (!own) return nullptr;
  if (!replacement_) return &own->inForce();
  return replacedType_.empty() || replacedType_ == own->type ? replacement_ : nullptr;
}

void DrawOrder::AddParts(std::uint32_t number) {
  const Scenery::Look& look = Scenery::looks()[number];
  const Group& group = groups_[number];
  const Mesh* const mesh = look.mesh.get();
  const std::size_t parts = mesh ? mesh->geometry().parts.size() : 0;
  for (std::size_t i = 0; parts > 0 && i < look.materials.size(); ++i) {
    const Material* const material = look.materials[i].get();
    const std::size_t part = std::min(i, parts - 1);
    const Shader* const shader = material ? ShaderFor(*material) : nullptr;
    if (!shader || mesh->geometry().parts[part].empty()) continue;
    const int queue = material->drawnAt();
    const std::int64_t rank = (std::int64_t{queue} << 32) + look.sortingOrder;
    const auto index = static_cast<std::uint32_t>(parts_.size());
    parts_.push_back({number, {mesh, material, shader, part}});
    if (queue < kFirstBlended) {
      opaque_.push_back({rank, group.distance, index, nullptr});
      continue;
    }
    for (std::uint32_t k = group.first; k != kNone; k = members_[k].next) {
      blended_.push_back({rank, -members_[k].distance, index, members_[k].place});
    }
  }
}

const DrawOrder::Group& DrawOrder::Place(std::uint32_t number, std::vector<Matrix>& places) {
  Group& group = groups_[number];
  if (group.count > 0) return group;
  group.places = places.size();
  for (std::uint32_t i = group.first; i != kNone; i = members_[i].next) places.push_back(*members_[i].place);
  group.count = places.size() - group.places;
  return group;
}

void DrawOrder::Finish(Drawing& drawing, std::vector<Draw>& opaque, std::vector<Draw>& blended) {
  parts_.reserve(used_.size());  // mostly one for each
  opaque_.reserve(used_.size());
  for (const std::uint32_t group : used_) AddParts(group);
  std::sort(opaque_.begin(), opaque_.end());
  std::sort(blended_.begin(), blended_.end());
  drawing.places.reserve(members_.size() + blended_.size() + 1);
  opaque.reserve(opaque_.size() + 1);
  blended.reserve(blended_.size());
  const auto add = [](Draw draw, std::size_t first, std::size_t count, std::vector<Draw>& draws) {
    draw.first = first;
    draw.count = count;
    for (; draw.pass < draw.shader->passes.size(); ++draw.pass) draws.push_back(draw);
  };
  for (const Step& step : opaque_) {
    const Part& part = parts_[step.part];
    const Group& group = Place(part.group, drawing.places);
    add(part.draw, group.places, group.count, opaque);
  }
  const Step* last = nullptr;
  for (const Step& step : blended_) {
    const Draw& draw = parts_[step.part].draw;
    if (last && last->part == step.part && draw.shader->passes.size() == 1) {
      ++blended.back().count;
    } else {
      add(draw, drawing.places.size(), 1, blended);
    }
    drawing.places.push_back(*step.place);
    last = &step;
  }
}

}  // namespace engine
