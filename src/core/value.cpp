/*
 * Copies, frees, compares, hashes and prints 16-byte tagged values, and keeps the map that holds
 * them in order. Constructors start from an all-zero nil and put a pointer to a block of their own
 * at byte 8; copying and freeing pick that pointer up again by the kind in byte 0. A map lookup
 * goes through Position, which rests on the hash and equality of values, and each added entry
 * passes through Index so that the slot table keeps up. Lists and maps hold values themselves, so
 * these operations recurse.
 */
#include "core/value.h"

#include <xxhash.h>

#include <new>
#include <random>

#include "core/parse.h"

namespace core {
namespace {

/// Odd, and another number in each run: nobody who sends us keys can choose them so that they all meet in one place.
std::size_t Secret() noexcept {
  // Drawn once, on the first call, and then fixed: tables would lose their keys if it changed.
  // Hashes therefore mean nothing outside this run and must not be stored or sent.
  static const std::size_t secret = [] {
    std::random_device random;
    return std::size_t{random()} << 32 | random() | 1;
  }();
  return secret;
}

// Multiplies to 128 bits and folds the upper half into the lower. Tables use only the low bits of
// a hash, and the fold lets the high bits of the input, where the kind sits, reach them.
std::size_t Mix(std::size_t hash) noexcept {
  const auto product = static_cast<unsigned __int128>(hash) * Secret();
  return static_cast<std::size_t>(product >> 64) ^ static_cast<std::size_t>(product);
}

/// Whether both are the same key of a map. Both zeros are one number, and so are all that are not a number.
template <class T>
bool Same(T a, T b) noexcept {
  // Only a NaN differs from itself, so the second half matches NaN with NaN; with == alone, a NaN
  // key could not be found again.
  return a == b || (a != a && b != b);
}

}  // namespace

const core::List& Value::NoList() noexcept {
  // Stands in for the null pointer of an empty list when it is read. The list() that allows
  // changes allocates a real list first, so this shared one stays empty.
  static const core::List none;
  return none;
}
const core::Map& Value::NoMap() noexcept {
  static const core::Map none;
  return none;
}

Value::Value(core::List list) : Value() {
  Store(Kind::List, list.empty() ? nullptr : MakeSmall<core::List>(std::move(list)));
}
Value::Value(core::Map map) : Value() {
  Store(Kind::Map, map.empty() ? nullptr : MakeSmall<core::Map>(std::move(map)));
}
Value::Value(engine::Ptr<engine::Object> object) : Value() {
  // A null pointer leaves the value nil, so kind Object implies a block at byte 8, which Free and
  // CopyFrom read without a check. Functions and foreign values follow the same rule.
  if (object) Store(Kind::Object, MakeSmall<engine::Ptr<engine::Object>>(std::move(object)));
}
Value::Value(core::Function function) : Value() {
  if (function) Store(Kind::Function, MakeSmall<core::Function>(std::move(function)));
}
Value::Value(std::shared_ptr<core::Foreign> foreign) : Value() {
  if (foreign) Store(Kind::Foreign, MakeSmall<std::shared_ptr<core::Foreign>>(std::move(foreign)));
}

void Value::StoreLongText(Kind kind, std::string_view text) {
  // The length has only four bytes in the value. A size that does not survive the narrowing is
  // refused before any memory is taken.
  const auto size = static_cast<std::uint32_t>(text.size());
  if (size != text.size()) throw std::length_error("a text of 4 GiB or more");
  char* const characters = static_cast<char*>(SmallMemory::Take(size));
  std::memcpy(characters, text.data(), size);
  // Store writes all of bytes 0 to 7, so the mark and the length must come after it. A text of 20
  // bytes ends up with 255 in byte 1, 20 from byte 4 and the pointer from byte 8.
  Store(kind, characters);
  raw_[1] = kOutside;
  std::memcpy(raw_ + 4, &size, sizeof size);
}

// Called only when the other value owns memory, and on a value that is still nil, since nothing
// held before is freed. Lists and maps are copied with all they contain; for functions, foreign
// values and objects only the handle is copied, and both values refer to the same thing.
void Value::CopyFrom(const Value& other) {
  switch (other.kind()) {
    case Kind::List:
      return Store(Kind::List, other.list().empty() ? nullptr : MakeSmall<core::List>(other.list()));
    case Kind::Map:
      return Store(Kind::Map, other.map().empty() ? nullptr : MakeSmall<core::Map>(other.map()));
    case Kind::Function:
      return Store(Kind::Function, MakeSmall<core::Function>(other.function()));
    case Kind::Foreign:
      return Store(Kind::Foreign,
                   MakeSmall<std::shared_ptr<core::Foreign>>(*other.Load<std::shared_ptr<core::Foreign>*>()));
    case Kind::Object:
      return Store(Kind::Object, MakeSmall<engine::Ptr<engine::Object>>(*other.Load<engine::Ptr<engine::Object>*>()));
    default:
      return StoreLongText(other.kind(), other.Characters());
  }
}

void Value::Free() noexcept {
  switch (kind()) {
    case Kind::List:
      // An empty list may have no block, hence the check here and for maps.
      if (auto* const list = Load<core::List*>()) DropSmall(list);
      break;
    case Kind::Map:
      if (auto* const map = Load<core::Map*>()) DropSmall(map);
      break;
    case Kind::Function:
      DropSmall(Load<core::Function*>());
      break;
    case Kind::Foreign:
      DropSmall(Load<std::shared_ptr<core::Foreign>*>());
      break;
    case Kind::Object:
      DropSmall(Load<engine::Ptr<engine::Object>*>());
      break;
    default:
      // Only texts and bytes kept outside get here, because owns() is false for short ones. The
      // block goes back with the size it was taken with.
      SmallMemory::Give(Load<char*>(), OutsideSize());
  }
}

void Value::Refuse(const char* wanted) const {
  throw BadValue("expected " + std::string(wanted) + ", found " + std::string(Name(kind())));
}

bool operator==(const Value& a, const Value& b) noexcept {
  if (a.kind() != b.kind()) return false;
  using Kind = Value::Kind;
  switch (a.kind()) {
    case Kind::Nil:
      return true;
    case Kind::Float:
      return Same(a.Load<float>(), b.Load<float>());
    case Kind::Double:
      return Same(a.Load<double>(), b.Load<double>());
    case Kind::Text:
    case Kind::Bytes:
      // Compares characters, not raw bytes, since two long texts have different pointers.
      return a.Characters() == b.Characters();
    case Kind::List:
      return a.list() == b.list();
    case Kind::Map:
      return a.map() == b.map();
    case Kind::Object:
      return a.object() == b.object();
    case Kind::Function:
      return a.function() == b.function() || a.function()->Same(*b.function());
    case Kind::Foreign:
      return a.foreign().Same(b.foreign());
    default:
      // Compares all eight bytes even for a bool or an Int8. That works because constructors zero
      // the value before storing, so the unused bytes are equal. The loose mark in byte 1 does not
      // count.
      return a.Load<std::uint64_t>() == b.Load<std::uint64_t>();
  }
}

std::size_t Value::Hash() const noexcept {
  const auto seed = static_cast<std::size_t>(raw_[0]) << 56;
  switch (kind()) {
    case Kind::Text:
    case Kind::Bytes:
      return Mix(seed ^ XXH3_64bits_withSeed(Characters().data(), Characters().size(), Secret()));
    case Kind::List: {
      std::size_t hash = seed;
      // Each step mixes in the hash so far, so the order of the elements matters, as it does for
      // equality.
      for (const Value& value : list()) hash = Mix(hash ^ value.Hash());
      return hash;
    }
    case Kind::Map: {
      std::size_t hash = 0;  // the same in whatever order
      // A sum does not depend on order, which equality of maps ignores too. Key and value are
      // mixed together first, so that swapping values between keys changes the sum.
      for (const auto& [key, value] : map()) hash += Mix(Mix(key.Hash()) ^ value.Hash());
      return Mix(seed ^ hash);
    }
    case Kind::Float:
      return Mix(seed ^ std::hash<float>()(Load<float>()));  // one hash for both zeros
    case Kind::Double:
      return Mix(seed ^ std::hash<double>()(Load<double>()));
    case Kind::Object:
    case Kind::Function:
    case Kind::Foreign:
      return Mix(seed);  // equality is not that of addresses
    default:
      return Mix(seed ^ Load<std::uint64_t>());
  }
}

std::string_view Value::Name(Kind kind) noexcept {
  // Indexed by the number of the kind: the names must stay in the order of the enumeration.
  static constexpr std::string_view kNames[] = {"nil",   "bool",   "char",   "int8",   "int16",  "int32",    "int64",
                                                "uint8", "uint16", "uint32", "uint64", "float",  "double",   "time",
                                                "text",  "bytes",  "list",   "map",    "object", "function", "foreign"};
  return kNames[static_cast<std::size_t>(kind)];
}

std::string Value::ToString() const {
  switch (kind()) {
    case Kind::Nil:
      return "nil";
    case Kind::Bool:
      return BoolText(boolean());
    case Kind::Char:
      return std::to_string(Load<std::uint16_t>());
    case Kind::Float:
    case Kind::Double: {
      char text[32];
      // Digits that the type can hold: 0.1 as a float prints as 0.1, not 0.100000001490116. The
      // longest result, such as -1.79769313486232e+308, has 22 characters and fits the buffer.
      std::snprintf(text, sizeof text, kind() == Kind::Float ? "%.7g" : "%.15g", To<double>());
      return text;
    }
    case Kind::Text:
      return std::string(Characters());
    case Kind::List: {
      std::string text = "[";
      for (const Value& value : list()) text += (text.size() > 1 ? ", " : "") + value.ToString();
      return text + "]";
    }
    case Kind::Map: {
      std::string text = "{";
      for (const auto& [key, value] : map()) {
        text += (text.size() > 1 ? ", " : "") + key.ToString() + ": " + value.ToString();
      }
      return text + "}";
    }
    // Apart from the other integers, because To<std::int64_t> throws for 2^63 and above.
    case Kind::UInt64:
      return std::to_string(Load<std::uint64_t>());
    default:
      return isInteger() ? std::to_string(To<std::int64_t>()) : std::string(Name(kind()));
  }
}

// The pointer leads into the entries, so adding or erasing one may leave it dangling.
const Value* Map::Find(const Value& key) const noexcept {
  const std::size_t position = Position(key);
  return position < entries_.size() ? &entries_[position].second : nullptr;
}

Value& Map::operator[](Value key) {
  const std::size_t position = Position(key);
  if (position == entries_.size()) {
    entries_.emplace_back(std::move(key), Value());
    Index();
  }
  return entries_[position].second;
}

bool Map::Insert(Value key, Value value) {
  if (Position(key) < entries_.size()) return false;
  entries_.emplace_back(std::move(key), std::move(value));
  Index();
  return true;
}

Value& Map::Add(Value key, Value value) {
  entries_.emplace_back(std::move(key), std::move(value));
  Index();
  return entries_.back().second;
}

bool Map::Erase(const Value& key) {
  const std::size_t position = Position(key);
  if (position == entries_.size()) return false;
  entries_.erase(entries_.begin() + static_cast<std::ptrdiff_t>(position));
  // Later entries have moved down by one, so the positions in the table are stale. Emptying it
  // makes Index build it anew, or leaves the map to scanning once eight or fewer entries remain.
  // If the erased key had been added twice, its next entry is now the one found.
  slots_.clear();
  Index();
  return true;
}

std::size_t Map::Position(const Value& key) const noexcept {
  if (slots_.empty()) {
    std::size_t position = 0;
    while (position < entries_.size() && !(entries_[position].first == key)) ++position;
    return position;
  }
  // The table's size is a power of two, so the mask wraps around its end. At least half the slots
  // are empty, so the search for a missing key ends at a zero.
  const std::size_t mask = slots_.size() - 1;
  for (std::size_t slot = key.Hash() & mask; slots_[slot]; slot = (slot + 1) & mask) {
    if (entries_[slots_[slot] - 1].first == key) return slots_[slot] - 1;
  }
  return entries_.size();
}

/// Enters the last entry; makes or enlarges the table when needed.
void Map::Index() {
  if (entries_.size() <= kScanned) return;
  if (entries_.size() * 2 <= slots_.size()) return Place(entries_.size() - 1);
  // Grows to at least four slots per entry: the 9th entry makes 64 slots, which last through the
  // 32nd, and the 33rd makes 256.
  std::size_t size = 4 * kScanned;
  while (size < entries_.size() * 4) size *= 2;
  slots_.assign(size, 0);
  // In ascending order, so that of several entries with one key the first gets the slot.
  for (std::size_t position = 0; position < entries_.size(); ++position) Place(position);
}

/// A key that is there already stays the one that is found.
void Map::Place(std::size_t position) noexcept {
  const std::size_t mask = slots_.size() - 1;
  const Value& key = entries_[position].first;
  std::size_t slot = key.Hash() & mask;
  for (; slots_[slot]; slot = (slot + 1) & mask) {
    if (entries_[slots_[slot] - 1].first == key) return;
  }
  slots_[slot] = static_cast<std::uint32_t>(position + 1);
}

bool operator==(const Map& a, const Map& b) noexcept {
  if (a.size() != b.size()) return false;
  for (const auto& [key, value] : a) {
    const Value* other = b.Find(key);
    if (!other || !(*other == value)) return false;
  }
  return true;
}

}  // namespace core
