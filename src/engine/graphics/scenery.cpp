#include "engine/graphics/scenery.h"

#include "engine/graphics/renderer.h"

namespace engine {

std::shared_ptr<const std::vector<Scenery::Thing>> Scenery::things() const {
  if (things_) return things_;
  auto things = std::make_shared<std::vector<Thing>>();
  things->reserve(Renderer::all().size());
  // The parts of a figure hang side by side: what is above them is the same.
  const Transform* parent = nullptr;
  Matrix above;
  for (Renderer* const renderer : Renderer::all()) {
    const Transform& transform = renderer->transform();
    if (transform.parent() != parent) {
      parent = transform.parent();
      above = parent ? Matrix::LocalToWorld(*parent) : Matrix();
    }
    const Matrix own = above * Matrix::LocalToParent(transform);
    Thing& thing = things->emplace_back();
    thing.renderer = renderer;
    thing.layer = renderer->object().layer;
    thing.castsShadows = renderer->castShadows;
    thing.position = {own.m[12], own.m[13], own.m[14]};
    if (!renderer->inWorld()) thing.place = own;
    thing.mirrored = thing.place.Mirrors();
    thing.bounds = renderer->BoundsAt(thing.place);
  }
  things_ = std::move(things);
  return things_;
}

}  // namespace engine
