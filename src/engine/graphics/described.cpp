#include "assets/class.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/canvas.h"
#include "engine/graphics/light.h"
#include "engine/graphics/particle_system.h"
#include "engine/graphics/primitive.h"
#include "engine/graphics/render_settings.h"
#include "engine/graphics/skinned_renderer.h"
#include "engine/graphics/video_player.h"
#include "engine/scene/instance.h"
#include "engine/ui/panel.h"

namespace assets {
namespace {

using engine::Material;
using engine::Properties;

/// As the shader declares it: a colour, a number, up to four numbers, or a texture.
Properties::Value ReadProperty(const core::Value& text, const std::string& type, const Place& place) {
  if (type == "sampler2D") {
    engine::Ptr<engine::Texture> texture;
    Read(text, texture, place);
    return engine::Ptr<const engine::Texture>(texture);
  }
  if (type != "vec4") Refuse(text, "a property that a text can set");
  engine::Vector4 value;
  if (text.isNumber()) {
    Read(text, value.x, place);
  } else if (text.isText()) {
    const engine::Color color = ReadColor(text.text());
    value = {color.r, color.g, color.b, color.a};
  } else {
    Read(text, value, place);
  }
  return value;
}

/// Material { shader = "Scene/Lit", _Color = "#ff8000" }: besides its fields it has the shader's properties.
void ReadMaterial(const core::Value& text, Material& material, const Place& place) {
  if (text.kind() != core::Value::Kind::Map) return ReadRecord(text, material, place);
  core::Map fields;
  std::vector<std::pair<std::string, core::Value>> properties;
  for (const auto& [key, value] : text.map()) {
    const bool field = !key.isText() || std::islower(static_cast<unsigned char>(key.text().front()));
    if (field) {
      fields.Add(key, value);
    } else {
      properties.emplace_back(std::string(key.text()), value);
    }
  }
  ReadRecord(core::Value(std::move(fields)), material, place);
  for (const auto& [name, value] : properties) {
    const engine::ShaderName id(name);
    place.Try(name, [&, &name = name, &value = value] {
      std::vector<std::string_view> names;
      if (material.shader) {
        for (const auto& [property, type] : material.shader->properties) names.push_back(property.text());
      }
      if (!material.HasProperty(id)) Refuse(name, "a property of its shader", names);
      material.Set(id, ReadProperty(value, material.shader->properties.at(id), place));
    });
  }
}

/// Panels draw widgets. Anything else in them needs a layer for a camera of its own, which paints a canvas.
void ReadInstance(const core::Value& fields, engine::Instance& instance, const Place& place) {
  ReadRecord(fields, instance, place);
  if (instance.layer) return;
  for (const engine::Transform* at = &place.object->transform(); at; at = at->parent()) {
    if (!at->object().Get<engine::UI::Panel>()) continue;
    return place.Fault("of", "a panel does not draw this; greeting_panel.lua shows how a figure gets into a panel");
  }
}

/// Its name is the first line.
std::unique_ptr<engine::Shader> MakeShader(std::string_view file) {
  const std::size_t end = std::min(file.find('\n'), file.size());
  return std::make_unique<engine::Shader>(std::string(file.substr(0, end)), std::string(file.substr(end)));
}

}  // namespace
}  // namespace assets

namespace assets {

void DescribeGraphics() {
  using namespace engine;
  Classes::AddWith<Material>(ReadMaterial);
  Classes::AddFile<&MakeShader>();
  Classes::Add<Mesh, Renderer, SkinnedRenderer, ParticleSystem, TrailRenderer, LineRenderer, Camera, Light, ShadowMap,
               Surroundings, Canvas, VideoClip, VideoPlayer>();
  Classes::AddWith<Instance>(ReadInstance);
}

}  // namespace assets
