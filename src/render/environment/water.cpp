/*
 * Renders what a water surface reflects and refracts into textures, and puts them on its shared
 * material just before a camera draws the surface. The renderer's willDraw event leads to
 * OnWillRenderObject, which picks one of three ways by quality: afresh for each eye, once from a
 * fixed place, or once all around. All of them end in Draw, which renders a hidden camera into a
 * picture. OnEnable finds the renderer that the other methods use, OnStart applies the quality,
 * and OnDisable frees the pictures so that they are drawn again afterwards.
 */
#include "render/environment/water.h"

#include <algorithm>
#include <limits>

#include "engine/graphics/part_of_picture.h"
#include "engine/graphics/render_settings.h"
#include "engine/scene/layer.h"
#include "engine/scene/scene.h"

using engine::Bounds;
using engine::Camera;
using engine::Layer;
using engine::Matrix;
using engine::Rect;
using engine::Texture;
using engine::Vector3;
using engine::Vector4;

namespace {

constexpr std::uint32_t kNoWater = ~(1u << static_cast<int>(Layer::Water));

/// What lies below a plane, which is given in the camera's space, is not drawn: the plane takes the near one's place.
Matrix Oblique(Matrix lens, Vector3 normal, float distance) {
  // The matrix is stored by columns, so entries 2, 6, 10 and 14 form the depth row and 3, 7, 11
  // and 15 the row that yields w. `lens` is a copy, and the caller's matrix stays as it was.
  float* const m = lens.m;
  const auto sign = [](float x) { return x > 0 ? 1.0f : x < 0 ? -1.0f : 0.0f; };
  const bool orthographic = m[11] == 0;
  // The far corner of the view on the side the normal points to. In perspective z is 1 and the
  // fourth coordinate is (1 - m[10]) / m[14], so its depth comes to m[10] + 1 - m[10] = 1, the far
  // plane.
  const Vector3 corner{sign(normal.x) / m[0], sign(normal.y) / m[5], orthographic ? (1 - m[14]) / m[10] : 1};
  const float away = Dot(normal, corner) + distance * (orthographic ? 1 : (1 - m[10]) / m[14]);
  // The plane goes through that corner, and no scale could be found.
  if (away == 0) return lens;
  const float scale = 2 / away;
  // Depth is -w exactly where depth row plus w row is zero. Making the depth row the scaled plane
  // minus the w row moves that place onto the plane, and the scale keeps the chosen corner at
  // depth 1.
  m[2] = normal.x * scale - m[3];
  m[6] = normal.y * scale - m[7];
  m[10] = normal.z * scale - m[11];
  m[14] = distance * scale - m[15];
  return lens;
}

/// Turns the world over at a plane.
Matrix Mirrored(Vector3 n, float distance) {
  // Maps p to p - 2(n·p + distance)n, stored by columns; n must have length 1. With n pointing up
  // and a distance of -3, height 5 becomes 5 - 2 * 2 = 1.
  return {{1 - 2 * n.x * n.x, -2 * n.x * n.y, -2 * n.x * n.z, 0, -2 * n.x * n.y, 1 - 2 * n.y * n.y, -2 * n.y * n.z, 0,
           -2 * n.x * n.z, -2 * n.y * n.z, 1 - 2 * n.z * n.z, 0, -2 * n.x * distance, -2 * n.y * distance,
           -2 * n.z * distance, 1}};
}

/// Returns the bounds of everything with that material that the camera sees.
std::vector<Bounds> SeenWith(const engine::Material& material, const Camera& eye) {
  // Compares the material itself, because waters that share it also share the picture set on it,
  // which must then cover them all.
  std::vector<Bounds> seen;
  for (const engine::Renderer* renderer : engine::Renderer::all()) {
    if (renderer->sharedMaterial() == &material && eye.Sees(*renderer)) seen.push_back(renderer->bounds());
  }
  return seen;
}

/// The part of the camera's picture in which these are, in shares; waves may show what is a little beside it. Its edges
/// lie between the pixels of a picture with so many on a side.
Rect PartWith(const std::vector<Bounds>& waters, const Camera& eye, int pixels) {
  constexpr float kMargin = 0.05f;
  constexpr int kPieces = 16;  // along z: a brook is wide where it leaves the picture below, and all of it is not seen
  engine::GrowingBounds seen;
  for (const Bounds& water : waters) {
    for (int i = 0; i < kPieces; ++i) {
      const Vector3 extents{water.extents.x, water.extents.y, water.extents.z / kPieces};
      // The pieces lie side by side across the box. With 16 of them the first centre is 15/16 of
      // the half-length before the middle, and the last as far behind it.
      const Vector3 center = water.center + Vector3{0, 0, extents.z * static_cast<float>(2 * i + 1 - kPieces)};
      engine::GrowingBounds piece;
      for (int corner = 0; corner < 8; ++corner) {
        // Each bit of `corner` picks a side on one axis: 5, binary 101, is +x, -y, +z.
        const auto side = [&](int axis) { return corner >> axis & 1 ? 1.0f : -1.0f; };
        piece.Add(eye.WorldToViewport(center + Scale(extents, {side(0), side(1), side(2)})));
      }
      const Vector3 min = piece.result().min(), max = piece.result().max();
      // Tested before the sides, since x and y mean nothing for points behind the eye. One such
      // piece is enough to ask for the whole picture.
      if (min.z < eye.nearPlane) return {0, 0, 1, 1};  // it reaches behind the camera
      if (max.x < 0 || max.y < 0 || min.x > 1 || min.y > 1) continue;
      seen.Add(min);
      seen.Add(max);
    }
  }
  const auto size = static_cast<float>(pixels);
  // Both edges are rounded outwards. With 256 pixels, a low edge at 0.3 becomes 0.25 * 256 = 64,
  // and a high edge at 0.3 becomes 0.35 * 256 = 89.6, rounded up to 90.
  const auto low = [&](float at) { return std::floor(engine::Clamp01(at - kMargin) * size) / size; };
  const auto high = [&](float at) { return std::ceil(engine::Clamp01(at + kMargin) * size) / size; };
  const Vector3 min = seen.result().min(), max = seen.result().max();
  const Rect part{low(min.x), low(min.y), high(max.x) - low(min.x), high(max.y) - low(min.y)};
  return part.width > 0 && part.height > 0 ? part : Rect{0, 0, 1, 1};
}

/// What a mirrored eye below the surface sees through it, as Camera::window. None when it is above.
std::optional<Matrix> WindowOf(const std::vector<Bounds>& waters, const engine::Transform& surface, Vector3 eye) {
  constexpr float kMargin = 1;  // metres; waves may show what is a little beside it
  const Vector3 up = surface.up(), right = surface.right(), ahead = surface.forward();
  const float below = Dot(up, surface.position() - eye);
  // At least one box is needed below: with none, `low` and `high` would keep their starting
  // values.
  if (waters.empty() || below <= 0) return std::nullopt;
  Matrix window;
  const auto set = [&](int row, Vector3 by, float more) {
    // Each row measures from the eye: applied to a point p it gives by·(p - eye) + more. The last
    // row gives the height above the eye as w, and the depth row gives that height less 2 * below,
    // which is -1 after the division at the surface and nears 1 far above it.
    const float values[] = {by.x, by.y, by.z, more - Dot(by, eye)};
    for (int column = 0; column < 4; ++column) window.m[4 * column + row] = values[column];
  };
  const auto setSide = [&](int row, Vector3 axis) {
    float low = std::numeric_limits<float>::max(), high = -low;
    for (const Bounds& box : waters) {
      // Half the length of an axis-aligned box along a slanted axis, plus the margin. The margin
      // also keeps high - low at 2 or more, so the division below is sound.
      const float reach = std::abs(axis.x) * box.extents.x + std::abs(axis.y) * box.extents.y +
                          std::abs(axis.z) * box.extents.z + kMargin;
      low = std::min(low, Dot(axis, box.center - eye) - reach);
      high = std::max(high, Dot(axis, box.center - eye) + reach);
    }
    set(row, (axis * (2 * below) - up * (low + high)) * (1 / (high - low)), 0);
  };
  // At the surface the height is `below`, and a side row divided by w gives (2a - low - high) /
  // (high - low) for a position a along the axis. With low -3 and high 5, a = -3 gives -1 and a =
  // 5 gives 1.
  setSide(0, right);
  setSide(1, ahead);
  set(2, up, -2 * below);
  set(3, up, 0);
  return window;
}

/// While it lives, one water does not mirror another, and there is no fog: what is mirrored gets it on the water.
struct Mirroring {
  // `fogBefore` is initialized before this body runs, so it holds the setting from before the fog
  // is switched off.
  Mirroring() {
    isOn = true;
    engine::RenderSettings::current().fog = false;
  }
  ~Mirroring() {
    isOn = false;
    engine::RenderSettings::current().fog = fogBefore;
  }
  static inline bool isOn = false;
  const bool fogBefore = engine::RenderSettings::current().fog;
};

// Makes a scene object of its own, not a child of the water, so OnDisable and OnDestroy have to
// destroy these cameras explicitly.
Camera& MakeCamera(const std::string& name, const engine::Transform& place) {
  Camera& camera = engine::Scene::Create(name).Add<Camera>();
  camera.SetEnabled(false);  // it draws when asked
  camera.transform().SetPosition(place.position());
  camera.transform().SetRotation(place.rotation());
  return camera;
}

}  // namespace

// --- What the material is told --------------------------------------------------------------------------------

engine::Material* Water::material() const {
  // Null while the water or its renderer is off. The drawing methods use the result unchecked,
  // because OnWillRenderObject has tested it before calling them.
  return activeAndEnabled() && renderer_ && renderer_->activeAndEnabled() ? renderer_->sharedMaterial() : nullptr;
}

void Water::OnStart() {
  if (_StaticReflexCameraPos) _StaticReflexCameraPos->DestroyChildren();
  // Fetched before changeQuality, which drops it for Low. Where it is null, Draw goes by layers.
  renderQueue_ = object().Get<RenderQueue_Water>();
  object().layer = static_cast<int>(Layer::Water);
  changeQuality(m_Quality);
}

void Water::changeQuality(Quality quality) {
  m_Quality = quality;
  // Taken from the renderer rather than from material(), which returns null while the component is
  // off, as it is when leaving Disable.
  engine::Material* const shown = renderer_ ? renderer_->sharedMaterial() : nullptr;
  if (quality != Quality::Disable) {
    reflectLayers_ = quality == Quality::Low ? 0 : m_ReflectLayers;
    if (quality == Quality::Low) renderQueue_ = nullptr;
    if (shown) {
      // For each quality but Disable, exactly one of these three switches ends up on.
      shown->Enable("Q_PLANAR_MAP", quality == Quality::Hight || quality == Quality::Medium_Static);
      shown->Enable("Q_ENV_CUBE_MAP", quality == Quality::Medium_Cubemap);
      shown->Enable("Q_WATER_SIMPLE", quality == Quality::Low);
      if (quality == Quality::Low && m_ReflectForLowQuality) shown->Set("_ReflectionMap", m_ReflectForLowQuality.get());
    }
  }
  SetEnabled(quality != Quality::Disable);
  changeMode();
  changeLightMode();
}
void Water::changeMode() {
  if (renderer_ && renderer_->sharedMaterial()) WaterLook::Set(*renderer_->sharedMaterial(), m_WaterMode);
}
void Water::changeLightMode() {
  if (renderer_ && renderer_->sharedMaterial()) WaterLook::Set(*renderer_->sharedMaterial(), m_LightMode);
}

void Water::OnUpdate() {
  engine::Material* const shown = material();
  if (!shown) return;
  const float step = engine::Clock::delta() * Speed;
  // Keeps the offset between -1 and 1 however long the water runs: 0.995 plus 0.01 gives 1.005,
  // which wraps to 0.005. One correction is enough while a frame moves it by less than 1; at speed
  // 5 a direction of 0.03 makes 0.15 a second.
  const auto drift = [&](float offset, float way) {
    offset += way * step;
    if (offset >= 1) offset -= 1;
    return offset <= -1 ? offset + 1 : offset;
  };
  texOffsets_ = {drift(texOffsets_.x, m_MoveDirection.x), drift(texOffsets_.y, m_MoveDirection.y),
                 drift(texOffsets_.z, m_MoveDirection.z), drift(texOffsets_.w, m_MoveDirection.w)};
  shown->Set("_TexOffsets", texOffsets_);
}

// --- What it mirrors ------------------------------------------------------------------------------------------

void Water::OnEnable() {
  renderer_ = object().Get<engine::Renderer>();
  if (renderer_) renderer_->willDraw.Add(engine::Bind<&Water::OnWillRenderObject>(this));
}
void Water::OnDisable() {
  // Undoes what OnEnable added; left in place, the event would still call into this object.
  if (renderer_) renderer_->willDraw.Remove(engine::Bind<&Water::OnWillRenderObject>(this));
  for (Picture* const picture : {&reflectionTexture_, &refractionTexture_, &cubemap_}) *picture = nullptr;
  for (const auto& [eye, own] : cameras_) {
    for (const auto& camera : {own.reflection, own.refraction}) {
      // Either camera may be missing, as each is made when the water mode first needs it.
      if (camera) camera->object().DestroyNow();
    }
  }
  cameras_.clear();
}
// The static camera outlives OnDisable and is used again after the water is enabled once more.
void Water::OnDestroy() {
  if (staticCamera_) staticCamera_->object().DestroyNow();
}

void Water::OnWillRenderObject(Camera& eye) {
  // Rendering a hidden camera can raise this event for other waters; the shared flag ends those
  // calls here. It also means that a Mirroring is never made inside another, so the fog setting it
  // restores is the real one.
  if (!material() || Mirroring::isOn) return;
  const Mirroring now;
  if (m_Quality == Quality::Hight) DrawForEye(eye);
  if (m_Quality == Quality::Medium_Static) DrawStatic(eye);
  if (m_Quality == Quality::Medium_Cubemap) DrawAround(eye);
}

void Water::DrawForEye(Camera& eye) {
  // The map's key is a bare address. Entries whose camera is gone go first, so that a new camera
  // at the same address does not take them over.
  std::erase_if(cameras_, [](const auto& each) { return !each.second.eye; });
  Cameras& own = cameras_[&eye];
  own.eye = &eye;
  const auto prepare = [&](engine::Ptr<Camera>& camera, const char* name) -> Camera& {
    if (!camera) camera = &MakeCamera(name + eye.object().name, transform());
    // Done on each draw, since the eye's lens and background may have changed.
    CopyModes(eye, *camera);
    return *camera;
  };
  if (WaterLook::Reflects(m_WaterMode)) DrawReflection(eye, prepare(own.reflection, "Water Refl Camera for "));
  if (WaterLook::Refracts(m_WaterMode)) DrawRefraction(eye, prepare(own.refraction, "Water Refr Camera for "));
}

void Water::DrawReflection(const Camera& eye, Camera& mirror) {
  const Vector3 up = transform().up(), surface = transform().position();
  // The mirror plane lies m_ClipPlaneOffset above the surface. With the surface at height 3 and an
  // offset of 0.07 it is at 3.07, and an eye at 10 is mirrored to 6.14 - 10 = -3.86.
  const Matrix turned = Mirrored(up, -Dot(up, surface) - m_ClipPlaneOffset);
  // The world is turned over first and then seen through the eye's own view.
  const Matrix view = eye.worldToCamera() * turned;
  // The clipping plane in the space of that view. Its point lies on the mirror plane, so turning
  // the world over leaves it in place.
  const Vector3 normal = view.Direction(up).Normalized(), clip = view.Point(surface + up * m_ClipPlaneOffset);
  const std::vector<Bounds> waters = SeenWith(*material(), eye);
  // Set as a matrix because position and rotation cannot express a mirroring; the transform below
  // is filled in separately.
  mirror.SetWorldToCamera(view);
  mirror.viewport = PartWith(waters, eye, textureSize());  // the rest is never looked at
  mirror.SetProjection(engine::Enlarge(mirror.viewport) * Oblique(eye.projection(), normal, -Dot(clip, normal)));
  const Vector3 turn = eye.transform().eulerAngles();
  mirror.transform().SetPosition(turned.Point(eye.transform().position()));
  // Mirrored at level water, an eye that looks 30 degrees down looks 30 degrees up.
  mirror.transform().SetEulerAngles({-turn.x, turn.y, turn.z});
  // Needs the mirrored position, so it follows SetPosition.
  mirror.window = eye.orthographic ? std::nullopt : WindowOf(waters, transform(), mirror.transform().position());
  Prepare(reflectionTexture_, textureSize(), textureSize());
  Draw(mirror, *reflectionTexture_, reflectLayers_, renderQueue_.get());
  material()->Set("_ReflectionMap", reflectionTexture_.get());
  // The eye's plain projection, without the enlargement or the oblique plane, finds a world
  // point's place in the whole picture.
  material()->Set("_viewProj", eye.projection() * eye.worldToCamera());
}

void Water::DrawRefraction(const Camera& eye, Camera& below) {
  const Matrix view = eye.worldToCamera();
  // The normal points down, so Oblique keeps what is under the water. The plane itself lies
  // slightly above the surface, which leaves a narrow overlap at the shore.
  const Vector3 down = view.Direction(-transform().up()).Normalized();
  const Vector3 clip = view.Point(transform().position() + transform().up() * m_ClipPlaneOffset);
  below.SetWorldToCamera(view);
  below.SetProjection(Oblique(eye.projection(), down, -Dot(clip, down)));
  below.transform().SetPosition(eye.transform().position());
  below.transform().SetRotation(eye.transform().rotation());
  Prepare(refractionTexture_, textureSize(), textureSize());
  Draw(below, *refractionTexture_, m_RefractLayers);
  material()->Set("_RefractionMap", refractionTexture_.get());
  material()->Set("_viewProj", eye.projection() * eye.worldToCamera());
}

// --- Once -----------------------------------------------------------------------------------------------------

Camera& Water::StaticCamera(const Camera& eye, const engine::Transform& place) {
  // One camera serves both DrawStatic and DrawAround, so its place, rotation and lens are set on
  // each call.
  if (!staticCamera_) staticCamera_ = &MakeCamera("static camrea", place);
  staticCamera_->transform().SetPosition(place.position());
  staticCamera_->transform().SetRotation(eye.transform().rotation());
  CopyModes(eye, *staticCamera_);
  return *staticCamera_;
}

void Water::DrawStatic(const Camera& eye) {
  if (!_StaticReflexCameraPos) return;
  // Either picture will do, because a water mode may need just one of them.
  const bool drawn =
      (reflectionTexture_ && reflectionTexture_->created()) || (refractionTexture_ && refractionTexture_->created());
  if (!drawn) {  // or the device has lost it
    Camera& from = StaticCamera(eye, *_StaticReflexCameraPos);
    // Kept because later frames do not draw: whichever camera looks, the picture must be looked up
    // as seen from here.
    firstViewProj_ = from.projection() * from.worldToCamera();
    DrawForEye(from);
  }
  material()->Set("_ReflectionMap", reflectionTexture_.get());
  material()->Set("_viewProj", firstViewProj_);
}

/// Six pictures in a row: ahead, right, behind, left, above, below.
void Water::DrawAround(const Camera& eye) {
  // The six faces stand side by side in one texture, so a side may take at most a sixth of the
  // largest width. A side of 256 makes 1536 by 256.
  const int side = std::clamp(m_TextureSize, 1, Texture::kLargest / 6);
  if (!cubemap_ || !cubemap_->created() || cubemap_->height() != side) {
    Prepare(cubemap_, 6 * side, side);
    Camera& from = StaticCamera(eye, transform());
    // These follow StaticCamera, which copies the eye's lens and would overwrite them. A square
    // view of 90 degrees lets six faces close without gaps.
    from.fieldOfView = 90;
    from.aspect = 1;
    for (int face = 0; face < 6; ++face) {
      from.viewport = {static_cast<float>(face) / 6, 0, 1 / 6.0f, 1};
      from.transform().SetEulerAngles(face < 4 ? Vector3{0, 90 * static_cast<float>(face), 0}
                                               : Vector3{face == 4 ? -90.0f : 90.0f, 0, 0});
      Draw(from, *cubemap_, reflectLayers_, renderQueue_.get());
    }
    // The camera is kept, so it gets its full viewport back.
    from.viewport = {0, 0, 1, 1};
  }
  material()->Set("_EnvTex", cubemap_.get());
}

// --- Its cameras ----------------------------------------------------------------------------------------------

void Water::Prepare(Picture& picture, int width, int height) {
  if (!picture) picture = std::make_unique<Texture>(width, height, Texture::Format::Rgba, true);
  // An existing texture is resized in place, so the pointer given to the material stays good.
  picture->Resize(width, height);
}

void Water::CopyModes(const Camera& from, Camera& to) const {
  to.CopyLens(from);
  to.clear = from.clear;
  to.background = from.background;
  // Must follow CopyLens, which brings the eye's own lens settings.
  if (m_Quality == Quality::Medium_Static) to.farPlane = 1000;
}

void Water::Draw(Camera& camera, Texture& target, std::uint32_t layers, RenderQueue_Water* chosen) {
  constexpr int kReflection = static_cast<int>(Layer::Reflection);
  // The chosen objects move to the reflection layer for the length of this render; resetLayer ends
  // that once Render has returned.
  if (chosen) chosen->setLayer(kReflection);
  // With `chosen`, `layers` is not used at all. Otherwise the water's bit is taken out, so that
  // water does not appear in its own picture.
  camera.cullingMask = chosen ? 1u << kReflection : layers & kNoWater;
  camera.target = &target;
  // Set on each draw, null included, because the camera keeps its settings between draws.
  camera.replacement = m_ReplaceSceneShade ? engine::Shader::Find("Hidden/Kestrim/Water/InWater") : nullptr;
  camera.replacedType = camera.replacement ? "Opaque" : "";  // or glows would become boxes
  camera.Render();
  if (chosen) chosen->resetLayer();
}
