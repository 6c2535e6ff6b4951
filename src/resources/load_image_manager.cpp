#include "resources/load_image_manager.h"

#include <filesystem>

#include "engine/device/application.h"
#include "engine/files/digest.h"
#include "engine/files/file.h"
#include "engine/graphics/read_picture.h"
#include "engine/log.h"
#include "engine/web/web_request.h"

namespace Game::Common {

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
  picture = imageDic.emplace(url, picture).first->second;  // of two that came, everybody gets the first
  loadEnd(picture);
}

engine::Routine LoadImageManager::DownloadImage(std::string url, std::function<void(bool, Picture)> downloadEnd) {
  engine::WebRequest request({.address = url});
  request.Send();
  co_await engine::Until{[&] { return request.isDone(); }};
  std::string error = request.error();
  Picture picture = error.empty() ? engine::ReadPicture(request.bytes()) : nullptr;
  if (error.empty() && !picture) error = "no picture: " + url.substr(0, url.find('?'));
  if (!picture) engine::Log::Info(error);
  downloadEnd(picture != nullptr, std::move(picture));
}

void LoadImageManager::Save2LocalPath(const std::string& url, const engine::Texture& texture) {
  engine::Guard("keeping a picture", [&] { engine::ReplaceFile(FileOf(url), texture.ToPng()); });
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
