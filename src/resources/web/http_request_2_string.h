#pragma once

#include "resources/web/http_request.h"

namespace Game::Common {

/// Reads the whole answer as text, of up to 16 MB.
class HttpRequest2String final : public HttpRequest {
 public:
  HttpRequest2String() = default;
  HttpRequest2String(StringDelegate downloadEnd, StringDelegate downloadError)
      : HttpRequest({}, {}, std::move(downloadEnd), std::move(downloadError)) {}
  ~HttpRequest2String() override { Stop(); }

  void SetRequsetCallback(StringDelegate downloadEnd, StringDelegate downloadError);
  void Update() override;

 private:
  void ReadFromStream() override;

  std::string str;
};

}  // namespace Game::Common
