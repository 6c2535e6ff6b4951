#pragma once

#include <algorithm>
#include <map>
#include <memory>

#include "engine/graphics/camera.h"
#include "render/environment/render_queue_water.h"
#include "render/environment/water_setting.h"

/// The surface of a brook or a lake: before a camera draws it, cameras of its own draw what it mirrors, and what is
/// below it. Lesser qualities do that once, or show a picture instead. The waters of one height may share a material.
class Water final : public engine::Component {
 public:
  using WaterMode = WaterLook::WaterMode;
  using LightMode = WaterLook::LightMode;
  enum class Quality { Hight, Medium_Static, Medium_Cubemap, Low, Disable };

  WaterMode m_WaterMode = WaterMode::Reflective;
  LightMode m_LightMode = LightMode::Diffuse;
  Quality m_Quality = Quality::Hight;
  int m_TextureSize = 256;           // pixels on a side
  float m_ClipPlaneOffset = 0.07f;   // above the surface; what is lower is not mirrored
  bool m_ReplaceSceneShade = false;  // mirrors with a cheaper shader
  float Speed = 1;                   // 0.05 to 5
  engine::Vector4 m_MoveDirection{0.002f, 0.006f, -0.01f, 0.03f};
  engine::Ptr<engine::Texture> m_ReflectForLowQuality;
  engine::Ptr<engine::Transform> _StaticReflexCameraPos;
  std::uint32_t m_ReflectLayers = 0, m_RefractLayers = 0;  // a bit for each layer that is seen

  void changeQuality(Quality quality);
  void changeMode();
  void changeLightMode();
  WaterMode GetWaterMode() const { return m_WaterMode; }
  Quality GetWaterQuality() const { return m_Quality; }

  const engine::Texture* reflection() const { return reflectionTexture_.get(); }
  const engine::Texture* refraction() const { return refractionTexture_.get(); }
  engine::Vector4 texOffsets() const { return texOffsets_; }

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("m_WaterMode", self.m_WaterMode);
    field("m_LightMode", self.m_LightMode);
    field("m_Quality", self.m_Quality);
    field("m_TextureSize", self.m_TextureSize);
    field("m_ClipPlaneOffset", self.m_ClipPlaneOffset);
    field("m_ReplaceSceneShade", self.m_ReplaceSceneShade);
    field("Speed", self.Speed);
    field("m_MoveDirection", self.m_MoveDirection);
    field("m_ReflectForLowQuality", self.m_ReflectForLowQuality);
    field("_StaticReflexCameraPos", self._StaticReflexCameraPos);
    field("m_ReflectLayers", self.m_ReflectLayers);
    field("m_RefractLayers", self.m_RefractLayers);
  }

 private:
  /// The hidden cameras that draw for one of the scene's.
  struct Cameras {
    engine::Ptr<engine::Camera> eye, reflection, refraction;
  };
  using Picture = std::unique_ptr<engine::Texture>;

  engine::Material* material() const;
  int textureSize() const { return std::clamp(m_TextureSize, 1, engine::Texture::kLargest); }
  void OnWillRenderObject(engine::Camera& eye);
  void DrawForEye(engine::Camera& eye);
  void DrawReflection(const engine::Camera& eye, engine::Camera& mirror);
  void DrawRefraction(const engine::Camera& eye, engine::Camera& below);
  void DrawStatic(const engine::Camera& eye);
  void DrawAround(const engine::Camera& eye);
  engine::Camera& StaticCamera(const engine::Camera& eye, const engine::Transform& place);
  /// Draws with the layers, the shader and the target that a picture needs; `chosen` says what alone is mirrored.
  void Draw(engine::Camera& camera, engine::Texture& target, std::uint32_t layers, RenderQueue_Water* chosen = nullptr);
  void CopyModes(const engine::Camera& from, engine::Camera& to) const;
  static void Prepare(Picture& picture, int width, int height);

  engine::Ptr<engine::Renderer> renderer_;
  engine::Ptr<RenderQueue_Water> renderQueue_;
  std::uint32_t reflectLayers_ = 0;  // in force
  std::map<const engine::Camera*, Cameras> cameras_;
  engine::Ptr<engine::Camera> staticCamera_;
  Picture reflectionTexture_, refractionTexture_, cubemap_;
  engine::Matrix firstViewProj_;  // of the static camera
  engine::Vector4 texOffsets_;
};
