#pragma once

#include <deque>
#include <memory>
#include <stdexcept>

namespace TAsset {

/// Objects that are used again. It makes as many as are asked for, and keeps free ones while it has made less than its
/// size.
template <class T>
class ObjectPool {
 public:
  explicit ObjectPool(int size) : size_(size) {
    if (size < 1) throw std::out_of_range("size: The size of the pool must be greater than zero.");
  }

  /// Returns the one that has been free for longest, or a new one.
  std::shared_ptr<T> Obtain() {
    if (queue_.empty()) {
      ++count_;
      return std::make_shared<T>();
    }
    std::shared_ptr<T> item = std::move(queue_.front());
    queue_.pop_front();
    return item;
  }
  void Free(std::shared_ptr<T> item) {
    if (count_ < size_) {
      queue_.push_back(std::move(item));
    } else {
      --count_;
    }
  }
  void Dispose() {
    count_ = 0;
    queue_.clear();
  }

  int count() const { return count_; }  // made here and not given up since

 private:
  const int size_;
  int count_ = 0;
  std::deque<std::shared_ptr<T>> queue_;
};

}  // namespace TAsset
