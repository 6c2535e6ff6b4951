#pragma once

#include <semaphore>

#include "resources/web/http_request.h"

namespace Game::Common {

/// Downloads to a file and goes on where an earlier attempt stopped. A side file records in 4 bytes, little-endian, how
/// much of the file is known to be on the disk; its time is that of the server's file, which may not change meanwhile.
/// Nothing is written before SetBegianDownload. The end is only reported when the file is as long as the server says
/// that it is; a server that sends less at a time is asked again by the next attempt. A file that does not fit leaves
/// nothing behind.
class HttpRequest2File final : public HttpRequest {
 public:
  using HttpRequest::HttpRequest;
  ~HttpRequest2File() override { Stop(); }

  void Update() override;
  /// Throws when the request cannot be made.
  void Download(const std::string& url, ParamList paramlist, const std::string& path,
                const std::string& wSizeFilePath) override;

 private:
  void Stop() override;
  /// Returns where to go on; a record that does not fit the file is deleted.
  std::int32_t ResumePoint() const;
  /// Throws when the answer is not the part of the file that was asked for.
  void TakeOffset();
  void ReadFromStream() override;
  bool IsComplete() override;
  /// Writes the body and gives its length.
  std::int64_t WriteBody();
  void write2SizeFile(std::int64_t size);

  std::string savePath, writeSizeFilePath;
  std::int32_t offset = 0;  // bytes that were there when the download started
  std::atomic<float> progress = 0;
  std::counting_semaphore<> waitEvent{0};
};

}  // namespace Game::Common
