#include "engine/graphics/draw_order.h"

#include <algorithm>
#include <tuple>

#include "engine/graphics/renderer.h"

namespace engine {

/// Where the table has the kind, or will have it.
std::size_t& DrawOrder::SlotOf(const Look& look) {
  const auto number = [](const void* pointer) { return reinterpret_cast<std::size_t>(pointer) / 64; };
  for (std::size_t at = number(look.mesh) * 31 + number(look.material) + look.part;; ++at) {
    std::size_t& kind = kinds_[at & (kinds_.size() - 1)];
    if (kind == kNone || batches_[kind].look == look) return kind;
  }
}

/// The first batch that looks like this, which may be new.
std::size_t DrawOrder::KindOf(const Look& look) {
  std::size_t& known = SlotOf(look);
  if (known != kNone) return known;
  const std::size_t kind = known = batches_.size();
  batches_.push_back({look, ShaderFor(look), look.material->drawnAt(), kind});
  if (2 * batches_.size() > kinds_.size()) {
    kinds_.assign(4 * kinds_.size(), kNone);
    for (const Batch& batch : batches_) SlotOf(batch.look) = batch.kind;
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

void DrawOrder::Add(const Renderer& renderer, float distance, const Matrix& place) {
  const Mesh* const mesh = renderer.mesh.get();
  const std::size_t parts = mesh ? mesh->geometry().parts.size() : 0;
  for (std::size_t i = 0; parts > 0 && i < std::max(parts, renderer.sharedMaterials().size()); ++i) {
    const Material* const material = renderer.drawnMaterial(i);
    if (!material) continue;
    std::size_t at = KindOf({mesh, std::min(i, parts - 1), material, renderer.sortingOrder});
    if (!batches_[at].shader) continue;
    if (batches_[at].queue >= kFirstBlended) {  // each by itself
      if (batches_[at].first != kNone) {
        batches_.push_back(Batch(batches_[at]));
        at = batches_.size() - 1;
        batches_[at].first = kNone;
      }
      batches_[at].nearness = -distance;
    }
    Batch& batch = batches_[at];
    (batch.first == kNone ? batch.first : members_[batch.last].next) = members_.size();
    batch.last = members_.size();
    members_.push_back({&place, kNone});
  }
}

void DrawOrder::Finish(std::vector<Draw>& opaque, std::vector<Draw>& blended) const {
  std::vector<std::tuple<int, int, float, std::size_t, std::size_t>> order;  // the last: the batch
  order.reserve(batches_.size());
  for (std::size_t i = 0; i < batches_.size(); ++i) {
    const Batch& batch = batches_[i];
    if (batch.first != kNone) order.emplace_back(batch.queue, batch.look.sortingOrder, batch.nearness, batch.kind, i);
  }
  std::sort(order.begin(), order.end());
  opaque.reserve(members_.size() + 1);
  blended.reserve(members_.size());
  for (const auto& [queue, sortingOrder, nearness, kind, number] : order) {
    const Batch& batch = batches_[number];
    std::vector<Draw>& draws = queue < kFirstBlended ? opaque : blended;
    for (std::size_t pass = 0; pass < batch.shader->passes.size(); ++pass) {
      for (std::size_t i = batch.first; i != kNone; i = members_[i].next) {
        draws.push_back(
            {batch.look.mesh, batch.look.material, batch.shader, batch.look.part, pass, *members_[i].place});
      }
    }
  }
}

}  // namespace engine
