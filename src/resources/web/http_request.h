#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <thread>
#include <vector>

#include "common/events/delegates.h"
#include "engine/object.h"
#include "engine/web/http_stream.h"

namespace Game::Common {

enum class HTTPEQUESTSTATE : int {
  HTTPEQUESTNONE = 0,            // idle, or the result was reported
  HTTPEQUESTERROR = 1,           // failed; not yet reported
  HTTPEQUESTBEGIAN = 2,          // a file is there and waits for its confirmation
  HTTPEQUESTDOWNING = 3,         // the file is being written
  HTTPEQUESTEND = 4,             // finished; not yet reported
  HTTPEQUESTBEGIANDOWNLOAD = 5,  // confirmed
};

/// One GET whose answer is read on a thread of its own. The owner calls Update once a frame, which is where all
/// callbacks run; the request may be dropped inside them.
class HttpRequest : public engine::Object {
 public:
  struct HttpRequestParam {
    std::string name, value;

    static void Fields(auto& self, auto&& field) {
      field("name", self.name);
      field("value", self.value);
    }
  };
  using ParamList = std::vector<HttpRequestParam>;

  HttpRequest() = default;
  HttpRequest(IntIntDelegate downloadbegin, FloatDelegate downloading, StringDelegate downloadEnd,
              StringDelegate downloadError);
  /// A derived class that reads calls Stop in its own destructor, while it is still whole.
  ~HttpRequest() override { HttpRequest::Stop(); }

  /// The address with its parameters, unchanged, behind it; "time" joins the list as the last one.
  static std::string FormatRequestUrl(const std::string& url, ParamList& paramlist);

  /// Returns the address for the log: what the parameters say, such as an account's name, is nobody's business.
  static std::string WithoutValues(std::string address);

  virtual void Update() {}
  /// Fetches an address. The two paths are for downloads to a file.
  virtual void Download(const std::string& url, ParamList paramlist, const std::string& path,
                        const std::string& writeSizeFilePath);
  /// Ends the request without a further callback.
  virtual void Close();
  /// Says after the begin callback that the file may be written. Nothing happens in any other state.
  void SetBegianDownload();

  HTTPEQUESTSTATE httpRequestState() const { return state_; }

 protected:
  /// Starts the thread. Throws when the request cannot be made.
  void Start(engine::HttpCall call);
  /// Ends the thread when there is one.
  virtual void Stop();
  /// Takes the body of `httpResponse`, on the request's thread.
  virtual void ReadFromStream() {}
  /// On the request's thread, when the server has no bytes from the requested position on: whether the file is whole.
  virtual bool IsComplete() { return false; }
  /// Closes the request, then calls back; nothing of it is used afterwards.
  void Report(StringDelegate callback, std::string text);

  // The thread has the following until the state is ERROR or END, and the main thread while it is BEGIAN.
  std::unique_ptr<engine::HttpStream> httpRequest;
  const engine::HttpAnswer* httpResponse = nullptr;
  std::int64_t downloadLength = 0;  // of what is still to come
  std::string errorMsg;             // empty when the answer itself was the failure

  IntIntDelegate downLoadBeginCallBack;  // (bytes that are there, bytes to come)
  FloatDelegate downLoadProgressCallback;
  StringDelegate downLoadErrorCallback, downLoadEndCallback;
  std::atomic<HTTPEQUESTSTATE> state_ = HTTPEQUESTSTATE::HTTPEQUESTNONE;

 private:
  void BeginGetResponseCallback();

  std::thread thread_;
};

}  // namespace Game::Common
