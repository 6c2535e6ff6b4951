/*
 * Draws cells of a map into a mask and checks what shaders get to see of it, how the meshes are
 * built, and which texture format is taken. The tests hand lists of places to
 * UpdateMeshes_Vector3; MaskAt then renders, copies the mask and reads one pixel. Where nothing
 * can be drawn, the pixel checks are skipped, while those of keywords, meshes and formats still
 * count.
 */
#include "render/environment/war_fog.h"

#include "engine/graphics/gpu.h"
#include "tests/support/world.h"

namespace {

using engine::Gpu;
using engine::Shader;
using engine::Texture;
using engine::Vector3;
using engine::Vector4;

/// A map of 20 by 20 units whose cells are seen where a test says so.
class FogOfWar : public support::World {
 protected:
  FogOfWar() {
    Gpu::Open();
    fog.origin = {10, 0, 20};
    fog.size = {20, 0, 20};
    fog.matInternal = &seen;
    fog.matEdge = &border;
    fog.radiusInternal = fog.radiusInternalEdge = 3;
  }
  ~FogOfWar() override { Gpu::Close(); }

  /// What the mask says there, red and green; nothing when this machine cannot draw.
  std::optional<std::pair<int, int>> MaskAt(Vector3 place) {
    engine::Camera::RenderAll();
    Texture plain(fog.rt()->width(), fog.rt()->height());
    // The mask may have two channels, but the copy has four bytes a pixel, which the index below
    // counts on. That index also uses the width for both directions, so the mask must be square.
    Gpu::Copy(fog.rt(), plain);
    const auto read = Gpu::Read(plain);
    if (!read) return std::nullopt;
    const Vector3 at = fog.WorldToUV_Pos(place);
    const auto pixel = [&](float share) { return static_cast<std::size_t>(share * static_cast<float>(plain.width())); };
    const std::uint8_t* const found =
        read->pixels().data() + 4 * (pixel(at.z) * static_cast<std::size_t>(plain.width()) + pixel(at.x));
    return std::pair<int, int>(found[0], found[1]);
  }

  support::LogCapture log;
  // The border is a copy of the first material, so the order of these two matters.
  engine::Material seen{Shader::Find("Fog/Mask")}, border{seen};
  WarFog& fog = engine::Scene::Create("map").Add<WarFog>();
};

TEST_F(FogOfWar, ShowsShadersWhatWasSeen) {
  EXPECT_FALSE(Shader::globals.enabled("_FOG_MASK")) << "there is no mask yet";
  // Only the edge is tinted green, so the second channel tells an edge cell from an inner one.
  border.Set("_TintColor", engine::Color{0, 1, 0, 1});
  fog.UpdateMeshes_Vector3({{14, 0, 24}}, {{24, 0, 34}});
  EXPECT_TRUE(Shader::globals.enabled("_FOG_MASK"));
  EXPECT_EQ(Shader::globals.Get<Vector4>("_FogOrigin"), (Vector4{10, 0, 20, 0}));
  if (!MaskAt({14, 0, 24})) GTEST_SKIP() << "this machine cannot draw";
  EXPECT_EQ(MaskAt({14, 0, 24}), std::pair(255, 0));
  EXPECT_EQ(MaskAt({24, 0, 34}), std::pair(255, 255)) << "an edge cell is seen, and keeps clouds away";
  EXPECT_EQ(MaskAt({14, 0, 34}), std::pair(0, 0));
  // Empty lists must wipe the mask, not leave the last picture.
  fog.UpdateMeshes_Vector3({}, {});
  EXPECT_EQ(MaskAt({14, 0, 24}), std::pair(0, 0));
  fog.SetEnabled(false);
  EXPECT_FALSE(Shader::globals.enabled("_FOG_MASK"));
}

TEST_F(FogOfWar, MakesCellsOfEitherShape) {
  const auto count = [](const engine::Mesh& mesh) {
    return std::pair(mesh.geometry().vertices.size(), mesh.geometry().parts[0].size());
  };
  // A hexagon takes 6 vertices and 12 indices, a quad 4 and 6. The inner mesh covers the edge
  // cells too: 3 + 2 places make 30 and 60 as hexagons, 20 and 30 as quads. The edge mesh is made
  // of quads in either case.
  const WarFog::Places cells(3), edge(2), outline(4);
  fog.UpdateMeshes_Vector3(cells, edge, &outline, &edge);
  EXPECT_EQ(count(fog.meshInternal()), std::pair(30ul, 60ul));
  EXPECT_EQ(count(fog.meshEdge()), std::pair(8ul, 12ul));
  EXPECT_EQ(count(fog.meshLockEdge()), std::pair(24ul, 48ul));
  EXPECT_EQ(count(fog.meshUnlockEdge()), std::pair(12ul, 24ul));
  fog.elemShape = WarFog::ElemShape::Quad;
  fog.UpdateMeshes_Vector3(cells, edge, &edge, &edge);
  EXPECT_EQ(count(fog.meshInternal()), std::pair(20ul, 30ul));
  // Two places were given this time, yet the count is still that of the four before: with quads
  // the outline is not built anew.
  EXPECT_EQ(count(fog.meshLockEdge()), std::pair(24ul, 48ul)) << "outlines are made of hexagons only";
}

TEST_F(FogOfWar, TakesWhatTheDeviceCanDrawInto) {
  Gpu::undrawable.insert(Texture::Format::RedGreen);
  EXPECT_EQ(fog.CreateRT(true).format(), Texture::Format::Rgba);
  // The device could draw two channels again by now, but false asks for no new mask, and so the
  // old format stays until the next call with true.
  Gpu::undrawable.clear();
  EXPECT_EQ(fog.CreateRT(false).format(), Texture::Format::Rgba) << "the mask stays";
  EXPECT_EQ(fog.CreateRT(true).format(), Texture::Format::RedGreen);
}

}  // namespace
