/*
 * Web pictures are loaded from a local server and followed through the places that keep them: the
 * imageDic dictionary in memory and the files in the "pics" folder. The server counts its
 * requests, which shows whether a picture was fetched or came from one of the two. Loading runs in
 * coroutines that advance with the frames, so tests start a load and let frames pass until its
 * effect shows. The manager is a single instance shared by all tests, hence the fixture empties
 * its dictionary and gives each test its own data folder.
 */
#include <turbojpeg.h>

#include <filesystem>
#include <set>

#include "common/time/game_coroutine.h"
#include "engine/files/file.h"
#include "engine/graphics/read_picture.h"
#include "engine/ui/texture_widget.h"
#include "resources/web/load_image_helper.h"
#include "resources/web/load_image_manager.h"
#include "tests/support/http_server.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

/// 4 by 2 pixels: red below, green above.
std::string Picture(bool jpeg) {
  engine::Texture texture(4, 2);
  // Four bytes a pixel and four pixels a row: bytes 0 to 15 are the lower row, as textures begin
  // at the bottom, and 16 to 31 the upper.
  for (std::size_t i = 0; i < 32; i += 4) {
    const std::uint8_t pixel[] = {i < 16 ? std::uint8_t{255} : std::uint8_t{0},
                                  i < 16 ? std::uint8_t{0} : std::uint8_t{255}, 0, 255};
    std::copy(pixel, pixel + 4, texture.ChangePixels().begin() + static_cast<std::ptrdiff_t>(i));
  }
  if (!jpeg) return texture.ToPng();
  unsigned char* bytes = nullptr;
  unsigned long size = 0;
  const tjhandle compressor = tjInitCompress();
  // The flag tells the library that the first row is the bottom one. Full quality without colour
  // subsampling keeps red close to 255, yet not exactly, so tests ask for more than 250. The
  // library allocates the buffer, which is why it is copied and then released with tjFree.
  tjCompress2(compressor, texture.pixels().data(), 4, 0, 2, TJPF_RGBA, &bytes, &size, TJSAMP_444, 100, TJFLAG_BOTTOMUP);
  tjDestroy(compressor);
  const std::string file(reinterpret_cast<char*>(bytes), size);
  tjFree(bytes);
  return file;
}

class WebPictures : public support::World {
 protected:
  WebPictures() { engine::Application::SetDataPath(folder.path()); }
  ~WebPictures() override { LoadImageManager::instance().imageDic.clear(); }

  /// The lower left pixel; 0 when the address gave no picture.
  int Load(const std::string& target) {
    // Stays -1 when the callback is never called, which is what a failed load looks like to the
    // tests.
    int red = -1;
    bool ended = false;
    // A coroutine keeps its parameters but not the captures of its lambda, so everything is passed
    // in. The references hold because Load doesn't return before ended is set.
    const auto load = [](std::string url, int& red, bool& ended) -> engine::Routine {
      co_await LoadImageManager::instance().LoadImage(url, [&](const auto& picture) { red = picture->pixels()[0]; });
      ended = true;
    };
    engine::Routines::Start(load(server.Address(target), red, ended));
    FramesUntil([&] { return ended; });
    return red;
  }

  support::TemporaryFolder folder;
  support::LogCapture log;
  std::atomic<int> requests = 0;
  // Declared last and so destroyed first, while the counter its handler uses still exists.
  support::HttpServer server{[this](const auto& request, auto& to) {
    ++requests;
    if (request.target == "/none") return to.Answer(404, "");
    if (request.target == "/huge") {
      engine::Texture texture(4096, 4096);
      std::ranges::fill(texture.ChangePixels(), std::uint8_t{255});
      return to.Answer(200, texture.ToPng());
    }
    if (request.target.starts_with("/screen")) {
      engine::Texture texture(1920, 1080);
      texture.ChangePixels();
      return to.Answer(200, texture.ToPng());
    }
    to.Answer(200, request.target == "/text" ? "no picture" : Picture(request.target == "/photo.jpg"));
  }};
};

TEST_F(WebPictures, AreToldWithTheirSuccess) {
  std::string told;
  // Two characters are added per call, so "+p" stands for one successful call that had a picture.
  const auto tell = [&](bool success, const LoadImageManager::Picture& picture) {
    told += success ? '+' : '-';
    told += picture ? 'p' : '0';
  };
  engine::Routines::Start(LoadImageManager::DownloadImage(server.Address("/mira"), tell));
  FramesUntil([&] { return !told.empty(); });
  EXPECT_EQ(told, "+p");
}

TEST_F(WebPictures, AreFetchedOnce) {
  // In the first round the second "/mira" comes from memory. In the second round memory is empty
  // and the files serve both pictures, so the count stays at 2.
  for (int start = 1; start <= 2; ++start) {
    for (const char* each : {"/mira", "/photo.jpg", "/mira"}) EXPECT_GT(Load(each), 250) << each;
    EXPECT_EQ(requests, 2);
    LoadImageManager::instance().imageDic.clear();  // as after a restart
  }
  // A damaged file is fetched anew.
  for (const auto& file : std::filesystem::directory_iterator(folder / "pics")) {
    EXPECT_EQ(file.path().filename().string().size(), 36u);
    engine::ReplaceFile(file.path().string(), "damaged");
  }
  // Memory was emptied at the end of the loop, so the damaged file really is read, rejected and
  // replaced by a third request.
  EXPECT_GT(Load("/mira"), 250);
  EXPECT_EQ(requests, 3);
}

TEST_F(WebPictures, MayHaveStrayBytes) {
  for (const char* marker : {"\xFF\xDB", "\xFF\xD9"}) {  // in the header, and at the end
    std::string file = Picture(true);
    // Three stray bytes go in front of the last occurrence of the marker; the decoder has to skip
    // them rather than give up.
    file.insert(file.rfind(marker), 3, '\1');
    const auto picture = engine::ReadPicture(file);
    ASSERT_TRUE(picture);
    EXPECT_GT(picture->pixels()[0], 250);
  }
}

TEST_F(WebPictures, AreNoLargerThanAScreen) {
  EXPECT_GT(Load("/huge"), 250);
  const engine::Texture& picture = *LoadImageManager::instance().imageDic.begin()->second;
  // Both sides shrink by the same factor, here 4, so the proportions stay.
  EXPECT_EQ(std::pair(picture.width(), picture.height()), std::pair(1024, 1024));
  EXPECT_EQ(picture.pixels().back(), 255);
}

// Each picture takes 1920 * 1080 * 4 = 8,294,400 bytes, and no more than five may stay in memory.
// The first is the oldest but is shown by a widget, which holds a bare pointer to it, so it must
// outlast the others.
TEST_F(WebPictures, ThatNobodyShowsGoWhenThereAreMany) {
  const auto& pictures = LoadImageManager::instance().imageDic;
  auto& widget = engine::Scene::Create("player").Add<engine::UI::TextureWidget>();
  Load("/screen0");
  widget.SetMainTexture(pictures.at(server.Address("/screen0")).get());
  for (int i = 1; i < 12; ++i) {
    Load("/screen" + std::to_string(i));
    EXPECT_LE(pictures.size(), 5u);
  }
  EXPECT_EQ(widget.mainTexture(), pictures.at(server.Address("/screen0")).get());
  Load("/screen1");  // from its file
  // Addresses 0 to 11 were fetched once each; loading number 1 again adds no request.
  EXPECT_EQ(requests, 12);
}

TEST_F(WebPictures, FillNoDisk) {
  namespace fs = std::filesystem;
  Load("/mira");
  // Only one picture has been stored so far, so the first entry is its file.
  const fs::path newest = fs::directory_iterator(folder / "pics")->path();
  const auto now = fs::file_time_type::clock::now();
  for (int age = 1; age <= 3; ++age) {  // days; together they are larger than all may be
    const fs::path file = newest.parent_path() / std::to_string(age);
    engine::ReplaceFile(file.string(), "");
    // 90 MiB each: all three exceed what the folder may hold, while two of them still fit beside
    // the small pictures.
    fs::resize_file(file, 90 << 20);
    fs::last_write_time(file, now - std::chrono::days(age));
  }
  // Storing another picture is what sets off the tidying. Four files remain: the two pictures and
  // the files aged one and two days.
  Load("/ulm");
  std::set<fs::path> left;
  for (const auto& file : fs::directory_iterator(newest.parent_path())) left.insert(file.path().filename());
  EXPECT_EQ(left.size(), 4u);
  EXPECT_TRUE(left.contains(newest.filename()));
  EXPECT_FALSE(left.contains("3")) << "the oldest goes first";
}

// An error status and a good answer with unreadable content end alike: no callback, nothing in
// memory and no file.
TEST_F(WebPictures, WhatIsNoPictureIsNotKept) {
  EXPECT_EQ(Load("/none"), -1);
  EXPECT_EQ(Load("/text"), -1);
  EXPECT_TRUE(LoadImageManager::instance().imageDic.empty());
  EXPECT_TRUE(std::filesystem::is_empty(LoadImageManager::GetLocalPath()));
}

TEST_F(WebPictures, AppearInTheirWidget) {
  engine::SceneObject& object = engine::Scene::Create("player");
  auto& widget = object.Add<engine::UI::TextureWidget>();
  auto& helper = object.Add<LoadImageHelper>();
  helper.rawImage = &widget;
  helper.LoadImage("");
  // An empty address must not even start a coroutine.
  EXPECT_FALSE(GameCoroutine::HasInstance());
  helper.LoadImage(server.Address("/mira"));
  FramesUntil([&] { return widget.mainTexture() != nullptr; });
  // The last one that was asked for counts, whichever comes last.
  helper.LoadImage(server.Address("/screen0"));
  helper.LoadImage(server.Address("/mira"));
  // "/mira" is in memory already, so a second entry means that the larger, outdated picture has
  // arrived too. One more frame gives it the chance to replace the right one wrongly.
  FramesUntil([&] { return LoadImageManager::instance().imageDic.size() == 2; });
  Frames(1);
  EXPECT_EQ(widget.mainTexture(), LoadImageManager::instance().imageDic.at(server.Address("/mira")).get());
  // It may be gone before its picture comes.
  helper.LoadImage(server.Address("/ulm"));
  // The download goes on and its picture is still stored, but the helper and widget that asked for
  // it no longer exist and must not be reached.
  object.DestroyNow();
  FramesUntil([&] { return LoadImageManager::instance().imageDic.size() == 3; });
}

}  // namespace
}  // namespace Game::Common
