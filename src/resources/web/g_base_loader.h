#pragma once

#include <cstdint>
#include <string>

#include "engine/delegate.h"
#include "resources/tick_runner.h"

namespace Game::Common {

/// Loads one thing and reports on the main thread. A loader lives until it is disposed, by default after its end; its
/// content is there inside the completion callback. One loader serves one load.
class GBaseLoader : public ITicker {
 public:
  using Event = engine::Event<GBaseLoader&>;

  /// Makes a loader. Everybody holds it by engine::Ptr.
  template <class T>
  static T& Make() {
    auto loader = std::make_unique<T>();
    T& made = *loader;
    Own(std::move(loader));
    return made;
  }

  Event OnLoadProgress, OnLoadComplete, OnLoadError;
  std::string Url;   // or a path
  std::string Name;  // for the owner
  bool AutoDispose = true;
  bool IsAsync = false;  // for loaders that can do both

  virtual float Progress() const { return 0; }
  virtual std::uint64_t LoadedBytes() const { return 0; }
  virtual bool IsFinished() const { return false; }
  virtual void Load();
  virtual void Close();
  /// Ends the load without a callback; the loader is gone at the end of the frame.
  virtual void Dispose();

  int TotalLength() const { return totalLength_; }
  float LoadTime() const { return loadTime_; }  // seconds
  bool IsLoading() const { return isLoading_; }
  float LoadRate() const {
    return loadTime_ > 0 ? static_cast<float>(LoadedBytes()) / loadTime_ : 0;
  }  // bytes a second

 protected:
  void CountTime();
  /// Closes, calls back and disposes.
  void End(Event& callback);

  float progress_ = 0;
  int totalLength_ = 0;

 private:
  static void Own(std::unique_ptr<GBaseLoader> loader);

  float startLoadStamp_ = 0;
  float loadTime_ = 0;
  bool isLoading_ = false;
};

}  // namespace Game::Common
