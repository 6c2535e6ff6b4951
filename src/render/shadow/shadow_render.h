#pragma once

#include <memory>

#include "engine/graphics/camera.h"
#include "engine/scene/scene_object.h"
#include "render/quality/quality_bound.h"

/// The shadows of what moves around one target, the player's figure: before the camera beside it draws, a camera of its
/// own draws them as the light sees them. Shaders find the map as "_ShadowMapTex" and "_LightViewProj" while
/// "USE_SHADOW_EFFECT" is on, which is as long as any of these components is open.
class ShadowRender final : public engine::Component, public IQualityBound {
 public:
  enum class ShadowQuality { High, Medium, Low };
  enum class ResolutionQuality { High, Medium, Low };
  enum class WrapMode { Repeat, Clamp };  // beyond the edges of the map

  float _viewSize = 6;                             // half the height of what the light sees, units
  float _farClipPlane = 20, _nearClipPlane = -10;  // it also sees what is behind it
  float _fieldOfView = 45, _depth = 0;             // of the light's camera
  float _orthographicSize = 10;                    // until _viewSize replaces it
  float _bias = 0;                                 // -1 to 1
  engine::Vector3 _Offset{0, 1, 0};                // from the target to the middle of the view
  engine::Vector3 _lightDirection{45, -23, -20};   // degrees
  engine::Ptr<engine::Transform> _centerTarget;
  std::uint32_t _ShadowLayers = 0;  // a bit for each layer that casts shadows
  float _shadowAlpha = 0.5f;        // how dark they are, 0 to 1
  bool _useSoftShadow = false;
  bool _addRsvDrawCall = false;  // somebody else hands the map to the shaders
  float _edgePixelSize = 2;      // a border in which nothing is drawn, or its shadows would have no end
  int _showmapSize = 1024;       // pixels on a side
  WrapMode _wrapMode = WrapMode::Clamp;

  void OpenShadow(engine::Transform* target, bool defaultAlpha);
  void CloseShadow(bool destorySMRT);
  void setShadowQuality(ShadowQuality quality, bool isAuto);
  void setUIShadowQuality(ShadowQuality quality, bool isAuto);
  void changeResolution(ResolutionQuality) { _showmapSize = 1024; }
  void setLightDirection(engine::Vector3 direction) { _lightDirection = direction; }
  void setVisiableLayer(std::uint32_t layers);
  void useSoftShadow(bool soft);
  void useAntiAliasing(int samples);
  /// Null while there is none.
  const engine::Texture* RtShowmap() const { return rtShowmap_.get(); }
  static void showGlobalShadow(bool show, bool destory);
  static void useGlobalSoftShadow(bool soft);
  static void AddShadowRender(ShadowRender& render);
  static void RemoveShadowRender(const ShadowRender& render);
  static bool IsCanCloseShadow() { return open_.empty(); }

  /// Cameras for whoever wants to clear the map, or to draw more into it. Disabled: they draw when asked.
  engine::Camera* createBackClearCamera();
  engine::Camera* createResvShadowCamera(const engine::Camera& camera);

  QualityEffect qualityEffect() const override { return QualityEffect::DynamicShadow; }
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override { CloseShadow(true); }
  void OnApplicationFocus(bool) override { oldEdgePixelSize_ = 0; }

  static void Fields(auto& self, auto&& field) {
    field("_viewSize", self._viewSize);
    field("_farClipPlane", self._farClipPlane);
    field("_nearClipPlane", self._nearClipPlane);
    field("_fieldOfView", self._fieldOfView);
    field("_depth", self._depth);
    field("_orthographicSize", self._orthographicSize);
    field("_bias", self._bias);
    field("_Offset", self._Offset);
    field("_lightDirection", self._lightDirection);
    field("_centerTarget", self._centerTarget);
    field("_ShadowLayers", self._ShadowLayers);
    field("_shadowAlpha", self._shadowAlpha);
    field("_useSoftShadow", self._useSoftShadow);
    field("_addRsvDrawCall", self._addRsvDrawCall);
    field("_edgePixelSize", self._edgePixelSize);
    field("_showmapSize", self._showmapSize);
    field("_wrapMode", self._wrapMode);
  }

 private:
  bool FindShaders();
  bool BuildShadowMap();
  void createShadowMapCamera();
  engine::Camera& CreateCamera(const std::string& name) const;
  void closeShadowEffect();
  /// Logs what is missing and ends disabled, with nothing left over.
  void UnSuport(const char* reason);
  void BeforeRender(engine::Camera& camera);
  void ClearMap();

  static inline std::vector<engine::Ptr<ShadowRender>> open_;
  static inline int made_ = 0;

  const int id_ = ++made_;  // tells its textures and cameras from another one's
  engine::Ptr<engine::Camera> cameraShadowmap_, cameraBackClear_, cameraShadowRsv_;
  std::unique_ptr<engine::Texture> rtShowmap_;
  engine::Ptr<engine::Shader> shadowShader_, shadowRsvShader_;
  int samples_ = 1;
  float oldEdgePixelSize_ = 0;  // with which the border was cleared; 0: not yet
  bool insideOpenShadow_ = false;
};
