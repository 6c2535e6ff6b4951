/*
 * Draws a shadow map around one target with a light camera of its own, just before the camera on
 * the same object renders, and passes map, matrix and settings to shaders as global values.
 * OpenShadow sets everything up: quality, shaders, texture, light camera, then a place in the
 * shared list of open components. BeforeRender refreshes the map each frame from the public
 * fields, so changes to view, layers or direction show at the next draw. The shared list decides
 * when the global shadow switch may go off.
 */
#include "render/shadow/shadow_render.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "engine/graphics/gpu.h"
#include "engine/scene/layer.h"
#include "engine/scene/scene.h"
#include "render/quality/graphic_quality.h"

using engine::Camera;
using engine::Layer;
using engine::Shader;
using engine::Texture;

namespace {

/// From -1 to 1, as cameras draw, to 0 to 1, as textures are read.
constexpr engine::Matrix kTexBias{{0.5f, 0, 0, 0, 0, 0.5f, 0, 0, 0, 0, 0.5f, 0, 0.5f, 0.5f, 0.5f, 1}};
constexpr engine::Color kWhite{1, 1, 1, 1};  // nobody casts a shadow here
constexpr float kStep = 0.08f;               // units by which surfaces must differ, for a map with 256 distances

// Sets one bit per layer at the layer's number: layers 3 and 5 would give 8 + 32 = 40. The numbers
// must lie between 0 and 31, or the shift is undefined.
constexpr std::uint32_t Mask(std::initializer_list<Layer> layers) {
  std::uint32_t mask = 0;
  for (const Layer layer : layers) mask |= 1u << static_cast<int>(layer);
  return mask;
}

}  // namespace

void ShadowRender::AddShadowRender(ShadowRender& render) {
  // A component is listed once however often it opens, so one removal takes it out.
  if (std::ranges::find(open_, engine::Ptr(&render)) == open_.end()) open_.emplace_back(&render);
}
void ShadowRender::RemoveShadowRender(const ShadowRender& render) {
  // Entries whose component is gone leave as well. If they stayed, the list would not become empty
  // and the global switch would stay on.
  std::erase_if(open_, [&](const auto& each) { return !each || each.get() == &render; });
}
void ShadowRender::showGlobalShadow(bool show, bool /*destory*/) {
  Shader::globals.Enable("USE_SHADOW_EFFECT", show);
}
void ShadowRender::useGlobalSoftShadow(bool soft) {
  Shader::globals.Enable("SOFT_SHADOW", soft);
}

// The levels share size, view and hard shadows and differ in the layers that cast: Medium leaves
// out Monster, and the lowest keeps User and Pet. Without `isAuto` the upper two keep the present
// layers, while the lowest still sets its own. A new size takes effect when BuildShadowMap next
// runs.
void ShadowRender::setShadowQuality(ShadowQuality quality, bool isAuto) {
  _viewSize = 8;
  _wrapMode = WrapMode::Clamp;
  _showmapSize = 1024;
  _useSoftShadow = false;
  if (quality == ShadowQuality::High) {
    if (isAuto) _ShadowLayers = Mask({Layer::User, Layer::SPC, Layer::NPC, Layer::Monster, Layer::Pet});
  } else if (quality == ShadowQuality::Medium) {
    if (isAuto) _ShadowLayers = Mask({Layer::User, Layer::SPC, Layer::NPC, Layer::Pet});
  } else {
    _ShadowLayers = Mask({Layer::User, Layer::Pet});
  }
}
void ShadowRender::setUIShadowQuality(ShadowQuality /*quality*/, bool isAuto) {
  _useSoftShadow = false;
  _showmapSize = 1024;
  // Half the height, so the light sees 2.4 units from top to bottom, against 16 in
  // setShadowQuality.
  _viewSize = 1.2f;
  _wrapMode = WrapMode::Clamp;
  if (isAuto) _ShadowLayers = Mask({Layer::User, Layer::Pet});
}
void ShadowRender::setVisiableLayer(std::uint32_t layers) {
  _ShadowLayers = layers;
  if (cameraShadowmap_) cameraShadowmap_->cullingMask = layers;
}
void ShadowRender::useSoftShadow(bool soft) {
  _useSoftShadow = soft;
  useGlobalSoftShadow(soft);
}
void ShadowRender::useAntiAliasing(int samples) {
  // Kept in a field too, because BuildShadowMap hands it to each texture it makes later.
  samples_ = std::clamp(samples, 1, 8);
  if (rtShowmap_) rtShowmap_->SetSamples(samples_);
}

// --- Open and closed ------------------------------------------------------------------------------------------

void ShadowRender::OnEnable() {
  // For any border width other than 0 this makes the next BeforeRender clear the whole map again.
  oldEdgePixelSize_ = 0;
  if (auto* const camera = object().Get<Camera>()) {
    camera->beforeRender.Add(engine::Bind<&ShadowRender::BeforeRender>(this));
  }
  OpenShadow(_centerTarget.get(), false);
}
void ShadowRender::OnDisable() {
  oldEdgePixelSize_ = 0;
  if (auto* const camera = object().Get<Camera>()) {
    camera->beforeRender.Remove(engine::Bind<&ShadowRender::BeforeRender>(this));
  }
  // The texture and the light's camera stay, so enabling again can use them; CloseShadow is what
  // takes them away.
  closeShadowEffect();
  useGlobalSoftShadow(false);
}

void ShadowRender::OpenShadow(engine::Transform* target, bool defaultAlpha) {
  // Enabling the component can run OnEnable, which calls this method again. The flag makes that
  // inner call return at once, so the set-up runs once, with the new target already in place.
  if (std::exchange(insideOpenShadow_, true)) return;
  _centerTarget = target;
  SetEnabled(true);
  insideOpenShadow_ = false;
  // A refusal here ends the set-up before the component is listed or the global switch goes on.
  if (!GraphicQuality::InitQuality(*this) || !FindShaders()) return;
  if (defaultAlpha) _shadowAlpha = 0.5f;
  if (!BuildShadowMap()) return;
  AddShadowRender(*this);
  showGlobalShadow(true, false);
  // Shaders get the light that is left, not the darkness: 0.3 is sent as 0.7.
  Shader::globals.Set("_shadowAlpha", 1 - _shadowAlpha);
  Shader::globals.Set("_bias", _bias);
  useGlobalSoftShadow(_useSoftShadow);
  oldEdgePixelSize_ = 0;
}

// Shaders are kept once found, so later openings skip the search. The second one may be missing as
// long as `_addRsvDrawCall` is off.
bool ShadowRender::FindShaders() {
  if (!shadowShader_) shadowShader_ = Shader::Find("Hidden/Kestrim/Shadow/ShadowMapDepth");
  if (!shadowRsvShader_) shadowRsvShader_ = Shader::Find("Hidden/Kestrim/Shadow/ShadowRsv");
  const char* const missing = !shadowShader_                         ? "Not find 'Hidden/Kestrim/Shadow/ShadowMapDepth'"
                              : !shadowRsvShader_ && _addRsvDrawCall ? "Not find 'Hidden/Kestrim/Shadow/ShadowRsv'"
                                                                     : nullptr;
  if (missing) UnSuport(missing);
  return !missing;
}

void ShadowRender::closeShadowEffect() {
  RemoveShadowRender(*this);
  // Other open components still need the switch, so the last one to leave turns it off.
  if (open_.empty()) showGlobalShadow(false, false);
}
void ShadowRender::CloseShadow(bool destorySMRT) {
  for (const auto& camera : {cameraShadowmap_, cameraBackClear_}) {
    if (camera) camera->object().DestroyNow();
  }
  // Without `destorySMRT` the texture survives, and the next opening uses it again if size and
  // wrapping still fit.
  if (destorySMRT) rtShowmap_ = nullptr;
  closeShadowEffect();
  useGlobalSoftShadow(false);
}
void ShadowRender::UnSuport(const char* reason) {
  Game::Common::GameDebugLog::LogError(reason);
  SetEnabled(false);
  CloseShadow(true);
}

// --- The map and its cameras ----------------------------------------------------------------------------------

bool ShadowRender::BuildShadowMap() {
  const bool repeats = _wrapMode == WrapMode::Repeat;
  if (!rtShowmap_ || rtShowmap_->width() != _showmapSize || rtShowmap_->repeats != repeats) {
    // In order of preference: one channel is enough, and four are taken where the device cannot
    // draw into one.
    constexpr Texture::Format kFormats[] = {Texture::Format::Red, Texture::Format::Rgba};
    const auto* const format = std::ranges::find_if(kFormats, engine::Gpu::DrawsInto);
    if (format == std::end(kFormats)) {
      UnSuport("system supported rendertarget count < 1");
      return false;
    }
    const int side = std::clamp(_showmapSize, 1, engine::Gpu::info().largestTexture);
    rtShowmap_ = std::make_unique<Texture>(side, side, *format);
    rtShowmap_->name = "shadow map " + std::to_string(id_);
    rtShowmap_->repeats = repeats;
    rtShowmap_->SetSamples(samples_);
  }
  if (!cameraShadowmap_) createShadowMapCamera();
  // Set on every call, because the texture may be new while the camera was kept.
  cameraShadowmap_->target = rtShowmap_.get();
  return true;
}

Camera& ShadowRender::CreateCamera(const std::string& name) const {
  Camera& camera = engine::Scene::Create(name).Add<Camera>();
  camera.SetEnabled(false);  // it draws when asked
  camera.clear = Camera::Clear::Color;
  camera.background = kWhite;
  camera.target = rtShowmap_.get();
  return camera;
}

void ShadowRender::createShadowMapCamera() {
  cameraShadowmap_ = &CreateCamera("Shadow map Camera id" + std::to_string(engine::Clock::frame()));
  cameraShadowmap_->object().KeepAcrossLoads();
  cameraShadowmap_->orthographic = true;
  cameraShadowmap_->orthographicSize = _orthographicSize;
  cameraShadowmap_->fieldOfView = _fieldOfView;
  cameraShadowmap_->order = _depth;
  cameraShadowmap_->replacement = shadowShader_;
  cameraShadowmap_->replacedType = "Opaque";
}
Camera* ShadowRender::createBackClearCamera() {
  if (!cameraBackClear_) {
    cameraBackClear_ = &CreateCamera("Background Clear Camera id" + std::to_string(id_));
    // With no layer to draw, rendering this camera just fills its target with white.
    cameraBackClear_->cullingMask = 0;
  }
  return cameraBackClear_.get();
}
// Made once, as a child of the given camera and with its lens. While it exists, later calls return
// it unchanged, whatever camera they pass.
Camera* ShadowRender::createResvShadowCamera(const Camera& camera) {
  if (!cameraShadowRsv_) {
    cameraShadowRsv_ = &CreateCamera("Rsv Shadow Camera id" + std::to_string(id_));
    cameraShadowRsv_->transform().SetParent(&camera.transform(), false);
    cameraShadowRsv_->CopyLens(camera);
    cameraShadowRsv_->cullingMask = Mask({Layer::PointToObject});
  }
  return cameraShadowRsv_.get();
}

// --- Each frame -----------------------------------------------------------------------------------------------

void ShadowRender::BeforeRender(Camera&) {
  if (!cameraShadowmap_ || !_centerTarget || !rtShowmap_) return;
  Camera& light = *cameraShadowmap_;
  light.orthographicSize = _viewSize;
  light.nearPlane = _nearClipPlane;
  light.farPlane = _farClipPlane;
  // The offset is added in the space of the target's parent, so the target's own rotation does not
  // turn it. A local position of (2, 0, 3) with the default offset gives (2, 1, 3), which the
  // parent then takes to the world.
  const engine::Vector3 middle = _centerTarget->localPosition + _Offset;
  const engine::Transform* const parent = _centerTarget->parent();
  light.transform().SetPosition(parent ? parent->ToWorld(middle) : middle);
  light.transform().SetEulerAngles(_lightDirection);
  if (oldEdgePixelSize_ != _edgePixelSize || !rtShowmap_->created()) ClearMap();
  // Must come after ClearMap, which leaves the mask at 0; in the other order the map would stay
  // empty for that frame.
  light.cullingMask = _ShadowLayers;
  light.Render();

  Shader::globals.Set("_shadowAlpha", 1 - _shadowAlpha);
  Shader::globals.Set("_bias", _bias);
  if (_addRsvDrawCall) return;
  Shader::globals.Set("_ShadowMapTex", rtShowmap_.get());
  Shader::globals.Set("_ShadowTexel", kStep);
  // Read from right to left: world to light camera, to its projection, to texture coordinates. The
  // last step halves and adds 0.5, so -1 becomes 0 and 1 becomes 1.
  Shader::globals.Set("_LightViewProj", kTexBias * (light.projection() * light.worldToCamera()));
}

/// Makes all of it white. From now on nothing is drawn on its border.
void ShadowRender::ClearMap() {
  Camera& light = *cameraShadowmap_;
  light.cullingMask = 0;
  light.viewport = {0, 0, 1, 1};
  light.Render();
  // The border as a share of the side: 2 pixels of 1024 are about 0.00195, which leaves 1020
  // pixels in the middle. Later renders stay inside that viewport, so the border keeps its white,
  // and with clamping a point beyond the map reads that white as no shadow.
  const float edge = _edgePixelSize / static_cast<float>(rtShowmap_->width());
  light.viewport = {edge, edge, 1 - 2 * edge, 1 - 2 * edge};
  oldEdgePixelSize_ = _edgePixelSize;
}
