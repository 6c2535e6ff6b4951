/*
 * Downloads the text of a file list in a routine spread over frames, checks that it looks like
 * one, and passes it on. Fetch counts failures in a row, and that count picks the address of the
 * next attempt. A failure ends the routine with a question to the player; neither `take` nor the
 * callback runs then, and another attempt needs another Begin.
 */
#include "resources/downloads/list_request.h"

#include "common/log/game_debug_log.h"
#include "common/time/game_coroutine.h"
#include "core/enum_names.h"
#include "engine/web/web_request.h"
#include "resources/downloads/download_dialogs.h"
#include "resources/downloads/download_trace.h"
#include "resources/downloads/file_list.h"
#include "resources/downloads/file_list_reader.h"

namespace Game::Common {
namespace {

/// Whether an answer is a file list: a network's login page has neither a version nor rows.
bool IsFileList(std::string_view text) {
  FileListReader reader(text);
  return reader.version() || (reader.Next() && reader.ReadNumber<std::uint32_t>(3));
}

}  // namespace

void ListRequest::Begin(std::function<void(std::string_view)> take, VoidDelegate callback) {
  Stop();
  routine_ = GameCoroutine::GetInstance().StartRoutine(Fetch(std::move(take), std::move(callback)));
}
void ListRequest::Stop() {
  // The handle is zeroed as it is given up, so that a second Stop does not use it again.
  engine::Routines::Stop(std::exchange(routine_, 0));
}

engine::Routine ListRequest::Fetch(std::function<void(std::string_view)> take, VoidDelegate callback) {
  // The first four attempts see 0 to 3 failures and use the first address; the fifth sees 4 and
  // asks for the alternative.
  const std::string base = source_.Address(failures_ > MAX_TRY_COUNT);
  const std::string url = base + "/" + (type_ == FileListType::Compatible ? FileList::CompatibleName : FileList::NAME);
  GameDebugLog::Log("RequestFileList serverUrl:" + base);
  Trace(AssetNameTraceDataEvent::LoadFileListTraceDataEvent, core::ToValue(AssetNameTraceData{base}));
  GameDebugLog::Log("request filelist " + url);
  engine::WebRequest request(
      {.address = url, .silence = std::chrono::seconds(10), .timeout = std::chrono::seconds(600)});
  request.Send();
  co_await engine::Until{[&] { return request.isDone(); }};

  std::string error = request.error();
  const std::string result = core::EnumName<0, 4>(request.result());
  GameDebugLog::Log("Done httpError:" + result + ", netError:" + result + "，error:" + error);
  if (error.empty() && !IsFileList(request.bytes())) error = "the answer is no file list";
  if (!error.empty()) {
    ++failures_;
    GameDebugLog::LogError(error + " url:" + url);
    co_return DownloadDialogs::AskAboutList();
  }
  failures_ = 0;
  GameDebugLog::Log("download filelist.txt success. url:" + url + "   type=" + core::EnumName<0, 2>(type_));
  // `take` gets a view of this local, which ends with the routine: whoever needs the text longer
  // must copy it.
  const std::string text = request.TakeBytes();
  co_await engine::NextFrame();
  take(text);
  co_await engine::NextFrame();
  callback();
}

}  // namespace Game::Common
