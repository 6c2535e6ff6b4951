#pragma once

#include <vector>

#include "engine/graphics/renderer.h"

/// Shaders of figures, and switches for all of them.
class GraphicInterface {
 public:
  enum class GraphicLOD { High, Middle, Low };
  enum class ActorType { User, Mount };
  using Renderers = std::vector<engine::Ptr<engine::Renderer>>;

  /// Finds the shaders, once.
  static void CheckShader();
  static void initActorMaterialQuality(engine::SceneObject* /*actor*/, ActorType /*actorType*/) { CheckShader(); }

  // Particles between widgets: everywhere, or of some renderers.
  static void openUIEffectMode();
  static void closeUIEffectMode();
  static void openUIEffectMode(const Renderers& renderers);
  static void closeUIEffectMode(const Renderers& renderers);

  // Of all skinned parts of an actor.
  static void replaceShader(const engine::SceneObject& actor, engine::Shader* shader);
  static void replaceMatQueue(const engine::SceneObject& actor, int queue);
  static void replaceNpcShaderForBokeh(const engine::SceneObject& actor);
  static void revertNpcShaderForBokeh(const engine::SceneObject& actor);
  static void replaceCharQueueForBokeh(const engine::SceneObject& actor) { replaceMatQueue(actor, 2000); }
  static void revertCharQueueForBokeh(const engine::SceneObject& actor) { replaceMatQueue(actor, 2501); }

  static void graphicLodSwitch(GraphicLOD lod) { graphicLod_ = lod; }
  static GraphicLOD currentGraphicLod() { return graphicLod_; }

 private:
  static inline engine::Ptr<engine::Shader> userOcclutionShader_, npcShaderForBokeh_, npcShader_;
  static inline GraphicLOD graphicLod_ = GraphicLOD::High;
};
