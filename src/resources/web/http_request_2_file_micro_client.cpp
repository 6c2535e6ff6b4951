#include "resources/web/http_request_2_file_micro_client.h"

#include <filesystem>

#include "common/log/game_debug_log.h"
#include "engine/files/file.h"

namespace Game::Common {

using Handler = GBaseLoader::Event::Handler;

void HttpRequest2FileMicroClient::Download(const std::string& url, ParamList paramlist, const std::string& path,
                                           const std::string&) {
  Stop();
  savePath = path;
  std::filesystem::remove(path);
  headerLoader = &GBaseLoader::Make<GHeaderLoader>();
  headerLoader->Url = FormatRequestUrl(url, paramlist);
  GameDebugLog::Log(WithoutValues(headerLoader->Url));
  headerLoader->OnLoadComplete.Add(engine::Bind<&HttpRequest2FileMicroClient::TakeHeader>(this));
  headerLoader->OnLoadError.Add(engine::Bind<&HttpRequest2FileMicroClient::Fail>(this));
  headerLoader->Load();
}

void HttpRequest2FileMicroClient::TakeHeader(GBaseLoader& header) {
  loader = &GBaseLoader::Make<GBinaryLoader>();
  loader->Url = header.Url;
  loader->OnLoadProgress.Add(engine::Bind<&HttpRequest2FileMicroClient::TakeProgress>(this));
  loader->OnLoadComplete.Add(engine::Bind<&HttpRequest2FileMicroClient::TakeFile>(this));
  loader->OnLoadError.Add(engine::Bind<&HttpRequest2FileMicroClient::Fail>(this));
  loader->Load();
  downLoadBeginCallBack(0, header.TotalLength());
}

void HttpRequest2FileMicroClient::TakeProgress(GBaseLoader& loading) {
  downLoadProgressCallback(loading.Progress());
}

void HttpRequest2FileMicroClient::TakeFile(GBaseLoader&) {
  try {
    engine::ReplaceFile(savePath, loader->Content());
  } catch (const std::exception& failure) {
    return Report(downLoadErrorCallback, failure.what());
  }
  Report(downLoadEndCallback, "");
}

void HttpRequest2FileMicroClient::Fail(GBaseLoader& failed) {
  Report(downLoadErrorCallback, static_cast<GRequestLoader&>(failed).Error());
}

void HttpRequest2FileMicroClient::Stop() {
  if (headerLoader) headerLoader->Dispose();
  if (loader) loader->Dispose();
  headerLoader = nullptr;
  loader = nullptr;
  HttpRequest::Stop();
}

}  // namespace Game::Common
