/*
 * Keeps one cell of a shared atlas for the icon named iconName_ and shows it through the widget's
 * material. SetIcon and OnEnable lead to Request, which shows the icon at once or sets isLoading_,
 * and then OnUpdate asks each frame until the file is there. hasCell_ tells whether a cell is held
 * under the present name, so the cell has to be given back before the name or the atlas changes.
 */
#include "ui/widgets/ui_render_texture_atlas_icon.h"

#include "core/utf8.h"
#include "engine/ui/texture_widget.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/downloads/file_item.h"
#include "ui/widgets/atlas_manager.h"

namespace Game::Common {

void UIRenderTextureAtlasIcon::OnCreate() {
  if (!texture_) texture_ = &object().GetOrAdd<engine::UI::TextureWidget>();
}
void UIRenderTextureAtlasIcon::OnDestroy() {
  atlas_ = nullptr;
  iconName_.clear();
  isLoading_ = false;
  if (texture_) texture_->SetMaterial(nullptr);
  texture_ = nullptr;
}

void UIRenderTextureAtlasIcon::SetIcon(const std::string& name) {
  if (name == iconName_) return;
  // Must precede the new name, because the cell is returned under iconName_. While inactive only
  // the name is kept, and OnEnable requests it.
  ReleaseIcon();
  iconName_ = name;
  if (name.empty() && texture_) texture_->SetMaterial(nullptr);
  if (activeAndEnabled()) Request();
}
void UIRenderTextureAtlasIcon::ReleaseIcon() {
  isLoading_ = false;
  // The exchange lets a cell be returned only once, however often this is called.
  if (std::exchange(hasCell_, false) && atlas_) atlas_->ReleaseIcon(iconName_);
}

void UIRenderTextureAtlasIcon::Request() {
  if (!texture_ || iconName_.empty()) return;
  isLoading_ = !IsAvailable();
  if (!isLoading_) SetRealIcon();
}
void UIRenderTextureAtlasIcon::OnUpdate() {
  if (!isLoading_ || !IsAvailable()) return;
  isLoading_ = false;
  SetRealIcon();
}
bool UIRenderTextureAtlasIcon::IsAvailable() const {
  const std::string path = core::LowerCase(AtlasManager::PathOf(iconName_, isInIconChildDir));
  const auto file = AutoLoadManager::GetInstance().GetFileItem(path);
  // A path for which the download manager has no entry counts as available.
  return !file || file->IsDone();
}

/// The atlas is chosen only now: another one may have filled up while the icon was downloaded.
void UIRenderTextureAtlasIcon::SetRealIcon() {
  // A second cell for the same icon would be taken without this check.
  if (!texture_ || hasCell_) return;
  atlas_ = AtlasManager::GetInstance().SetIcon(atlas_, group_, texture_.get());
  const auto icon = atlas_ ? atlas_->GetIcon(iconName_, mask.get(), isInIconChildDir) : nullptr;
  hasCell_ = icon != nullptr;
  texture_->SetMainTexture(nullptr);
  texture_->SetMaterial(icon ? icon->material : nullptr);
  if (icon) texture_->SetUvRect(icon->uv);
}

void UIRenderTextureAtlasIcon::SetGroup(const std::string& group) {
  if (group == group_) return;
  // A copy, since the next call empties iconName_. That call also returns the cell while atlas_ is
  // still the old one.
  const std::string name = iconName_;
  SetIcon("");
  group_ = group;
  atlas_ = nullptr;
  SetIcon(name);
}
void UIRenderTextureAtlasIcon::SetDepth(int depth) {
  if (texture_) texture_->SetDepth(depth);
}
void UIRenderTextureAtlasIcon::SetGrayColor(bool isGray) {
  if (texture_) texture_->SetGrey(isGray);
}

}  // namespace Game::Common
