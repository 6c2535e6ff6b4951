/*
 * Keeps the loaders in one list that owns them, times each load and takes a loader out when it is
 * disposed.
 */
#include "resources/web/g_base_loader.h"

#include "engine/clock.h"
#include "engine/scene/graveyard.h"

namespace Game::Common {
namespace {

std::vector<std::unique_ptr<GBaseLoader>>& Loaders() {
  static std::vector<std::unique_ptr<GBaseLoader>> loaders;
  return loaders;
}

}  // namespace

void GBaseLoader::Own(std::unique_ptr<GBaseLoader> loader) {
  Loaders().push_back(std::move(loader));
}

void GBaseLoader::Load() {
  progress_ = loadTime_ = 0;
  totalLength_ = 0;
  startLoadStamp_ = engine::Clock::time();
  isLoading_ = true;
  TickRunner::GetInstance().AddTicker(this, -1);
}

void GBaseLoader::Close() {
  // A repeated Close does nothing, so End and Dispose can both call it.
  if (!std::exchange(isLoading_, false)) return;
  CountTime();
  TickRunner::GetInstance().RemoveTicker(this);
}

void GBaseLoader::Dispose() {
  Close();
  const auto mine =
      std::find_if(Loaders().begin(), Loaders().end(), [&](const auto& one) { return one.get() == this; });
  if (mine == Loaders().end()) return;  // disposed already
  OnLoadProgress.Clear();
  OnLoadComplete.Clear();
  OnLoadError.Clear();
  // End may still be running on this object, so it is buried instead of destroyed at once; then
  // its emptied slot goes.
  engine::Graveyard::Bury(std::move(*mine));
  Loaders().erase(mine);
}

void GBaseLoader::CountTime() {
  loadTime_ = engine::Clock::time() - startLoadStamp_;
}

// Closing first gives the callback the final load time. AutoDispose is read after the callback,
// which can therefore clear it to keep the loader.
void GBaseLoader::End(Event& callback) {
  Close();
  callback(*this);
  if (AutoDispose) Dispose();
}

}  // namespace Game::Common
