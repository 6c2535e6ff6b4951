#include "resources/g_base_loader.h"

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
  _progress = _loadTime = 0;
  _totalLength = 0;
  _startLoadStamp = engine::Clock::time();
  _isLoading = true;
  TickRunner::GetInstance().AddTicker(this, -1);
}

void GBaseLoader::Close() {
  if (!std::exchange(_isLoading, false)) return;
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
  engine::Graveyard::Bury(std::move(*mine));
  Loaders().erase(mine);
}

void GBaseLoader::CountTime() {
  _loadTime = engine::Clock::time() - _startLoadStamp;
}

void GBaseLoader::End(Event& callback) {
  Close();
  callback(*this);
  if (AutoDispose) Dispose();
}

}  // namespace Game::Common
