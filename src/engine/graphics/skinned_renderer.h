#pragma once

#include <vector>

#include "engine/graphics/renderer.h"

namespace engine {

/// Shows a mesh that bends with its bones. Where the bones are when it is created is where the mesh was made for.
class SkinnedRenderer final : public Renderer {
 public:
  std::vector<Ptr<Transform>> bones;  // as the mesh's weights number them; a missing one moves nothing
  Ptr<Transform> rootBone;            // what the bounds follow; none: this object
  bool updateWhenOffscreen = false;   // for who asks: it is bent when a camera sees it

  /// Other bones; where they are now is where the mesh was made for.
  void SetBones(std::vector<Ptr<Transform>> newBones);
  const Ptr<Mesh>& sharedMesh() const { return original_; }
  void SetSharedMesh(Mesh* mesh);

  void OnCreate() override;
  Bounds localBounds() const override;
  void OnWillDraw(const Camera& camera, const Matrix& place) override;

  static void Fields(auto& self, auto&& field) {
    Renderer::Fields(self, field);
    field("bones", self.bones);
    field("rootBone", self.rootBone);
    field("updateWhenOffscreen", self.updateWhenOffscreen);
  }

 private:
  Ptr<Mesh> original_;
  Mesh bent_;
  std::vector<Matrix> rest_;  // from this object into each bone, when it was created
};

}  // namespace engine
