/*
 * Downloads a voice file while the routine waits, then decodes it on a worker and calls `done`
 * there. A refused address or failed download leaves the audio empty, which fails to decode, so
 * `done` still hears of it.
 */
#include "messaging/audio/download_voice.h"

#include "engine/web/web_request.h"
#include "rpc/client_engine.h"

namespace com::zemo::mirl {
namespace {

constexpr std::int64_t kLargest = 4 << 20;  // bytes

std::optional<MirlAudioData> Decode(const core::Bytes& audio, const FileInfo& file) try {
  return MirlAudioData(audio, file);
} catch (const InvalidAudioDataException&) {
  return std::nullopt;
}

}  // namespace

// The parameters are taken by value because the routine goes on after its caller has returned.
engine::Routine DownloadVoice(FileInfo file, std::function<void(std::optional<MirlAudioData>)> done) {
  core::Bytes audio;
  if (file.url.starts_with("http://") || file.url.starts_with("https://")) {  // whoever sent it names the address
    engine::WebRequest request({.address = file.url, .largest = kLargest});
    request.Send();
    co_await engine::Until{[&] { return request.isDone(); }};
    if (request.result() == engine::WebRequest::Result::Success) audio.data = request.TakeBytes();
  }
  ClientEngine::RunTask(
      [audio = std::move(audio), file = std::move(file), done = std::move(done)] { done(Decode(audio, file)); });
}

}  // namespace com::zemo::mirl
