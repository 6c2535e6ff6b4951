#pragma once

#include <map>
#include <vector>

#include "engine/scene/scene_object.h"

/// What a water mirrors, when that is not everything: these objects go into a layer of their own while it looks.
class RenderQueue_Water final : public engine::Component {
 public:
  std::vector<engine::Ptr<engine::Transform>> _layerObjLst;  // none inside another

  void setLayer(int layer);
  /// Puts them back to where they were.
  void resetLayer();

  static void Fields(auto& self, auto&& field) { field("_layerObjLst", self._layerObjLst); }

 private:
  void Change(engine::Transform& at, int layer);

  std::vector<std::pair<engine::Ptr<engine::SceneObject>, int>> changeLayerLst_;  // with the layers they had
};
