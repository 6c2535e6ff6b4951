#pragma once

#include "resources/web/g_web_loaders.h"
#include "resources/web/http_request.h"

namespace Game::Common {

/// Downloads a whole file without a thread of its own and without resuming. It needs no Update and no confirmation.
class HttpRequest2FileMicroClient final : public HttpRequest {
 public:
  using HttpRequest::HttpRequest;
  ~HttpRequest2FileMicroClient() override { Stop(); }

  /// The path of a size file is not used.
  void Download(const std::string& url, ParamList paramlist, const std::string& path,
                const std::string& wSizeFilePath) override;

 private:
  void Stop() override;
  void TakeHeader(GBaseLoader& header);
  void TakeProgress(GBaseLoader& loading);
  void TakeFile(GBaseLoader& loaded);
  void Fail(GBaseLoader& failed);

  engine::Ptr<GHeaderLoader> headerLoader;
  engine::Ptr<GBinaryLoader> loader;
  std::string savePath;
};

}  // namespace Game::Common
