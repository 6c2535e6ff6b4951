#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/graphics/mesh.h"
#include "engine/graphics/shader.h"

namespace Game::Common {

/// One texture into which icons are drawn as they are needed, each into a cell of the same size; so they can share a
/// material. An icon keeps its cell while somebody uses it. Main thread only.
class RenderTextureAtlas : public engine::Object {
 public:
  struct Settings {
    int width = 0, height = 0;          // pixels of the whole
    int iconWidth = 0, iconHeight = 0;  // pixels of a cell
    int padding = 1;                    // pixels between cells and at the edges
  };
  /// Calls back with the picture, or null; perhaps inside the call.
  using LoadedCallback = std::function<void(engine::Texture*)>;
  using Loader = std::function<void(const std::string& path, int pathType, LoadedCallback callback)>;

  /// Where a widget finds its icon.
  struct Icon {
    engine::Material* material;
    engine::Vector4 uv;  // x, y, width and height as shares of the texture
  };

  RenderTextureAtlas(std::string group, const Settings& settings, Loader loader);

  /// Returns the icon for one more user; each of them releases it. Null when there is no cell left. `matKey` names a
  /// material of AddMaterialKey; otherwise it is the usual one.
  std::unique_ptr<Icon> GetIcon(const std::string& path, engine::Texture* mask, int pathType,
                                const std::string& matKey = {});
  /// False when nobody uses that icon.
  bool ReleaseIcon(const std::string& path);
  bool IsFull() const;
  bool IsUnused() const { return using_.empty(); }

  /// False for a key that is known.
  bool AddMaterialKey(const std::string& key, engine::Shader* shader);
  engine::Material* GetDefaultMaterial();
  /// Draws everything anew when the system took the texture away.
  void CheckRenderTexture();
  void OnUpdate() { CheckRenderTexture(); }

  const std::string& group() const { return group_; }
  const engine::Texture& texture() const { return texture_; }

 private:
  struct IconUsageData {
    engine::Vector4 uv;
    engine::Ptr<engine::Texture> mask;
    int loadKey = 0;  // another one for each use of a cell
    int pathType = 0;
    int refCount = 0;
    bool isImageSet = false;
  };

  void Clear(engine::Vector4 uv);
  void Blit(const engine::Texture& picture, engine::Vector4 uv, const engine::Texture* mask);
  void Load(const std::string& path, const IconUsageData& cell);
  /// Takes the next cell that was never used; there must be one.
  engine::Vector4 TakeFresh();

  const std::string group_;
  const Settings settings_;
  const Loader loader_;
  engine::Texture texture_;
  int madeOn_;  // the device
  int x_, y_;   // of the next fresh cell, in pixels
  int lastLoadKey_ = 0;
  std::unordered_map<std::string, IconUsageData> using_;  // by icon
  std::vector<engine::Vector4> released_;                 // cells; the last one is used first
  engine::Material blit_;
  engine::Mesh cell_;  // covers what is drawn into
  std::unique_ptr<engine::Material> default_;
  std::map<std::string, std::unique_ptr<engine::Material>> materials_;
};

}  // namespace Game::Common
