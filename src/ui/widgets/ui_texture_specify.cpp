/*
 * Loads a texture or a material through the loader for its kind and shows it in the widget, with
 * one template for both. path_ and type_ remember what was asked for, because Recycle needs the
 * same path, type and callback as LoadTexture. Load therefore gives up the former resource through
 * Destory before it stores the new request.
 */
#include "ui/widgets/ui_texture_specify.h"

#include "common/log/game_debug_log.h"
#include "engine/ui/texture_widget.h"
#include "resources/assets/material_loader.h"

namespace Game::Common {
namespace {

using engine::Material;
using engine::Texture;
using engine::UI::TextureWidget;

// The two loaders are unrelated types, so the choice is made at compile time.
template <class Asset>
auto& LoaderOf() {
  if constexpr (std::is_same_v<Asset, Texture>) {
    return Game::Logic::Loader::UITextureLoadManager::GetInstance();
  } else {
    return Game::Logic::Loader::MaterialLoader::GetInstance();
  }
}

void Show(TextureWidget& widget, Texture* texture) {
  widget.SetMainTexture(texture);
}
void Show(TextureWidget& widget, Material* material) {
  widget.SetMaterial(material);
}

}  // namespace

template <class Asset>
void UISpecify<Asset>::Load(const std::string& path, EResourceType type) {
  // Covers a request still under way as well as one already shown.
  if (path == path_ && static_cast<int>(type) == type_) return;
  Destory();
  if (path.empty()) return GameDebugLog::LogError("load path is null");
  path_ = path;
  type_ = static_cast<int>(type);
  LoaderOf<Asset>().LoadTexture(path, engine::Bind<&UISpecify::OnComplete>(this), type);
}
template <class Asset>
void UISpecify<Asset>::Destory() {
  // Emptied first, so that a second call recycles nothing.
  const std::string path = std::exchange(path_, "");
  const auto type = static_cast<EResourceType>(std::exchange(type_, -1));
  if (!path.empty()) LoaderOf<Asset>().Recycle(path, type, engine::Bind<&UISpecify::OnComplete>(this));
}
template <class Asset>
void UISpecify<Asset>::OnComplete(Asset* asset) {
  if (!asset) return path_.clear();  // whoever asks again may have it by then
  if (!m_Texture) m_Texture = object().Get<TextureWidget>();
  // Without a widget OnLoaded is not called either.
  if (!m_Texture) return;
  Show(*m_Texture, asset);
  if (ShouldMakePixelPerfect) m_Texture->MakePixelPerfect();
  OnLoaded(asset);
}
template <class Asset>
void UISpecify<Asset>::OnDestroy() {
  Destory();
  // The cast picks the overload of Show; a bare nullptr would fit both.
  if (m_Texture) Show(*m_Texture, static_cast<Asset*>(nullptr));
  m_Texture = nullptr;
}

// The members are defined in this source file, so every kind of asset in use needs a line here to
// link.
template class UISpecify<Texture>;
template class UISpecify<Material>;

}  // namespace Game::Common
