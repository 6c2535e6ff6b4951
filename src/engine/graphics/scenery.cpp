#include "engine/graphics/scenery.h"

#include <algorithm>

#include "engine/graphics/renderer.h"

namespace engine {
namespace {

constexpr std::uint32_t kNone = ~0u;

}  // namespace

std::shared_ptr<const std::vector<Scenery::Thing>> Scenery::things() const {
  if (isFresh_) return things_;
  if (things_.use_count() > 1) things_ = std::make_shared<std::vector<Thing>>(*things_);  // somebody draws the others
  isWhole_ = isWhole_ && regroupings_ == Transform::regroupings();
  if (!isWhole_) Collect();
  for (Seat& seat : seats_) Follow(seat);
  for (Thing& thing : *things_) Refresh(thing);
  isWhole_ = isFresh_ = true;
  return things_;
}

void Scenery::Collect() {
  regroupings_ = Transform::regroupings();
  seats_.clear();
  things_->clear();
  // Most stand beside others: what is above them is the same, from the root down.
  std::vector<const Transform*> way;
  std::vector<std::uint32_t> seats;  // on the way to the last one
  for (Renderer* const renderer : Renderer::all()) {
    way.clear();
    for (const Transform* at = &renderer->transform(); at; at = at->parent()) way.push_back(at);
    std::ranges::reverse(way);
    std::size_t known = 0;
    while (known < std::min(way.size(), seats.size()) && seats_[seats[known]].transform == way[known]) ++known;
    seats.resize(known);
    for (; known < way.size(); ++known) {
      seats_.push_back({way[known], known > 0 ? seats[known - 1] : kNone});
      seats.push_back(static_cast<std::uint32_t>(seats_.size() - 1));
    }
    things_->push_back({renderer, seats.back()});
  }
}

void Scenery::Follow(Seat& seat) {
  const Seat* const parent = seat.above == kNone ? nullptr : &seats_[seat.above];
  const Placement& now = *seat.transform;
  seat.moved = !isWhole_ || (parent && parent->moved) || seat.placement != now;
  if (!seat.moved) return;
  seat.placement = now;
  seat.toWorld = Matrix::LocalToParent(now);
  if (parent) seat.toWorld = parent->toWorld * seat.toWorld;
}

void Scenery::Refresh(Thing& thing) {
  const Renderer& renderer = *thing.renderer;
  thing.layer = renderer.object().layer;
  thing.castsShadows = renderer.castShadows;
  const Seat& seat = seats_[thing.seat];
  const bool inWorld = renderer.inWorld();
  if (seat.moved || thing.inWorld != inWorld) {
    thing.inWorld = inWorld;
    thing.place = inWorld ? Matrix() : seat.toWorld;
    thing.mirrored = thing.place.Mirrors();
    thing.position = {seat.toWorld.m[12], seat.toWorld.m[13], seat.toWorld.m[14]};
  }
  thing.bounds = renderer.BoundsAt(thing.place);
}

}  // namespace engine
