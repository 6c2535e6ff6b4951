#include "resources/web/g_web_loaders.h"

#include "core/decode_text.h"
#include "core/parse.h"

namespace Game::Common {

void GRequestLoader::Send(engine::HttpCall call) {
  request_ = std::make_unique<engine::WebRequest>(std::move(call));
  request_->Send();
  GBaseLoader::Load();
}

void GRequestLoader::Close() {
  if (request_) request_->Abort();
  GBaseLoader::Close();
}

void GRequestLoader::OnTick() {
  if (!request_) return;
  CountTime();
  const bool done = request_->isDone();
  const bool failed = done && !(request_->responseCode() == 200 && request_->error().empty() && Take());
  if (failed) return End(OnLoadError);
  if (const float progress = request_->progress(); progress != progress_) {
    progress_ = progress;
    OnLoadProgress(*this);
  }
  if (done && IsLoading()) End(OnLoadComplete);
}

void GBinaryLoader::Load() {
  if (Url.empty()) return;
  if (!Url.starts_with("http") && !Url.starts_with("jar") && !Url.starts_with("file://")) Url = "file://" + Url;
  Send({.address = Url});
}

bool GTextLoader::Take() {
  text_ = core::DecodeText(Content());
  return true;
}

void GHeaderLoader::Load() {
  if (!Url.empty()) Send({.address = Url, .method = engine::HttpCall::Head});
}

bool GHeaderLoader::Take() {
  const auto length = core::TryParseNumber<int>(request_->header("Content-Length").value_or(""));
  totalLength_ = length.value_or(0);
  return length.has_value();
}

}  // namespace Game::Common
