/*
 * Runs the loaders against a local HTTP server and a temporary data folder, with frames stepped by
 * hand. The tests set a loader's fields, add callbacks, start it, and pump frames through RunUntil
 * until a callback has left its mark in a local variable. Callbacks capture those locals by
 * reference, so a test has to wait for them before its scope ends. The archive test hands the
 * result of one loader to the next, while the queue test samples how many of its loaders run at
 * once.
 */
#include "assets/packaged.h"
#include "engine/files/file.h"
#include "resources/assets/res_loader.h"
#include "resources/web/g_asset_loaders.h"
#include "resources/web/g_loader_queue.h"
#include "resources/web/http_request_2_file_micro_client.h"
#include "tests/support/http_server.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

using Connection = support::HttpServer::Connection;
using Request = support::HttpServer::Request;

class WebLoaders : public support::World {
 protected:
  // The members are constructed before this body runs, so the folder already exists when it
  // becomes the data path.
  WebLoaders() { engine::Application::SetDataPath(folder.path()); }
  // Updates the runner before it asks the condition, so a callback fired by that update ends the
  // wait in the same frame.
  static void RunUntil(const std::function<bool()>& over) {
    FramesUntil([&] {
      TickRunner::GetInstance().Update();
      return over();
    });
  }

  // The text body starts with the three bytes of a UTF-8 byte order mark, which the text loader
  // has to strip.
  support::HttpServer server{[](const Request& request, Connection& to) {
    if (request.target.starts_with("/text")) return to.Answer(200, request.method == "HEAD" ? "" : "\xef\xbb\xbfwords");
    if (request.target.starts_with("/file")) {
      // A HEAD answer announces the length of the body without sending it, so its header is
      // written by hand; 7 is the length of "content".
      return request.method == "HEAD" ? to.Send("HTTP/1.1 200 OK\r\nContent-Length: 7\r\n\r\n")
                                      : to.Answer(200, "content");
    }
    to.Answer(request.target == "/part" ? 206 : 404, "x");
  }};
  support::TemporaryFolder folder;
  support::LogCapture log;
};

TEST_F(WebLoaders, GiveTheirContentInTheCallbackAndAreGoneAfterwards) {
  GTextLoader& text = GBaseLoader::Make<GTextLoader>();
  text.Url = server.Address("/text");
  // This pointer turns empty once the loader is destroyed, which is what the wait below looks for.
  // The plain reference must not be used after that.
  const engine::Ptr<GTextLoader> reference = &text;
  std::string result;
  text.OnLoadComplete.Add([&](GBaseLoader&) { result = text.Text(); });
  text.Load();
  RunUntil([&] { return !reference; });
  EXPECT_EQ(result, "words");

  for (const char* target : {"/part", "/gone"}) {  // neither is the whole
    GBinaryLoader& failing = GBaseLoader::Make<GBinaryLoader>();
    failing.Url = server.Address(target);
    bool failed = false;
    // The wait ends only through this callback, so a 206 has to be reported as an error just like
    // a 404, although it brings a body.
    failing.OnLoadError.Add([&](GBaseLoader&) { failed = true; });
    failing.Load();
    RunUntil([&] { return failed; });
  }
}

TEST_F(WebLoaders, FilesOfThePackageAreReadInALaterFrame) {
  engine::ReplaceFile(folder / "file", "bytes");
  // Gets one entry per callback in the order of arrival, with nullopt for a file that could not be
  // read.
  std::vector<std::optional<std::string>> results;
  const auto take = [&](std::optional<std::string> bytes) { results.push_back(std::move(bytes)); };
  // An empty path leads to a log line and no callback. An entry from it would upset the sizes
  // waited for and the positions checked below.
  ResLoader::ASyncReadBytesByPath("", take);
  ResLoader::ASyncReadBytesByPath(folder / "file", take);
  // Nothing may be delivered inside the call itself, even for a file that is at hand.
  EXPECT_TRUE(results.empty());
  RunUntil([&] { return results.size() == 1; });
  ResLoader::ASyncReadBytesByPath(folder / "none", take);
  RunUntil([&] { return results.size() == 2; });
  EXPECT_EQ(results[0], "bytes");
  EXPECT_EQ(results[1], std::nullopt);
  EXPECT_EQ(log.Count("path is null"), 1);
}

TEST_F(WebLoaders, AWholeFileIsDownloadedWithoutAThread) {
  const std::string path = folder / "file";
  // The old content has 14 bytes and the new one 7, so leftovers would show if the file were
  // overwritten without being cut.
  engine::ReplaceFile(path, "old and longer");
  std::string result;
  std::pair<int, int> begin;
  const auto download = [&](const char* target) {
    // The wait below ends when this is no longer empty, so the outcome of the previous run has to
    // go first.
    result.clear();
    // The client lives until the lambda returns, which is after its end or error callback has run.
    auto request = std::make_unique<HttpRequest2FileMicroClient>(
        [&](int offset, int length) {
          begin = {offset, length};
        },
        FloatDelegate(), [&](const std::string&) { result = "end"; },
        [&](const std::string& error) { result = error; });
    request->Download(server.Address(target), {}, path, "");
    RunUntil([&] { return !result.empty(); });
  };
  download("/file");
  EXPECT_EQ(result, "end");
  // Offset 0 shows that the download starts afresh and does not continue the file that was there.
  EXPECT_EQ(begin, std::pair(0, 7));
  EXPECT_EQ(engine::ReadFile(path), "content");
  download("/gone");
  EXPECT_EQ(result, "HTTP status 404: " + server.Address("/gone"));
  // A failure leaves no file behind, not even the one that the successful run had written.
  EXPECT_FALSE(std::filesystem::exists(path));
}

TEST_F(WebLoaders, AQueueRunsAFewAtATime) {
  GLoaderQueue queue;
  // Seven loaders share three places. Five texts succeed, while the missing target and the empty
  // address fail.
  queue.maxConnection = 3;
  std::vector<engine::Ptr<GBaseLoader>> loaders;
  const auto add = [&](const std::string& url) {
    GTextLoader& loader = GBaseLoader::Make<GTextLoader>();
    loader.Url = url;
    queue.AddLoader(loader);
    loaders.emplace_back(&loader);
  };
  for (const char* target : {"/text", "/gone", "/text", "/text", "/text", "/text"}) add(server.Address(target));
  add("");  // has nothing to load
  int failed = 0, ended = 0;
  // Collects the numbers of running loaders seen from frame to frame. The set is sorted, so its
  // last element is the peak.
  std::set<long> batches;
  queue.OnLoadError.Add([&](GLoaderQueue&) { ++failed; });
  queue.OnLoadProgress.Add([&](GLoaderQueue& self) { EXPECT_LE(self.Progress(), 1); });
  queue.OnLoadComplete.Add([&](GLoaderQueue&) { ++ended; });
  queue.Load();
  RunUntil([&] {
    // A loader may be gone by the time it is counted, so the pointer is tested before IsLoading is
    // asked.
    batches.insert(std::ranges::count_if(loaders, [](const auto& each) { return each && each->IsLoading(); }));
    return ended > 0;
  });
  // Failed loaders do not keep the queue from completing, and it reports completion once.
  EXPECT_EQ(ended, 1);
  EXPECT_EQ(failed, 2);
  EXPECT_EQ(queue.CurrentLoadedCount(), 5);
  // Each text counts 8 bytes, the 5 letters and the 3 of the byte order mark, so sizes are those
  // received and not those of the stripped text.
  EXPECT_EQ(queue.ProgressByteSize(), 5 * 8);
  EXPECT_LE(*batches.rbegin(), 3);
}

TEST_F(WebLoaders, AssetsComeOutOfArchives) {
  engine::ReplaceFile(folder / "archive", assets::Packaged("ui/panel/login_panel"));
  assets::Archive* archive = nullptr;
  auto& file = GBaseLoader::Make<GAssetBundleFromFileLoader>();
  file.Url = folder / "archive";
  file.OnLoadComplete.Add([&](GBaseLoader&) { archive = file.AssetBundle(); });
  file.Load();
  // The callback has already run inside Load, so no frames are pumped before the archive is used.
  ASSERT_TRUE(archive);

  auto& asset = GBaseLoader::Make<GAssetLoader>();
  asset.assetBundle = archive;
  asset.assetName = archive->names().at(0);
  // As long as IsAsync is not set, GetAsset fetches the asset without a Load, and gives null when
  // the type does not match.
  EXPECT_TRUE(asset.GetAsset<engine::SceneObject>());
  EXPECT_FALSE(asset.GetAsset<engine::Texture>());
  auto& all = GBaseLoader::Make<GAllAssetLoader>();
  all.assetBundle = archive;
  // From here on GetAsset gives nothing until Load has completed.
  asset.IsAsync = all.IsAsync = true;
  // The results are read after completion, so both loaders have to outlive it, and disposing of
  // them becomes the duty of this test.
  asset.AutoDispose = all.AutoDispose = false;
  EXPECT_FALSE(asset.GetAsset<engine::SceneObject>());
  int ended = 0;
  for (GBaseLoader* loader : {static_cast<GBaseLoader*>(&asset), static_cast<GBaseLoader*>(&all)}) {
    loader->OnLoadComplete.Add([&](GBaseLoader&) { ++ended; });
    loader->Load();
  }
  RunUntil([&] { return ended == 2; });
  EXPECT_TRUE(asset.GetAsset<engine::SceneObject>());
  EXPECT_EQ(all.GetAllAssets<engine::SceneObject>().size(), 1u);
  for (GBaseLoader* loader : {static_cast<GBaseLoader*>(&asset), static_cast<GBaseLoader*>(&all)}) loader->Dispose();
  // Comes after the Dispose calls, since both loaders point to this archive.
  archive->Unload(true);

  auto& web = GBaseLoader::Make<GAssetBundleLoader>();
  web.Url = folder / "archive";
  std::string name;
  web.OnLoadComplete.Add([&](GBaseLoader&) {
    // The name is copied out before the archive is unloaded in the next statement.
    name = web.AssetBundle()->name();
    web.AssetBundle()->Unload(true);
  });
  web.Load();
  // Width and height differ, so that mixing them up would show.
  engine::Texture drawn(2, 3);
  drawn.ChangePixels();
  engine::ReplaceFile(folder / "picture.png", drawn.ToPng());
  auto& picture = GBaseLoader::Make<GTextureLoader>();
  picture.Url = folder / "picture.png";
  int height = 0;
  picture.OnLoadComplete.Add([&](GBaseLoader&) { height = picture.texture->height(); });
  picture.Load();
  RunUntil([&] { return height > 0 && !name.empty(); });
  EXPECT_EQ(height, 3);
  EXPECT_EQ(name, "ui/panel/login_panel");

  engine::Scene::Create("before");
  // Single has to come first: it removes the scene "before", while Additive then leaves the first
  // copy of the road in place.
  for (const auto mode : {LoadSceneMode::Single, LoadSceneMode::Additive}) {
    auto& scene = GBaseLoader::Make<GSceneLoader>();
    scene.SceneName = "scene/old_road";
    scene.Mode = mode;
    bool loaded = false;
    scene.OnLoadComplete.Add([&](GBaseLoader&) { loaded = true; });
    scene.Load();
    RunUntil([&] { return loaded; });
  }
  EXPECT_FALSE(engine::Scene::Find("before"));
  // The root's name is taken from the last one loaded and has to occur twice, once for each mode.
  const std::string scene = engine::Scene::roots().back()->name;
  EXPECT_EQ(std::ranges::count(engine::Scene::roots(), scene, [](const auto& root) { return root->name; }), 2);
}

}  // namespace
}  // namespace Game::Common
