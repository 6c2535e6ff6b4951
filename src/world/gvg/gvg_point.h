#pragma once

#include <string>
#include <vector>

#include "engine/graphics/renderer.h"

namespace Game::Logic::Gvg {

/// On each building: what shows whose it is.
class GvgBuilding final : public engine::Component {
 public:
  std::vector<engine::Ptr<engine::Renderer>> m_Renderers;

  void SetMaterial(engine::Material* material);

  static void Fields(auto& self, auto&& field) { field("m_Renderers", self.m_Renderers); }
};

/// The building of a stronghold, below the point where that stands.
class GvgPoint final : public engine::Component {
 public:
  /// Loads another building; the last one stays until the new one is there.
  void SetBuilding(const std::string& path, engine::Material* material);
  void SetMaterial(engine::Material* material);
  engine::SceneObject* building() const { return building_.get(); }

 private:
  void Show(engine::SceneObject* asset, engine::Material* material);

  std::string buildingPath_;  // of the one that is shown, or on its way
  engine::Ptr<engine::SceneObject> building_;
};

}  // namespace Game::Logic::Gvg
