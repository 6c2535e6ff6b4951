/*
 * Carries one file from request to checked bytes. Each Update polls the present step: it starts a
 * request once the wait is over, hands what arrived to the MD5 check, and then reports Loaded or
 * goes back through TryAgain. Between calls at most one of request_ and check_ is set; with
 * neither, the loader is between attempts. The Check object is all that the background thread
 * shares with the main one.
 */
#include "resources/downloads/auto_loader.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "engine/background.h"
#include "engine/clock.h"
#include "engine/files/digest.h"
#include "resources/downloads/download_trace.h"

namespace Game::Common {
namespace {

constexpr std::size_t kCheckedAtOnce = 100'000;  // bytes, which take a fraction of a millisecond
constexpr float kFirstWait = 0.25f;              // seconds; each further one is twice as long

// Text of another form gives nothing to compare with, and StartCheck then accepts the bytes as
// they came.
bool IsMd5(std::string_view text) {
  return text.size() == 32 && text.find_first_not_of("0123456789abcdefABCDEF") == text.npos;
}

bool SameDigits(std::string_view a, std::string_view b) {
  // Bit 0x20 turns 'A' (0x41) into 'a' (0x61) and is already set in '0' to '9', so this ignores
  // case for hex digits.
  return std::ranges::equal(a, b, [](char x, char y) { return (x | 0x20) == (y | 0x20); });
}

/// The list may be a little wrong about the size, or not name it.
std::uint64_t Largest(const FileItem& item) {
  // A listed size of 3,000,000 allows 7,048,576 bytes. The doubling is done in 64 bits, so a large
  // size does not wrap.
  return item.size > 0 ? std::uint64_t{item.size} * 2 + (1 << 20) : engine::HttpCall().largest;
}

/// Whether the same may go well a little later: no connection, or a server that has too much to do.
bool IsPassing(const engine::WebRequest& request) {
  const int status = request.responseCode();
  return request.result() == engine::WebRequest::Result::ConnectionError || status == 429 || status >= 500;
}

}  // namespace

AutoLoader::AutoLoader(std::shared_ptr<FileItem> item) : item_(std::move(item)) {
  item_->status = LoaderStatus::Loading;
}

void AutoLoader::LoadRequest(const FileSource& source) {
  const bool other = tryCount_ > MAX_TRY_COUNT_ALTERNATIVE;
  const std::string& base = source.Address(other);
  url_ = base + "/" + item_->name;
  request_ = std::make_unique<engine::WebRequest>(engine::HttpCall{
      .address = url_, .largest = Largest(*item_), .silence = silence, .timeout = std::chrono::hours(1)});
  request_->Send();
  if (other) Trace(AssetNameTraceDataEvent::LoadResAlterNativeEvent, core::ToValue(AssetNameTraceData{base}));
}

std::uint32_t AutoLoader::received() const {
  // The request is gone by now, and its bytes are in the check.
  if (check_) return item_->size;
  const std::uint64_t bytes = request_ ? request_->downloadedBytes() : 0;
  return static_cast<std::uint32_t>(std::min<std::uint64_t>(bytes, item_->size));
}

AutoLoader::State AutoLoader::Update(const FileSource& source) {
  if (!request_ && !check_) {
    if (engine::Clock::realTime() >= nextTry_) LoadRequest(source);
    return State::Loading;
  }
  if (request_) {
    if (!request_->isDone()) return State::Loading;
    if (const std::string error = request_->error(); !error.empty()) {
      return TryAgain(error, IsPassing(*request_));
    }
    // Small or unchecked files are done when this returns, so they can be Loaded in the same call.
    StartCheck();
  }
  if (!check_->done) return State::Loading;
  if (check_->md5.empty() || SameDigits(check_->md5, item_->crc)) return State::Loaded;
  const State state = TryAgain("the MD5 is " + check_->md5);
  if (state == State::Failed) item_->alwaysTryLoad = false;  // the server has something else in its place
  return state;
}

void AutoLoader::StartCheck() {
  check_ = std::make_shared<Check>();
  check_->bytes = request_->TakeBytes();
  request_ = nullptr;
  if (!verify || !IsMd5(item_->crc)) {
    check_->done = true;
    return;
  }
  // The lambda holds its own reference, so the check outlives a loader that is destroyed while the
  // thread still works.
  const auto run = [check = check_] {
    check->md5 = engine::LowerHex(engine::Md5(check->bytes));
    // Must come last, as Update reads md5 once it sees done.
    check->done = true;
  };
  if (check_->bytes.size() <= kCheckedAtOnce) return run();
  engine::RunInBackground([run](const std::stop_token&) { run(); });
}

AutoLoader::State AutoLoader::TryAgain(const std::string& error, bool wait) {
  request_ = nullptr;
  check_ = nullptr;
  ++tryCount_;
  GameDebugLog::LogError("Load failed. error:" + error + " url:" + url_ + " name:" + item_->name +
                         " tryCount:" + std::to_string(tryCount_));
  if (tryCount_ > MAX_TRY_COUNT) return State::Failed;
  // The wait is 0.25 s after the first failure and 8 s after the sixth. Without one, nextTry_ is
  // already past and the next Update starts the attempt.
  if (wait) nextTry_ = engine::Clock::realTime() + kFirstWait * static_cast<float>(1 << (tryCount_ - 1));
  return State::Loading;
}

}  // namespace Game::Common
