#include "engine/graphics/draw_order.h"

#include <algorithm>
#include <tuple>

namespace engine {

void DrawOrder::Add(const Draw& part, int sortingOrder, float distance, const Matrix& place) {
  const int queue = part.material->drawnAt();
  const std::size_t member = members_.size();
  members_.push_back({&place, member});
  const Look look{part.material, part.mesh, part.part, sortingOrder};
  const std::size_t kind = kinds_.try_emplace(look, batches_.size()).first->second;
  if (queue < kFirstBlended && kind < batches_.size()) {
    Batch& batch = batches_[kind];
    members_[std::exchange(batch.last, member)].next = member;
  } else {
    const float nearness = queue < kFirstBlended ? 0 : -distance;
    batches_.push_back({part, queue, sortingOrder, nearness, kind, member, member});
  }
}

void DrawOrder::Finish(std::vector<Draw>& opaque, std::vector<Draw>& blended) const {
  std::vector<std::tuple<int, int, float, std::size_t, std::size_t>> order;  // the last: the batch
  order.reserve(batches_.size());
  for (const Batch& batch : batches_) {
    order.emplace_back(batch.queue, batch.sortingOrder, batch.nearness, batch.kind, order.size());
  }
  std::sort(order.begin(), order.end());
  opaque.reserve(members_.size() + 1);
  for (const auto& [queue, sortingOrder, nearness, kind, number] : order) {
    const Batch& batch = batches_[number];
    std::vector<Draw>& draws = queue < kFirstBlended ? opaque : blended;
    Draw draw = batch.draw;
    for (draw.pass = 0; draw.pass < draw.shader->passes.size(); ++draw.pass) {
      for (std::size_t at = batch.first;; at = members_[at].next) {
        draw.place = *members_[at].place;
        draws.push_back(draw);
        if (at == batch.last) break;
      }
    }
  }
}

}  // namespace engine
