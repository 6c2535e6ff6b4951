#pragma once

#include <atomic>
#include <cstddef>
#include <memory>
#include <string>

#include "engine/web/http.h"

namespace engine {

class HttpDriver;
class HttpTransfer;

/// An answer that is read piece by piece, for a thread that may wait: nothing moves but inside a call. What goes wrong
/// throws HttpFailure, also a body that ends before its announced length.
class HttpStream {
 public:
  explicit HttpStream(HttpCall call);
  ~HttpStream();

  /// Waits for the head of the answer, whatever its status.
  const HttpAnswer& Answer();
  /// Waits until the buffer is full or the body ends; gives the number of bytes, 0 after the last. What came before a
  /// failure is handed out first.
  std::size_t Read(char* buffer, std::size_t size);

  /// Lets calls under way and later ones fail at once. Any thread.
  void Abort() noexcept;

 private:
  template <class Condition>
  void MoveUntil(Condition condition);

  std::atomic<bool> aborted_ = false;
  std::string waiting_;    // part of the body that came and was not read
  std::size_t taken_ = 0;  // of the waiting bytes
  bool ended_ = false;
  std::string failure_;
  std::unique_ptr<HttpDriver> driver_;
  std::unique_ptr<HttpTransfer> transfer_;
};

}  // namespace engine
