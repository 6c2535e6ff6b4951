#include "resources/web/load_image_manager.h"

#include <filesystem>
#include <map>

#include "engine/device/application.h"
#include "engine/files/digest.h"
#include "engine/files/file.h"
#include "engine/graphics/read_picture.h"
#include "engine/log.h"
#include "engine/web/web_request.h"

namespace Game::Common {
namespace {

constexpr int kScreen = 1920 * 1080;               // pixels
constexpr std::uintmax_t kMostOnDisk = 200 << 20;  // bytes of all files

/// Halves a picture until it has no more pixels than a screen: whoever sent a few bytes may have meant many megabytes.
std::unique_ptr<engine::Texture> Fit(std::unique_ptr<engine::Texture> picture) {
  while (picture && picture->width() * picture->height() > kScreen) {
    auto half = std::make_unique<engine::Texture>(picture->width() / 2, picture->height() / 2);
    const auto row = static_cast<std::size_t>(picture->width()) * 4,
               width = static_cast<std::size_t>(half->width()) * 4;
    std::vector<std::uint8_t>& pixels = half->ChangePixels();
    for (std::size_t i = 0; i < pixels.size(); ++i) {
      const std::uint8_t* const from = &picture->pixels()[i / width * 2 * row + i % width / 4 * 8 + i % 4];
      pixels[i] = static_cast<std::uint8_t>((from[0] + from[4] + from[row] + from[row + 4]) / 4);
    }
    picture = std::move(half);
  }
  return picture;
}

/// Deletes the oldest files of a folder that has too many. Who looks at one of these pictures again fetches it anew.
void MakeRoomOnDisk(const std::string& folder) {
  namespace fs = std::filesystem;
  std::multimap<fs::file_time_type, fs::path> files;
  std::uintmax_t bytes = 0;
  for (const fs::directory_entry& file : fs::directory_iterator(folder)) {
    files.emplace(file.last_write_time(), file.path());
    bytes += file.file_size();
  }
  for (auto oldest = files.begin(); oldest != files.end() && bytes > kMostOnDisk; ++oldest) {
    bytes -= fs::file_size(oldest->second);
    fs::remove(oldest->second);
  }
}

}  // namespace

LoadImageManager& LoadImageManager::instance() {
  static LoadImageManager manager;
  return manager;
}

engine::Routine LoadImageManager::LoadImage(std::string url, std::function<void(const Picture&)> loadEnd) {
  if (const auto known = imageDic.find(url); known != imageDic.end()) {
    loadEnd(Picture(known->second));
    co_return;
  }
  Picture picture;
  const auto take = [&](bool, Picture loaded) { picture = std::move(loaded); };
  const std::string file = FileOf(url);
  if (std::filesystem::exists(file)) co_await DownloadImage("file://" + file, take);
  if (!picture) {
    co_await DownloadImage(url, take);
    if (!picture) co_return;
    Save2LocalPath(url, *picture);
  }
  MakeRoom();
  picture = imageDic.emplace(url, picture).first->second;  // of two that came, everybody gets the first
  loadEnd(picture);
}

/// Those that nobody shows go when all together are as large as some screens. Who needs one again finds its file.
void LoadImageManager::MakeRoom() {
  int pixels = 0;
  for (const auto& [url, picture] : imageDic) pixels += picture->width() * picture->height();
  if (pixels <= 4 * kScreen) return;
  std::erase_if(imageDic, [](const auto& each) { return each.second.use_count() == 1 && each.second->uses() == 0; });
}

engine::Routine LoadImageManager::DownloadImage(std::string url, std::function<void(bool, Picture)> downloadEnd) {
  engine::WebRequest request({.address = url});
  request.Send();
  co_await engine::Until{[&] { return request.isDone(); }};
  std::string error = request.error();
  Picture picture = error.empty() ? Fit(engine::ReadPicture(request.bytes())) : nullptr;
  if (error.empty() && !picture) error = "no picture: " + url.substr(0, url.find('?'));
  if (!picture) engine::Log::Info(error);
  const bool success = picture != nullptr;  // before it moves on
  downloadEnd(success, std::move(picture));
}

void LoadImageManager::Save2LocalPath(const std::string& url, const engine::Texture& texture) {
  engine::Guard("keeping a picture", [&] {
    engine::ReplaceFile(FileOf(url), texture.ToPng());
    MakeRoomOnDisk(GetLocalPath());
  });
}

std::string LoadImageManager::GetLocalPath() {
  const std::string path = engine::Application::dataPath() + "/pics";
  std::error_code ignored;  // what needs the folder tells
  std::filesystem::create_directories(path, ignored);
  return path;
}

std::string LoadImageManager::FileOf(const std::string& url) {
  return GetLocalPath() + "/" + engine::UpperHex(engine::Md5(url)) + ".png";
}

}  // namespace Game::Common
