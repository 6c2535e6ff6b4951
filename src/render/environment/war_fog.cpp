/*
 * Turns lists of cell positions into flat meshes, has a hidden camera render two of them into a
 * texture, and hands that texture and its placement to the shaders as globals.
 * UpdateMeshes_Vector3 makes the camera, the texture and the objects when they are first needed,
 * then refills the meshes. EnableFogGlobal does nothing before the texture exists, so CreateRT
 * calls it again after making one. Vertices are stored relative to `origin`, which ties the
 * meshes, the camera and the published placement together.
 */
#include "render/environment/war_fog.h"

#include "common/log/game_debug_log.h"
#include "engine/animation/animation.h"
#include "engine/graphics/gpu.h"
#include "engine/scene/scene.h"

using engine::Shader;
using engine::Texture;
using engine::Vector3;
using Game::Common::GameDebugLog;

namespace {

constexpr int kLayer = 30;            // which only the fog's camera draws
constexpr float kCameraHeight = -64;  // far below the map, where nothing else is

/// Flat shapes of size 1.
engine::Geometry Shape(std::initializer_list<engine::Vector2> corners, std::vector<std::uint32_t> triangles) {
  engine::Geometry shape;
  for (const engine::Vector2 at : corners) {
    // A corner's second coordinate becomes z, so shapes lie flat; adding a half takes corners from
    // -0.5..0.5 to texture coordinates 0..1.
    shape.vertices.push_back({{at.x, 0, at.y}, engine::kUp, {at.x + 0.5f, at.y + 0.5f}});
  }
  shape.parts[0] = std::move(triangles);
  return shape;
}
const engine::Geometry& Quad() {
  static const engine::Geometry quad =
      Shape({{-0.5f, -0.5f}, {-0.5f, 0.5f}, {0.5f, -0.5f}, {0.5f, 0.5f}}, {0, 1, 2, 1, 3, 2});
  return quad;
}
const engine::Geometry& Hex() {
  constexpr float kWide = 0.4330127f;  // a quarter of the square root of 3
  static const engine::Geometry hex =
      Shape({{0, 0.5f}, {kWide, 0.25f}, {kWide, -0.25f}, {0, -0.5f}, {-kWide, -0.25f}, {-kWide, 0.25f}},
            {0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5});
  return hex;
}

}  // namespace

void WarFog::OnEnable() {
  if (camWarFog_) camWarFog_->SetEnabled(true);
  EnableFogGlobal();
}
void WarFog::OnDisable() {
  if (camWarFog_) camWarFog_->SetEnabled(false);
  DisableFogGlobal();
}

void WarFog::EnableFogGlobal() {
  if (!rt_) return;
  Shader::globals.Set("_FogTex", rt_.get());
  Publish();
  Shader::globals.Enable("_FOG_MASK");
  GameDebugLog::Log("EnableFogGlobal");
}
// Turns off the keyword alone; the mask and the other globals stay as they are.
void WarFog::DisableFogGlobal() {
  Shader::globals.Enable("_FOG_MASK", false);
  GameDebugLog::Log("DisableFogGlobal");
}
void WarFog::Publish() const {
  Shader::globals.Set("_FogGScale", _FogGScale);
  Shader::globals.Set("_FogOrigin", engine::Vector4{origin.x, origin.y, origin.z, 0});
  Shader::globals.Set("_FogSize", engine::Vector4{size.x, size.y, size.z, 0});
}

Texture::Format WarFog::GetBestRTFormat() {
  return engine::Gpu::DrawsInto(Texture::Format::RedGreen) ? Texture::Format::RedGreen : Texture::Format::Rgba;
}
// With `destoryOld` false an existing mask is returned as it is, so a changed `resolution` takes
// effect on the next call with true. That call ends the old texture's life, and references
// returned earlier with it, which is why the camera and the globals are given the new one here.
Texture& WarFog::CreateRT(bool destoryOld) {
  if (destoryOld) rt_ = nullptr;
  if (rt_) return *rt_;
  rt_ = std::make_unique<Texture>(static_cast<int>(resolution.x), static_cast<int>(resolution.y), GetBestRTFormat());
  if (camWarFog_) camWarFog_->target = rt_.get();
  if (activeAndEnabled()) EnableFogGlobal();
  return *rt_;
}
void WarFog::DrawClear() {
  if (rt_ && matClear) engine::Gpu::Copy(nullptr, *rt_, matClear.get());
}

void WarFog::CreateCam() {
  if (!camWarFog_) {
    camWarFog_ = &object().AddChild("WarFogCam").Add<engine::Camera>();
    camWarFog_->cullingMask = 1u << kLayer;
    camWarFog_->orthographic = true;
    camWarFog_->farPlane = 10;
    camWarFog_->clear = engine::Camera::Clear::Color;
    camWarFog_->highDynamicRange = camWarFog_->antiAliasing = false;
    camWarFog_->order = -1000;  // the map is drawn with this frame's mask
    // The camera may be made while the component is off; OnEnable then turns it on later.
    camWarFog_->SetEnabled(activeAndEnabled());
  }
  // From here on the values are set again on each call, so a changed `size` or colour reaches an
  // existing camera.
  camWarFog_->background = colorClear;
  // For a size of 40 by 40, a half-extent of 20 around the local point (20, 20) covers 0 to 40 on
  // both axes. Using x alone relies on the fog being square.
  camWarFog_->orthographicSize = size.x / 2;
  camWarFog_->transform().SetLocalEulerAngles({90, 0, 0});
  camWarFog_->transform().localPosition = {size.x / 2, kCameraHeight, size.z / 2};
}

void WarFog::CreateGOForWarFog(Shown& shown, const char* name, const char* mesh, engine::Material* material) {
  engine::SceneObject& made = object().AddChild(name);
  made.layer = kLayer;
  shown.mesh.name = mesh;
  shown.renderer = &made.Add<engine::Renderer>();
  shown.renderer->castShadows = shown.renderer->receiveShadows = false;
  shown.renderer->SetSharedMaterial(material);
  // The renderer gets the address of the mesh inside `shown`, so refilling that mesh is enough
  // later on, and `shown` must stay where it is.
  shown.renderer->mesh = &shown.mesh;
}

void WarFog::CreateGOs() {
  CreateCam();
  // The four objects are made together, so the first one's renderer stands for all of them.
  if (!internal_.renderer) {
    camWarFog_->target = &CreateRT(false);
    CreateGOForWarFog(internal_, "WarFogInternal", "war fog internal", matInternal.get());
    CreateGOForWarFog(edge_, "WarFogEdge", "war fog edge", matEdge.get());
    CreateGOForWarFog(lockEdge_, "WarFogLockEdge", "war fog lock edge", matLockEdge.get());
    CreateGOForWarFog(unlockEdge_, "WarFogUnLockEdge", "war fog unlock edge", matLockEdge.get());
    // CreateGOForWarFog put these on the mask's layer; left there, they would be drawn into the
    // mask.
    lockEdge_.renderer->object().layer = unlockEdge_.renderer->object().layer = 0;  // the player sees these
    auto& animation = unlockEdge_.renderer->object().Add<engine::Animation>();
    if (clipLockEdgeMatFade) {
      animation.Add(*clipLockEdgeMatFade);
      animation.Play(clipLockEdgeMatFade->name);
    }
  }
  for (const Shown* each : {&internal_, &edge_}) {
    each->renderer->transform().localPosition = {0, kCameraHeight - 1, 0};
  }
  // Vertices are relative to `origin`, which includes the padding, so the padding is taken off
  // again. With the object at x = 0, padding 2 and origin -2, a cell at 5 is stored as 7 and shown
  // at 5.
  for (const Shown* each : {&lockEdge_, &unlockEdge_}) {
    each->renderer->transform().localPosition = {-padding, lockEdgeYOffset, -padding};
  }
}

void WarFog::UpdateMeshes_Vector3(const Places& posInternalList, const Places& posEdgeList,
                                  const Places* posLockEdgeList, const Places* posUnlockEdgeList) {
  GameDebugLog::Log("WarFog.UpdateMeshes_Vector3");
  CreateGOs();
  const bool hex = elemShape == ElemShape::Hex;
  // Edge cells go into the inner mesh too, in a size of their own; the edge mesh below adds a
  // larger quad around each.
  const Cells cells[] = {{posInternalList, radiusInternal}, {posEdgeList, radiusInternalEdge}};
  FillMesh(cells, hex ? Hex() : Quad(), internal_.mesh);
  const Cells around[] = {{posEdgeList, radiusEdge}};
  FillMesh(around, Quad(), edge_.mesh);
  for (const auto& [places, shown] : {std::pair(posLockEdgeList, &lockEdge_), {posUnlockEdgeList, &unlockEdge_}}) {
    // An empty list clears an outline, while null leaves it alone. Outlines are filled for
    // hexagonal cells only.
    if (!hex || !places) continue;
    const Cells outline[] = {{*places, radiusLockEdge}};
    FillMesh(outline, Hex(), shown->mesh);
  }
}

void WarFog::UpdateMeshes() {
  const auto places = [](const std::vector<engine::Ptr<engine::Transform>>& markers) {
    Places found;
    for (const auto& marker : markers) {
      // Markers that are unset or gone are skipped.
      if (marker) found.push_back(marker->position());
    }
    return found;
  };
  UpdateMeshes_Vector3(places(tranInternalList), places(tranEdgeList));
}

void WarFog::FillMesh(std::span<const Cells> lists, const engine::Geometry& shape, engine::Mesh& mesh) const {
  engine::Geometry& geometry = mesh.Change();
  geometry.Clear();
  for (const auto& [places, scale] : lists) {
    for (const Vector3 place : places) {
      // Indices of a shape count from its own first vertex. The second hexagon starts at vertex 6,
      // so its triangle 0, 1, 2 becomes 6, 7, 8.
      const auto first = static_cast<std::uint32_t>(geometry.vertices.size());
      for (engine::Vertex vertex : shape.vertices) {
        vertex.point = place - origin + vertex.point * scale;
        geometry.vertices.push_back(vertex);
      }
      for (const std::uint32_t corner : shape.parts[0]) geometry.parts[0].push_back(first + corner);
    }
  }
}

void WarFog::OnUpdate() {
  Publish();
  if (!bDebug) return;
  // This comes before DrawClear because it makes the mask if there is none.
  UpdateMeshes();
  DrawClear();
}
