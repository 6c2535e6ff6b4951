#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/graphics/texture.h"
#include "engine/scene/component.h"

namespace Game::Utility {

/// Puts pictures of the screen into the gallery, the folder "gallery" of the data directory.
class ScreenShotUtil final : public engine::Component {
 public:
  enum class Permission { Denied, Granted, ShouldAsk };
  using VoidDelegate = std::function<void()>;
  using IntValueDelegate = std::function<void(int)>;

  /// The answer of the player, who may not want pictures to be written.
  static inline Permission permission = Permission::Granted;

  /// Takes two frames. Without permission only `permissionCallBack` is called.
  void TakeScreenShotAndSaveImage(VoidDelegate begin, VoidDelegate end, IntValueDelegate permissionCallBack);
  /// Null on a machine that cannot draw.
  static std::unique_ptr<engine::Texture> TakeScreenShotImage();
  Permission SaveImageToGallery(const engine::Texture* tex, const std::string& album, const std::string& filename);
  Permission SaveImageToGalleryByByte(const std::string& bytes, const std::string& album, const std::string& filename);

 private:
  engine::Routine Capture(VoidDelegate begin, VoidDelegate end, IntValueDelegate permissionCallBack);
};

}  // namespace Game::Utility
