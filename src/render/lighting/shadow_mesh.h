#pragma once

#include <vector>

#include "engine/graphics/renderer.h"

class ProjectorShadow;

/// The round shadows of a layer, as one mesh. Each frame shows those that registered in it; when none did, the last
/// ones stay.
class ShadowMesh final : public engine::Renderer {
 public:
  void RegisterGeometry(ProjectorShadow& shadow);
  void RemoveShadow(const ProjectorShadow& shadow);
  /// The objects of the shadows themselves.
  void ShowShadow(bool show);

  void OnCreate() override;
  void OnLateUpdate() override { CreateGeometry(); }
  engine::Matrix place() const override { return {}; }

 private:
  void CreateGeometry();

  std::vector<engine::Ptr<ProjectorShadow>> shadows_;
  bool isClear_ = true;  // the next one that registers begins a new list
  engine::Mesh quads_;
};
