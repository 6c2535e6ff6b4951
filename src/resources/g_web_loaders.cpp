#include "resources/g_web_loaders.h"

#include "core/decode_text.h"
#include "core/parse.h"

namespace Game::Common {

void GRequestLoader::Send(engine::HttpCall call) {
  _request = std::make_unique<engine::WebRequest>(std::move(call));
  _request->Send();
  GBaseLoader::Load();
}

void GRequestLoader::Close() {
  if (_request) _request->Abort();
  GBaseLoader::Close();
}

void GRequestLoader::OnTick() {
  if (!_request) return;
  CountTime();
  const bool done = _request->isDone();
  const bool failed = done && !(_request->responseCode() == 200 && _request->error().empty() && Take());
  if (failed) return End(OnLoadError);
  if (const float progress = _request->progress(); progress != _progress) {
    _progress = progress;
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
  _text = core::DecodeText(Content());
  return true;
}

void GHeaderLoader::Load() {
  if (!Url.empty()) Send({.address = Url, .method = engine::HttpCall::Head});
}

bool GHeaderLoader::Take() {
  const auto length = core::TryParseNumber<int>(_request->header("Content-Length").value_or(""));
  _totalLength = length.value_or(0);
  return length.has_value();
}

}  // namespace Game::Common
