/*
 * Collects the whole body into one string and decodes it once the stream ends; Update then passes
 * the text, or the message of a failure, to the matching delegate.
 */
#include "resources/web/http_request_2_string.h"

#include "core/decode_text.h"

namespace Game::Common {

using enum HTTPEQUESTSTATE;

void HttpRequest2String::SetRequsetCallback(StringDelegate downloadEnd, StringDelegate downloadError) {
  downLoadEndCallback = std::move(downloadEnd);
  downLoadErrorCallback = std::move(downloadError);
}

void HttpRequest2String::ReadFromStream() {
  try {
    std::string bytes, piece(65536, '\0');
    while (const std::size_t count = httpRequest->Read(piece.data(), piece.size())) {
      bytes.append(piece, 0, count);
    }
    // Decoded only when all bytes are in, since a character may be split between two pieces.
    str = core::DecodeText(bytes);
    state_ = HTTPEQUESTEND;
  } catch (const std::exception& failure) {
    errorMsg = failure.what();
    state_ = HTTPEQUESTERROR;
  }
}

void HttpRequest2String::Update() {
  if (state_ == HTTPEQUESTERROR) {
    Report(downLoadErrorCallback, errorMsg);
  } else if (state_ == HTTPEQUESTEND) {
    Report(downLoadEndCallback, std::move(str));
  }
}

}  // namespace Game::Common
