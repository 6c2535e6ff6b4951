#include "messaging/audio/download_voice.h"

#include "engine/web/web_request.h"
#include "rpc/client_engine.h"

namespace com::zemo::mirl {
namespace {

constexpr std::int64_t kLargest = 4 << 20;  // bytes

}  // namespace

engine::Routine DownloadVoice(FileInfo file, std::function<void(MirlAudioData)> done) {
  if (!file.url.starts_with("http")) co_return;  // whoever sent it names the address
  engine::WebRequest request({.address = file.url, .largest = kLargest});
  request.Send();
  co_await engine::Until{[&] { return request.isDone(); }};
  if (request.result() != engine::WebRequest::Result::Success) co_return;
  ClientEngine::RunTask(
      [audio = core::Bytes{request.TakeBytes()}, file, done = std::move(done)] { done(MirlAudioData(audio, file)); });
}

}  // namespace com::zemo::mirl
