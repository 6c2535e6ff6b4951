/*
 * Holds the parts of a key-value file in memory: comment lines, values kept as text, and ordered
 * lists of shared pairs. Values become text on the way in and are parsed on each typed read, so a
 * text that is no number shows up only then. Reads hand out copies or shared pointers, which stay
 * valid after the lock is released. The list mutexes are recursive, so methods can call each other
 * and callers can hold Lock() over several calls.
 */
#include "common/files/ini_items.h"

#include "core/parse.h"

namespace Game::Common::Ini {
namespace {

std::string TextOf(const core::Value& value) {
  if (value.isNil()) throw core::BadValue("a pair needs a value");
  // Floats are turned into text as floats: 0.1f widened to double is about 0.10000000149.
  if (const auto number = value.Exact<float>()) return core::NumberText(*number);
  if (const auto number = value.Exact<double>()) return core::NumberText(*number);
  return value.ToString();
}

}  // namespace

Comments& Comments::AddComment(std::string comment) {
  const auto lock = Lock();
  comments_.push_back(std::move(comment));
  return *this;
}

void Comments::AddComments(const std::vector<std::string>& texts) {
  const auto lock = Lock();
  comments_.insert(comments_.end(), texts.begin(), texts.end());
}

Comments& Comments::ClearComments() {
  const auto lock = Lock();
  comments_.clear();
  return *this;
}

std::vector<std::string> Comments::GetComments() const {
  const auto lock = Lock();
  return comments_;
}

std::string Comments::GetComment(int index) const {
  const auto lock = Lock();
  // A negative index becomes a huge unsigned one, so at() throws for it as well.
  return comments_.at(static_cast<std::size_t>(index));
}

int Comments::CommentsCount() const {
  const auto lock = Lock();
  return static_cast<int>(comments_.size());
}

int Comments::IndexOfComment(std::string_view comment, int begin, std::optional<int> count) const {
  const auto lock = Lock();
  const std::int64_t size = CommentsCount();
  // Adds in 64 bits, as begin plus count may exceed int. The end is counted from begin as given:
  // begin -1 with count 3 gives end 2, so comments 0 and 1 are searched.
  const std::int64_t end = count ? std::min(size, std::int64_t(begin) + *count) : size;
  for (std::int64_t i = std::max(begin, 0); i < end; ++i) {
    if (comments_[static_cast<std::size_t>(i)] == comment) return static_cast<int>(i);
  }
  return -1;
}

Pair::Pair(std::string n, const core::Value& v, std::vector<std::string> comments)
    : Comments(std::move(comments)), Name(std::move(n)), value_(TextOf(v)) {}

Pair& Pair::Set(const core::Value& v) {
  // Converted before the assignment, so a nil value throws and leaves the old text in place.
  std::string text = TextOf(v);
  const std::scoped_lock lock(valueMutex_);
  value_ = std::move(text);
  return *this;
}

std::string Pair::Get() const {
  const std::scoped_lock lock(valueMutex_);
  return value_;
}

template <class T>
T Pair::Number() const {
  const std::string text = Get();
  if (const std::optional<T> number = core::TryParseNumber<T>(text)) return *number;
  throw std::invalid_argument(Name + " is no number: " + text);
}
template <class T>
T Pair::NumberOr(T defaultValue) const {
  return core::TryParseNumber<T>(Get()).value_or(defaultValue);
}
// The header only declares these templates, so each number type that its getters use needs an
// instantiation here to link.
template int Pair::Number() const;
template float Pair::Number() const;
template double Pair::Number() const;
template int Pair::NumberOr(int) const;
template float Pair::NumberOr(float) const;
template double Pair::NumberOr(double) const;

int Pairs::Count() const {
  const auto lock = Lock();
  return static_cast<int>(pairs_.size());
}

bool Pairs::Contains(const PairPtr& p) const {
  const auto lock = Lock();
  return std::find(pairs_.begin(), pairs_.end(), p) != pairs_.end();
}

PairPtr Pairs::Get(std::string_view key) const {
  const auto lock = Lock();
  const auto found = std::find_if(pairs_.begin(), pairs_.end(), [&](const PairPtr& pair) { return pair->Name == key; });
  return found == pairs_.end() ? nullptr : *found;
}

PairPtr Pairs::Find(std::string_view key) const {
  if (PairPtr pair = Get(key)) return pair;
  throw std::out_of_range("no value of the name " + std::string(key));
}

std::optional<std::string> Pairs::GetString(std::string_view key) const {
  const PairPtr pair = Get(key);
  return pair ? std::optional(pair->Get()) : std::nullopt;
}
std::string Pairs::GetString(std::string_view key, std::string_view defaultValue) const {
  return GetString(key).value_or(std::string(defaultValue));
}
int Pairs::GetInt(std::string_view key, int defaultValue) const {
  // The default covers both a missing pair and a text that is no number: for "x=abc", GetInt("x",
  // 5) gives 5.
  const PairPtr pair = Get(key);
  return pair ? pair->GetInt(defaultValue) : defaultValue;
}
float Pairs::GetFloat(std::string_view key, float defaultValue) const {
  const PairPtr pair = Get(key);
  return pair ? pair->GetFloat(defaultValue) : defaultValue;
}
double Pairs::GetDouble(std::string_view key, double defaultValue) const {
  const PairPtr pair = Get(key);
  return pair ? pair->GetDouble(defaultValue) : defaultValue;
}

PairPtr Pairs::Set(const PairPtr& p) {
  // One lock spans search and insertion, so two threads cannot both add the same name. If the name
  // exists, only its value changes; `p` is not stored then, so later changes have to go to the
  // returned pair.
  const auto lock = Lock();
  if (PairPtr present = Get(p->Name)) {
    present->Set(p->Get());
    return present;
  }
  pairs_.push_back(p);
  return p;
}

void Pairs::Remove(std::string_view key) {
  const auto lock = Lock();
  // An unknown name gives null here, which matches no stored pair, so nothing is erased.
  Remove(Get(key));
}

void Pairs::Remove(const PairPtr& p) {
  const auto lock = Lock();
  std::erase(pairs_, p);
}

void Pairs::Clear() {
  const auto lock = Lock();
  pairs_.clear();
}

std::vector<PairPtr> Pairs::ToArray() const {
  const auto lock = Lock();
  return pairs_;
}

Group::Group(std::string name, std::vector<std::string> comments)
    : Comments(std::move(comments)), Name(std::move(name)) {
  // Tests the member, because the parameter has been moved from.
  if (Name.empty()) throw std::invalid_argument("Minimum group name length 1");
}

}  // namespace Game::Common::Ini
