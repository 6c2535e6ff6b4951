/*
 * Keeps an INI-like file as pairs ahead of the groups, a list of groups, and closing comments. The
 * ways of loading end in the Load that takes lines, while Save and ToString print what ToLines
 * builds. Changes stay in memory until Save writes them to the stored path. Loading and printing
 * take their locks in the same order, groups, pairs, end comments, which keeps them from blocking
 * each other for good.
 */
#include "common/files/ini_storage.h"

#include <filesystem>
#include <iterator>

#include "core/decode_text.h"
#include "engine/files/file.h"

namespace Game::Common {

bool IniStorage::Load(const std::string& path) {
  {
    const std::scoped_lock lock(groupsMutex_);
    // Made absolute so that a later change of the working folder does not redirect Load or Save.
    // The path is kept even if reading it then fails.
    path_ = path.empty() ? path : std::filesystem::absolute(path).string();
  }
  return Load();
}

bool IniStorage::Load() {
  const std::optional<std::string> bytes = engine::ReadFile(Path());
  // The items in memory are replaced only once the file has been read; a failed read leaves them
  // as they were.
  if (bytes) Load(core::SplitLines(core::DecodeText(*bytes)));
  return bytes.has_value();
}

void IniStorage::Load(std::istream& reader) {
  Load(core::SplitLines(core::DecodeText(std::string(std::istreambuf_iterator<char>(reader), {}))));
}

// The order of the tests decides: "#a=b" is a comment and "[a=b]" a group, though both hold "=". A
// pair splits at its first "=", so "a=b=c" has the value "b=c", and spaces are kept. Other lines,
// such as "=x", are dropped.
void IniStorage::Load(const std::vector<std::string>& lines) {
  const std::scoped_lock groupsLock(groupsMutex_);
  const auto pairsLock = pairs_.Lock();
  const auto endLock = endComments_.Lock();
  groups_.clear();
  pairs_.Clear();
  endComments_.ClearComments();
  std::vector<std::string> pending;  // comments of the next item
  Ini::Pairs* section = &pairs_;
  for (const std::string& line : lines) {
    const std::size_t equals = line.find('=');
    if (line.starts_with('#')) {
      pending.push_back(line.substr(1));
    } else if (line.starts_with('[') && line.ends_with(']')) {
      section = &pairs_;
      // "[]" leads back to the pairs ahead of the groups; Group would throw for its empty name.
      // Comments waiting above it go to the next item.
      if (line.size() == 2) continue;
      groups_.push_back(std::make_shared<Group>(line.substr(1, line.size() - 2), std::exchange(pending, {})));
      section = groups_.back().get();
    } else if (equals != line.npos && equals > 0) {
      section->Set(std::make_shared<Pair>(line.substr(0, equals), line.substr(equals + 1), std::exchange(pending, {})));
    }
  }
  endComments_.AddComments(pending);
}

bool IniStorage::Save(bool comments, bool split) const {
  std::string text;
  for (const std::string& line : ToLines(comments, split)) text += line + "\n";
  try {
    engine::ReplaceFile(Path(), text);
    return true;
  } catch (const std::exception&) {
    return false;
  }
}

std::vector<std::string> IniStorage::ToLines(bool comments, bool split) const {
  const std::scoped_lock groupsLock(groupsMutex_);
  const auto pairsLock = pairs_.Lock();
  const auto endLock = endComments_.Lock();
  std::vector<std::string> lines;
  const auto addComments = [&](const std::vector<std::string>& texts, bool emptyLine) {
    if (!comments) return;
    if (split && emptyLine) lines.emplace_back();
    for (const std::string& text : texts) lines.push_back("#" + text);
  };
  const auto addPair = [&](const Pair& pair, bool first) {
    const std::vector<std::string> texts = pair.GetComments();
    addComments(texts, !first && !texts.empty());
    lines.push_back(pair.Name + "=" + pair.Get());
  };
  for (const PairPtr& pair : pairs_.ToArray()) addPair(*pair, lines.empty());
  for (const GroupPtr& group : groups_) {
    // Passes true even for a group without comments, so with comments and split on, a blank line
    // precedes each group: "x=1", "", "[g]", "y=2". Loading drops blank lines, so they do not pile
    // up.
    addComments(group->GetComments(), true);
    lines.push_back("[" + group->Name + "]");
    for (const PairPtr& pair : group->ToArray()) addPair(*pair, false);
  }
  addComments(endComments_.GetComments(), !lines.empty());
  return lines;
}

std::string IniStorage::ToString() const {
  std::string text;
  for (const std::string& line : ToLines()) text += line + "\n";
  if (!text.empty()) text.pop_back();
  return text;
}

std::string IniStorage::Path() const {
  const std::scoped_lock lock(groupsMutex_);
  return path_;
}

std::shared_ptr<Ini::Pairs> IniStorage::In(Name group) const {
  // The empty owner makes this a non-owning pointer to pairs_, valid only as long as this storage
  // lives.
  if (group.empty()) return {std::shared_ptr<void>(), &pairs_};
  if (GroupPtr found = GetGroup(group)) return found;
  // Not added to the storage: reads find nothing in it, and what is set in it is not saved.
  return std::make_shared<Ini::Pairs>();
}

IniStorage::PairPtr IniStorage::Set(const std::string& group, const PairPtr& p) {
  return group.empty() ? Set(p) : ForceGroup(group)->Set(p);
}

IniStorage::PairPtr IniStorage::Set(const std::string& group, const std::string& key, const core::Value& value) {
  return Set(group, std::make_shared<Pair>(key, value));
}

IniStorage::GroupPtr IniStorage::GetGroup(Name group) const {
  const std::scoped_lock lock(groupsMutex_);
  const auto found = std::find_if(groups_.begin(), groups_.end(), [&](const GroupPtr& g) { return g->Name == group; });
  return found == groups_.end() ? nullptr : *found;
}

IniStorage::GroupPtr IniStorage::ForceGroup(const std::string& name) {
  // Held over search and insertion so that a name is not added twice. GetGroup locks the same
  // mutex again, which therefore has to be recursive.
  const std::scoped_lock lock(groupsMutex_);
  if (GroupPtr present = GetGroup(name)) return present;
  return groups_.emplace_back(std::make_shared<Group>(name));
}

IniStorage::GroupPtr IniStorage::NewGroup(const std::string& name) {
  // Built before the old group is removed, so that an empty name throws and changes nothing. The
  // new group goes to the end of the list.
  const auto group = std::make_shared<Group>(name);
  const std::scoped_lock lock(groupsMutex_);
  RemoveGroup(name);
  return groups_.emplace_back(group);
}

void IniStorage::RemoveGroup(Name group) {
  const std::scoped_lock lock(groupsMutex_);
  RemoveGroup(GetGroup(group));
}

void IniStorage::RemoveGroup(const GroupPtr& g) {
  const std::scoped_lock lock(groupsMutex_);
  // Compares pointers, so the null of an unknown name removes nothing. Whoever still holds a
  // removed group can use it, but it is no longer saved.
  std::erase(groups_, g);
}

IniStorage& IniStorage::AddEndComment(std::string comment) {
  endComments_.AddComment(std::move(comment));
  return *this;
}

IniStorage& IniStorage::ClearEndComments() {
  endComments_.ClearComments();
  return *this;
}

}  // namespace Game::Common
