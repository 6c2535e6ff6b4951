#include "engine/files/file.h"
#include "resources/g_web_loaders.h"
#include "resources/http_request_2_file_micro_client.h"
#include "resources/res_loader.h"
#include "tests/support/http_server.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

using Connection = support::HttpServer::Connection;
using Request = support::HttpServer::Request;

class WebLoaders : public support::World {
 protected:
  static void RunUntil(const std::function<bool()>& over) {
    FramesUntil([&] {
      TickRunner::GetInstance().Update();
      return over();
    });
  }

  support::HttpServer server{[](const Request& request, Connection& to) {
    if (request.target.starts_with("/text")) return to.Answer(200, request.method == "HEAD" ? "" : "\xef\xbb\xbfwords");
    if (request.target.starts_with("/file")) {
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
    failing.OnLoadError.Add([&](GBaseLoader&) { failed = true; });
    failing.Load();
    RunUntil([&] { return failed; });
  }
}

TEST_F(WebLoaders, FilesOfThePackageAreReadInALaterFrame) {
  engine::ReplaceFile(folder / "file", "bytes");
  std::vector<std::optional<std::string>> results;
  const auto take = [&](std::optional<std::string> bytes) { results.push_back(std::move(bytes)); };
  ResLoader::ASyncReadBytesByPath("", take);
  ResLoader::ASyncReadBytesByPath(folder / "file", take);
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
  engine::ReplaceFile(path, "old and longer");
  std::string result;
  std::pair<int, int> begin;
  const auto download = [&](const char* target) {
    result.clear();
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
  EXPECT_EQ(begin, std::pair(0, 7));
  EXPECT_EQ(engine::ReadFile(path), "content");
  download("/gone");
  EXPECT_EQ(result, "HTTP status 404");
  EXPECT_FALSE(std::filesystem::exists(path));
}

}  // namespace
}  // namespace Game::Common
