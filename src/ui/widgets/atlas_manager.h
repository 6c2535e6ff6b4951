#pragma once

#include <memory>
#include <string>
#include <vector>

#include "common/log/singleton.h"
#include "ui/widgets/render_texture_atlas.h"

namespace engine::UI {
class TextureWidget;
}

namespace Game::Common {

/// Gives icons a place in the atlases of their groups. A row of ConfAtlasGroup says how large a group's atlases and
/// cells are. An atlas lives while the manager or a widget holds it. Main thread only.
class AtlasManager : public Singleton<AtlasManager>, public ITickFrame {
 public:
  using Atlas = std::shared_ptr<RenderTextureAtlas>;

  void UpdateFrame(float deltaTime) override;

  /// Returns the atlas that a widget should use: the one it has, or another one when that is full.
  Atlas SetIcon(const Atlas& atlas, const std::string& group, const engine::UI::TextureWidget* texture);
  /// Returns one with a free cell, made when needed; null for an unknown group.
  Atlas GetAtlas(const std::string& group);
  void ReleaseAllAtlas() { atlases_.clear(); }
  void Clear() { ReleaseAllAtlas(); }

  /// Loads the picture of an icon, at once when it is on the device.
  static void LoadIcon(const std::string& iconName, int pathType, RenderTextureAtlas::LoadedCallback callback);
  /// Returns the asset of an icon. Type 0 is the usual folder; others lie in its subfolder for what the package lacks.
  static std::string PathOf(const std::string& iconName, int pathType);

 protected:
  void UnInit() override { ReleaseAllAtlas(); }

 private:
  std::vector<Atlas> atlases_;  // in the order of creation
};

}  // namespace Game::Common
