/*
 * Captures the screen and stores it as a PNG in a gallery folder under the data path.
 * TakeScreenShotAndSaveImage starts the Capture routine, which waits for the end of the frame,
 * renders, reads the pixels back and passes them to Save. Both public save methods end in Save
 * too, which checks the shared permission first.
 */
#include "common/screen_shot_util.h"

#include <filesystem>

#include "common/log/game_debug_log.h"
#include "core/enum_names.h"
#include "core/parse.h"
#include "engine/device/application.h"
#include "engine/files/file.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/gpu.h"
#include "engine/log.h"

namespace Game::Utility {
namespace {

using Permission = ScreenShotUtil::Permission;

/// Tells how it went as the gallery does: "True" and where the picture is, or "False".
Permission Save(const std::string& bytes, const std::string& album, const std::string& filename, const char* report) {
  // Without permission nothing is written or logged. The return value is this permission and does
  // not tell whether the write succeeded.
  const Permission permission = ScreenShotUtil::permission;
  if (permission != Permission::Granted) return permission;
  std::string path;
  bool saved = false;
  // The flag is set last, so a failure at any step inside is reported as "False".
  engine::Guard("saving a picture", [&] {
    // A name that leads out of the gallery leads nowhere.
    const auto plain = [](const std::string& name) { return std::filesystem::path(name).filename().string(); };
    const std::string folder = engine::Application::dataPath() + "/gallery/" + plain(album);
    std::filesystem::create_directories(folder);
    path = folder + "/" + plain(filename);
    // An empty string stands for a missing picture. The folder exists by then, but no file is
    // written.
    if (bytes.empty()) return;
    engine::ReplaceFile(path, bytes);
    saved = true;
  });
  Common::GameDebugLog::Log(report + core::BoolText(saved) + " 保存的路径为:    " + (saved ? path : std::string()));
  return permission;
}

}  // namespace

void ScreenShotUtil::TakeScreenShotAndSaveImage(VoidDelegate begin, VoidDelegate end,
                                                IntValueDelegate permissionCallBack) {
  StartRoutine(Capture(std::move(begin), std::move(end), std::move(permissionCallBack)));
}

engine::Routine ScreenShotUtil::Capture(VoidDelegate begin, VoidDelegate end, IntValueDelegate permissionCallBack) {
  Common::GameDebugLog::Log("协程启动：   ");
  const Permission asked = permission;
  // A denied request reports 0 and skips both begin and end.
  if (asked == Permission::Denied) {
    Common::GameDebugLog::Log("Denied 0");
    if (permissionCallBack) permissionCallBack(0);
    co_return;
  }
  if (begin) begin();
  co_await engine::EndOfFrame();
  // The temporary texture lives until the full expression ends, so the raw pointer stays valid
  // while the picture is saved. It may be null, which SaveImageToGallery turns into empty bytes.
  const Permission result = SaveImageToGallery(TakeScreenShotImage().get(), "MyGame", "MyImage.png");
  Common::GameDebugLog::Log(core::EnumName(asked) + " " + core::EnumName(result));
  if (end) end();
  // The permission callback comes one frame end later than the end callback.
  co_await engine::EndOfFrame();
  if (permissionCallBack) permissionCallBack(static_cast<int>(result));
}

std::unique_ptr<engine::Texture> ScreenShotUtil::TakeScreenShotImage() {
  if (!engine::Gpu::Open()) return nullptr;
  engine::Camera::RenderAll();
  auto picture = engine::Gpu::Read(engine::Camera::screen());
  if (!picture) return nullptr;
  auto& pixels = picture->ChangePixels();
  // Alpha is every fourth value, at 3, 7, 11 and so on.
  for (std::size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;  // a screen is opaque
  return picture;
}

Permission ScreenShotUtil::SaveImageToGallery(const engine::Texture* tex, const std::string& album,
                                              const std::string& filename) {
  return Save(tex ? tex->ToPng() : std::string(), album, filename, "tex视频保存结果是 ：   ");
}
Permission ScreenShotUtil::SaveImageToGalleryByByte(const std::string& bytes, const std::string& album,
                                                    const std::string& filename) {
  return Save(bytes, album, filename, "bytes视频保存结果是 ：   ");
}

}  // namespace Game::Utility
