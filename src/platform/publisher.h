#pragma once

#include <atomic>
#include <functional>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

namespace larkspire {

/// Stands in for the publisher's servers, which the facade classes in sdk.h speak to: it keeps what they are asked for
/// and answers on threads of its own. Any thread.
class Publisher {
 public:
  struct Request {
    std::string name, content;
    friend bool operator==(const Request&, const Request&) = default;
  };

  static inline std::atomic<bool> refuses = false;    // whatever is asked for from now on
  static inline std::atomic<int> delay = 0;           // milliseconds until an answer
  static inline std::optional<std::string> language;  // that the phone is said to speak; main thread only

  /// Returns the latest ones, oldest first.
  static std::vector<Request> requests();
  static void Note(std::string name, std::string content = "");
  /// Runs it after the delay, on another thread; drops it when the program ends before.
  static void Answer(std::function<void()> answer);
  /// Forgets requests and settings, as a new run does.
  static void Reset();

 private:
  static constexpr std::size_t kKept = 1000;

  static inline std::mutex mutex_;  // guards requests_
  static inline std::vector<Request> requests_;
};

/// Who hears the answers of one service: the receiver that registered last. A call holds the lock, so nobody is called
/// after they have taken their leave.
template <class Receiver>
class Receivers {
 public:
  void Set(Receiver* receiver) {
    const std::scoped_lock lock(mutex_);
    receiver_ = receiver;
  }
  /// Takes its leave; nothing when another one has registered since.
  void Remove(Receiver* receiver) {
    const std::scoped_lock lock(mutex_);
    if (receiver_ == receiver) receiver_ = nullptr;
  }
  template <class Call>
  void Tell(Call&& call) {
    const std::scoped_lock lock(mutex_);
    if (receiver_) call(*receiver_);
  }

 private:
  std::recursive_mutex mutex_;  // guards receiver_; an answer may lead to the next registration
  Receiver* receiver_ = nullptr;
};

}  // namespace larkspire
