#include "engine/graphics/draw_order.h"

#include <algorithm>
#include <tuple>

#include "engine/graphics/renderer.h"

namespace engine {

/// Where the table has the kind, or will have it.
std::uint32_t& DrawOrder::SlotOf(const Look& look) {
  const auto number = [](const void* pointer) { return reinterpret_cast<std::size_t>(pointer) / 64; };
  for (std::size_t at = number(look.mesh) * 31 + number(look.material) + look.part;; ++at) {
    std::uint32_t& kind = table_[at & (table_.size() - 1)];
    if (kind == kNone || kinds_[kind].look == look) return kind;
  }
}

std::uint32_t DrawOrder::KindOf(const Look& look) {
  std::uint32_t& known = SlotOf(look);
  if (known != kNone) return known;
  const auto kind = known = static_cast<std::uint32_t>(kinds_.size());
  const int queue = look.material->drawnAt();
  kinds_.push_back({look, ShaderFor(look), (std::int64_t{queue} << 32) + look.sortingOrder, queue >= kFirstBlended});
  if (2 * kinds_.size() > table_.size()) {
    table_.assign(4 * table_.size(), kNone);
    for (std::uint32_t i = 0; i < kinds_.size(); ++i) SlotOf(kinds_[i].look) = i;
  }
  return kind;
}

/// Null when it is not drawn.
const Shader* DrawOrder::ShaderFor(const Look& look) const {
  const Shader* const own = look.material->shader.get();
  if (!own || look.mesh->geometry().parts[look.part].empty()) return nullptr;
  if (!replacement_) return &own->inForce();
  return replacedType_.empty() || replacedType_ == own->type ? replacement_ : nullptr;
}

void DrawOrder::Add(const Scenery::Thing& thing, float distance) {
  const Renderer& renderer = *thing.renderer;
  const Mesh* const mesh = renderer.mesh.get();
  const std::size_t parts = mesh ? mesh->geometry().parts.size() : 0;
  for (std::size_t i = 0; parts > 0 && i < std::max(parts, renderer.sharedMaterials().size()); ++i) {
    const Material* const material = renderer.drawnMaterial(i);
    if (!material) continue;
    const auto part = static_cast<std::uint32_t>(std::min(i, parts - 1));
    const std::uint32_t number = KindOf({mesh, material, part, renderer.sortingOrder, thing.mirrored});
    Kind& kind = kinds_[number];
    if (!kind.shader) continue;
    if (kind.blends) {
      singles_.push_back({kind.rank, distance, number, &thing.place});
      continue;
    }
    const auto member = static_cast<std::uint32_t>(members_.size());
    kind.distance = kind.first == kNone ? distance : std::min(kind.distance, distance);
    (kind.first == kNone ? kind.first : members_[kind.last].next) = member;
    kind.last = member;
    members_.push_back({&thing.place, kNone});
  }
}

void DrawOrder::AddPasses(const Kind& kind, std::size_t first, std::size_t count, std::vector<Draw>& draws) {
  const auto& [mesh, material, part, sortingOrder, mirrored] = kind.look;
  for (std::size_t pass = 0; pass < kind.shader->passes.size(); ++pass) {
    draws.push_back({mesh, material, kind.shader, part, pass, first, count});
  }
}

void DrawOrder::Finish(Drawing& drawing, std::vector<Draw>& opaque, std::vector<Draw>& blended) const {
  std::vector<Matrix>& places = drawing.places;
  places.reserve(places.size() + members_.size() + singles_.size() + 1);

  std::vector<std::tuple<std::int64_t, float, std::uint32_t>> order;  // the last: the kind
  for (std::uint32_t i = 0; i < kinds_.size(); ++i) {
    if (kinds_[i].first != kNone) order.emplace_back(kinds_[i].rank, kinds_[i].distance, i);
  }
  std::sort(order.begin(), order.end());
  for (const auto& [rank, distance, number] : order) {
    const Kind& kind = kinds_[number];
    const std::size_t first = places.size();
    for (std::uint32_t i = kind.first; i != kNone; i = members_[i].next) places.push_back(*members_[i].place);
    AddPasses(kind, first, places.size() - first, opaque);
  }

  std::vector<Single> singles = singles_;
  std::sort(singles.begin(), singles.end(), [](const Single& a, const Single& b) {
    return std::tie(a.rank, b.distance, a.kind, a.place) < std::tie(b.rank, a.distance, b.kind, b.place);
  });
  const Single* last = nullptr;
  for (const Single& single : singles) {
    const Kind& kind = kinds_[single.kind];
    if (last && last->kind == single.kind && kind.shader->passes.size() == 1) {
      ++blended.back().count;
    } else {
      AddPasses(kind, places.size(), 1, blended);
    }
    places.push_back(*single.place);
    last = &single;
  }
}

}  // namespace engine
