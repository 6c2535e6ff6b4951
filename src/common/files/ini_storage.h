#pragma once

#include <istream>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "common/files/ini_items.h"

namespace Game::Common {

/// A text of key=value pairs, some of them in named groups, with the comments that stand before them. An empty group
/// name stands for the pairs outside the groups; of several groups of one name the first is meant. Any thread may use
/// it.
class IniStorage {
 public:
  using Comments = Ini::Comments;
  using Pair = Ini::Pair;
  using PairPtr = Ini::PairPtr;
  using Group = Ini::Group;
  using GroupPtr = Ini::GroupPtr;

  IniStorage() = default;
  /// Reads a file. One that cannot be read leaves this empty.
  explicit IniStorage(const std::string& path) { Load(path); }

  /// False, and nothing changed, when the file cannot be read.
  bool Load(const std::string& path);
  bool Load();
  void Load(std::istream& reader);
  void Load(const std::vector<std::string>& lines);
  /// False when it could not be written; the old file is still there then.
  bool Save(bool comments, bool split) const;
  bool Save(bool split = true) const { return Save(true, split); }
  /// `split` sets empty lines between what has comments.
  std::vector<std::string> ToLines(bool comments, bool split) const;
  std::vector<std::string> ToLines(bool split = true) const { return ToLines(true, split); }
  std::string ToString() const;
  std::string Path() const;

  // A missing group holds nothing. See Ini::Pairs for what is thrown.
  using Name = std::string_view;
  int PairsCount() const { return pairs_.Count(); }
  bool Contains(Name key) const { return pairs_.Contains(key); }
  bool Contains(Name group, Name key) const { return In(group)->Contains(key); }
  bool Contains(const PairPtr& p) const { return pairs_.Contains(p); }
  bool Contains(Name group, const PairPtr& p) const { return In(group)->Contains(p); }
  PairPtr Get(Name key) const { return pairs_.Get(key); }
  PairPtr Get(Name group, Name key) const { return In(group)->Get(key); }
  std::optional<std::string> GetString(Name key) const { return pairs_.GetString(key); }
  std::optional<std::string> GetString(Name group, Name key) const { return In(group)->GetString(key); }
  std::string GetStringOrDefault(Name key, Name value) const { return pairs_.GetString(key, value); }
  std::string GetStringOrDefault(Name group, Name key, Name value) const { return In(group)->GetString(key, value); }
  int GetInt(Name key) const { return pairs_.GetInt(key); }
  int GetInt(Name group, Name key) const { return In(group)->GetInt(key); }
  int GetIntOrDefault(Name key, int value) const { return pairs_.GetInt(key, value); }
  int GetIntOrDefault(Name group, Name key, int value) const { return In(group)->GetInt(key, value); }
  float GetFloat(Name key) const { return pairs_.GetFloat(key); }
  float GetFloat(Name group, Name key) const { return In(group)->GetFloat(key); }
  float GetFloatOrDefault(Name key, float value) const { return pairs_.GetFloat(key, value); }
  float GetFloatOrDefault(Name group, Name key, float value) const { return In(group)->GetFloat(key, value); }
  double GetDouble(Name key) const { return pairs_.GetDouble(key); }
  double GetDouble(Name group, Name key) const { return In(group)->GetDouble(key); }
  double GetDoubleOrDefault(Name key, double value) const { return pairs_.GetDouble(key, value); }
  double GetDoubleOrDefault(Name group, Name key, double value) const { return In(group)->GetDouble(key, value); }

  // A missing group is made.
  PairPtr Set(const PairPtr& p) { return pairs_.Set(p); }
  PairPtr Set(const std::string& key, const core::Value& value) { return pairs_.Set(key, value); }
  PairPtr Set(const std::string& group, const PairPtr& p);
  PairPtr Set(const std::string& group, const std::string& key, const core::Value& value);
  void Remove(Name key) { pairs_.Remove(key); }
  void Remove(Name group, Name key) { In(group)->Remove(key); }
  void Remove(const PairPtr& p) { pairs_.Remove(p); }
  void Remove(Name group, const PairPtr& p) { In(group)->Remove(p); }

  bool ContainsGroup(Name group) const { return GetGroup(group) != nullptr; }
  GroupPtr GetGroup(Name group) const;
  /// Returns the group of that name, made when there is none.
  GroupPtr ForceGroup(const std::string& name);
  /// Adds an empty group at the end, in place of the first of that name.
  GroupPtr NewGroup(const std::string& name);
  void RemoveGroup(Name group);
  void RemoveGroup(const GroupPtr& g);

  // What stands behind the last pair.
  IniStorage& AddEndComment(std::string comment);
  IniStorage& ClearEndComments();
  bool ContainsEndComment(Name comment) const { return endComments_.ContainsComment(comment); }
  int IndexOfEndComment(Name comment, int begin = 0, std::optional<int> count = {}) const {
    return endComments_.IndexOfComment(comment, begin, count);
  }
  int EndCommentsCount() const { return endComments_.CommentsCount(); }
  std::string GetEndComment(int index) const { return endComments_.GetComment(index); }
  std::vector<std::string> GetEndComments() const { return endComments_.GetComments(); }

 private:
  /// Returns the pairs of a group; an empty list of its own for a missing one.
  std::shared_ptr<Ini::Pairs> In(Name group) const;

  // Who needs several locks takes them in this order.
  mutable std::recursive_mutex groupsMutex_;  // guards the groups and the path
  std::string path_;
  std::vector<GroupPtr> groups_;
  mutable Ini::Pairs pairs_;  // outside the groups
  Comments endComments_;
};

}  // namespace Game::Common
