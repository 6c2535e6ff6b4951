#include "engine/device/quality.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/light.h"
#include "engine/graphics/particle_system.h"
#include "engine/graphics/render_settings.h"
#include "engine/graphics/ribbon.h"
#include "engine/graphics/skinned_renderer.h"
#include "engine/graphics/video_player.h"
#include "script/host/binding.h"

namespace script {
namespace {

using namespace engine;

void ExposeMaterials(lua_State* lua) {
  Class<Texture>(lua, "Engine.Texture")
      .Fields<&Texture::name, &Texture::smooth, &Texture::repeats>()
      .Properties<&Texture::width, &Texture::height>();
  Class<Shader>(lua, "Engine.Shader").Fields<&Shader::name>().Methods<&Shader::Find>();
  Class<Material>(lua, "Engine.Material")
      .Maker<[](Shader& shader) { return std::make_shared<Material>(&shader); },
             [](const Material& from) { return std::make_shared<Material>(from); }>()
      .Fields<&Material::name, &Material::shader>()
      .Property<&Material::drawnAt, [](Material& material, int queue) { material.queue = queue; }>("queue")
      .Method<[](const Material& material, std::string_view name) { return material.HasProperty(name); }>("HasProperty")
      .Method<[](const Material& material, std::string_view name) { return material.Get<Vector4>(name).x; }>("GetFloat")
      .Method<[](Material& material, std::string_view name, float number) { material.Set(name, number); }>("SetFloat")
      .Method<[](const Material& material, std::string_view name) {
        const Vector4 color = material.Get<Vector4>(name);
        return Color{color.x, color.y, color.z, color.w};
      }>("GetColor")
      .Method<[](Material& material, std::string_view name, Color color) { material.Set(name, color); }>("SetColor")
      .Method<[](const Material& material, std::string_view name) { return material.Get<Vector4>(name); }>("GetVector")
      .Method<[](Material& material, std::string_view name, Vector4 value) { material.Set(name, value); }>("SetVector")
      .Method<[](Material& material, std::string_view name, Texture* texture) { material.Set(name, texture); }>(
          "SetTexture")
      .Method<[](const Material& material, std::string_view keyword) { return material.enabled(keyword); }>(
          "IsKeywordEnabled")
      .Method<[](Material& material, std::string_view keyword) { material.Enable(keyword); }>("EnableKeyword")
      .Method<[](Material& material, std::string_view keyword) { material.Enable(keyword, false); }>("DisableKeyword");
}

void ExposeCameras(lua_State* lua) {
  Enumeration<Camera::Clear>(lua, "Engine.Clear");
  Class<Rect>(lua, "Engine.Rect").Fields();
  Class<Ray>(lua, "Engine.Ray").Fields().Methods<&Ray::At>();
  Class<Camera, Component>(lua, "Engine.Camera")
      .Properties<&Camera::all, &Camera::main, &Camera::current, &Camera::pixels>()
      .Fields<&Camera::clear, &Camera::background, &Camera::cullingMask, &Camera::order, &Camera::fieldOfView,
              &Camera::orthographic, &Camera::orthographicSize, &Camera::nearPlane, &Camera::farPlane, &Camera::aspect,
              &Camera::viewport, &Camera::target>()
      .Methods<&Camera::WorldToScreen, &Camera::ScreenToWorld, &Camera::WorldToViewport, &Camera::ViewportToWorld,
               &Camera::ScreenToRay, &Camera::Sees, &Camera::Render>();
}

/// Of the current ones.
template <auto... fields>
void Settings(lua_State* lua) {
  Class<RenderSettings> all(lua, "Engine.RenderSettings");
  const auto add = [&]<auto field, class T>(T RenderSettings::*) {
    all.Property<[] { return RenderSettings::current().*field; },
                 [](T value) { RenderSettings::current().*field = value; }>(engine::MemberName<field>());
  };
  (add.template operator()<fields>(fields), ...);
}

void ExposeVideo(lua_State* lua) {
  Class<VideoClip>(lua, "Engine.VideoClip").Fields<&VideoClip::name, &VideoClip::film>();
  Class<VideoPlayer, Component>(lua, "Engine.VideoPlayer")
      .Fields<&VideoPlayer::clip, &VideoPlayer::targetCamera, &VideoPlayer::playOnAwake>()
      .Properties<&VideoPlayer::isPrepared, &VideoPlayer::isPlaying>()
      .Event<&VideoPlayer::prepareCompleted>("prepareCompleted")
      .Methods<&VideoPlayer::Prepare, &VideoPlayer::Play, &VideoPlayer::Pause, &VideoPlayer::Stop>();
}

void ExposeLights(lua_State* lua) {
  Enumeration<Light::Kind>(lua, "Engine.LightKind");
  Class<Light, Component>(lua, "Engine.Light").Fields<&Light::kind, &Light::color, &Light::intensity, &Light::range>();
  Class<ShadowMap, Component>(lua, "Engine.ShadowMap").Fields<&ShadowMap::size>();
  Settings<&RenderSettings::skybox, &RenderSettings::skyColor, &RenderSettings::ambientLight, &RenderSettings::fog,
           &RenderSettings::fogColor, &RenderSettings::fogDensity, &RenderSettings::fogStart, &RenderSettings::fogEnd>(
      lua);
  Class<Quality>(lua, "Engine.Quality").Fields<&Quality::index>();
}

void ExposeRenderers(lua_State* lua) {
  Class<Mesh>(lua, "Engine.Mesh").Fields<&Mesh::name>().Properties<&Mesh::bounds>();
  Class<Renderer, Component>(lua, "Engine.Renderer")
      .Fields<&Renderer::mesh, &Renderer::sortingOrder, &Renderer::castShadows, &Renderer::receiveShadows>()
      .Properties<&Renderer::bounds, &Renderer::visible>()
      .Property<&Renderer::sharedMaterial, &Renderer::SetSharedMaterial>("sharedMaterial")
      .Property<&Renderer::sharedMaterials, &Renderer::SetSharedMaterials>("sharedMaterials")
      .Property<[](Renderer& renderer) { return renderer.material(); }>("material")
      .Method<&Renderer::material>("GetMaterial");  // from 0
  Class<SkinnedRenderer, Renderer>(lua, "Engine.SkinnedRenderer")
      .Fields<&SkinnedRenderer::bones, &SkinnedRenderer::rootBone>()
      .Property<&SkinnedRenderer::sharedMesh, &SkinnedRenderer::SetSharedMesh>("sharedMesh");
  Class<Ribbon, Renderer>(lua, "Engine.Ribbon")
      .Fields<&Ribbon::startWidth, &Ribbon::endWidth, &Ribbon::startColor, &Ribbon::endColor>();
  Class<LineRenderer, Ribbon>(lua, "Engine.LineRenderer")
      .Fields<&LineRenderer::points, &LineRenderer::loop, &LineRenderer::useWorldSpace>();
  Class<TrailRenderer, Ribbon>(lua, "Engine.TrailRenderer")
      .Fields<&TrailRenderer::time, &TrailRenderer::minVertexDistance, &TrailRenderer::emitting>()
      .Methods<&TrailRenderer::Clear>();
  Class<ParticleSystem, Renderer>(lua, "Engine.ParticleSystem")
      .Fields<&ParticleSystem::duration, &ParticleSystem::loop, &ParticleSystem::startColor, &ParticleSystem::startSize,
              &ParticleSystem::startSpeed, &ParticleSystem::startLifetime, &ParticleSystem::rate,
              &ParticleSystem::speed, &ParticleSystem::ignoreTimeScale>()
      .Properties<&ParticleSystem::isPlaying, &ParticleSystem::isPaused, &ParticleSystem::isStopped>()
      .Method<WithDefaults<&ParticleSystem::Play, true>{}>("Play")
      .Method<WithDefaults<&ParticleSystem::Pause, true>{}>("Pause")
      .Method<WithDefaults<&ParticleSystem::Stop, false, true>{}>("Stop")
      .Methods<&ParticleSystem::Clear, &ParticleSystem::Emit, &ParticleSystem::isAlive>();
}

}  // namespace

void ExposeGraphics(lua_State* lua) {
  ExposeMaterials(lua);
  ExposeCameras(lua);
  ExposeVideo(lua);
  ExposeLights(lua);
  ExposeRenderers(lua);
}

}  // namespace script
