/*
 * Sends one POST whose parameters travel in the address and turns an HttpFailure into an empty
 * result; exceptions of other types still reach the caller.
 */
#include "resources/web/http_util.h"

#include "engine/web/http_stream.h"

namespace Game::Common {

std::optional<engine::HttpAnswer> HttpUtil::CreatePostHttpResponse(const std::string& context, const std::string& url) {
  try {
    // The question mark is added even when context is empty, so url should come without a query.
    engine::HttpStream request({.address = (url.empty() ? defaultHttpUrl : url) + "?" + context,
                                .method = engine::HttpCall::Post,
                                .headers = {{"Content-Type", defaultContentType},
                                            {"User-Agent", defaultUserAgent},
                                            {"Accept", defaultAccept},
                                            {"Connection", "close"}},
                                .timeout = defaultTimeOut});
    return request.Answer();
  } catch (const engine::HttpFailure&) {
    return std::nullopt;
  }
}

}  // namespace Game::Common
