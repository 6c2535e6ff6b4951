/*
 * Moves the listed objects and their descendants into another layer and back. setLayer notes the
 * former layer of what it moves; resetLayer restores from these notes and empties them, skipping
 * objects that are gone.
 */
#include "render/environment/render_queue_water.h"

#include "engine/graphics/scenery.h"

void RenderQueue_Water::setLayer(int layer) {
  for (const auto& each : _layerObjLst) {
    if (each) Change(*each, layer);
  }
  engine::Scenery::Forget();
}
void RenderQueue_Water::Change(engine::Transform& at, int layer) {
  changeLayerLst_.emplace_back(&at.object(), std::exchange(at.object().layer, layer));
  for (std::size_t i = 0; i < at.childCount(); ++i) Change(at.child(i), layer);
}
void RenderQueue_Water::resetLayer() {
  for (const auto& [object, layer] : changeLayerLst_) {
    if (object) object->layer = layer;
  }
  changeLayerLst_.clear();
  engine::Scenery::Forget();
}
