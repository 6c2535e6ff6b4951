#pragma once

#include <memory>
#include <string>

#include "engine/web/web_request.h"
#include "resources/web/g_base_loader.h"

namespace Game::Common {

/// Base class of loaders that use the network. They end with their request; every status other than 200 is a
/// failure.
class GRequestLoader : public GBaseLoader {
 public:
  float Progress() const override { return progress_; }
  std::uint64_t LoadedBytes() const override { return request_ ? request_->downloadedBytes() : 0; }
  bool IsFinished() const override { return request_ && request_->isDone(); }
  void Close() override;
  void OnTick() override;

  std::string Error() const { return request_ ? request_->error() : ""; }
  bool IsHttpError() const { return request_ && request_->result() == engine::WebRequest::Result::HttpError; }
  bool IsNetworkError() const { return request_ && request_->result() == engine::WebRequest::Result::ConnectionError; }

 protected:
  void Send(engine::HttpCall call);
  /// Stores the body of a successful answer. Returns false if it is unusable.
  virtual bool Take() { return true; }

  std::unique_ptr<engine::WebRequest> request_;
};

/// Loads bytes from the web, the package or a file.
class GBinaryLoader : public GRequestLoader {
 public:
  void Load() override;  // nothing without an address
  const std::string& Content() const { return request_->bytes(); }
};

/// The same as text.
class GTextLoader final : public GBinaryLoader {
 public:
  const std::string& Text() const { return text_; }

 private:
  bool Take() override;
  std::string text_;
};

/// Asks for the length of the content at an address; read it from TotalLength at the end.
class GHeaderLoader final : public GRequestLoader {
 public:
  void Load() override;  // nothing without an address

 private:
  bool Take() override;
};

}  // namespace Game::Common
