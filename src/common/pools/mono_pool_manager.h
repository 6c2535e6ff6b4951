/*
 * Drives every registered pool through one manager: UpdateFrame ticks them and Clear empties them.
 * Entries are engine::Ptr, so a pool that is gone reads as null and is skipped.
 */
#pragma once

#include <vector>

#include "common/log/singleton.h"
#include "engine/object.h"

namespace Game::Common {

class MonoPoolBase : public engine::Object {
 public:
  virtual void OnUpdate() = 0;
  virtual void Clear() = 0;
  void Update(float /*deltaTime*/) { OnUpdate(); }
};

/// Ticks the component pools, which register themselves.
class MonoPoolManager : public Singleton<MonoPoolManager>, public ITickFrame {
 public:
  void Register(MonoPoolBase& monoPool) { pools_.emplace_back(&monoPool); }
  void UpdateFrame(float deltaTime) override {
    // Counting by index survives a pool that registers during the loop, which may reallocate the
    // vector.
    for (std::size_t i = 0; i < pools_.size(); ++i) {
      if (pools_[i]) pools_[i]->Update(deltaTime);
    }
  }
  void Clear() {
    for (std::size_t i = 0; i < pools_.size(); ++i) {
      if (pools_[i]) pools_[i]->Clear();
    }
  }

 private:
  std::vector<engine::Ptr<MonoPoolBase>> pools_;
};

}  // namespace Game::Common
