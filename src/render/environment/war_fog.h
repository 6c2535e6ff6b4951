#pragma once

#include <memory>
#include <span>

#include "engine/animation/clip.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/renderer.h"

/// Hides what nobody has seen of a map that is made of cells. A camera of its own looks down on a small shape for each
/// cell and draws them into a mask; the shaders of the map find it as "_FogTex" over "_FogOrigin" and "_FogSize" while
/// "_FOG_MASK" is on. Whoever owns the map sets `origin` and `size` to a square around its cells, with `padding` on
/// each side, and calls UpdateMeshes_Vector3 whenever the fog changes.
class WarFog final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  using Places = std::vector<Vector3>;  // in the world
  enum class ElemShape { Hex, Quad };

  engine::Vector2 resolution{256, 256};                    // of the mask, pixels
  engine::Ptr<engine::AnimationClip> clipLockEdgeMatFade;  // plays on the outline of what was unlocked
  Vector3 origin, size;                                    // the fog's square: its lowest corner, and x by x
  float padding = 2;
  float _FogGScale = 4;  // how far green reaches, for the shaders
  engine::Ptr<engine::Material> matClear;
  engine::Color colorClear;
  ElemShape elemShape = ElemShape::Hex;
  engine::Ptr<engine::Material> matInternal, matEdge, matLockEdge;
  float radiusInternal = 1, radiusInternalEdge = 1;  // of a cell, and of one on the edge
  float radiusEdge = 5, radiusLockEdge = 1;          // of what surrounds the edge, and of an outline's cell
  float lockEdgeYOffset = 0.02f;                     // how far outlines float above the fog's object
  std::vector<engine::Ptr<engine::Transform>> tranInternalList, tranEdgeList;  // cells while bDebug is set
  bool bDebug = false;

  /// The cells, those on the edge, and the outlines of locked and of newly unlocked regions; null keeps the outlines.
  void UpdateMeshes_Vector3(const Places& posInternalList, const Places& posEdgeList,
                            const Places* posLockEdgeList = nullptr, const Places* posUnlockEdgeList = nullptr);
  /// Takes them from the marker lists.
  void UpdateMeshes();

  /// Shows the fog, once there is a mask.
  void EnableFogGlobal();
  void DisableFogGlobal();
  /// Makes the mask unless there is one.
  engine::Texture& CreateRT(bool destoryOld);
  /// Returns two channels where the device can draw into them.
  static engine::Texture::Format GetBestRTFormat();
  void DrawClear();

  float WorldToUV_Size(float length) const { return length / size.x; }
  Vector3 WorldToUV_Pos(Vector3 place) const { return (place - origin) / size.x; }

  const engine::Texture* rt() const { return rt_.get(); }
  const engine::Mesh& meshInternal() const { return internal_.mesh; }
  const engine::Mesh& meshEdge() const { return edge_.mesh; }
  const engine::Mesh& meshLockEdge() const { return lockEdge_.mesh; }
  const engine::Mesh& meshUnlockEdge() const { return unlockEdge_.mesh; }

  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("resolution", self.resolution);
    field("clipLockEdgeMatFade", self.clipLockEdgeMatFade);
    field("origin", self.origin);
    field("size", self.size);
    field("padding", self.padding);
    field("_FogGScale", self._FogGScale);
    field("matClear", self.matClear);
    field("colorClear", self.colorClear);
    field("elemShape", self.elemShape);
    field("matInternal", self.matInternal);
    field("matEdge", self.matEdge);
    field("matLockEdge", self.matLockEdge);
    field("radiusInternal", self.radiusInternal);
    field("radiusInternalEdge", self.radiusInternalEdge);
    field("radiusEdge", self.radiusEdge);
    field("radiusLockEdge", self.radiusLockEdge);
    field("lockEdgeYOffset", self.lockEdgeYOffset);
    field("tranInternalList", self.tranInternalList);
    field("tranEdgeList", self.tranEdgeList);
    field("bDebug", self.bDebug);
  }

 private:
  /// A mesh with the object that shows it.
  struct Shown {
    engine::Mesh mesh;
    engine::Ptr<engine::Renderer> renderer;
  };
  /// Cells that are drawn in one size.
  struct Cells {
    const Places& places;
    float scale;
  };

  void CreateCam();
  void CreateGOs();
  void CreateGOForWarFog(Shown& shown, const char* name, const char* mesh, engine::Material* material);
  void FillMesh(std::span<const Cells> lists, const engine::Geometry& shape, engine::Mesh& mesh) const;
  void Publish() const;

  std::unique_ptr<engine::Texture> rt_;
  engine::Ptr<engine::Camera> camWarFog_;
  Shown internal_, edge_, lockEdge_, unlockEdge_;
};
