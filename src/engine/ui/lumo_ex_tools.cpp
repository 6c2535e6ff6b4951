#include "engine/ui/lumo_ex_tools.h"

#include "core/utf8.h"
#include "engine/audio/audio.h"
#include "engine/graphics/shader.h"
#include "engine/scene/scene.h"
#include "engine/ui/font.h"
#include "engine/ui/widget.h"

namespace engine::UI {
namespace {

/// Bytes of a colour's tag at the beginning, or of the one that ends it; 0 without.
std::size_t LengthOfTag(std::string_view text) {
  if (text.starts_with("[-]")) return 3;
  std::string_view rest = text;
  for (int i = 0; i < 7 && !rest.empty(); ++i) core::TakeCharacter(rest);
  return text.starts_with('[') && rest.starts_with(']') ? text.size() - rest.size() + 1 : 0;
}

}  // namespace

AudioSource* LumoExTools::PlaySound(AudioClip* clip, float volume, float pitch) {
  if (mButtonSoundPause || !clip) return nullptr;
  SceneObject& object = Scene::Create("sound");
  AudioSource& source = object.Add<AudioSource>();
  source.clip = clip;
  source.volume = volume;
  source.pitch = pitch;
  source.finished.Add(Delegate<>::While(&object, [&object] { object.Destroy(); }));
  source.Play();
  return &source;
}

Shader* LumoExTools::LoadShader(const std::string& path) {
  return Shader::Find(path);
}

bool LumoExTools::IsChild(const SceneObject* parent, const SceneObject* child) {
  const Transform* at = parent && child ? &child->transform() : nullptr;
  while (at && &at->object() != parent) at = at->parent();
  return at;
}

std::string LumoExTools::GetSplitAtLength(const std::string& text, Font* font, int length) {
  if (!font) return text;
  const auto size = static_cast<float>(font->defaultSize);
  float left = static_cast<float>(length);
  std::size_t fits = 0;
  char32_t before = 0;
  for (std::string_view rest = text; !rest.empty();) {
    if (const std::size_t tag = LengthOfTag(rest)) {
      rest.remove_prefix(tag);
      continue;
    }
    const char32_t character = core::TakeCharacter(rest);
    if (character == '\n') break;
    const float advance = font->Advance(character) * size;
    if (advance == 0) continue;
    left -= advance + (before ? font->Kerning(before, character) * size : 0);
    before = character;
    if (left < 1) break;
    fits = text.size() - rest.size();
  }
  return text.substr(0, fits);
}

Bounds LumoExTools::CalculateRelativeWidgetBounds(const Transform& root, const SceneObject& child, int lineHeight) {
  GrowingBounds places;
  for (const Widget* widget : child.GetAllBelow<Widget>(false)) {
    if (widget->transform().scale() == Vector3()) continue;
    const Vector2 pivot = widget->pivotOffset();
    for (const Vector2 corner : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
      places.Add(root.ToLocal(widget->transform().ToWorld({corner.x - pivot.x, corner.y - pivot.y, 0})));
    }
  }
  Bounds bounds = places.result();
  const auto line = static_cast<float>(std::max(lineHeight, 1));
  float height = bounds.size().y;
  if (height >= line) {
    bounds.center = {std::nearbyint(bounds.center.x), std::nearbyint(bounds.center.y - 0.1f), bounds.center.z};
    height = line * std::ceil(height / line);
  } else {
    height = line;
  }
  bounds.extents = {bounds.extents.x, height / 2, 0};
  return bounds;
}

}  // namespace engine::UI
