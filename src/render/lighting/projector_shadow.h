#pragma once

#include <array>

#include "engine/graphics/shader.h"
#include "engine/scene/scene_object.h"

/// A round shadow on the ground under its object, for devices and figures without real ones. It is off until somebody
/// enables it; ShadowManager draws all that are on.
class ProjectorShadow final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;

  bool useRay = false;                            // lies on what is below; otherwise level with the object
  std::uint32_t mLayerMask = 0;                   // what counts as ground
  engine::Ptr<engine::Material> mShadowMaterial;  // without one there is no shadow
  engine::Ptr<engine::Transform> mParentTrans;    // whose shadow it is, for the log

  void SetProjectorShadowEnable(bool isEnable) { SetEnabled(isEnable); }

  void OnCreate() override { SetEnabled(false); }
  void OnUpdate() override;
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) {
    field("useRay", self.useRay);
    field("mLayerMask", self.mLayerMask);
    field("mShadowMaterial", self.mShadowMaterial);
    field("mParentTrans", self.mParentTrans);
  }

 private:
  bool CalculateShadowGeometry();
  void CalculateShadowGeometry_Flat();
  void Complain(std::size_t corner, Vector3 origin, Vector3 hitPoint) const;

  std::array<Vector3, 4> quadPoint_;    // in the world, clockwise from above
  std::optional<Vector3> oldPosition_;  // where the corners were computed
};
