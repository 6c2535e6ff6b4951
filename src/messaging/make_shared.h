#pragma once

#include <memory>
#include <utility>

#include "engine/main_queue.h"
#include "engine/main_thread.h"

namespace com::zemo::mirl {

/// Makes an engine object that other threads share, too: whoever drops it last, it ends on the main thread.
template <class T, class... Args>
std::shared_ptr<T> MakeShared(Args&&... args) {
  return {new T(std::forward<Args>(args)...), [](T* object) {
            if (engine::OnMainThread()) {
              delete object;
            } else {
              engine::MainQueue::Post([held = std::shared_ptr<T>(object)] {});
            }
          }};
}

}  // namespace com::zemo::mirl
