#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <limits>
#include <memory>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "core/bytes.h"
#include "core/small_memory.h"
#include "core/time.h"
#include "engine/object.h"

namespace core {

class Map;
class Value;

using List = std::vector<Value, SmallAllocator<Value>>;

/// A function that travels as a value: a host callback or a script function.
class Callable {
 public:
  virtual ~Callable() = default;
  virtual Value Call(std::span<const Value> arguments) = 0;
  /// Whether both are the same function; two wrappers of one script function are.
  virtual bool Same(const Callable& other) const { return this == &other; }
};
using Function = std::shared_ptr<Callable>;

/// An opaque value of another runtime, such as a Lua table. It travels as it is, and comes back as itself.
class Foreign {
 public:
  Foreign() = default;
  Foreign(const Foreign&) = delete;
  virtual ~Foreign() = default;
  /// A deep copy as a list or a map; nil for what is neither. Main thread only.
  virtual Value Copy() const = 0;
  virtual bool Same(const Foreign& other) const = 0;
};

/// Thrown when a value is read as a kind that it is not.
class BadValue : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// One dynamic value: what events, panels, scripts and codecs hand to each other. It owns what it holds: a copy is
/// a deep copy, a move costs nothing. Texts of up to 14 bytes need no memory of their own.
class Value {
 public:
  enum class Kind : std::uint8_t {
    Nil,
    Bool,
    Char,  // a UTF-16 code unit
    Int8,
    Int16,
    Int32,
    Int64,
    UInt8,
    UInt16,
    UInt32,
    UInt64,
    Float,
    Double,
    Time,
    Text,
    Bytes,
    List,
    Map,
    Object,
    Function,
    Foreign
  };

  Value() noexcept : raw_{} {}
  Value(std::nullptr_t) noexcept : Value() {}
  /// An enumeration is stored as its numbers are.
  template <class T>
  requires(std::is_arithmetic_v<T> || std::is_enum_v<T>) Value(T value)
  noexcept : Value() { Store(kKindOf<T>, value); }
  Value(core::Time value) noexcept : Value() { Store(Kind::Time, value); }
  Value(std::string_view text) : Value() { StoreText(Kind::Text, text); }
  Value(const std::string& text) : Value(std::string_view(text)) {}
  Value(const char* text) : Value(std::string_view(text)) {}
  Value(const core::Bytes& bytes) : Value() { StoreText(Kind::Bytes, bytes.data); }
  Value(core::List list);
  Value(core::Map map);
  Value(engine::Ptr<engine::Object> object);
  template <std::derived_from<engine::Object> T>
  Value(T* object) : Value(engine::Ptr<engine::Object>(object)) {}
  template <std::derived_from<engine::Object> T>
  Value(const engine::Ptr<T>& object) : Value(engine::Ptr<engine::Object>(object)) {}
  Value(core::Function function);
  Value(std::shared_ptr<core::Foreign> foreign);

  static Value OfBytes(std::string_view bytes) {
    Value value;
    value.StoreText(Kind::Bytes, bytes);
    return value;
  }
  /// A number whose writer knows no kinds, such as a script's: readers may take it as any kind that holds it.
  template <class T>
  static Value Loose(T number) {
    Value value(number);
    value.raw_[1] = 1;
    return value;
  }
  /// A list of `size` nils.
  static Value OfList(std::size_t size) {
    Value value;
    value.Store(Kind::List, size ? MakeSmall<core::List>(size) : nullptr);
    return value;
  }

  Value(const Value& other) : Value() {
    if (other.owns()) {
      CopyFrom(other);
    } else {
      std::memcpy(raw_, other.raw_, sizeof raw_);
    }
  }
  Value(Value&& other) noexcept {
    std::memcpy(raw_, other.raw_, sizeof raw_);
    other.raw_[0] = 0;
  }
  Value& operator=(Value other) noexcept {
    const Value old(std::move(*this));  // ends last: what it holds may change this value
    // In halves, as they have just been written: a processor would wait before it reads both at once.
    for (const int half : {0, 8}) {
      std::uint64_t bits;
      std::memcpy(&bits, other.raw_ + half, sizeof bits);
      std::memcpy(raw_ + half, &bits, sizeof bits);
    }
    other.raw_[0] = 0;
    return *this;
  }
  ~Value() {
    if (owns()) Free();
  }

  Kind kind() const noexcept { return static_cast<Kind>(raw_[0]); }
  bool isNil() const noexcept { return raw_[0] == 0; }
  bool isText() const noexcept { return kind() == Kind::Text; }
  bool isInteger() const noexcept { return kind() >= Kind::Int8 && kind() <= Kind::UInt64; }
  bool isNumber() const noexcept { return kind() >= Kind::Int8 && kind() <= Kind::Double; }
  bool isLooseNumber() const noexcept { return isNumber() && raw_[1] == 1; }

  /// The value when it is exactly of this kind, else nothing. For arithmetic types, enumerations and Time.
  template <class T>
  std::optional<T> Exact() const noexcept {
    if (kind() != kKindOf<T>) return std::nullopt;
    return Load<T>();
  }
  /// The number as a T when it fits: whole numbers into any whole kind that can hold them, every number into float and
  /// double. Nothing for other kinds and for what does not fit.
  template <class T>
  std::optional<T> Number() const noexcept;
  /// Like Number, but throws BadValue.
  template <class T>
  T To() const {
    if (const std::optional<T> number = Number<T>()) return *number;
    Refuse("a number of the kind asked for");
  }

  bool boolean() const {
    if (kind() != Kind::Bool) Refuse("a bool");
    return Load<bool>();
  }
  std::string_view text() const {
    if (kind() != Kind::Text) Refuse("a text");
    return Characters();
  }
  std::string_view bytes() const {
    if (kind() != Kind::Bytes) Refuse("bytes");
    return Characters();
  }
  const core::List& list() const {
    if (kind() != Kind::List) Refuse("a list");
    const auto* const list = Load<const core::List*>();
    return list ? *list : NoList();
  }
  core::List& list() {
    if (kind() == Kind::List && !Load<core::List*>()) Store(Kind::List, MakeSmall<core::List>());
    return const_cast<core::List&>(std::as_const(*this).list());
  }
  const core::Map& map() const {
    if (kind() != Kind::Map) Refuse("a map");
    const auto* const map = Load<const core::Map*>();
    return map ? *map : NoMap();
  }
  core::Map& map();
  /// The object when it lives and is a T, else null. Main thread only.
  template <class T = engine::Object>
  T* object() const {
    return kind() == Kind::Object ? dynamic_cast<T*>(Load<engine::Ptr<engine::Object>*>()->get()) : nullptr;
  }
  const core::Function& function() const {
    if (kind() != Kind::Function) Refuse("a function");
    return *Load<core::Function*>();
  }
  const core::Foreign& foreign() const {
    if (kind() != Kind::Foreign) Refuse("something foreign");
    return **Load<std::shared_ptr<core::Foreign>*>();
  }

  /// Equal in kind and content; 1 as Int8 and 1 as UInt8 differ.
  friend bool operator==(const Value& a, const Value& b) noexcept;
  std::size_t Hash() const noexcept;

  /// For people: log lines and error messages.
  std::string ToString() const;
  static std::string_view Name(Kind kind) noexcept;

 private:
  static constexpr std::size_t kInside = 14;  // the longest text kept in the value itself
  static constexpr unsigned char kOutside = 255;

  template <class T>
  static constexpr Kind KindOf() {
    if constexpr (std::is_enum_v<T>) return KindOf<std::underlying_type_t<T>>();
    if constexpr (std::is_same_v<T, bool>) return Kind::Bool;
    if constexpr (std::is_same_v<T, char16_t>) return Kind::Char;
    if constexpr (std::is_same_v<T, core::Time>) return Kind::Time;
    if constexpr (std::is_floating_point_v<T>) return sizeof(T) == 4 ? Kind::Float : Kind::Double;
    if constexpr (std::is_integral_v<T>) {
      constexpr int width = sizeof(T) == 1 ? 0 : sizeof(T) == 2 ? 1 : sizeof(T) == 4 ? 2 : 3;
      return static_cast<Kind>(static_cast<int>(std::is_signed_v<T> ? Kind::Int8 : Kind::UInt8) + width);
    }
  }
  template <class T>
  static constexpr Kind kKindOf = KindOf<T>();

  template <class T>
  void Store(Kind kind, T value) noexcept {
    static_assert(sizeof(T) <= 8);
    const auto half = static_cast<std::uint64_t>(kind);  // as operator= reads it
    std::memcpy(raw_, &half, sizeof half);
    std::memcpy(raw_ + 8, &value, sizeof value);
  }
  template <class T>
  T Load() const noexcept {
    T value;
    std::memcpy(&value, raw_ + 8, sizeof value);
    return value;
  }
  void StoreText(Kind kind, std::string_view text) {
    if (text.size() > kInside) return StoreLongText(kind, text);
    raw_[0] = static_cast<unsigned char>(kind);
    raw_[1] = static_cast<unsigned char>(text.size());
    if (!text.empty()) std::memcpy(raw_ + 2, text.data(), text.size());
  }
  std::string_view Characters() const noexcept {
    if (raw_[1] != kOutside) return {reinterpret_cast<const char*>(raw_ + 2), raw_[1]};
    return {Load<const char*>(), OutsideSize()};
  }
  std::uint32_t OutsideSize() const noexcept {
    std::uint32_t size;
    std::memcpy(&size, raw_ + 4, sizeof size);
    return size;
  }
  bool owns() const noexcept { return kind() >= Kind::Text && (kind() > Kind::Bytes || raw_[1] == kOutside); }

  static const core::List& NoList() noexcept;
  static const core::Map& NoMap() noexcept;

  void StoreLongText(Kind kind, std::string_view text);
  void CopyFrom(const Value& other);
  void Free() noexcept;
  [[noreturn]] void Refuse(const char* wanted) const;

  // Byte 0: the kind. Numbers: byte 1 is 1 for a loose one. Texts: byte 1 holds the length, the characters follow; or
  // byte 1 is kOutside, byte 4 begins the length and byte 8 the pointer to the characters. Everything else lies at
  // byte 8; an empty list or map may have no pointer there.
  alignas(8) unsigned char raw_[16];
};

/// Keys and values in the order in which they were added; found by hash once there are more than a few.
class Map {
 public:
  using Entry = std::pair<Value, Value>;

  Map() = default;
  Map(std::initializer_list<Entry> entries) {
    for (const Entry& entry : entries) Insert(entry.first, entry.second);
  }

  const Value* Find(const Value& key) const noexcept;
  Value* Find(const Value& key) noexcept { return const_cast<Value*>(std::as_const(*this).Find(key)); }
  /// The value of the key, made as nil at the end when there is none.
  Value& operator[](Value key);
  /// False, and nothing changed, when the key is there already.
  bool Insert(Value key, Value value);
  /// Adds an entry even when the key is there already; the first one stays the one that is found. Returns its value.
  Value& Add(Value key, Value value);
  /// Keeps the order of the others; costs a pass over the entries.
  bool Erase(const Value& key);

  std::size_t size() const noexcept { return entries_.size(); }
  bool empty() const noexcept { return entries_.empty(); }
  void reserve(std::size_t count) { entries_.reserve(count); }
  void clear() noexcept {
    entries_.clear();
    slots_.clear();
  }
  auto begin() const noexcept { return entries_.begin(); }
  auto end() const noexcept { return entries_.end(); }

  /// Equal when both hold the same keys with equal values, in whatever order.
  friend bool operator==(const Map& a, const Map& b) noexcept;

 private:
  static constexpr std::size_t kScanned = 8;  // up to this many entries a scan beats the hash

  std::size_t Position(const Value& key) const noexcept;  // size() when there is none
  void Index();
  void Place(std::size_t position) noexcept;

  std::vector<Entry, SmallAllocator<Entry>> entries_;
  std::vector<std::uint32_t> slots_;  // open addressing, position + 1; empty while entries are scanned
};

inline core::Map& Value::map() {
  if (kind() == Kind::Map && !Load<core::Map*>()) Store(Kind::Map, MakeSmall<core::Map>());
  return const_cast<core::Map&>(std::as_const(*this).map());
}

/// A part of its callers: the result of a call would be written in pieces and read at once, which takes longer.
template <class T>
[[gnu::always_inline]] inline std::optional<T> Value::Number() const noexcept {
  const auto fit = [](auto number) -> std::optional<T> {
    using N = decltype(number);
    if constexpr (std::is_floating_point_v<T>) {
      return static_cast<T>(number);
    } else if constexpr (std::is_floating_point_v<N>) {
      // Whole numbers only. The bounds are powers of two, exact in any floating kind.
      constexpr N low = std::is_signed_v<T> ? static_cast<N>(std::numeric_limits<T>::min()) : N(0);
      constexpr N high = static_cast<N>(std::numeric_limits<T>::max() / 2 + 1) * 2;
      if (!(number >= low && number < high)) return std::nullopt;
      const T whole = static_cast<T>(number);
      return static_cast<N>(whole) == number ? std::optional<T>(whole) : std::nullopt;
    } else {
      return std::in_range<T>(number) ? std::optional<T>(static_cast<T>(number)) : std::nullopt;
    }
  };
  if (isInteger()) {  // of whatever width
    const int width = 8 << ((static_cast<int>(kind()) - static_cast<int>(Kind::Int8)) & 3), unused = 64 - width;
    const std::uint64_t bits = Load<std::uint64_t>() << unused;
    return kind() < Kind::UInt8 ? fit(static_cast<std::int64_t>(bits) >> unused) : fit(bits >> unused);
  }
  if (kind() == Kind::Float) return fit(Load<float>());
  return kind() == Kind::Double ? fit(Load<double>()) : std::nullopt;
}

}  // namespace core
