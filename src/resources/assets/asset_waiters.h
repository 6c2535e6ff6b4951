#pragma once

#include <algorithm>
#include <deque>
#include <set>
#include <string>
#include <unordered_map>

#include "engine/delegate.h"
#include "resources/assets/asset_manager.h"

namespace Game::Logic::Loader {

/// Everybody who waits for assets of one kind, by path: whichever load ends first tells them all, in order. Main thread
/// only.
template <class T>
class AssetWaiters : public engine::Object {
 public:
  /// Called with null when there is no such asset, or one of another kind.
  using LoaderComplete = engine::Delegate<T*>;

  void Add(const std::string& path, LoaderComplete callback) { waiting_[path].push_back(std::move(callback)); }
  void Remove(const std::string& path, const LoaderComplete& callback) { std::erase(waiting_[path], callback); }
  void Clear() { waiting_.clear(); }

  void LoadLater(const std::string& path) {
    Common::AssetManager::GetInstance().LoadAsync(path, engine::Bind<&AssetWaiters::Deliver>(this));
  }
  /// Calls those who wait, and also those whom this makes ask. Those who ask once more after that wait for a later
  /// frame.
  void Deliver(const std::string& path, engine::Object* asset) {
    if (!waiting_.contains(path) || !delivered_.insert(path).second) return;
    const engine::Ptr<T> kept(dynamic_cast<T*>(asset));
    for (int round = 0; round < 2; ++round) {
      for (std::size_t left = waiting_[path].size(); left > 0 && !waiting_[path].empty(); --left) {
        const LoaderComplete callback = std::move(waiting_[path].front());
        waiting_[path].pop_front();
        engine::Guard("delivering an asset", [&] { callback(kept.get()); });
      }
    }
    delivered_.erase(path);
    if (!waiting_[path].empty()) return LoadLater(path);
    waiting_.erase(path);
  }

 private:
  std::unordered_map<std::string, std::deque<LoaderComplete>> waiting_;
  std::set<std::string> delivered_;  // now
};

}  // namespace Game::Logic::Loader
