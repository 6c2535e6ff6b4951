#include "resources/web/http_request_2_file.h"

#include <charconv>
#include <filesystem>

#include "common/log/game_debug_log.h"
#include "engine/files/file.h"
#include "startup/inner_text.h"

namespace Game::Common {

using enum HTTPEQUESTSTATE;

namespace {

namespace fs = std::filesystem;

constexpr std::size_t kPieceSize = 40'960;
constexpr int kPiecesPerRecord = 10;
constexpr std::int64_t kMostRecorded = std::numeric_limits<std::int32_t>::max();

/// Returns when the answer's content last changed, as file times go.
std::optional<fs::file_time_type> ChangeOf(const engine::HttpAnswer& answer) {
  const auto time = answer.modified();
  return time ? std::optional<fs::file_time_type>(std::chrono::file_clock::from_sys(*time)) : std::nullopt;
}

/// The number that follows `mark` in "bytes 100-199/200"; empty when there is none.
std::optional<std::int64_t> NumberBehind(char mark, const engine::HttpAnswer& answer) {
  const std::string range = answer.header("Content-Range").value_or("");
  const std::size_t at = range.find(mark);
  std::int64_t number = 0;
  if (at == range.npos) return std::nullopt;
  const auto [end, error] = std::from_chars(range.data() + at + 1, range.data() + range.size(), number);
  return error == std::errc() ? std::optional(number) : std::nullopt;
}

}  // namespace

void HttpRequest2File::Download(const std::string& url, ParamList paramlist, const std::string& path,
                                const std::string& wSizeFilePath) {
  Stop();
  savePath = path;
  writeSizeFilePath = wSizeFilePath;
  progress = 0;
  offset = ResumePoint();
  Start({.address = FormatRequestUrl(url, paramlist),
         .headers = {{"Range", "bytes=" + std::to_string(offset) + "-"}},
         .largest = 1 << 30,
         .timeout = std::chrono::hours(6)});
}

std::int32_t HttpRequest2File::ResumePoint() const {
  std::error_code missing;
  const std::uintmax_t size = fs::file_size(savePath, missing);
  const auto record = engine::ReadFile(writeSizeFilePath);
  if (!record || missing) return 0;
  std::uint32_t known = 0;
  for (std::size_t i = 0; i < 4 && i < record->size(); ++i) {
    known |= static_cast<std::uint32_t>(static_cast<unsigned char>((*record)[i])) << 8 * i;
  }
  if (record->size() >= 4 && known <= kMostRecorded && known <= size) return static_cast<std::int32_t>(known);
  fs::remove(writeSizeFilePath, missing);
  return 0;
}

bool HttpRequest2File::IsComplete() {
  // From byte 0 on there is nothing only when the server says that the file is empty.
  const std::int64_t total = NumberBehind('/', *httpResponse).value_or(offset ? offset : -1);
  std::error_code missing;
  if (total == 0 && offset == 0) engine::FileWriter(savePath).Flush();
  if (total == offset && fs::file_size(savePath, missing) == static_cast<std::uintmax_t>(offset)) {
    return true;
  }
  fs::remove(writeSizeFilePath, missing);
  return false;
}

void HttpRequest2File::TakeOffset() {
  if (httpResponse->status != 206) {  // the whole file comes
    offset = 0;
  } else if (const auto first = NumberBehind(' ', *httpResponse); first.value_or(0) != offset) {
    if (!first) fs::remove(writeSizeFilePath);  // such a server may always send the whole file: begin anew
    throw engine::HttpFailure("another part of the file came than was asked for");
  } else if (offset > 0 && ChangeOf(*httpResponse) > fs::last_write_time(writeSizeFilePath)) {
    fs::remove(writeSizeFilePath);  // the next attempt begins anew
    throw engine::HttpFailure("the file has changed since its first part came");
  }
}

void HttpRequest2File::ReadFromStream() {
  try {
    TakeOffset();
    const bool hasEnd = downloadLength >= 0 || httpResponse->header("Transfer-Encoding");  // the last chunk says so
    if (!hasEnd) throw engine::HttpFailure("nobody could tell whether the whole file has come");
    state_ = HTTPEQUESTBEGIAN;
    waitEvent.acquire();
    const std::int64_t total = WriteBody();
    if (downloadLength >= 0 && total != downloadLength) {
      throw engine::HttpFailure(std::to_string(total) + " bytes came, not " + std::to_string(downloadLength));
    }
    const std::int64_t whole = httpResponse->status == 206 ? NumberBehind('/', *httpResponse).value_or(-1) : -1;
    if (whole >= 0 && whole != offset + total) {
      throw engine::HttpFailure(std::to_string(offset + total) + " bytes of " + std::to_string(whole) + " are there");
    }
    state_ = HTTPEQUESTEND;
  } catch (const std::exception& failure) {
    GameDebugLog::Log(failure.what());
    state_ = HTTPEQUESTERROR;
  }
}

std::int64_t HttpRequest2File::WriteBody() {
  std::string piece(kPieceSize, '\0');
  const auto read = [&] { return httpRequest->Read(piece.data(), piece.size()); };
  std::size_t count = read();  // fails when the request was closed instead of confirmed
  state_ = HTTPEQUESTDOWNING;
  std::error_code ignored;
  if (offset == 0) fs::remove(writeSizeFilePath, ignored);  // it speaks of what is now cut off
  engine::FileWriter file(savePath, static_cast<std::uint64_t>(offset));
  std::int64_t total = 0;
  const auto record = [&] {
    file.Flush();
    write2SizeFile(offset + total);
  };
  try {
    for (int pieces = 0; count > 0; count = read()) {
      file.Write({piece.data(), count});
      total += static_cast<std::int64_t>(count);
      if (downloadLength > 0) {
        progress =
            static_cast<float>(static_cast<double>(offset + total) / static_cast<double>(offset + downloadLength));
      }
      if (pieces++ == kPiecesPerRecord) {
        record();
        pieces = 1;
      }
    }
  } catch (const engine::HttpFailure&) {
    record();  // what came is kept
    throw;
  } catch (...) {  // the disk is full: others need the room more
    fs::remove(savePath, ignored);
    fs::remove(writeSizeFilePath, ignored);
    throw;
  }
  record();
  return total;
}

void HttpRequest2File::write2SizeFile(std::int64_t size) {
  if (writeSizeFilePath.empty()) return;
  const auto known = static_cast<std::uint32_t>(std::min(size, kMostRecorded));
  std::string bytes;
  for (int i = 0; i < 4; ++i) bytes += static_cast<char>(known >> 8 * i);
  try {
    engine::FileWriter(writeSizeFilePath).Write(bytes);
    if (const auto change = ChangeOf(*httpResponse)) fs::last_write_time(writeSizeFilePath, *change);
  } catch (const std::exception& failure) {
    errorMsg = failure.what();
    std::error_code ignored;
    fs::remove(writeSizeFilePath, ignored);
    throw;
  }
}

void HttpRequest2File::Update() {
  switch (state_) {
    case HTTPEQUESTERROR:
      return Report(downLoadErrorCallback, errorMsg);
    case HTTPEQUESTEND:
      return Report(downLoadEndCallback, "");
    case HTTPEQUESTBEGIAN:
      if (!engine::HasRoom(savePath, static_cast<std::uint64_t>(std::max<std::int64_t>(downloadLength, 0)))) {
        return Report(downLoadErrorCallback, InnerText::GetText(InnerTextDefine::StorageFreeSizeNotEnough));
      }
      return std::exchange(downLoadBeginCallBack, {})(
          offset, static_cast<std::int32_t>(std::min(downloadLength, kMostRecorded)));
    case HTTPEQUESTDOWNING:
      return downLoadProgressCallback(progress);
    case HTTPEQUESTBEGIANDOWNLOAD:
      state_ = HTTPEQUESTNONE;
      return waitEvent.release();
    case HTTPEQUESTNONE:
      return;
  }
}

void HttpRequest2File::Stop() {
  if (httpRequest) httpRequest->Abort();  // first, so that the reader finds it closed when it wakes
  waitEvent.release();
  HttpRequest::Stop();
  while (waitEvent.try_acquire()) {
  }
}

}  // namespace Game::Common
