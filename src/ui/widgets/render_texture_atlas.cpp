/*
 * Shares one texture among icons: each path in use holds one cell and a count of its users.
 * GetIcon takes a released cell or else a fresh one, clears it and starts the loader, so a caller
 * has its uv before the picture is blitted in. ReleaseIcon gives the cell back with the last user.
 * After a change of device, CheckRenderTexture clears the texture and loads the icons in use again
 * into the same cells.
 */
#include "ui/widgets/render_texture_atlas.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "engine/graphics/gpu.h"
#include "engine/ui/lumo_ex_tools.h"

namespace Game::Common {
namespace {

constexpr engine::Vector4 kAll{0, 0, 1, 1};

const engine::Texture& Transparent() {
  static engine::Texture texture(2, 2);
  if (texture.pixels().empty()) texture.ChangePixels();
  return texture;
}

}  // namespace

RenderTextureAtlas::RenderTextureAtlas(std::string group, const Settings& settings, Loader loader)
    : group_(std::move(group)),
      settings_(settings),
      loader_(std::move(loader)),
      texture_(settings.width, settings.height),
      madeOn_(engine::OnDevice::device),
      x_(settings.padding),
      y_(settings.padding),
      blit_(engine::UI::LumoExTools::LoadShader("RenderTexture/IconRender")) {
  texture_.name = group_;
  texture_.mipmaps = false;
  Clear(kAll);
}

// TakeFresh has already moved on to the next row where needed, so the y_ test finds the end; the
// x_ test matters only when a row cannot hold even one cell.
bool RenderTextureAtlas::IsFull() const {
  return released_.empty() && (y_ + settings_.padding + settings_.iconHeight > settings_.height ||
                               x_ + settings_.padding + settings_.iconWidth > settings_.width);
}
engine::Vector4 RenderTextureAtlas::TakeFresh() {
  const auto width = static_cast<float>(settings_.width), height = static_cast<float>(settings_.height);
  const engine::Vector4 uv{static_cast<float>(x_) / width, static_cast<float>(y_) / height,
                           static_cast<float>(settings_.iconWidth) / width,
                           static_cast<float>(settings_.iconHeight) / height};
  // With a width of 100, cells of 48 and a padding of 1, x_ goes 1, 50, 99; as 99 + 1 + 48 is
  // beyond 100, it returns to 1 and y_ goes from 1 to 50.
  x_ += settings_.iconWidth + settings_.padding;
  if (x_ + settings_.padding + settings_.iconWidth > settings_.width) {
    x_ = settings_.padding;
    y_ += settings_.iconHeight + settings_.padding;
  }
  return uv;
}

std::unique_ptr<RenderTextureAtlas::Icon> RenderTextureAtlas::GetIcon(const std::string& path, engine::Texture* mask,
                                                                      int pathType, const std::string& matKey) {
  if (path.empty()) return nullptr;
  auto cell = using_.find(path);
  if (cell == using_.end()) {
    // Only a new path needs a cell: one in use is shared even when the atlas is full, and keeps
    // the mask and path type of its first request.
    if (IsFull()) {
      GameDebugLog::LogError(path + "  Render Texture Atlas Get Icon Failed. mAtlasFull:True");
      return nullptr;
    }
    IconUsageData fresh;
    if (released_.empty()) {
      fresh.uv = TakeFresh();
    } else {
      fresh.uv = released_.back();
      released_.pop_back();
    }
    fresh.loadKey = ++lastLoadKey_;
    fresh.pathType = pathType;
    fresh.mask = mask;
    cell = using_.emplace(path, fresh).first;
    // ReleaseIcon does not wipe a cell, so a reused one still holds its last icon.
    Clear(fresh.uv);
    Load(path, fresh);
    cell = using_.find(path);  // the picture may have come at once
  }
  ++cell->second.refCount;
  const auto material = materials_.find(matKey);
  return std::make_unique<Icon>(
      Icon{material == materials_.end() ? GetDefaultMaterial() : material->second.get(), cell->second.uv});
}

bool RenderTextureAtlas::ReleaseIcon(const std::string& path) {
  const auto cell = using_.find(path);
  if (cell == using_.end()) return false;
  if (--cell->second.refCount > 0) return true;
  released_.push_back(cell->second.uv);
  using_.erase(cell);
  return true;
}

// If an icon is released and requested again while its first load runs, its cell has a new key and
// the picture for the old key is dropped. A null picture leaves the cell clear, and further users
// of the path start no other load.
void RenderTextureAtlas::Load(const std::string& path, const IconUsageData& cell) {
  loader_(path, cell.pathType, [self = engine::Ptr(this), path, key = cell.loadKey](engine::Texture* picture) {
    if (!self || !picture) return;
    const auto found = self->using_.find(path);
    if (found == self->using_.end() || found->second.loadKey != key || found->second.isImageSet) return;
    self->Blit(*picture, found->second.uv, found->second.mask.get());
    found->second.isImageSet = true;
  });
}

void RenderTextureAtlas::Clear(engine::Vector4 uv) {
  Blit(Transparent(), uv, nullptr);
}
void RenderTextureAtlas::Blit(const engine::Texture& picture, engine::Vector4 uv, const engine::Texture* mask) {
  blit_.Set("_MainTex", &picture);
  blit_.Set("_Mask", mask);
  // The shader gets corners instead of a size: {0.5, 0, 0.25, 0.25} becomes {0.5, 0, 0.75, 0.25}.
  // The quad below spans -1 to 1, so there it is {0, -1, 0.5, 0.5}.
  blit_.Set("_DrawRect", engine::Vector4{uv.x, uv.y, uv.x + uv.z, uv.y + uv.w});
  engine::Geometry& quad = cell_.Change();  // no more than that: an atlas may be a hundred times as large
  quad.Clear();
  quad.AddQuad({uv.x * 2 - 1, uv.y * 2 - 1, uv.z * 2, uv.w * 2}, {uv.x, uv.y, uv.z, uv.w});
  engine::Drawing drawing(texture_);
  if (blit_.shader) drawing.Add({&cell_, &blit_, blit_.shader.get()});
  engine::Gpu::Play(drawing);
}

bool RenderTextureAtlas::AddMaterialKey(const std::string& key, engine::Shader* shader) {
  return !key.empty() && materials_.try_emplace(key, std::make_unique<engine::Material>(shader)).second;
}
engine::Material* RenderTextureAtlas::GetDefaultMaterial() {
  if (!default_) {
    default_ = std::make_unique<engine::Material>(
        engine::UI::LumoExTools::LoadShader("Shader/Lumo/Unlit - Transparent Colored_Old"));
    default_->Set("_MainTex", &texture_);
  }
  return default_.get();
}

void RenderTextureAtlas::CheckRenderTexture() {
  if (std::exchange(madeOn_, engine::OnDevice::device) == engine::OnDevice::device) return;
  Clear(kAll);
  std::vector<std::string> paths;
  for (auto& [path, cell] : using_) {
    cell.isImageSet = false;
    paths.push_back(path);
  }
  // Works from copies, in case the loader changes using_ meanwhile. The keys stay, so a load that
  // was still running may fill the cell too; the second picture finds isImageSet and is dropped.
  for (const std::string& path : paths) {
    const auto cell = using_.find(path);
    if (cell != using_.end()) Load(path, IconUsageData(cell->second));
  }
}

}  // namespace Game::Common
