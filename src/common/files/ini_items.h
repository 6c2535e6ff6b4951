#pragma once

#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/value.h"

/// What an IniStorage is made of. Any thread may use the items; each list has its own lock.
namespace Game::Common::Ini {

/// Comment lines, without the "#" before them.
class Comments {
 public:
  explicit Comments(std::vector<std::string> texts = {}) : comments_(std::move(texts)) {}

  Comments& AddComment(std::string comment);
  void AddComments(const std::vector<std::string>& texts);
  Comments& ClearComments();

  std::vector<std::string> GetComments() const;
  std::string GetComment(int index) const;  // throws std::out_of_range
  int CommentsCount() const;
  bool ContainsComment(std::string_view comment) const { return IndexOfComment(comment) >= 0; }
  /// Looks among `count` comments from `begin` on, or all of them; -1 when it is not there.
  int IndexOfComment(std::string_view comment, int begin = 0, std::optional<int> count = {}) const;

  /// Locks for work that must not see another thread's changes in between.
  std::unique_lock<std::recursive_mutex> Lock() const { return std::unique_lock(commentsMutex_); }

 private:
  mutable std::recursive_mutex commentsMutex_;  // guards the comments
  std::vector<std::string> comments_;
};

/// A key and the text of its value. A text that is no such number throws std::invalid_argument, or gives the default.
class Pair : public Comments {
 public:
  /// Throws core::BadValue for a missing value.
  Pair(std::string n, const core::Value& v, std::vector<std::string> comments = {});

  const std::string Name;

  Pair& Set(const core::Value& v);
  std::string Get() const;
  int GetInt() const { return Number<int>(); }
  int GetInt(int defaultValue) const { return NumberOr(defaultValue); }
  float GetFloat() const { return Number<float>(); }
  float GetFloat(float defaultValue) const { return NumberOr(defaultValue); }
  double GetDouble() const { return Number<double>(); }
  double GetDouble(double defaultValue) const { return NumberOr(defaultValue); }

 private:
  template <class T>
  T Number() const;
  template <class T>
  T NumberOr(T defaultValue) const;

  mutable std::mutex valueMutex_;  // guards the value
  std::string value_;
};
using PairPtr = std::shared_ptr<Pair>;

/// Pairs in their order, each name once; names are compared exactly. The typed reads without a default throw
/// std::out_of_range for a missing pair.
class Pairs {
 public:
  int Count() const;
  bool Contains(std::string_view key) const { return Get(key) != nullptr; }
  bool Contains(const PairPtr& p) const;  // that very pair
  PairPtr Get(std::string_view key) const;
  std::optional<std::string> GetString(std::string_view key) const;
  std::string GetString(std::string_view key, std::string_view defaultValue) const;
  int GetInt(std::string_view key) const { return Find(key)->GetInt(); }
  int GetInt(std::string_view key, int defaultValue) const;
  float GetFloat(std::string_view key) const { return Find(key)->GetFloat(); }
  float GetFloat(std::string_view key, float defaultValue) const;
  double GetDouble(std::string_view key) const { return Find(key)->GetDouble(); }
  double GetDouble(std::string_view key, double defaultValue) const;

  /// Gives a pair of that name the value and keeps its comments, or else adds `p` at the end. Returns the pair that is
  /// there now.
  PairPtr Set(const PairPtr& p);
  PairPtr Set(const std::string& key, const core::Value& value) { return Set(std::make_shared<Pair>(key, value)); }
  void Remove(std::string_view key);
  void Remove(const PairPtr& p);
  void Clear();
  std::vector<PairPtr> ToArray() const;

  std::unique_lock<std::recursive_mutex> Lock() const { return std::unique_lock(pairsMutex_); }

 private:
  PairPtr Find(std::string_view key) const;

  mutable std::recursive_mutex pairsMutex_;  // guards the pairs
  std::vector<PairPtr> pairs_;
};

/// Walks the pairs that a group had when it began.
class PairEnumerator {
 public:
  explicit PairEnumerator(std::vector<PairPtr> pairs) : pairs_(std::move(pairs)) {}
  bool MoveNext() { return ++pos_ < static_cast<int>(pairs_.size()); }
  /// Throws std::out_of_range before the first MoveNext and past the end.
  PairPtr Current() const { return pairs_.at(static_cast<std::size_t>(pos_)); }
  void Reset() { pos_ = -1; }

 private:
  std::vector<PairPtr> pairs_;
  int pos_ = -1;
};

class Group : public Comments, public Pairs {
 public:
  /// Throws std::invalid_argument for an empty name.
  explicit Group(std::string name, std::vector<std::string> comments = {});

  const std::string Name;
  PairEnumerator GetEnumerator() const { return PairEnumerator(ToArray()); }
};
using GroupPtr = std::shared_ptr<Group>;

}  // namespace Game::Common::Ini
