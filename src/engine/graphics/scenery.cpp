#include "engine/graphics/scenery.h"

#include <algorithm>

#include "engine/graphics/renderer.h"

namespace engine {
namespace {

constexpr std::uint32_t kNone = ~0u;

bool Shows(const Renderer& renderer, bool mirrored, const Scenery::Look& look) {
  const std::size_t count = look.materials.size();
  if (renderer.mesh.get() != look.mesh.get() || renderer.sortingOrder != look.sortingOrder ||
      mirrored != look.mirrored || renderer.sharedMaterials().size() != count) {
    return false;
  }
  for (std::size_t i = 0; i < count; ++i) {
    if (renderer.drawnMaterial(i) != look.materials[i].get()) return false;
  }
  return true;
}

}  // namespace

std::shared_ptr<const std::vector<Scenery::Thing>> Scenery::things() const {
  if (isFresh_) return things_;
  if (things_.use_count() > 1) things_ = std::make_shared<std::vector<Thing>>(*things_);  // somebody draws the others
  isWhole_ = isWhole_ && regroupings_ == Transform::regroupings();
  if (!isWhole_) Collect();
  // They lie all over the memory: what comes soon is asked for early.
  constexpr std::size_t kAhead = 8;
  for (std::size_t i = 0; i < seats_.size(); ++i) {
    if (i + kAhead < seats_.size()) __builtin_prefetch(&seats_[i + kAhead].transform->localPosition);
    Follow(seats_[i]);
  }
  std::vector<Thing>& things = *things_;
  for (std::size_t i = 0; i < things.size(); ++i) {
    if (i + 2 * kAhead < things.size()) {
      const Renderer& later = *things[i + 2 * kAhead].renderer;
      __builtin_prefetch(&later.mesh);
      __builtin_prefetch(&later.castShadows);
      __builtin_prefetch(&later.shared_);
    }
    if (i + kAhead < things.size()) __builtin_prefetch(&things[i + kAhead].renderer->object().layer);
    Refresh(things[i]);
  }
  isWhole_ = isFresh_ = true;
  return things_;
}

void Scenery::ForgetOldLooks() {
  if (looks_.size() < 2 * Renderer::all().size() + 100) return;
  looks_.clear();
  known_.clear();
  Forget();
}

std::uint32_t Scenery::LookOf(const Renderer& renderer, bool mirrored) {
  std::uint32_t& last = renderer.look_;  // mostly still the same
  if (last < looks_.size() && Shows(renderer, mirrored, looks_[last])) return last;
  const Mesh* const mesh = renderer.mesh.get();
  for (auto [at, end] = known_.equal_range(mesh); at != end; ++at) {
    if (Shows(renderer, mirrored, looks_[at->second])) return last = at->second;
  }
  last = static_cast<std::uint32_t>(looks_.size());
  known_.emplace(mesh, last);
  Look& look = looks_.emplace_back(Look{mesh, {}, renderer.sortingOrder, mirrored});
  for (std::size_t i = 0; i < renderer.sharedMaterials().size(); ++i) {
    look.materials.emplace_back(renderer.drawnMaterial(i));
  }
  return last;
}

void Scenery::Collect() {
  regroupings_ = Transform::regroupings();
  seats_.clear();
  things_->clear();
  for (Renderer* const renderer : Renderer::all()) things_->push_back({renderer, SeatOf(renderer->transform())});
}

std::uint32_t Scenery::SeatOf(const Transform& transform) {
  if (transform.seat_ < seats_.size() && seats_[transform.seat_].transform == &transform) return transform.seat_;
  const std::uint32_t above = transform.parent() ? SeatOf(*transform.parent()) : kNone;
  seats_.push_back({&transform, above});
  return transform.seat_ = static_cast<std::uint32_t>(seats_.size() - 1);
}

void Scenery::Follow(Seat& seat) {
  const Seat* const parent = seat.above == kNone ? nullptr : &seats_[seat.above];
  const Placement& now = *seat.transform;
  seat.moved = !isWhole_ || (parent && parent->moved) || seat.placement != now;
  if (!seat.moved) return;
  seat.placement = now;
  const Matrix toParent = Matrix::LocalToParent(now);
  seat.toWorld = parent ? parent->toWorld * toParent : toParent;
}

void Scenery::Refresh(Thing& thing) {
  const Renderer& renderer = *thing.renderer;
  const Seat& seat = seats_[thing.seat];
  thing.layer = renderer.object().layer;
  thing.castsShadows = renderer.castShadows;
  const bool inWorld = renderer.inWorld();
  if (seat.moved || thing.inWorld != inWorld) {
    thing.inWorld = inWorld;
    thing.place = inWorld ? Matrix() : seat.toWorld;
    thing.mirrored = thing.place.Mirrors();
    thing.position = {seat.toWorld.m[12], seat.toWorld.m[13], seat.toWorld.m[14]};
  }
  thing.look = LookOf(renderer, thing.mirrored);
  thing.bounds = renderer.BoundsAt(thing.place);
}

}  // namespace engine
