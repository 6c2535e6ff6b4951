#pragma once

#include <memory>

#include "common/pools/class_obj_pool.h"

namespace Game::Common {

struct ReturnToPool {
  void operator()(PooledClassObject* object) const { object->Release(); }
};
/// Owns an object of a pool and returns it there.
template <class T>
using Pooled = std::unique_ptr<T, ReturnToPool>;

template <class T>
Pooled<T> TakePooled() {
  return Pooled<T>(ClassObjPool<T>::Get());
}

}  // namespace Game::Common
