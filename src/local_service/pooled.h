#pragma once

#include <memory>
#include <vector>

#include "common/pools/class_obj_pool.h"

namespace Game::LocalService {

/// The client hears of a fight while it goes on, and may end it inside that very call. So objects that are given back
/// while there is some FightWork return to their pools only when the outermost ends: callers may still be inside them.
class FightWork {
 public:
  FightWork() { ++depth_; }
  FightWork(const FightWork&) = delete;
  ~FightWork() {
    while (depth_ == 1 && !given_.empty()) {
      Common::PooledClassObject* const object = given_.back();
      given_.pop_back();
      object->Release();
    }
    --depth_;
  }

  static void GiveBack(Common::PooledClassObject& object) {
    if (depth_ > 0) {
      given_.push_back(&object);
    } else {
      object.Release();
    }
  }

 private:
  static inline int depth_ = 0;
  static inline std::vector<Common::PooledClassObject*> given_;
};

struct GiveBack {
  void operator()(Common::PooledClassObject* object) const { FightWork::GiveBack(*object); }
};
/// Owns an object of a pool and gives it back.
template <class T>
using Pooled = std::unique_ptr<T, GiveBack>;

template <class T>
Pooled<T> Take() {
  return Pooled<T>(Common::ClassObjPool<T>::Get());
}

/// A request's handler as the network layer calls it; a damaged request is dropped.
template <auto handler>
struct Answer {
  template <class Request>
  void operator()(int /*msgId*/, const Request* request) const {
    if (!request) return;
    const FightWork work;
    handler(*request);
  }
};

}  // namespace Game::LocalService
