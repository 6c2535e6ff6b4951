/*
 * Holds the results of a fight in three layers: a report maps ticks to frames, and a frame owns
 * pooled results in the order in which they were added. Clearing a report or frame gives up its
 * results.
 */
#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "common/pools/class_obj_pool.h"
#include "local_service/pooled.h"

namespace PBProto {
// The fixed underlying type lets the enumeration be held by value without its list of values.
enum class EFightActionType : std::int32_t;
}

namespace Game::LocalService {

/// What one fighter did to another.
class CFightActonResult final : public Common::PooledClassObject {
 public:
  PBProto::EFightActionType actionType{};
  int entityId = 0;
  int targetId = 0;

  void AddParam(int param) { params_.push_back(param); }
  const std::vector<int>& GetParams() const { return params_; }
  void OnRelease() override {
    entityId = targetId = 0;
    params_.clear();
  }

 private:
  std::vector<int> params_;
};

/// What happened in one tick.
class CFrame {
 public:
  void Add(Pooled<CFightActonResult> result) { results_.push_back(std::move(result)); }
  const std::vector<Pooled<CFightActonResult>>& results() const { return results_; }
  void Clear() { results_.clear(); }

 private:
  std::vector<Pooled<CFightActonResult>> results_;
};

/// A report by ticks, for fights that are reckoned ahead.
class CFightReport {
 public:
  // The first result of a tick creates its frame. The map keeps ticks ascending, so adding 7
  // before 3 still yields 3 first.
  void Add(int tick, Pooled<CFightActonResult> result) { frames_[tick].Add(std::move(result)); }
  const std::map<int, CFrame>& GetFrames() const { return frames_; }
  void Clear() { frames_.clear(); }

 private:
  std::map<int, CFrame> frames_;
};

}  // namespace Game::LocalService
