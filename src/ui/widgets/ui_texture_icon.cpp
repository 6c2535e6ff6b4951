/*
 * Loads a texture by icon name or by path and puts it into the widget, at once if it may and the
 * file is in the package, otherwise when the callback comes. awaited_ holds the path of the one
 * open request: Withdraw cancels it before a new one starts, and OnLoaded drops whatever does not
 * match it.
 */
#include "ui/widgets/ui_texture_icon.h"

#include "core/utf8.h"
#include "engine/ui/texture_widget.h"
#include "render/quality/game_quality.h"
#include "resources/assets/asset_manager.h"
#include "resources/assets/loader_path_manager.h"
#include "resources/downloads/down_utils.h"

namespace Game::Common {

engine::UI::TextureWidget* UITextureIcon::FindWidget() {
  if (!m_Texture) m_Texture = object().Get<engine::UI::TextureWidget>();
  return m_Texture.get();
}

void UITextureIcon::SetIcon(const std::string& texName) {
  // An empty name goes on, as it must also clear a picture set by SetTexture, which leaves
  // iconName_ empty.
  if (texName == iconName_ && !texName.empty()) return;
  Withdraw();
  iconName_ = texName;
  Show(nullptr);
  if (!texName.empty()) Load(LoaderPathManager::GetAssetPath(texName, EResourceType::UITextureIcon), true);
}
void UITextureIcon::SetTexture(const std::string& path) {
  if (path.empty()) return;
  Withdraw();
  // Otherwise SetIcon with the former name would be taken for a repetition and ignored.
  iconName_.clear();
  // Hardware of low quality always loads asynchronously here.
  Load(path, !GameQuality::IsHardWareLowQuality());
}

void UITextureIcon::Load(const std::string& path, bool mayBeAtOnce) {
  AssetManager& assets = AssetManager::GetInstance();
  const bool atOnce = mayBeAtOnce && DownUtils::CheckIsInPack(core::LowerCase(path));
  // If loading at once yields nothing, the asynchronous way is still tried.
  if (engine::Object* const asset = atOnce ? assets.Load(path) : nullptr) return Show(asset);
  // Set before the request, so that OnLoaded knows the path even if it is called straight away.
  awaited_ = path;
  assets.LoadAsync(path, engine::Bind<&UITextureIcon::OnLoaded>(this));
}
void UITextureIcon::OnLoaded(const std::string& path, engine::Object* asset) {
  if (path != awaited_) return;
  awaited_.clear();
  if (asset) return Show(asset);
  iconName_.clear();  // whoever asks again may have it by then
}
void UITextureIcon::Withdraw() {
  if (awaited_.empty() || !AssetManager::HasInstance()) return;
  AssetManager::GetInstance().RemoveCallback(std::exchange(awaited_, ""), engine::Bind<&UITextureIcon::OnLoaded>(this));
}
// Null clears the widget, and so does an asset that is not a texture.
void UITextureIcon::Show(engine::Object* asset) {
  if (auto* const widget = FindWidget()) widget->SetMainTexture(dynamic_cast<engine::Texture*>(asset));
}

void UITextureIcon::SetGrayColor(bool gray) {
  if (auto* const widget = FindWidget()) widget->SetGrey(gray);
}
bool UITextureIcon::bGray() const {
  return m_Texture && m_Texture->greyShader();
}
void UITextureIcon::SetBGray(bool gray) {
  if (auto* const widget = FindWidget()) widget->SetGreyShader(gray);
}

void UITextureIcon::OnDestroy() {
  // Takes back the callback, which is bound to this object and must not outlive it.
  Withdraw();
  if (m_Texture) m_Texture->SetMainTexture(nullptr);
  m_Texture = nullptr;
}

}  // namespace Game::Common
