#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/renderer.h"

/// Draws what never moves in a few large pieces.
class MeshBatchUtil {
 public:
  /// Joins the small meshes below `root`, into one piece for each material.
  static void CombineMesh(engine::SceneObject* root);
};

/// Joins the meshes of renderers, as they stand in the world.
class MergeMesh {
 public:
  using Renderers = std::vector<engine::Ptr<engine::Renderer>>;

  static engine::Mesh& CombineMeshs(const Renderers& filters, engine::Mesh& target);
  static std::unique_ptr<engine::Mesh> CombineMeshs(const Renderers& filters);
  static engine::Mesh& CombineMeshs(engine::Renderer& filter, engine::Mesh& target);
  /// Joins all below `combineMesh` into the mesh of `newMesh`.
  static void CombineMeshs(engine::SceneObject& newMesh, engine::SceneObject& combineMesh);
};

/// Makes a scene cheap to draw once it is loaded.
class ApplicationOptimization {
 public:
  static void EnterScene() {}
  static void CombineSceneMesh();
  /// Takes shadows from it and from all below: none is cast or received.
  static void ErgodicNode(const engine::Transform& transform);
};
